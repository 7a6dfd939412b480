#pragma once
#include "Orvane2/Ships/GameEntity.h"

namespace Orvane2::Home {

// What the player stores flies to the button of the inventory, and is gone. The ship has let go of it already.
void FlyToInventory(GameEntity& view, double seconds);

}  // namespace Orvane2::Home
