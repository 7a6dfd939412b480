#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Whether the ship meets the requirement texts of designs.
struct ShipRequirements {};

}  // namespace SharedModel
