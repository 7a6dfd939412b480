#pragma once
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

struct DrawDesign;
struct Ship;

struct DrawHelper {
    // The price of drawing crew; it grows with the good crew that the ship has.
    static ParseObject CalculateCost(const Ship& ship, const DrawDesign& draw);
};

}  // namespace SharedModel
