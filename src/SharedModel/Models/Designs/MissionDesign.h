#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct CharacterDesign;
struct MissionDesignLink;
struct MissionEvent;
struct MissionWebUINode;
struct Planet;
struct RoomDesign;
struct Ship;
struct ShipDesign;
struct StoryNode;
struct UserMission;

ENUM(MissionDesignType, None = 0, Normal = 1, Surprise = 2, Instant = 3, Exploration = 4, Guidance = 5, Daily = 6,
     ResourceMining = 7)

// What a player's ship needs before the mission can start.
struct MissionDesignMetadataJson {
    std::vector<int> StartingCharacterDesignIds;
    std::vector<int> StartingRoomDesignIds;
    int StartingShipDesignId = 0;
    RECORD
};

// A mission: when it is offered, and its story as a graph of nodes. Client and server walk the graph alike.
struct MissionDesign : DesignBaseModel<MissionDesign> {
    static constexpr std::string_view BATTLE_TRAINING_MISSION_TAG = "battletraining";

    Text MissionTitle = "";
    Text MissionDescription = "";
    int MaxAttemptsPerDay = 0;
    bool IsSinglePlay = false;
    DateTime AvailableFrom = Core::Clock::RecordTime();
    DateTime AvailableTo = Core::Clock::RecordTime();
    int AvailableEveryXDays = 0;
    Text RequirementString;
    std::optional<int> AuthorUserId;
    SharedModel::MissionDesignType MissionDesignType = SharedModel::MissionDesignType::None;
    double Chance = 0;
    int MinDurationSinceLastEvent = 0;
    int Weight = 0;
    int ExplorationPercentage = 0;
    int Flags = 0;  // a value of MissionDesignFlag
    Text RequirementDescription;
    std::optional<int> PlanetId;
    Text FirstMissionEventId;
    Text MissionEventsJson;  // the nodes by id
    Text OriginalTwee;
    Text MissionKey = "";
    Text Tags;
    std::shared_ptr<MissionDesignMetadataJson> Metadata;
    Text Condition;
    std::vector<std::shared_ptr<MissionEvent>> InstantMissionEvents;

    using Nodes = std::vector<const StoryNode*>;
    // Null while there is no story. A malformed story throws.
    const OrderedMap<std::string, std::shared_ptr<StoryNode>>* StoryNodes() const;
    const StoryNode* GetNode(const Text& nodeId) const;
    const StoryNode* FirstNode() const;
    const StoryNode* DungeonEntryNode() const;
    bool IsBattleTraining() const { return Tags.Value().find(BATTLE_TRAINING_MISSION_TAG) != std::string::npos; }
    bool IsDungeon() const { return DungeonEntryNode() != nullptr; }

    // The nodes that the player passes through next; none at all on some errors. The message is absent on success.
    std::optional<Nodes> NextNode(Ship& ship, UserMission* userMission, const StoryNode* currentNode,
                                  const Text& chosenNodeId, Text& errorMsg) const;
    std::optional<Nodes> NextNode(Ship& ship, UserMission* userMission, const Text& currentNodeId,
                                  const Text& chosenNodeId, Text& errorMsg) const;
    // Pays the option's cost and grants its reward. An option that cannot be taken or read costs nothing.
    bool TryChooseOption(Ship& ship, UserMission* userMission, const StoryNode* currentNode, const Text& chosenNodeId,
                         const StoryNode*& nextNode, Text& errorMsg) const;
    // The first way whose condition holds and whose cost the ship can pay; "rnd" in a condition is a number below 1000.
    const StoryNode* AutoNodeFor(const Ship& ship, const StoryNode& node) const;
    // Every node that can be reached, once each.
    Nodes AllLinkedNodes(const StoryNode& currentNode) const;

    static bool IsVisibleToUser(const Ship& ship, const MissionDesign& missionDesign, const UserMission* userMission);
    // Whether the ship has what the mission begins with, and with isOnBoard also in the active layout.
    bool IsShipStartingConditionValid(const Ship& ship, bool isOnBoard) const;
    std::vector<const RoomDesign*> ListStartingRoomDesigns() const;
    std::vector<const CharacterDesign*> ListStartingCharacterDesigns() const;
    const ShipDesign* GetStartingShipDesign() const;
    const Planet* PlanetModel() const;

    RECORD

    // ---- Named, but read by nobody ----
    // Which mission requires which; no link twice.
    static std::vector<MissionDesignLink> BuildLinks();
    // This mission among those that it requires and that require it, laid out on a grid.
    std::pair<std::vector<MissionWebUINode>, std::vector<MissionDesignLink>> BuildTree() const;

private:
    std::optional<Nodes> NextDungeonNode(const StoryNode& currentNode, Text chosenNodeId, Text& errorMsg) const;

    mutable std::shared_ptr<OrderedMap<std::string, std::shared_ptr<StoryNode>>> _storyNodes;
};

// ---- Named, but read by nobody ----
ENUM(MissionDesignFlag, None = 0, HideWhenRequirementNotSatisfied = 1, GalaxyExclusive = 2, ShownWhenUnexplored = 3)

}  // namespace SharedModel
