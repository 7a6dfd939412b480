#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// What the ship can hold, and what it holds.
struct ShipCapacity {};

}  // namespace SharedModel
