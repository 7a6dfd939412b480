#include "Orvane2/Characters/CharacterEntityMain.h"

#include <algorithm>
#include <cmath>

#include "Core/Random.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Characters/Exercises.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(CharacterEntityMain, CharacterEntityBase)
    MEMBERS(characterUIBar, levelUpGlow, trainingBar, trainingFill, trainingTime, wanderDelay, hpUpdateTime)
END

static bool CanLevelUp(const CharacterEntityMain& person) {
    return SharedModel::CharacterBLL::HasXpForLevel(*person.CharacterModel());
}

bool CharacterEntityMain::IsAlive() const { return _characterModel->CurrentHp > 0; }
bool CharacterEntityMain::IsHealthy() const { return _characterModel->CurrentHp >= _characterModel->Hp(); }

// In the inventory nobody chokes.
bool CharacterEntityMain::HasAir() const {
    const RoomEntity* const room = TargetRoomEntity();
    return !room || _targetShipEntity->ShipModel()->IsRoomConnectedToOxygen(room->RoomId, false);
}

void CharacterEntityMain::LoadCharacter() {
    // The server tells their health as of the last change of air: they may have recovered or choked long ago.
    _characterModel->UpdateProgress(HasAir());
    characterUIBar->Init(_characterModel);
    CharacterEntityBase::LoadCharacter();
    _modelUpdateTracker.Cleanup();
    _modelUpdateTracker.AddTracker(_characterModel, [this] { ShowRecord(true); });
    MarkForGuide();
    ShowRecord(false);
    StartItsLife();
}

// Whoever is lit stands still. Only who is picked can be carried at once. A new face is the last one that came aboard.
void CharacterEntityMain::MarkForGuide() {
    if (_mark) return;
    const auto* const stage = TargetShipBaseEntity();
    _isNewest =
        stage && std::ranges::none_of(SharedModel::Each(stage->ShipModel()->Characters), [&](const auto& other) {
            return other->Id > _characterModel->Id && stage->ShipModel()->GetCharacterRoomLayout(other->Id);
        });
    const GuideRequireObjectConfig config{.OnUI = false,
                                          .CameraMoveToFocus = true,
                                          .IndicatorFollowObject = true,
                                          .OnHighlight = [this] { EnableWanderAround(false); },
                                          .OnDeHighlight = [this] { EnableWanderAround(true); },
                                          .SingleHighlight = true};
    _mark = &AddGuideRequireObject(Object(), TutorialGuideActionType::SelectNewCrew, TargetPosition::Left, config);
    _dragMark =
        &AddGuideRequireObject(Object(), TutorialGuideActionType::DragCrewToMiningLaser, TargetPosition::Left, config);
    _dragMark->WorldBlockerExceptionPriority = 1;
    _dragMark->InputGuideObject = InputGuideObject::MiningLaser;
    _dragMark->SetEnabled(false);
}

void CharacterEntityMain::StartItsLife() {
    UpdateCharacterHp();
    EnableWanderAround(true);
    UpdateOrRefreshTraining();
}

// What it did ended when its ship was hidden.
void CharacterEntityMain::OnEnable() {
    if (!_atlas) return;
    if (_isCarried) OnDragFinish();
    StartItsLife();
}

void CharacterEntityMain::InitCharacterAnimator() {
    if (IsAlive()) CharacterEntityBase::InitCharacterAnimator();
    else PlayCharacterDeathAnimation();
}

std::string_view CharacterEntityMain::MovementFor(CharacterState state) const {
    const bool isIdle = state >= CharacterState::IdleNoWeapon && state <= CharacterState::IdleRifle;
    return AnimationOf(isIdle && IsExercising() ? ExerciseOf(*_characterModel) : state);
}

// Another weapon may be heavier.
void CharacterEntityMain::ChangePose() {
    if (!GetPlayingWeaponAnimation(StateAnimationType::Idle)) return;
    const CharacterState idle =
        GetWeaponAnimationState(StateAnimationType::Idle, _atlas->CharacterLook().WeaponCharacterTraitDesignId);
    if (!GetPlayingAnimation(idle, 0)) UpdateState(idle);
}

