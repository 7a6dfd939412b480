#pragma once
#include "Core/Enum.h"
#include "Orvane2/Services/Others.h"

namespace Orvane2 {

// From far to near.
ENUM(GalaxyViewState, Galaxy = 0, StarSystem = 1, Planet = 2, Ship = 4)

struct Galaxy {
    virtual ~Galaxy() = default;
    virtual GalaxyViewState ViewState() { return GalaxyViewState::Ship; }  // what the player looks at
    virtual void TravelToPlanet(int planetId) {}
};

}  // namespace Orvane2
