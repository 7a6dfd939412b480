#pragma once
#include "Engine/Canvas/Graphic.h"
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

// Keeps a button locked until the player has come so far; a touch tells so. It asks for one thing: a ship's level, a
// research, a task, or a mission.
class ButtonLock : public Engine::Component {
public:
    int targetShipLevel = 0, targetResearchDesignId = 0, targetTaskDesignId = 0;
    std::vector<TargetFactionMission> targetMissions;
    std::string Title, Words;             // of the window that tells so; without a title it is a hint
    Engine::Handle<Engine::Label> label;  // says meanwhile what is still to be done, as a touch does without words

    void OnEnable() override;
    void OnDisable() override;  // where it alone is switched off, its button is free
    COMPONENT

private:
    void Check();
    bool IsOpenTo(const SharedModel::Ship& ship) const;
    std::string Guidance(const SharedModel::Ship& ship) const;
    ModelUpdateTracker _ship{*this};
    Core::Text _usualLabel;
};

}  // namespace Orvane2
