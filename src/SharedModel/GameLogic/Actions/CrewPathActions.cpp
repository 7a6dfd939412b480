#include "SharedModel/GameLogic/Actions/CrewPathActions.h"

#include <algorithm>

#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewLiftActions.h"
#include "SharedModel/GameLogic/Actions/CrewPlaceActions.h"
#include "SharedModel/GameLogic/Actions/WalkingActions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

using PathFinding::Path;
using PathFinding::Position;

static const Path NoWay;

const Path& CrewPath(const Character& character, const Ship& ship, Position from, Position to) {
    const bool isOwnCrew = character.GamePlayer->GroupType == ship.GamePlayer->GroupType;
    const PathFinding::Grid* const ways = ship.WaysFor(isOwnCrew);
    return ways ? ways->ListPath(from, to, PathFinding::MovementPatterns::BottomRightTopLeft) : NoWay;
}

static int FloorOf(const Room& room) { return room.RoomLayout->Row + room.Design().Rows - 1; }

// The crew of the room stands from its left, boarders from its right. None where the room is full.
static std::optional<Position> PlaceIn(const Room& room, const Character& character) {
    if (GameState::IsFullFor(character, room)) return {};
    const int others = GameState::CountComrades(character, room), column = room.RoomLayout->Column;
    const bool isOwnRoom = GameState::AreInTheSameSide(character, room);
    return Position{isOwnRoom ? column + others : column + room.Design().Columns - 1 - others, FloorOf(room)};
}

const Path& WayTo(const Character& character, const Room& room) {
    const std::optional<Position> place = PlaceIn(room, character);
    if (!place) return NoWay;
    return CrewPath(character, *room.GamePlayer->Ship(), {character.XInGrid, character.YInGrid}, *place);
}

void UpdateCharacterWalkingPathBasedOnTargetAction::Execute() {
    const Room* const here = _character.CurrentGridRoom;
    gameState.ArmTraps(_targetRoom);
    const bool needsPlan = here && here != _targetRoom && (!_character.IsTargetAIActive || _character.HasNoPath());
    if (!needsPlan && _planning != Planning::Anew) {
        _character.IsRunCharacterTargetActionFinished = _targetRoom && _character.TargetRoomId() == _targetRoom->Id;
        return;
    }
    const Path before = _character.Path;
    if (!here || !_targetRoom || !Plan(*here)) return;
    if (PathFinding::Grid::IsPathChanged(&before, &_character.Path))
        Run(ChangingCharacterWithLiftAction(gameState, _character));
    // A target at home cancels the trip to the other ship.
    const Ship& own = *_character.GamePlayer->Ship();
    if (Room* teleport = own.TeleportRoom; teleport && _targetRoom->ShipId == own.Id)
        std::erase(teleport->UsingTeleportCharacters, &_character);
    _character.IsRunCharacterTargetActionFinished = true;
}

bool UpdateCharacterWalkingPathBasedOnTargetAction::Plan(const Room& here) {
    if (here.ShipId == _targetRoom->ShipId) return PlanOnShip();
    return GameState::AreInTheSameSide(_character, here) ? PlanWayOut(here) : PlanWayHome();
}

// Gives up the old place and takes the new one.
void UpdateCharacterWalkingPathBasedOnTargetAction::ChangeTarget() {
    Run(UpdateCharacterPositionWhenAnotherCharacterChangesTargetRoomAction(gameState, _character));
    Run(UpdateCharacterDictionaryWhenCharacterChangesTargetAction(gameState, _character,
                                                                  gameState.GetTargetRoom(_character), *_targetRoom));
    _character.SetTargetRoomId(_targetRoom->Id);
}

void UpdateCharacterWalkingPathBasedOnTargetAction::StartWalking() {
    if (_character.CharacterMovementStatus != CharacterMovementStatus::MovingByLift)
        Run(UpdateCharacterMovementStatusAction(gameState, _character, CharacterMovementStatus::Walking));
}

bool UpdateCharacterWalkingPathBasedOnTargetAction::PlanOnShip() {
    const Path path = WayTo(_character, *_targetRoom);
    if (path.empty()) return false;
    StartWalking();
    ChangeTarget();
    Run(CharacterUpdatePathAction(gameState, _character, path));
    _character.TeleportToGrid = Point(-1, -1);
    return true;
}

// The teleport room of a ship, unless it is being built.
static Room* UsableTeleport(const Ship& ship) {
    Room* const teleport = ship.TeleportRoom;
    return teleport && teleport->RoomLayout && !teleport->RoomLayout->HasBuilders() ? teleport : nullptr;
}

// It stands and waits until the teleport room at home fetches it.
bool UpdateCharacterWalkingPathBasedOnTargetAction::PlanWayHome() {
    const std::optional<Position> place = PlaceIn(*_targetRoom, _character);
    const Ship& ship = *_targetRoom->GamePlayer->Ship();
    Room* const teleport = UsableTeleport(ship);
    if (!place || !teleport) return false;
    const Path path = CrewPath(_character, ship, {teleport->RoomLayout->Column + 1, FloorOf(*teleport)}, *place);
    if (path.empty()) return false;
    Run(UpdateCharacterMovementStatusAction(gameState, _character, CharacterMovementStatus::Stand));
    ChangeTarget();
    _character.TeleportToGrid = Point(place->X, place->Y);
    teleport->BackUsingTeleportCharacters.push_back(&_character);
    _character.PathAfterTeleport = path;
    return true;
}

bool UpdateCharacterWalkingPathBasedOnTargetAction::PlanWayOut(const Room& here) {
    const Ship& ship = *here.GamePlayer->Ship();
    const Room* const teleport = UsableTeleport(ship);
    if (!teleport) return false;
    const Path path = CrewPath(_character, ship, {_character.XInGrid, _character.YInGrid},
                               {teleport->RoomLayout->Column + 1, FloorOf(*teleport)});
    if (path.empty()) return false;
    const std::optional<Position> place = PlaceIn(*_targetRoom, _character);
    if (!place) return false;
    StartWalking();
    ChangeTarget();
    _character.TeleportToGrid = Point(place->X, place->Y);
    Run(CharacterUpdatePathAction(gameState, _character, path));
    return true;
}

}  // namespace SharedModel
