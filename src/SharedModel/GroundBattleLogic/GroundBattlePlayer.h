#pragma once
#include "SharedModel/GameLogic/GamePlayer.h"

namespace SharedModel {

// One side of a ground battle.
struct GroundBattlePlayer : GamePlayerBase {
    // The places on the stage for its number of crew, which stay as first read.
    const std::vector<int>& AvailableGBPositions() const;
};

}  // namespace SharedModel
