/*
 * Measures how long a ship takes to answer one requirement text with several conditions, asked
 * over and over.
 */
#include "Promise.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

using namespace SharedModel;

PROMISE("a requirement text known before, asked of a ship", "µs", 1.0) {
    ORVUser user;
    user.CompletedMissionDesigns = "3,7,12";
    Ship ship;
    // The ship holds a plain pointer, so the user is declared first and outlives it.
    ship.User = &user;
    const std::string_view requirement = "shiplevel >= 0 && (isvip || trophy > 10) && createhours >= 0 && !promotion:5";
    return Benchmarks::Microseconds([&] { Benchmarks::Keep(ship.IsMeetRequirement(requirement)); });
}
