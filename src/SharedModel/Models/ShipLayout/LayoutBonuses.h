#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// What all bonuses of a layout amount to.
struct LayoutBonuses {};

}  // namespace SharedModel
