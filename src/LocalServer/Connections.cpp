#include "LocalServer/Connections.h"

#include <algorithm>

namespace LocalServer {

void Connections::Open(const Client& client, int userId, int deviceId, int signInId) {
    constexpr int most = 8;
    if (CountOf(userId) >= most) {
        Connection& first = *std::ranges::find(_open, userId, &Connection::UserId);
        first.Client->Close("You have come from too many places.");
        first = {first.Client};
    }
    _open.push_back({client, userId, deviceId, signInId, {}});
}

void Connections::Close(const Client& client) {
    std::erase_if(_open, [&](const Connection& connection) { return connection.Client == client; });
}

int Connections::UserOf(const Client& client) const {
    const auto found = std::ranges::find(_open, client, &Connection::Client);
    return found == _open.end() ? 0 : found->UserId;
}

Client Connections::ClientOf(int signInId) const {
    const auto found = std::ranges::find(_open.rbegin(), _open.rend(), signInId, &Connection::SignInId);
    return found == _open.rend() ? nullptr : found->Client;
}

int Connections::CountOf(int userId) const {
    return static_cast<int>(std::ranges::count(_open, userId, &Connection::UserId));
}

void Connections::SignOut(int userId) {
    for (Connection& connection : _open)
        if (connection.UserId == userId) connection = {connection.Client};
}

void Connections::SignOutDevice(int deviceId, const Client& except) {
    for (Connection& connection : _open)
        if (connection.DeviceId == deviceId && connection.Client != except) connection = {connection.Client};
}

void Connections::Subscribe(int userId, const std::string& channel) {
    for (Connection& connection : _open)
        if (connection.UserId == userId) connection.Channels.insert(channel);
}

void Connections::Unsubscribe(int userId, const std::string& channel) {
    for (Connection& connection : _open)
        if (connection.UserId == userId) connection.Channels.erase(channel);
}

void Connections::Subscribe(const Client& client, const std::string& channel) {
    for (Connection& connection : _open)
        if (connection.Client == client) connection.Channels.insert(channel);
}

void Connections::Unsubscribe(const Client& client, const std::string& channel) {
    for (Connection& connection : _open)
        if (connection.Client == client) connection.Channels.erase(channel);
}

std::vector<int> Connections::ListenersOf(const std::string& channel) const {
    std::vector<int> users;
    for (const Connection& connection : _open)
        if (connection.Channels.contains(channel)) users.push_back(connection.UserId);
    return users;
}

void Connections::SendTo(int userId, const std::string& message, const Client& except) const {
    for (const Connection& connection : _open)
        if (connection.UserId == userId && connection.Client != except) connection.Client->Send(message);
}

void Connections::SendToChannel(const std::string& channel, const std::string& message, int exceptUserId) const {
    for (const Connection& connection : _open)
        if (connection.UserId != exceptUserId && connection.Channels.contains(channel))
            connection.Client->Send(message);
}

}  // namespace LocalServer
