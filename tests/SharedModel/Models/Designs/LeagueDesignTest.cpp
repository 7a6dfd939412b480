#include "SharedModel/Models/Designs/LeagueDesign.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/NewsDesign.h"

namespace SharedModel {

TEST(LeagueDesign, ReadsItsCostsAndPrizes) {
    LeagueDesign league;
    EXPECT_TRUE(league.MigrationTags.IsNull());
    EXPECT_EQ(league.JoinCostObject().Quantity(), 0);
    EXPECT_EQ(league.MatchCostObject().Quantity(), 0);

    const struct {
        Text Prizes;
        std::optional<size_t> Count;
    } cases[] = {{nullptr, std::nullopt}, {"", 1}, {"gas:5|xp:1,korrin:3", 2}};
    for (const auto& [prizes, count] : cases) {
        LeagueDesign other;
        other.Prizes = prizes;
        const std::vector<ParseObject>* const read = other.FinalPriceObjects();
        EXPECT_EQ(read ? std::optional(read->size()) : std::nullopt, count);
    }
    league.Prizes = "gas:5,nothing";
    EXPECT_THROW(league.FinalPriceObjects(), Core::FormatError);
}

TEST(NewsDesign, IsCurrentBetweenItsDates) {
    Core::ManualClock clock(DateTime::Of(2026, 1, 2));
    NewsDesign news;
    EXPECT_FALSE(news.IsCurrent());
    news.FromDate = DateTime::Of(2026, 1, 1);
    news.ExpiryDate = DateTime::Of(2026, 1, 3);
    EXPECT_TRUE(news.IsCurrent());
    clock.Now = news.FromDate;
    EXPECT_FALSE(news.IsCurrent());
    clock.Now = news.ExpiryDate;
    EXPECT_FALSE(news.IsCurrent());
}

}  // namespace SharedModel
