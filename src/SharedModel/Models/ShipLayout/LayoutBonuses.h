#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

enum class BonusType : int;

// What all bonuses of a layout amount to.
struct LayoutBonuses {
    static double GetBonusModifierFromCombo(BonusType type, const OrderedMap<BonusType, double>& bonuses);
};

}  // namespace SharedModel
