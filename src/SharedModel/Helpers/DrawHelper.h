#pragma once
#include <string_view>

#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

struct DrawDesign;
struct ResearchDesign;
struct Ship;

struct DrawHelper {
    // The price of drawing crew; it grows with the good crew that the ship has.
    static ParseObject CalculateCost(const Ship& ship, const DrawDesign& draw);
    // What must be finished before the draw is open; null where nothing is.
    static const ResearchDesign* MissingResearch(const Ship& ship, const DrawDesign& draw);
    // The page of the server, for browsers, that tells how likely everybody is.
    static constexpr std::string_view RatesPage = "/api/web/rate/characterdrawrate";
};

}  // namespace SharedModel
