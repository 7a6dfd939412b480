#pragma once
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Characters/CharacterUIBar.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Ships/Carriable.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"

namespace SharedModel {
enum class CharacterMovementStatus : int;
}

namespace Orvane2 {

// Somebody in a battle, on a ship or on the ground. The battle says what happens to them; a hit interrupts what they do
// for a moment, and the dead stay dead.
class CharacterEntityBattle : public CharacterEntityBase {
public:
    // ---- Of the template ----
    Engine::Handle<BattleCharacterUIBar> characterHealthBar;
    Engine::Handle<Engine::Object> flames, ice;  // on their hat and around their feet

    using CharacterEntityBase::UpdateCharacterAnimation;
    void UpdateCharacterAnimation(SharedModel::CharacterMovementStatus status);
    void UpdateCharacterDamageAnimation(SharedModel::CharacterStatType damage, bool isRanged);
    void GoOnAfterHit();     // now, though it may still hurt
    bool IsRunning() const;  // or will be, once that is over
    void UpdateState(CharacterState state, const CharacterAnimationConfig& config = {}) override;
    virtual void UpdateCharacterStateByHp();
    void UpdateAttackingFacing() { UpdateCharacterFacing(IsOpponentLeft()); }
    virtual bool IsFriend() const;  // of the player

    void AddFireBuffEffect(bool enable);
    void AddEmpEffect(bool enable);
    void AddPoisonEffect(bool enable);
    void AddFreezeEffect(bool enable);
    void ResetBuffEffect();

    void SetSelected(bool selected) override;
    void EnableSelectionHighlight(bool enable) override;
    void SetCharacterHPActive(bool shown) { characterHealthBar->Object().SetActive(shown); }
    COMPONENT

protected:
    virtual bool IsOpponentLeft() const;  // as the scene stands in which they are drawn
    bool IsAlive() const;
    float ActionProgress() const;  // how much of the way to the next action is done, from 0 to 1
    void LoadCharacter() override;
    virtual void OnCharacterModelUpdated() { characterHealthBar->UpdateBarValue(); }

private:
    struct Movement {
        CharacterState State;
        CharacterAnimationConfig Config;
    };
    void SetEffect(Engine::ShaderProperty effect, float strength);
    void Play(const Movement& movement);

    ModelUpdateTracker _modelUpdateTracker{*this};
    Movement _present{};
    std::optional<Movement> _afterHit;
};

// One of the crew in a battle of ships, on their own ship or as a boarder. The player picks their own people and sends
// them to rooms.
class CharacterEntityShipBattle : public CharacterEntityBattle, public Carriable {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::CanvasGroup> repairProgressBar;
    Engine::Handle<Engine::Image> repairProgressBarFill;
    Engine::Handle<Engine::Object> battleLabelSpawnPoint;  // where numbers rise from them
    float repairProgressBarFadeTime = 0.2f;

    bool IsFriend() const override;  // also whom the fleet has lent them
    void UpdateCurrentRoom(RoomEntity& room);
    void UpdateTargetPosition();  // where the battle has them in that room
    void GoOn();                  // with what they do in the battle, after anything else
    void UpdateOriginalTargetPosition(bool doNotRandomize, bool interactable, bool wander) override;
    void UpdateCharacterFacing(bool facingLeft) override;
    void UpdateCharacterStateByHp() override;
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    // Others never take a touch: it reaches the room behind them.
    void SetInteractable(bool interactable) override;

    void Update() override;
    COMPONENT

protected:
    bool IsOpponentLeft() const override;
    void LoadCharacter() override;

private:
    bool HasOpponent() const;  // in reach: somebody, or the room itself
    bool Fights() const;
    bool IsOnOtherShip() const;  // which stands mirrored
    bool ShouldShowRepairProgressBar() const;
    void StartCharacterRepairProgress();
    Engine::Routine ShowRepairProgress();
    void EnableRepairProgressBar(bool shown);
    GameEntity& Picked() override { return *this; }
    bool CanBePicked() const override { return IsAlive(); }
    bool CanBeCarried() const override;
    bool DragLetsGoOfOthers() const override { return true; }
    void Carry(Engine::Vector2 grip) override;

    Engine::Routine _repairProgress;
    int _stepFrame = 0;  // of the battle, in which they last moved
    float _step = 0;     // how far
    double _steppedAt = 0;
};

}  // namespace Orvane2
