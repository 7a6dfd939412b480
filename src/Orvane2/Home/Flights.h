#pragma once
#include "Orvane2/Ships/GameEntity.h"

namespace SharedModel {
enum class ResourceType : int;
}

namespace Orvane2::Home {

// What the player stores flies to the button of the inventory, and is gone. The ship has let go of it already.
void FlyToInventory(GameEntity& view, double seconds);
// What was bought rises from the middle of the screen to its place on the display.
void FlyToStore(SharedModel::ResourceType store);

}  // namespace Orvane2::Home
