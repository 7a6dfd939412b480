#pragma once
#include <span>

#include "SharedModel/Models/Room/BattleLists.h"
#include "SharedModel/Models/Room/Door.h"

namespace SharedModel {

// The neighbours of a room and the doors to them. The ship builds them from its active layout.
struct RoomLinks {
    std::vector<Room*> PhysicalAdjacentRooms;
    // Whatever the direction: the last door made to a neighbour above or to the left, and below or to the right.
    std::shared_ptr<Door> LeftDoor, RightDoor;

    bool IsPhysicalTopOrLeftTo(const Room& other) const;
    bool IsPhysicalAdjacentTo(const Room& other) const;

    bool ShouldHaveDoor() const;
    DoorState DefaultDoorStateByRoomDesign() const;
    bool IsRoadRoom() const;  // corridors and lifts
    bool TryGetDoorByAdjacentRoomId(int roomId, Door*& door) const;
    // This room and all that can be reached from it now, depth first: what the call adds to the visited ones in
    // `checkedRooms`. Empty when the room itself was visited.
    std::span<Room* const> GetRuntimeAdjacentRoom(RoomList& checkedRooms);

    // ---- Named, but read by nobody ----
    bool IsOnTopOf(const Room& other) const;
    bool IsOnLeftOf(const Room& other) const;
    bool IsPhysicalBottomOrRightTo(const Room& other) const;
    TOPIC_OF(Room)
};

}  // namespace SharedModel