// ---- Its record ----

void CharacterEntityMain::UpdateCharacterModel(const std::shared_ptr<SharedModel::Character>& character) {
    if (!character || character->Id != _characterModel->Id) return;
    _characterModel = character;
    characterUIBar->UpdateTargetCharacter(character);
    _modelUpdateTracker.AddTracker(character, [this] { ShowRecord(true); });
    ShowRecord(true);
}

void CharacterEntityMain::ShowRecord(bool animation) {
    ShowLook();
    if (animation) ChangePose();  // at first they stand by the weapon that they own
    // The server tells their health as of the last change of air, which may be long ago.
    if (_connectedToOxygen && !_hpUpdateRoutine.IsRunning()) {
        _characterModel->UpdateProgress(*_connectedToOxygen);
        _hpUpdateRoutine = CharacterHpUpdate();
    }
    if (!_trainingRoutine.IsRunning()) UpdateOrRefreshTraining();
    characterUIBar->SetHealthBarState(IsHealthy() ? BarUIState::XPBar : BarUIState::HealthBar, animation);
    characterUIBar->UpdateBarValue();
    EnableLevelUpEffect(CanLevelUp(*this));
    const bool isPupil = _characterModel->IsCaptain() && CanLevelUp(*this);
    _mark->GuideActionType = isPupil     ? TutorialGuideActionType::HighlightCharacter
                             : _isNewest ? TutorialGuideActionType::SelectNewCrew
                                         : TutorialGuideActionType::None;
}

void CharacterEntityMain::EnableLevelUpEffect(bool enable) {
    const bool isShown = enable && characterUIBar->BarUIState() == BarUIState::XPBar;
    levelUpGlow->SetActive(isShown);
    characterUIBar->levelUpIndicator->SetActive(isShown);
}

// ---- Selection ----

void CharacterEntityMain::SetSelected(bool selected) {
    CharacterEntityBase::SetSelected(selected);
    EnableSelectionHighlight(selected);
    _dragMark->SetEnabled(selected);
    if (!selected) {
        if (IsAlive()) StandAtEase();
        if (!_isCarried) UpdateOriginalTargetPosition(true, true, true);  // in the middle of their place
    } else if (IsAlive()) {
        EnableWanderAround(false);
        Engine::Tween::Pulse(Object(), 1.1f, 0.15);
        UpdateState(CharacterState::SaluteStart, {.AnimationLoop = false});
        AddQueueAnimation(CharacterState::SaluteHold);
    }
}

void CharacterEntityMain::StandAtEase() {
    UpdateState(CharacterState::SaluteEnd, {.AnimationLoop = false});
    AddCharacterAnimation(StateAnimationType::Idle);
}

void CharacterEntityMain::EnableSelectionHighlight(bool enable) {
    if (_atlas) _atlas->SetOutlineEnable(enable);
    EnableLevelUpEffect(!enable && CanLevelUp(*this));
}

// ---- Strolling ----

void CharacterEntityMain::SetToAvailableGridPosition(bool doNotRandomize) {
    RoomEntity* const room = TargetRoomEntity();
    if (!room || !TargetRoomLayout()) return;
    if (doNotRandomize || FeatureManager::Flags.CrewWanderDisabled) {
        currentGridPosition = room->GetOrderedGridPositionOfCrew(_characterModel->Id);
        return;
    }
    // One place is left for newcomers. In a full room people join one another.
    std::vector<int> free = room->GetAvailableGridPositionNums();
    if (free.size() > 1) free.pop_back();
    const int last = std::max(SharedModel::OrBlank(room->RoomDesign()).Columns - 1, 1);
    currentGridPosition = free.empty() ? Core::Random::Any().Next(last) : Core::Random::Any().OneOf(free);
}

