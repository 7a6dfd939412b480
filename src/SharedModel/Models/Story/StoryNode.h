#pragma once
#include "SharedModel/Models/Designs/MissionConfig.h"
#include "SharedModel/Models/Story/StoryEffects.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"

namespace SharedModel {

struct Character;
struct Ship;

ENUM(StoryNodeType, None = 0, Auto = 1, Option = 2, Tutorial = 3, MissionBattleShipId = 4, DungeonEntry = 5,
     GroundBattleWave = 6, MissionBattleRandomByShipDesignConfig = 7, MissionBattleRandomByPlayerLevelConfig = 8,
     MissionBattleLose = 10, DungeonHeal = 12, DungeonTreasure = 13, GroundBattleEntryForMission = 14,
     DeployMiningDrone = 15)
ENUM(StoryNodeSceneType, None = 0, StarbaseChoice = 1)
ENUM(EmotionAnimationType, None = 0, Idle = 1, Excited = 2, Angry = 3, Surprised = 4, Happy = 5, Annoyed = 6, Type7 = 7,
     Type8 = 8, Type9 = 9, Type10 = 10)

// A way from one story node to another, and the option that the player chooses to take it.
struct StoryLinkage {
    Text NextNodeId;
    Text OptionTitle;
    Text ConditionString;  // picks the way where the game chooses
    Text CostString;
    Text VisibleString;
    Text RewardString;
    std::optional<TaskGuideBlock> GuideBlock;

    // Whether the player has what it needs and what it costs.
    bool CanBeChosen(const Ship& ship) const;
    // The same as one of several options: the first whose condition holds closes all others.
    bool IsOpen(std::span<const StoryLinkage> options, const Ship& ship) const;
    RECORD
};

// A step of a mission's story: what is told, by whom, and where it leads.
struct StoryNode {
    Text NodeId;
    Text Title;
    Text Content;  // sentences between vertical bars
    int NpcDesignId = 0;
    SharedModel::EmotionAnimationType EmotionAnimationType = SharedModel::EmotionAnimationType::None;
    Text RewardString;
    Text CostString;
    Text VisibleString;
    bool IsBlockOtherAction = false;
    std::vector<StoryLinkage> NodeLinkages;
    SharedModel::StoryNodeType StoryNodeType = SharedModel::StoryNodeType::None;
    StoryNodeSceneType SceneType = StoryNodeSceneType::None;
    int BackgroundAssetId = 0;
    Text ConfigString;           // of a battle
    Text WinNodeId, LoseNodeId;  // what follows a battle
    bool IsKey = false;
    std::optional<int> GuideMissionDesignId;  // guides the player through the next battle
    std::optional<DungeonMapPosition> Position;
    std::vector<UiEffect> UiEffects;
    std::vector<SoundEffect> SoundEffects;
    Text GuideBlock;  // the JSON text of a TaskGuideBlock
    std::vector<std::vector<std::shared_ptr<Character>>> WaveCharacters;
    std::shared_ptr<Ship> EnemyShip;  // of the battle that is running

    std::vector<std::string> StoryList() const;
    // Nothing leads on from here: with these words the story is over.
    bool IsEnd() const { return NodeLinkages.empty() && WinNodeId.IsNullOrEmpty(); }
    // The node's own step of the guide, or that of its first option.
    std::optional<TaskGuideBlock> GuideBlockObj() const;
    // Whether the player comes back to this node after a break.
    bool SaveProgress() const;
    // A node for each sentence; only the last leads on.
    std::vector<StoryNode> SeparateGuideNode() const;
    // What the node tells, without its kind, its effects and its picture.
    StoryNode Clone() const;
    template <class T>
    T GetConfig(Text& errorMsg) const {
        return MissionConfigBase::GetConfig<T>(ConfigString, errorMsg);
    }
    void Reset();

    // Stands in where a mission lacks the end of a battle.
    static StoryNode FakeMissionBattleEndNode(bool win) { return win ? FakeWinNode() : FakeLoseNode(); }
    static StoryNode FakeWinNode();
    static StoryNode FakeLoseNode();
    RECORD

    // ---- Named, but read by nobody ----
    bool IsGuide() const { return GuideBlockObj().has_value(); }
    bool IsChallenge() const {
        return StoryNodeType == StoryNodeType::MissionBattleShipId || StoryNodeType == StoryNodeType::GroundBattleWave;
    }
    void AddNode(Text targetId, Text condition, Text optionTitle, std::string_view guideBlock);
    // Stands in where a mission cannot go on.
    static StoryNode DailyAttemptLimitErrorNode();
};

// ---- Named, but read by nobody ----

struct DialogJson {
    SharedModel::Text Text;
    RECORD
};

}  // namespace SharedModel
