#include "SharedModel/GameLogic/Actions/BattleStartActions.h"

#include <algorithm>

#include "SharedModel/GameLogic/Actions/ShipSetupActions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

void GameStartAction::Execute() {
    const GameState::PlayerGroup& attackers = gameState.PlayersInGroup.front();
    const GameState::PlayerGroup& defenders = gameState.PlayersInGroup.back();
    gameState.GamePlayers.clear();
    const size_t pairs = std::min(attackers.size(), defenders.size());
    int key = 0;
    for (size_t i = 0; i < pairs; ++i) {
        gameState.GamePlayers.Add(key++, attackers[i]);
        gameState.GamePlayers.Add(key++, defenders[i]);
    }
    const GameState::PlayerGroup& longer = attackers.size() > pairs ? attackers : defenders;
    for (size_t i = pairs; i < longer.size(); ++i) gameState.GamePlayers.Add(key++, longer[i]);

    Run(LayoutShipsAction(gameState));
    for (const auto& [number, player] : gameState.GamePlayers)
        if (const std::vector<Command>* commands = gameState.UserCommands.Find(player->Ship()->Id))
            Run(SetupManualCommandsAction(gameState, *player, *commands));
}

void GameStartAction::ActionEnd(BattleView&) {
    for (const GameState::PlayerGroup& group : gameState.PlayersInGroup)
        for (const std::shared_ptr<GamePlayer>& player : group) player->Ship()->UpdateAllModelVersion();
}

void SetupManualCommandsAction::Execute() {
    _player.AnyManualCommand = !_commands.empty();
    for (const Command& command : _commands) File(command);
}

void SetupManualCommandsAction::File(const Command& command) {
    const auto file = [&](FrameCommands& commands) { commands[command.Frame].push_back(command); };
    Room* const room = _player.TryGetRoom(command.RoomId);
    Character* const character = _player.TryGetCharacter(command.CharacterId);
    switch (command.CommandType) {
        case BattleCommandType::SetPower:
            if (room) file(room->SetPowerManualCommands);
            break;
        case BattleCommandType::SetTarget:
            // Either a room aims or a crew member walks; a command that names both means neither.
            if (command.TargetRoomId < 1) break;
            if (command.RoomId == 0 && command.CharacterId >= 1 && character) file(character->SetTargetManualCommands);
            if (command.RoomId >= 1 && command.CharacterId == 0 && room) file(room->SetTargetManualCommands);
            break;
        case BattleCommandType::SetItem:
            if (room) file(room->SetItemManualCommands);
            break;
        case BattleCommandType::Escape: file(_player.EscapeManualCommands); break;
        case BattleCommandType::UseSpecialPower:
            if (character) file(character->UseSpecialPowerManualCommands);
            break;
        case BattleCommandType::UseItem:
            if (command.RoomId != 0 || command.CharacterId != 0) break;
            if (_player.TryGetItem(command.ItemId)) file(_player.UseItemManualCommands);
            break;
        case BattleCommandType::SelectCharacter:
            if (command.CharacterId >= 1) _player.Ship()->SelectCharacters.insert(command.CharacterId);
            break;
        default: break;
    }
}

}  // namespace SharedModel
