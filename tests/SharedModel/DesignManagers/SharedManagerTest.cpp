#include "SharedModel/DesignManagers/SharedManager.h"

#include <gtest/gtest.h>

#include "SharedModel/Constant.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

// Shows "secondsSymbol" as "s".
struct UnitSymbols : Texts {
    std::string Translate(std::string_view text) override { return std::string(text.substr(0, 1)); }
};

struct SharedManagerTest : testing::Test {
    ~SharedManagerTest() override { Services() = Before; }
    const ModelServices Before = Services();
};

TEST_F(SharedManagerTest, WritesDurations) {
    Services().Texts = std::make_shared<UnitSymbols>();
    constexpr int day = 86400, week = 7 * day;
    const struct {
        int Seconds;
        const char *Words, *Clock, *Single;
    } cases[] = {
        {-5, "0s", "00:00:00", "0s"},
        {61, "1m 1s", "00:01:01", "1m+"},
        {3599, "59m 59s", "00:59:59", "60m"},
        {3661, "1h 1m", "01:01:01", "1h+"},
        {5460, "1h 31m", "01:31:00", "2h"},
        {86399, "23h 59m", "23:59:59", "24h"},
        {90061, "1d 1h", "01:01:01:01", "1d+"},
        {week + day + 3661, "1w 1d", "01:01:01:01", "1w+"},
        {2 * week + 3 * day + 14706, "2w 3d", "02:04:05:06", "2w+"},
        {52 * week + 3 * day + 14706, "1y 3d", "01:03:04:05:06", "1y+"},
        {53 * week + day + 61, "1y 1w 1d", "01:01:00:01:01", "1y+"},
    };
    for (const auto& [seconds, words, clock, single] : cases) {
        EXPECT_EQ(SharedManager::ConvertTimeToString(seconds, TimeFormat::Suffix, true), words) << seconds;
        EXPECT_EQ(SharedManager::ConvertTimeToString(seconds, TimeFormat::NoSuffix, true), clock) << seconds;
        EXPECT_EQ(SharedManager::ConvertTimeToString(seconds, TimeFormat::Single, true), single) << seconds;
    }
    // Without seconds there is always a minute left.
    for (const auto& [seconds, words] : {std::pair{45, "1m"}, {61, "1m"}, {3600, "1h 1m"}, {week, "1w 1m"}})
        EXPECT_EQ(SharedManager::ConvertTimeToString(seconds, TimeFormat::Suffix, false), words) << seconds;
}

TEST_F(SharedManagerTest, WritesTheAgeOfMessages) {
    Services().Texts = std::make_shared<UnitSymbols>();
    const struct {
        int Seconds;
        const char *Age, *Capped;
    } cases[] = {{59, "<1m", "<1m"},    {60, "1m", "1m"},       {3600, "1h", "1h"},
                 {86459, "24h", "24h"}, {86460, "1d", "1d"},    {604859, "7d", "7d"},
                 {1209659, "2w", "2w"}, {1209660, "2w", ">2w"}, {31536060, "1y", ">2w"}};
    for (const auto& [seconds, age, capped] : cases) {
        EXPECT_EQ(SharedManager::ConvertTimeToChatDateString(seconds, false), age) << seconds;
        EXPECT_EQ(SharedManager::ConvertTimeToChatDateString(seconds, true), capped) << seconds;
    }
}

TEST_F(SharedManagerTest, PricesResourcesInKorrin) {
    for (const auto& [amount, price] : {std::pair{0, 1}, {-100, 1}, {99, 1}, {100, 2}, {300, 3}})
        EXPECT_EQ(SharedManager::GetKorrinRequiredToPurchaseResources(amount), price) << amount;
    struct Station : ClientData {
        bool StationLogin() override { return true; }
    };
    Services().Client = std::make_shared<Station>();
    EXPECT_EQ(SharedManager::GetKorrinRequiredToPurchaseResources(100), 16);
}

TEST_F(SharedManagerTest, ReadsRewardsWithoutEmptyOnes) {
    EXPECT_TRUE(SharedManager::ParseRewardStrings(nullptr).empty());
    EXPECT_TRUE(SharedManager::ParseRewardStrings(" ").empty());
    const std::vector<OVResourceGroup> rewards = SharedManager::ParseRewardStrings("gas:5|mineral:0|item:7x2");
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[0].quantity, 5);
    EXPECT_EQ(rewards[1].resourceId, 7);
}

// Answers the question about a conversion, and remembers what was missing.
struct Conversion : Alerts {
    void NotEnoughResources(const ParseObject&, const ParseObject& shortfall, const std::vector<int>&,
                            std::function<void(bool)> done) override {
        Missing = shortfall.ToParseString(false);
        done(Answer);
    }
    bool Answer = false;
    std::string Missing;
};

TEST_F(SharedManagerTest, LetsKorrinPayWhatAPurchaseMisses) {
    TestPlayer player;
    for (const auto& [design, quantity] :
         {std::pair{Constant::MINERAL_ITEM_DESIGN_ID, 200}, {Constant::KORRIN_ITEM_DESIGN_ID, 50}}) {
        const auto item = std::make_shared<Item>();
        item->ItemDesignId = design, item->Quantity = quantity;
        player.PlayerShip->Items->push_back(item);
    }
    const auto alert = std::make_shared<Conversion>();
    Services().Alerts = alert;
    const struct {
        const char* Cost;
        bool Convert;
        const char *Missing, *FinalCost;
        bool Success;
    } cases[] = {
        {"mineral:200|korrin:5", false, "", "mineral:200|korrin:5", true},
        {"mineral:500", true, "mineral:300", "mineral:200|korrin:3", true},
        {"gas:100|korrin:5", true, "gas:100", "korrin:7", true},
        {"mineral:500", false, "mineral:300", "mineral:500", false},
    };
    for (const auto& [cost, convert, missing, finalCost, success] : cases) {
        alert->Answer = convert, alert->Missing = "";
        int answers = 0;
        SharedManager::PrePurchaseWithResources(
            ParseObject::Parse(cost),
            [&](const PurchaseResult& result) {
                ++answers;
                EXPECT_EQ(result.IsSuccess, success) << cost;
                EXPECT_EQ(result.UseConversion, convert) << cost;
                EXPECT_EQ(result.FinalCost.ToParseString(false), finalCost);
            },
            false);
        EXPECT_EQ(answers, 1) << cost;
        EXPECT_EQ(alert->Missing, missing);
    }

    struct OnTheWayIn : Reservations {
        int GetReservedObjectValue(const IReserveObject&) override { return 300; }
    };
    Services().Reservations = std::make_shared<OnTheWayIn>();
    const auto isPaid = [](const PurchaseResult& result) { EXPECT_TRUE(result.IsSuccess); };
    SharedManager::PrePurchaseWithResources(ParseObject::Parse("mineral:500"), isPaid, false);
}

}  // namespace SharedModel
