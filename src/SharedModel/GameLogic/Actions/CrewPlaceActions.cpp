#include "SharedModel/GameLogic/Actions/CrewPlaceActions.h"

#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewPathActions.h"
#include "SharedModel/GameLogic/Actions/CrewSetupActions.h"
#include "SharedModel/GameLogic/Actions/ModuleActions.h"
#include "SharedModel/GameLogic/Actions/TeleportActions.h"
#include "SharedModel/GameLogic/Actions/WalkingActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// Here the ship decides who belongs to a room, not the side.
static bool IsAtHome(const Character& character, const Room& room) { return character.ShipId == room.ShipId; }

// ---- Standing in a room ----

void UpdateCharacterCurrentGridRoomAction::Execute() {
    if (!_room) return;
    Room* const before = _character.CurrentGridRoom;
    _changed = !before || before->Id != _room->Id;
    if (_changed) {
        LogDebug("Character {0} current grid room changed to room {1} of ship {2}", _character.Id, _room->Id,
                 _room->ShipId);
        _character.CurrentGridRoom = _room;
        Run(UpdateCharacterDictionaryWhenCharacterChangesGridAction(gameState, _character, before, *_room));
        _character.FrameToAction = 0;
        if (before) Run(RoomCharacterBonusChangedAction(gameState, *before));
        Run(RoomCharacterBonusChangedAction(gameState, *_room));
    }
    Room* const room = _character.CurrentGridRoom;
    if (room && !IsAtHome(_character, *room) && _room->ShouldAssignTriggeredFrame())
        Run(RoomModuleTriggeredAction(gameState, *room));
}

void UpdateCharacterCurrentGridRoomAction::ActionEnd(BattleView& view) {
    if (!_room) return;
    if (_changed) view.UpdateCharacterRoom(_character);
    if (_room->RoomType() == RoomType::Corridor) return view.UpdateCharacterCrawling(_character);
    if (_character.TargetRoomId() == _room->Id) return;
    if (_room->RoomType() == RoomType::Lift) view.UpdateCharacterAni(_character, CharacterMovementStatus::MovingByLift);
    else if (_room->RoomType() == RoomType::Teleport) view.UpdateCharacterPathRenderer(PathLine::Die, _character);
    else view.UpdateCharacterAni(_character, CharacterMovementStatus::Walking);
}

void UpdateCharacterDictionaryWhenCharacterChangesGridAction::Execute() {
    const int id = _character.Id;
    if (_oldRoom && _oldRoom->Id != _newRoom.Id) {
        Room& old = *_oldRoom;
        if (IsAtHome(_character, old)) {
            LogDebug("Remove character {0} from YourCurrentCharacters room {1}", id, old.Id);
            old.YourCurrentCharacters.Erase(id);
            old.YourBothCurrentTargetCharacters.Erase(id);
            old.RemoveTargetCharacter(id, true);
        } else {
            LogDebug("Remove character {0} from EnemyCurrentCharacters room {1}", id, old.Id);
            if (old.EnemyCurrentCharacters.Erase(id) && old.ShouldAssignTriggeredFrame())
                Run(RoomModuleTriggeredAction(gameState, old));
            old.EnemyBothCurrentTargetCharacters.Erase(id);
            old.RemoveTargetCharacter(id, false);
        }
    }
    if (!_oldRoom || _oldRoom->Id != _newRoom.Id) {
        const bool isAtHome = IsAtHome(_character, _newRoom);
        LogDebug(isAtHome ? "Add character {0} to YourCurrentCharacters room {1}"
                          : "Add character {0} to EnemyCurrentCharacters room {1}",
                 id, _newRoom.Id);
        (isAtHome ? _newRoom.YourCurrentCharacters : _newRoom.EnemyCurrentCharacters).TryAdd(id, &_character);
        if (_character.TargetRoomId() == _newRoom.Id) {
            (isAtHome ? _newRoom.YourBothCurrentTargetCharacters : _newRoom.EnemyBothCurrentTargetCharacters)
                .TryAdd(id, &_character);
            _newRoom.AddTargetCharacter(_character, isAtHome);
        }
    }
    gameState.ArmTraps(&_newRoom);
}

// ---- Heading for a room ----

