#pragma once
#include <map>

#include "LocalServer/Server.h"
#include "LocalServer/Trials/TrialWorld.h"
#include "LocalServer/Trials/WorkClock.h"

namespace LocalServer {

class TrialServer;

// A game in somebody's hands. It reaches the server as any game does, but for the wire.
class TrialGame : public Engine::HttpServer::Client, public std::enable_shared_from_this<TrialGame> {
public:
    template <class Request>
    typename Request::Response Ask(Request request) {
        request.ApiEndpoint = Request::Route.Url;
        typename Request::Response response;
        Core::ReadJson(Ask(Request::Route.Url, request.RequestId, request.ToJson()), response);
        return response;
    }
    std::string Ask(std::string_view path, const Text& requestId, const std::string& message);
    // None where the server refuses. Then somebody hears why: "JoinAlliance: This fleet is full."
    template <class Request>
    std::optional<typename Request::Response> Try(auto fill, auto hear) {
        Request request;
        request.ClientDateTime = Core::Clock::UtcNow();
        fill(request);
        auto response = Ask(request);
        if (response.IsSuccess()) return response;
        const std::string_view url = Request::Route.Url;
        hear(std::string(url.substr(url.rfind('/') + 1)) + ": " + response.ErrorMessage.Value());
        return {};
    }
    // What came unasked since it has asked last; null where nothing like it has.
    template <class Push>
    std::shared_ptr<Push> Heard(WssMessageType type) const {
        for (const std::string& message : _received)
            if (const auto push = Core::FromJson<Push>(Unpacked(message)); push->WssMessageType == type) return push;
        return nullptr;
    }
    Player& Me() const;
    void Leave();  // the game is closed, or has lost its connection

    std::string Token;

    void Send(std::string message) override { _received.push_back(std::move(message)); }
    void Close(std::string_view) override { _server = nullptr; }
    bool IsOpen() const { return _server; }

private:
    friend class TrialServer;
    static std::string Unpacked(const std::string& message);
    TrialServer* _server = nullptr;
    int _userId = 0;
    std::vector<std::string> _received;  // since it has asked last
};

// The whole server with its neighbours and guests, and a clock that jumps from one event to the next.
class TrialServer : public TrialGround {
public:
    explicit TrialServer(const std::string& assets);
    ~TrialServer();

    // Devices that nobody knows get a new account: "newcomer:" and "captain:" with any name behind them begin with a
    // ship. The address is that of a connection to the internet.
    std::shared_ptr<TrialGame> SignIn(const std::string& deviceKey, const std::string& address = "");
    // Beside the open connections; without a token, as whoever has not signed in.
    std::string Post(std::string_view path, const std::string& message, const std::string& token = "",
                     const std::string& address = "");
    LocalServer::Realm& Realm() { return _server->Realm(); }
    const LocalServer::Router& Router() const { return _server->Router(); }
    // As after a power cut: what was not on the disk is gone, and so are all games.
    void Restart();

    void After(double seconds, std::function<void()> work) { Note(_plans, seconds, std::move(work)); }
    // Everything that is due meanwhile happens at its time.
    void PassTime(double seconds);

    // The request, or what the server does by itself, that kept everybody waiting for longest since the last call.
    struct Wait {
        double Seconds = 0;  // of work
        std::string Request;
    };
    Wait TakeLongestWait() { return std::exchange(_longestWait, {}); }

private:
    friend class TrialGame;
    using Timers = std::multimap<DateTime, std::function<void()>>;
    static void Note(Timers& timers, double seconds, std::function<void()> work);
    void Begin();
    // A handler that asks for slow work is called anew after it.
    void Call(std::string_view request, const std::function<void()>& handler);
    void Time(std::string_view request, const std::function<void()>& work);

    const std::string _assets;
    std::optional<Server> _server;
    Engine::HttpServer::Handlers _handlers;
    Timers _timers, _plans;  // the server's own, and those of people
    std::vector<std::weak_ptr<TrialGame>> _games;
    const WorkClock _clock;
    Wait _longestWait;
};

}  // namespace LocalServer
