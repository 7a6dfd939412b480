#include "SharedModel/GameLogic/Actions/WalkingActions.h"

#include <cmath>

#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewLiftActions.h"
#include "SharedModel/GameLogic/Actions/CrewPathActions.h"
#include "SharedModel/GameLogic/Actions/CrewPlaceActions.h"
#include "SharedModel/GameLogic/Actions/LiftActions.h"
#include "SharedModel/GameLogic/Actions/TeleportActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

using enum CharacterMovementStatus;

static bool IsLift(const Room& room) { return room.RoomType() == RoomType::Lift; }

// -1 to the left, 1 to the right, 0 where the next cell of the path lies in another row or there is none.
static int DirectionOn(const PathFinding::Path& path, int index) {
    if (index < 0 || index + 1 >= static_cast<int>(path.size())) return 0;
    const PathFinding::Position &here = path[static_cast<size_t>(index)], &next = path[static_cast<size_t>(index) + 1];
    return here.Y != next.Y || here.X == next.X ? 0 : next.X > here.X ? 1 : -1;
}

// ---- One step of a crew member ----

bool RunCharacterWalkingEachFrameAction::IsAtEnd() const {
    return !_character.HasNoPath() &&
           _character.Path.back() == PathFinding::Position{_character.XInGrid, _character.YInGrid};
}

void RunCharacterWalkingEachFrameAction::Execute() {
    if (_liftSpecialCase) return StepOutOfLift();
    const auto isInTargetRoom = [&] {
        return _character.CurrentGridRoom && _character.CurrentGridRoom->Id == _character.TargetRoomId();
    };
    if (_character.HasNoPath()) return;
    const bool wasAtEnd = IsAtEnd();
    if (!wasAtEnd) {
        const bool wasInTargetRoom = isInTargetRoom();
        Run(RunCharacterWalkingAction(gameState, _character));
        if (wasInTargetRoom) return;
    }
    if (IsAtEnd() && !isInTargetRoom() && _character.TeleportToGrid.X > -1) SeekTeleport(wasAtEnd);
    if (IsAtEnd() && isInTargetRoom() && !_character.IsIdle()) ArriveInTargetRoom();
}

void RunCharacterWalkingEachFrameAction::StepOutOfLift() {
    if (!GameState::GetLiftThatHasCharacter(_character) ||
        !ShipPaths::CharacterWalkWhenLiftArriveInNextFrame(GameState::GetLiftThatHasCharacter(_character), _character))
        return;
    const int index = gameState.DetermineCurrentAndNextGridRoom(_character);
    const int direction = DirectionOn(_character.Path, index);
    const Room *here = _character.CurrentGridRoom, *next = _character.NextGridRoom;
    if (direction == 0 || !here || !next || !IsLift(*here) || IsLift(*next)) return;
    Run(CharacterWalkInLiftWhenLiftArrivalAction(gameState, _character, direction > 0));
    _character.IsAlreadyWalked = true;
}

// Whoever heads for the other ship ends in the middle of the teleport room and calls it from there.
void RunCharacterWalkingEachFrameAction::SeekTeleport(bool steps) {
    const double center = Battle::CenterOfTeleportRoom, speed = _character.BattleCharacterWalkSpeed();
    bool hasReached = std::abs(center - _character.X) < CharacterStatus::WalkSpeed;
    if (steps && _character.X < center) {
        Run(UpdateCharacterPositionAction(gameState, _character, {.X = _character.X + speed}));
        hasReached = _character.X >= center;
    } else if (steps && _character.X > center) {
        Run(UpdateCharacterPositionAction(gameState, _character, {.X = _character.X - speed}));
        hasReached = _character.X <= center;
    }
    if (!hasReached) return;
    Run(UpdateCharacterMovementStatusAction(gameState, _character, Stand));
    Run(CharacterCallsTeleportAction(gameState, _character));
}

