#include "Orvane2/Api/ResourceEvents.h"

#include "Orvane2/Session/AnalyticsManager.h"

namespace Orvane2 {

void LogUserResourceChange(std::string_view event, UserResourcesTracker& tracker) {
    const auto [korrin, mineral, gas] = tracker.GetAndResetResourcesChange();
    AnalyticsManager::LogUserProperty("shiplevel", std::to_string(tracker.ShipLevel()));
    AnalyticsManager::LogUserProperty("korrin", std::to_string(korrin));
    AnalyticsManager::LogUserProperty("mineral", std::to_string(mineral));
    AnalyticsManager::LogUserProperty("gas", std::to_string(gas));
    AnalyticsManager::LogEvent(event);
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
