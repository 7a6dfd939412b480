#include <gtest/gtest.h>

#include <algorithm>
#include <deque>

#include "LocalServer/TestServer.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/BLLs/DigBLL.h"
#include "SharedModel/Constant.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"
#include "SharedModel/World.h"

namespace LocalServer {
namespace {

using namespace SharedModel;

// How many steps lead from one node to another; -1 where no way does.
int Distance(const MissionDesign& mission, const Text& from, const Text& to) {
    std::map<std::string, int> reached{{from.Value(), 0}};
    std::deque<std::string> next{from.Value()};
    for (; !next.empty(); next.pop_front()) {
        const StoryNode* const node = mission.GetNode(next.front());
        if (node->NodeId == to) return reached[next.front()];
        std::vector<Text> ways{node->WinNodeId, node->LoseNodeId};
        for (const StoryLinkage& linkage : node->NodeLinkages) ways.push_back(linkage.NextNodeId);
        for (const Text& way : ways)
            if (mission.GetNode(way) && reached.emplace(way.Value(), reached[next.front()] + 1).second)
                next.push_back(way.Value());
    }
    return -1;
}

// The admiral sails to where the stories are, and always answers what leads to the end that is wanted.
struct StoriesTest : testing::Test {
    GetCompleteCurrentUserResponse Look() { return player->Ask(GetCompleteCurrentUserRequest()); }
    // From star to star, a day each: the hyperspace room charges meanwhile.
    void SailTo(int planetId) {
        const int from = Look().User->Ship->StarSystemId, to = Planet::FindById(planetId)->StarSystemId;
        std::vector<int> stops;
        for (const StarSystemLink* const leg : StarSystemLink::GetPath(from, to))
            if (leg->ToStarSystemId != to) stops.push_back(leg->ToStarSystemId * 10);
        stops.push_back(planetId);
        for (const int stop : stops) {
            GoToRequest trip;
            trip.TargetPlanetId = stop;
            const GoToResponse answer = player->Ask(trip);
            ASSERT_TRUE(answer.IsSuccess() || Look().User->Ship->CurrentPlanetId == stop)
                << stop << answer.ErrorMessage.Value();
            server->PassTime(86400);
        }
    }
    template <class Request>
    MissionBasicResponse AskAbout(const MissionDesign& mission, Request request) {
        request.MissionDesignId = mission.Id;
        for (const auto& held : Look().UserMissions)
            if (held->MissionDesignId == mission.Id) request.UserMissionId = held->Id;
        return player->Ask(request);
    }
    template <class Request>
    MissionBasicResponse Fight(const OfflineMatchMakingResponse& battle) {
        Request request;
        request.BattleId = battle.Battle->Id;
        const auto end = player->Ask(request);
        MissionBasicResponse story;
        story.ErrorMessage = end.ErrorMessage;
        story.StoryNodes = end.StoryNodes;
        return story;
    }
    MissionBasicResponse Answer(const MissionDesign& mission, const StoryNode& question, const Text& end) {
        const StoryLinkage* best = nullptr;
        for (const StoryLinkage& option : question.NodeLinkages) {
            const int steps = Distance(mission, option.NextNodeId, end);
            if (steps >= 0 && (!best || steps < Distance(mission, best->NextNodeId, end))) best = &option;
        }
        ChooseOptionRequest choice;
        if (best) choice.NextNodeId = best->NextNodeId;
        const std::shared_ptr<Ship> ship = Look().User->Ship;
        if (question.StoryNodeType == StoryNodeType::GroundBattleEntryForMission)
            for (const auto& member : Each(ship->Characters))
                if (choice.SelectedCharacterIds.size() < 3) choice.SelectedCharacterIds.push_back(member->Id);
        return AskAbout(mission, choice);
    }
    // The window is closed for a moment, the server dies, or a day passes. Afterwards nothing that the story took is
    // missing.
    void Leave(size_t time) {
        if (time % 8 == 0) {
            server->Kill(), server->Start();
            player = std::make_unique<TestPlayer>(*server, player->DeviceKey);
        }
        if (time % 8 == 4) server->PassTime(86400);
        const GetCompleteCurrentUserResponse now = Look();
        EXPECT_GE(now.User->Ship->TotalCrewInShip(), crew);
        EXPECT_FALSE(now.OpenBattleId);
    }
    // Where the story ended. Whoever leaves does so once at each node, and finds a way on when they come back.
    std::string Play(const MissionDesign& mission, const Text& end) {
        std::set<std::string> left;
        MissionBasicResponse story = AskAbout(mission, AcceptMissionRequest());
        for (int step = 0; step < 50 && !story.StoryNodes.empty(); ++step) {
            const bool isEnd =
                story.StoryNodes.back()->NodeLinkages.empty() && !story.MissionBattleData && !story.GroundBattleData;
            if (departures && !isEnd && left.insert(story.StoryNodes.back()->NodeId.Value()).second) {
                Leave(++*departures);
                story = AskAbout(mission, QueryMissionDetailRequest());
                EXPECT_TRUE(story.IsSuccess()) << story.ErrorMessage.Value();
                if (story.StoryNodes.empty()) break;
            }
            const StoryNode last = *story.StoryNodes.back();
            if (story.MissionBattleData) story = Fight<FinalizeBattleRequest>(*story.MissionBattleData);
            else if (story.GroundBattleData) story = Fight<FinalizeGroundBattleRequest>(*story.GroundBattleData);
            else if (last.NodeLinkages.empty()) return last.NodeId.Value();
            else if (last.StoryNodeType == StoryNodeType::Auto) story = AskAbout(mission, QueryMissionDetailRequest());
            else story = Answer(mission, last, end);
        }
        return story.ErrorMessage.Value();
    }

