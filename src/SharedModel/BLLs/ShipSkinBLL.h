#pragma once
#include "SharedModel/Models/Results.h"

namespace SharedModel {

struct Race;
struct ShipSkinDesign;

struct BuyShipSkinResult : ResultBase {
    ORVUser* User = nullptr;
    Item* KorrinItem = nullptr;
};
struct UpdateShipSkinResult : ResultBase {
    std::shared_ptr<SharedModel::ShipLayout> ShipLayout;
};

// What the server does with paint jobs. A refusal changes nothing.
struct ShipSkinBLL {
    // Whether a first ship of that people can be had in it.
    static bool IsFirstPaint(const ShipSkinDesign& skin, const Race& people);
    static BuyShipSkinResult BuyShipSkin(ORVUser& user, Item& korrinItem, const ShipSkinDesign& shipSkinDesign);
    static UpdateShipSkinResult UpdateShipSkin(const ORVUser& user, Ship& ship, const ShipSkinDesign& shipSkinDesign);
};

}  // namespace SharedModel
