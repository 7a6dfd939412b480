#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct BuyShipLayoutResult;
struct DeleteShipLayoutResult;
struct EditShipLayoutNameResult;
struct LoadShipLayoutResult;
struct SaveShipLayoutResult;
struct Ship;
struct ShipLayout;
struct SwapItemShipLayoutResult;
struct ValidateShipLayoutChangeResult;

// Saved layouts: buying, loading, saving, renaming.
struct ShipLayoutSlots {
    int GetShipLayoutCapacity() const;  // as research allows
    BuyShipLayoutResult BuyShipLayout();
    SaveShipLayoutResult SaveShipLayout(int shipLayoutId);
    DeleteShipLayoutResult DeleteShipLayout(int shipLayoutId);
    EditShipLayoutNameResult EditShipLayoutName(int shipLayoutId, Text name);

    // What the template would be once it is loaded. Rooms under construction that it lacks are in its way.
    ValidateShipLayoutChangeResult ValidateShipLayoutChange(const ShipLayout& templateLayout) const;
    // The template becomes the active layout, stocked with the ammunition and the modules that the ship has.
    LoadShipLayoutResult LoadShipLayout(int shipLayoutId);
    SwapItemShipLayoutResult SwapItemShipLayout(std::shared_ptr<ShipLayout> templateLayout);
    void RemoveNonExistCharactersFromLayout(ShipLayout& layout) const;
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
