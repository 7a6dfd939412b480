#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Production, upgrades and timers.
struct RoomProduction {};

}  // namespace SharedModel
