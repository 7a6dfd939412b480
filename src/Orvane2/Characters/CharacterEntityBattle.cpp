#include "Orvane2/Characters/CharacterEntityBattle.h"

#include <algorithm>
#include <cmath>

#include "Engine/Physics/Physics.h"
#include "Engine/Tween.h"
#include "Engine/World.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/IBattleAim.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Room/Room.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using SharedModel::CharacterMovementStatus, SharedModel::CharacterStatType;
using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(CharacterEntityBattle, CharacterEntityBase)
    MEMBERS(characterHealthBar, flames, ice)
END

DESCRIBE_COMPONENT(CharacterEntityShipBattle, CharacterEntityBattle)
    MEMBERS(repairProgressBar, repairProgressBarFill, battleLabelSpawnPoint, repairProgressBarFadeTime)
END

// Hit points count once the battle has begun.
float CharacterEntityBattle::ActionProgress() const {
    const int begun = _characterModel->ThisActionReloadFrame, whole = _characterModel->FrameToAction - begun,
              done = _characterModel->Side()->State->FrameNumber - begun;
    return std::clamp(static_cast<float>(done) / static_cast<float>(std::max(whole, 1)), 0.0f, 1.0f);
}

bool CharacterEntityBattle::IsAlive() const {
    return !_characterModel->Side() || _characterModel->BattleCharacterHp > 0;
}

void CharacterEntityBattle::LoadCharacter() {
    characterHealthBar->IsOfFriend = IsFriend();
    characterHealthBar->Init(_characterModel);
    _modelUpdateTracker.AddTracker(_characterModel, [this] { OnCharacterModelUpdated(); });
    CharacterEntityBase::LoadCharacter();
}

// ---- What they do ----

static bool IsPassage(const RoomEntity* room) {
    return room && room->Room->RoomType() == SharedModel::RoomType::Corridor;
}

void CharacterEntityBattle::UpdateCharacterAnimation(CharacterMovementStatus status) {
    using enum CharacterMovementStatus;
    switch (status) {
        case Walking:
        case WalkingToCenterPointToCallLift:
        case WalkToLift:
            if (IsPassage(TargetRoomEntity())) return UpdateState(CharacterState::Crawl);
            return UpdateCharacterAnimation(StateAnimationType::Run);
        case WorkInOwnRoom: return UpdateState(CharacterState::Working);
        case RepairYourRoom: return UpdateState(CharacterState::RepairRoom);
        case AttackEnemyRoom:
        case AttackEnemyCharacter:
            UpdateCharacterAnimation(StateAnimationType::Attacking);
            return UpdateAttackingFacing();
        case Stand:
        case MovingByLift:
        case CallLift:
        case WaitForLift:
        case WaitingForDoor: return UpdateCharacterAnimation(StateAnimationType::Idle);
        case DefusedEnemyItem:
        case Die:
        case FightingFire: return;
    }
}

static bool IsHit(CharacterState state) {
    return state >= CharacterState::DamageArmSwing && state <= CharacterState::DamageStabbed;
}

static CharacterState HitBy(CharacterStatType damage, bool isRanged) {
    switch (damage) {
        case CharacterStatType::FireDamage: return CharacterState::DamageFire;
        case CharacterStatType::FreezeDamage: return CharacterState::DamageFreeze;
        case CharacterStatType::EmpDamage: return CharacterState::DamageEMP;
        case CharacterStatType::BioDamage: return CharacterState::DamageBio;
        default: return isRanged ? CharacterState::DamageShot : CharacterState::DamageArmSwing;
    }
}

void CharacterEntityBattle::UpdateCharacterDamageAnimation(CharacterStatType damage, bool isRanged) {
    if (!IsAlive()) return;
    // A dodge ends with it: afterwards they do not dodge once more.
    const std::function<void()> endDodge = _present.Config.OnComplete;
    if (_currentState == CharacterState::DodgeCartwheel && endDodge) endDodge();
    if (!_afterHit) _afterHit = _present;
    UpdateState(HitBy(damage, isRanged), {.AnimationLoop = false, .OnComplete = [this] { GoOnAfterHit(); }});
}

