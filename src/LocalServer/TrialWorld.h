#pragma once
#include <functional>

#include "Core/Clock.h"
#include "LocalServer/Realm.h"

// For programs that measure battles.
namespace LocalServer {

// A world of its own, in a folder that goes with it. Its clock stands still, however long anything takes.
class TrialWorld {
public:
    explicit TrialWorld(const std::string& assets);
    ~TrialWorld();
    TrialWorld(const TrialWorld&) = delete;

    Realm& operator*() { return *_realm; }
    void PassTime(double seconds) { _clock->Now = _clock->Now.AddSeconds(seconds); }

private:
    const std::string _folder;
    std::optional<Realm> _realm;
    std::optional<Core::ManualClock> _clock;
};

// What each share of the work gives. Designs and services belong to a process, so each has one of its own.
std::vector<std::string> InProcesses(int processes, const std::function<std::string(int share)>& work);

}  // namespace LocalServer
