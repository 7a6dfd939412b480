/*
 * Moves crew members through a lift's queue. The front of lift->Characters is the one being
 * served, and the others wait behind it. A call needs the status CallLift and turns it into
 * WaitForLift; when the served one goes, the lift moves for the next or stands still. If a path
 * changes, Replan decides whether the member keeps its place, queues again or leaves the lift.
 */
#include "SharedModel/GameLogic/Actions/CrewLiftActions.h"

#include <algorithm>
#include <cmath>

#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/LiftActions.h"
#include "SharedModel/GameLogic/Actions/WalkingActions.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

// ---- Calling, riding and leaving ----

void CharacterCallsLiftAction::Execute() {
    Lift* const lift = GameState::GetLiftBasedOnPickupTarget(_character, _column, _row);
    // CallFrom sets CallLift just before. A member below 1 health gets Die there instead, and so
    // does not join the queue.
    if (!lift || _character.CharacterMovementStatus != CharacterMovementStatus::CallLift) return;
    // Keeps a member from standing in the queue twice, which would have the lift come for it
    // again.
    if (std::ranges::none_of(lift->Characters, [&](const Character* waiting) { return waiting->Id == _character.Id; }))
        lift->Characters.push_back(&_character);
    Run(UpdateCharacterMovementStatusAction(gameState, _character, CharacterMovementStatus::WaitForLift));
    // Only a standing lift is set off; one that is busy goes on with whom it serves.
    if (lift->LiftStatus == LiftStatus::Stand) lift->LiftStatus = LiftStatus::Moving;
}

// A runner takes its full step even while frozen.
void CharacterWalkInLiftWhenLiftArrivalAction::Execute() {
    const bool runs =
        _character.Stamina > 0 && _character.BattleCharacterRunSpeed() > _character.BattleCharacterWalkSpeed();
    const double step = runs ? CharacterStatus::RunSpeed : _character.BattleCharacterWalkSpeed();
    const double before = _character.XCoordinateShipRelative();
    Run(UpdateCharacterPositionAction(gameState, _character, {.X = _character.X + (_shouldAddX ? step : -step)}));
    // The small margin keeps rounding from counting as a step, so a runner that is blocked keeps
    // its stamina.
    if (runs && std::abs(_character.XCoordinateShipRelative() - before) > 0.01) --_character.Stamina;
    _character.IsAlreadyWalked = true;
}

void CharacterLeavesLiftAction::Execute() {
    Lift* const lift = GameState::GetLiftThatHasCharacter(_character);
    if (!lift) return;
    // Takes off the front of the queue, so this is for the one being served. The flag is cleared
    // first, as after the erase the front is somebody else.
    lift->Characters.front()->IsBoardingLift = false;
    lift->Characters.erase(lift->Characters.begin());
    Run(UpdateLiftStatusAction(gameState, *lift, lift->Characters.empty() ? LiftStatus::Stand : LiftStatus::Moving));
}

void RemoveCharacterFromLiftAction::Execute() {
    Lift* const lift = GameState::GetLiftThatHasCharacter(_character);
    if (!lift) return;
    // Has to be read before the erase, after which the front is another member or the queue is
    // empty.
    const bool wasServed = lift->Characters.front() == &_character;
    std::erase(lift->Characters, &_character);
    _character.IsBoardingLift = false;
    // Of three in the queue, the loss of the second changes nothing for the lift, while the loss
    // of the first sends it to the second.
    if (lift->Characters.empty()) Run(UpdateLiftStatusAction(gameState, *lift, LiftStatus::Stand));
    else if (wasServed) Run(UpdateLiftStatusAction(gameState, *lift, LiftStatus::Moving));
}

// ---- With another path ----

static bool IsInShaft(const Character& character) {
    return character.CurrentGridRoom && character.CurrentGridRoom->RoomType() == RoomType::Lift;
}

