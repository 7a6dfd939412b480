#include "SharedModel/Helpers/DrawHelper.h"

#include <algorithm>
#include <cmath>

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/StringParseObject.h"

namespace SharedModel {

// Crew of a better rarity than the draw's lowest. Special crew never counts.
static int CountGoodCrew(const Ship& ship, const DrawDesign& draw) {
    if (!ship.Characters) return 0;
    return static_cast<int>(std::ranges::count_if(*ship.Characters, [&](const auto& character) {
        const CharacterDesign* design = character->CharacterDesign();
        return character->ShipId == ship.Id && design && static_cast<int>(design->Rarity) > draw.MinCrewRarity &&
               design->Rarity != Rarity::Special;
    }));
}

ParseObject DrawHelper::CalculateCost(const Ship& ship, const DrawDesign& draw) {
    static constexpr int mostCrewCounted = 30;
    static constexpr std::pair<std::string_view, int> currencies[] = {{"mineral", Constant::MINERAL_ITEM_DESIGN_ID},
                                                                      {"gas", Constant::GAS_ITEM_DESIGN_ID},
                                                                      {"korrin", Constant::KORRIN_ITEM_DESIGN_ID}};
    ParseObject cost;
    const ParseObjectList parts = StringParseObject(draw.Cost).Objects();
    if (parts.empty()) return cost;
    const int64_t first = parts[0].Quantity;
    const double growth =
        std::pow((draw.CostPercentageIncrease + 100) / 100.0, std::min(CountGoodCrew(ship, draw), mostCrewCounted));
    const double raised = std::floor(static_cast<double>(first) * growth);
    const int64_t cap = first * draw.MaxCostPercentageIncrease / 100;
    int64_t price = raised < static_cast<double>(cap) ? static_cast<int64_t>(raised) : cap;
    // Only the two leading digits stay.
    int64_t unit = 1;
    while (price / unit >= 100) unit *= 10;
    price = price / unit * unit;
    for (const auto& [name, itemDesignId] : currencies)
        if (Core::Contains(draw.Cost, name)) return cost.AddItemReward(itemDesignId, Core::ClampToInt32(price));
    return cost;
}

const ResearchDesign* DrawHelper::MissingResearch(const Ship& ship, const DrawDesign& draw) {
    const ResearchDesign* const research = ResearchDesign::FindById(draw.RequiredResearchDesignId);
    return research && !RoomDesign::IsResearchFinished(ship.Researches, research->Id) ? research : nullptr;
}

}  // namespace SharedModel
