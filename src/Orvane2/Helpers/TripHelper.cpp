#include "Orvane2/Helpers/TripHelper.h"

#include <algorithm>
#include <utility>

#include "Core/Format.h"
#include "SharedModel/DesignManagers/GalaxyManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/ExplorationHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Ship/TripPlan.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"

namespace Orvane2 {

using Core::FormatText;
using SharedModel::DateTimeHelper, SharedModel::RoomDesign, SharedModel::StarSystem, SharedModel::Translate,
    SharedModel::TripPlan;

static std::string NeedsCore() {
    const auto& designs = RoomDesign::AllDesignsList();
    const auto core = std::ranges::find(designs, SharedModel::RoomType::Hyperspace, &RoomDesign::RoomType);
    return core == designs.end() ? "" : FormatText(Translate("Needs a {0}."), (*core)->RoomShortName);
}

static std::string NeedsCharge(const SharedModel::Room& core, int jumps) {
    const RoomDesign& design = core.Design();
    if (jumps > design.ManufactureCapacity) return FormatText(Translate("Too far for this {0}."), design.RoomShortName);
    const double untilFull = (core.GetFtlManufactureEndDate() - DateTimeHelper::UtcNow()).TotalSeconds();
    const double seconds = untilFull - (design.ManufactureCapacity - jumps) / design.ManufactureRate;
    return FormatText(Translate("The {0} has breath again in {1}."), design.RoomShortName,
                      DateTimeHelper::ToReadableDateString(std::max(seconds, 1.0)));
}

// Of the dark stars that the ship can reach, the one by way of which it gets there soonest.
static const StarSystem* FirstToLight(const SharedModel::Ship& ship, int targetId) {
    using SharedModel::ExplorationHelper, SharedModel::StarRoute;
    const auto lit = ExplorationHelper::ExploredSystems(ship);
    auto allLit = lit;
    for (const StarSystem* const system : StarSystem::AllDesignsList()) allLit.Set(system->Id, 100);
    const StarSystem* first = nullptr;
    double least = 0;
    for (const StarSystem* const system : StarSystem::AllDesignsList()) {
        if (system->Id == targetId || lit.Get(system->Id) >= 100) continue;
        const StarRoute way = ExplorationHelper::FindRoute(ship, ship.StarSystemId, system->Id, lit),
                        onwards = ExplorationHelper::FindRoute(ship, system->Id, targetId, allLit);
        const double seconds = way.Seconds + system->ExplorationDuration + onwards.Seconds;
        if (way.Nodes.empty() || onwards.Nodes.empty() || (first && seconds >= least)) continue;
        first = system;
        least = seconds;
    }
    return first;
}

// The lamp where the ship is, or arrives, may be all that is missing.
static std::string NeedsLamp(const SharedModel::Ship& ship, const StarSystem& target) {
    const int here = ship.StarSystemId;
    auto lit = SharedModel::ExplorationHelper::ExploredSystems(ship);
    if (std::exchange(lit[here], 100) >= 100 ||
        SharedModel::ExplorationHelper::FindRoute(ship, here, target.Id, lit).Nodes.empty()) {
        const StarSystem* const stop = FirstToLight(ship, target.Id);
        return stop ? FormatText(Translate("The way leads through {0}. Stay there until its lamp is lit."),
                                 stop->StarSystemTitle)
                    : Translate("No lit way leads there yet.");
    }
    const double untilThere = (ship.StarSystemArrivalDate - DateTimeHelper::UtcNow()).TotalSeconds();
    const double seconds =
        std::max(untilThere, 0.0) + SharedModel::GalaxyManager::GetStarSystemExplorationTimeRemaining(here);
    return FormatText(Translate("{0} is lit in {1}."), OrBlank(StarSystem::FindById(here)).StarSystemTitle,
                      DateTimeHelper::ToReadableDateString(seconds));
}

std::string WhyNotTravel(const SharedModel::Planet& target, const TripPlan& trip) {
    const SharedModel::Ship& ship = *SharedModel::Services().Client->Ship();
    const StarSystem& system = SharedModel::OrBlank(StarSystem::FindById(target.StarSystemId));
    if (trip.Refusal.IsNullOrEmpty()) return "";
    if (!ship.IsMeetRequirement(system.RequirementString)) return Translate(system.RequirementDescription.Value());
    if (trip.Refusal == TripPlan::NoCore) return NeedsCore();
    if (trip.Refusal == TripPlan::NoCharge) return NeedsCharge(*trip.Core, trip.Jumps);
    if (trip.Refusal == TripPlan::NoWay) return NeedsLamp(ship, system);
    return Translate(trip.Refusal);
}

Engine::Pending<bool> AskForTravel(const SharedModel::Planet& target, std::string_view title,
                                   std::string_view description) {
    const auto fill = [&](TenvoEngine::SimpleAlert& alert) {
        AddTitleElement(alert, FormatText(Translate(title), target.PlanetName));
        AddDescriptionElement(alert, description);
    };
    return TenvoEngine::AlertController::ShowBinaryDismissOptionAlert(fill, TenvoEngine::AlertType::Normal, "Travel",
                                                                      "Cancel");
}

}  // namespace Orvane2
