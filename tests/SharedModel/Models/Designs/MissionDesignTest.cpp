#include "SharedModel/Models/Designs/MissionDesign.h"

#include <gtest/gtest.h>

#include "Core/Log.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/MissionTree.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/Models/UserMission.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

// A story with a node for each way of going on. Types: 1 automatic, 2 option, 3 tutorial, 4 battle, 10 after a defeat,
// 14 choice of the crew.
constexpr const char* Story = R"({
    "start":    {"NodeId":"start","StoryNodeType":1,"NodeLinkages":[
                    {"NextNodeId":"never","ConditionString":"rnd > 1000"},{"NextNodeId":"single","ConditionString":"rnd < 1000"}]},
    "never":    {"NodeId":"never"},
    "single":   {"NodeId":"single","StoryNodeType":2,"NodeLinkages":[{"NextNodeId":"lesson"},{"NextNodeId":"lesson"}]},
    "lesson":   {"NodeId":"lesson","StoryNodeType":3,"NodeLinkages":[{"NextNodeId":"choice"}]},
    "choice":   {"NodeId":"choice","Title":"Ask","StoryNodeType":2,"NodeLinkages":[
                    {"NextNodeId":"gift","OptionTitle":"Take"},
                    {"NextNodeId":"fight","OptionTitle":"Hit","VisibleString":"1 > 2"},
                    {"NextNodeId":"paid","OptionTitle":"Pay","CostString":"item:3x9"},
                    {"NextNodeId":"broken","CostString":"item:3x5","RewardString":"nonsense"},
                    {"NextNodeId":"nowhere","CostString":"item:3x5"}]},
    "gift":     {"NodeId":"gift","StoryNodeType":2,"NodeLinkages":[{"NextNodeId":"fight","RewardString":"item:2x5"}]},
    "fight":    {"NodeId":"fight","StoryNodeType":4,"WinNodeId":"start","LoseNodeId":"lost"},
    "lost":     {"NodeId":"lost","StoryNodeType":10},
    "paid":     {"NodeId":"paid"},
    "broken":   {"NodeId":"broken"},
    "lessons":  {"NodeId":"lessons","StoryNodeType":3,"NodeLinkages":[{"NextNodeId":"gift"},{"NextNodeId":"lost"}]},
    "circle":   {"NodeId":"circle","StoryNodeType":3,"NodeLinkages":[{"NextNodeId":"circle2"}]},
    "circle2":  {"NodeId":"circle2","StoryNodeType":3,"NodeLinkages":[{"NextNodeId":"circle"}]},
    "crew":     {"NodeId":"crew","StoryNodeType":14,"NodeLinkages":[{"NextNodeId":"paid"}]}})";

struct MissionStory : testing::Test {
    MissionStory() {
        Mission.MissionEventsJson = Story;
        _sink = Core::SetLogSink([this](Core::LogLevel, std::string_view) { ++ServerCalls; });
        AddItem(*Player.PlayerShip, 1, 3, 5);
    }
    ~MissionStory() override { Core::SetLogSink(_sink); }

    static std::string Names(const std::optional<MissionDesign::Nodes>& nodes) {
        if (!nodes) return "none";
        std::string names;
        for (const StoryNode* node : *nodes) names += node->NodeId.Value() + " ";
        return names;
    }
    std::string Next(const Text& node, const Text& choice = nullptr) {
        return Names(Mission.NextNode(*Player.PlayerShip, nullptr, node, choice, Error));
    }

    MissionDesign Mission;
    TestPlayer Player;
    Text Error;
    int ServerCalls = 0;  // payments and rewards, which a client leaves to the server

private:
    Core::LogSink _sink;
};

TEST_F(MissionStory, RunsToTheNextChoice) {
    const struct {
        Text Node, Choice;
        std::string_view Passed;
        Text Error;
    } cases[] = {
        {"start", nullptr, "single lesson choice ", nullptr},
        {"choice", nullptr, "", nullptr},
        {"choice", "gift", "gift ", nullptr},
        {"choice", "fight", "", "VisibleString check failed for currentNode Ask, linkage with Hit."},
        {"choice", "paid", "", "CostString check failed for currentNode Ask, linkage with Pay."},
        {"choice", "start", "", "No choices under this node"},
        {"choice", "nowhere", "", "No choices under this node"},
        {"gift", nullptr, "", nullptr},
        {"gift", "fight", "fight ", nullptr},
        {"fight", "lost", "", nullptr},
        {"lessons", nullptr, "", "No choices under this node"},
        {"lessons", "lost", "lost ", nullptr},
        {"circle", nullptr, "circle2 circle ", nullptr},
        {"crew", nullptr, "", nullptr},
        {"crew", "any", "paid ", nullptr},
        {"unknown", nullptr, "none", "Current node not found"},
    };
    for (const auto& [node, choice, passed, error] : cases) {
        EXPECT_EQ(Next(node, choice), passed) << node.Value() << " " << choice.Value();
        EXPECT_EQ(Error, error) << node.Value() << " " << choice.Value();
    }
}