    void Begin(const std::string& device = "admiral:stories") {
        player = nullptr, server = nullptr;
        server = std::make_unique<TestServer>();
        player = std::make_unique<TestPlayer>(*server, device);
        crew = Look().User->Ship->TotalCrewInShip();
    }

    void Build(int roomDesignId) {
        const std::shared_ptr<Ship> ship = Look().User->Ship;
        BuyRoomRequest room;
        room.RoomDesignId = roomDesignId;
        const ShipDesign& hull = *ship->ShipDesign();
        while (room.Row < hull.Rows && !ship->CanPlaceIntoShip(roomDesignId, room.Column, room.Row))
            if (++room.Column == hull.Columns) room.Column = 0, ++room.Row;
        const BuyRoomResponse answer = player->Ask(room);
        ASSERT_TRUE(answer.IsSuccess()) << answer.ErrorMessage.Value();
        server->PassTime(86400);
    }
    // What somebody has who did the guide's errands and can sail on.
    void BeginAfterTheGuide() {
        constexpr int oreLamp = 6, windOrgan = 33, boiler = 5, secondHull = 2;
        Begin("newcomer:stories");
        const auto save = [&] {
            for (int i = 0; i < 4; ++i) server->PassTime(86400), player->Ask(CollectAllRoomResourcesRequest());
        };
        save();
        UpgradeShipRequest dock;
        dock.ShipDesignId = secondHull;
        ASSERT_TRUE(player->Ask(dock).IsSuccess());
        save();
        for (const int room : {oreLamp, windOrgan, boiler}) ASSERT_NO_FATAL_FAILURE(Build(room));
    }
    // Who comes back to a story that was left in its battle meets somebody else.
    int CountVictories(const MissionDesign& mission, int fights) {
        int victories = 0;
        for (int i = 0; i < fights; ++i) {
            const auto battle = AskAbout(mission, QueryMissionDetailRequest()).MissionBattleData;
            if (!battle) return -1;
            GameLogic logic(battle->Battle, battle->BattleShipDetails);
            logic.Run();
            const auto* const winners = logic.State().Winners();
            victories += winners && winners->front() == logic.State().AttackingPlayers.front();
        }
        return victories;
    }

