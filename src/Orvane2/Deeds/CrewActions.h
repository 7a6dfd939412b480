#pragma once
#include <memory>

#include "Engine/Routine.h"

namespace SharedModel {
struct Character;
struct Item;
}  // namespace SharedModel

// What the player does with the crew and with the modules of the ship. Views follow its record.
namespace Orvane2::Deeds {

// ---- Crew ----

std::shared_ptr<SharedModel::Character> CrewMember(int id);  // null once they have left the ship
void StoreCharacter(int characterId);                        // into the inventory, unless the ship would be empty
// Out of the inventory: hangs on the pointer until it is released over a room with a free place.
void CarryStoredCharacter(const std::shared_ptr<SharedModel::Character>& character);
// Both give whether the server agreed. What has no free copy comes off whoever wears it.
Engine::Operation<bool> EquipItem(int characterId, int itemId);
Engine::Operation<bool> UnequipItem(int characterId, int itemId);

// ---- Modules ----

inline constexpr int Inventory = -1;  // in place of a room

void MoveModule(int fromRoomId, int toRoomId, int itemId);
// It hangs on the pointer until that is released (ModulePlacement.cpp).
Engine::Routine CarryModule(std::shared_ptr<SharedModel::Item> item, int fromRoomId);
// In a room the price is asked first.
Engine::Routine RepairModule(int roomId, int itemId);

}  // namespace Orvane2::Deeds
