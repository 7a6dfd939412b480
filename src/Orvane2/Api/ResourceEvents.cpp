#include "Orvane2/Api/ResourceEvents.h"

#include "Orvane2/Services/Analytics.h"

namespace Orvane2 {

void LogUserResourceChange(std::string_view event, UserResourcesTracker& tracker) {
    const auto [korrin, mineral, gas] = tracker.GetAndResetResourcesChange();
    Others().Analytics->Log(event, {{"shiplevel", std::to_string(tracker.ShipLevel())},
                                    {"korrin", std::to_string(korrin)},
                                    {"mineral", std::to_string(mineral)},
                                    {"gas", std::to_string(gas)}});
}

void LogEvent(std::string_view event) {
    UserResourcesTracker nothing;
    LogUserResourceChange(event, nothing);
}

void LogShipEvent(std::string_view event) {
    UserResourcesTracker ship(DataController::Instance()->Ship());
    LogUserResourceChange(event, ship);
}

}  // namespace Orvane2
