#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/Models/Designs/TaskDesign.h"

// Tasks and achievements, which count what the player does.
namespace LocalServer {

// Something happened that may count; the argument is the id of a design, where the objective asks for one.
void Progress(Player& player, ObjectiveType objective, int argument = 0, int amount = 1);
// Gives the player the tasks and achievements that are there to be done; daily ones begin anew each day.
void HandOutTasks(Player& player);
// Achievements of a month or a year begin anew for whoever was last here in an earlier one.
void BeginRounds(Player& player, DateTime lastHere);

}  // namespace LocalServer
