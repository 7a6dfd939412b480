#include "LocalServer/Battles.h"
#include "LocalServer/Due.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/User/LobbyUser.h"

namespace LocalServer {

// ---- The lobby: whoever has signed there stands in it, and all who listen to its channel hear of each step ----

using Places = std::map<int, EngineVector3>;

static std::shared_ptr<LobbyUser> VisitorOf(Realm& realm, const Places& places, int userId) {
    const auto visitor = FigureOf<LobbyUser>(realm.PlayerOf(userId));
    if (const auto place = places.find(userId); place != places.end()) visitor->UserPosition = place->second;
    return visitor;
}

// The hall, with a few steps out of its gates. What is no number lies nowhere.
static bool IsInHall(const EngineVector3& place) {
    return std::abs(place.X) <= 200 && std::abs(place.Y) <= 20 && std::abs(place.Z) <= 80;
}

// Tells the others of the one who asks.
static void TellLobby(Call& call, const Places& places, WssMessageType what) {
    if (!places.contains(call.UserId)) return;
    LobbyApiResponseBase push;
    push.WssMessageType = what;
    push.User = VisitorOf(call.Realm, places, call.UserId);
    call.TellChannel(ChannelNameHelper::LobbyChannel(), push, call.UserId);
}

static void ServeLobby(Router& router) {
    const auto places = std::make_shared<Places>();
    router.Serve<SubscribeToLobbyRequest>([places](Call& call, const auto&, auto&) {
        const std::string lobby = ChannelNameHelper::LobbyChannel();
        SubscribeToLobbyResponse push;
        push.WssMessageType = WssMessageType::SUBSCRIBE;
        push.MessageArgument = lobby;
        for (const auto& [userId, place] : *places)
            if (userId != call.UserId) push.LobbyUsers.push_back(VisitorOf(call.Realm, *places, userId));
        call.Connections.Subscribe(call.UserId, lobby);
        call.Tell(call.UserId, push);
    });
    router.Serve<UnsubscribeFromLobbyRequest>([places](Call& call, const auto&, auto&) {
        TellLobby(call, *places, WssMessageType::UNSUBSCRIBE);
        places->erase(call.UserId);
        call.Connections.Unsubscribe(call.UserId, ChannelNameHelper::LobbyChannel());
    });
    router.Serve<JoinLobbyRequest>([places](Call& call, const auto& request, auto&) {
        // Whoever comes from elsewhere, a washroom perhaps, comes in by the door.
        constexpr EngineVector3 door{-45, 0, 0};
        (*places)[call.UserId] = IsInHall(request.UserPosition) ? request.UserPosition : door;
        TellLobby(call, *places, WssMessageType::JOIN_CHANNEL);
    });
    router.Serve<UpdateLobbyCoordinateRequest>([places](Call& call, const auto& request, auto&) {
        Require(IsInHall(request.UserPosition), "Nobody can go there.");
        const auto known = places->find(call.UserId);
        if (known == places->end()) return;
        known->second = request.UserPosition;
        TellLobby(call, *places, WssMessageType::UPDATE_LOCATION);
    });
    router.Serve<UpdateCharacterLooksRequest>([places](Call& call, const auto& request, auto&) {
        SetLooks(call.Me(), request.GenderType, request.CharacterLookJson);
        TellLobby(call, *places, WssMessageType::UPDATE_CHARACTER_LOOKS);
    });
}

void ServeSession(Router& router) {
    router.Serve<GetLatestSettingRequest>(
        [](Call&, const auto&, auto& response) { response.Setting = Setting::GetLatest(); }, {.IsOpen = true});

    constexpr double patience = 120;  // seconds without a sign of life
    router.Serve<HeartbeatRequest>([](Call& call, const auto&, auto& response) {
        const DateTime now = Core::Clock::UtcNow();
        call.Me().User().LastHeartBeatDate = now;  // saved with the next change: nobody misses it
        response.AliveUntil = now.AddSeconds(patience);
        EndOverdueBattles(call);
        DoWhatIsDue(call.Me());
    });
    ServeLobby(router);
}

}  // namespace LocalServer
