#include "Core/Clock.h"

#include <atomic>
#include <chrono>

namespace Core {

static Clock::Source source = nullptr;
static void* sourceContext = nullptr;
static thread_local DateTime heldTime;

void Clock::Set(Source newSource, void* context) { source = newSource, sourceContext = context; }

// For a server: no date that it has given out lies in the future, whatever becomes of the machine's clock.
static std::atomic<int64_t> latest = 0, lead = 0;  // ticks
void LetTimeOnlyGoOn(DateTime since) { latest = std::max<int64_t>(since.Ticks(), 1); }

static DateTime DeviceTime();

DateTime Clock::UtcNow() {
    const DateTime now = DeviceTime();
    if (!latest) return now;
    const int64_t ticks = now.Ticks() + lead;
    if (const int64_t back = latest - ticks; back > TimeSpan::TicksPerSecond) {
        lead += back;
        return DateTime(latest, DateKind::Utc);
    }
    latest = std::max<int64_t>(latest, ticks);
    return DateTime(ticks, DateKind::Utc);
}

static DateTime DeviceTime() {
    if (source) return source(sourceContext);
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(DateTime::UnixEpochTicks + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100,
                    DateKind::Utc);
}

DateTime Clock::RecordTime() { return heldTime.Ticks() ? heldTime : UtcNow(); }

RecordTimeScope::RecordTimeScope(DateTime time) : _outer(heldTime) { heldTime = time; }
RecordTimeScope::~RecordTimeScope() { heldTime = _outer; }

}  // namespace Core
