#include "LocalServer/Lobby.h"

#include <cmath>

#include "LocalServer/Profiles.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/User/LobbyUser.h"

namespace LocalServer {

// The hall, with a few steps out of its gates. What is no number lies nowhere.
static bool IsInHall(const EngineVector3& place) {
    return std::abs(place.X) <= 200 && std::abs(place.Y) <= 20 && std::abs(place.Z) <= 80;
}

std::shared_ptr<LobbyUser> Lobby::VisitorOf(Realm& realm, int userId) const {
    const auto visitor = FigureOf<LobbyUser>(realm.PlayerOf(userId));
    if (const auto place = _places.find(userId); place != _places.end()) visitor->UserPosition = place->second;
    return visitor;
}

void Lobby::Tell(Call& call, int userId, WssMessageType what) const {
    LobbyApiResponseBase push;
    push.WssMessageType = what;
    push.User = VisitorOf(call.Realm, userId);
    call.TellChannel(ChannelNameHelper::LobbyChannel(), push, userId);
}

// Whoever comes from elsewhere, a washroom perhaps, comes in by the door.
void Lobby::Enter(Call& call, int userId, EngineVector3 place) {
    constexpr EngineVector3 door{-45, 0, 0};
    _places[userId] = IsInHall(place) ? place : door;
    Tell(call, userId, WssMessageType::JOIN_CHANNEL);
}

void Lobby::Walk(Call& call, int userId, EngineVector3 place) {
    Require(IsInHall(place), "Nobody can go there.");
    const auto known = _places.find(userId);
    if (known == _places.end()) return;
    known->second = place;
    Tell(call, userId, WssMessageType::UPDATE_LOCATION);
}

void Lobby::Leave(Call& call, int userId) {
    if (Has(userId)) Tell(call, userId, WssMessageType::UNSUBSCRIBE);
    _places.erase(userId);
}

void Lobby::Serve(Router& router) {
    router.Serve<SubscribeToLobbyRequest>([this](Call& call, const auto&, auto&) {
        SubscribeToLobbyResponse push;
        push.WssMessageType = WssMessageType::SUBSCRIBE;
        push.MessageArgument = ChannelNameHelper::LobbyChannel();
        for (const auto& [userId, place] : _places)
            if (userId != call.UserId) push.LobbyUsers.push_back(VisitorOf(call.Realm, userId));
        call.Connections.Subscribe(call.UserId, ChannelNameHelper::LobbyChannel());
        call.Tell(call.UserId, push);
    });
    router.Serve<UnsubscribeFromLobbyRequest>([this](Call& call, const auto&, auto&) {
        Leave(call, call.UserId);
        call.Connections.Unsubscribe(call.UserId, ChannelNameHelper::LobbyChannel());
    });
    router.Serve<JoinLobbyRequest>(
        [this](Call& call, const auto& request, auto&) { Enter(call, call.UserId, request.UserPosition); });
    router.Serve<UpdateLobbyCoordinateRequest>(
        [this](Call& call, const auto& request, auto&) { Walk(call, call.UserId, request.UserPosition); });
    router.Serve<UpdateCharacterLooksRequest>([this](Call& call, const auto& request, auto&) {
        SetLooks(call.Me(), request.GenderType, request.CharacterLookJson);
        if (Has(call.UserId)) Tell(call, call.UserId, WssMessageType::UPDATE_CHARACTER_LOOKS);
    });
}

}  // namespace LocalServer
