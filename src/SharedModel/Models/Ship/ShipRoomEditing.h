#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Placing, moving, swapping and storing rooms.
struct ShipRoomEditing {};

}  // namespace SharedModel
