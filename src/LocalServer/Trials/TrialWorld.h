#pragma once
#include <functional>

#include "Core/Clock.h"
#include "LocalServer/Realm.h"
#include "SharedModel/ModelServices.h"

namespace SharedModel {
struct ShipDesign;
}

// For programs that measure battles, or how people fare.
namespace LocalServer {

// What a world needs around it: designs, services, a clock that stands still, however long anything takes, and a folder
// that goes with it.
class TrialGround {
public:
    explicit TrialGround(const std::string& assets);
    ~TrialGround();
    TrialGround(const TrialGround&) = delete;

    const std::string& Folder() const { return _folder; }
    void PassTime(double seconds) { _clock.Now = _clock.Now.AddSeconds(seconds); }
    int DaysPassed() const { return static_cast<int>((_clock.Now - _begin).TotalDays()); }

private:
    const ModelServices _before = Services();
    const std::string _folder;
    const DateTime _begin = DateTime::Of(2030, 1, 1);
    Core::ManualClock _clock{_begin};
};

// A world without a server.
class TrialWorld : public TrialGround {
public:
    explicit TrialWorld(const std::string& assets) : TrialGround(assets), _realm(Folder()) {}
    Realm& operator*() { return _realm; }

private:
    Realm _realm;
};

// Whether the room fires, or sends crafts.
bool IsGun(const SharedModel::Room& room);
// The hulls that newcomers choose from.
std::vector<const ShipDesign*> FirstHulls();

// What each share of the work gives. Designs and services belong to a process, so each has one of its own.
std::vector<std::string> InProcesses(int processes, const std::function<std::string(int share)>& work);

}  // namespace LocalServer
