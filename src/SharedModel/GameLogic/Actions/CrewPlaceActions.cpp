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
            old.YourTargetCharacters.Erase(id);
        } else {
            LogDebug("Remove character {0} from EnemyCurrentCharacters room {1}", id, old.Id);
            if (old.EnemyCurrentCharacters.Erase(id) && old.ShouldAssignTriggeredFrame())
                Run(RoomModuleTriggeredAction(gameState, old));
            old.EnemyBothCurrentTargetCharacters.Erase(id);
            old.EnemyTargetCharacters.Erase(id);
            old.GamePlayer->BoardingChanged();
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
            (isAtHome ? _newRoom.YourTargetCharacters : _newRoom.EnemyTargetCharacters).TryAdd(id, &_character);
            if (!isAtHome) _newRoom.GamePlayer->BoardingChanged();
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
        (isAtHome ? _oldTarget->YourTargetCharacters : _oldTarget->EnemyTargetCharacters).Erase(id);
        (isAtHome ? _oldTarget->YourBothCurrentTargetCharacters : _oldTarget->EnemyBothCurrentTargetCharacters)
            .Erase(id);
        if (!isAtHome) _oldTarget->GamePlayer->BoardingChanged();
    }
    const bool isAtHome = IsAtHome(_character, _newTarget);
    LogDebug(isAtHome ? "Add character {0} to YourTargetCharacters room {1}"
                      : "Add character {0} to EnemyTargetCharacters room {1}",
             id, _newTarget.Id);
    (isAtHome ? _newTarget.YourTargetCharacters : _newTarget.EnemyTargetCharacters).TryAdd(id, &_character);
    if (!isAtHome) _newTarget.GamePlayer->BoardingChanged();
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
    if (room->YourTargetCharacters.Contains(_character.Id))
        Run(UpdateRoomCharacterPositionWhenThisCharacterLeavingAction(gameState, _character,
                                                                      room->YourCurrentCharacters, *room));
    if (room->EnemyTargetCharacters.Contains(_character.Id))
        Run(UpdateRoomCharacterPositionWhenThisCharacterLeavingAction(gameState, _character,
                                                                      room->EnemyTargetCharacters, *room));
}

// The column where its way ends.
static double PlaceOf(const Character& character) {
    if (character.TeleportToGrid.X > -1) return character.TeleportToGrid.X;
    return character.HasNoPath() ? character.XInGrid : character.Path.back().X;
}

void UpdateRoomCharacterPositionWhenThisCharacterLeavingAction::Execute() {
    const double left = PlaceOf(_character);
    // The list may change on the way. Whoever stands here but heads elsewhere has no place in this room.
    for (size_t i = 0; i < _others.size(); ++i) {
        Character& other = *(_others.begin() + static_cast<ptrdiff_t>(i))->second;
        if (&other != &_character && other.TargetRoomId() == _room.Id && PlaceOf(other) > left &&
            other.ShipId == _character.ShipId)
            Shift(other);
    }
}

void UpdateRoomCharacterPositionWhenThisCharacterLeavingAction::Shift(Character& other) {
    const Ship& ship = *_room.GamePlayer->Ship();
    const PathFinding::Position here{other.XInGrid, other.YInGrid};
    const bool isInTarget = other.CurrentGridRoom && other.CurrentGridRoom->Id == other.TargetRoomId();
    if (isInTarget && other.TargetRoomId() == _room.Id && other.HasNoPath()) {
        Run(CharacterUpdatePathAction(gameState, other, CrewPath(ship, here, {here.X - 1, here.Y})));
        Run(UpdateCharacterMovementStatusAction(gameState, other, CharacterMovementStatus::Walking));
        other.ShouldChangeTargetBecauseOtherCrewChangesTarget = true;
        return;
    }
    const bool isTeleporting = other.TeleportToGrid.X > -1 && other.TeleportToGrid.Y > -1;
    if (isTeleporting) {
        Run(UpdateCharacterTeleportGridAction(gameState, other, other.TeleportToGrid.X - 1, other.TeleportToGrid.Y));
    } else if (!other.HasNoPath()) {
        const PathFinding::Position end = other.Path.back();
        Run(CharacterUpdatePathAction(gameState, other, CrewPath(ship, here, {end.X - 1, end.Y})));
    }
    if (other.CharacterMovementStatus != CharacterMovementStatus::WalkingToCenterPointToCallLift &&
        other.CharacterMovementStatus != CharacterMovementStatus::WaitForLift)
        Run(UpdateCharacterMovementStatusAction(gameState, other, CharacterMovementStatus::Walking));
    if (!isTeleporting) other.ShouldChangeTargetBecauseOtherCrewChangesTarget = true;
}

}  // namespace SharedModel
