#pragma once
#include <algorithm>

#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// Command rooms hold the orders of rooms and crew. Crew remember what they came aboard with also without one.
inline int MaximumCrewAICommands(const Ship& ship) {
    constexpr int broughtAlong = 3;
    return std::max(ship.MaximumAICommands(), broughtAlong);
}

}  // namespace SharedModel
