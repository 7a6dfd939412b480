/*
 * Moves lifts through a cycle of states, one step a frame. A moving lift heads for the row of the
 * first character on its list and waits there for boarding. InformLiftToMoveAction turns the
 * waiting into carrying, and the lift rides until the next room lies in another column, where it
 * stops level with the deck and lets the character walk out. Height in pixels and row in the grid
 * are kept apart, so each move checks whether the lift has crossed into another row.
 */
#include "SharedModel/GameLogic/Actions/LiftActions.h"

#include <cmath>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewPlaceActions.h"
#include "SharedModel/GameLogic/Actions/WalkingActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// A lift is as quick as its rooms are on average.
void RoomSetupLiftsAction::Execute() {
    const Ship& ship = *_player.Ship();
    for (const std::shared_ptr<Lift>& lift : ship.Lifts) {
        if (lift->Tracks.empty()) continue;
        const auto roomAt = [&](double x, double y) {
            return ship.ShipPaths::GetRoom(static_cast<int>(x), static_cast<int>(y));
        };
        if (const Room* origin = roomAt(lift->Tracks.front().X, lift->Tracks.back().Y)) lift->OriginRoomId = origin->Id;
        int capacity = 0;
        for (const Point& cell : lift->Tracks)
            if (const Room* room = roomAt(cell.X, cell.Y)) capacity += room->Design().Capacity;
        // A cell without a room adds no capacity but still counts in the average: two cells with
        // capacities 60 and 40 give 100 / 100 / 2 = 0.5 pixels a frame.
        lift->Speed = Core::RoundAway(capacity / 100.0 / static_cast<double>(lift->Tracks.size()), 2);
    }
}

// ---- One frame ----
// Pixels count from the bottom of the ship, rows from its top. Only the first of the list steers the lift.

RunLiftMovingAction::RunLiftMovingAction(GameState& state, GamePlayer& player, Lift& lift)
    : AtomActionBase(state), _player(player), _lift(lift), _rows(OrBlank(player.Ship()->ShipDesign()).Rows) {}

// In a ship of 10 rows, row 9 is the lowest: it reaches from 0 to one grid width, and row 8 begins
// where it ends. The result follows YInGrid, so it changes as soon as the row does.
double RunLiftMovingAction::TopOfRow() const { return (_rows - _lift.YInGrid) * Battle::GridWidth; }
double RunLiftMovingAction::BottomOfRow() const { return (_rows - 1 - _lift.YInGrid) * Battle::GridWidth; }
double RunLiftMovingAction::CenterOfRow() const { return BottomOfRow() + Battle::HalfGridWidth; }
// Direction 1 is up and -1 is down, the opposite of row numbers. Rounding keeps small errors from
// piling up over many frames.
double RunLiftMovingAction::Step(int direction) const {
    return Core::RoundAway(_lift.YInPixels + direction * _lift.Speed, 2);
}

void RunLiftMovingAction::Execute() {
    Character* const character = _lift.Characters.empty() ? nullptr : _lift.Characters.front();
    if (character) {
        // The status is read anew before each branch, so a change made by one branch already
        // counts for the next in the same frame.
        if (_lift.LiftStatus == LiftStatus::Moving) Fetch(*character);
        if (_lift.LiftStatus == LiftStatus::CarryingCharacter && character->CurrentGridRoom && character->NextGridRoom)
            Carry(*character);
        const bool isWaiting = _lift.LiftStatus == LiftStatus::WaitingForCharacterToGoIn ||
                               _lift.LiftStatus == LiftStatus::WaitingForCharacterToGoOut;
        if (isWaiting && !_lift.Characters.empty() &&
            character->CharacterMovementStatus == CharacterMovementStatus::WaitForLift)
            Wait(*character);
    }
    // Cleared even if the lift is empty. While set, it keeps Carry from riding, so a lift told to
    // move starts one frame later.
    _lift.HackedFrame = false;
}

