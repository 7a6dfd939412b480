#include "SharedModel/Models/Designs/MissionTree.h"

#include <algorithm>
#include <set>

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Helpers/CostRewardRequirementMethodHelper.h"
#include "SharedModel/Models/Designs/MissionDesign.h"

namespace SharedModel {

DESCRIBE(MissionDesignLink)
    MEMBERS(childDesignId, parentDesignId)
END

DESCRIBE(MissionWebUINode)
    MEMBERS(missionDesignId, x, y)
END

using Links = std::vector<MissionDesignLink>;
using Tree = std::vector<MissionWebUINode>;

static void AddOnce(Links& links, const MissionDesignLink& link) {
    if (std::ranges::find(links, link) == links.end()) links.push_back(link);
}

// The number behind the last "mission:" that has one.
static std::optional<int> RequiredMission(std::string_view clause) {
    constexpr std::string_view Key = "mission:";
    for (size_t at = clause.rfind(Key); at != clause.npos; at = at ? clause.rfind(Key, at - 1) : clause.npos) {
        const std::string_view rest = clause.substr(at + Key.size());
        const auto end = std::ranges::find_if_not(rest, Core::IsDigit);
        if (end != rest.begin()) return Core::TryParseInt({rest.begin(), end});
    }
    return {};
}

static MissionWebUINode* Find(Tree& nodes, int missionDesignId) {
    const auto found = std::ranges::find(nodes, missionDesignId, &MissionWebUINode::missionDesignId);
    return found == nodes.end() ? nullptr : &*found;
}

// Adds what requires the node to its right and what it requires to its left, and so on from there.
static void Expand(const MissionWebUINode node, const Links& available, Tree& nodes, Links& used) {
    for (const bool toChildren : {true, false}) {
        int placed = 0;
        for (const MissionDesignLink& link : available) {
            if ((toChildren ? link.parentDesignId : link.childDesignId) != node.missionDesignId) continue;
            AddOnce(used, link);
            const int other = toChildren ? link.childDesignId : link.parentDesignId;
            if (Find(nodes, other)) continue;
            nodes.push_back({other, node.x + (toChildren ? 1 : -1), node.y + placed++});
            Expand(MissionWebUINode(nodes.back()), available, nodes, used);
        }
    }
}

// Puts everything that follows from the node into its row. `above` holds the way here: missions that require each
// other in a circle stop it.
static void Reposition(const MissionWebUINode node, const Links& used, Tree& nodes, std::set<int>& above) {
    above.insert(node.missionDesignId);
    for (const MissionDesignLink& link : used) {
        if (link.parentDesignId != node.missionDesignId || above.contains(link.childDesignId)) continue;
        MissionWebUINode& child = *Find(nodes, link.childDesignId);
        child.x = node.x + 1, child.y = node.y;
        Reposition(child, used, nodes, above);
    }
    above.erase(node.missionDesignId);
}

// ---- Named, but read by nobody ----

Links MissionDesign::BuildLinks() {
    Links links;
    for (const MissionDesign* design : AllDesignsList()) {
        if (design->RequirementString.IsNullOrEmpty()) continue;
        std::string requirement =
            CostRewardRequirementMethodHelper::StandarlizeRequirementString(design->RequirementString);
        requirement = Core::ReplaceAll(requirement, "||", "&&");
        for (std::string_view clause : Core::SplitKeepEmpty(requirement, "&&")) {
            if (!Core::Contains(clause, "mission")) continue;
            const std::optional<int> required = RequiredMission(clause);
            if (!required)
                throw Core::FormatError(Core::FormatText("Invalid mission requirement in {0} of missionDesignId = {1}",
                                                         design->RequirementString, design->Id));
            AddOnce(links, {design->Id, *required});
        }
    }
    return links;
}

std::pair<Tree, Links> MissionDesign::BuildTree() const {
    Tree nodes{{Id, 0, 0}};
    Links used;
    Expand(nodes.front(), BuildLinks(), nodes, used);

    const int left = std::min(0, std::ranges::min(nodes, {}, &MissionWebUINode::x).x);
    const int top = std::min(0, std::ranges::min(nodes, {}, &MissionWebUINode::y).y);
    std::vector<MissionWebUINode*> roots;
    for (MissionWebUINode& node : nodes) {
        node.x -= left, node.y -= top;
        if (std::ranges::find(used, node.missionDesignId, &MissionDesignLink::childDesignId) == used.end())
            roots.push_back(&node);
    }
    std::ranges::stable_sort(roots, std::greater(), [&](const MissionWebUINode* root) {
        return std::ranges::count(used, root->missionDesignId, &MissionDesignLink::parentDesignId);
    });
    for (int row = 0; MissionWebUINode * root : roots) {
        root->x = 0, root->y = row++;
        std::set<int> above;
        Reposition(*root, used, nodes, above);
    }
    return {std::move(nodes), std::move(used)};
}

}  // namespace SharedModel
