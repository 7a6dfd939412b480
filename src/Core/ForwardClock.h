#pragma once
#include <mutex>

#include "Core/Clock.h"

namespace Core {

// For a server: the clock that was in force before, but it never goes back, so that no date that was given out lies in
// the future. When the one below is put back, the lead over it stays, and what was begun goes on at its pace.
class ForwardClock {
public:
    // Where an earlier one has stopped.
    ForwardClock(DateTime latest, TimeSpan lead);
    ~ForwardClock();
    ForwardClock(const ForwardClock&) = delete;

    TimeSpan Lead() const;

private:
    DateTime Now();

    const Clock::Source _source;
    void* const _context;
    mutable std::mutex _lock;
    DateTime _latest;
    TimeSpan _lead;
};

}  // namespace Core
