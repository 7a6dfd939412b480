/*
 * Measures what a large ship costs as pure data: reading its derived numbers, and taking over
 * changed records. LargeShip fills the design tables and then builds a ship whose rooms and items
 * refer to them by id, with Designs and Add as its helpers. Both promises build this ship before
 * the clock starts and then measure repeated calls on the same one.
 */
#include "Promise.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

using namespace SharedModel;

template <class T>
static DesignMap<T> Designs(int count, auto fill) {
    auto designs = std::make_shared<OrderedMap<int, std::shared_ptr<T>>>();
    for (int id = 1; id <= count; ++id) {
        auto design = std::make_shared<T>();
        design->Id = id;
        // Runs after the id is set, because the callers derive types from it.
        fill(*design);
        designs->Set(id, std::move(design));
    }
    return designs;
}

// Appends without looking for the id, and creates the list if it is still null. The reference
// stays valid when the list grows, since the list holds pointers.
template <class T>
static T& Add(List<T>& list, int id) {
    if (!list) list = MakeList<T>();
    list->push_back(std::make_shared<T>());
    list->back()->Id = id;
    return *list->back();
}

// 60 rooms of every type side by side, a crew of 60 and 300 stacks of items.
static std::shared_ptr<Ship> LargeShip() {
    ShipDesign::PopulateDesigns(
        Designs<ShipDesign>(1, [](ShipDesign& design) { design.Rows = 20, design.Columns = 30; }));
    RoomDesign::PopulateDesigns(Designs<RoomDesign>(36, [](RoomDesign& design) {
        design.RoomType = static_cast<RoomType>(design.Id);
        design.Rows = design.Columns = 2;
        design.Capacity = design.MaxSystemPower = 5;
        design.ManufactureType = static_cast<ItemType>(design.Id % 6);
        design.ItemRank = 1;
    }));
    ItemDesign::PopulateDesigns(Designs<ItemDesign>(300, [](ItemDesign& design) {
        design.ItemType = static_cast<ItemType>(design.Id % 12);
        design.ItemSpace = design.Rank = 1;
    }));
    auto ship = std::make_shared<Ship>();
    ship->ShipDesignId = 1;
    Add(ship->ShipLayouts, 1);
    for (int id = 1; id <= 300; ++id) Add(ship->Items, id).ItemDesignId = id;
    for (int i = 0; i < 60; ++i) {
        Room& room = Add(ship->Rooms, i + 1);
        // 60 rooms share 36 designs: designs 1 to 24 are used twice, 25 to 36 once.
        room.RoomDesignId = i % 36 + 1;
        room.RoomLayout = std::make_shared<RoomLayout>();
        room.RoomLayout->Id = room.Id;
        // Rooms are 2 x 2, twelve to a band: i = 25 lands in row 4, column 2. All 60 fill rows 0
        // to 9 and columns 0 to 23, within the 20 x 30 of the hull.
        room.RoomLayout->Row = i / 12 * 2;
        room.RoomLayout->Column = i % 12 * 2;
        const int crew = Add(ship->Characters, i + 1).Id;
        room.RoomLayout->CharacterLayouts.Set(crew, std::make_shared<CharacterLayout>(CharacterLayout{.Id = crew}));
        // Room and layout hold the same object, so a change made through one is seen through the
        // other.
        ship->ActiveLayout()->RoomLayouts().Set(room.Id, room.RoomLayout);
    }
    return ship;
}

PROMISE("all numbers of a ship of 60 rooms", "µs", 50) {
    const std::shared_ptr<Ship> ship = LargeShip();
    ship->RoomsWithHp = ship->Rooms;
    return Benchmarks::Microseconds([&] {
        using Benchmarks::Keep;
        Keep(ship->FullHp()), Keep(ship->MaxPower()), Keep(ship->PowerLeft()), Keep(ship->MaxShieldPure());
        Keep(ship->TotalCurrentShield()), Keep(ship->TotalPilotPercentage());
        Keep(ship->TotalMinerals()), Keep(ship->TotalGas()), Keep(ship->TotalKorrin()), Keep(ship->TotalDovePoint());
        Keep(ship->AvailableMineralStorage()), Keep(ship->AvailableGasStorage());
        Keep(ship->AvailableEquipmentStorage()), Keep(ship->ItemCapacity()), Keep(ship->TotalItemSpaceUsed());
        Keep(ship->CrewCapacity()), Keep(ship->AvailableCharacterCapacity()), Keep(ship->MaximumAICommands());
        Keep(ship->GetReactorPowerGenerated()), Keep(ship->InventoryRooms()), Keep(ship->InventoryCharacters());
    });
}

PROMISE("an answer with 100 changed records taken over", "µs", 100) {
    const std::shared_ptr<Ship> ship = LargeShip();
    ChangedRecords<Item> items;
    ChangedRecords<Room> rooms;
    ChangedRecords<RoomLayout> places;
    // Copies of the ship's own records, with items 6, 12 and so on to 300: 50 items, 25 rooms and
    // 25 places. Their ids exist already, so updating is measured and not creating.
    for (int i = 1; i <= 50; ++i) items.Set(i * 6, std::make_shared<Item>(*ship->GetItem(i * 6)));
    for (int i = 1; i <= 25; ++i) {
        rooms.Set(i, std::make_shared<Room>(*ship->GetRoom(i)));
        places.Set(i, std::make_shared<RoomLayout>(*ship->FindRoomLayout(i)));
    }
    return Benchmarks::Microseconds([&] {
        ship->UpdateOrCreateUserItems(items);
        ship->UpdateOrCreateUserRooms(rooms);
        ship->UpdateOrCreateRoomLayout(places);
    });
}
