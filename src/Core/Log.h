#pragma once
#include <functional>
#include <string_view>

namespace Core {

enum class LogLevel { Info, Warning, Error };

// One line for each event that someone may need to look up. Secrets never reach it.
void Log(LogLevel level, std::string_view message);
inline void LogWarning(std::string_view message) { Log(LogLevel::Warning, message); }
inline void LogError(std::string_view message) { Log(LogLevel::Error, message); }

// Where the lines go: standard error, unless a program or a test takes them.
using LogSink = std::function<void(LogLevel, std::string_view)>;
LogSink SetLogSink(LogSink sink);

}  // namespace Core
