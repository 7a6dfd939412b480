#include "SharedModel/Models/Message.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Commerce.h"

namespace SharedModel {

TEST(Message, CarriesTheItemsOfBothArguments) {
    const struct {
        const char *ActivityArgument, *Argument;
        std::vector<int> Quantities;
    } cases[] = {
        {"", nullptr, {}},
        {"gas:5|item:9x2", "item:7x3", {5, 2, 3}},
        {"gas:5", "", {5}},
    };
    for (const auto& [activityArgument, argument, quantities] : cases) {
        Message message;
        message.ActivityArgument = activityArgument;
        message.Argument = argument;
        std::vector<int> found;
        for (const BaseParseObject& item : message.MessageItems()) found.push_back(item.Quantity);
        EXPECT_EQ(found, quantities) << activityArgument;
    }
}

TEST(Message, IsRememberedByWhatItReports) {
    Message first, second;
    first.Id = second.Id = 42;
    first.ActivityArgument = second.ActivityArgument = "gas:5";
    first.MessageValue = "a text";
    EXPECT_EQ(first.GetModelHash(), second.GetModelHash());
    second.ActivityType = ActivityType::RewardCollected;
    EXPECT_NE(first.GetModelHash(), second.GetModelHash());
}

TEST(History, ComparesTodayWithYesterday) {
    const Core::ManualClock clock(DateTime::Of(2026, 5, 2, 12));
    const auto point = [](DateTime date, int value) {
        auto history = std::make_shared<History>();
        history->Date = date, history->Value = value;
        return history;
    };
    const DateTime today = DateTime::Of(2026, 5, 2), yesterday = DateTime::Of(2026, 5, 1);
    EXPECT_TRUE(History::IsTodayPriceDown({point(today, 120), point(yesterday, 120)}));
    EXPECT_FALSE(History::IsTodayPriceDown({point(today, 120), point(yesterday, 100)}));
    EXPECT_FALSE(History::IsTodayPriceDown({point(today.AddSeconds(1), 1), point(yesterday, 100)}));
}

}  // namespace SharedModel
