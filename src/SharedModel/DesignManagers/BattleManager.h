#pragma once
#include <memory>

#include "Core/Enum.h"

namespace SharedModel {

struct Battle;

ENUM(BattleSceneMode, BattlePvP = 1, BattleReplay = 2)

// What a screen leaves for the battle scene that it opens.
struct BattleManager {
    inline static BattleSceneMode CurrentBattleSceneMode{};
    inline static bool IsOnlinePVP = false;

    // ---- Named, but read by nobody ----
    inline static std::shared_ptr<Battle> CurrentBattle;
};

}  // namespace SharedModel
