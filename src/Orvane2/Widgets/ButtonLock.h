#pragma once
#include "Engine/Object.h"
#include "Orvane2/Session/ModelUpdateTracker.h"

namespace SharedModel {
struct Ship;
}

namespace Orvane2 {

// The missions of which one opens a button: that of the ship's faction.
struct TargetFactionMission {
    int factionDesignId = 0, targetMissionDesignId = 0;
    RECORD
};

// Keeps a button locked until the player has come so far; a touch tells what is still to be done. It asks for one
// thing: a ship's level, a research, a task, or a mission.
class ButtonLock : public Engine::Component {
public:
    int targetShipLevel = 0, targetResearchDesignId = 0, targetTaskDesignId = 0;
    std::vector<TargetFactionMission> targetMissions;

    void OnEnable() override;
    void OnDisable() override { _ship.Cleanup(); }
    COMPONENT

private:
    void Check();
    bool IsOpenTo(const SharedModel::Ship& ship) const;
    std::string Guidance(const SharedModel::Ship& ship) const;
    ModelUpdateTracker _ship{*this};
};

}  // namespace Orvane2
