#include "SharedModel/Models/Ship/ShipBonuses.h"

#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

using Highlights = std::vector<ComboEffectHighlight>;
using BonusTotals = ShipBonuses::BonusTotals;

// The active layout; a ship without one has the bonuses of an empty one.
static const ShipLayout& LayoutOf(const Ship& ship) {
    static const ShipLayout none;
    return ship.ActiveLayout() ? *ship.ActiveLayout() : none;
}

Highlights ShipBonuses::GetRoomComboLayoutHighlight(const Room& room) const {
    return LayoutOf(Self()).GetRoomComboLayoutHighlight(room, Self().Rooms);
}
Highlights ShipBonuses::GetRoomComboAffectedHighlight(int row, int column, const Room& room) const {
    return LayoutOf(Self()).GetRoomComboAffectedHighlight(row, column, room, Self().Rooms);
}
OrderedMap<int, BonusTotals> ShipBonuses::GetTotalRoomComboAffected(int row, int column, const Room& room) const {
    return LayoutOf(Self()).GetTotalRoomComboAffected(row, column, room, Self().Rooms);
}
BonusTotals ShipBonuses::GetActiveRoomComboTotal(int roomId) const {
    return LayoutOf(Self()).GetActiveRoomComboTotal(roomId, Self().Rooms);
}
double ShipBonuses::GetBonusModifier(int roomId, BonusType bonusType) const {
    return LayoutOf(Self()).GetFullBonusModifier(roomId, bonusType, Self());
}
BonusTotals ShipBonuses::GetAllBonusModifier(int roomId) const {
    return LayoutOf(Self()).GetAllBonusModifier(roomId, Self());
}
BonusTotals ShipBonuses::GetTotalRoomComboBonusModifier(int roomId) const {
    return LayoutOf(Self()).GetTotalRoomComboBonusModifier(roomId, Self());
}
BonusTotals ShipBonuses::GetTotalRoomCharacterBonusModifier(int roomId) const {
    return LayoutOf(Self()).GetTotalRoomCharacterBonusModifier(roomId, Self());
}

}  // namespace SharedModel
