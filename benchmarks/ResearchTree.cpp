#include "Promise.h"
#include "SharedModel/DesignManagers/ResearchManager.h"

namespace SharedModel {

// Chains of five steps that begin at any level of the laboratory and climb with every second step.
static void InstallResearch(int count) {
    auto designs = std::make_shared<OrderedMap<int, std::shared_ptr<ResearchDesign>>>();
    for (int id = 1; id <= count; ++id) {
        const int chain = (id - 1) / 5, step = (id - 1) % 5;
        auto design = std::make_shared<ResearchDesign>();
        design->Id = id, design->AvailabilityMask = 1;
        design->RequiredLabLevel = 1 + chain % 10 + step / 2;
        design->RootResearchDesignId = id - step;
        if (step) design->RequiredResearchDesignId = id - 1;
        designs->Add(id, design);
    }
    ResearchDesign::PopulateDesigns(designs);
}

PROMISE("research tree of 500 designs, without its lines", "µs", 1000) {
    auto hull = std::make_shared<ShipDesign>();
    hull->Id = 1, hull->ShipLevel = 12;
    ShipDesign::PopulateDesigns(std::make_shared<OrderedMap<int, std::shared_ptr<ShipDesign>>>(
        std::initializer_list<std::pair<int, std::shared_ptr<ShipDesign>>>{{1, hull}}));
    InstallResearch(500);
    return Benchmarks::Microseconds([] {
        DesignTables::NextGeneration();  // what is kept from before does not count
        Benchmarks::Keep(ResearchManager::GetResearchDesignTreeCollection());
    });
}

}  // namespace SharedModel