void CharacterEntityBattle::GoOnAfterHit() {
    if (const std::optional<Movement> next = std::exchange(_afterHit, {}); next && IsAlive()) Play(*next);
}

bool CharacterEntityBattle::IsRunning() const {
    const CharacterState state = _afterHit ? _afterHit->State : _currentState;
    return state == CharacterState::RunNoWeapon || state == CharacterState::RunRifle;
}

// What else they are to do during a hit waits for its end.
void CharacterEntityBattle::UpdateState(CharacterState state, const CharacterAnimationConfig& config) {
    if (config.TrackIndex != 0) return CharacterEntityBase::UpdateState(state, config);
    using enum CharacterState;
    if (_currentState == Dead || (state != Dead && !IsAlive())) return;
    const bool interrupts = IsHit(state) || state == Dodge || state == DodgeCartwheel || state == Dead;
    if (IsHit(_currentState) && !interrupts) {
        _afterHit = Movement{state, config};
        return;
    }
    if (!IsHit(state)) _afterHit.reset();  // a hit that was cut short has no end
    Play({state, config});
}

void CharacterEntityBattle::Play(const Movement& movement) {
    _present = movement;
    CharacterEntityBase::UpdateState(movement.State, movement.Config);
}

void CharacterEntityBattle::UpdateCharacterStateByHp() {
    if (IsAlive()) return;
    ResetBuffEffect();
    PlayCharacterDeathAnimation();
}

bool CharacterEntityBattle::IsFriend() const { return _characterModel->IsOwnedByPlayer(); }
bool CharacterEntityBattle::IsOpponentLeft() const { return !IsFriend(); }

// ---- How they look ----

void CharacterEntityBattle::SetEffect(Engine::ShaderProperty effect, float strength) {
    if (_atlas) _atlas->SetEffect(effect, strength);
}

static constexpr float Tint = 0.35f;  // by which they can still be told apart

void CharacterEntityBattle::AddFireBuffEffect(bool enable) {
    SetEffect(ShaderController::BurnFadeRange, Tint * enable);
    flames->SetActive(enable);
}
void CharacterEntityBattle::AddEmpEffect(bool enable) { SetEffect(ShaderController::GlitchFade, enable); }
void CharacterEntityBattle::AddPoisonEffect(bool enable) { SetEffect(ShaderController::PoisonFadeRange, enable); }
void CharacterEntityBattle::AddFreezeEffect(bool enable) {
    SetEffect(ShaderController::FrozenFadeRange, Tint * enable);
    ice->SetActive(enable);
}

void CharacterEntityBattle::ResetBuffEffect() {
    AddFireBuffEffect(false), AddEmpEffect(false), AddPoisonEffect(false), AddFreezeEffect(false);
}

void CharacterEntityBattle::SetSelected(bool selected) {
    CharacterEntityBase::SetSelected(selected);
    EnableSelectionHighlight(selected);
    if (selected) Engine::Tween::Pulse(Object(), 1.1f, 0.15);
}

void CharacterEntityBattle::EnableSelectionHighlight(bool enable) {
    constexpr float Glow = 0.3f;  // their clothes can still be told
    if (!_atlas) return;
    _atlas->SetOutlineEnable(enable);
    SetEffect(ShaderController::SineGlowFade, enable ? Glow : 0);
}

// ---- Aboard a ship ----

void CharacterEntityShipBattle::LoadCharacter() {
    CharacterEntityBattle::LoadCharacter();
    SetCharacterHPActive(_characterModel->Side() && TenvoEngine::SaveDataConfig::HpBarFilter);
    SetInteractable(true);
}

// The wheel lets go of what else is picked, and not of them.
void CharacterEntityShipBattle::OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) {
    if (action != Engine::PointerAction::Wheel || !Selected()) Carriable::OnPointer(action, event);
}

