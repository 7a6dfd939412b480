#include "LocalServer/Economy.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Settle.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"

namespace LocalServer {

static std::shared_ptr<StarSystemUserData> PlaceOf(Player& player) {
    return std::make_shared<StarSystemUserData>(WithFleet(player), player.Hull());
}

// Those who look at the star system see the ship come or go.
static void TellStarSystem(Call& call, int starSystemId) {
    StarSystemUserDataUpdateResponse push;
    push.WssMessageType = WssMessageType::UserStarSystemLocation;
    push.UserData = PlaceOf(call.Me());
    call.TellChannel(ChannelNameHelper::StarSystemChannelName(starSystemId), push, call.UserId);
}

static void Watch(Call& call, int fromStarSystemId, int toStarSystemId) {
    if (fromStarSystemId == toStarSystemId) return;
    call.Connections.Unsubscribe(call.UserId, ChannelNameHelper::StarSystemChannelName(fromStarSystemId));
    call.Connections.Subscribe(call.UserId, ChannelNameHelper::StarSystemChannelName(toStarSystemId));
}

static int CountExplored(const Ship& ship) {
    return static_cast<int>(std::ranges::count_if(
        Each(ship.UserStarSystems),
        [](const std::shared_ptr<UserStarSystem>& system) { return system->ExplorationPercentage >= 100; }));
}

template <class Design>
static std::shared_ptr<Design> CopyOf(const Design* design) {
    return design ? CopyOf(*design) : nullptr;
}

void ServeGalaxy(Router& router) {
    router.Serve<GoToRequest>([](Call& call, const auto& request, auto& response) {
        Player& me = call.Me();
        Ship& ship = me.Ship();
        const int from = ship.StarSystemId, explored = CountExplored(ship);
        const GoToPlanetResult trip = Granted(ship.GoToPlanet(request.TargetPlanetId));
        me.Touch(ship);
        if (trip.UsedHyperspaceRoom) me.Touch(*trip.UsedHyperspaceRoom);
        for (const std::shared_ptr<UserStarSystem>& system : trip.UpdatedUserStarSystems) me.Touch(*system);
        if (const int gained = CountExplored(ship) - explored; gained > 0)
            Progress(me, ObjectiveType::ExploreSystemCount, 0, gained);

        response.Ship = WithoutLists(ship);
        response.StarRoutes = trip.StarNodeRoutes;
        for (const StarSystem* system : trip.StarSystemRoutes) response.StarSystemRoutes.push_back(CopyOf(system));
        response.ShipToExitHypergateSeconds = trip.ShipToExitHypergateSeconds;
        response.EntryHypergateToTargetSeconds = trip.EntryHypergateToTargetSeconds;
        response.ExitHypergatePlanet = CopyOf(trip.ExitHypergatePlanet);
        response.EntryHypergatePlanet = CopyOf(trip.EntryHypergatePlanet);
        Watch(call, from, ship.StarSystemId);
        TellStarSystem(call, from);
        if (from != ship.StarSystemId) TellStarSystem(call, ship.StarSystemId);
    });
    router.Serve<SpeedUpTravellingRequest>([](Call& call, const auto&, auto& response) {
        Player& me = call.Me();
        Ship& ship = me.Ship();
        Require(ship.IsTravelling(), "Your ship has arrived.");
        PayForTime(me, ship.GetRemainingTimeToArrive());
        const DateTime now = Core::Clock::UtcNow();
        ship.StarSystemArrivalDate = std::min(ship.StarSystemArrivalDate, now.AddSeconds(-1));
        ship.CurrentPlanetArrivalDate = now;
        me.Touch(ship);
        Settle(me);
        response.Ship = WithoutLists(ship);
        TellStarSystem(call, ship.StarSystemId);
    });
    router.Serve<GetNearbyShipsRequest>([](Call& call, const auto& request, auto& response) {
        constexpr size_t most = 30;
        for (const auto& [id, player] : call.Realm.Players()) {
            if (id == call.UserId || !player->HasShip() || player->User().UserType == UserType::Mission) continue;
            if (player->Hull().StarSystemId != request.StarSystemId) continue;
            ++(call.Connections.IsOnline(id) ? response.OnlineUserCount : response.OfflineUserCount);
            response.NearbyShips.push_back(PlaceOf(*player));
        }
        std::ranges::stable_sort(response.NearbyShips, std::greater(), &StarSystemUserData::ArrivePlanetDate);
        // Who left the game long ago must not crowd out who is there, nor must those who are still under way, and
        // arrive last, hide who lies beside the player.
        std::ranges::stable_partition(response.NearbyShips,
                                      [&](const auto& ship) { return call.Connections.IsOnline(ship->UserId); });
        std::ranges::stable_partition(response.NearbyShips, [&](const auto& ship) {
            return ship->CurrentPlanetId == call.Me().Hull().CurrentPlanetId;
        });
        if (response.NearbyShips.size() > most) response.NearbyShips.resize(most);
    });
}

}  // namespace LocalServer
