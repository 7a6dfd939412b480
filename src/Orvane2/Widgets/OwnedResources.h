#pragma once
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace Orvane2 {

// What the player can spend, at the edge of screens that sell something.
class OwnedResources : public Engine::Component {
public:
    Engine::Handle<TenvoEngine::ResourcesCostUIController> amounts;
    bool hasResearchPoints = false;  // they count where something is researched
    void OnStart() override;
    void OnDestroy() override { _changes.Cleanup(); }
    COMPONENT

private:
    void UpdateUI();
    std::vector<int> Currencies() const;
    ModelUpdateTracker _changes;
};

}  // namespace Orvane2
