#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// What is stored of a ship, its hull and its place on the screen.
struct ShipRecord : BaseModel {};

}  // namespace SharedModel
