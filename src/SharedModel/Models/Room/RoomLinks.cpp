/*
 * Works out which rooms touch on the grid, sets up the doors between them and walks from room to
 * room through what is open. The touching tests reduce each room to the rectangle of cells that it
 * covers. A door keeps plain pointers to its rooms and reads their state at each question, so the
 * rooms must outlive it. The walk relies on the neighbour list and the two door slots, which must
 * be filled beforehand.
 */
#include "SharedModel/Models/Room/RoomLinks.h"

#include <algorithm>

#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

Door::Door(Room& topOrLeftRoom, Room& bottomOrRightRoom)
    : GamePlayer(topOrLeftRoom.GamePlayer),
      DoorId(DoorIdByRoomIds(topOrLeftRoom.Id, bottomOrRightRoom.Id)),
      TopOrLeftRoom(&topOrLeftRoom),
      BottomOrRightRoom(&bottomOrRightRoom),
      DecidingRooms{TopOrLeftRoom, BottomOrRightRoom} {
    // Between a road room and another room the other one decides alone. It takes both places, so
    // that Setting needs no special case and compares its state with itself.
    if (Room * room; TryGetSingleSideDoorRoom(room)) DecidingRooms[0] = DecidingRooms[1] = room;
}

std::string Door::DoorIdByRoomIds(int roomId1, int roomId2) {
    // The smaller id comes first, so the order of the arguments does not matter: 12 and 7 give
    // "7-12", as do 7 and 12.
    return std::to_string(std::min(roomId1, roomId2)) + "-" + std::to_string(std::max(roomId1, roomId2));
}

DoorState Door::Setting() const {
    // The lower enum value wins, so the order of the values in DoorState decides which room's
    // setting prevails.
    return std::min(DecidingRooms[0]->OriginalDoorState, DecidingRooms[1]->OriginalDoorState);
}

bool Door::IsShutFor(bool isOwnCrew) const {
    const DoorState setting = Setting();
    return setting == DoorState::Closed || (setting == DoorState::Biometric && !isOwnCrew);
}

bool Door::IsDestroyed() const {
    return TopOrLeftRoom->PVPRealTimeState() == RoomState::Destroyed ||
           BottomOrRightRoom->PVPRealTimeState() == RoomState::Destroyed;
}

bool Door::TryGetSingleSideDoorRoom(Room*& room) const {
    room = nullptr;
    if (TopOrLeftRoom->IsRoadRoom() != BottomOrRightRoom->IsRoadRoom())
        room = TopOrLeftRoom->IsRoadRoom() ? BottomOrRightRoom : TopOrLeftRoom;
    return room != nullptr;
}

// The cells that a room covers; the ends lie behind the last ones. A room that is not placed covers none.
struct Area {
    explicit Area(const Room& room) {
        if (!room.RoomLayout) return;
        const RoomDesign& design = room.Design();
        Row = room.RoomLayout->Row, Column = room.RoomLayout->Column;
        RowEnd = Row + design.Rows, ColumnEnd = Column + design.Columns;
    }
    int Row = 0, Column = 0, RowEnd = 0, ColumnEnd = 0;
};

static bool IsAbove(const Area& a, const Area& b) {
    // The strict comparisons ask for a shared stretch of columns, so rooms that meet only at a
    // corner do not touch.
    return b.Row == a.RowEnd && b.ColumnEnd > a.Column && a.ColumnEnd > b.Column;
}
static bool IsLeft(const Area& a, const Area& b) {
    return b.Column == a.ColumnEnd && b.RowEnd > a.Row && a.RowEnd > b.Row;
}
static bool IsAboveOrLeft(const Area& a, const Area& b) { return IsAbove(a, b) || IsLeft(a, b); }

bool RoomLinks::IsPhysicalTopOrLeftTo(const Room& other) const { return IsAboveOrLeft(Area(Self()), Area(other)); }
bool RoomLinks::IsPhysicalAdjacentTo(const Room& other) const {
    const Area a(Self()), b(other);
    return IsAboveOrLeft(a, b) || IsAboveOrLeft(b, a);
}

bool RoomLinks::ShouldHaveDoor() const { return Self().RoomType() != RoomType::Lift; }

DoorState RoomLinks::DefaultDoorStateByRoomDesign() const {
    return ShouldHaveDoor() ? DoorState::Auto : DoorState::Open;
}

bool RoomLinks::IsRoadRoom() const {
    const RoomType type = Self().RoomType();
    return type == RoomType::Corridor || type == RoomType::Lift;
}

bool RoomLinks::TryGetDoorByAdjacentRoomId(int roomId, Door*& door) const {
    door = nullptr;
    // This room is the lower or right side of its LeftDoor and the upper or left side of its
    // RightDoor, so the neighbour is looked for on the opposite side of each.
    if (LeftDoor && LeftDoor->TopOrLeftRoom->Id == roomId) door = LeftDoor.get();
    else if (RightDoor && RightDoor->BottomOrRightRoom->Id == roomId) door = RightDoor.get();
    return door != nullptr;
}

std::span<Room* const> RoomLinks::GetRuntimeAdjacentRoom(RoomList& checkedRooms) {
    Room* const self = &Self();
    if (std::ranges::find(checkedRooms, self) != checkedRooms.end()) return {};
    const size_t first = checkedRooms.size();
    // The room must be entered before its neighbours are walked, or two connected rooms would call
    // each other without end.
    checkedRooms.push_back(self);
    for (Room* const neighbour : PhysicalAdjacentRooms) {
        Door* door;
        if ((IsRoadRoom() && neighbour->IsRoadRoom()) ||
            (TryGetDoorByAdjacentRoomId(neighbour->Id, door) && door->IsOpenForOxygen()))
            neighbour->GetRuntimeAdjacentRoom(checkedRooms);
    }
    // The nested calls append to the same list, which may move its memory as it grows, so the span
    // is taken last. For the same reason a caller must not add to the list while using the span.
    return std::span(checkedRooms).subspan(first);
}

// ---- Named, but read by nobody ----

bool RoomLinks::IsOnTopOf(const Room& other) const { return IsAbove(Area(Self()), Area(other)); }

bool RoomLinks::IsOnLeftOf(const Room& other) const { return IsLeft(Area(Self()), Area(other)); }

bool RoomLinks::IsPhysicalBottomOrRightTo(const Room& other) const { return IsAboveOrLeft(Area(other), Area(Self())); }

}  // namespace SharedModel
