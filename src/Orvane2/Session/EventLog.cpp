#include "Orvane2/Session/EventLog.h"

#include "Core/Clock.h"
#include "Core/Json.h"

namespace Orvane2 {

EventLog::EventLog(std::string path) : _path(std::move(path)), _file(_path, std::ios::app) {
    _file.seekp(0, std::ios::end);
    _size = _file.tellp();
}

void EventLog::Write(std::string_view kind, std::string_view name, const std::vector<EventParameter>& values) {
    Core::JsonWriter line;
    line.BeginObject();
    line.Key("Time"), line.Write(Core::Clock::UtcNow());
    line.Key(kind), line.Write(name);
    for (const EventParameter& value : values) {
        line.Key(value.Name);
        std::visit([&](const auto& content) { line.Write(content); }, value.Value);
    }
    line.EndObject();
    line.Out += '\n';
    if (_size + static_cast<int64_t>(line.Out.size()) > FullSize) {
        _file = std::ofstream(_path, std::ios::trunc);
        _size = 0;
    }
    _size += static_cast<int64_t>(line.Out.size());
    _file << line.Out << std::flush;
}

void EventLog::LogEvent(std::string_view event, const std::vector<EventParameter>& parameters) {
    Write("Event", event, parameters);
}
void EventLog::SetUserProperty(std::string_view name, std::string_view value) {
    Write("Property", name, {{"Value", std::string(value)}});
}
void EventLog::SetUserId(std::string_view id) { Write("User", id, {}); }
void EventLog::LogToAttribution(std::string_view event, const Core::OrderedMap<std::string, std::string>& values) {
    std::vector<EventParameter> parameters;
    for (const auto& [name, value] : values) parameters.push_back({name, value});
    Write("Attribution", event, parameters);
}
void EventLog::SetCrashDetail(std::string_view name, std::string_view value) {
    Write("CrashDetail", name, {{"Value", std::string(value)}});
}

}  // namespace Orvane2
