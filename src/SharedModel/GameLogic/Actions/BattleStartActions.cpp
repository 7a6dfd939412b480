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
    for (const Command& command : _commands) _player.File(command);
}

}  // namespace SharedModel
