#include "SharedModel/GameLogic/Actions/TeleportActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewPathActions.h"
#include "SharedModel/GameLogic/Actions/CrewPlaceActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/Actions/WalkingActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// ---- The room ----

// One crew member out and one back; without anybody to move the room stays charged.
void RunTeleportRoomAction::Execute() {
    if (!IsReady(_room) || !_room.CanShoot(gameState, false)) return;
    Run(RunTeleportOutboundAction(gameState, _room));
    Run(RunTeleportInboundAction(gameState, _room));
    if (!_room.RunRoomAction) return;
    Run(RoomUpdateProgressAction(gameState, _room, 0));
    Run(RoomUpdateCooldownTimeAction(gameState, _room, _room.Design().CooldownTime));
}

static bool IsReadyToLeave(const GameState& state, const Character& character) {
    const PathFinding::Position place{character.XInGrid, character.YInGrid};
    const Room* const target = state.GetTargetRoom(character);
    return !character.Path.empty() && character.Path.back() == place && character.IsIdle() &&
           character.TeleportToGrid.X > -1 && target && target->ProtectRoomFrame < 1 && target->DisableCount < 1;
}

// Arriving takes its time, but not for the invulnerable.
static int DelayOf(const Character& character) { return character.InvulnerabilityFrame < 1 ? 19 : 0; }

void RunTeleportOutboundAction::Execute() {
    const auto first = std::ranges::find_if(_room.UsingTeleportCharacters, [&](const Character* character) {
        return IsReadyToLeave(gameState, *character);
    });
    if (first == _room.UsingTeleportCharacters.end()) return;
    Character& character = **first;
    Room* const target = gameState.GetTargetRoom(character);
    Run(CharacterStartTeleportAction(gameState, character));
    character.CurrentOnShip = target->GamePlayer->Ship();
    Run(UpdateCharacterCurrentGridRoomAction(gameState, character, target));
    character.XInGrid = Core::ToInt32(character.TeleportToGrid.X);
    character.YInGrid = Core::ToInt32(character.TeleportToGrid.Y);
    Run(UpdateCharacterPositionAction(
        gameState, character,
        {.X = (character.XInGrid - target->RoomLayout->Column) * Battle::GridWidth + Battle::HalfGridWidth,
         .Y = 0,
         .IsForced = true}));
    character.TeleportToGrid = Point(-1, -1);
    character.FreezeFrame = character.InvulnerabilityFrame < 1 ? Battle::DEFAULT_FREEZE_FRAME : 0;
    Run(UpdateCharacterMovementStatusAction(gameState, character, CharacterMovementStatus::Stand));
    character.ResetAttackOrRepairFrame(gameState, DelayOf(character));
    Run(CharacterUpdatePathAction(gameState, character, {}));
    std::erase(_room.UsingTeleportCharacters, &character);
    Run(CharacterFinishTeleportAction(gameState, character));
    _room.RunRoomAction = true;
}

void RunTeleportInboundAction::Execute() {
    const auto first = std::ranges::find_if(_room.BackUsingTeleportCharacters, [&](const Character* character) {
        return gameState.GetTargetRoom(*character) != nullptr;
    });
    if (first == _room.BackUsingTeleportCharacters.end()) return;
    Character& character = **first;
    Run(CharacterStartTeleportAction(gameState, character));
    character.CurrentOnShip = gameState.GetTargetRoom(character)->GamePlayer->Ship();
    Run(UpdateCharacterCurrentGridRoomAction(gameState, character, &_room));
    character.XInGrid = _room.RoomLayout->Column + 1;
    character.YInGrid = _room.RoomLayout->Row + _room.Design().Rows - 1;
    Run(UpdateCharacterPositionAction(gameState, character,
                                      {.X = Battle::CenterOfTeleportRoom, .Y = 0, .IsForced = true}));
    character.TeleportToGrid = Point(-1, -1);
    Run(UpdateCharacterMovementStatusAction(gameState, character, CharacterMovementStatus::Walking));
    character.ResetAttackOrRepairFrame(gameState, DelayOf(character));
    Run(CharacterUpdatePathAction(gameState, character, character.PathAfterTeleport));
    character.PathAfterTeleport.clear();
    std::erase(_room.BackUsingTeleportCharacters, &character);
    Run(CharacterFinishTeleportAction(gameState, character));
    _room.RunRoomAction = true;
}

// ---- The crew ----

void CharacterCallsTeleportAction::Execute() {
    Room* const teleport = gameState.GetTeleportRoomOfShip(_character.ShipId);
    if (!teleport) return;
    std::vector<Character*>& queue = teleport->UsingTeleportCharacters;
    if (std::ranges::none_of(queue, [&](const Character* waiting) { return waiting->Id == _character.Id; }))
        queue.push_back(&_character);
}

void RemoveCharacterFromTeleportListAction::Execute() {
    if (Room* teleport = _character.GamePlayer->Ship()->TeleportRoom)
        std::erase(teleport->UsingTeleportCharacters, &_character);
}

void UpdateCharacterTeleportGridAction::Execute() { _character.TeleportToGrid = Point(_x, _y); }

void CharacterStartTeleportAction::Execute() {}
void CharacterStartTeleportAction::ActionStart(BattleView& view) { view.TeleportCharacter(_character); }
void CharacterFinishTeleportAction::Execute() {}
void CharacterFinishTeleportAction::ActionEnd(BattleView& view) { view.TeleportCharacter(_character); }

void DeterminePathForCharacterAIWhenTeleportToDifferentShipAction::Execute() {
    if (_candidates.empty()) return;
    // Drawn even when the present target stays.
    Room* const drawn = _candidates[gameState.GetRandomInt(static_cast<int>(_candidates.size()))];
    Room* const target = gameState.GetTargetRoom(_character);
    if (GameState::AreOnTheSameShip(target, drawn) && std::ranges::find(_candidates, target) != _candidates.end())
        _character.IsRunCharacterTargetActionFinished = true;
    else  // whoever waits at the side door for a room that has fallen goes to another
        Run(UpdateCharacterWalkingPathBasedOnTargetAction(
            gameState, _character, drawn, _character.IsIdle() ? Planning::Anew : Planning::WhereNeeded));
}

}  // namespace SharedModel
