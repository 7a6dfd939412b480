#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

enum class BonusType : int;

// The bonuses of room combos and layouts.
struct ShipBonuses {
    OrderedMap<BonusType, double> GetActiveRoomComboTotal(int roomId) const;
    OrderedMap<BonusType, double> GetTotalRoomComboBonusModifier(int roomId) const;
};

}  // namespace SharedModel