void CharacterEntityMain::UpdateOriginalTargetPosition(bool doNotRandomize, bool interactable, bool wander) {
    StopWander();
    _fall.Stop();  // the server may send them back before they have landed
    const bool isDropped = std::exchange(_isCarried, false);
    const Engine::Vector3 from = Position();
    CharacterEntityBase::UpdateOriginalTargetPosition(doNotRandomize, interactable, wander && !isDropped);
    if (isDropped) FallFrom(from);
}

void CharacterEntityMain::EnableWanderAround(bool enable) {
    RoomEntity* const room = TargetRoomEntity();
    const std::shared_ptr<SharedModel::Ship> home = SharedModel::Services().Client->Ship();
    const bool isAtHome = home && home->GetCharacterLayout(_characterModel->Id);
    if (!room || !isAtHome) return StopWander();  // on the ships of others they stand
    if (!enable) StopWander();
    if (_wanderRoutine.IsRunning()) return;
    const float fromLeft = LocalPosition().x - (room->LocalPosition().x - room->Width() / 2);
    currentGridPosition = static_cast<int>(std::floor(fromLeft / ShipGridCell::GridWidth));
    if (!enable || !Object().IsActive() || Selected() || _isCarried || _fall.IsRunning() || !IsAlive() ||
        !_characterModel->IsAvailable() || !_connectedToOxygen.value_or(true))
        return;
    // Whoever stands on another's place goes on at once.
    const std::vector<int> free = room->GetAvailableGridPositionNums({this});
    const bool isFree = std::ranges::find(free, currentGridPosition) != free.end();
    _wanderRoutine = ScheduleToWander(isFree ? wanderDelay : 0);
}

void CharacterEntityMain::StopWander() {
    _wanderRoutine.Stop();
    _walk.Stop();
    if (GetPlayingWeaponAnimation(StateAnimationType::Walk)) UpdateCharacterAnimation(StateAnimationType::Idle);
}

Engine::Routine CharacterEntityMain::ScheduleToWander(double delay) {
    constexpr double PeriodMin = 2, PeriodMax = 4;
    const auto pause = [] { return PeriodMin + (PeriodMax - PeriodMin) * Core::Random::Any().NextDouble(); };
    if (delay > 0) co_await Engine::Wait(delay + pause());
    while (TargetRoomEntity() && TargetRoomLayout()) {  // until the room is taken away
        SetToAvailableGridPosition(false);
        _walk = WalkToGridPosition();
        co_await _walk;
        co_await Engine::Wait(pause());
    }
}

Engine::Tween CharacterEntityMain::WalkToGridPosition() {
    constexpr double UnitsPerSecond = 20;  // at a speed of 1
    const Engine::Vector3 start = Position();
    const float target = TargetRoomEntity()->GetGridByPositionNum(currentGridPosition)->LocalPosition.x;
    UpdateCharacterFacing(target < start.x);
    if (target == start.x) return {};
    UpdateCharacterAnimation(StateAnimationType::Walk);
    const double speed = _characterModel->RawWalkSpeed() * UnitsPerSecond;
    _atlas->SetPace(static_cast<float>(speed));
    const double time = std::abs(target - start.x) / speed;
    Engine::Tween walk = Engine::Tween::Value(
        start.x, target, time, [this, start](float x) { SetPosition({x, start.y, start.z}); }, &Object());
    walk.Ease(Engine::Easing::Linear).OnComplete([this] { UpdateCharacterAnimation(StateAnimationType::Idle); });
    return walk;
}

// ---- Health and oxygen ----

void CharacterEntityMain::UpdateCharacterHp() {
    RoomEntity* const room = TargetRoomEntity();
    if (!room) _connectedToOxygen = true;  // nobody chokes in the inventory
    if (!_targetShipEntity || !room) return;
    const bool isConnected = HasAir();
    // The time until now was spent as the air was before.
    if (_connectedToOxygen && *_connectedToOxygen != isConnected) _characterModel->UpdateProgress(*_connectedToOxygen);
    _connectedToOxygen = isConnected;
    characterUIBar->SetLosingHealthIconEnable(!isConnected, true);
    UpdateConditionAnimation();
    if (!_hpUpdateRoutine.IsRunning()) _hpUpdateRoutine = CharacterHpUpdate();
}

