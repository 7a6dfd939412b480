#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// A player as others see it.
struct UserProfile {};

}  // namespace SharedModel
