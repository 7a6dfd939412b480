#include "Orvane2/Helpers/TaskHelpers.h"

#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Services/Galaxy.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Story.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using TenvoEngine::AlertController;

struct TaskHelpersTest : ApiTest {
    struct SampleStory : Story {
        int Opened = 0;
        void QueryMission(const SharedModel::MissionDesign& mission) override { Opened = mission.Id; }
    };
    struct SampleGalaxy : Galaxy {
        int Target = 0;
        void TravelToPlanet(int planetId) override { Target = planetId; }
    };
    TaskHelpersTest() { Others().Story = story, Others().Galaxy = galaxy; }
    ~TaskHelpersTest() override { Others() = {}; }

    // The title of the topmost alert, which is then answered.
    std::string Answer(std::string_view button) {
        if (!AlertController::IsAlertShown()) return "";
        Engine::Object& layer = client.World.FindFirst<TenvoEngine::AlertCanvas>()->Object();
        const std::string title(layer.Find("Title")->Get<Engine::Label>()->Text());
        layer.Find(button)->Get<Engine::Button>()->Click();
        return title;
    }
    std::shared_ptr<SampleStory> story = std::make_shared<SampleStory>();
    std::shared_ptr<SampleGalaxy> galaxy = std::make_shared<SampleGalaxy>();
    SharedModel::Ship& ship = *client.Data->Ship();
};

TEST_F(TaskHelpersTest, TheGuideLeadsToTheMissionOrToItsPlanet) {
    SharedModel::InstallDesigns<SharedModel::MissionDesign>(
        R"({"7":{"Id":7,"AvailableTo":"2999-01-01T00:00:00Z","PlanetId":4},"8":{"Id":8,"AvailableTo":"2999-01-01T00:00:00Z","PlanetId":5},"9":{"Id":9}})");
    SharedModel::InstallDesigns<SharedModel::Planet>(R"({"4":{"Id":4},"5":{"Id":5,"PlanetName":"Low Tide"}})");
    SharedModel::InstallDesigns<SharedModel::TaskDesign>(R"({
        "1":{"Id":1,"Name":"Here","ObjectiveType":"CompleteMission","ObjectiveArgument":"8, 7","GuideMissionDesignId":9},
        "2":{"Id":2,"Name":"There","ObjectiveType":"CompleteMission","ObjectiveArgument":"8","GuideMissionDesignId":9},
        "3":{"Id":3,"Name":"Nowhere","ObjectiveType":"CompleteMission","ObjectiveArgument":"77","GuideMissionDesignId":9},
        "4":{"Id":4,"Name":"Alone"}})");
    ship.CurrentPlanetId = 4;
    int begun = 0;
    const auto guide = [&](int task) {
        story->Opened = 0;
        TaskGuideCollectHelper::TaskGuide(task, [&] { ++begun; });
        return story->Opened;
    };
    EXPECT_EQ(guide(1), 9);
    EXPECT_EQ(guide(2), 0);
    EXPECT_EQ(Answer("Option"), "This is done on Low Tide");
    EXPECT_EQ(galaxy->Target, 5);
    EXPECT_EQ(guide(3), 0);
    EXPECT_EQ(Answer("Dismiss"), "Nowhere");
    EXPECT_EQ(guide(4), 0);
    EXPECT_EQ(Answer("Dismiss"), "Alone");
    EXPECT_EQ(begun, 4);
}

