#pragma once
#include <limits>
#include <stop_token>

#include "Engine/Routine.h"

// HTTP and WebSocket, as client and as server. Clients are used from the main thread and answer there; a server has a
// thread of its own and calls its handlers on it.
namespace Engine {

struct HttpRequest {
    std::string Method = "GET";
    std::string Url;
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string Body;
    double TimeOut = 15;                     // seconds of silence; an answer may take as long as it goes on
    int64_t SizeLimit = 256 << 20;           // of the answer's body in bytes
    std::function<void(double)> OnProgress;  // from 0 to 1, where the answer tells its length
};

struct HttpResponse {
    int Status = 0;     // 0 when there was no answer
    std::string Error;  // then the reason
    std::vector<std::pair<std::string, std::string>> Headers;
    std::string Body;

    bool IsSuccess() const { return Status >= 200 && Status < 300; }
    std::string_view Header(std::string_view name) const;  // "" when it is absent
};

// The scheme, host and port of an address, which make a server: as in https://example.com:443.
std::string ServerOf(std::string_view url);

// Follows redirections that stay with the host. Stopped, it cuts the connection, and there is no answer.
Pending<HttpResponse> Send(HttpRequest request, std::stop_token stop = {});
// The same for other threads, which wait for the answer.
HttpResponse SendAndWait(HttpRequest request, const std::stop_token& stop = {});

// A connection that stays open. Callbacks run on the main thread; after a close nothing more comes.
class WebSocket {
public:
    WebSocket();
    ~WebSocket();
    std::function<void()> OnOpen;
    std::function<void(std::string)> OnMessage;
    std::function<void(std::string reason)> OnClose;
    // The world's real time at which a part of a long message came last, with more to follow.
    double LastPart = -std::numeric_limits<double>::infinity();
    double LongestSilence = 60;  // in seconds; a peer that does not even answer a ping for so long is gone

    void Open(std::string url, std::vector<std::pair<std::string, std::string>> headers = {});
    void Send(std::string message);  // what comes before it is open waits for that
    void Close();
    bool IsOpen() const;

private:
    struct Connection;
    std::shared_ptr<Connection> _connection;
};

// Where a request comes from, as the proxy tells it that stands between a server and the internet; "" for this machine.
// Nobody else can reach a server, so nobody else can lie about it. All addresses of one connection to the internet are
// one.
std::string GuestOf(const HttpRequest& request);

// Answers on 127.0.0.1. Handlers run one after the other, and no guest has more than a quarter of their time.
class HttpServer {
public:
    // One open WebSocket, seen from the server.
    struct Client {
        virtual ~Client() = default;
        virtual void Send(std::string message) = 0;
        virtual void Close(std::string_view reason = "") = 0;
        HttpRequest Request;  // that opened it
    };
    // A handler throws it instead of keeping everybody waiting: the work is done, and then the handler is called anew.
    struct SlowWork {
        std::function<void()> Do;      // on a thread of its own
        std::function<bool()> DoPart;  // or on that of the handlers, who go on between its parts; false after the last
    };
    struct Handlers {
        std::function<HttpResponse(const HttpRequest&)> Answer;
        std::function<size_t(const HttpRequest& head)> LongestBody;  // in bytes; null for as many as anybody may send
        std::function<bool(const std::shared_ptr<Client>&)> Accept;  // false refuses the WebSocket
        std::function<void(const std::shared_ptr<Client>&)> Opened;
        std::function<void(const std::shared_ptr<Client>&, std::string)> Message;
        std::function<void(const std::shared_ptr<Client>&)> Gone;
        std::function<void()> EverySecond;  // for what goes on while nobody asks
    };
    // Port 0 takes any free one.
    HttpServer(int port, Handlers handlers);
    ~HttpServer();
    int Port() const;

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Engine
