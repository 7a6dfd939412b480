#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// The neighbours of a room and the doors to them.
struct RoomLinks {};

}  // namespace SharedModel