void UpdateCharacterDictionaryWhenCharacterChangesTargetAction::Execute() {
    const int id = _character.Id;
    if (_oldTarget && _oldTarget->Id == _newTarget.Id) return;
    if (_oldTarget) {
        const bool isAtHome = IsAtHome(_character, *_oldTarget);
        LogDebug(isAtHome ? "Remove character {0} from YourTargetCharacters room {1}"
                          : "Remove character {0} from EnemyTargetCharacters room {1}",
                 id, _oldTarget->Id);
        _oldTarget->RemoveTargetCharacter(id, isAtHome);
        (isAtHome ? _oldTarget->YourBothCurrentTargetCharacters : _oldTarget->EnemyBothCurrentTargetCharacters)
            .Erase(id);
    }
    const bool isAtHome = IsAtHome(_character, _newTarget);
    LogDebug(isAtHome ? "Add character {0} to YourTargetCharacters room {1}"
                      : "Add character {0} to EnemyTargetCharacters room {1}",
             id, _newTarget.Id);
    _newTarget.AddTargetCharacter(_character, isAtHome);
    if (!_character.CurrentGridRoom || _character.CurrentGridRoom->Id != _newTarget.Id) return;
    LogDebug(isAtHome ? "Add character {0} to YourBothCurrentTargetCharacters room {1}"
                      : "Add character {0} to EnemyBothCurrentTargetCharacters room {1}",
             id, _newTarget.Id);
    (isAtHome ? _newTarget.YourBothCurrentTargetCharacters : _newTarget.EnemyBothCurrentTargetCharacters)
        .TryAdd(id, &_character);
    (isAtHome ? _newTarget.YourCurrentCharacters : _newTarget.EnemyCurrentCharacters).TryAdd(id, &_character);
}

// ---- Closing the gap that somebody leaves ----

void UpdateCharacterPositionWhenAnotherCharacterChangesTargetRoomAction::Execute() {
    Room* const room = gameState.ArmTraps(gameState.GetTargetRoom(_character));
    if (!room) return;
    for (const CrewById* crew : {&room->YourTargetCharacters, &room->EnemyTargetCharacters})
        if (crew->Contains(_character.Id))
            Run(UpdateRoomCharacterPositionWhenThisCharacterLeavingAction(gameState, _character, *crew, *room));
}

// The column where its way ends.
static double PlaceOf(const Character& character) {
    if (character.TeleportToGrid.X > -1) return character.TeleportToGrid.X;
    return character.HasNoPath() ? character.XInGrid : character.Path.back().X;
}

// All who stand there or are on their way move up towards the side from which the room fills.
void UpdateRoomCharacterPositionWhenThisCharacterLeavingAction::Execute() {
    const double left = PlaceOf(_character);
    const int direction = GameState::AreInTheSameSide(_character, _room) ? -1 : 1;
    for (const auto& [characterId, other] : _others)
        if (other != &_character && (left - PlaceOf(*other)) * direction > 0) Shift(*other, direction);
}

void UpdateRoomCharacterPositionWhenThisCharacterLeavingAction::Shift(Character& other, int direction) {
    const Ship& ship = *_room.GamePlayer->Ship();
    const auto shifted = [&](const PathFinding::Path& path) {
        const PathFinding::Position place = path.back() + PathFinding::Position{direction, 0};
        const PathFinding::Path& way = CrewPath(other, ship, path.front(), place);
        if (!way.empty()) return way;
        // A door was shut meanwhile, and will stop it.
        return ship.AStarMap->ListPath(path.front(), place, PathFinding::MovementPatterns::BottomRightTopLeft);
    };
    if (other.TeleportToGrid.X > -1) {
        Run(UpdateCharacterTeleportGridAction(gameState, other, other.TeleportToGrid.X + direction,
                                              other.TeleportToGrid.Y));
        if (!other.PathAfterTeleport.empty()) other.PathAfterTeleport = shifted(other.PathAfterTeleport);
        return;
    }
    const PathFinding::Position here{other.XInGrid, other.YInGrid};
    const PathFinding::Path way = shifted({here, other.HasNoPath() ? here : other.Path.back()});
    if (way.empty()) return;  // nobody walks within a wall
    // The new way may lead around the door at which it waits.
    if (other.HasNoPath() || other.CharacterMovementStatus == CharacterMovementStatus::WaitingForDoor)
        Run(UpdateCharacterMovementStatusAction(gameState, other, CharacterMovementStatus::Walking));
    Run(CharacterUpdatePathAction(gameState, other, way));
    other.ShouldChangeTargetBecauseOtherCrewChangesTarget = true;
}

}  // namespace SharedModel