TEST_F(MissionStory, AnOptionCostsNothingWhenItsRewardCannotBeRead) {
    EXPECT_THROW(Next("choice", "broken"), Core::FormatError);
    EXPECT_EQ(Next("choice", "nowhere"), "");
    EXPECT_EQ(ServerCalls, 0);
    EXPECT_EQ(Next("gift", "fight"), "fight ");
    EXPECT_EQ(ServerCalls, 1);
}

TEST_F(MissionStory, EveryNodeThatCanBeReachedOnce) {
    EXPECT_EQ(Names(Mission.AllLinkedNodes(*Mission.GetNode("gift"))),
              "fight start never single lesson choice gift paid broken lost ");
}

TEST_F(MissionStory, ADungeonIsWalkedStepByStep) {
    const DesignMap<MissionDesign> designs = MakeDesigns<MissionDesign>();
    designs->Add(7, std::make_shared<MissionDesign>());
    MissionDesign& dungeon = *designs->At(7);
    dungeon.MissionEventsJson = R"({
        "in":   {"NodeId":"in","StoryNodeType":5,"NodeLinkages":[{"NextNodeId":"hall","RewardString":"item:2x5"}]},
        "hall": {"NodeId":"hall","NodeLinkages":[{"NextNodeId":"left"},{"NextNodeId":"right"}]},
        "left": {"NodeId":"left"}, "right":{"NodeId":"right"}})";
    MissionDesign::PopulateDesigns(designs);
    UserMission mission;
    mission.MissionDesignId = 7;
    const struct {
        Text Node, Choice;
        std::string_view Passed;
        Text Error;
    } cases[] = {
        {"in", nullptr, "hall ", nullptr},
        {"hall", nullptr, "none", "Next node id is required for multiple next branches."},
        {"hall", "right", "right ", nullptr},
        {"hall", "in", "none", "No linkage between current node and next node id."},
        {"left", nullptr, "none", "No linkage between current node and next node id."},
    };
    for (const auto& [node, choice, passed, error] : cases) {
        EXPECT_EQ(Names(dungeon.NextNode(*Player.PlayerShip, &mission, node, choice, Error)), passed);
        EXPECT_EQ(Error, error);
    }
    // Without a mission on record the whole dungeon is shown.
    EXPECT_EQ(Names(dungeon.NextNode(*Player.PlayerShip, nullptr, Text("in"), nullptr, Error)), "hall left right ");

    const StoryNode* next = nullptr;
    EXPECT_TRUE(dungeon.TryChooseOption(*Player.PlayerShip, &mission, dungeon.DungeonEntryNode(), "hall", next, Error));
    EXPECT_EQ(next, dungeon.GetNode("hall"));
    EXPECT_EQ(mission.TempRewardObject().Items.at(0).count, 5);
    EXPECT_EQ(ServerCalls, 0);
}

TEST(MissionDesign, IsOfferedToThoseWhoMayPlayIt) {
    const Core::ManualClock clock(DateTime::Of(2026, 1, 1));
    TestPlayer player;
    player.TimeDifference = 3600;  // the device is late
    player.Player->CompletedMissionDesigns = "5";
    UserMission finished;
    finished.IsFinished = true;
    const struct {
        int Id;
        const char* Change;
        const UserMission* Mission;
        bool IsVisible;
    } cases[] = {
        {1, R"({})", nullptr, true},
        {1, R"({"AvailableTo":"2026-01-01T00:30:00Z"})", nullptr, false},
        {1, R"({"AvailableFrom":"2026-01-01T00:59:00Z"})", nullptr, true},
        {1, R"({"AvailableFrom":"2026-01-01T01:01:00Z"})", nullptr, false},
        {5, R"({})", nullptr, true},
        {5, R"({"IsSinglePlay":true})", nullptr, false},
        {1, R"({"IsSinglePlay":true})", nullptr, true},
        {1, R"({"IsSinglePlay":true})", &finished, false},
        {1, R"({"MissionDesignType":5})", nullptr, false},
        {1, R"({"RequirementString":"1 > 2"})", nullptr, false},
    };
    for (const auto& [id, change, mission, isVisible] : cases) {
        MissionDesign design;
        design.AvailableTo = clock.Now.AddSeconds(3600);
        Core::ReadJson(change, design);
        design.Id = id;
        EXPECT_EQ(MissionDesign::IsVisibleToUser(*player.PlayerShip, design, mission), isVisible) << id << change;
    }
    player.TimeDifference = -3600;
    MissionDesign always;
    always.AvailableTo = clock.Now;
    EXPECT_TRUE(MissionDesign::IsVisibleToUser(*player.PlayerShip, always, nullptr))
        << "also where the device is ahead";
}

