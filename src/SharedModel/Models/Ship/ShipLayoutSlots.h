#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Saved layouts: buying, loading, saving, renaming.
struct ShipLayoutSlots {};

}  // namespace SharedModel