    std::optional<size_t> departures;  // of a player who leaves wherever they can
    int crew = 0;                      // aboard at the beginning
    std::unique_ptr<TestServer> server;
    std::unique_ptr<TestPlayer> player;
};

TEST_F(StoriesTest, EachCanBePlayedToEachOfItsEnds) {
    LoadWorld(CONTENT_DIR "/designs");
    Begin();
    departures = 0;
    const int faction = Look().User->Ship->OriginalFactionDesignId.value_or(0);
    const std::string ownTraining = "originalfactiondesignid == " + std::to_string(faction);
    for (const MissionDesign* const mission : MissionDesign::AllDesignsList()) {
        const bool isTraining = mission->RequirementString.Value().starts_with("originalfaction");
        if (!mission->PlanetId || (isTraining && mission->RequirementString != ownTraining)) continue;
        if (mission->MissionDesignType == MissionDesignType::ResourceMining) continue;  // knows of no server
        SCOPED_TRACE(mission->MissionTitle.Value());
        ASSERT_NO_FATAL_FAILURE(SailTo(*mission->PlanetId));
        for (const auto& [id, node] : *mission->StoryNodes()) {
            if (!node->NodeLinkages.empty() || !node->WinNodeId.IsNullOrEmpty()) continue;
            if (mission->IsSinglePlay && Look().User->IsMissionFinished(mission->Id)) {
                Begin();  // in a world where it has not been told
                ASSERT_NO_FATAL_FAILURE(SailTo(*mission->PlanetId));
            }
            std::string end = Play(*mission, node->NodeId);
            if (end != id) {  // who comes may depend on whom the player has helped
                const MissionDesign& gullRock = *MissionDesign::FindById(1);
                Begin();
                ASSERT_NO_FATAL_FAILURE(SailTo(*gullRock.PlanetId));
                Play(gullRock, "lit");
                ASSERT_NO_FATAL_FAILURE(SailTo(*mission->PlanetId));
                end = Play(*mission, node->NodeId);
            }
            EXPECT_EQ(end, id);
            server->PassTime(86400);  // as often as one likes, but not on one day
        }
    }
}

TEST_F(StoriesTest, BeginWithFightsThatANewcomerWins) {
    LoadWorld(CONTENT_DIR "/designs");
    ASSERT_NO_FATAL_FAILURE(BeginAfterTheGuide());
    const MissionDesign& gullRock = *MissionDesign::FindById(1);
    ASSERT_NO_FATAL_FAILURE(SailTo(*gullRock.PlanetId));
    MissionBasicResponse story = AskAbout(gullRock, AcceptMissionRequest());
    for (int step = 0; step < 20 && !story.MissionBattleData; ++step) {
        const StoryNode& last = *story.StoryNodes.back();
        story = last.StoryNodeType == StoryNodeType::Auto ? AskAbout(gullRock, QueryMissionDetailRequest())
                                                          : Answer(gullRock, last, "fight");
    }
    constexpr int fights = 16;
    EXPECT_GT(CountVictories(gullRock, fights), fights / 2);
}

TEST_F(StoriesTest, PayNoOftenerWhenTheyAreDropped) {
    LoadWorld(CONTENT_DIR "/designs");
    Begin();
    const MissionDesign& pipes = *MissionDesign::FindById(4);
    ASSERT_NO_FATAL_FAILURE(SailTo(*pipes.PlanetId));
    int told = 0;
    for (int i = 0; i <= pipes.MaxAttemptsPerDay; ++i) {
        told += Play(pipes, "tap") == "tap";
        AskAbout(pipes, DropMissionRequest());
        player->Ask(DropAllMissionRequest());
    }
    EXPECT_EQ(told, pipes.MaxAttemptsPerDay);
}

TEST_F(StoriesTest, StayWithThePlayerWhenTheyAreDroppedAfterAVictory) {
    LoadWorld(CONTENT_DIR "/designs");
    Begin();
    const MissionDesign& seedling = *MissionDesign::FindById(203);
    ASSERT_NO_FATAL_FAILURE(SailTo(*seedling.PlanetId));
    MissionBasicResponse story = AskAbout(seedling, AcceptMissionRequest());
    for (int step = 0; step < 20 && !story.MissionBattleData; ++step) {
        const StoryNode& last = *story.StoryNodes.back();
        story = last.StoryNodeType == StoryNodeType::Auto ? AskAbout(seedling, QueryMissionDetailRequest())
                                                          : Answer(seedling, last, "fight");
    }
    ASSERT_TRUE(story.MissionBattleData);
    const Text place = Fight<FinalizeBattleRequest>(*story.MissionBattleData).StoryNodes.back()->NodeId;
    EXPECT_FALSE(AskAbout(seedling, DropMissionRequest()).IsSuccess());
    player->Ask(DropAllMissionRequest());
    EXPECT_EQ(AskAbout(seedling, AcceptMissionRequest()).StoryNodes.front()->NodeId, place);
}

// Nobody has to press anything for it.
TEST_F(StoriesTest, ADroneThatDigsComesHomeAndBuildsAgain) {
    constexpr int nextPlanet = 12, oreLamp = 6;
    LoadWorld(CONTENT_DIR "/designs");
    Begin("newcomer:digs");
    ASSERT_NO_FATAL_FAILURE(SailTo(nextPlanet));
    AcceptMiningResourceTaskRequest dig;
    dig.PlanetId = nextPlanet;
    ASSERT_TRUE(player->Ask(dig).IsSuccess());
    CollectTaskRewardRequest claim;
    for (const auto& task : Look().UserTasks)
        if (task->TaskDesignId == Constant::MiningResourceTaskDesignId) claim.TaskId = task->Id;
    server->PassTime(Constant::MiningResourceTimeNeededInMinutes * 60 - 60);
    BuyRoomRequest room;
    room.RoomDesignId = oreLamp;
    EXPECT_TRUE(player->Ask(room).ErrorMessage.Value().starts_with("Your drone is still digging."));
    server->PassTime(60);
    ASSERT_NO_FATAL_FAILURE(Build(oreLamp));
    EXPECT_TRUE(player->Ask(claim).IsSuccess()) << "of a game that has not heard of it";
    ASSERT_TRUE(player->Ask(dig).IsSuccess());
    DateTime home;
    for (const auto& task : Look().UserTasks)
        if (task->TaskDesignId == Constant::MiningResourceTaskDesignId) home = DigBLL::EndOf(*task);
    server->PassTime(10 * 60 * 60);
    const auto mails = player->Ask(ListMailsRequest()).Messages;
    const auto isFound = [](const auto& mail) { return mail->MessageValue.Value().starts_with("Your drone"); };
    ASSERT_EQ(std::ranges::count_if(mails, isFound), 1) << "which holds what both have found";
    EXPECT_TRUE((*std::ranges::find_if(mails, isFound))->MessageDate == home) << "and not when its captain came";
}

}  // namespace
}  // namespace LocalServer