Engine::Routine CharacterEntityMain::CharacterHpUpdate() {
    // Whoever comes round gets up before it ends.
    while (!*_connectedToOxygen || !IsHealthy() || _currentState == CharacterState::LevelUp) {
        co_await Engine::Wait(hpUpdateTime);
        _characterModel->UpdateProgress(*_connectedToOxygen);
        _characterModel->RaiseVersion();
        UpdateConditionAnimation();
    }
    EnableLevelUpEffect(CanLevelUp(*this));
}

void CharacterEntityMain::UpdateConditionAnimation() {
    if (_isCarried) return;
    const bool isDead = _currentState == CharacterState::Dead;
    if (isDead && IsAlive()) {  // also without air: people recover in the inventory
        RemoveDeathOverrideTraits();
        UpdateState(CharacterState::EyesBlinking, {.TrackIndex = 1});
    }
    if (!IsAlive()) {
        if (isDead) return;
        EnableWanderAround(false);
        PlayCharacterDeathAnimation();
    } else if (!*_connectedToOxygen) {
        if (_currentState == CharacterState::DamageBio) return;
        EnableWanderAround(false);
        EnableLevelUpEffect(false);
        AddQueueAnimation(CharacterState::DamageBio);
        _currentState = CharacterState::DamageBio;  // so that it is queued once
    } else if (isDead) {
        UpdateState(CharacterState::LevelUp, {.AnimationLoop = false});
    } else if (_currentState == CharacterState::DamageBio || _currentState == CharacterState::LevelUp ||
               (!IsHealthy() && _currentState > CharacterState::WalkRifle)) {  // too weak for a salute
        UpdateCharacterAnimation(StateAnimationType::Idle);
        EnableWanderAround(true);
    }
}

// ---- Training ----

bool CharacterEntityMain::IsExercising() const {
    return _characterModel->IsTraining() && _characterModel->TrainingTimeRemaining() > 0;
}

void CharacterEntityMain::UpdateOrRefreshTraining() {
    _trainingRoutine.Stop();
    _trainingRoutine = ShowTraining();
}

void CharacterEntityMain::ShowTrainingBar() {
    const double remaining = std::max(_characterModel->TrainingTimeRemaining(), 0.0);
    const double duration =
        SharedModel::OrBlank(SharedModel::TrainingDesign::FindById(_characterModel->TrainingDesignId)).Duration;
    trainingBar->SetActive(IsExercising());
    trainingTime->SetText(SharedModel::DateTimeHelper::ToReadableDateString(remaining));
    trainingFill->SetFillAmount(static_cast<float>(std::clamp(1 - remaining / std::max(duration, 1.0), 0.0, 1.0)));
}

Engine::Routine CharacterEntityMain::ShowTraining() {
    // Whoever has fallen gets up first, whoever chokes needs air, and a stroll goes on to its end.
    const auto stand = [this] {
        if (_currentState == CharacterState::Dead || _currentState == CharacterState::DamageBio) return;
        if (GetPlayingWeaponAnimation(StateAnimationType::Walk)) return;
        UpdateCharacterAnimation(StateAnimationType::Idle);
    };
    if (IsExercising()) {
        stand();
        for (; IsExercising(); co_await Engine::Wait(1)) ShowTrainingBar();
        stand();
        EnableWanderAround(true);
    }
    ShowTrainingBar();
}

// ---- In the player's hand ----

bool CharacterEntityMain::CanBeCarried() const {
    const RoomEntity* const room = TargetRoomEntity();
    if (!room || !TargetRoomLayout()) return false;
    const bool isInTraining =
        _characterModel->IsTraining() && room->Room->RoomType() == SharedModel::RoomType::Training;
    return _characterModel->IsAvailable() && !isInTraining;
}

