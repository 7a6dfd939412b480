#pragma once
#include <set>

#include "Engine/Canvas/Graphic.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"
#include "TenvoEngine/States/UIStateController.h"

namespace Orvane2 {

class BadgeListener;

// Finds out what waits for the player: again and again, and when something happens that may change it. Whoever carries
// a marker is told.
class BadgeController : public TenvoEngine::SingletonBehaviour<BadgeController>, public Badges {
public:
    struct State {
        int Count = 0;  // what waits
        bool IsNew = false;
        bool operator==(const State&) const = default;
    };
    float PeriodicRefreshTime = 5;

    void RegisterBadge(BadgeListener& listener);
    void DeRegisterBadge(BadgeListener& listener) { std::erase(_listeners, &listener); }
    void RefreshBadge(BadgeType type) override;
    State StateOf(BadgeType type) { return Now().Get(type); }

    bool IsNew(int modelHash) override;
    void AddHash(int modelHash) override;

    void SingletonAwake() override;
    void OnStart() override { KeepFresh(); }
    void OnDestroy() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    bool HasActivityAvailable(BadgeType type) { return StateOf(type).Count > 0; }

private:
    Engine::Routine KeepFresh();
    Engine::Routine RefreshFriends(BadgeType type);
    void Set(BadgeType type, State state);
    SharedModel::OrderedMap<BadgeType, State>& Now();  // of the signed-in player

    std::vector<Engine::Handle<BadgeListener>> _listeners;
    int _userId = 0;
    SharedModel::OrderedMap<BadgeType, State> _states;
};

// What each player has looked at, on this device.
class ModelHashStorage : public TenvoEngine::SingletonBehaviour<ModelHashStorage> {
public:
    float cacheWriteInterval = 15;

    bool IsHashExist(int hash) { return Load(), _modelHashes.contains(hash); }
    void AddHash(int hash) { Load(), _writeToCache |= _modelHashes.insert(hash).second; }
    void Clean();

    void OnStart() override { KeepStored(); }
    void OnPauseChanged(bool) override { Store(); }
    void OnDestroy() override { Store(); }
    COMPONENT

private:
    void Load();   // where somebody else plays now
    void Store();  // what has changed
    Engine::Routine KeepStored();

    int _userId = 0;
    std::string _key;
    std::set<int> _modelHashes;
    bool _writeToCache = false;
};

// A marker on a button, a tab or a cell. It shows while any of its types has something.
class BadgeListener : public Engine::Component {
public:
    std::vector<BadgeType> meetTypes;
    Engine::Handle<Engine::Object> badgeImage, badgeNewLabel;  // the second only for what was not seen yet
    Engine::Handle<TenvoEngine::UIStateController> badgeUIController;

    void UpdateBadge();
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    void BadgeClicked();  // the button that it hangs on
};

}  // namespace Orvane2