TEST(MissionDesign, StartsWithTheRightShipRoomsAndCrew) {
    InstallDesigns<RoomDesign>(R"({"11":{"Id":11}})");
    InstallDesigns<CharacterDesign>(R"({"50":{"Id":50}})");
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1},"2":{"Id":2}})");
    const std::shared_ptr<Ship> ship = MakeShip();
    ship->ActiveLayout()->ShipDesignId = 1;
    Room& room = PlaceRoom(*ship, 1, 11, 0, 0);
    AddRoom(*ship, 2, 11);
    ship->Characters = MakeList<Character>();
    ship->Characters->push_back(std::make_shared<Character>());
    ship->Characters->back()->Id = 6;
    ship->Characters->back()->CharacterDesignId = 50;

    MissionDesign mission;
    EXPECT_TRUE(mission.IsShipStartingConditionValid(*ship, true));
    const auto isValid = [&](std::vector<int> rooms, std::vector<int> crew, int shipDesignId, bool isOnBoard) {
        mission.Metadata = std::make_shared<MissionDesignMetadataJson>(
            MissionDesignMetadataJson{std::move(crew), std::move(rooms), shipDesignId});
        return mission.IsShipStartingConditionValid(*ship, isOnBoard);
    };
    EXPECT_TRUE(isValid({11, 99, 11}, {50}, 1, false));
    EXPECT_FALSE(isValid({11, 11, 11}, {}, 0, false));
    EXPECT_TRUE(isValid({11}, {}, 0, true));
    EXPECT_FALSE(isValid({11, 11}, {}, 0, true));
    EXPECT_FALSE(isValid({}, {50}, 0, true));
    room.RoomLayout->CharacterLayouts.Set(6, std::make_shared<CharacterLayout>());
    EXPECT_TRUE(isValid({}, {50}, 0, true));
    EXPECT_FALSE(isValid({}, {}, 2, false));
}

using Links = std::vector<std::pair<int, int>>;
static Links Pairs(const std::vector<MissionDesignLink>& links) {
    Links pairs;
    for (const MissionDesignLink& link : links) pairs.emplace_back(link.parentDesignId, link.childDesignId);
    return pairs;
}

TEST(MissionTree, LinksMissionsByTheirRequirements) {
    InstallDesigns<MissionDesign>(
        R"({"1":{"Id":1},"2":{"Id":2,"RequirementString":"mission:1 && gas >= 5 && mission:1"},
                                      "3":{"Id":3,"RequirementString":"(mission:1 || !mission:2) "}})");
    EXPECT_EQ(Pairs(MissionDesign::BuildLinks()), (Links{{1, 2}, {1, 3}, {2, 3}}));

    InstallDesigns<MissionDesign>(R"({"4":{"Id":4,"RequirementString":"missions >= 2"}})");
    try {
        MissionDesign::BuildLinks();
        FAIL();
    } catch (const Core::FormatError& error) {
        EXPECT_STREQ(error.what(), "Invalid mission requirement in missions >= 2 of missionDesignId = 4");
    }
}

TEST(MissionTree, PutsRequiredMissionsToTheLeft) {
    const auto places = [](int missionDesignId) {
        std::vector<std::array<int, 3>> places;
        for (const MissionWebUINode& node : MissionDesign::FindById(missionDesignId)->BuildTree().first)
            places.push_back({node.missionDesignId, node.x, node.y});
        return places;
    };
    using Places = std::vector<std::array<int, 3>>;
    InstallDesigns<MissionDesign>(R"({"1":{"Id":1},"2":{"Id":2},"9":{"Id":9},
                                      "3":{"Id":3,"RequirementString":"mission:1 && mission:2"},
                                      "4":{"Id":4,"RequirementString":"mission:3"},
                                      "5":{"Id":5,"RequirementString":"mission:2"}})");
    EXPECT_EQ(places(9), (Places{{9, 0, 0}}));
    // 2 leads to more than 1 does, so it has the first row; 3 follows both and keeps the row of the last.
    EXPECT_EQ(places(3), (Places{{3, 1, 1}, {4, 2, 1}, {1, 0, 1}, {2, 0, 0}, {5, 1, 0}}));

    // Missions that require each other end the layout instead of running round in it.
    InstallDesigns<MissionDesign>(R"({"1":{"Id":1},"2":{"Id":2,"RequirementString":"mission:1 || mission:3"},
                                      "3":{"Id":3,"RequirementString":"mission:2"}})");
    EXPECT_EQ(places(1), (Places{{1, 0, 0}, {2, 1, 0}, {3, 2, 0}}));
}

}  // namespace SharedModel
