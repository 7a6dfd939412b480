/*
 * Checks the settings where a value is worked out or held back: the bundle version read from text,
 * the sale bonus tied to the server's time, and the fields that JSON and copies leave out.
 */
#include "SharedModel/Models/Setting.h"

#include <gtest/gtest.h>

#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(Setting, ReadsTheBundleVersionAsANumber) {
    // The whole text has to be a number once the spaces around it are gone; "12a" gives 0, not 12.
    const std::pair<const char*, int> cases[] = {{"", 0}, {nullptr, 0}, {" 12 ", 12}, {"-3", -3}, {"12a", 0}};
    for (const auto& [text, version] : cases) {
        Setting setting;
        setting.AddressableBundleVersion = text;
        EXPECT_EQ(setting.CurrentAssetBundleVersion(), version);
    }
}

TEST(Setting, GivesTheSaleBonusWhileTheSaleRuns) {
    Core::ManualClock clock(DateTime::Of(2026, 1, 1));
    TestPlayer player;
    player.TimeDifference = 1;  // the server's time counts
    Setting setting;
    setting.SaleQuantity = 40;
    setting.SaleItemMask = 2;
    setting.SaleStartDate = DateTime::Of(2026, 1, 1);
    // A sale without an end date gives no bonus.
    EXPECT_EQ(setting.KorrinSaleBonus(1), 0);
    setting.SaleEndDate = DateTime::Of(2026, 1, 2);
    EXPECT_EQ(setting.KorrinSaleBonus(1), 40);
    // The mask 2 has bit 1 set. Bit numbers wrap at 32, so 33 meets the same bit, while 0 meets an
    // empty one.
    EXPECT_EQ(setting.KorrinSaleBonus(33), 40);
    EXPECT_EQ(setting.KorrinSaleBonus(0), 0);
    // The server is now exactly at the start, which does not yet belong to the sale; below it is
    // exactly at the end, which no longer does.
    clock.Now = clock.Now.AddSeconds(-1);
    EXPECT_EQ(setting.KorrinSaleBonus(1), 0);
    clock.Now = DateTime::Of(2026, 1, 1, 23, 59, 59);
    EXPECT_EQ(setting.KorrinSaleBonus(1), 0);
}

TEST(Setting, KeepsTheStoreAccountAndTheVersionTextsToItself) {
    Setting setting;
    Core::ReadJson(R"({"GooglePlayToken":"t","GooglePlayRefreshToken":"r","NewsZH":"n","MinimumVersion":"4","Id":6})",
                   setting);
    EXPECT_TRUE(setting.GooglePlayToken.IsNull());
    EXPECT_EQ(setting.NewsZH, "");
    // The token is set by hand, so that its absence from the JSON cannot come from its being
    // empty.
    setting.GooglePlayToken = "t";
    EXPECT_EQ(setting.ToJson().find("GooglePlay"), std::string::npos);

    Setting copy;
    int changes = 0;
    copy.ModelChanged.Add([&] { ++changes; });
    copy.CopyFrom(&setting);
    EXPECT_EQ(copy.Id, 6);
    EXPECT_TRUE(copy.MinimumVersion.IsNull());
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(copy.ModelVersion(), 1);
}

}  // namespace SharedModel