void RunCharacterWalkingEachFrameAction::ArriveInTargetRoom() {
    const double speed = _character.BattleCharacterWalkSpeed();
    const double end = (_character.XInGrid - _character.CurrentGridRoom->RoomLayout->Column) * Battle::GridWidth +
                       Battle::HalfGridWidth;
    int adjustment = 0;
    if (std::abs(end - _character.X) < speed) {
        adjustment = (_character.Path.size() == 1 ? 2 : 1) - _character.CurrentStatus().AttackReload;
    } else {
        Run(UpdateCharacterPositionAction(gameState, _character,
                                          {.X = _character.X < end ? _character.X + speed : _character.X - speed}));
        if (std::abs(end - _character.X) >= speed) return;
    }
    _character.ResetAttackOrRepairFrame(gameState, adjustment);
    Run(UpdateCharacterMovementStatusAction(gameState, _character, Stand));
    Run(CharacterUpdatePathAction(gameState, _character, {}));
    Run(UpdateCharacterPositionAction(gameState, _character, {.X = end}));
}

// ---- From cell to cell ----
// Each stretch looks at the rooms, the status and the place as they are when it begins.

Room& RunCharacterWalkingAction::Here() const { return *_character.CurrentGridRoom; }
Room& RunCharacterWalkingAction::Next() const { return *_character.NextGridRoom; }
double RunCharacterWalkingAction::Width() const { return Here().Design().Columns * Battle::GridWidth; }
double RunCharacterWalkingAction::Speed() const { return _character.BattleCharacterWalkSpeed(); }
int RunCharacterWalkingAction::Direction() const { return DirectionOn(_character.Path, _index); }
bool RunCharacterWalkingAction::Is(CharacterMovementStatus status) const {
    return _character.CharacterMovementStatus == status;
}
bool RunCharacterWalkingAction::CanStep() const { return GameState::CheckCharacterVerticallyInCenterGrid(_character); }
void RunCharacterWalkingAction::SetStatus(CharacterMovementStatus status) {
    Run(UpdateCharacterMovementStatusAction(gameState, _character, status));
}
void RunCharacterWalkingAction::Step(double distance) {
    _changed = true;
    _x += distance;
}

// The middle of the last cell on the way out, and the door behind it.
bool RunCharacterWalkingAction::HasReachedHalf(int direction) const {
    return direction > 0 ? _x >= Width() - Battle::HalfGridWidth && _x < Width()
                         : _x > 0 && _x <= Battle::HalfGridWidth;
}
bool RunCharacterWalkingAction::HasReachedEdge(int direction) const { return direction > 0 ? _x >= Width() : _x <= 0; }

void RunCharacterWalkingAction::PassDoor(int direction) {
    if (GameState::IsOpenForCharacterLeaving(Here(), Next(), _character)) {
        _changed = _roomChanged = true;
        _x += direction > 0 ? -Width() : Next().Design().Columns * Battle::GridWidth;
        return;
    }
    if (gameState.Log.IsEnable)
        LogDebug(direction > 0 ? "{0} walk right blocked by door between {1} and {2}"
                               : "{0} walk left blocked by door between {1} and {2}",
                 _character.Id, Here().ToLogName(), Next().ToLogName());
    _isBlocked = true;
    _x = direction > 0 ? Width() - Battle::CharacterDistanceToDoorWhenClose : Battle::CharacterDistanceToDoorWhenClose;
}

void RunCharacterWalkingAction::CallLiftAtNextCell() {
    const PathFinding::Position cell = _character.Path[static_cast<size_t>(_index) + 1];
    Run(CharacterCallsLiftAction(gameState, _character, cell.X, cell.Y));
    SetStatus(WaitForLift);
}

