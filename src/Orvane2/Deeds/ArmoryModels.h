#pragma once
#include "SharedModel/Models/ShipLayout/AmmoLayout.h"

namespace Orvane2 {

// What a room holds of one kind of ammunition, craft or android, as its record stands at the moment.
struct AmmoDataModel {
    const SharedModel::ItemDesign* ItemDesign = nullptr;
    bool Available = false;                                                      // research has opened it
    int QueueAmmoQuantity = 0, CompletedAmmoQuantity = 0, UsedAmmoQuantity = 0;  // used up in battles
    int RemainBuildTime = 0;            // of those that are ordered, in seconds
    float BuildProgressPercentage = 0;  // how much of them is still to be built: 1 before it begins

    int TotalAmmoQueue() const { return QueueAmmoQuantity + CompletedAmmoQuantity + UsedAmmoQuantity; }

    using ByDesign = SharedModel::OrderedMap<int, AmmoDataModel>;
    // What is there. The layout is brought up to now.
    static ByDesign ParseAmmoLayout(SharedModel::AmmoLayout& ammo);
    // And all else that such a room can build.
    static ByDesign ParseFullAmmoLayout(const SharedModel::RoomDesign& room, SharedModel::AmmoLayout& ammo);
};

}  // namespace Orvane2
