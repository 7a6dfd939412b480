#pragma once
#include <string>

#include "Engine/Routine.h"

namespace SharedModel {
struct Planet;
struct TripPlan;
}  // namespace SharedModel

namespace Orvane2 {

// Why the player's ship cannot go there, and when it can; empty where nothing is in its way.
std::string WhyNotTravel(const SharedModel::Planet& target, const SharedModel::TripPlan& trip);

// The title has a gap for the planet's name.
Engine::Pending<bool> AskForTravel(const SharedModel::Planet& target, std::string_view title,
                                   std::string_view description);

}  // namespace Orvane2
