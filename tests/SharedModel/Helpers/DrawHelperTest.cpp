#include "SharedModel/Helpers/DrawHelper.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

TEST(DrawHelper, RaisesThePriceWithTheGoodCrew) {
    // common, unique, special
    InstallDesigns<CharacterDesign>(R"({"1":{"Id":1,"Rarity":0},"2":{"Id":2,"Rarity":2},"3":{"Id":3,"Rarity":5}})");
    const struct {
        const char* Cost;
        int Crew[3];  // of each design
        const char* Price;
    } cases[] = {
        {"korrin:100", {0, 0, 0}, "korrin:100"},
        {"korrin:100", {5, 3, 5}, "korrin:130"},
        {"korrin:100", {0, 40, 0}, "korrin:500"},
        {"gas:99", {0, 0, 0}, "gas:99"},
        {"mineral:12345", {0, 0, 0}, "mineral:12000"},
        {"mineral:2000000000", {0, 40, 0}, "mineral:2147483647"},
        {"dove:5", {0, 0, 0}, ""},
        {"", {0, 0, 0}, ""},
    };
    DrawDesign draw;
    draw.CostPercentageIncrease = 10;
    draw.MaxCostPercentageIncrease = 500;
    for (const auto& [cost, crew, price] : cases) {
        Ship ship;
        ship.Id = 7;
        ship.Characters = MakeList<Character>();
        for (int design = 0; design < 3; ++design)
            for (int i = 0; i < crew[design]; ++i) {
                const auto character = std::make_shared<Character>();
                character->ShipId = 7;
                character->CharacterDesignId = design + 1;
                ship.Characters->push_back(character);
            }
        draw.Cost = cost;
        EXPECT_EQ(DrawHelper::CalculateCost(ship, draw).ToParseString(true), price) << cost;
    }
}

}  // namespace SharedModel
