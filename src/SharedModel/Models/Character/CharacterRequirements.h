#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Whether a crew member meets the requirement texts of designs.
struct CharacterRequirements {};

}  // namespace SharedModel
