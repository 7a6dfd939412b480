#pragma once
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace Orvane2 {

// Hears of changes of the player's ship and of what it can spend: a cost that is set aside changes only its item.
void TrackShipAndCurrencies(ModelUpdateTracker& tracker, const std::function<void()>& changed);

// What the player can spend, at the edge of screens that sell something.
class OwnedResources : public Engine::Component {
public:
    Engine::Handle<TenvoEngine::ResourcesCostUIController> amounts;
    SharedModel::CurrencyType points{};  // of research or training, where they count
    void OnStart() override;
    void OnDestroy() override { _changes.Cleanup(); }
    COMPONENT

private:
    void UpdateUI();
    ModelUpdateTracker _changes{*this};
};

}  // namespace Orvane2
