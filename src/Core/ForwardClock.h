#pragma once
#include <mutex>

#include "Core/Clock.h"

namespace Core {

// Goes on while the device sleeps, and does not leap when somebody sets its clock.
TimeSpan SinceBoot();

// For a server: the clock that was in force before, but it never goes back, so that no date that was given out lies in
// the future. When the one below is put back, what was begun goes on at its pace, until that has caught up.
class ForwardClock {
public:
    // Where an earlier one has stopped.
    ForwardClock(DateTime latest, TimeSpan lead);
    ~ForwardClock();
    ForwardClock(const ForwardClock&) = delete;

    TimeSpan Lead() const;  // over the one below

private:
    DateTime Now();

    const Clock::Source _source;
    void* const _context;
    std::mutex _lock;
    DateTime _latest;
    TimeSpan _readAt;
};

}  // namespace Core
