#include "SharedModel/GameLogic/Actions/TeleportActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewLiftActions.h"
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

// Where it comes out on the other ship, if that room lets people in.
static Room* LandingOf(const GameState& state, const Character& character) {
    Room* const target = character.TeleportToGrid.X > -1 ? state.GetTargetRoom(character) : nullptr;
    return target && target->ProtectRoomFrame < 1 && target->DisableCount < 1 ? target : nullptr;
}

static bool IsReadyToLeave(const GameState& state, const Character& character) {
    const PathFinding::Position place{character.XInGrid, character.YInGrid};
    return !character.Path.empty() && character.Path.back() == place && character.IsIdle() &&
           LandingOf(state, character);
}

void RunTeleportOutboundAction::Execute() {
    const auto first = std::ranges::find_if(_room.UsingTeleportCharacters, [&](const Character* character) {
        return IsReadyToLeave(gameState, *character);
    });
    if (first == _room.UsingTeleportCharacters.end()) return;
    Run(CharacterCrossOverAction(gameState, **first));
    _room.RunRoomAction = true;
}

// Arriving takes its time, but not for the invulnerable.
static int DelayOf(const Character& character) { return character.InvulnerabilityFrame < 1 ? 19 : 0; }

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

void CharacterCrossOverAction::Execute() {
    Room* const target = LandingOf(gameState, _character);
    if (!target) return;
    Run(CharacterStartTeleportAction(gameState, _character));
    Run(RemoveCharacterFromLiftAction(gameState, _character));
    _character.CurrentOnShip = target->GamePlayer->Ship();
    Run(UpdateCharacterCurrentGridRoomAction(gameState, _character, target));
    _character.XInGrid = Core::ToInt32(_character.TeleportToGrid.X);
    _character.YInGrid = Core::ToInt32(_character.TeleportToGrid.Y);
    Run(UpdateCharacterPositionAction(
        gameState, _character,
        {.X = (_character.XInGrid - target->RoomLayout->Column) * Battle::GridWidth + Battle::HalfGridWidth,
         .Y = 0,
         .IsForced = true}));
    _character.TeleportToGrid = Point(-1, -1);
    _character.PathAfterTeleport.clear();
    _character.FreezeFrame = _character.InvulnerabilityFrame < 1 ? Battle::DEFAULT_FREEZE_FRAME : 0;
    Run(UpdateCharacterMovementStatusAction(gameState, _character, CharacterMovementStatus::Stand));
    _character.ResetAttackOrRepairFrame(gameState, DelayOf(_character));
    Run(CharacterUpdatePathAction(gameState, _character, {}));
    Run(RemoveCharacterFromTeleportListAction(gameState, _character));
    Run(CharacterFinishTeleportAction(gameState, _character));
}

void CharacterCallsTeleportAction::Execute() {
    Room* const teleport = gameState.GetTeleportRoomOfShip(_character.ShipId);
    if (!teleport) return;
    std::vector<Character*>& queue = teleport->UsingTeleportCharacters;
    if (std::ranges::none_of(queue, [&](const Character* waiting) { return waiting->Id == _character.Id; }))
        queue.push_back(&_character);
}

void RemoveCharacterFromTeleportListAction::Execute() {
    Room* const teleport = _character.GamePlayer->Ship()->TeleportRoom;
    if (!teleport) return;
    std::erase(teleport->UsingTeleportCharacters, &_character);
    std::erase(teleport->BackUsingTeleportCharacters, &_character);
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
