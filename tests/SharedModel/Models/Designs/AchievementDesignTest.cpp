/*
 * Checks when an achievement can be worked on, using a chain in which design 1 is the parent of 2
 * and 3. Availability depends on the signed-in player's achievement records, so the same designs
 * are asked again as the player appears, gains records and collects them. A separate test checks
 * which translated names a challenge takes from JSON.
 */
#include "SharedModel/Models/Designs/AchievementDesign.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Designs/ChallengeDesign.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(AchievementDesign, OpensWhenTheOneBeforeWasCollected) {
    InstallDesigns<AchievementDesign>(R"({"1":{"Id":1},"2":{"Id":2,"ParentAchievementDesignId":1,"Tags":"a,,b"},
                                          "3":{"Id":3,"ParentAchievementDesignId":1,"IsHidden":true}})");
    const AchievementDesign &first = *AchievementDesign::FindById(1), &second = *AchievementDesign::FindById(2);
    EXPECT_EQ(first.ChildAchievementDesign(), &second);
    // Empty parts between commas are kept, while a design without tags gives no list at all.
    EXPECT_EQ(second.TagsList(), (std::vector<std::string>{"a", "", "b"}));
    EXPECT_EQ(first.TagsList(), std::nullopt);
    EXPECT_TRUE(second.IsAvailable());  // nobody is signed in

    const TestPlayer player;
    // The player has no record of the parent yet, and that does not close the child.
    EXPECT_TRUE(second.IsAvailable());
    // Differs from design 2 in being hidden, with the same parent.
    EXPECT_FALSE(AchievementDesign::FindById(3)->IsAvailable());
    auto& achievements = player.PlayerShip->UserAchievements;
    for (int id : {1, 2}) {
        // Keys 11 and 12 differ from the design ids, so the lookup has to go by
        // AchievementDesignId.
        achievements[10 + id] = std::make_shared<Achievement>();
        achievements[10 + id]->AchievementDesignId = id;
    }
    EXPECT_EQ(first.CacheRelatedAchievement(), achievements[11]);
    EXPECT_TRUE(first.IsAvailable());
    EXPECT_FALSE(second.IsAvailable());
    achievements[11]->Collected = true;
    // Collecting closes the achievement itself and opens its child.
    EXPECT_FALSE(first.IsAvailable());
    EXPECT_TRUE(second.IsAvailable());
    achievements[12]->Collected = true;
    EXPECT_FALSE(second.IsAvailable());
}

TEST(ChallengeDesign, TakesOnlyTheChineseTranslation) {
    ChallengeDesign challenge;
    Core::ReadJson(R"({"NameFR":"Duel","NameZHHant":"決鬥"})", challenge);
    EXPECT_EQ(challenge.NameFR, "");
    EXPECT_EQ(challenge.NameZHHant, "決鬥");
}

}  // namespace SharedModel