void CharacterEntityShipBattle::SetInteractable(bool interactable) {
    Object().Get<Engine::BoxCollider>()->SetEnabled(interactable && IsFriend());
}

void CharacterEntityShipBattle::UpdateCharacterStateByHp() {
    CharacterEntityBattle::UpdateCharacterStateByHp();
    if (!IsAlive()) SetInteractable(false);
}

bool CharacterEntityShipBattle::CanBeCarried() const {
    const auto* const aim = GameScreen::Part<IBattleAim>();
    return aim && aim->CanAim(*this);
}
void CharacterEntityShipBattle::Carry(Engine::Vector2 grip) {
    if (auto* const aim = GameScreen::Part<IBattleAim>()) aim->Drag(*this, grip);
}

void CharacterEntityShipBattle::UpdateOriginalTargetPosition(bool doNotRandomize, bool interactable, bool wander) {
    RoomEntity* const room = TargetRoomEntity();
    // Before the battle has begun they stand as at home.
    if (!room || !_characterModel->GamePlayer)
        return CharacterEntityBattle::UpdateOriginalTargetPosition(doNotRandomize, interactable, wander);
    UpdateCurrentRoom(*room);
    UpdateTargetPosition();
}

void CharacterEntityShipBattle::UpdateCurrentRoom(RoomEntity& room) {
    SetTargetRoomEntity(&room);
    currentGridPosition = room.GetOrderedGridPositionOfCrew(_characterModel->Id);
    Object().SetParent(room.shipEntity->characterLayer.TryGet());  // which may be mirrored, and they with it
    UpdateCharacterFacing(IsFacingLeft());
}

void CharacterEntityShipBattle::UpdateTargetPosition() {
    constexpr float Tolerance = 0.0001f, Jump = 2;
    const RoomEntity* const room = TargetRoomEntity();
    if (!room) return;
    const Engine::Vector2 corner = Engine::Vector2(room->LocalPosition()) -
                                   Engine::Vector2(room->Width(), room->Height()) / 2.0f,
                          target = corner + Engine::Vector2(_characterModel->X, _characterModel->Y + 1),
                          way = target - Engine::Vector2(Position());
    const CharacterMovementStatus status = _characterModel->CharacterMovementStatus;
    const float length = std::abs(way.x);
    const bool isCarried = std::abs(way.y) > Tolerance;
    // The battle moves them to and fro around the middle of a side door that still charges.
    const bool waitsAtDoor = status == CharacterMovementStatus::Stand && !_characterModel->HasNoPath();
    if (waitsAtDoor && length < Jump && !isCarried) return;
    if (length > Tolerance && length < Jump) {
        UpdateCharacterFacing(way.x < 0);
        const int frame = _characterModel->Side()->State->FrameNumber;
        _step = std::exchange(_stepFrame, frame) == frame ? _step + length : length;  // runners make two steps
        _steppedAt = Engine::World::Current().Time();
        if (_atlas) _atlas->SetPace(_step * SharedModel::FramesPerSecond);
        const bool stands = GetPlayingWeaponAnimation(StateAnimationType::Idle) ||
                            GetPlayingWeaponAnimation(StateAnimationType::Aiming);
        const bool hasLeftPassage = GetCurrentState() == CharacterState::Crawl && !IsPassage(room);
        if (hasLeftPassage || (stands && status == CharacterMovementStatus::Walking)) UpdateCharacterAnimation(status);
    } else if (length <= Tolerance && !isCarried) {
        UpdateAttackingFacing();
    } else if (length <= Tolerance && GetPlayingWeaponAnimation(StateAnimationType::Run)) {
        UpdateCharacterAnimation(StateAnimationType::Idle);  // a lift took them along as they were about to leave it
    }
    SetPosition({target, 0});
}

// ---- What the battle does not tell ----

