#pragma once
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "Core/OrderedMap.h"
#include "Orvane2/Services/Others.h"

namespace Orvane2 {

struct EventParameter {
    std::string Name;
    std::variant<int, std::string> Value;
};

// The services that learn how the game is played: analytics, whoever pays for new players, and the reporter of crashes.
// `AnalyticsManager` speaks to them.
struct Analytics {
    virtual ~Analytics() = default;
    virtual void LogEvent(std::string_view event, const std::vector<EventParameter>& parameters) {}
    virtual void SetUserProperty(std::string_view name, std::string_view value) {}
    virtual void SetUserId(std::string_view id) {}
    virtual void LogToAttribution(std::string_view event, const Core::OrderedMap<std::string, std::string>& values) {}
    virtual void SetCrashDetail(std::string_view name, std::string_view value) {}
};

}  // namespace Orvane2
