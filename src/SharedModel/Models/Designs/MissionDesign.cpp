#include "SharedModel/Models/Designs/MissionDesign.h"

#include <algorithm>
#include <set>

#include "Core/Random.h"
#include "Core/Strings.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/MissionEvent.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"

namespace SharedModel {

DESCRIBE(MissionDesignMetadataJson)
    MEMBERS(StartingCharacterDesignIds, StartingRoomDesignIds, StartingShipDesignId)
END

DESCRIBE(MissionDesign, DesignRecord)
    MEMBERS(MissionTitle, MissionDescription, MaxAttemptsPerDay, IsSinglePlay, AvailableFrom, AvailableTo,
            AvailableEveryXDays, RequirementString, AuthorUserId, MissionDesignType, Chance, MinDurationSinceLastEvent,
            Weight, ExplorationPercentage, Flags, RequirementDescription, PlanetId, FirstMissionEventId,
            MissionEventsJson, OriginalTwee, MissionKey, Tags, Metadata)
    MEMBER(Condition, NoCopy)
    MEMBER(InstantMissionEvents, NoCopy, OmitDefault)
    // Unlisted: _storyNodes
END

const Planet* MissionDesign::PlanetModel() const { return Planet::FindById(PlanetId); }

// ---- The story ----

const OrderedMap<std::string, std::shared_ptr<StoryNode>>* MissionDesign::StoryNodes() const {
    if (!_storyNodes && !Core::Trim(MissionEventsJson).empty()) {
        OrderedMap<std::string, std::shared_ptr<StoryNode>> nodes;
        Core::ReadJson(MissionEventsJson, nodes);
        nodes.EraseIf([](const auto& entry) { return !entry.second; });
        _storyNodes = std::make_shared<OrderedMap<std::string, std::shared_ptr<StoryNode>>>(std::move(nodes));
    }
    return _storyNodes.get();
}

const StoryNode* MissionDesign::GetNode(const Text& nodeId) const {
    const auto* const nodes = StoryNodes();
    const auto* const node = nodes ? nodes->Find(nodeId.Value()) : nullptr;
    return node && !nodeId.IsNullOrEmpty() ? node->get() : nullptr;
}

const StoryNode* MissionDesign::FirstNode() const { return GetNode(FirstMissionEventId); }

const StoryNode* MissionDesign::DungeonEntryNode() const {
    if (const auto* const nodes = StoryNodes())
        for (const auto& [id, node] : *nodes)
            if (node->StoryNodeType == StoryNodeType::DungeonEntry) return node.get();
    return nullptr;
}

static bool LeadsToOneNode(const StoryNode& node) {
    return !node.NodeLinkages.empty() && std::ranges::all_of(node.NodeLinkages, [&](const StoryLinkage& linkage) {
        return linkage.NextNodeId == node.NodeLinkages.front().NextNodeId;
    });
}

std::optional<MissionDesign::Nodes> MissionDesign::NextNode(Ship& ship, UserMission* userMission,
                                                            const Text& currentNodeId, const Text& chosenNodeId,
                                                            Text& errorMsg) const {
    return NextNode(ship, userMission, GetNode(currentNodeId), chosenNodeId, errorMsg);
}

// Goes on through the nodes that leave the player no choice, up to one that saves progress, asks or is a battle.
std::optional<MissionDesign::Nodes> MissionDesign::NextNode(Ship& ship, UserMission* userMission,
                                                            const StoryNode* currentNode, const Text& chosenNodeId,
                                                            Text& errorMsg) const {
    errorMsg = nullptr;
    if (!currentNode) {
        errorMsg = "Current node not found";
        return {};
    }
    const MissionDesign* const played = userMission ? userMission->MissionDesign() : nullptr;
    if (played && played->IsDungeon()) return NextDungeonNode(*currentNode, chosenNodeId, errorMsg);

    Nodes passed;
    Text choice = chosenNodeId;
    for (const StoryNode* node = currentNode;; choice = nullptr) {
        const std::vector<StoryLinkage>& linkages = node->NodeLinkages;
        switch (node->StoryNodeType) {
            case StoryNodeType::Auto: {
                const StoryNode* const automatic = AutoNodeFor(ship, *node);
                choice = automatic ? automatic->NodeId : Text();
                break;
            }
            case StoryNodeType::Option:
            case StoryNodeType::MissionBattleLose:
                if (LeadsToOneNode(*node)) {
                    const StoryLinkage& only = linkages.front();
                    const bool isFree = only.RewardString.IsNullOrEmpty() && only.CostString.IsNullOrEmpty();
                    if (choice.IsNullOrEmpty() && !isFree) return passed;
                    choice = only.NextNodeId;
                }
                if (Core::Trim(choice).empty()) return passed;
                break;
            case StoryNodeType::Tutorial:
                if (linkages.size() == 1) choice = linkages.front().NextNodeId;
                break;
            case StoryNodeType::DungeonEntry:
            case StoryNodeType::GroundBattleEntryForMission:
                // The player picks the crew before the choice comes.
                if (!choice.IsNullOrEmpty()) {
                    const StoryNode* const first = linkages.empty() ? nullptr : GetNode(linkages.front().NextNodeId);
                    if (first) passed.push_back(first);
                    else errorMsg = "No choices under this node";
                } else if (node->StoryNodeType == StoryNodeType::DungeonEntry) {
                    const Nodes linked = AllLinkedNodes(*node);
                    passed.insert(passed.end(), linked.begin(), linked.end());
                }
                return passed;
            default: return passed;
        }
        const StoryNode* next = nullptr;
        if (!TryChooseOption(ship, userMission, node, choice, next, errorMsg)) return passed;
        const bool isCircle = std::ranges::find(passed, next) != passed.end();
        if (!isCircle) passed.push_back(next);
        if (isCircle || next->SaveProgress()) return passed;
        node = next;
    }
}

std::optional<MissionDesign::Nodes> MissionDesign::NextDungeonNode(const StoryNode& currentNode, Text chosenNodeId,
                                                                   Text& errorMsg) const {
    const std::vector<StoryLinkage>& linkages = currentNode.NodeLinkages;
    if (chosenNodeId.IsNullOrEmpty()) {
        if (linkages.size() > 1) {
            errorMsg = "Next node id is required for multiple next branches.";
            return {};
        }
        if (linkages.size() == 1) chosenNodeId = linkages.front().NextNodeId;
    }
    const StoryNode* const next = GetNode(chosenNodeId);
    if (!next || std::ranges::find(linkages, chosenNodeId, &StoryLinkage::NextNodeId) == linkages.end()) {
        errorMsg = "No linkage between current node and next node id.";
        return {};
    }
    return Nodes{next};
}

bool MissionDesign::TryChooseOption(Ship& ship, UserMission* userMission, const StoryNode* currentNode,
                                    const Text& chosenNodeId, const StoryNode*& nextNode, Text& errorMsg) const {
    const auto refuse = [&](std::string message) {
        nextNode = nullptr;
        errorMsg = std::move(message);
        return false;
    };
    if (!currentNode) return refuse("current not found");
    const auto linkage = std::ranges::find(currentNode->NodeLinkages, chosenNodeId, &StoryLinkage::NextNodeId);
    const StoryNode* const target = GetNode(chosenNodeId);
    if (linkage == currentNode->NodeLinkages.end() || !target) return refuse("No choices under this node");
    const ParseObject cost = ParseObject::Parse(linkage->CostString);
    for (const auto& [name, isMet] : {std::pair("VisibleString", ship.CheckRequirementString(linkage->VisibleString)),
                                      std::pair("CostString", ship.HasEnoughItems(cost))})
        if (!isMet)
            return refuse(std::string(name) + " check failed for currentNode " + currentNode->Title.Value() +
                          ", linkage with " + linkage->OptionTitle.Value() + ".");

    // Both texts are read before anything is paid.
    const std::string_view rewardString = Core::Trim(linkage->RewardString);
    const ParseObject reward = ParseObject::Parse(rewardString);
    if (!linkage->CostString.IsNullOrEmpty()) ship.Consume(cost);
    if (!rewardString.empty()) {
        if (userMission && IsDungeon()) userMission->AddTempReward(rewardString);
        else ship.AddReward(reward);
    }
    nextNode = target;
    errorMsg = nullptr;
    return true;
}

const StoryNode* MissionDesign::AutoNodeFor(const Ship& ship, const StoryNode& node) const {
    const std::string chance = std::to_string(Core::Random::Any().Next(1000));
    for (const StoryLinkage& linkage : node.NodeLinkages)
        if (ship.CheckRequirementString(Core::ReplaceAll(linkage.ConditionString, "rnd", chance)) &&
            ship.HasEnoughItems(linkage.CostString))
            return GetNode(linkage.NextNodeId);
    return nullptr;
}

MissionDesign::Nodes MissionDesign::AllLinkedNodes(const StoryNode& currentNode) const {
    Nodes linked;
    std::set<std::string> taken;
    const auto gather = [&](const auto& self, const StoryNode& from) -> void {
        const auto take = [&](const Text& nodeId) {
            const StoryNode* const node = GetNode(nodeId);
            if (!node || !taken.insert(nodeId.Value()).second) return;
            linked.push_back(node);
            self(self, *node);
        };
        for (const StoryLinkage& linkage : from.NodeLinkages) take(linkage.NextNodeId);
        take(from.WinNodeId);
        take(from.LoseNodeId);
    };
    gather(gather, currentNode);
    return linked;
}

// ---- Who may play ----

bool MissionDesign::IsVisibleToUser(const Ship& ship, const MissionDesign& missionDesign,
                                    const UserMission* userMission) {
    const DateTime now = DateTimeHelper::UtcNow();
    // Where no beginning is given, it is when this machine read the design, by its own clock.
    const bool hasBegun = missionDesign.AvailableFrom <= std::max(now, Core::Clock::UtcNow());
    if (!hasBegun || missionDesign.AvailableTo < now) return false;
    const bool isFinished =
        (ship.User && ship.User->IsMissionFinished(missionDesign.Id)) || (userMission && userMission->IsFinished);
    if (isFinished && missionDesign.IsSinglePlay) return false;
    if (missionDesign.MissionDesignType == MissionDesignType::Guidance) return false;
    return ship.IsMeetRequirement(missionDesign.RequirementString);
}

template <class Design>
static std::vector<const Design*> FindAll(const std::vector<int>& designIds) {
    std::vector<const Design*> designs;
    for (int designId : designIds)
        if (const Design* const design = Design::FindById(designId)) designs.push_back(design);
    return designs;
}

// Whether there are as many of each design as the list names it.
template <class Design, class Record>
static bool HasEach(const std::vector<const Design*>& required, const List<Record>& records, auto designId,
                    auto counts) {
    return std::ranges::all_of(required, [&](const Design* design) {
        const auto owned = std::ranges::count_if(Each(records), [&](const std::shared_ptr<Record>& record) {
            return std::invoke(designId, *record) == design->Id && counts(record->Id);
        });
        return owned >= std::ranges::count(required, design);
    });
}

std::vector<const RoomDesign*> MissionDesign::ListStartingRoomDesigns() const {
    return FindAll<RoomDesign>(Metadata ? Metadata->StartingRoomDesignIds : std::vector<int>());
}

std::vector<const CharacterDesign*> MissionDesign::ListStartingCharacterDesigns() const {
    return FindAll<CharacterDesign>(Metadata ? Metadata->StartingCharacterDesignIds : std::vector<int>());
}

const ShipDesign* MissionDesign::GetStartingShipDesign() const {
    return Metadata ? ShipDesign::FindById(Metadata->StartingShipDesignId) : nullptr;
}

bool MissionDesign::IsShipStartingConditionValid(const Ship& ship, bool isOnBoard) const {
    const auto isRoomPlaced = [&](int roomId) { return !isOnBoard || ship.FindRoomLayout(roomId); };
    const auto isAssigned = [&](int characterId) { return !isOnBoard || ship.GetCharacterLayout(characterId); };
    if (!HasEach(ListStartingRoomDesigns(), ship.Rooms, &Room::RoomDesignId, isRoomPlaced)) return false;
    if (!HasEach(ListStartingCharacterDesigns(), ship.Characters, &Character::CharacterDesignId, isAssigned))
        return false;
    const ShipDesign* const shipDesign = GetStartingShipDesign();
    return !shipDesign || (ship.ActiveLayout() && ship.ActiveLayout()->ShipDesignId == shipDesign->Id);
}

}  // namespace SharedModel
