#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// What is left of a destroyed room.
struct RoomSalvage {};

}  // namespace SharedModel
