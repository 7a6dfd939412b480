#pragma once
#include "SharedModel/BaseModel.h"
#include "SharedModel/Models/Room/BattleLists.h"

namespace SharedModel {

struct Door;
struct RoomLayout;

// Which placed rooms touch, and the doors between them. A changed layout needs GenerateConnectedRooms(true).
struct ShipTopology {
    // Rooms that hang together by touching each other.
    using RoomGroup = std::vector<std::shared_ptr<Room>>;
    std::vector<RoomGroup> PhysicalLinkedRooms;
    OrderedMap<std::string, std::shared_ptr<Door>> Doors;

    // The rooms of the active layout in its order. Each takes its place from it; places without a room are passed over.
    RoomGroup PlacedRooms() const;
    void GeneratePhysicalLinkedRoomList();
    // Without force, a ship that has doors keeps them.
    void GenerateConnectedRooms(bool forceRegenerate);
    void CleanDoorsAndConnectedRooms();
    Door* GetDoorBetweenRoom(int roomId1, int roomId2) const;

    RoomList OxygenRooms() const;
    // True where no room is given.
    bool IsRoomConnectedToOxygen(std::optional<int> roomId, bool forceRegenerate);
    // Also gives the oxygen room and the group that links it with the room. Reads the groups as they stand.
    bool IsRoomConnectedToOxygenRoom(const RoomLayout& roomLayout, Room*& oxygenRoom, RoomGroup& linkedRooms) const;
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
