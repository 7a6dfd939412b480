#pragma once
#include "LocalServer/Player.h"

// What ends by its own time: nobody asks for it, and it happens when the player is next seen.
namespace LocalServer {

// For the rules of the model, the player is the one who is signed in meanwhile.
void Settle(Player& player);
// When rooms or crew have changed places, what the air did to the crew until then is settled.
void SettleAir(Player& player);

// The same ends, when they are reached by korrin.
void Complete(Player& player, Research& research);
void FinishConstruction(Player& player, RoomLayout& place);
void MoveIntoUpgrade(Player& player);
double SecondsInDock(Player& player);  // until the new hull is ready
// Into the inventory. The room and its crew keep their orders for the day on which they come back.
void StoreRoom(Player& player, Room& room);
void StoreMisfits(Player& player);  // all that have no place on the hull

// A crew member that was lent goes back.
void SendHome(Player& player, Character& member);
void RequireDrone(const Ship& ship);  // one that neither builds nor mines

}  // namespace LocalServer
