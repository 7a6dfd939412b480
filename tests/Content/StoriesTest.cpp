#include <gtest/gtest.h>

#include <algorithm>

#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/MissionTree.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/TestPlayer.h"
#include "SharedModel/World.h"

// The stories and the galaxy of the game's own world can be played to their ends.
namespace SharedModel {

template <class T>
static void ExpectConfig(const StoryNode& node) {
    Text error;
    node.GetConfig<T>(error);
    EXPECT_TRUE(error.IsNull()) << error.Value();
}

static void ExpectBattle(const StoryNode& node) {
    switch (node.StoryNodeType) {
        case StoryNodeType::MissionBattleShipId: return ExpectConfig<MissionShipIdConfig>(node);
        case StoryNodeType::MissionBattleRandomByShipDesignConfig:
            return ExpectConfig<MissionShipRandomShipDesignConfig>(node);
        case StoryNodeType::MissionBattleRandomByPlayerLevelConfig:
            return ExpectConfig<MissionShipRandomPlayerLevelConfig>(node);
        case StoryNodeType::GroundBattleEntryForMission:
        case StoryNodeType::DungeonEntry: return ExpectConfig<GroundBattleEntryConfig>(node);
        case StoryNodeType::GroundBattleWave: return ExpectConfig<GroundBattleEnemyConfig>(node);
        default: return;
    }
}

TEST(Content, EveryStoryIsWhole) {
    LoadWorld(CONTENT_DIR "/designs");
    const TestPlayer player;
    const Ship& ship = *player.PlayerShip;
    for (const MissionDesign* mission : MissionDesign::AllDesignsList()) {
        SCOPED_TRACE(mission->MissionTitle.Value());
        EXPECT_NO_THROW(ship.IsMeetRequirement(mission->RequirementString));
        EXPECT_NO_THROW(mission->BuildTree());
        if (mission->PlanetId) EXPECT_TRUE(mission->PlanetModel());
        if (!mission->StoryNodes()) continue;
        ASSERT_TRUE(mission->FirstNode());
        const MissionDesign::Nodes reached = mission->AllLinkedNodes(*mission->FirstNode());
        for (const auto& [id, node] : *mission->StoryNodes()) {
            SCOPED_TRACE(id);
            EXPECT_EQ(node->NodeId, id);
            EXPECT_TRUE(node.get() == mission->FirstNode() || std::ranges::find(reached, node.get()) != reached.end());
            EXPECT_TRUE(node->NpcDesignId <= 0 || CharacterDesign::FindById(node->NpcDesignId)) << node->NpcDesignId;
            EXPECT_NO_THROW(ParseObject::Parse(node->RewardString));
            EXPECT_TRUE(node->GuideBlock.IsNullOrEmpty() || node->IsGuide());
            for (const Text* next : {&node->WinNodeId, &node->LoseNodeId})
                EXPECT_TRUE(next->IsNullOrEmpty() || mission->GetNode(*next)) << next->Value();
            for (const StoryLinkage& linkage : node->NodeLinkages) {
                EXPECT_TRUE(mission->GetNode(linkage.NextNodeId)) << linkage.NextNodeId.Value();
                EXPECT_NO_THROW(ParseObject::Parse(linkage.RewardString));
                EXPECT_NO_THROW(ParseObject::Parse(linkage.CostString));
                EXPECT_NO_THROW(ship.CheckRequirementString(linkage.VisibleString));
                EXPECT_NO_THROW(ship.CheckRequirementString(linkage.CostString));
            }
            ExpectBattle(*node);
        }
    }
}

TEST(Content, EveryStarCanBeReachedFromEveryOther) {
    LoadWorld(CONTENT_DIR "/designs");
    for (const StarSystemLink* link : StarSystemLink::AllDesignsList()) EXPECT_GT(link->TravelTime, 0) << link->Id;
    for (const StarSystem* from : StarSystem::AllDesignsList())
        for (const StarSystem* to : StarSystem::AllDesignsList())
            EXPECT_TRUE(from == to || !StarSystemLink::GetPath(from->Id, to->Id).empty()) << from->Id << to->Id;
}

}  // namespace SharedModel
