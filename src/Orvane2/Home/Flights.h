#pragma once
#include "Orvane2/Ships/GameEntity.h"

namespace SharedModel {
struct ParseObject;
enum class ResourceType : int;
}  // namespace SharedModel

namespace Orvane2::Home {

// What the player stores flies to the button of the inventory, and is gone. The ship has let go of it already.
void FlyToInventory(GameEntity& view, double seconds);
// What was bought rises from the middle of the screen to its place on the display.
void FlyToStore(SharedModel::ResourceType store, int drops = 25);
// So does what was earned: the more it is, the more drops.
void FlyToStores(const SharedModel::ParseObject& reward);

}  // namespace Orvane2::Home
