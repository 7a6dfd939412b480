#include "SharedModel/Models/Ship/ShipTopology.h"

#include <algorithm>

#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

// The order in which groups, neighbours and doors come into being is part of the rules: battles walk these lists, and a
// room's two door slots keep the last door.
namespace SharedModel {

ShipTopology::RoomGroup ShipTopology::PlacedRooms() const {
    const Ship& ship = Self();
    RoomGroup rooms;
    if (!ship.ActiveLayout()) return rooms;
    for (const auto& [roomId, layout] : ship.ActiveLayout()->RoomLayouts()) {
        const auto& owned = Each(ship.Rooms);
        const auto room = std::ranges::find(owned, layout->Id, &Room::Id);
        if (room == owned.end()) continue;
        (*room)->RoomLayout = layout;
        rooms.push_back(*room);
    }
    return rooms;
}

void ShipTopology::GeneratePhysicalLinkedRoomList() {
    if (!PhysicalLinkedRooms.empty()) return;
    const RoomGroup rooms = PlacedRooms();
    std::vector<RoomGroup> groups;
    std::vector<size_t> groupOf;  // of each room
    for (const std::shared_ptr<Room>& room : rooms) {
        groupOf.push_back(groups.size());
        groups.push_back({room});
    }
    for (size_t a = 0; a < rooms.size(); ++a) {
        for (size_t b = 0; b < rooms.size(); ++b) {
            const size_t from = groupOf[b], to = groupOf[a];
            if (rooms[a]->Id >= rooms[b]->Id || from == to || !rooms[a]->IsPhysicalAdjacentTo(*rooms[b])) continue;
            groups[to].insert(groups[to].end(), groups[from].begin(), groups[from].end());
            groups[from].clear();
            std::ranges::replace(groupOf, from, to);
        }
    }
    // A group stands where the first of its rooms stands in the layout.
    for (const size_t group : groupOf)
        if (!groups[group].empty()) PhysicalLinkedRooms.push_back(std::exchange(groups[group], {}));
}

static void Link(Room& room, Room& other, OrderedMap<std::string, std::shared_ptr<Door>>& doors) {
    room.PhysicalAdjacentRooms.push_back(&other);
    other.PhysicalAdjacentRooms.push_back(&room);
    if (!other.ShouldHaveDoor() && !room.ShouldHaveDoor()) return;
    const bool isFirst = room.IsPhysicalTopOrLeftTo(other);
    Room& topOrLeft = isFirst ? room : other;
    Room& bottomOrRight = isFirst ? other : room;
    const auto door = std::make_shared<Door>(topOrLeft, bottomOrRight);
    doors.TryAdd(door->DoorId, door);
    topOrLeft.RightDoor = door;
    bottomOrRight.LeftDoor = door;
}

void ShipTopology::GenerateConnectedRooms(bool forceRegenerate) {
    if (forceRegenerate) CleanDoorsAndConnectedRooms();
    GeneratePhysicalLinkedRoomList();
    if (!Doors.empty()) return;
    for (const std::shared_ptr<Room>& room : PlacedRooms()) {
        // Walls are linked only by their neighbours, never with each other.
        if (room->RoomType() == RoomType::None || room->RoomType() == RoomType::Wall) continue;
        const auto group = std::ranges::find_if(
            PhysicalLinkedRooms, [&](const RoomGroup& rooms) { return std::ranges::find(rooms, room) != rooms.end(); });
        if (group == PhysicalLinkedRooms.end()) continue;
        for (const std::shared_ptr<Room>& other : *group) {
            const auto& neighbours = room->PhysicalAdjacentRooms;
            if (other->Id == room->Id || std::ranges::find(neighbours, other.get()) != neighbours.end()) continue;
            if (room->IsPhysicalAdjacentTo(*other)) Link(*room, *other, Doors);
        }
    }
}

void ShipTopology::CleanDoorsAndConnectedRooms() {
    for (const RoomGroup& group : PhysicalLinkedRooms) {
        for (const std::shared_ptr<Room>& room : group) {
            room->PhysicalAdjacentRooms.clear();
            room->LeftDoor = room->RightDoor = nullptr;
        }
    }
    PhysicalLinkedRooms.clear();
    Doors.clear();
}

Door* ShipTopology::GetDoorBetweenRoom(int roomId1, int roomId2) const {
    return Doors.Get(Door::DoorIdByRoomIds(roomId1, roomId2)).get();
}

RoomList ShipTopology::OxygenRooms() const {
    RoomList rooms;
    for (const std::shared_ptr<Room>& room : Each(Self().Rooms))
        if (room->Id >= 1 && room->RoomType() == RoomType::Oxygen) rooms.push_back(room.get());
    return rooms;
}

static bool HasRoom(const ShipTopology::RoomGroup& group, int roomId) {
    return std::ranges::find(group, roomId, &Room::Id) != group.end();
}

bool ShipTopology::IsRoomConnectedToOxygen(std::optional<int> roomId, bool forceRegenerate) {
    if (!roomId) return true;
    GenerateConnectedRooms(forceRegenerate);
    for (const RoomGroup& group : PhysicalLinkedRooms)
        if (HasRoom(group, *roomId))
            return std::ranges::any_of(group, [](const auto& room) { return room->RoomType() == RoomType::Oxygen; });
    return false;
}

bool ShipTopology::IsRoomConnectedToOxygenRoom(const RoomLayout& roomLayout, Room*& oxygenRoom,
                                               RoomGroup& linkedRooms) const {
    for (Room* const room : OxygenRooms()) {
        for (const RoomGroup& group : PhysicalLinkedRooms) {
            if (!HasRoom(group, room->Id) || !HasRoom(group, roomLayout.Id)) continue;
            oxygenRoom = room;
            linkedRooms = group;
            return true;
        }
    }
    oxygenRoom = nullptr;
    linkedRooms.clear();
    return false;
}

}  // namespace SharedModel
