#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Changed records that a server sends.
struct ShipMerge {};

}  // namespace SharedModel
