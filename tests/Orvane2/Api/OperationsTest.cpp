#include "Orvane2/Api/BattleOperations.h"

#include <gmock/gmock.h>

#include "Orvane2/Api/AccountOperations.h"
#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Api/CrewOperations.h"
#include "Orvane2/Api/FileStore.h"
#include "Orvane2/Api/LeaderboardOperations.h"
#include "Orvane2/Api/MarketOperations.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Api/TrainingOperations.h"
#include "Orvane2/Services/Analytics.h"
#include "Orvane2/Services/Story.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/BrotliHelper.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {
namespace {

using testing::ElementsAre, testing::HasSubstr;

struct OperationsTest : ApiTest, Analytics, Story {
    OperationsTest() {
        TenvoEngine::SaveManager::Open(testing::TempDir());  // where the device's key and the ends of battles lie
        Others().Analytics = {std::shared_ptr<void>(), this};
        Others().Story = {std::shared_ptr<void>(), this};
    }
    ~OperationsTest() override { Others() = before; }

    void SetUserProperty(std::string_view name, std::string_view value) override {
        if (name == "gas") gas = value;
    }
    void LogEvent(std::string_view event, const std::vector<EventParameter>&) override {
        events.push_back(std::string(event) + " " + gas);
    }
    void StoreStoryNodeFromFinaliseBattle(int,
                                          const std::vector<std::shared_ptr<SharedModel::StoryNode>>& nodes) override {
        for (const auto& node : nodes) story.push_back(node->NodeId.Value());
    }

    std::string Asked() { return server.Asked().back(); }

