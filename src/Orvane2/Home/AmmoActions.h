#pragma once
#include "Engine/Routine.h"

// What the player does with all the ammunition of a room at once. It shows at once, and goes back where the server
// refuses. Each gives whether the server agreed.
namespace Orvane2::Home {

double AmmoTimeRemaining(int roomId);  // until all that is ordered is built, in seconds
int AmmoRushCost(int roomId);          // in korrin; the first rush of a room is free each day

// Builds all that is ordered now. Whoever calls it has asked the player.
Engine::Operation<bool> RushAmmoQueue(int roomId);
// Orders again what was used in battles, for its price.
Engine::Operation<bool> RearmRoom(int roomId);
Engine::Operation<bool> RearmAllRooms();

}  // namespace Orvane2::Home
