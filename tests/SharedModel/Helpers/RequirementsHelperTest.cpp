/*
 * Checks requirement texts against a signed-in player, in two ways: as a sentence that names what
 * is missing, and as a plain yes or no. It also checks whether the player can pay a cost. The
 * fixture fixes the clock and fills ship, items, research and missions, and the helpers find most
 * of this through the signed-in player instead of being handed it.
 */
#include "SharedModel/Helpers/RequirementsHelper.h"

#include <gtest/gtest.h>

#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

// A signed-in player with a ship of level 5, 250 korrin, 3 of item 9, research 7 and mission 12 done, VIP until 2030.
class RequirementsHelperTest : public testing::Test {
protected:
    RequirementsHelperTest() {
        InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"ShipLevel":5}})");
        // Korrin is kept as an item: the quantity of 1420 is what korrin>=250 is compared with.
        InstallDesigns<ItemDesign>(R"({"9":{"Id":9,"ItemDesignName":"Storm Lens"},"1420":{"Id":1420,"ItemType":8}})");
        Core::ReadJson(R"({"ShipDesignId":1,"Items":[{"ItemDesignId":1420,"Quantity":250},
                                                     {"ItemDesignId":9,"Quantity":3}],
                           "Researches":[{"ResearchDesignId":7,"ResearchState":2}]})",
                       *SignedIn.PlayerShip);
        // Mission 1 must count as open although the digit 1 occurs in 12, so the list has to be
        // compared id by id.
        Player.CompletedMissionDesigns = "3,12";
        // One hour before the clock, so secondssincelastpurchase is exactly 3600.
        Player.LastPurchaseDate = Core::DateTime::Of(2024, 5, 1, 11);
        Player.VipExpiryDate = Core::DateTime::Of(2030, 1, 1);
    }

    Core::ManualClock Clock{Core::DateTime::Of(2024, 5, 1, 12)};
    // Must stay above Player, which is bound to a member of it; members are initialised in the
    // order of their declaration.
    TestPlayer SignedIn;
    ORVUser& Player = *SignedIn.Player;
};

// An empty sentence means that nothing is missing. Comparing with ==0 or <1 and a leading ! turn a
// requirement into a ban, with a sentence of its own. Research 7 and mission 12 have no installed
// design, so their names fall back to the Unknown texts. In a group of alternatives one that holds
// is enough; if none does, the first is named, here level 6 and not the korrin.
TEST_F(RequirementsHelperTest, NamesTheFirstThingThatIsMissing) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"shiplevel>=5 && item:9x3 && korrin>=250 && research:7 && mission:12 && isvip", ""},
        {"secondssincelastpurchase>=3600 && secondssincelastpurchase<3601", ""},
        {"shiplevel>=5 && item:9x4", "You require at least 4 <color=yellow>Storm Lens</color>."},
        {"korrin>=300", "You require at least 300 <color=yellow>Korrin</color>."},
        // what forbids
        {"mission:1==0 && research:8==0 && shiplevel!=4 && mission:1<1 && !mission:1", ""},
        {"mission:12==0", "You must not have completed \"<color=yellow>Unknown Requirement</color>\"."},
        {"mission:12<1", "You must not have completed \"<color=yellow>Unknown Requirement</color>\"."},
        {"research:7==0", "You must not have researched \"<color=yellow>Unknown Research</color>\"."},
        {"isvip!=1", "You must not have a Membership Subscription."},
        {"!isvip", "You must not have a Membership Subscription."},
        {"shiplevel!=5", "You must not command a Level <color=yellow>5</color> ship."},
        // without words of its own
        {"shiplevel>=5 && task:1", "Special requirements not met to unlock this ship."},
        // alternatives
        {"korrin>=300 || isvip", ""},
        {"isvip && (shiplevel>=6 || korrin>=300)", "You must command a Level <color=yellow>6</color> or higher ship."},
    };
    for (const auto& [text, sentence] : cases) {
        const auto sets = OVRequirementSet::ParseRequirementSets(text);
        EXPECT_EQ(RequirementsHelper::GetUnsatisfiedRequirementsString(sets), sentence) << text;
    }
}

// A text that cannot be evaluated, such as "a == b == c", yields false here instead of an
// exception.
TEST_F(RequirementsHelperTest, EvaluatesByTheRecordsOfThePlayer) {
    const std::pair<const char*, bool> cases[] = {
        {"", true},
        {"secondssincelastpurchase > 3500", true},
        {"secondssincelastpurchase > 3700", false},
        {"item:9>0", true},
        {"item:9x4", false},
        {"isvip && shiplevel = 5 && mission:12 && !mission:1", true},
        {"shiplevel >= 6", false},
        {"a == b == c", false},
        {"system:5 >= 50", false},
    };
    for (const auto& [text, isMet] : cases)
        EXPECT_EQ(ExpressionHelper::TryEvaluateExpression(Player, text), isMet) << text;
    // Only the ship level is waived. The other conditions still decide, as the two results for
    // isvip show.
    EXPECT_TRUE(ExpressionHelper::EvaluateExpressionIgnoreShipLevel(Player, "shiplevel >= 6 && isvip"));
    EXPECT_FALSE(ExpressionHelper::EvaluateExpressionIgnoreShipLevel(Player, "shiplevel >= 6 && !isvip"));
}

TEST_F(RequirementsHelperTest, TestsEveryItemOfACost) {
    EXPECT_TRUE(ParseObjectExtension::CanUserAfford(ParseObject::Parse("korrin:250|item:9x3")));
    // The korrin would suffice, but 4 of item 9 are asked for and 3 are there.
    EXPECT_FALSE(ParseObjectExtension::CanUserAfford(ParseObject::Parse("korrin:50|item:9x4")));
    // Supplies are matched to the cost by position. In the first cost the item stands second and
    // gets 3, which is enough; alone it stands first and gets 2, which is not. Gas is not held
    // against its supply, or 500 against 2 would fail.
    const int supplies[] = {2, 3};
    EXPECT_TRUE(ParseObject::Parse("gas:500|item:9x3").CanConvert(supplies));
    EXPECT_FALSE(ParseObject::Parse("item:9x4|gas:500").CanConvert(supplies));
    EXPECT_FALSE(ParseObject::Parse("item:9x3").CanConvert(supplies));
}

}  // namespace SharedModel
