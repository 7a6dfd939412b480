#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Offers, purchases and VIP time.
struct UserPromotions {};

}  // namespace SharedModel
