#include "SharedModel/Models/OVRequirementSet.h"

#include <gtest/gtest.h>

#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

// "and(ShipLevel) or(Item,Item)" for "shiplevel>=5 && (gas>=100 || mineral>=100)".
static std::string Shape(const OVRequirementSet& entry) {
    if (entry.type != RequirementConditionType::Set) return Core::EnumName(entry.type);
    std::string entries;
    for (const auto& requirement : entry.requirements) entries += (entries.empty() ? "" : ",") + Shape(*requirement);
    return (entry.requirementOperator == RequirementSetOperator::Or ? "or(" : "and(") + entries + ")";
}

TEST(OVRequirementSet, TakesRequirementsApart) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"shiplevel>=5 && (gas>=100 || mineral>=100)", "and(ShipLevel) or(Item,Item)"},
        {"(gas>=100||mineral>=100)&&shiplevel>=5", "or(Item,Item) and(ShipLevel)"},
        {"isvip || (korrin>5 && room:3x1)", "or(Membership,and(Korrin,Room))"},
        {"isvip", "and(Membership)"},
    };
    for (const auto& [text, shapes] : cases) {
        std::string all;
        for (const OVRequirementSet& set : OVRequirementSet::ParseRequirementSets(text))
            all += (all.empty() ? "" : " ") + Shape(set);
        EXPECT_EQ(all, shapes) << text;
    }
    const auto sets = OVRequirementSet::ParseRequirementSets("isvip || (korrin>5 && room:3x1)");
    EXPECT_TRUE(sets[0].ContainsRequirementArgument(RequirementConditionType::Room, 3));
    EXPECT_FALSE(sets[0].ContainsRequirementArgument(RequirementConditionType::Item, 3));
}

}  // namespace SharedModel
