#pragma once
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/GameStateBase.h"

namespace SharedModel {

// The whole state of a ship battle.
struct GameState : GameStateBase {
    using PlayerGroup = std::vector<std::shared_ptr<GamePlayer>>;
    std::vector<PlayerGroup> PlayersInGroup;  // the attackers, then the defenders

    // The first group without that ship, or null.
    const PlayerGroup* GetOpponentGroup(int shipId) const;
};

}  // namespace SharedModel
