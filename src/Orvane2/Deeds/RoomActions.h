#pragma once
#include "Engine/Math.h"
#include "Engine/Routine.h"
#include "SharedModel/Models/ParseObject.h"

// What the player does with the rooms of the ship. Everything shows at once, and goes back where the server refuses.
namespace SharedModel {
struct Room;
struct RoomDesign;
}  // namespace SharedModel

namespace Orvane2::Deeds {

// ---- In the hand (RoomPlacement.cpp) ----

// The new room hangs on the pointer until it is put down; meanwhile its cost is set aside. After a room of a single
// cell comes the next one, as long as the player may have more and can pay.
Engine::Routine BuyRoom(const SharedModel::RoomDesign& design, SharedModel::ParseObject cost);
// To other cells, or in place of a room of the same size, until the pointer is released, which was pressed at the grip.
Engine::Routine CarryRoom(int roomId, Engine::Vector2 grip);
// Out of the inventory. Gives whether it stands on the ship now.
Engine::Operation<bool> PlaceStoredRoom(int roomId);

// ---- Into the inventory (RoomStorage.cpp) ----

// With everybody in it. False when it stays; the player knows why.
Engine::Operation<bool> StoreRoom(int roomId);

// ---- Construction (RoomConstruction.cpp) ----

// Gives whether one is free. Where all drones build, the player may pay to have the room finished that would be the
// first, and then asks again for what they wanted.
Engine::Operation<bool> FreeADrone();
Engine::Operation<bool> StartRoomUpgrade(int roomId, const SharedModel::RoomDesign& design,
                                         SharedModel::ParseObject cost, bool useConversion);
Engine::Routine CancelConstruction(int roomId);  // asks first, and gives half of the cost back
// Ends the construction now, for korrin.
Engine::Routine RushConstruction(int roomId);

// What it costs to fill a room with its own kind of ammunition, or with fuel; none for a room that buys neither.
std::optional<SharedModel::ParseObject> RefillCost(const SharedModel::Room& room);
Engine::Routine RefillRoomCost(int roomId);  // asks first

}  // namespace Orvane2::Deeds
