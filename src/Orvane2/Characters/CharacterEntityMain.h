#pragma once
#include "Engine/Tween.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Characters/CharacterUIBar.h"
#include "Orvane2/Characters/CrewDragging.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Ships/Carriable.h"

namespace Orvane2 {

class GuideRequireObject;

// One of the crew aboard the player's own ship. It strolls through its room, suffers where there is no oxygen, and
// tells how it fares. A tap selects it, for which it salutes; then, or after a long press, it can be carried to another
// room.
class CharacterEntityMain : public CharacterEntityBase, public Carriable, public IMainSceneCharacterDraggable {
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

    void Carry() { _drag = DragCrew(*this, *this); }
    void OnDragStart() override;
    void OnDragMove(Engine::Vector2 point) override;
    void PlaceCrew(RoomEntity& room) override;
    void PlaceCrewFailed() override;
    void OnDragFinish() override;

    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    void OnEnable() override;
    COMPONENT

protected:
    void LoadCharacter() override;
    void InitCharacterAnimator() override;
    std::string_view MovementFor(CharacterState state) const override;

private:
    bool HasAir() const;
    bool IsAlive() const;
    bool IsHealthy() const;
    bool IsExercising() const;
    void ChangePose();  // where it stands still
    void ShowRecord(bool animation);
    void EnableLevelUpEffect(bool enable);
    void StartItsLife();
    void MarkForGuide();

    Engine::Routine ScheduleToWander(double delay);
    Engine::Tween WalkToGridPosition();
    void StopWander();

    Engine::Routine CharacterHpUpdate();
    void UpdateConditionAnimation();
    Engine::Routine ShowTraining();
    void ShowTrainingBar();

    GameEntity& Picked() override { return *this; }
    bool CanBePicked() const override;
    bool CanBeCarried() const override;
    bool CanBeDragged() const override { return true; }  // also out of bed
    bool DragLetsGoOfOthers() const override { return true; }
    void Carry(Engine::Vector2) override { Carry(); }
    void StandAtEase();
    void FallFrom(Engine::Vector3 place);
    void Land();

    ModelUpdateTracker _modelUpdateTracker{*this};
    std::optional<bool> _connectedToOxygen;  // unknown until it stands in its room
    Engine::Routine _wanderRoutine, _hpUpdateRoutine, _trainingRoutine, _drag;
    Engine::Tween _walk, _fall;
    bool _isCarried = false;
    Engine::Handle<GuideRequireObject> _mark, _dragMark;  // for the guide
    bool _isNewest = false;
};

}  // namespace Orvane2
