#include "LocalServer/Call.h"

#include "Core/Log.h"
#include "LocalServer/Settle.h"
#include "LocalServer/Speaker.h"

namespace LocalServer {

Call::Call(LocalServer::Realm& realm, LocalServer::Connections& connections, int userId, Text requestId)
    : Realm(realm), Connections(connections), UserId(userId), RequestId(std::move(requestId)) {}

Call::~Call() { Speaker::Current = nullptr; }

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
    } catch (const std::exception& error) {
        Core::LogError(std::string("A request failed: ") + error.what());
        return refuse("The server could not do this.", ORVErrorCode::NonCriticalError);
    }
}

void Call::TellChanges(Player& player) {
    ApiResponseBase push;
    push.WssMessageType = WssMessageType::USER_DATA_UPDATE;
    push.ImpactedUserData = player.TakeChanges();
    if (Connections.IsOnline(player.Id())) Tell(player.Id(), push);
}

void Call::Save() {
    for (Player* player : Realm.Commit()) TellChanges(*player);
}

void Call::Complete(ApiResponseBase& response) {
    if (_me) SettleAir(*_me);
    response.ImpactedUserData = nullptr;
    for (Player* player : Realm.Commit()) {
        if (player->Id() == UserId) response.ImpactedUserData = player->TakeChanges();
        else TellChanges(*player);
    }
}

void Call::TellOthers() {
    for (const auto& work : std::exchange(_later, {})) work();
}

}  // namespace LocalServer
