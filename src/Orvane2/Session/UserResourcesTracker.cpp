/*
 * Tells by how much the ship's korrin, minerals and gas have changed since it was last asked.
 * Count reads the present quantities, with 0 for a missing ship or item, and _known keeps those of
 * the last call. Only the net change between two calls is seen.
 */
#include "Orvane2/Session/UserResourcesTracker.h"

#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

UserResourcesTracker::UserResourcesTracker(std::shared_ptr<SharedModel::Ship> ship)
    : _ship(std::move(ship)), _known(Count()) {}

UserResourcesTracker::Resources UserResourcesTracker::Count() const {
    if (!_ship) return {};
    const auto quantity = [](const SharedModel::Item* item) { return item ? item->Quantity : 0; };
    return {quantity(_ship->KorrinOvItem()), quantity(_ship->MineralOvItem()), quantity(_ship->GasOvItem())};
}

int UserResourcesTracker::ShipLevel() const {
    const SharedModel::ShipDesign* const design = _ship ? _ship->ShipDesign() : nullptr;
    return design ? design->ShipLevel : 1;
}

UserResourcesTracker::Resources UserResourcesTracker::GetAndResetResourcesChange() {
    // With 100 known and 70 now the change is -30; asked again at once, it is 0.
    const Resources before = std::exchange(_known, Count());
    return {_known.Korrin - before.Korrin, _known.Mineral - before.Mineral, _known.Gas - before.Gas};
}

}  // namespace Orvane2
