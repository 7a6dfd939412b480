#include "Core/Log.h"

#include <cstdio>
#include <mutex>
#include <utility>

namespace Core {

static std::mutex sinkMutex;
static LogSink sink;

void Log(LogLevel level, std::string_view message) {
    const std::scoped_lock lock(sinkMutex);
    if (sink) return sink(level, message);
    static constexpr const char* names[] = {"info", "warning", "error"};
    std::fprintf(stderr, "%s: %.*s\n", names[static_cast<int>(level)], static_cast<int>(message.size()),
                 message.data());
}

LogSink SetLogSink(LogSink newSink) {
    const std::scoped_lock lock(sinkMutex);
    return std::exchange(sink, std::move(newSink));
}

}  // namespace Core
