#include "Orvane2/Widgets/OwnedResources.h"

#include <algorithm>

#include "Orvane2/Session/DataController.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

namespace Constant = SharedModel::Constant;

DESCRIBE_COMPONENT(OwnedResources, Engine::Component)
    MEMBERS(amounts, hasResearchPoints)
END

std::vector<int> OwnedResources::Currencies() const {
    std::vector<int> currencies{Constant::GAS_ITEM_DESIGN_ID, Constant::MINERAL_ITEM_DESIGN_ID,
                                Constant::KORRIN_ITEM_DESIGN_ID};
    if (hasResearchPoints) currencies.insert(currencies.begin(), Constant::RESEARCHPOINT_ITEM_DESIGN_ID);
    return currencies;
}

void OwnedResources::OnStart() {
    const std::shared_ptr<SharedModel::Ship>& ship = DataController::Instance()->Ship();
    const auto update = [this] { UpdateUI(); };
    const std::vector<int> currencies = Currencies();
    _changes.AddTracker(ship, update);
    for (const auto& item : SharedModel::Each(ship->Items))  // what is set aside changes only its item
        if (std::ranges::count(currencies, item->ItemDesignId)) _changes.AddTracker(item, update);
    UpdateUI();
}

void OwnedResources::UpdateUI() {
    const SharedModel::Ship& ship = *DataController::Instance()->Ship();
    TenvoEngine::ResourcesCostUIController::Costs owned;
    for (const int currency : Currencies())
        owned.push_back(std::make_shared<SharedModel::ParseEntity>(
            currency, ship.GetItemCountByItemDesignIdWithReservedCount(currency)));
    const TenvoEngine::ResourcesCostUIConfig config{.ShowZeroValue = true};
    amounts->UpdateUI(owned, &config);
}

}  // namespace Orvane2
