#include "Core/ForwardClock.h"

#include <algorithm>
#include <chrono>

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

ForwardClock::ForwardClock(DateTime latest, TimeSpan lead)
    : _source(source), _context(sourceContext), _latest(latest), _lead(lead) {
    Now();
    Clock::Set([](void* self) { return static_cast<ForwardClock*>(self)->Now(); }, this);
}

ForwardClock::~ForwardClock() { Clock::Set(_source, _context); }

DateTime ForwardClock::Now() {
    const std::scoped_lock lock(_lock);
    const DateTime below = Read(_source, _context);
    // A machine that forgets the date begins years ago, until somebody tells it. Then there is nothing to make up for.
    if (_lead > TimeSpan::FromDays(1) && below >= _latest) _lead = {};
    _lead = std::max(_lead, _latest - below);
    return _latest = below + _lead;
}

TimeSpan ForwardClock::Lead() const {
    const std::scoped_lock lock(_lock);
    return _lead;
}

}  // namespace Core
