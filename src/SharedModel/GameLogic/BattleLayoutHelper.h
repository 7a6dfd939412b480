#pragma once
#include <memory>
#include <vector>

#include "SharedModel/Models/Point.h"

namespace SharedModel {

struct GamePlayer;

// The battle field, which is as large as the two ships that lead their groups ask for. They face each other at a tenth
// and at nine tenths of it.
struct BattleLayoutHelper {
    using PlayerGroup = std::vector<std::shared_ptr<GamePlayer>>;

    BattleLayoutHelper() = default;
    BattleLayoutHelper(const PlayerGroup& firstGroup, const PlayerGroup& secondGroup);

    double Width = 0, Height = 0;
};

// Places a whole group in a grid, from the middle of the field outwards and each column from its top.
struct SideLayout {
    Point BottomLeft, TopRight;
    int GroupColumnCount = 1, GroupRowCount = 1;

    // ---- Named, but read by nobody ----
    void SetPlayerCenterPoint(const BattleLayoutHelper::PlayerGroup& players, bool isOnLeft) const;
};

}  // namespace SharedModel
