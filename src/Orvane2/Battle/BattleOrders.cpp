#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using SharedModel::Command;
using enum SharedModel::BattleCommandType;

void BattleSceneController::SetRoomPowerAction(int roomId, int power) {
    Order({.CommandType = SetPower, .Parameter = power, .RoomId = roomId});
}
void BattleSceneController::SetRoomTargetAction(int roomId, int targetRoomId) {
    const SharedModel::Room* const target = GameState().GetRoom(targetRoomId);
    if (target && target->CanBeTargeted())
        Order({.CommandType = SetTarget, .RoomId = roomId, .TargetRoomId = targetRoomId});
}
void BattleSceneController::SetCharacterTargetAction(int characterId, int targetRoomId) {
    Order({.CommandType = SetTarget, .TargetRoomId = targetRoomId, .CharacterId = characterId});
}
void BattleSceneController::SetItemManualCommandAction(int roomId, int itemDesignId) {
    Order({.CommandType = SetItem, .RoomId = roomId, .ItemDesignId = itemDesignId});
}
void BattleSceneController::SetRoomDoorStateAction(int roomId, SharedModel::DoorState state) {
    Order({.CommandType = SetDoorStates, .Parameter = static_cast<int>(state), .RoomId = roomId});
}
void BattleSceneController::UseCharacterAbilityAction(int characterId) {
    Order({.CommandType = UseSpecialPower, .CharacterId = characterId});
}
void BattleSceneController::AddEscapeManualCommand() { Order({.CommandType = Escape}); }

void BattleSceneController::Order(Command command) {
    if (!TakesOrders()) return;
    command.Frame = _frames->CurrentFrame() + 1;
    CommandGiven(command);
    const int battleId = _prepared->Battle->Id;
    // In a duel the server dates it, and one that got lost would surprise its own captain later.
    if (IsDuel()) return void(MakeManualCommand(battleId, command));
    command = _userPlayer->AddCommand(command);
    _manualCommands.Find(_userPlayer->Ship()->Id)->push_back(command);
    TellServer(battleId, command);
}

void BattleSceneController::UpdateConfirmedManualCommand(const SharedModel::MakeManualCommandResponse& message) {
    for (SharedModel::GamePlayer* const player : {_userPlayer, _enemyPlayer}) {
        if (!player->User() || player->User()->Id != message.UserId) continue;
        if (message.Command.Frame <= GameState().FrameNumber) return void(Join());  // the others have seen it hold
        player->File(message.Command);
        _manualCommands.Find(player->Ship()->Id)->push_back(message.Command);
        if (player == _userPlayer) CommandConfirmed(message.Command);
        return;
    }
}

}  // namespace Orvane2
