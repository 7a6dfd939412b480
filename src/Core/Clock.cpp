#include "Core/ForwardClock.h"

#include <time.h>

#include <algorithm>
#include <chrono>
#include <utility>

namespace Core {

static Clock::Source source = nullptr;
static void* sourceContext = nullptr;
static thread_local DateTime heldTime;

void Clock::Set(Source newSource, void* context) { source = newSource, sourceContext = context; }

static DateTime Read(Clock::Source clock, void* context) {
    if (clock) return clock(context);
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(DateTime::UnixEpochTicks + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100,
                    DateKind::Utc);
}

DateTime Clock::UtcNow() { return Read(source, sourceContext); }

DateTime Clock::RecordTime() { return heldTime.Ticks() ? heldTime : UtcNow(); }

RecordTimeScope::RecordTimeScope(DateTime time) : _outer(heldTime) { heldTime = time; }
RecordTimeScope::~RecordTimeScope() { heldTime = _outer; }

TimeSpan SinceBoot() {
    timespec passed{};
    clock_gettime(CLOCK_BOOTTIME, &passed);
    return {passed.tv_sec * TimeSpan::TicksPerSecond + passed.tv_nsec / 100};
}

ForwardClock::ForwardClock(DateTime latest, TimeSpan lead)
    : _source(source), _context(sourceContext), _latest(latest), _readAt(SinceBoot()) {
    // What was begun has gone on meanwhile. A machine that had lost the date tells nothing of how long that was.
    const DateTime below = Read(_source, _context);
    const TimeSpan away = below - (latest - lead);
    if (below < latest && away > TimeSpan{} && away < TimeSpan::FromDays(1)) _latest = latest + away;
    Clock::Set([](void* self) { return static_cast<ForwardClock*>(self)->Now(); }, this);
}

ForwardClock::~ForwardClock() { Clock::Set(_source, _context); }

DateTime ForwardClock::Now() {
    const std::scoped_lock lock(_lock);
    const TimeSpan now = SinceBoot(), passed = now - std::exchange(_readAt, now);
    return _latest = std::max(_latest + passed, Read(_source, _context));
}

TimeSpan ForwardClock::Lead() const { return Clock::UtcNow() - Read(_source, _context); }

}  // namespace Core
