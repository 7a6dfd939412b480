#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Doors, and which rooms hang together.
struct ShipTopology {};

}  // namespace SharedModel