TEST_F(TaskHelpersTest, ARewardThatDoesNotFitIsClaimedWhenThePlayerSaysSo) {
    SharedModel::InstallDesigns<SharedModel::ShipDesign>(R"({"1":{"Id":1,"GasCapacity":50}})");
    SharedModel::InstallDesigns<SharedModel::ItemDesign>(R"({"2":{"Id":2,"ItemType":"Gas","ItemSpace":1}})");
    SharedModel::InstallDesigns<SharedModel::AchievementDesign>(
        R"({"1":{"Id":1,"RewardString":"gas:100","Tags":"guide","OrderIndex":2},
            "2":{"Id":2,"RewardString":"","Tags":"guide","OrderIndex":1},"3":{"Id":3}})");
    for (const int id : {1, 2, 3}) {
        const auto achievement = std::make_shared<SharedModel::Achievement>();
        achievement->AchievementDesignId = achievement->Id = id;
        ship.UserAchievements.Set(id, achievement);
    }
    const auto tasks = AchievementHelper::GetAchievementTasks();
    ASSERT_EQ(tasks.size(), 2u);
    EXPECT_EQ(tasks[0]->Id, 2);

    struct Listener : Guide {
        void PlayerActionIn(std::initializer_list<Action> actions) override {
            HasHeard |= *actions.begin() == Action::CollectAchievement;
        }
        bool HasHeard = false;
    };
    const auto guide = std::make_shared<Listener>();
    Others().Guide = guide;
    server.Answer({R"({"IsSuccess":true})"});
    const auto finish = [&](const Engine::Operation<bool>& claim) {
        client.World.StepUntil([&] { return claim.IsComplete(); });
        return claim.await_resume();
    };
    const auto refused = AchievementHelper::AchievementClaim(1);
    EXPECT_FALSE(refused.IsComplete());
    EXPECT_EQ(Answer("Dismiss"), "Take it anyway?");
    EXPECT_FALSE(finish(refused));
    EXPECT_TRUE(server.Asked().empty());
    EXPECT_FALSE(guide->HasHeard);
    EXPECT_TRUE(finish(AchievementHelper::AchievementClaim(2)));
    EXPECT_TRUE(guide->HasHeard);
    EXPECT_EQ(Answer("Dismiss"), "");
}

TEST_F(TaskHelpersTest, ACollectedTaskLeavesTheList) {
    ship.UserTasks.Set(3, std::make_shared<SharedModel::ORVTask>());
    server.Answer({R"({"IsSuccess":true,"DeletedTaskId":3})"});
    const auto collected = TaskGuideCollectHelper::TaskCollect(3);
    client.World.StepUntil([&] { return collected.IsComplete(); });
    EXPECT_TRUE(ship.UserTasks.empty());
}

TEST_F(TaskHelpersTest, TheLastErrandEndsWithAFarewell) {
    struct OldTern : Guide {
        void StartGuide(const SharedModel::MissionDesign& mission) override { Told = mission.Id; }
        int Told = 0;
    };
    SharedModel::InstallDesigns<SharedModel::MissionDesign>(R"({"8":{"Id":8},"9":{"Id":9}})");
    SharedModel::InstallDesigns<SharedModel::TaskDesign>(R"({
        "1":{"Id":1,"TaskCategory":"Tutorial","GuideMissionDesignId":8},
        "2":{"Id":2,"TaskCategory":"Tutorial","GuideMissionDesignId":9,"PreviousTaskId":1},
        "3":{"Id":3,"TaskCategory":"Daily","GuideMissionDesignId":8}})");
    for (const auto& [errand, told] : {std::pair(1, 0), {2, 9}, {3, 0}}) {
        const auto guide = std::make_shared<OldTern>();
        Others().Guide = guide;
        const auto task = std::make_shared<SharedModel::ORVTask>();
        task->Id = task->TaskDesignId = errand;
        ship.UserTasks.Set(errand, task);
        server.Answer({R"({"IsSuccess":true})"});
        const auto collected = TaskGuideCollectHelper::TaskCollect(errand);
        client.World.StepUntil([&] { return collected.IsComplete(); });
        EXPECT_EQ(guide->Told, told) << errand;
    }
}

TEST_F(TaskHelpersTest, WhatBeginsAnewSaysWhenItEnds) {
    using enum SharedModel::TaskStatus;
    SharedModel::InstallDesigns<SharedModel::TaskDesign>(R"({
        "1":{"Id":1,"TaskCategory":"Daily","AvailableTo":"2100-01-01T00:00:00Z"},
        "2":{"Id":2,"TaskCategory":"BattlePassSeason","AvailableTo":"2100-01-01T00:00:00Z"},
        "3":{"Id":3,"TaskCategory":"Global","AvailableTo":"2100-01-01T00:00:00Z"}})");
    for (const auto& [designId, status, ends] :
         {std::tuple(1, OnGoing, true), {1, Finished, false}, {2, OnGoing, true}, {3, OnGoing, false}}) {
        SharedModel::ORVTask task;
        task.TaskDesignId = designId;
        task.TaskStatus = status;
        EXPECT_EQ(TaskGuideCollectHelper::EndOf(task).has_value(), ends) << designId;
    }
}

}  // namespace Orvane2
