#pragma once
#include "Orvane2/Ships/GameEntity.h"

namespace SharedModel {
struct ParseObject;
enum class ResourceType : int;
}  // namespace SharedModel

namespace Orvane2::Deeds {

// What the player stores flies to the button of the inventory, and is gone. The ship has let go of it already.
void FlyToInventory(GameEntity& view, double seconds);
// What was bought or earned rises from there to its place on the display, where it has one.
void FlyToStore(SharedModel::ResourceType store, int drops, Engine::Vector3 from);
void FlyToStores(const SharedModel::ParseObject& reward, Engine::Vector3 from);

}  // namespace Orvane2::Deeds
