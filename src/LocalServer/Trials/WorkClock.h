#pragma once
#include <ctime>

namespace LocalServer {

// How long the thread that made it has really worked; one at a time. Where a machine is shared, others have its
// processors for moments, and the thread's own clock goes on meanwhile. No tick comes to the thread then.
class WorkClock {
public:
    WorkClock();
    ~WorkClock();
    WorkClock(const WorkClock&) = delete;

    double Seconds() const;

private:
    timer_t _ticks;
};

}  // namespace LocalServer
