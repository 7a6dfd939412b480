#pragma once
#include <map>
#include <span>

#include "SharedModel/Apis/LoginMessages.h"

// The server as the game meets it: a process of its own behind real sockets.
namespace LocalServer {

// It has a world of its own, and a clock that tests move.
class TestServer {
public:
    // The world is one of OtherWorlds.h; "" for the one that WORLD names, which mostly is as given.
    explicit TestServer(std::string option = "--examples", std::string world = "");
    ~TestServer();
    TestServer(const TestServer&) = delete;

    void Start();  // again where it was, so that games find it
    void Kill();   // without a warning; the world stays
    void PassTime(double seconds);
    void LimitFiles(int most);  // that the process may have open
    void FillDisk(bool isFull = true);
    std::string World() const { return _folder + "/world/realm.db"; }
    bool HasResidents() const { return !_world.empty(); }
    int Port() const { return _port; }
    std::string NextLine();  // of what it prints
    // That each of its threads has worked, by their ids, however busy the machine is.
    std::map<int, double> WorkOfThreads() const;

    // What the process itself does. The program that uses this class calls it when its first argument is "server"; the
    // others are the folder, the port, the world and the option.
    static int Run(std::span<char*> arguments);

private:
    std::string _folder, _option, _world;
    int64_t* _passed;  // ticks, in a page that both processes see
    int _processId = 0, _port = 0, _output = -1;
};

// One end of a connection. Every call waits until it is done.
class Wire {
public:
    explicit Wire(int port);
    ~Wire();
    Wire(const Wire&) = delete;

    // Gives the body of the answer; the status goes to `status`.
    std::string Http(std::string_view method, std::string_view path, std::string_view token = "",
                     std::string_view body = "", int* status = nullptr);
    void OpenSocket(std::string_view path);
    void Send(std::string_view message);
    std::string Receive();  // the next message on the WebSocket; "" once it is closed

private:
    std::string ReadHead();
    std::string Read(size_t size);
    void Write(std::string_view text);

    int _socket;
    std::string _received;
};

// A player who is signed in. A device that the server does not know gets a new account, and a ship unless it is named
// otherwise.
class TestPlayer {
public:
    explicit TestPlayer(const TestServer& server, std::string deviceKey = "newcomer:" + Core::NewGuid());

    // Over the WebSocket. What comes meanwhile without having been asked for is kept.
    template <class Request>
    typename Request::Response Ask(Request request) {
        request.ApiEndpoint = Request::Route.Url;
        typename Request::Response response;
        Core::ReadJson(Ask(request.RequestId, request.ToJson()), response);
        return response;
    }
    std::string Ask(const Core::Text& requestId, const std::string& message);
    std::string NextPush();

    std::string DeviceKey, Token;
    SharedModel::LoginResponse Login;

private:
    std::unique_ptr<Wire> _wire;
    std::vector<std::string> _pushes;
};

}  // namespace LocalServer
