/*
 * Counts the processor time of a thread, less the stretches that Tick has found to be lost. A
 * timer running on that same processor time raises a signal every millisecond, and Tick compares
 * the time with that of the tick before. LastTick and Lost are shared by the whole process, so two
 * clocks at once would disturb each other.
 */
#include "LocalServer/Trials/WorkClock.h"

#include <sys/syscall.h>
#include <unistd.h>

#include <csignal>

#include "LocalServer/Refusal.h"

namespace LocalServer {

static volatile double LastTick, Lost;

static double SecondsOfThread() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

static void Tick(int) {
    constexpr double longest = 0.01;  // between two ticks, of which systems have 100 to 1000 in a second
    const double now = SecondsOfThread();
    // A gap counts whole: from 2.00 to 2.05 adds 0.05 to Lost, while one of 0.004 adds nothing.
    if (now - LastTick > longest) Lost = Lost + now - LastTick;
    LastTick = now;
}

WorkClock::WorkClock() {
    struct sigaction action{};
    action.sa_handler = Tick;
    // System calls that a tick interrupts are resumed where the system allows it, instead of
    // failing.
    action.sa_flags = SA_RESTART;
    sigaction(SIGPROF, &action, nullptr);
    sigevent event{};
    event.sigev_notify = SIGEV_THREAD_ID;
    event.sigev_signo = SIGPROF;
    // The signal goes to the thread that made the clock, so Tick reads that thread's time; Seconds
    // has to be called there too.
    event._sigev_un._tid = static_cast<pid_t>(syscall(SYS_gettid));
    Require(timer_create(CLOCK_THREAD_CPUTIME_ID, &event, &_ticks) == 0, "This system has no ticks.");
    constexpr timespec millisecond{.tv_sec = 0, .tv_nsec = 1'000'000};
    const itimerspec always{.it_interval = millisecond, .it_value = millisecond};
    // Set before the timer starts, or the first tick would take all earlier work for a gap.
    LastTick = SecondsOfThread();
    timer_settime(_ticks, 0, &always, nullptr);
}

WorkClock::~WorkClock() { timer_delete(_ticks); }

double WorkClock::Seconds() const { return SecondsOfThread() - Lost; }

}  // namespace LocalServer