void ChangingCharacterWithLiftAction::Execute() { Replan(); }
void UpdateCharacterInLiftAction::Execute() { Replan(); }

void ChangingCharacterWithLiftAction::Replan() {
    if (Lift* const lift = GameState::GetLiftThatHasCharacter(_character)) {
        // One cell of the path on the lift's tracks is enough to go on needing it.
        const bool needsLift = std::ranges::any_of(_character.Path, [&](const PathFinding::Position& cell) {
            return std::ranges::any_of(lift->Tracks,
                                       [&](const Point& track) { return track.X == cell.X && track.Y == cell.Y; });
        });
        if (needsLift) {
            KeepPlace(*lift);
        } else {
            // Whoever was called home has no way to go, and fights until it is fetched.
            const auto status =
                _character.HasNoPath() ? CharacterMovementStatus::Stand : CharacterMovementStatus::Walking;
            // The status changes before the place is given up, so the member no longer waits for a
            // lift that has dropped it.
            Run(UpdateCharacterMovementStatusAction(gameState, _character, status));
            Run(RemoveCharacterFromLiftAction(gameState, _character));
        }
    } else if (!_character.HasNoPath() && IsInShaft(_character)) {
        // It was called home between the decks and is now sent on, so the lift has to come again.
        CallFrom(_character.XInGrid, _character.YInGrid);
    }
    // Cleared in every case, since RunCharacter plans again as long as it is set.
    _character.ShouldChangeTargetBecauseOtherCrewChangesTarget = false;
}

// The status has to come first: CharacterCallsLiftAction returns at once in any other than
// CallLift, and a waiting member has WaitForLift.
void ChangingCharacterWithLiftAction::CallFrom(int column, int row) {
    Run(UpdateCharacterMovementStatusAction(gameState, _character, CharacterMovementStatus::CallLift));
    Run(CharacterCallsLiftAction(gameState, _character, column, row));
}

// Whoever waits goes to the end of the queue; whoever is served goes on from where it stands.
void ChangingCharacterWithLiftAction::KeepPlace(Lift& lift) {
    const PathFinding::Path& path = _character.Path;
    const Room* const room = _character.CurrentGridRoom;
    if (lift.Characters.front() != &_character) {
        const bool isInShaft = IsInShaft(_character);
        // Outside the shaft the call is made from the second cell of the path. Without one the
        // member keeps its place.
        if (!isInShaft && path.size() < 2) return;
        // It must be out of the queue before it calls, or the call would find it there and not put
        // it at the end. The front stays, so the queue does not become empty.
        std::erase(lift.Characters, &_character);
        return isInShaft ? CallFrom(_character.XInGrid, _character.YInGrid) : CallFrom(path[1].X, path[1].Y);
    }
    // The served one is only looked at again if it is in the lift's room and its path starts at
    // the lift's cell; otherwise the lift goes on as before.
    if (!room || room->Id != lift.RoomId || path.size() < 2 ||
        path[0] != PathFinding::Position{lift.XInGrid, lift.YInGrid})
        return;
    // With the lift at column 4, row 2, a path on to column 4, row 3 is a ride, and one to column
    // 5, row 2 is a way out.
    if (path[1].Y != lift.YInGrid) {
        // The ride starts only from the exact middle of the cell; anywhere else the lift waits
        // until the member has come in.
        lift.LiftStatus = _character.X == Battle::HalfGridWidth ? LiftStatus::CarryingCharacter
                                                                : LiftStatus::WaitingForCharacterToGoIn;
    } else if (path[1].X != lift.XInGrid && GameState::CheckCharacterVerticallyInCenterGrid(_character)) {
        // Reached only when the member is level with the deck, so it does not walk out between two
        // rows.
        Run(UpdateLiftStatusAction(gameState, lift, LiftStatus::WaitingForCharacterToGoOut));
        Run(UpdateCharacterMovementStatusAction(gameState, _character, CharacterMovementStatus::Walking));
    }
}

}  // namespace SharedModel
