#include "LocalServer/Call.h"

#include "Core/Log.h"
#include "Engine/Storage/FullDisk.h"
#include "LocalServer/Settle.h"
#include "LocalServer/Speaker.h"

namespace LocalServer {

Call::Call(LocalServer::Realm& realm, LocalServer::Connections& connections, int userId, Text requestId, Client socket)
    : Realm(realm),
      Connections(connections),
      UserId(userId),
      RequestId(std::move(requestId)),
      _socket(std::move(socket)),
      _speaker(Speaker::Current) {}

Call::~Call() { Speaker::Current = _speaker; }

Player& Call::Me() {
    if (_me) return *_me;
    _me = Realm.FindPlayer(UserId);
    if (!_me) throw Refusal("Please sign in again.", ORVErrorCode::InvalidJwtToken);
    Speaker::Current = _me;
    Settle(*_me);
    return *_me;
}

// The client starts anew where only that helps.
static std::string RefusalText(const Text& requestId, std::string_view message, ORVErrorCode code) {
    ApiResponseBase response =
        ApiResponseBase::ErrorResponse(message, code == ORVErrorCode::InvalidJwtToken, code, false);
    response.RequestId = requestId;
    response.ImpactedUserData = nullptr;
    return response.ToJson();
}

std::string Call::Answer(const std::function<std::string()>& handler) {
    const auto refuse = [this](std::string_view message, ORVErrorCode code) {
        _later.clear();
        _me = nullptr;
        Realm.Forget();
        return RefusalText(RequestId, message, code);
    };
    try {
        return handler();
    } catch (const Refusal& refusal) {
        return refuse(refusal.what(), refusal.Code);
    } catch (const Core::FormatError& error) {
        return refuse(std::string("The request cannot be read: ") + error.what(), ORVErrorCode::NonCriticalError);
    } catch (const Engine::LostWrite& error) {
        Core::LogError(std::string("Nothing can be kept: ") + error.what());
        return refuse("The server's disk is full, so this did not happen. Only its host can help.",
                      ORVErrorCode::NonCriticalError);
    } catch (const Engine::BrokenStorage& error) {
        Core::LogError(WayBack(error, Realm.Folder()));
        return refuse("The server could not do this.", ORVErrorCode::NonCriticalError);
    } catch (const std::exception& error) {
        Core::LogError(std::string("A request failed: ") + error.what());
        return refuse("The server could not do this.", ORVErrorCode::NonCriticalError);
    } catch (const Engine::HttpServer::SlowWork&) {
        Realm.Forget();
        throw;
    }
}

static std::string PushOf(const std::shared_ptr<ImpactedUserData>& changes) {
    ApiResponseBase push;
    push.WssMessageType = WssMessageType::USER_DATA_UPDATE;
    push.ImpactedUserData = changes;
    return push.ToJson();
}

// The game that asks has them in its answer.
void Call::TellChanges(Player& player, const std::shared_ptr<ImpactedUserData>& changes) {
    if (!changes || !Connections.IsOnline(player.Id())) return;
    Later([this, userId = player.Id(), text = PushOf(changes)] { Connections.SendTo(userId, text, _socket); });
}

// The answer tells only what changes from now on.
void Call::Save() {
    for (Player* player : Realm.Commit()) {
        const std::shared_ptr<ImpactedUserData> changes = player->TakeChanges();
        if (_socket && changes && player->Id() == UserId) _socket->Send(PushOf(changes));
        TellChanges(*player, changes);
    }
}

void Call::Complete(ApiResponseBase& response) {
    if (_me) SettleAir(*_me);
    if (IsByHttp && _socket) Save();  // changes keep their order on the WebSocket alone: this answer may come late
    response.ImpactedUserData = nullptr;
    for (Player* player : Realm.Commit()) {
        if (player->Id() != UserId) {
            TellChanges(*player, player->TakeChanges());
            continue;
        }
        response.ImpactedUserData = player->TakeChanges();
        // The same captain may play on another device, too.
        if (Connections.CountOf(UserId) > (_socket ? 1 : 0)) TellChanges(*player, response.ImpactedUserData);
    }
}

void Call::TellOthers() {
    for (const auto& work : std::exchange(_later, {})) work();
}

}  // namespace LocalServer
