#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// What is stored of a room, and its design.
struct RoomRecord : BaseModel {};

}  // namespace SharedModel
