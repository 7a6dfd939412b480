#include "LocalServer/Battles.h"
#include "LocalServer/Due.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Setting.h"

namespace LocalServer {

// ---- The lobby ----

static std::shared_ptr<LobbyUser> VisitorOf(Realm& realm, const Hall& hall, int userId) {
    const auto visitor = FigureOf<LobbyUser>(realm.PlayerOf(userId));
    if (const auto place = hall.Places.find(userId); place != hall.Places.end()) visitor->UserPosition = place->second;
    return visitor;
}

// Where the others see somebody: at the door while they are in a washroom or before a ship.
static EngineVector3 PlaceInHall(const EngineVector3& place) {
    constexpr double farthest = 1000, side = 160, front = -42, door = 50;
    for (const double way : {place.X, place.Y, place.Z}) Require(std::abs(way) <= farthest, "Nobody can go there.");
    return {std::clamp(place.X, -side, side), 0, std::clamp(place.Z, front, door)};
}

// Tells the others of the one who asks.
static void TellLobby(Call& call, const Hall& hall, WssMessageType what) {
    if (!hall.Places.contains(call.UserId)) return;
    LobbyApiResponseBase push;
    push.WssMessageType = what;
    push.User = VisitorOf(call.Realm, hall, call.UserId);
    call.TellChannel(ChannelNameHelper::LobbyChannel(), push, call.UserId);
}

static void ServeLobby(Router& router, Hall& hall) {
    router.Serve<SubscribeToLobbyRequest>([&hall](Call& call, const auto&, auto&) {
        const std::string lobby = ChannelNameHelper::LobbyChannel();
        SubscribeToLobbyResponse push;
        push.WssMessageType = WssMessageType::SUBSCRIBE;
        push.MessageArgument = lobby;
        // Who was signed out elsewhere has left without a word.
        std::erase_if(hall.Places, [&](const auto& visitor) {
            const Player* const player = call.Realm.FindPlayer(visitor.first);
            return !player || (!call.Connections.IsOnline(visitor.first) && !IsNeighbour(player->User()));
        });
        for (const auto& [userId, place] : hall.Places)
            if (userId != call.UserId) push.LobbyUsers.push_back(VisitorOf(call.Realm, hall, userId));
        call.Connections.Subscribe(call.UserId, lobby);
        call.Tell(call.UserId, push);
    });
    router.Serve<UnsubscribeFromLobbyRequest>([&hall](Call& call, const auto&, auto&) {
        TellLobby(call, hall, WssMessageType::UNSUBSCRIBE);
        hall.Leave(call.UserId);
        call.Connections.Unsubscribe(call.UserId, ChannelNameHelper::LobbyChannel());
    });
    // Whoever stops listening leaves the hall. Invented guests come and go by themselves.
    router.Serve<JoinLobbyRequest>([&hall](Call& call, const auto& request, auto&) {
        const std::vector<int> listeners = call.Connections.ListenersOf(ChannelNameHelper::LobbyChannel());
        Require(IsNeighbour(call.Me().User()) || std::ranges::count(listeners, call.UserId),
                "You are not in the hall.");
        hall.Places[call.UserId] = PlaceInHall(request.UserPosition);
        TellLobby(call, hall, WssMessageType::JOIN_CHANNEL);
    });
    router.Serve<UpdateLobbyCoordinateRequest>([&hall](Call& call, const auto& request, auto&) {
        const EngineVector3 place = PlaceInHall(request.UserPosition);
        const auto known = hall.Places.find(call.UserId);
        if (known == hall.Places.end()) return;
        known->second = place;
        hall.TellSoon(VisitorOf(call.Realm, hall, call.UserId));
    });
    router.Serve<UpdateCharacterLooksRequest>([&hall](Call& call, const auto& request, auto&) {
        SetLooks(call.Me(), request.GenderType, request.CharacterLookJson);
        TellLobby(call, hall, WssMessageType::UPDATE_CHARACTER_LOOKS);
    });
}

void ServeSession(Router& router, Hall& hall) {
    router.Serve<GetLatestSettingRequest>(
        [](Call&, const auto&, auto& response) { response.Setting = Setting::GetLatest(); }, {.IsOpen = true});

    constexpr double patience = 120;  // seconds without a sign of life
    router.Serve<HeartbeatRequest>([](Call& call, const auto&, auto& response) {
        constexpr double minutes = 10;  // after which it is saved: absences are reckoned by it
        const DateTime now = Core::Clock::UtcNow();
        ORVUser& user = call.Me().User();
        // In a new month at once: what is done from now on counts for it.
        if (user.LastHeartBeatDate.AddMinutes(minutes) < now || user.LastHeartBeatDate.Month() != now.Month()) {
            BeginRounds(call.Me(), user.LastHeartBeatDate);
            call.Touch(user).LastHeartBeatDate = now;
        }
        response.AliveUntil = now.AddSeconds(patience);
        EndOverdueBattles(call);
        DoWhatIsDue(call.Me());
    });
    ServeLobby(router, hall);
}

}  // namespace LocalServer
