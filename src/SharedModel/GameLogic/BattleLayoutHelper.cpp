/*
 * Works out the size of the field from the designs of the two leading ships and sets their centres
 * on it. Only the first player of each group counts for this. A separate method spreads a whole
 * group over a grid.
 */
#include "SharedModel/GameLogic/BattleLayoutHelper.h"

#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

BattleLayoutHelper::BattleLayoutHelper(const PlayerGroup& firstGroup, const PlayerGroup& secondGroup) {
    // Without two leaders, Width and Height stay 0 and no ship is moved.
    if (firstGroup.empty() || secondGroup.empty()) return;
    Ship &first = *firstGroup[0]->Ship(), &second = *secondGroup[0]->Ship();
    const ShipDesign *a = first.ShipDesign(), *b = second.ShipDesign();
    if (!a || !b) throw Core::InvalidOperationError("A ship without a design cannot fight");
    // With 20 and 30 columns the width is 50 * 25 * 10 * 0.5 = 6250, which puts the ships at 625
    // and 5625.
    Width = (a->Columns + b->Columns) * 25.0 * 10.0 * 0.5;
    Height = (a->Rows + b->Rows) * 50 * 0.5;
    for (const auto& [ship, part] : {std::pair(&first, 0.1), std::pair(&second, 0.9)}) {
        ship->SetCenterPoint({Width * part, Height * 0.5});
        ship->OriginalCenterPoint = ship->CenterPoint();
    }
}

// ---- Named, but read by nobody ----

void SideLayout::SetPlayerCenterPoint(const BattleLayoutHelper::PlayerGroup& players, bool isOnLeft) const {
    const double height = TopRight.Y - BottomLeft.Y;
    const double halfColumn = (TopRight.X - BottomLeft.X) / GroupColumnCount * 0.5,
                 halfRow = height / GroupRowCount * 0.5;
    for (int i = 0; i < static_cast<int>(players.size()); ++i) {
        const int row = i % GroupRowCount, place = i / GroupRowCount;
        // Of 3 columns, the left side fills 2, 1, 0 and the right side 0, 1, 2.
        const int column = isOnLeft ? GroupColumnCount - 1 - place : place;
        players[static_cast<size_t>(i)]->SetCenterPoint(halfColumn * (2 * column + 1) + BottomLeft.X,
                                                        height - halfRow * (2 * row + 1) + BottomLeft.Y);
    }
}

}  // namespace SharedModel