void RunCharacterWalkingAction::Execute() {
    _index = gameState.DetermineCurrentAndNextGridRoom(_character);
    _x = _character.X;
    if (_index >= 0 && _character.CurrentGridRoom && _character.NextGridRoom && !Is(WalkingToCenterPointToCallLift)) {
        if (const int direction = Direction(); direction != 0 && !IsLift(Here()) && !IsLift(Next()))
            WalkFromRoomToRoom(direction);
        if (IsLift(Next())) {
            const int direction = Direction();
            if (!IsLift(Here()) && direction != 0) WalkToLift(direction);
            else if (IsLift(Here()) && Here().RoomLayout->Column == Next().RoomLayout->Column) CenterInLift();
        }
        if (const int direction = Direction(); direction != 0 && IsLift(Here()) && !IsLift(Next()))
            WalkOutOfLift(direction);
    }
    if (_character.CurrentGridRoom && Is(WalkingToCenterPointToCallLift)) WalkToCallPoint();
    if (_isBlocked) StopAtDoor();
    if (_changed) Arrive();
}

void RunCharacterWalkingAction::WalkFromRoomToRoom(int direction) {
    if (Is(Walking) && CanStep()) Step(direction * Speed());
    if (HasReachedHalf(direction)) _changed = true;
    else if (HasReachedEdge(direction)) PassDoor(direction);
}

void RunCharacterWalkingAction::WalkToLift(int direction) {
    if ((Is(CharacterMovementStatus::WalkToLift) || Is(Walking)) && CanStep()) Step(direction * Speed());
    if (!HasReachedHalf(direction) && !HasReachedEdge(direction)) return;
    const PathFinding::Position cell = _character.Path[static_cast<size_t>(_index) + 1];
    Lift* const lift = Is(Walking) ? GameState::GetLiftBasedOnPickupTarget(_character, cell.X, cell.Y) : nullptr;
    if (lift) ApproachLift(*lift, direction);
    if (Is(Walking) || Is(CharacterMovementStatus::WalkToLift)) {
        if (HasReachedEdge(direction)) PassDoor(direction);
    } else if (Is(CallLift)) {
        CallLiftAtNextCell();
    }
}

// Beside the shaft it waits at the middle of its cell, unless the lift stands ready.
void RunCharacterWalkingAction::ApproachLift(Lift& lift, int direction) {
    const double middle = direction > 0 ? Width() - Battle::HalfGridWidth : Battle::HalfGridWidth;
    const double back = -direction * Speed(), distance = std::abs(middle - _x);
    const bool isOnRow = lift.YInGrid == _character.YInGrid;
    if (lift.Characters.empty() && isOnRow) {
        if (direction < 0 || distance >= Speed()) Step(back);
        SetStatus(CallLift);
    } else if (lift.Characters.empty() || Speed() > distance) {
        _changed = true;
        _x = Speed() > distance ? middle : _x + back;
        SetStatus(CallLift);
    } else if (lift.Characters.front() != &_character) {
        Step(back);
        SetStatus(WalkingToCenterPointToCallLift);
    } else if (isOnRow && std::abs(lift.YInPixels - _character.YCoordinateShipRelative()) < 0.001) {
        SetStatus(CharacterMovementStatus::WalkToLift);
        _character.IsBoardingLift = true;
    } else {
        Step(back);
        SetStatus(CallLift);
    }
}

void RunCharacterWalkingAction::CenterInLift() {
    if ((!Is(CharacterMovementStatus::WalkToLift) && !Is(Walking)) || !CanStep()) return;
    const double middle = Width() - Battle::HalfGridWidth;
    if (_x != middle) {
        const int direction = _x < middle ? 1 : -1;
        Step(direction * Speed());
        if ((middle - _x) * direction > 0) return;
        _x = middle;
    } else if (Is(Walking)) {
        return;
    }
    SetStatus(MovingByLift);
    Run(InformLiftToMoveAction(gameState, _character));
}

