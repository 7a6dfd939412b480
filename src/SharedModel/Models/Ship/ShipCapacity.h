#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Character;
struct Room;
struct Ship;
struct ShipLayout;
enum class ItemType : int;

// Amounts by room, in the order of the ship's rooms.
using RoomAmounts = OrderedMap<Room*, int>;

// What the ship can hold, and what it holds. Only working rooms count. Rules that look alike differ in the kind and the
// rank of room that they ask for.
struct ShipCapacity {
    int TotalItemStorage(ItemType itemType, int rank) const;
    int UsedItemStorage(ItemType itemType, int rank) const;
    int AvailableItemStorage(ItemType itemType, int rank) const;  // never below 0
    int TotalMineralStorage() const;
    int UsedMineralStorage() const;
    int AvailableMineralStorage() const { return TotalMineralStorage() - UsedMineralStorage(); }
    int TotalGasStorage() const;
    int UsedGasStorage() const;
    int AvailableGasStorage() const { return TotalGasStorage() - UsedGasStorage(); }
    int TotalEquipmentStorage() const;
    int UsedEquipmentStorage() const;
    int AvailableEquipmentStorage() const { return TotalEquipmentStorage() - UsedEquipmentStorage(); }

    // As the player sees them and as requirements read them.
    int MineralCapacity() const;
    int GasCapacity() const;
    int ItemCapacity() const;
    int TotalItemSpaceUsed() const;
    int CrewCapacity() const;
    int TotalCrewInShip() const;
    bool HasBedFor(const Character& newcomer) const;  // a guest needs none

    int TotalBedroomCapacity() const;
    int AvailableAndroidCharacterCapacity() const;
    // Command rooms hold the orders of rooms and crew. Crew remember what they came aboard with also without one.
    int MaximumAICommands() const;
    int MaximumCrewAICommands() const;
    int TotalFunctioningReactors() const;

    // The rooms behind a capacity.
    RoomAmounts GetRoomsForMineralCapacity() const;
    RoomAmounts GetRoomsForGasCapacity() const;
    RoomAmounts GetRoomsForCrewCapacity() const;
    RoomAmounts GetRoomsForEnergyCapacity() const;
    RoomAmounts GetRoomsForShieldCapacity() const;

    // How often the crew of a layout wears the item.
    static int GetNumberOfEquippedItem(int itemId, const ShipLayout& layout);
    // What stands in no room of the active layout.
    std::vector<std::shared_ptr<Room>> InventoryRooms() const;
    std::vector<std::shared_ptr<Character>> InventoryCharacters() const;

    // ---- Named, but read by nobody ----
    int AvailableCharacterCapacity() const { return TotalBedroomCapacity() - TotalCrewInShip(); }
    int GetReactorPowerGenerated() const;
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
