#pragma once
#include <fstream>

#include "Orvane2/Services/Analytics.h"

namespace Orvane2 {

// A file takes the place of the services: a line of JSON for everything that they would hear. `tail -f` shows a game
// being played. A file that is full begins anew.
class EventLog : public Analytics {
public:
    static constexpr int64_t FullSize = 10'000'000;

    explicit EventLog(std::string path);
    void LogEvent(std::string_view event, const std::vector<EventParameter>& parameters) override;
    void SetUserProperty(std::string_view name, std::string_view value) override;
    void SetUserId(std::string_view id) override;
    void LogToAttribution(std::string_view event, const Core::OrderedMap<std::string, std::string>& values) override;
    void SetCrashDetail(std::string_view name, std::string_view value) override;

private:
    void Write(std::string_view kind, std::string_view name, const std::vector<EventParameter>& values);

    std::string _path;
    std::ofstream _file;
    int64_t _size = 0;
};

}  // namespace Orvane2
