#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Where a room stands, on the grid and on the screen.
struct RoomGeometry {};

}  // namespace SharedModel
