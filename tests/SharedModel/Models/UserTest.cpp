#include <gtest/gtest.h>

#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/VipDesign.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

static const DateTime Noon = DateTime::Of(2026, 5, 1, 12);

TEST(User, NameWithoutItsSequence) {
    const struct {
        const char* Name;
        std::optional<int> Sequence;
        const char* NameOnly;
    } cases[] = {
        {"Pilot#12", 12, "Pilot"},    {"A#1#1", 1, "A#1"},  {"Pilot", 3, "Pilot"},
        {"Pilot#12", {}, "Pilot#12"}, {"", 3, "(Unknown)"}, {nullptr, {}, "(Unknown)"},
    };
    for (const auto& [name, sequence, nameOnly] : cases) {
        ORVUser user;
        user.UserName = name;
        user.UserNameSequence = sequence;
        EXPECT_EQ(user.UserNameOnly(), nameOnly);
    }
}

TEST(User, IsLookedForAsAnOpponentWhileActive) {
    const Core::ManualClock clock(Noon);
    const struct {
        UserType Type;
        double DaysSilent;
        MatchingStatus Status;
    } cases[] = {
        {UserType::Verified, 0, MatchingStatus::Active},    {UserType::Verified, 30, MatchingStatus::Active},
        {UserType::Verified, 31, MatchingStatus::Inactive}, {UserType::Banned, 0, MatchingStatus::Excluded},
        {UserType::Mission, 31, MatchingStatus::Excluded},  {UserType::UserTypeAlliance, 0, MatchingStatus::Excluded},
    };
    for (const auto& [type, daysSilent, status] : cases) {
        ORVUser user;
        user.UserType = type;
        user.LastHeartBeatDate = Noon.AddDays(-daysSilent);
        EXPECT_EQ(user.MatchingStatus(), status) << Core::EnumName(type) << " " << daysSilent;
    }
}

TEST(User, CountsWholeHoursAndVipTime) {
    const Core::ManualClock clock(Noon);
    ORVUser user;
    user.CreationDate = Noon.AddMinutes(-179);
    user.VipExpiryDate = Noon.AddSeconds(1);
    EXPECT_EQ(user.CreateHours(), 2);
    EXPECT_LT(user.LastPurchaseHours(), -69'000'000);
    EXPECT_TRUE(user.IsVip());
    TestPlayer player;
    player.TimeDifference = 1;  // the device is late
    EXPECT_FALSE(user.IsVip());
}

TEST(User, KeepsActivatedPromotionsInStepWithTheirText) {
    InstallDesigns<PromotionDesign>(R"({"12":{"Id":12,"PackId":"sale2"},"7":{"Id":7,"PackId":""}})");
    ORVUser user;
    user.ActivatedPromotions = " 12x3,,5x2x1,7,";
    EXPECT_EQ(user.ActivatedPromotionDataToCsv(), "12x3,7x1");
    EXPECT_EQ(user.ActivativePromotions(), (std::vector{12, 7}));
    EXPECT_EQ(user.IapPurchaseCount(), 3);
    EXPECT_EQ(user.AvgPromotionPackPrice(), PromotionDesign::GetProductPriceInCent("sale2"));

    user.UnlockPromotionDesignId(7);
    user.UnlockPromotionDesignId(9);
    EXPECT_EQ(user.ActivatedPromotionDataToCsv(), "12x3,7x2,9x1");
    EXPECT_EQ(user.ActivatedPromotions, " 12x3,,5x2x1,7,");
    user.ActivatedPromotions = "4";
    EXPECT_EQ(user.ActivatedPromotionDataToCsv(), "4x1");
}

TEST(User, GetsABonusOnPurchases) {
    InstallDesigns<VipDesign>(
        R"({"1":{"Id":1,"MinPurchasePoints":100,"BonusKorrinPercentage":10,"BonusXpPercentage":50}})");
    ORVUser user;
    ParseObject bonus;
    const ParseObject bought = ParseObject::Parse("korrin:200|xp:10|dove:4|gas:30");
    EXPECT_FALSE(user.TryBonusIapReward(nullptr, bought, bonus));
    user.PurchaseRewardPoints = 100;
    EXPECT_TRUE(user.TryBonusIapReward(nullptr, bought, bonus));
    EXPECT_EQ(bonus.ToParseString(true), "xp:5|korrin:20");

    PromotionDesign promotion;
    EXPECT_THROW(user.TryBonusIapReward(&promotion, bought, bonus), Core::ArgumentError);
    promotion.PromotionType = PromotionType::PromotionBonus;
    promotion.PercentageBonus = 50;
    promotion.RewardString = "dove:1";
    EXPECT_TRUE(user.TryBonusIapReward(&promotion, bought, bonus));
    EXPECT_EQ(bonus.ToParseString(true), "xp:5|korrin:100|gas:15|dove:1");
}

