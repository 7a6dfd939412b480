#pragma once
#include <set>

#include "Engine/Net/Http.h"
#include "SharedModel/Apis/ApiBase.h"

namespace LocalServer {

using Client = std::shared_ptr<Engine::HttpServer::Client>;

// The open sockets, whose they are, and which channels each one listens to.
class Connections {
public:
    void Open(const Client& client, int userId, int deviceId, int signInId);  // who has too many loses the first one
    void Close(const Client& client);
    bool AreNone() const { return _open.empty(); }
    // 0 for a socket that belongs to nobody.
    int UserOf(const Client& client) const;
    Client ClientOf(int signInId) const;  // the last one; null where there is none
    int CountOf(int userId) const;
    bool IsOnline(int userId) const { return CountOf(userId) > 0; }
    // The sockets stay, and belong to nobody.
    void SignOut(int userId);
    void SignOutDevice(int deviceId, const Client& except);
    void Subscribe(int userId, const std::string& channel);
    void Unsubscribe(int userId, const std::string& channel);
    void Subscribe(const Client& client, const std::string& channel);
    void Unsubscribe(const Client& client, const std::string& channel);
    std::vector<int> ListenersOf(const std::string& channel) const;

    void SendTo(int userId, const std::string& message, const Client& except = nullptr) const;
    void SendToChannel(const std::string& channel, const std::string& message, int exceptUserId = 0) const;

private:
    struct Connection {
        LocalServer::Client Client;
        int UserId = 0, DeviceId = 0, SignInId = 0;
        std::set<std::string> Channels = {};
    };
    std::vector<Connection> _open;
};

}  // namespace LocalServer
