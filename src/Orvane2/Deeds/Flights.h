#pragma once
#include "Orvane2/Ships/GameEntity.h"

namespace SharedModel {
struct ParseObject;
}  // namespace SharedModel

namespace Orvane2::Deeds {

// What the player stores flies to the button of the inventory, and is gone. The ship has let go of it already.
void FlyToInventory(GameEntity& view, double seconds);
bool IsFlyingToInventory(int id);  // a room or crew member that is not there yet
// What was earned rises from there, in pixels of the screen, to its places on the display.
void FlyToStores(const SharedModel::ParseObject& reward, Engine::Vector3 from);

}  // namespace Orvane2::Deeds
