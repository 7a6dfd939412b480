#include "SharedModel/Models/ParseObjectExtension.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/OVResourceGroup.h"

namespace SharedModel {

static ParseObject Of(std::string_view text) { return ParseObject::Parse(text); }

TEST(ParseObjectArithmetic, AddsAndTakesWithoutChangingItsOperands) {
    const struct {
        const char *A, *B, *Sum, *Difference;
    } cases[] = {
        {"gas:100|mineral:50", "gas:30", "gas:130|mineral:50", "gas:70|mineral:50"},
        {"gas:100", "mineral:50", "gas:100|mineral:50", "gas:100"},
        {"", "mineral:50", "mineral:50", "mineral:-50"},
        {"character:3|room:7", "character:3|room:8", "character:3|character:3|room:7|room:8", "room:7"},
        {"xp:5|promotion:12x1", "xp:7|promotion:12x1|promotion:13x1", "xp:12|promotion:12x2|promotion:13x1",
         "xp:-2|promotion:12x1"},
    };
    for (const auto& [a, b, sum, difference] : cases) {
        const ParseObject first = Of(a), second = Of(b);
        EXPECT_EQ((first + second).ToParseString(true), sum) << a;
        EXPECT_EQ((first - second).ToParseString(true), difference) << a;
        EXPECT_EQ(first.ToParseString(true), a);
        EXPECT_EQ(second.ToParseString(true), b);
    }
}

TEST(ParseObjectArithmetic, DropsEntriesOfZeroFromASum) {
    ParseObject first = Of("gas:10");
    first.SetItemCount(5, 0);
    const ParseObject sum = first.Merge("gas:5");
    EXPECT_EQ(sum.Items.size(), 1u);
    EXPECT_EQ(sum.Gas(), 15);
    EXPECT_EQ(first.Items.size(), 2u);
}

TEST(ParseObjectArithmetic, LeavesADebtOutOfASum) {
    EXPECT_EQ((Of("gas:10|mineral:3").ToCostObject() + Of("gas:15")).ToParseString(true), "gas:15");
}

TEST(ParseObjectArithmetic, Scales) {
    EXPECT_EQ((Of("gas:10|xp:7") * 1.5).ToParseString(true), "xp:10|gas:15");
    EXPECT_EQ((Of("xp:7") * 2).ToParseString(true), "xp:14");
    EXPECT_EQ((Of("gas:3") / 2).ToParseString(true), "gas:2");
    EXPECT_EQ(Of("xp:7|trophy:-3|gas:2").ToCostObject().ToParseString(true), "xp:-7|trophy:3|gas:-2");
}

TEST(ParseObjectArithmetic, ComparesACostWithWhatIsOwned) {
    const auto gas = std::make_shared<Item>();
    gas->ItemDesignId = 2;
    gas->Quantity = 200;
    const List<Item> owned = MakeList<Item>();
    owned->push_back(gas);
    EXPECT_EQ((Of("gas:500|item:9x1") - owned).ToParseString(true), "gas:300|item:9x1");
    EXPECT_EQ((Of("gas:200") - owned).ToParseString(true), "");
    EXPECT_EQ((Of("gas:500") + owned).ToParseString(true), "gas:700");
    EXPECT_EQ((Of("gas:500") - List<Item>()).ToParseString(true), "");

    EXPECT_EQ((Of("gas:100|mineral:50") - ParseEntities{{2, 30}}).ToParseString(true), "gas:70");
    EXPECT_EQ((Of("gas:100|mineral:50") - ParseEntities{{2, 100}}).ToParseString(true), "");
}

TEST(ParseObjectExtension, TurnsCurrenciesIntoCosts) {
    EXPECT_EQ(ParseObjectExtension::ToParseObject(5, CurrencyType::Korrin).ToParseString(true), "korrin:5");
    EXPECT_EQ(ParseObjectExtension::ToParseObject(5, CurrencyType::Supply).ToParseString(true), "");
    const ParseObject ftl = ParseObjectExtension::ToParseObject(3, CurrencyType::FtlPoint);
    EXPECT_EQ(ftl.FtlCharge(), 3);
    EXPECT_EQ(ftl.CurrencyType(), CurrencyType::FtlPoint);

    const ParseObject cost = Of("gas:5|item:9x2|dove:1");
    const std::vector<OVResourceGroup> groups = cost.GetOVResourceItems();
    ASSERT_EQ(groups.size(), 2u);
    EXPECT_EQ(groups[1].resourceId, 1421);
    EXPECT_EQ(ICostRewardExtension::TotalQuantity(groups), 6);
    EXPECT_EQ(ICostRewardExtension::TotalQuantity(cost.GetAllCostRewards()), 8);
}

}  // namespace SharedModel
