#pragma once
#include <memory>
#include <vector>

#include "Core/Text.h"

namespace SharedModel {

struct AStarNode2D;
struct Planet;
struct Room;
struct Ship;

// What an order to sail would do at this moment. Ship::GoToPlanet carries it out; whoever only asks changes nothing.
struct TripPlan {
    static constexpr const char *NoCore = "Hyperspace core not found.", *NoWay = "Route not found/allowed.",
                                *NoCharge = "Insufficient FTL charge.";

    Core::Text Refusal;  // absent where the ship can go
    // Each takes a unit of the core's charge. Known, like the time, also where that is too low or there is no core.
    int Jumps = 0;
    double Seconds = 0;  // until the ship is there

    // How it gets there: from its place to a gate, from one star system to the next, and from the last gate on.
    bool IsEndOfJump = false;  // the present jump goes on, only its end is another one
    std::shared_ptr<SharedModel::Room> Core;
    const Planet* ExitGate = nullptr;
    int FromStarSystemId = 0, NextStarSystemId = 0;
    std::vector<std::shared_ptr<AStarNode2D>> Route;
    double SecondsToGate = 0, SecondsToSystem = 0, SecondsFromGate = 0;
};

TripPlan PlanTrip(const Ship& ship, int planetId);

}  // namespace SharedModel
