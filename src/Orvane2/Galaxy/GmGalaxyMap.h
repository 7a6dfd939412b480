#pragma once
#include "SharedModel/Models/Designs/StarSystem.h"

namespace Orvane2 {

// A way between two stars as the map shows it: lit from the ends that are explored in full.
class StarSystemLinkNode {
public:
    explicit StarSystemLinkNode(const SharedModel::StarSystemLink& design) : _design(&design) {}
    int Id() const { return _design->Id; }
    int FromStarSystemNode() const { return _design->FromStarSystemId; }
    int ToStarSystemNode() const { return _design->ToStarSystemId; }
    int TravelTime() const { return _design->TravelTime; }
    bool IsTwoWay() const { return _design->IsTwoWay; }
    bool CanTravelFrom() const;
    bool CanTravelTo() const;

private:
    const SharedModel::StarSystemLink* _design;
};

// All of them, by the stars at their ends.
class ORVGalaxyMap {
public:
    void InitializeMapData();  // once
    // The ways that leave a star.
    std::vector<const StarSystemLinkNode*> GetSystemLinksBySystemNodeId(int starSystemId) const;

private:
    SharedModel::OrderedMap<int, SharedModel::OrderedMap<int, std::shared_ptr<const StarSystemLinkNode>>> _links;
};

}  // namespace Orvane2
