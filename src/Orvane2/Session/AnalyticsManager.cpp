#include "Orvane2/Session/AnalyticsManager.h"

#include "Core/Log.h"
#include "Orvane2/Session/AppServicesController.h"

namespace Orvane2 {

// Only their controller knows of something to wait for.
static bool IsReady() {
    const auto* const services = AppServicesController::Instance();
    return !services || services->IsAppServicesReady;
}

// Nobody who plays shall suffer from it.
template <class Send>
static void TryTo(std::string_view what, Send send) {
    try {
        send(*Others().Analytics);
    } catch (const std::exception& error) {
        Core::LogError("Could not log " + std::string(what) + ": " + error.what());
    }
}

void AnalyticsManager::LogEvent(std::string_view event, std::vector<EventParameter> parameters) {
    if (!IsReady()) return void(_pendingEvents.push_back({std::string(event), std::move(parameters)}));
    TryTo(event, [&](Analytics& service) { service.LogEvent(event, parameters); });
}

void AnalyticsManager::LogUserProperty(std::string_view name, std::string_view value) {
    if (!IsReady()) return void(_pendingUserPropertyEvents.emplace_back(name, value));
    TryTo(name, [&](Analytics& service) { service.SetUserProperty(name, value); });
}

void AnalyticsManager::LogUserDetails(std::string_view userId, std::string_view userName) {
    const bool isReady = IsReady();
    _pendingUserIdLog = isReady ? "" : userId;
    _pendingUserNameLog = isReady ? "" : userName;
    if (!isReady) return;
    TryTo("the player", [&](Analytics& service) {
        if (!userId.empty()) service.SetUserId(userId), service.SetCrashDetail("UserId", userId);
        if (!userName.empty())
            service.SetUserProperty("Username", userName), service.SetCrashDetail("Username", userName);
    });
}

void AnalyticsManager::LogToAttribution(std::string_view event,
                                        const Core::OrderedMap<std::string, std::string>& values) {
    TryTo(event, [&](Analytics& service) { service.LogToAttribution(event, values); });
}

void AnalyticsManager::ProcessQueue() {
    for (AnalyticsLogEvent& event : std::exchange(_pendingEvents, {}))
        LogEvent(event.Name, std::move(event.Parameters));
    for (const auto& [name, value] : std::exchange(_pendingUserPropertyEvents, {})) LogUserProperty(name, value);
    LogUserDetails(std::string(_pendingUserIdLog), std::string(_pendingUserNameLog));
}

}  // namespace Orvane2
