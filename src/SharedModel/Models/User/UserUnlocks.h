#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// What a player has unlocked and completed.
struct UserUnlocks {};

}  // namespace SharedModel
