#pragma once
#include <optional>
#include <string>

#include "Engine/Routine.h"

namespace SharedModel {
struct Room;
}

// What the player does with all the ammunition of a room at once. It shows at once, and goes back where the server
// refuses. Each gives whether the server agreed.
namespace Orvane2::Deeds {

// Until all that is ordered is built, in seconds.
double AmmoTimeRemaining(int roomId);
// In korrin; the first rush of a room is free each day.
int AmmoRushCost(const SharedModel::Room& room, double seconds);
int AmmoRushCost(int roomId);

struct RushQuestion {
    std::string Title = "Rush Ammo", Text = "Are you sure you want to rush the ammo refill?";
};
// Builds all that is ordered now, for its price.
Engine::Operation<bool> RushAmmoQueue(int roomId, std::optional<RushQuestion> question = RushQuestion());
// Orders again what was used in battles, for its price.
Engine::Operation<bool> RearmRoom(int roomId);
Engine::Operation<bool> RearmAllRooms();

}  // namespace Orvane2::Deeds
