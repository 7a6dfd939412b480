#include "Orvane2/Galaxy/GmGalaxyMap.h"

#include "SharedModel/DesignManagers/GalaxyManager.h"

namespace Orvane2 {

static bool IsExplored(int starSystemId) {
    return SharedModel::GalaxyManager::GetStarSystemExploredPercentage(starSystemId) >= 100;
}
bool StarSystemLinkNode::CanTravelFrom() const { return IsExplored(FromStarSystemNode()); }
bool StarSystemLinkNode::CanTravelTo() const { return IsExplored(ToStarSystemNode()); }

void ORVGalaxyMap::InitializeMapData() {
    if (!_links.empty()) return;
    for (const SharedModel::StarSystemLink* const design : SharedModel::StarSystemLink::AllDesignsList()) {
        const auto link = std::make_shared<const StarSystemLinkNode>(*design);
        _links[design->FromStarSystemId].Set(design->ToStarSystemId, link);
        if (design->IsTwoWay) _links[design->ToStarSystemId].Set(design->FromStarSystemId, link);
    }
}

std::vector<const StarSystemLinkNode*> ORVGalaxyMap::GetSystemLinksBySystemNodeId(int starSystemId) const {
    std::vector<const StarSystemLinkNode*> links;
    if (const auto* const leaving = _links.Find(starSystemId))
        for (const auto& [toId, link] : *leaving) links.push_back(link.get());
    return links;
}

}  // namespace Orvane2
