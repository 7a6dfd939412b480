#include <gtest/gtest.h>

#include <set>

#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/MissionConfig.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/World.h"

namespace SharedModel {
namespace {

// What is wrong with the battle that a node sets up.
Text BattleError(const StoryNode& node) {
    Text error;
    switch (node.StoryNodeType) {
        case StoryNodeType::MissionBattleShipId: node.GetConfig<MissionShipIdConfig>(error); break;
        case StoryNodeType::MissionBattleRandomByShipDesignConfig:
            node.GetConfig<MissionShipRandomShipDesignConfig>(error);
            break;
        case StoryNodeType::MissionBattleRandomByPlayerLevelConfig:
            node.GetConfig<MissionShipRandomPlayerLevelConfig>(error);
            break;
        case StoryNodeType::GroundBattleWave: node.GetConfig<GroundBattleEnemyConfig>(error); break;
        case StoryNodeType::GroundBattleEntryForMission: node.GetConfig<GroundBattleEntryConfig>(error); return error;
        default: return error;
    }
    if (error.IsNull() && (node.WinNodeId.IsNullOrEmpty() || node.LoseNodeId.IsNullOrEmpty()))
        return "a battle without an end";
    return error;
}

}  // namespace

// A player who starts a story reaches every part of it, and each battle, reward and speaker is there.
TEST(World, StoriesHoldTogether) {
    LoadWorld(CONTENT_DIR "/designs");
    for (const MissionDesign* mission : MissionDesign::AllDesignsList()) {
        const StoryNode* first = mission->FirstNode();
        ASSERT_TRUE(first) << "MissionDesigns " << mission->Id << " FirstMissionEventId";
        std::set<std::string> reached{first->NodeId.Value()};
        for (const StoryNode* node : mission->AllLinkedNodes(*first))
            if (node) reached.insert(node->NodeId.Value());
        for (const auto& [id, node] : *mission->StoryNodes()) {
            const auto check = [&](bool fine, std::string_view member) {
                EXPECT_TRUE(fine) << "MissionDesigns " << mission->Id << " node " << id << ": " << member;
            };
            Text error;
            check(node->NodeId == id && reached.contains(id), "NodeId");
            check(node->NpcDesignId <= 0 || CharacterDesign::FindById(node->NpcDesignId), "NpcDesignId");
            check(ParseObject::Validate(node->RewardString, error), "RewardString");
            check(BattleError(*node).IsNull(), "ConfigString");
            check(node->GuideBlock.IsNullOrEmpty() || node->IsGuide(), "gblock");
            for (const Text& next : {node->WinNodeId, node->LoseNodeId})
                check(next.IsNullOrEmpty() || mission->GetNode(next), "WinNodeId or LoseNodeId");
            for (const StoryLinkage& way : node->NodeLinkages) {
                check(mission->GetNode(way.NextNodeId), "NextNodeId");
                check(ParseObject::Validate(way.RewardString, error), "RewardString of a way");
                check(ParseObject::Validate(way.CostString, error), "CostString of a way");
            }
        }
    }
}

}  // namespace SharedModel