bool CharacterEntityShipBattle::HasOpponent() const {
    const SharedModel::Room* const room = _characterModel->CurrentGridRoom;
    if (!room) return false;
    if (SharedModel::GameStateBase::AreInTheSameSide(*_characterModel, *room))
        return !room->EnemyCurrentCharacters.empty();
    return !room->YourCurrentCharacters.empty() || room->BattleSystemPower > 0;
}

bool CharacterEntityShipBattle::Fights() const {
    const CharacterMovementStatus status = _characterModel->CharacterMovementStatus;
    return status == CharacterMovementStatus::AttackEnemyCharacter ||
           status == CharacterMovementStatus::AttackEnemyRoom;
}

// Not everything they do has a movement.
void CharacterEntityShipBattle::GoOn() {
    UpdateCharacterAnimation(StateAnimationType::Idle);
    if (!Fights() || HasOpponent()) UpdateCharacterAnimation(_characterModel->CharacterMovementStatus);
}

// Opponents leave and fall, and rooms break, before it is somebody's turn to do something else. Ice, shocks and a
// battle that stands still hold up whoever is on their way.
void CharacterEntityShipBattle::Update() {
    constexpr double Pause = 0.05;
    if (!_characterModel || !_characterModel->Side() || !IsAlive()) return;
    StartCharacterRepairProgress();
    const bool hasOpponent = HasOpponent(), fights = Fights() && hasOpponent;
    if ((GetPlayingWeaponAnimation(StateAnimationType::Attacking) && !fights) ||
        (GetPlayingWeaponAnimation(StateAnimationType::Aiming) && !hasOpponent &&
         _currentState != CharacterState::AimRepair) ||
        (GetPlayingWeaponAnimation(StateAnimationType::Idle) && fights))
        GoOn();
    const bool isOnTheWay =
        GetPlayingWeaponAnimation(StateAnimationType::Run) || _currentState == CharacterState::Crawl;
    if (isOnTheWay && Engine::World::Current().Time() - _steppedAt > Pause) _atlas->SetPace(0);
}

bool CharacterEntityShipBattle::IsFriend() const { return _targetShipEntity && !_targetShipEntity->IsEnemy(); }
bool CharacterEntityShipBattle::IsOpponentLeft() const { return IsFriend() == IsOnOtherShip(); }

bool CharacterEntityShipBattle::IsOnOtherShip() const {
    const RoomEntity* const room = TargetRoomEntity();
    return room && room->shipEntity->IsEnemy();
}

void CharacterEntityShipBattle::UpdateCharacterFacing(bool facingLeft) {
    CharacterEntityBattle::UpdateCharacterFacing(facingLeft);
    characterHealthBar->UpdateBarFlip(IsOnOtherShip());  // its text stays readable
}

// ---- Repairs ----

// Boarders mend nothing.
bool CharacterEntityShipBattle::ShouldShowRepairProgressBar() const {
    const RoomEntity* const room = TargetRoomEntity();
    return room && _characterModel->GamePlayer && IsAlive() &&
           SharedModel::GameStateBase::AreInTheSameSide(*_characterModel, *room->Room) &&
           room->Room->BattleSystemPower < room->Room->OriginalRoomHp * 100;
}

void CharacterEntityShipBattle::StartCharacterRepairProgress() {
    if (!_repairProgress.IsRunning() && ShouldShowRepairProgressBar()) _repairProgress = ShowRepairProgress();
}

Engine::Routine CharacterEntityShipBattle::ShowRepairProgress() {
    EnableRepairProgressBar(true);
    while (ShouldShowRepairProgressBar()) {
        repairProgressBarFill->SetFillAmount(ActionProgress());
        co_await Engine::NextFrame();
    }
    EnableRepairProgressBar(false);
}

void CharacterEntityShipBattle::EnableRepairProgressBar(bool shown) {
    const auto fade = [this](float alpha) { repairProgressBar->SetAlpha(alpha); };
    Engine::Tween::Value(repairProgressBar->Alpha(), shown ? 1 : 0, repairProgressBarFadeTime, fade, &Object());
}

}  // namespace Orvane2
