/*
 * Checks the search for recipes by ingredient and the reading of a recipe's cost. A cost that
 * cannot be parsed is logged and its recipe left out, so one bad row does not stop the search.
 */
#include "SharedModel/Models/Designs/CraftRecipeDesign.h"

#include <gtest/gtest.h>

#include "Core/Log.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

TEST(CraftRecipeDesign, IsFoundByItsIngredients) {
    InstallDesigns<CraftRecipeDesign>(R"({
        "1":{"Id":1,"CostString":"item:10x1|item:11x2","RewardString":"item:20x1"},
        "2":{"Id":2,"CostString":"item:11x1|item:11x1"}, "3":{"Id":3,"CostString":"item:11"},
        "4":{"Id":4,"CostString":"item:11x1"}})");
    std::vector<std::string> log;
    const Core::LogSink sink = Core::SetLogSink([&](Core::LogLevel, std::string_view line) { log.emplace_back(line); });
    // Recipe 3 is reported although item 10 is asked for, so the search reads the costs of the
    // whole table.
    EXPECT_EQ(Ids(CraftRecipeDesign::ListByIngredient(10)), std::vector{1});
    // The temporary sink writes to a local vector, so the old one must be back before the test
    // ends.
    Core::SetLogSink(sink);
    EXPECT_EQ(log, std::vector<std::string>{"Recipe 3 cannot be read: Invalid reward string: item:11"});
    // Recipe 2 names item 11 in two parts and is therefore listed twice.
    EXPECT_EQ(Ids(CraftRecipeDesign::ListByIngredient(11)), (std::vector{1, 2, 2, 4}));
    // Item 20 is only a reward, which does not count as an ingredient.
    EXPECT_TRUE(CraftRecipeDesign::ListByIngredient(20).empty());

    const CraftRecipeDesign& recipe = *CraftRecipeDesign::FindById(1);
    EXPECT_EQ(recipe.Ingredients().size(), 2u);
    EXPECT_EQ(recipe.Ingredient().ItemCount(11), 2);
}

}  // namespace SharedModel
