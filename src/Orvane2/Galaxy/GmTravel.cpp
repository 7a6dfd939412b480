#include <fmt/format.h>

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <tuple>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Engine/Schedule.h"
#include "Engine/World.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/GalaxyOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmLinks.h"
#include "Orvane2/Galaxy/GmMissionFlags.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Galaxy/GmPlaces.h"
#include "Orvane2/Galaxy/GmTransition.h"
#include "Orvane2/Helpers/TripHelper.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Story/MissionManager.h"
#include "SharedModel/DesignManagers/GalaxyManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/GalaxyHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"

// The ship on its way, whom it meets, and what there is to do.
namespace Orvane2 {

using Engine::Handle, Engine::Routine, Engine::Vector3;
using SharedModel::DateTimeHelper, SharedModel::GalaxyManager, SharedModel::MissionDesign, SharedModel::Planet,
    SharedModel::Ship, SharedModel::StarSystemUserData, SharedModel::Translate;
using TenvoEngine::AlertController, TenvoEngine::NotificationController, TenvoEngine::NotificationType;

static void Tell(NotificationType what) { NotificationController::Instance()->SendNotification(what); }

// ---- Orders ----

namespace {

auto TripOf(Ship& ship) {
    return std::tie(ship.StarSystemId, ship.StarSystemArrivalDate, ship.FromStarSystemId, ship.NextStarSystemId,
                    ship.OriginStarSystemId, ship.OriginNextStarSystemId, ship.CurrentPlanetId,
                    ship.CurrentPlanetArrivalDate, ship.FromPlanetId, ship.FromPlanetDepartureDate,
                    ship.StarSystemOrbitDistance, ship.StarSystemOrbitDegree, ship.ShipToExitHypergateSeconds,
                    ship.EntryHypergateToTargetSeconds);
}
auto CopyOf(const auto& members) {
    return std::apply([](const auto&... each) { return std::tuple(each...); }, members);
}

// All that an order to sail changes, as it was before.
class TripBefore {
public:
    explicit TripBefore(Ship& ship) : _trip(CopyOf(TripOf(ship))) {
        for (const auto& system : SharedModel::Each(ship.UserStarSystems))
            _explored.Set(system->StarSystemId, system->ExplorationPercentage);
        if (const SharedModel::Room* const core = ship.HyperspaceRoom())
            _coreId = core->Id, _charge = core->Manufactured, _chargedSince = core->ManufactureStartDate;
    }
    void BringBack(Ship& ship) const {
        TripOf(ship) = _trip;
        if (ship.UserStarSystems)
            std::erase_if(*ship.UserStarSystems,
                          [this](const auto& system) { return !_explored.Contains(system->StarSystemId); });
        for (const auto& system : SharedModel::Each(ship.UserStarSystems))
            system->ExplorationPercentage = _explored.Get(system->StarSystemId);
        if (SharedModel::Room* const core = ship.GetRoom(_coreId))
            core->Manufactured = _charge, core->ManufactureStartDate = _chargedSince;
    }

private:
    decltype(CopyOf(TripOf(std::declval<Ship&>()))) _trip;
    SharedModel::OrderedMap<int, int> _explored;
    int _coreId = 0;
    decltype(SharedModel::Room::Manufactured) _charge{};
    decltype(SharedModel::Room::ManufactureStartDate) _chargedSince;
};

}  // namespace

static Routine Confirm(Handle<GmController> map, int planetId, TripBefore before) {
    const bool isAgreed =
        co_await UndoIfRefused(Orvane2::GoToPlanet(planetId), [before](Ship& ship) { before.BringBack(ship); });
    if (!map) co_return;
    map->RefreshAndRenderTravelPath();
    if (!isAgreed)  // the ship may have been under way before
        Tell(PlayersShip().IsTravelling() ? NotificationType::ShipStartTravelling
                                          : NotificationType::ShipFinishTravelling);
    Tell(NotificationType::ShipTravelRequestComplete);
}

Engine::Operation<bool> GmController::TravelToPlanet(int planetId, bool asksFirst) {
    const Planet* const target = Planet::FindById(planetId);
    if (!target || !Planet::FindById(PlayersShip().CurrentPlanetId)) {
        Core::LogError(fmt::format("There is no way from planet {} to {}.", PlayersShip().CurrentPlanetId, planetId));
        co_return false;
    }
    if (asksFirst && !co_await AskForTravel(*target, "Travel to {0}?", target->PlanetDescription)) co_return false;

    Ship& ship = PlayersShip();
    const Planet* const current = Planet::FindById(ship.CurrentPlanetId);
    const bool isNear = current && current->StarSystemId == target->StarSystemId;
    const TripBefore before(ship);
    const SharedModel::GoToPlanetResult order = ship.GoToPlanet(planetId);
    if (!order.IsSuccess()) {
        AlertController::ShowBasicAlert(Core::FormatText(Translate("Can't travel to {0}."), target->PlanetName.Value()),
                                        order.ErrorMessage);
        co_return false;
    }
    Tell(NotificationType::ShipStartTravelling);
    if (curGmViewState == GalaxyViewState::Ship) WarpToCurrentUserStarSystemView();
    else if (curGmViewState == GalaxyViewState::Planet && isNear)
        WarpFromPlanetToStarSystemViewAtPoint(CurShipNode()->Object().WorldPosition());
    else if (curGmViewState == GalaxyViewState::Planet) WarpToGalaxyView();
    RefreshAndRenderTravelPath();
    Confirm(this, planetId, before);
    co_return true;
}

Routine GmController::OnPlanetTravelClicked() {
    const GmPlanetNode* const planet = CurSelectedGmPlanetNode();
    if (!planet) {
        AlertController::ShowBasicAlert("Planet Not Detected", "No planet selected yet");
        co_return;
    }
    if ((co_await Orvane2::GoToPlanet(planet->Planet().Id)).IsSuccess) RefreshAndRenderTravelPath();
}

// ---- The way ----

void GmController::RefreshAndRenderTravelPath() {
    DisableHighlightStarSystemLink();
    _currentPath = GalaxyManager::CalculateShipTravelPath(PlayersShip()).Path;
    EnableHighlightStarSystemLink();
}

void GmController::EnableHighlightStarSystemLink() {
    for (size_t i = 1; i < _currentPath.size(); ++i) {
        GmStarNode *const from = GetSystemNodeById(_currentPath[i - 1]), *const to = GetSystemNodeById(_currentPath[i]);
        auto* const link =
            from ? from->GetGmStarConnectionLinkByFromToId(_currentPath[i - 1], _currentPath[i]) : nullptr;
        if (!link) continue;
        link->EnableStarLinkAnimation(from, to, true);
        _highlightStarSystemLinks.emplace_back(link);
    }
    const int goal = _currentPath.empty() ? 0 : _currentPath.back();
    for (const Handle<GmStarNode>& node : gmUiController->StarNodes()) node->SetGoal(node->StarSystem().Id == goal);
    gmUiController->ShowSailed();
}

void GmController::DisableHighlightStarSystemLink() {
    for (const Handle<GmStarConnectionLink>& link : std::exchange(_highlightStarSystemLinks, {}))
        link->EnableStarLinkAnimation(nullptr, nullptr, false);
}

Routine GmController::FollowShip() {
    if (!PlayersShip().IsTravelling()) co_return;
    while (PlayersShip().IsTravelling()) co_await Engine::Wait(0.5);  // the device may sleep meanwhile
    Tell(NotificationType::ShipFinishTravelling);
}

// ---- Where the ship is ----

// What opens missions and closes them, beside their own records.
static auto GroundOfMissions() {
    return std::tuple(DateTimeHelper::UtcNow().Date(), PlayersShip().ShipLevel(), Player().CompletedMissionDesigns);
}

Routine GmController::MoveShipNode() {
    constexpr double Step = 1;
    for (auto ground = GroundOfMissions();;) {
        co_await Engine::Wait(Step);
        if (auto now = GroundOfMissions(); std::exchange(ground, now) != now)
            Tell(NotificationType::UserMissionDataUpdate);
        // Another device may have sent it, also to its goal while this one slept, or an order was answered after a
        // break.
        const Ship& ship = PlayersShip();
        if (ship.CurrentPlanetId != _knownGoal || ship.IsTravelling() != _travelling.IsRunning()) {
            RefreshAndRenderTravelPath();
            Tell(ship.IsTravelling() ? NotificationType::ShipStartTravelling : NotificationType::ShipFinishTravelling);
            if (ship.IsTravelling()) LeavePlanet();
        }
        if (ship.StarSystemArrivalDate <= DateTimeHelper::UtcNow()) DisableHighlightStarSystemLink();  // it is there
        if (curGmViewState == GalaxyViewState::Ship) continue;
        CurShipNode()->UpdateShipCurrentPosition(curGmViewState, Step);
        gmUiController->ShowSailed();
    }
}

// Nobody here flew away from it.
void GmController::LeavePlanet() {
    MoveWorldBehindShip();
    Object().Get<GmWarpDriveHandler>()->EnableWarpDriveEffect(curGmViewState == GalaxyViewState::Ship);
    UpdateMissionIndicatorByGmState(curGmViewState, gmViewModeAction);
}

Vector3 GmController::BesidePlanet(GalaxyViewState view) const {
    if (view == GalaxyViewState::Ship) return Vector3(0);
    return view == GalaxyViewState::Planet ? gmGeneralConfig.offsetVecInPlanetView
                                           : gmGeneralConfig.offsetVecInSystemView;
}

std::optional<GmOrbitWay> GmController::WayAround(GmStarNode& star) const {
    const Ship& ship = PlayersShip();
    GmPlanetNode *const left = star.GetPlanetNodeByPlanetId(ship.FromPlanetId),
                        *const goal = star.GetPlanetNodeByPlanetId(ship.CurrentPlanetId),
                        *const gate = star.GetHypergatePlanetNode();
    const bool leaves = left && (goal || ship.ShipToExitHypergateSeconds > 0);
    if (!ship.IsTravelling() || (!goal && !leaves) || (!gate && !(left && goal))) return {};

    const auto placeOf = [](const GmPlanetNode& planet) { return planet.Object().Placement().Position; };
    Vector3 from = placeOf(leaves ? *left : *gate);
    const SharedModel::GetPlanetRelativeResult mooring =
        left ? SharedModel::GalaxyHelper::GetPlanetRelative(left->Planet()) : SharedModel::GetPlanetRelativeResult();
    const int distance = ship.StarSystemOrbitDistance.value_or(0), degree = ship.StarSystemOrbitDegree.value_or(0);
    if (leaves && (distance != mooring.OrbitDistance || degree != mooring.OrbitDegree))  // it has changed its course
        from = OnCircle(gmGeneralConfig.radiusScaleFactor * static_cast<float>(distance), static_cast<float>(degree));

    const auto now = DateTimeHelper::UtcNow();
    const double sailed = (now - ship.FromPlanetDepartureDate).TotalSeconds(),
                 ahead = (ship.CurrentPlanetArrivalDate - now).TotalSeconds();
    const double all = !goal    ? ship.ShipToExitHypergateSeconds
                       : leaves ? sailed + ahead
                                : ship.EntryHypergateToTargetSeconds;
    const double part = all > 0 ? (goal ? 1 - ahead / all : sailed / all) : 1;
    return GmOrbitWay(star.Object().WorldPosition(), from, placeOf(goal ? *goal : *gate), static_cast<float>(part));
}

Vector3 GmController::GetCurrentFloatingShipPosition(GalaxyViewState view, Vector3& direction) {
    Ship& ship = PlayersShip();
    direction = {1, 0, 0};
    const GmGeneralConfig& config = gmGeneralConfig;
    const bool isAtPlanet = view == GalaxyViewState::Planet, isAtShip = view == GalaxyViewState::Ship;
    const Vector3 aside = BesidePlanet(view);

    if (ship.IsTravelling()) {
        if (const auto place = SharedModel::GalaxyHelper::GetShipOrbitLocation(ship)) {
            GmStarNode* const star = GetSystemNodeById(place->StarSystemId);
            if (const auto way = star ? WayAround(*star) : std::nullopt) return way->At(way->Sailed) + aside;
        }
        double elapsed = 0;
        ship.RecalculateFromStarSystemId(DateTimeHelper::UtcNow(), elapsed);
        GmStarNode *const from = GetSystemNodeById(ship.FromStarSystemId), *const to =
                                                                               GetSystemNodeById(ship.NextStarSystemId);
        if (!from || !to) return Vector3(0);
        const auto* const link = SharedModel::StarSystemLink::Get(ship.FromStarSystemId, ship.NextStarSystemId);
        const float part = link ? static_cast<float>(std::clamp(elapsed / std::max(link->TravelTime, 1), 0.0, 1.0)) : 1;
        const auto end = [&](GmStarNode& star) {
            GmPlanetNode* const gate = view == GalaxyViewState::Galaxy ? nullptr : star.GetHypergatePlanetNode();
            return gate ? gate->PlaceOnMap() : star.Object().WorldPosition();
        };
        const Vector3 way = end(*to) - end(*from);
        if (glm::length(way) > 0) direction = glm::normalize(way);
        return end(*from) + way * part;
    }

    GmStarNode* const star = GetCurrentDepartStarSystemNode();
    if (!star) return Vector3(0);
    GmPlanetNode* const planet = GetCurrentDepartPlanetNode();
    const Vector3 anchor = planet ? planet->PlaceOnMap() : star->Object().WorldPosition();
    const Vector3 inwards = star->Object().WorldPosition() - anchor;
    if (glm::length(inwards) > 0) direction = glm::normalize(inwards);
    const float away = isAtPlanet ? config.offsetInPlanetView
                       : isAtShip ? config.offsetInShipView
                                  : config.offsetInSystemView;
    return anchor + direction * away + aside;
}

// ---- Others who lie at the same planet ----

void GmController::RefreshNearbyShip() {
    _nearbyRefresh.Stop();
    _nearbyRefresh = FetchNearbyShips();
}

Routine GmController::FetchNearbyShips() {
    co_await Engine::Until([] { return !PlayersShip().IsTravelling(); });
    for (const auto& [userId, ship] : _nearbyShips) ship->Object().Destroy();
    _nearbyShips.clear();
    const auto answer = co_await GetNearbyShips(PlayersShip().StarSystemId);
    if (!answer.IsSuccess) co_return;
    for (const std::shared_ptr<StarSystemUserData>& ship : answer.Response->NearbyShips)
        if (ship) OnUserStarSystemLocationUpdated(*ship);
}

// Whoever is still under way comes when they arrive.
void GmController::OnUserStarSystemLocationUpdated(const StarSystemUserData& data) {
    const Ship& ship = PlayersShip();
    if (ship.IsTravelling() || data.UserId == ship.UserId) return;
    const std::string arrival = fmt::format("nearby-{}", data.UserId);
    Engine::Schedule::End(arrival);
    if (data.CurrentPlanetId != ship.CurrentPlanetId) return RemoveNearbyShip(data.UserId);
    const double seconds = (data.ArrivePlanetDate - DateTimeHelper::UtcNow()).TotalSeconds();
    if (seconds <= 0) return AddNewNearbyShip(data);
    RemoveNearbyShip(data.UserId);
    Engine::Schedule::CallLater(seconds, [this, data] { OnUserStarSystemLocationUpdated(data); },
                                {.Tag = arrival, .Owner = &Object()});
}

void GmController::AddNewNearbyShip(const StarSystemUserData& data) {
    RemoveNearbyShip(data.UserId);
    const Engine::Template* const pattern = gmShipNearbyPref.TryGet();
    if (!pattern) return;
    auto& ship = pattern->Instantiate<GmShipNearbyNode>(floatingObjectContainer.TryGet());
    ship.Object().SetLayer(Object().Layer());
    const auto isTaken = [&](const auto& other) { return other.second->Berth == ship.Berth; };
    while (std::ranges::any_of(_nearbyShips, isTaken)) ++ship.Berth;
    _nearbyShips.Set(data.UserId, &ship);
    const int berth = ship.Berth;
    const float away = std::min(gmGeneralConfig.minNearbyShipDistance + 26.0f * static_cast<float>(berth / 2),
                                gmGeneralConfig.maxNearbyShipDistance);
    const float depth = 24.0f * static_cast<float>(berth / 2 % 3 - 1);  // none hides the next from home
    GmPlanetNode* const planet = GetCurrentDepartPlanetNode();
    const Vector3 beside(berth % 2 ? away : -away, 8, depth);
    auto& place = ship.Object().Add<GmPositionUpdater>();
    place.TargetFloatingObject = planet ? &planet->Object() : &CurShipNode()->Object();
    place.SetDirection(glm::normalize(beside));
    place.Distance = glm::length(beside);
    place.UpdatePosition();
    ship.UpdateUi(data);
}

void GmController::RemoveNearbyShip(int userId) {
    if (const Handle<GmShipNearbyNode> ship = _nearbyShips.Get(userId)) ship->Object().Destroy();
    _nearbyShips.Erase(userId);
}

void GmController::EnableNearbyShipVisual(bool enable) {
    _showsNearbyShips = enable;
    ShowNearbyShips();
}

// Not beside a ship that has left them.
void GmController::ShowNearbyShips() {
    const bool hasLeftThem = curGmViewState == GalaxyViewState::Ship && PlayersShip().IsTravelling();
    floatingObjectContainer->SetActive(_showsNearbyShips && curGmViewState != GalaxyViewState::Galaxy && !hasLeftThem);
}

// ---- Missions ----

Routine GmController::OnMissionStartClicked(const MissionDesign* mission) {
    if (!mission->PlanetId || mission->PlanetId == PlayersShip().CurrentPlanetId) {
        if (PlayersShip().IsTravelling())
            AlertController::ShowBasicAlert("Oops", "You can't start a mission while travelling.");
        else MissionManager::Instance()->AcceptMission(mission);
    } else if (mission->PlanetId && co_await ShowSuggestTravelToPlanet(*mission->PlanetId)) {
        TravelToPlanet(*mission->PlanetId, false);
    }
}

void GmController::HandlingMissionClickFromSystem(const MissionDesign& mission) {
    if (curGmViewState != GalaxyViewState::StarSystem) return;
    if (std::exchange(_lastSelectedMissionDesignId, mission.Id) == mission.Id) {
        _lastSelectedMissionDesignId = 0;
        return HandlingMissionIndicatorClickFromSystem(mission, true);
    }
    const GmPlanetNode* const planet = GetPlanetNodeById(mission.PlanetId.value_or(0));
    if (!planet) return;
    // The camera keeps its height.
    const Vector3 place = planet->Object().WorldPosition(), here = gmCamera->Object().WorldPosition(),
                  usual = PoseOf(GalaxyViewState::StarSystem, place).Position;
    gmCamera->Object().SetWorldPosition(glm::mix(place, usual, (here.y - place.y) / (usual.y - place.y)));
    if (planet->gmPlanetNodeUi) planet->gmPlanetNodeUi->HighlightMissionIndicatorUi(mission.Id);
}

void GmController::HandlingMissionIndicatorClickFromSystem(const MissionDesign& mission, bool focus) {
    GmPlanetNode* const planet = GetPlanetNodeById(mission.PlanetId.value_or(0));
    if (!planet || curGmViewState != GalaxyViewState::StarSystem) return;
    WarpToPlanetView(*planet);
    if (focus && planet->gmPlanetNodeUi) planet->gmPlanetNodeUi->SetFocusMissionIndicator(mission.Id);
}

void GmController::HandlingMissionClickFromGalaxy(const MissionDesign& mission) {
    const Planet* const planet = Planet::FindById(mission.PlanetId);
    if (GmStarNode* const star = planet ? GetSystemNodeById(planet->StarSystemId) : nullptr) StarSystemClicked(*star);
}

void GmController::UpdateMissionIndicatorByGmState(GalaxyViewState view, ViewModeAction phase) {
    // At home they were hidden, maybe around a star that the ship has left since.
    if (GmStarNode* const seen = CurSelectedGmStarNode(); seen && view != GalaxyViewState::Ship)
        seen->EnableAllMissionIndicator(true);
    GmStarNode* const star = GetCurrentDepartStarSystemNode();
    if (!star) return;
    if (PlayersShip().IsTravelling()) return star->EnableAllMissionIndicator(view != GalaxyViewState::Ship);
    if (phase != ViewModeAction::PostState) return;
    if (view == GalaxyViewState::StarSystem) star->EnableAllMissionIndicator(true);
    if (view != GalaxyViewState::Ship) return;
    if (FeatureManager::Flags.ShowMissionIndicator)
        star->ShowOnlyMissionIndicatorForPlanet(PlayersShip().CurrentPlanetId);
    else star->EnableAllMissionIndicator(false);
}

}  // namespace Orvane2