void RunLiftMovingAction::MoveTo(double y) { Run(UpdateLiftXYInPixelsAction(gameState, _lift, _lift.XInPixels, y)); }

bool RunLiftMovingAction::IsInRoomOfLift(const Character& character) const {
    return character.CurrentGridRoom && character.CurrentGridRoom->Id == _lift.RoomId;
}

// Waits for whoever still stands beside the shaft, or was left behind in it between two decks.
void RunLiftMovingAction::LetIn(Character& character) {
    // Somebody already in the room of the lift who is not waiting for it needs no new invitation.
    if (IsInRoomOfLift(character) && character.CharacterMovementStatus != CharacterMovementStatus::WaitForLift) return;
    Run(UpdateLiftStatusAction(gameState, _lift, LiftStatus::WaitingForCharacterToGoIn));
    Run(UpdateCharacterPositionAction(gameState, character, {.Y = 0}));
    Run(UpdateCharacterMovementStatusAction(gameState, character, CharacterMovementStatus::WalkToLift));
    character.IsBoardingLift = true;
}

void RunLiftMovingAction::Fetch(Character& character) {
    if (character.YInGrid == _lift.YInGrid) {
        const double center = CenterOfRow();
        double y = center;
        // The clamp makes the lift land exactly on the centre, which the comparison below depends
        // on. With the centre at 100, a height of 99.5 and a speed of 0.8, the step gives 100.3
        // and the clamp 100.
        if (std::abs(_lift.YInPixels - center) > 1e-6)
            y = _lift.YInPixels < center ? std::min(Step(1), center) : std::max(Step(-1), center);
        if (y == center) LetIn(character);
        MoveTo(y);
        return;
    }
    const bool isAbove = character.YInGrid < _lift.YInGrid;
    MoveTo(Step(isAbove ? 1 : -1));
    // On the way down the row runs ahead of the lift, since it changes at the upper edge as well.
    if (isAbove ? _lift.YInPixels < TopOfRow() : _lift.YInPixels > TopOfRow()) return;
    ChangeRow(isAbove ? -1 : 1);
    // Looked up on the ship the character is in. If the cell has no room, the lift keeps its
    // former RoomId.
    const Ship* ship = character.CurrentGridRoom ? character.CurrentGridRoom->GamePlayer->Ship() : nullptr;
    if (const Room* room = ship ? ship->ShipPaths::GetRoom(_lift.XInGrid, _lift.YInGrid) : nullptr)
        _lift.RoomId = room->Id;
}

// False at the end of the shaft.
bool RunLiftMovingAction::ChangeRow(int direction) {
    // Row 0 ends the way up and the row of the last track cell the way down.
    if (direction < 0 ? _lift.YInGrid < 1 : _lift.Tracks.back().Y <= _lift.YInGrid) return false;
    Run(UpdateLiftXYInGridAction(gameState, _lift, _lift.XInGrid, _lift.YInGrid + direction));
    return true;
}

void RunLiftMovingAction::EnterRoomOfLift(Character& character) {
    Room* const room = _player.Ship()->ShipPaths::GetRoom(_lift.XInGrid, _lift.YInGrid);
    if (!room) return;
    _lift.RoomId = room->Id;
    Run(UpdateCharacterCurrentGridRoomAction(gameState, character, room));
}

void RunLiftMovingAction::Carry(Character& character) {
    const RoomLayout &from = *character.CurrentGridRoom->RoomLayout, &to = *character.NextGridRoom->RoomLayout;
    // A next room in another column means the ride is over. With the same column and row nothing
    // moves, and only the offset below is refreshed.
    if (from.Column != to.Column) LetOut(character);
    else if (!_lift.HackedFrame && from.Row != to.Row) Ride(character, from.Row < to.Row ? 1 : -1);
    // The offset of the character from the middle of the row. It has to be taken after the move,
    // since both the height and the row may have changed.
    Run(UpdateCharacterPositionAction(gameState, character, {.Y = _lift.YInPixels - CenterOfRow()}));
}

