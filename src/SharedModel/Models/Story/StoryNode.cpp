/*
 * Decides which answers of a story node are open to a ship, and breaks a node's text into the
 * steps of a guide. StoryList cuts the content at each '|', SeparateGuideNode makes a node of
 * every sentence through Clone, and GuideBlockObj supplies the guide step they share. Ready-made
 * nodes fill in where a mission battle has no end node of its own.
 */
#include "SharedModel/Models/Story/StoryNode.h"

#include <algorithm>

#include "Core/Strings.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(StoryLinkage)
    MEMBERS(NextNodeId, OptionTitle, ConditionString, CostString, VisibleString, RewardString, GuideBlock)
END

DESCRIBE(StoryNode)
    MEMBERS(NodeId, Title, Content, NpcDesignId, EmotionAnimationType, RewardString, CostString, VisibleString,
            IsBlockOtherAction)
    MEMBER(NodeLinkages, OmitDefault)
    MEMBERS(StoryNodeType, SceneType, BackgroundAssetId, ConfigString, WinNodeId, LoseNodeId, IsKey)
    MEMBER(GuideMissionDesignId, Key("guide"))
    MEMBER(Position)
    MEMBER(UiEffects, Key("ue"), OmitDefault)
    MEMBER(SoundEffects, Key("se"), OmitDefault)
    MEMBER(GuideBlock, Key("gblock"))
    MEMBER(WaveCharacters, OmitDefault)
    // Unlisted: EnemyShip
END

bool StoryLinkage::CanBeChosen(const Ship& ship) const {
    // Asks for visibility and price only; the option's condition is weighed in IsOpen, against its
    // siblings.
    return ship.CheckRequirementString(VisibleString) && ship.HasEnoughItems(CostString);
}

// Expects all options of the node, in their order. The first one whose condition is set and met
// closes the others. With A unconditional and B's condition met, A is closed and B is open,
// provided that B is visible and can be paid. If B cannot be paid, A stays closed all the same.
bool StoryLinkage::IsOpen(std::span<const StoryLinkage> options, const Ship& ship) const {
    const auto only = std::ranges::find_if(options, [&](const StoryLinkage& option) {
        return !option.ConditionString.IsNullOrEmpty() && ship.CheckRequirementString(option.ConditionString);
    });
    // Two answers may lead to the same node.
    const bool isOther = only != options.end() && (only->NextNodeId != NextNodeId || only->OptionTitle != OptionTitle);
    return CanBeChosen(ship) && !isOther;
}

std::vector<std::string> StoryNode::StoryList() const {
    const std::vector<std::string_view> sentences = Core::SplitKeepEmpty(Content, '|');
    // The sentences are views into Content, so they are copied into strings that can outlive the
    // node.
    return {sentences.begin(), sentences.end()};
}

// The node's own block comes first. If it yields nothing or cannot be read, the block of the first
// way on is used, which may be absent as well.
std::optional<TaskGuideBlock> StoryNode::GuideBlockObj() const {
    try {
        if (const std::shared_ptr<TaskGuideBlock> own = Core::FromJson<TaskGuideBlock>(GuideBlock)) return *own;
    } catch (const Core::FormatError&) {
        // A text that is no step of a guide leaves the node an ordinary one.
    }
    // front() must not be called on an empty list, and a node without ways on has no block to
    // lend.
    return NodeLinkages.empty() ? std::nullopt : NodeLinkages.front().GuideBlock;
}

// True where something is given or paid, where the story ends for lack of a way on, or where the
// node is marked as key. A plain node that only leads on returns false.
bool StoryNode::SaveProgress() const {
    return !RewardString.IsNullOrEmpty() || !CostString.IsNullOrEmpty() || NodeLinkages.empty() || IsKey;
}

std::vector<StoryNode> StoryNode::SeparateGuideNode() const {
    const std::vector<std::string> sentences = StoryList();
    // A single sentence returns the whole node with all its fields, whereas the split nodes below
    // have only what Clone carries over.
    if (sentences.size() == 1) return {*this};
    const std::optional<TaskGuideBlock> step = GuideBlockObj();
    std::vector<StoryNode> nodes;
    for (const std::string& sentence : sentences) {
        // Only the last node keeps the ways on: of three sentences, the first two end up without
        // any. The nodes all share one NodeId, so their order in the list is what connects them.
        if (!nodes.empty()) nodes.back().NodeLinkages.clear();
        nodes.push_back(Clone());
        nodes.back().Content = sentence;
        // The earlier nodes lose their ways on, and with them the block that GuideBlockObj would
        // fall back on, so the step is written into each node. A block of the node's own has
        // already come along with Clone.
        if (step && GuideBlock.IsNullOrEmpty()) nodes.back().GuideBlock = step->ToJson();  // that of its first way
    }
    return nodes;
}

// Carries over only the fields named here. The others, such as the type, position and effects,
// start from their defaults, and a new field has to be added here to be kept.
StoryNode StoryNode::Clone() const {
    StoryNode clone;
    clone.NodeId = NodeId, clone.Title = Title, clone.Content = Content, clone.NpcDesignId = NpcDesignId;
    clone.NodeLinkages = NodeLinkages, clone.GuideBlock = GuideBlock;
    clone.RewardString = RewardString, clone.CostString = CostString;
    return clone;
}

// Clears the same fields that Clone copies; the rest, such as the type and position, keep their
// values.
void StoryNode::Reset() {
    NodeId = Title = Content = GuideBlock = RewardString = CostString = nullptr;
    NodeLinkages.clear();
    NpcDesignId = -1;
}

// Nodes made here have no ways on, so SaveProgress is true for them.
static StoryNode MakeNode(Text nodeId, Text title, Text content, StoryNodeType type) {
    StoryNode node;
    node.NodeId = std::move(nodeId), node.Title = std::move(title), node.Content = std::move(content);
    node.StoryNodeType = type;
    return node;
}

StoryNode StoryNode::FakeWinNode() {
    return MakeNode("FakeEndNode", "Win",
                    "Congratulations! (This mission battle misses the end story node '[[win->]]')",
                    StoryNodeType::None);
}

// Shares its id with the win node, so the two are told apart by their type or title, not by
// NodeId.
StoryNode StoryNode::FakeLoseNode() {
    return MakeNode("FakeEndNode", "Lose",
                    "Try again later.(This mission battle misses the end story node '[[lose->]]')",
                    StoryNodeType::MissionBattleLose);
}

// ---- Named, but read by nobody ----

void StoryNode::AddNode(Text targetId, Text condition, Text optionTitle, std::string_view guideBlock) {
    StoryLinkage linkage;
    linkage.NextNodeId = std::move(targetId);
    linkage.ConditionString = std::move(condition);
    linkage.OptionTitle = std::move(optionTitle);
    // The stripped text serves only to recognise an empty block, so "{ }" is skipped like "{}".
    // What gets read is the text as given.
    const std::string plain = Core::ReplaceAll(Core::Trim(guideBlock), " ", "");
    if (!plain.empty() && plain != "{}") Core::ReadJson(guideBlock, linkage.GuideBlock);
    NodeLinkages.push_back(std::move(linkage));
}

StoryNode StoryNode::DailyAttemptLimitErrorNode() {
    return MakeNode("FakeLimitErrorNode", "Try this tomorrow",
                    "Sorry, you reached the maximum attempts for this mission today. Come and try tomorrow.",
                    StoryNodeType::None);
}

DESCRIBE(DialogJson)
    MEMBERS(Text)
END

}  // namespace SharedModel
