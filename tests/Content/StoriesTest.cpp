#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "SharedModel/Models/Designs/Asset.h"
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

// What stands on the board below the stage, and on the cards of the answers, fits there. No two answers lead to the
// same node: the server would give what the first of them promises.
static void ExpectToBeReadable(const StoryNode& node) {
    EXPECT_LE(node.StoryList().size(), 3u);
    for (const std::string& sentence : node.StoryList()) EXPECT_LE(sentence.size(), 110u) << sentence;
    std::set<std::string> answers;
    for (const StoryLinkage& linkage : node.NodeLinkages) {
        EXPECT_LE(linkage.OptionTitle.Value().size(), 32u) << linkage.OptionTitle.Value();
        EXPECT_TRUE(answers.insert(linkage.NextNodeId.Value()).second) << linkage.NextNodeId.Value();
    }
}

static bool IsEnd(const StoryNode& node) { return node.NodeLinkages.empty() && node.WinNodeId.IsNullOrEmpty(); }

// Nobody is left standing: an end lies ahead of each node, and whoever has no choice always finds a way.
static void ExpectToLeadToAnEnd(const MissionDesign& mission, const StoryNode& node) {
    EXPECT_TRUE(IsEnd(node) ||
                std::ranges::any_of(mission.AllLinkedNodes(node), [](const StoryNode* next) { return IsEnd(*next); }));
    if (node.StoryNodeType == StoryNodeType::Auto)
        EXPECT_TRUE(node.NodeLinkages.back().ConditionString.IsNullOrEmpty());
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
            ExpectToBeReadable(*node);
            ExpectToLeadToAnEnd(*mission, *node);
            const bool isOnStage = mission->MissionDesignType != MissionDesignType::Guidance;
            EXPECT_EQ(isOnStage, Asset::FindById(node->BackgroundAssetId) != nullptr) << node->BackgroundAssetId;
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
