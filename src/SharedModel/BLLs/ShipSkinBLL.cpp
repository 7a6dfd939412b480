#include "SharedModel/BLLs/ShipSkinBLL.h"

#include "Core/Strings.h"
#include "SharedModel/Models/Designs/Race.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Validations/Validations.h"

namespace SharedModel {

bool ShipSkinBLL::IsFirstPaint(const ShipSkinDesign& skin, const Race& people) {
    return Core::Contains(skin.Tags.Value(), "onboarding") &&
           Core::Contains(skin.Tags.Value(), people.GetShipFactionSkinTag());
}

BuyShipSkinResult ShipSkinBLL::BuyShipSkin(ORVUser& user, Item& korrinItem, const ShipSkinDesign& shipSkinDesign) {
    const ValidationResult validation = ValidationComposite()
                                            .AddValidation(IsUnlockShipSkinValid(shipSkinDesign.Id, user))
                                            .AddValidation(IsKorrinEnough(shipSkinDesign.Price, korrinItem))
                                            .Validate();
    if (!validation.IsValid()) return {validation};
    korrinItem.Quantity -= shipSkinDesign.Price;
    std::string& owned = user.UnlockedShipSkinIds.Edit();
    owned += (owned.empty() ? "" : ",") + std::to_string(shipSkinDesign.Id);
    return {{}, &user, &korrinItem};
}

UpdateShipSkinResult ShipSkinBLL::UpdateShipSkin(const ORVUser& user, Ship& ship,
                                                 const ShipSkinDesign& shipSkinDesign) {
    const ValidationResult validation = IsShipSkinOwned(shipSkinDesign.Id, user)();
    if (!validation.IsValid()) return {validation};
    ship.ActiveLayout()->CurrentShipSkinDesignId = shipSkinDesign.Id;
    return {{}, ship.ActiveLayout()};
}

}  // namespace SharedModel
