#include "Core/Clock.h"

#include <chrono>

namespace Core {

static Clock::Source source = nullptr;
static void* sourceContext = nullptr;
static thread_local DateTime heldTime;

void Clock::Set(Source newSource, void* context) { source = newSource, sourceContext = context; }

DateTime Clock::UtcNow() {
    if (source) return source(sourceContext);
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(DateTime::UnixEpochTicks + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100,
                    DateKind::Utc);
}

DateTime Clock::RecordTime() { return heldTime.Ticks() ? heldTime : UtcNow(); }

RecordTimeScope::RecordTimeScope(DateTime time) : _outer(heldTime) { heldTime = time; }
RecordTimeScope::~RecordTimeScope() { heldTime = _outer; }

}  // namespace Core
