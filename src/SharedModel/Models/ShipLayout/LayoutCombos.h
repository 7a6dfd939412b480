#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Rooms that strengthen each other by standing together.
struct LayoutCombos {};

}  // namespace SharedModel
