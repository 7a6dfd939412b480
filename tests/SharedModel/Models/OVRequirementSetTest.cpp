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

TEST(OVRequirement, TellsWhatItAsksFor) {
    InstallDesigns<ItemDesign>(R"({"9":{"ItemDesignName":"Storm Lens"}})");
    InstallDesigns<RoomDesign>(R"({"12":{"RoomName":"Galley","Level":3},"13":{"RoomName":"Galley Lv4","Level":4}})");
    const std::pair<const char*, const char*> cases[] = {
        {"shiplevel>4", "You must command a Level <color=yellow>5</color> or higher ship."},
        {"shiplevel<4", "You must command a Level <color=yellow>3</color> or lower ship."},
        {"item:9<=9", "You need to have less than 10 <color=yellow>Storm Lens</color>."},
        {"item:9>9", "You require at least 10 <color=yellow>Storm Lens</color>."},
        {"item:9==9", "You require 9 <color=yellow>Storm Lens</color>."},
        {"room:12x2", "Your ship must contain at least 2 <color=yellow>Galley</color> <color=yellow>(Lv 3)</color>."},
        {"room:13x1", "Your ship must contain at least 1 <color=yellow>Galley</color> <color=yellow>(Lv 4)</color>."},
        {"gascapacity>=50", "You require at least 50 <color=yellow>Gas</color> storage capacity."},
        {"marker:3x1", "Galaxy Map must have at least 1 <color=yellow>Mining Markers</color>."},
        {"secondssincelastpurchase>=7200",
         "You must have made a bank purchase at least <color=yellow>2hoursSymbol</color> ago."},
        {"isvip", "You must have a Membership Subscription."},
        {"research:77", "You must have researched \"<color=yellow>Unknown Research</color>\"."},
        {"(gas+mineral)>=5", "Special requirements not met to unlock this ship."},
    };
    for (const auto& [text, sentence] : cases)
        EXPECT_EQ(ExpressionHelper::ParseRequirementData(text).GetTranslatedString(), sentence) << text;
}

}  // namespace SharedModel