TEST(User, RemembersFinishedMissionsAndUnlocks) {
    ORVUser user;
    EXPECT_TRUE(user.TryMarkMissionAsFinished(12));
    EXPECT_TRUE(user.TryMarkMissionAsFinished(34));
    EXPECT_FALSE(user.TryMarkMissionAsFinished(34));
    EXPECT_EQ(user.CompletedMissionDesigns, "12,34");
    EXPECT_FALSE(user.IsMissionFinished(3));
    EXPECT_EQ(user.CompletedMissionDesignIds(), (std::vector{12, 34}));

    user.UnlockedShipDesignIds = " 4,, 7 ,";
    EXPECT_EQ(user.UnlockedShipDesignIdsList(), (std::vector{4, 7}));
    EXPECT_TRUE(user.HasUnlockedShipDesign(0));
}

TEST(User, SetsTutorialBitsTogetherOrNotAtAll) {
    ORVUser user;
    EXPECT_TRUE(user.SetTutorialStatus(1));
    EXPECT_FALSE(user.SetTutorialStatus(3));
    EXPECT_FALSE(user.RemoveTutorialStatus(6));
    EXPECT_EQ(user.TutorialStatus, 1);
    EXPECT_TRUE(user.RemoveTutorialStatus(3));
    EXPECT_EQ(user.TutorialStatus, 0);
}

// Whoever adds a member that others may see adds it here.
TEST(User, ShowsOthersOnlyItsPublicMembers) {
    static const std::set<std::string_view> shown = {"Id",
                                                     "UserName",
                                                     "TwitterUsername",
                                                     "CreationDate",
                                                     "LastLoginDate",
                                                     "UserType",
                                                     "ProfileImageUrl",
                                                     "Trophy",
                                                     "LastHeartBeatDate",
                                                     "LanguageKey",
                                                     "TipStatus",
                                                     "AllianceId",
                                                     "AllianceMembership",
                                                     "CrewReceived",
                                                     "CrewDonated",
                                                     "LastRewardActionDate",
                                                     "UnlockedCharacterDesignIds",
                                                     "UnlockedShipDesignIds",
                                                     "Status",
                                                     "LastCatalogPurchaseDate",
                                                     "ChallengeLosses",
                                                     "ChallengeWins",
                                                     "LastVipClaimDate",
                                                     "BoostEndDate",
                                                     "UpdateDate",
                                                     "CaptainCharacterDesignId",
                                                     "CurrentShipDesignId",
                                                     "PVPAttackWins",
                                                     "PVPAttackLosses",
                                                     "PVPAttackDraws",
                                                     "PVPDefenceWins",
                                                     "PVPDefenceLosses",
                                                     "PVPDefenceDraws",
                                                     "DailyPVPAttacks"};
    const Core::ManualClock clock(Noon);
    ORVUser user;
    for (const Core::Member& member : ORVUser::Type().Members()) {
        void* value = member.In(&user);
        if (member.Type->Kind == Core::ValueKind::Text) *static_cast<Text*>(value) = "secret";
        if (member.Type->Kind == Core::ValueKind::Int32 && !member.Type->Element) *static_cast<int*>(value) = 77;
    }
    const std::shared_ptr<ORVUser> copy = user.HideSensitiveInfo();
    for (const Core::Member& member : ORVUser::Type().Members()) {
        const void* value = member.In(copy.get());
        const bool isText = member.Type->Kind == Core::ValueKind::Text;
        const bool isNumber = member.Type->Kind == Core::ValueKind::Int32 && !member.Type->Element;
        if (isText) EXPECT_EQ(*static_cast<const Text*>(value) == "secret", shown.contains(member.Name)) << member.Name;
        if (isNumber) EXPECT_EQ(*static_cast<const int*>(value) == 77, shown.contains(member.Name)) << member.Name;
    }
}

TEST(User, AnswersWithoutTheRecordOfItsFleet) {
    ORVUser user;
    user.AllianceId = 5;
    EXPECT_EQ(user.GetAllianceName(), "");
    EXPECT_EQ(user.GetAllianceSpriteId(), 0);
    user.Alliance = std::make_shared<Alliance>();
    user.Alliance->AllianceName = "Wanderers";
    EXPECT_EQ(user.GetAllianceName(), "Wanderers");
}

}  // namespace SharedModel