void RunLiftMovingAction::Ride(Character& character, int direction) {
    // Here direction counts rows, so 1 means down and the step in pixels needs the opposite sign.
    MoveTo(Step(-direction));
    Run(UpdateCharacterPositionAction(gameState, character, {.Y = _lift.YInPixels - CenterOfRow()}));
    if (direction > 0 ? _lift.YInPixels > BottomOfRow() : _lift.YInPixels < TopOfRow()) return;
    if (ChangeRow(direction)) Run(UpdateCharacterPositionAction(gameState, character, {.YInGrid = _lift.YInGrid}));
    // Runs even at the end of the shaft, where the row stays the same.
    EnterRoomOfLift(character);
}

void RunLiftMovingAction::LetOut(Character& character) {
    const double center = CenterOfRow();
    if (std::abs(_lift.YInPixels - center) > 0.001) {
        const bool isBelow = _lift.YInPixels < center;
        MoveTo(Step(isBelow ? 1 : -1));
        // Passing the centre counts as arriving, and the move below sets the lift back onto it:
        // with the centre at 100, a step from 99.5 to 100.3 ends at 100.
        if (isBelow ? _lift.YInPixels < center : _lift.YInPixels > center) return;
    } else if (_lift.RoomId == 0) {
        EnterRoomOfLift(character);
    }
    MoveTo(center);
    // The character is let out only once its own room is that of the lift; until then the lift
    // stays level and tries again.
    if (!IsInRoomOfLift(character)) return;
    Run(UpdateLiftStatusAction(gameState, _lift, LiftStatus::WaitingForCharacterToGoOut));
    Run(UpdateCharacterMovementStatusAction(gameState, character, CharacterMovementStatus::Walking));
    Run(UpdateCharacterPositionAction(gameState, character, {.Y = 0}));
}

void RunLiftMovingAction::Wait(Character& character) {
    // Level with the character, the lift either lets it board or, when waiting for someone to go
    // out, does nothing. At another height it goes back to Moving and takes its first step at
    // once.
    if (character.YInGrid == _lift.YInGrid && std::abs(_lift.YInPixels - character.YCoordinateShipRelative()) <= 1e-5) {
        if (_lift.LiftStatus != LiftStatus::WaitingForCharacterToGoIn) return;
        Run(UpdateCharacterMovementStatusAction(gameState, character, CharacterMovementStatus::WalkToLift));
        character.IsBoardingLift = true;
        return;
    }
    Run(UpdateLiftStatusAction(gameState, _lift, LiftStatus::Moving));
    const int rowsDown = character.YInGrid - _lift.YInGrid;
    MoveTo(rowsDown == 0 ? _lift.YInPixels : Step(rowsDown > 0 ? -1 : 1));
}

// ---- The lift itself ----

void InformLiftToMoveAction::Execute() {
    Lift* const lift = GameState::GetLiftThatHasCharacter(_character);
    // A lift still on its way, or already carrying, ignores the call.
    if (!lift || (lift->LiftStatus != LiftStatus::WaitingForCharacterToGoIn &&
                  lift->LiftStatus != LiftStatus::WaitingForCharacterToGoOut))
        return;
    lift->LiftStatus = LiftStatus::CarryingCharacter;
    lift->HackedFrame = true;
}

void UpdateLiftStatusAction::Execute() { _lift.LiftStatus = _status; }

void UpdateLiftXYInGridAction::Execute() {
    _lift.XInGrid = _column;
    _lift.YInGrid = _row;
}

void UpdateLiftXYInPixelsAction::Execute() {
    // Tiny differences are not stored, though the view is still given the requested position.
    if (std::abs(_lift.XInPixels - _x) > 1e-7) _lift.XInPixels = _x;
    if (std::abs(_lift.YInPixels - _y) > 1e-7) _lift.YInPixels = _y;
}
void UpdateLiftXYInPixelsAction::ActionEnd(BattleView& view) { view.UpdateLiftPos(_lift, _x, _y); }

}  // namespace SharedModel
