#include "Orvane2/Widgets/OwnedResources.h"

#include <algorithm>

#include "Orvane2/Session/DataController.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

namespace Constant = SharedModel::Constant;

DESCRIBE_COMPONENT(OwnedResources, Engine::Component)
    MEMBERS(amounts, points)
END

void TrackShipAndCurrencies(ModelUpdateTracker& tracker, const std::function<void()>& changed) {
    const std::shared_ptr<SharedModel::Ship>& ship = DataController::Instance()->Ship();
    tracker.AddTracker(ship, changed);
    for (const auto& item : SharedModel::Each(ship->Items))
        if (SharedModel::IsCurrency(item->ItemDesignId)) tracker.AddTracker(item, changed);
}

void OwnedResources::OnStart() {
    TrackShipAndCurrencies(_changes, [this] { UpdateUI(); });
    UpdateUI();
}

void OwnedResources::UpdateUI() {
    const SharedModel::Ship& ship = PlayersShip();
    std::vector<int> currencies{Constant::GAS_ITEM_DESIGN_ID, Constant::MINERAL_ITEM_DESIGN_ID,
                                Constant::KORRIN_ITEM_DESIGN_ID};
    if (points != SharedModel::CurrencyType::Unknown)
        currencies.insert(currencies.begin(), points == SharedModel::CurrencyType::TrainingPoint
                                                  ? Constant::TRAINING_ITEM_DESIGN_ID
                                                  : Constant::RESEARCHPOINT_ITEM_DESIGN_ID);
    TenvoEngine::ResourcesCostUIController::Costs owned;
    for (const int currency : currencies)
        owned.push_back(std::make_shared<SharedModel::ParseEntity>(
            currency, ship.GetItemCountByItemDesignIdWithReservedCount(currency)));
    const TenvoEngine::ResourcesCostUIConfig config{.ShowZeroValue = true};
    amounts->UpdateUI(owned, &config);
}

}  // namespace Orvane2