void RunCharacterWalkingAction::WalkOutOfLift(int direction) {
    if ((Is(Walking) || Is(MovingByLift) || Is(CharacterMovementStatus::WalkToLift)) && CanStep())
        Step(direction * Speed());
    if (HasReachedEdge(direction)) return PassDoor(direction);
    if (!HasReachedHalf(direction)) return;
    if (direction > 0) _changed = true;
    if (!Is(CharacterMovementStatus::WalkToLift)) return;
    SetStatus(MovingByLift);
    Run(InformLiftToMoveAction(gameState, _character));
}

void RunCharacterWalkingAction::WalkToCallPoint() {
    const double middle =
        std::abs(Here().RoomLayout->Column - _character.XInGrid) * Battle::GridWidth + Battle::HalfGridWidth;
    if (_x != middle) Step(_x < middle ? Speed() : -Speed());
    if (Speed() <= std::abs(middle - _x)) return;
    _changed = true;
    _x = middle;
    SetStatus(CallLift);
    if (Is(CallLift) && _index + 1 < static_cast<int>(_character.Path.size())) CallLiftAtNextCell();
}

// Takes a place in the room where it stands, or waits where that one is full. A lift does not wait with it.
void RunCharacterWalkingAction::StopAtDoor() {
    Room& room = Here();
    if (GameState::IsFullFor(_character, room)) {
        Run(RemoveCharacterFromLiftAction(gameState, _character));
        SetStatus(WaitingForDoor);
    } else {
        Run(UpdateCharacterWalkingPathBasedOnTargetAction(gameState, _character, &room, Planning::Anew));
    }
    gameState.ArmTraps(&room);
}

void RunCharacterWalkingAction::Arrive() {
    if (_roomChanged) {
        if (IsLift(Here()) && !IsLift(Next())) Run(CharacterLeavesLiftAction(gameState, _character));
        Run(UpdateCharacterCurrentGridRoomAction(gameState, _character, _character.NextGridRoom));
    }
    if (!_character.CurrentGridRoom || _x <= 0 || _x >= Width()) return;
    const int cell = std::max(0, static_cast<int>(std::ceil(_x / Battle::GridWidth)) - 1);
    Run(UpdateCharacterPositionAction(gameState, _character, {.X = _x, .XInGrid = Here().RoomLayout->Column + cell}));
}

// ---- Place and path ----

void UpdateCharacterPositionAction::Execute() {
    const auto move = [&](double& value, std::optional<double> wanted, const char* text) {
        if (!wanted || (std::abs(value - *wanted) <= 0.0001 && !_place.IsForced)) return;
        value = *wanted;
        _changed = true;
        LogDebug(text, _character.Id, value);
    };
    const auto enter = [&](int& value, std::optional<int> wanted, const char* text) {
        if (!wanted || (value == *wanted && !_place.IsForced)) return;
        value = *wanted;
        _changed = _cellChanged = true;
        LogDebug(text, _character.Id, value);
    };
    _changed = _cellChanged = _place.IsForced;
    move(_character.X, _place.X, "Character {0}: move to X = {1}");
    move(_character.Y, _place.Y, "Character {0}: move to Y ={1}");
    enter(_character.XInGrid, _place.XInGrid, "Character {0}: move to xInGrid = {1}");
    enter(_character.YInGrid, _place.YInGrid, "Character {0}: move to yInGrid = {1}");
}
void UpdateCharacterPositionAction::ActionEnd(BattleView& view) {
    if (!_changed) return;
    if (_cellChanged) view.UpdateCharacterPathRenderer(PathLine::Moving, _character);
    view.UpdateCharacterPosition(_character);
}

void CharacterUpdatePathAction::Execute() {
    if (gameState.Log.IsEnable) LogDebug("Path changed for Character {0}.", _character.ToLogName());
    _character.Path = std::move(_path);
}
void CharacterUpdatePathAction::ActionEnd(BattleView& view) {
    if (_character.HasNoPath() && _character.Hp() > 0) view.CharacterPreplayAnimationForRoom(_character);
    view.UpdateCharacterPathRenderer(PathLine::PathChange, _character);
}

}  // namespace SharedModel
