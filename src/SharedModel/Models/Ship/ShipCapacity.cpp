#include "SharedModel/Models/Ship/ShipCapacity.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// The working rooms whose design passes the test, with an amount of each.
template <class Test>
static RoomAmounts WorkingRooms(const Ship& ship, Test test, int RoomDesign::* amount, int least = 1) {
    RoomAmounts rooms;
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms)) {
        const RoomDesign& design = room->Design();
        if (test(design) && design.*amount >= least && ship.IsBuilt(*room)) rooms.Set(room.get(), design.*amount);
    }
    return rooms;
}

template <class Test>
static int SumCapacity(const Ship& ship, Test test) {
    int capacity = 0;
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms))
        if (test(room->Design()) && ship.IsBuilt(*room)) capacity += room->Design().Capacity;
    return capacity;
}

static auto OfType(RoomType roomType) {
    return [=](const RoomDesign& design) { return design.RoomType == roomType; };
}

static auto Makes(ItemType itemType) {
    return [=](const RoomDesign& design) { return design.ManufactureType == itemType; };
}

// A mine holds what it makes until it is collected; only true storage rooms add to the ship's stock of resources.
static auto Stores(ItemType itemType, int rank) {
    return [=](const RoomDesign& design) {
        return design.ManufactureType == itemType && design.ItemRank == rank &&
               (design.CategoryType != CategoryType::Resources || design.RoomType == RoomType::Storage);
    };
}

int ShipCapacity::TotalItemStorage(ItemType itemType, int rank) const {
    return SumCapacity(Self(), Stores(itemType, rank));
}

template <class Test>
static int SumItemSpace(const Ship& ship, Test test) {
    int64_t space = 0;
    for (const std::shared_ptr<Item>& item : Each(ship.Items)) {
        const ItemDesign& design = OrBlank(item->ItemDesign());
        if (test(design)) space += int64_t{item->Quantity} * design.ItemSpace;
    }
    return Core::ClampToInt32(space);
}

int ShipCapacity::UsedItemStorage(ItemType itemType, int rank) const {
    return SumItemSpace(Self(),
                        [&](const ItemDesign& design) { return design.ItemType == itemType && design.Rank == rank; });
}

int ShipCapacity::AvailableItemStorage(ItemType itemType, int rank) const {
    return std::max(TotalItemStorage(itemType, rank) - UsedItemStorage(itemType, rank), 0);
}

int ShipCapacity::TotalMineralStorage() const {
    return TotalItemStorage(ItemType::Mineral, 1) + OrBlank(Self().ShipDesign()).MineralCapacity;
}
int ShipCapacity::UsedMineralStorage() const { return UsedItemStorage(ItemType::Mineral, 1); }

int ShipCapacity::TotalGasStorage() const {
    return TotalItemStorage(ItemType::Gas, 1) + OrBlank(Self().ShipDesign()).GasCapacity;
}
int ShipCapacity::UsedGasStorage() const { return UsedItemStorage(ItemType::Gas, 1); }

int ShipCapacity::TotalEquipmentStorage() const {
    return TotalItemStorage(ItemType::Equipment, 1) + OrBlank(Self().ShipDesign()).EquipmentCapacity;
}
int ShipCapacity::UsedEquipmentStorage() const { return UsedItemStorage(ItemType::Equipment, 1); }

int ShipCapacity::MineralCapacity() const {
    return OrBlank(Self().ShipDesign()).MineralCapacity + SumCapacity(Self(), Makes(ItemType::Mineral));
}

int ShipCapacity::GasCapacity() const {
    return OrBlank(Self().ShipDesign()).GasCapacity + SumCapacity(Self(), Makes(ItemType::Gas));
}

int ShipCapacity::ItemCapacity() const {
    return OrBlank(Self().ShipDesign()).EquipmentCapacity + SumCapacity(Self(), [](const RoomDesign& design) {
               return design.RoomType == RoomType::Storage && design.ManufactureType == ItemType::Equipment;
           });
}

int ShipCapacity::TotalItemSpaceUsed() const {
    return SumItemSpace(Self(), [](const ItemDesign& design) { return design.ItemType == ItemType::Equipment; });
}

