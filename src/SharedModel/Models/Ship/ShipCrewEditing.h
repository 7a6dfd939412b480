#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Placing crew, modules and AI commands.
struct ShipCrewEditing {};

}  // namespace SharedModel
