#pragma once
#include "LocalServer/AssetHost.h"
#include "LocalServer/Guests.h"
#include "LocalServer/Hall.h"
#include "LocalServer/NeighbourLife.h"

namespace LocalServer {

// The game's server on this machine: the API over HTTP and over WebSockets, and files by GET. Everything runs on the
// thread of its sockets, one request after the other.
class Server {
public:
    struct Options {
        std::optional<int> Port = 0;     // 0 takes any free one; nothing leaves it to others to call its Handlers
        std::string DataFolder;          // of the realm
        std::string Assets = "content";  // the folder whose files are handed out
        bool HasExamples = false;        // whether games may begin with a ship and its treasure, to try things out
    };
    explicit Server(const Options& options);
    int Port() const { return _http->Port(); }
    Core::TimeSpan Lead() const { return _realm.Lead(); }
    LocalServer::Realm& Realm() { return _realm; }
    const LocalServer::Router& Router() const { return _router; }
    Engine::HttpServer::Handlers Handlers();

private:
    std::string GuestOf(const Engine::HttpRequest& request) const;
    Engine::HttpResponse Answer(const Engine::HttpRequest& request);
    size_t LongestBody(const Engine::HttpRequest& head) const;
    Engine::HttpResponse HandOut(std::string_view path);
    std::optional<std::string> FileAt(std::string_view path);
    void Open(const Client& client);
    void Leave(const Client& client);
    void Hear(const Client& client, const std::string& message);

    const bool _isForOthers;
    LocalServer::Realm _realm;
    Connections _connections;
    Hall _hall{_connections};
    std::string _portraits;
    LocalServer::Router _router;
    NeighbourLife _neighbours;
    Guests _guests;
    std::string _assets;
    AssetHost _assetHost;
    std::optional<Engine::HttpServer> _http;  // last: it calls the others from its first moment on
};

}  // namespace LocalServer