    const Outside before = Others();
    std::vector<std::string> events, story;
    std::string gas;
};

TEST_F(OperationsTest, TheServersResultOfABattleIsTheOneThatCounts) {
    SharedModel::ORVUser& user = *client.Data->User();
    SharedModel::Ship& ship = *client.Data->Ship();
    const int64_t version = ship.ModelVersion();
    server.Answer(
        {R"({"UpdatedTrophy":1200,"UpdateShipHp":7.5,"ShipUpdateDate":"2024-01-02T03:04:05Z","AfterRank":5,)"
         R"("PvPStats":{"PVPAttackWins":3,"PVPDefenceDraws":1},"StoryNodes":[{"NodeId":"won"}],"ImpactedUserData":)"
         R"({"UpdatedUserTasks":{"1":{"Id":1,"TaskDesignId":2762,"TaskStatus":2}}}})"});
    const auto first = Wait(FinaliseBattle(9, {{31, {}}}));
    EXPECT_THAT(Asked(), HasSubstr(R"("BattleId":9,"ManualCommands":{"31":[]})"));
    ASSERT_TRUE(first.IsSuccess);
    EXPECT_EQ(first.Response->AfterRank, 5);
    EXPECT_EQ(user.Trophy, 1200);
    EXPECT_EQ(user.PVPAttackWins, 3);
    EXPECT_EQ(user.PVPDefenceDraws, 1);
    EXPECT_EQ(ship.Hp, 7.5);
    EXPECT_EQ(ship.UpdateDate, Core::DateTime::Of(2024, 1, 2, 3, 4, 5));
    EXPECT_GT(ship.ModelVersion(), version);
    EXPECT_THAT(story, ElementsAre("won"));

    server.Answer({R"({"UpdatedTrophy":1210,"UpdateShipHp":7})"});
    Wait(FinaliseBattle(10, {}));
    EXPECT_EQ(user.Trophy, 1210);
    EXPECT_EQ(user.PVPAttackWins, 3);

    server.Answer({R"({"ErrorCode":200,"ErrorMessage":"That is no battle of yours"})"});
    const auto refused = Wait(FinaliseBattle(11, {}));
    EXPECT_FALSE(refused.IsSuccess);
    EXPECT_EQ(refused.Message, "That is no battle of yours");
    EXPECT_EQ(user.Trophy, 1210);
    EXPECT_THAT(events, ElementsAre("tutorial_pvp 0", "pvp 0"));
}

TEST_F(OperationsTest, AnEventTellsWhatAPurchaseCost) {
    SharedModel::InstallDesigns<SharedModel::ItemDesign>(R"({"2":{"Id":2,"ItemType":"Gas"}})");
    client.Merge(R"({"ImpactedUserData":{"UpdatedItems":{"5":{"Id":5,"ItemDesignId":2,"Quantity":100}}}})");
    server.Answer({R"({"ErrorCode":200,"ErrorMessage":"Sold"})"});
    Wait(BuyItem(4));
    EXPECT_THAT(events, ElementsAre());
    server.Answer({R"({"ImpactedUserData":{"UpdatedItems":{"5":{"Id":5,"ItemDesignId":2,"Quantity":60}}}})"});
    Wait(BuyItem(4));
    EXPECT_THAT(events, ElementsAre("buy_ravu -40"));
}

TEST_F(OperationsTest, AHullIsReportedWhenItIsReady) {
    client.Data->Ship()->UpgradeShipDesignId = 2;
    EXPECT_TRUE(Wait(RefreshShipUpgrade()).IsSuccess);
    EXPECT_THAT(events, ElementsAre()) << "the server needs a moment more";
    client.Data->Ship()->UpgradeShipDesignId = {};
    Wait(RefreshShipUpgrade());
    EXPECT_THAT(events, ElementsAre("ship_upgrade_complete 0"));
}

TEST_F(OperationsTest, ABoughtRoomTakesThePlaceOfItsStandIn) {
    SharedModel::InstallDesigns<SharedModel::RoomDesign>(R"({"6":{"Id":6,"RootRoomDesignId":6}})");
    SharedModel::Ship& ship = *client.Data->Ship();
    SharedModel::PlaceRoom(ship, -1, 6, 2, 4);
    server.Answer({R"({"ErrorCode":100,"ErrorMessage":"No"})"});
    EXPECT_FALSE(Wait(BuyRoom(-1, 6, 4, 2, {})).IsSuccess);
    EXPECT_FALSE(ship.GetRoom(-1));

    SharedModel::PlaceRoom(ship, -1, 6, 2, 4);
    server.Answer({R"({"Room":{"Id":77},"ImpactedUserData":{"UpdatedRooms":{"77":{"Id":77,"RoomDesignId":6}}}})"});
    EXPECT_TRUE(Wait(BuyRoom(-1, 6, 4, 2, {})).IsSuccess);
    EXPECT_TRUE(ship.GetRoom(77));
    EXPECT_FALSE(ship.GetRoom(-1));
    EXPECT_FALSE(ship.FindRoomLayout(-1));
    EXPECT_THAT(events, ElementsAre("build_room 0", "tutorial_build_mining_laser 0"));
}

TEST_F(OperationsTest, AMovedCrewMemberStaysTheSameRecord) {
    client.Merge(R"({"ImpactedUserData":{"UpdatedCharacters":{"3":{"Id":3},"4":{"Id":4}}}})");
    const SharedModel::Ship& ship = *client.Data->Ship();
    const SharedModel::Character* const moved = ship.GetCharacter(3);
    server.Answer({R"({"Character":{"Id":3,"Level":9},"ImpactedUserData":)"
                   R"({"UpdatedUserTasks":{"1":{"Id":1,"TaskDesignId":2761,"TaskStatus":2}}}})"});
    Wait(MoveCharacter(5, -1, 3));
    EXPECT_EQ(ship.Characters->back().get(), moved);
    EXPECT_EQ(moved->Level, 9);
    Wait(MoveCharacter(-1, 5, 3));
    EXPECT_EQ(ship.Characters->size(), 2u);
    EXPECT_THAT(events, ElementsAre("tutorial_assign_crew_to_room 0"));
}

TEST_F(OperationsTest, OnlyThePlayersOwnFleetIsKept) {
    SharedModel::ORVUser& user = *client.Data->User();
    server.Answer({R"({"Alliance":{"Id":7,"AllianceName":"Lanterns"}})"});
    Wait(JoinAlliance(7));
    EXPECT_EQ(user.AllianceId, 7);
    ASSERT_TRUE(user.Alliance);
    EXPECT_EQ(user.Alliance->AllianceName, "Lanterns");

    server.Answer({R"({"ErrorCode":100,"ErrorMessage":"There is no such fleet."})"});
    Wait(GetAlliance(8));
    EXPECT_TRUE(user.Alliance);
    Wait(GetAlliance(7));
    EXPECT_FALSE(user.Alliance);
}

TEST_F(OperationsTest, FilesLieInTheFolderOfTheirEnvironment) {
    const std::string folder = server.Url() + "/Dev";
    EXPECT_EQ(UserProfileFullImageUrl("a b.png"), folder + "/Profiles/a%20b.png");
    for (const char* way : {"../secret", "a/b", "..", "a\\b"}) EXPECT_EQ(UserProfileFullImageUrl(way), "") << way;

    const auto download = [&](const std::string& file) {
        server.Answer({file});
        const auto battle = std::make_shared<SharedModel::Battle>();
        battle->Id = 9;
        const auto details = DownloadBattleDetail(battle);
        EXPECT_TRUE(client.World.StepUntil([&] { return details.IsComplete(); }));
        return details.await_resume().size();
    };
    EXPECT_EQ(download(SharedModel::BrotliHelper::CompressToBase64String("[{},{}]")), 2u);
    EXPECT_THAT(Asked(), testing::StartsWith("GET/Dev/tblBattles/tblBattles-9.json"));
    EXPECT_EQ(download("[{},{}]"), 0u);
    EXPECT_EQ(download("404"), 0u);

    std::string told;
    const Core::Subscription errors(TenvoEngine::AlertController::ErrorShown,
                                    [&](std::string_view text) { told = text; });
    Configuration::SetCommandLineUrl("http://127.0.0.1:1");
    const auto lost = DownloadBattleDetail(std::make_shared<SharedModel::Battle>());
    EXPECT_TRUE(client.World.StepUntil([&] { return lost.IsGivenUp(); }));
    EXPECT_EQ(told, "Connection refused");
}

// ---- Accounts ----

TEST_F(OperationsTest, ASwitchOfAccountsSpeaksWithTheNewTokenAtOnce) {
    server.Answer({R"({"ErrorCode":100,"ErrorMessage":"No"})"});
    Wait(LoginUserJwt("other"));
    EXPECT_THAT(Asked(), testing::AllOf(HasSubstr(R"("SelectedJwt":"other")"), testing::EndsWith("Bearer other")));
    EXPECT_EQ(client.Data->JWT, "a/b");  // which was in vain

    server.Answer({R"({"Jwt":"third"})"});
    EXPECT_EQ(Wait(CreateAndLoginAccount("first")).Response->Jwt, "third");
    EXPECT_THAT(Asked(), testing::EndsWith("Bearer first"));
    EXPECT_EQ(client.Data->JWT, "a/b");  // the switch to the new one may fail
}

TEST_F(OperationsTest, APasswordLeavesTheClientAsItsDigest) {
    Wait(RegisterTenvoIdAccount("a@b.c", "käse"));
    EXPECT_THAT(Asked(), HasSubstr(R"("Md5Password":"479ce55152efba4b251e970f79a49312")"));
    EXPECT_FALSE(Wait(RegisterTenvoIdAccount("a@b.c", "")).IsSuccess);
    EXPECT_EQ(server.Asked().size(), 1u);
}

TEST(EmailTest, HasADomainWithADot) {
    for (const char* right : {"a@b.c", "first.last@sub.domain.org", "a@b.c.", "ü@münchen.de"})
        EXPECT_TRUE(IsValidEmail(right)) << right;
    for (const char* wrong : {"", " ", "a", "@b.c", "a@b", "a@b.", "a@.c", "a@b..c", "a@b@c.d", "a b@c.d", "a@b.c "})
        EXPECT_FALSE(IsValidEmail(wrong)) << wrong;
}

TEST_F(OperationsTest, RanksAreAskedForFromTheLowerOne) {
    Wait(ListUsersByRanking(SharedModel::LeaderBoardType::GlobalMonthly, 51, 1, 7));
    EXPECT_THAT(Asked(), HasSubstr("LeaderBoardType=2&LeaderboardArgument=7&Start=1&Count=50"));
}

TEST_F(OperationsTest, ATrainingBeginsByTheServersClock) {
    const Core::ManualClock clock(Core::DateTime::Of(2024, 1, 2, 3));
    client.Data->TimeDiffInSeconds = 3600;
    Wait(AddTraining(4, 8));
    EXPECT_THAT(Asked(), HasSubstr(R"("TrainingDesignId":8,"CharacterIdToTrain":4,)"
                                   R"("TrainingStartDate":"2024-01-02T04:00:00Z")"));
}

}  // namespace
}  // namespace Orvane2
