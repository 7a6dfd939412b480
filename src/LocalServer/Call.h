#pragma once
#include "LocalServer/Connections.h"
#include "LocalServer/Player.h"

namespace LocalServer {

// One request while it is answered: who asks, and everything that a handler may need.
class Call {
public:
    Call(LocalServer::Realm& realm, LocalServer::Connections& connections, int userId, Text requestId,
         Client socket = nullptr);
    ~Call();

    LocalServer::Realm& Realm;
    LocalServer::Connections& Connections;
    const int UserId;  // by the token, never by the message; 0 for nobody
    const Text RequestId;
    std::string Guest;  // the address on the internet that the request came from; "" for this machine
    bool IsByHttp = false;

    // Who asks, with everything settled that ended by its own time. Refuses where nobody is signed in.
    Player& Me();
    SharedModel::Ship& Ship() { return Me().Ship(); }
    template <class T>
    T& Touch(T& record) {
        return Me().Touch(record);
    }

    // What others hear once the answer is on its way.
    template <class Push>
    void Tell(int userId, Push push) {
        Later([this, userId, text = push.ToJson()] { Connections.SendTo(userId, text); });
    }
    // The same captain may play on another device, too.
    template <class Push>
    void TellOtherDevices(Push push) {
        Later([this, text = push.ToJson()] { Connections.SendTo(UserId, text, _socket); });
    }
    // For the game that asks, and not for the player's other devices.
    void Subscribe(const std::string& channel) { Connections.Subscribe(_socket, channel); }
    void Unsubscribe(const std::string& channel) { Connections.Unsubscribe(_socket, channel); }
    // The game that asks still takes its leave.
    void SignOutDevice(int deviceId) {
        Later([this, deviceId] { Connections.SignOutDevice(deviceId, _socket); });
    }
    template <class Push>
    void TellChannel(const std::string& channel, Push push, int exceptUserId = 0) {
        push.MessageArgument = channel;
        Later([this, channel, exceptUserId, text = push.ToJson()] {
            Connections.SendToChannel(channel, text, exceptUserId);
        });
    }
    void Later(std::function<void()> work) { _later.push_back(std::move(work)); }

    // Runs a handler and gives its answer, or the refusal. Its changes are saved by then, or forgotten.
    std::string Answer(const std::function<std::string()>& handler);
    // Saves what has changed so far. The game that asks hears of it before its answer, all others after it.
    void Save();
    // Saves the changes and puts those of the player who asks into the answer, unless it comes by HTTP to a game that
    // listens on a WebSocket.
    void Complete(ApiResponseBase& response);
    // After the answer was sent.
    void TellOthers();

private:
    void TellChanges(Player& player, const std::shared_ptr<ImpactedUserData>& changes);

    const Client _socket;    // of the game that asks, also where it does so by HTTP; null while it has none
    Player* const _speaker;  // before this call

    Player* _me = nullptr;
    std::vector<std::function<void()>> _later;
};

}  // namespace LocalServer
