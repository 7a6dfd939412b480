#pragma once
#include "Engine/Tween.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Characters/CharacterUIBar.h"
#include "Orvane2/Session/ModelUpdateTracker.h"

namespace Orvane2 {

// One of the crew aboard the player's own ship. It strolls through its room, salutes when it is selected, suffers where
// there is no oxygen, and tells how it fares.
class CharacterEntityMain : public CharacterEntityBase {
public:
    // ---- Of the template ----
    Engine::Handle<MainCharacterUIBar> characterUIBar;
    Engine::Handle<Engine::Object> levelUpGlow;
    Engine::Handle<Engine::Object> trainingBar;  // shown while it trains
    Engine::Handle<Engine::Image> trainingFill;
    Engine::Handle<Engine::Label> trainingTime;
    float wanderDelay = 5, hpUpdateTime = 1;  // seconds

    void SetSelected(bool selected) override;
    void EnableSelectionHighlight(bool enable) override;
    void SetToAvailableGridPosition(bool doNotRandomize) override;
    void UpdateOriginalTargetPosition(bool doNotRandomize, bool interactable, bool wander) override;
    void EnableWanderAround(bool enable) override;
    void UpdateCharacterModel(const std::shared_ptr<SharedModel::Character>& character) override;
    void UpdateCharacterHp() override;
    void UpdateOrRefreshTraining();

    void OnEnable() override;
    COMPONENT

protected:
    void LoadCharacter() override;
    void InitCharacterAnimator() override;

private:
    bool IsAlive() const;
    bool IsHealthy() const;
    void ShowRecord(bool animation);
    void EnableLevelUpEffect(bool enable);
    void StartItsLife();

    Engine::Routine ScheduleToWander(double delay);
    Engine::Tween WalkToGridPosition();
    void StopWander();

    Engine::Routine CharacterHpUpdate();
    void UpdateConditionAnimation();
    Engine::Routine ShowTraining();

    ModelUpdateTracker _modelUpdateTracker;
    std::optional<bool> _connectedToOxygen;  // unknown until it stands in its room
    Engine::Routine _wanderRoutine, _hpUpdateRoutine, _trainingRoutine;
    Engine::Tween _walk;
};

}  // namespace Orvane2
