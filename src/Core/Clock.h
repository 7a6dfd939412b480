#pragma once
#include "Core/DateTime.h"

namespace Core {

// The device's time in UTC. Tests and battles put their own in its place.
class Clock {
public:
    static DateTime UtcNow();
    // The time that new records carry: read once for a whole parsed text, so that it costs nothing for each record.
    static DateTime RecordTime();

    using Source = DateTime (*)(void* context);
    // The device's own clock when `source` is null.
    static void Set(Source source, void* context = nullptr);
};

// Holds the record time still while it lives: at its present value, or at another one.
class RecordTimeScope {
public:
    explicit RecordTimeScope(DateTime time = Clock::RecordTime());
    ~RecordTimeScope();
    RecordTimeScope(const RecordTimeScope&) = delete;

private:
    DateTime _outer;
};

// A clock moved by hand, in force while it lives.
class ManualClock {
public:
    explicit ManualClock(DateTime now) : Now(now) {
        Clock::Set([](void* self) { return static_cast<ManualClock*>(self)->Now; }, this);
    }
    ~ManualClock() { Clock::Set(nullptr); }
    ManualClock(const ManualClock&) = delete;

    DateTime Now;
};

}  // namespace Core
