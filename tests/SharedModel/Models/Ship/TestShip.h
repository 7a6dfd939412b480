#pragma once
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

// A ship of hull design 1 without anything on it.
inline std::shared_ptr<Ship> MakeShip() {
    auto ship = std::make_shared<Ship>();
    ship->Id = 70;
    ship->ShipDesignId = 1;
    ship->Rooms = MakeList<Room>();
    ship->Items = MakeList<Item>();
    ship->ShipLayouts = MakeList<ShipLayout>();
    ship->ShipLayouts->push_back(std::make_shared<ShipLayout>());
    return ship;
}

// A room of the ship that stands in its inventory.
inline Room& AddRoom(Ship& ship, int id, int designId) {
    auto room = std::make_shared<Room>();
    room->Id = id;
    room->RoomDesignId = designId;
    ship.Rooms->push_back(room);
    return *room;
}

inline Room& PlaceRoom(Ship& ship, int id, int designId, int row, int column, RoomStatus status = RoomStatus::Normal) {
    Room& room = AddRoom(ship, id, designId);
    room.RoomLayout = std::make_shared<RoomLayout>();
    room.RoomLayout->Id = id;
    room.RoomLayout->Row = row;
    room.RoomLayout->Column = column;
    room.RoomLayout->RoomLayoutStatus = status;
    ship.ActiveLayout()->RoomLayouts().Set(id, room.RoomLayout);
    return room;
}

inline Item& AddItem(Ship& ship, int id, int designId, int quantity) {
    auto item = std::make_shared<Item>();
    item->Id = id;
    item->ItemDesignId = designId;
    item->Quantity = quantity;
    ship.Items->push_back(item);
    return *item;
}

}  // namespace SharedModel