// While something is picked, only those answer who could be carried, and whoever rests in bed.
bool CharacterEntityMain::CanBePicked() const {
    if (!Selection::Picked() || CanBeCarried()) return true;
    const RoomEntity* const room = TargetRoomEntity();
    return room && !_characterModel->IsAvailable() && room->Room->RoomType() == SharedModel::RoomType::Bedroom;
}

void CharacterEntityMain::OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) {
    using enum Engine::PointerAction;
    const GameEntity* const picked = Selection::Picked();
    const bool isPupil = _mark && _mark->GuideActionType == TutorialGuideActionType::HighlightCharacter;
    // Has a level to learn.
    if ((action == Click || action == Wheel) && picked == this && isPupil && Others().Guide->RunningGuide()) return;
    Carriable::OnPointer(action, event);
}

void CharacterEntityMain::OnDragStart() {
    _isCarried = true;
    Selection::Pick(nullptr);
    StopWander();
    _atlas->Object().Get<Engine::StageGraphic>()->SetSortingLayer(1);  // before everything of the ship
    if (!TargetRoomEntity()) return;
    EnableSelectionHighlight(true);
    if (IsAlive()) UpdateState(CharacterState::Dragging);
}

void CharacterEntityMain::OnDragMove(Engine::Vector2 point) {
    constexpr float Collar = 14;  // above the feet
    _isCarried = true;            // also if the server has just sent them to another room
    SetPosition({point.x, point.y - Collar, 0});
}

void CharacterEntityMain::PlaceCrew(RoomEntity& room) {
    const bool wasAboard = TargetRoomEntity();
    if (&room == TargetRoomEntity()) return;
    if (!wasAboard) _isCarried = false;            // from the inventory they come straight to their place
    _targetShipEntity->AddCharacterEntity(*this);  // where they are not known yet
    CharacterController::MoveCharacterToRoom(*this, room);
    if (wasAboard && IsAlive()) StandAtEase();
}

void CharacterEntityMain::PlaceCrewFailed() {
    _isCarried = false;  // back to their own place, without a fall
    UpdateOriginalTargetPosition(true, true, true);
}

void CharacterEntityMain::OnDragFinish() {
    if (!TargetRoomEntity()) return Object().Destroy();              // back into the inventory
    if (_isCarried) UpdateOriginalTargetPosition(true, true, true);  // in the room where it was before
    EnableSelectionHighlight(false);
    _atlas->Object().Get<Engine::StageGraphic>()->SetSortingLayer(0);
    if (IsAlive() && _currentState == CharacterState::Dragging) Land();  // back in their own room
}

void CharacterEntityMain::FallFrom(Engine::Vector3 place) {
    constexpr double FallTime = 0.25;
    const auto move = [this](Engine::Vector3 position) { SetPosition(position); };
    const auto goOn = [this] { EnableWanderAround(true); };  // there may be air again
    const Engine::Vector3 floor{place.x, Position().y, place.z};
    _fall = Engine::Tween::Value(place, floor, FallTime, move, &Object());
    _fall.Ease(Engine::Easing::StrongOut).OnComplete(goOn);
    SetPosition(place);
}

void CharacterEntityMain::Land() {
    using enum CharacterState;
    constexpr float OnTheFloor = 2;  // seconds, for those who fall flat
    const CharacterState landing = GetRandomAnimation(std::array{Landing, LandingFall, LandingHero, LandingHeroFall});
    const bool isFlat = landing == LandingFall || landing == LandingHeroFall;
    UpdateState(landing, {.AnimationLoop = false, .AnimationEndTime = isFlat ? OnTheFloor : 0});
    if (_connectedToOxygen.value_or(true)) AddCharacterAnimation(StateAnimationType::Idle);
    else AddQueueAnimation(DamageBio);
}

}  // namespace Orvane2