int ShipCapacity::CrewCapacity() const {
    const bool isFleetShip = OrBlank(Self().ShipDesign()).ShipType == ShipType::Alliance;
    return SumCapacity(Self(), OfType(isFleetShip ? RoomType::Council : RoomType::Bedroom));
}

int ShipCapacity::TotalCrewInShip() const {
    return Self().ActiveLayout() ? Self().ActiveLayout()->TotalCrewsOnBoard() : 0;
}

bool ShipCapacity::HasBedFor(const Character& newcomer) const {
    return newcomer.IsBorrowedCrew() || TotalCrewInShip() < CrewCapacity();
}

int ShipCapacity::TotalBedroomCapacity() const { return SumCapacity(Self(), OfType(RoomType::Bedroom)); }

int ShipCapacity::AvailableAndroidCharacterCapacity() const {
    int capacity = 0;
    for (const std::shared_ptr<Room>& room : Each(Self().RoomsWithHp))
        if (room->RoomType() == RoomType::Android && Self().IsBuilt(*room))
            capacity += room->Design().Columns - static_cast<int>(room->AndroidCharacters.size());
    return capacity;
}

int ShipCapacity::MaximumAICommands() const {
    const ORVUser* const user = Self().User;
    return user && user->UserType == UserType::Mission ? 999 : SumCapacity(Self(), OfType(RoomType::Command));
}

int ShipCapacity::MaximumCrewAICommands() const {
    constexpr int broughtAlong = 3;
    return std::max(MaximumAICommands(), broughtAlong);
}

int ShipCapacity::TotalFunctioningReactors() const {
    return static_cast<int>(WorkingRooms(Self(), OfType(RoomType::Reactor), &RoomDesign::MaxPowerGenerated, 0).size());
}

RoomAmounts ShipCapacity::GetRoomsForMineralCapacity() const {
    return WorkingRooms(Self(), Stores(ItemType::Mineral, 1), &RoomDesign::Capacity);
}
RoomAmounts ShipCapacity::GetRoomsForGasCapacity() const {
    return WorkingRooms(Self(), Stores(ItemType::Gas, 1), &RoomDesign::Capacity);
}
RoomAmounts ShipCapacity::GetRoomsForCrewCapacity() const {
    return WorkingRooms(Self(), OfType(RoomType::Bedroom), &RoomDesign::Capacity, 0);
}
RoomAmounts ShipCapacity::GetRoomsForEnergyCapacity() const {
    return WorkingRooms(Self(), OfType(RoomType::Reactor), &RoomDesign::MaxPowerGenerated);
}
RoomAmounts ShipCapacity::GetRoomsForShieldCapacity() const {
    return WorkingRooms(Self(), OfType(RoomType::Shield), &RoomDesign::Capacity);
}

int ShipCapacity::GetNumberOfEquippedItem(int itemId, const ShipLayout& layout) {
    int count = 0;
    for (const auto& [roomId, room] : layout.RoomLayouts())
        for (const auto& [characterId, character] : room->CharacterLayouts)
            for (const ItemLayout& item : character->ItemLayouts) count += item.Id == itemId;
    return count;
}

std::vector<std::shared_ptr<Room>> ShipCapacity::InventoryRooms() const {
    std::vector<std::shared_ptr<Room>> rooms;
    for (const std::shared_ptr<Room>& room : Each(Self().Rooms))
        if (!Self().FindRoomLayout(room->Id)) rooms.push_back(room);
    return rooms;
}

std::vector<std::shared_ptr<Character>> ShipCapacity::InventoryCharacters() const {
    std::vector<std::shared_ptr<Character>> characters;
    for (const std::shared_ptr<Character>& character : Each(Self().Characters))
        if (!Self().GetCharacterRoomLayout(character->Id)) characters.push_back(character);
    return characters;
}

// ---- Named, but read by nobody ----

int ShipCapacity::GetReactorPowerGenerated() const {
    int power = 0;
    for (const auto& [room, generated] : GetRoomsForEnergyCapacity()) power += generated;
    return power;
}

}  // namespace SharedModel
