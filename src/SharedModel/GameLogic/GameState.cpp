#include "SharedModel/GameLogic/GameState.h"

#include <algorithm>

#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

const GameState::PlayerGroup* GameState::GetOpponentGroup(int shipId) const {
    for (const PlayerGroup& group : PlayersInGroup)
        if (std::ranges::none_of(group, [&](const auto& player) { return player->Ship()->Id == shipId; }))
            return &group;
    return nullptr;
}

}  // namespace SharedModel
