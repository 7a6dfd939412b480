#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// What is stored of a player.
struct UserData : BaseModel {};

}  // namespace SharedModel
