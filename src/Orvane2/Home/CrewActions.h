#pragma once
#include "Engine/Routine.h"

// What the player does with the crew and with the modules of the ship. Views follow its record.
namespace Orvane2::Home {

// ---- Crew ----

void StoreCharacter(int characterId);  // into the inventory, unless the ship would be empty
Engine::Routine RushTraining(int characterId);

// ---- Modules. A room of -1 is the inventory ----

void MoveModule(int fromRoomId, int toRoomId, int itemId);
// In a room the price is asked first.
Engine::Routine RepairModule(int roomId, int itemId);
Engine::Routine RepairStoredModules(int itemId, int quantity);

}  // namespace Orvane2::Home
