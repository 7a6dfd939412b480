#pragma once
#include "Orvane2/Services/Analytics.h"

namespace Orvane2 {

// The way of all events to their services. What comes before these are ready waits: first the events go out, then the
// properties of the player.
class AnalyticsManager {
public:
    static void LogEvent(std::string_view event, std::vector<EventParameter> parameters = {});
    static void LogUserProperty(std::string_view name, std::string_view value);
    static void LogToAttribution(std::string_view event, const Core::OrderedMap<std::string, std::string>& values);
    static void ProcessQueue();

    // ---- Named, but read by nobody ----
    static void LogUserDetails(std::string_view userId, std::string_view userName);

private:
    struct AnalyticsLogEvent {
        std::string Name;
        std::vector<EventParameter> Parameters;
    };
    inline static std::vector<AnalyticsLogEvent> _pendingEvents;
    inline static std::vector<std::pair<std::string, std::string>> _pendingUserPropertyEvents;
    inline static std::string _pendingUserIdLog, _pendingUserNameLog;
};

}  // namespace Orvane2
