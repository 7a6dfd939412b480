#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct GamePlayer;
struct Room;

ENUM(DoorState, Unknown = 0, Open = 1, Closed = 2, Auto = 3, Biometric = 4)

// The door between two rooms that touch.
struct Door {
    Door(Room& topOrLeftRoom, Room& bottomOrRightRoom);

    SharedModel::GamePlayer* GamePlayer;
    std::string DoorId;
    Room* TopOrLeftRoom;
    Room* BottomOrRightRoom;
    // Whose settings count. Corridors and lifts have no say over their doors: beside one, it is the other room twice.
    Room* DecidingRooms[2];
    DoorState CurrentPhysicalDoorState = DoorState::Auto;
    DoorState CurrentSettingDoorState = DoorState::Unknown;  // what a command set

    // Of the two rooms the more open one decides.
    DoorState Setting() const;
    bool IsShutFor(bool isOwnCrew) const;
    bool IsOpenForOxygen() const { return CurrentPhysicalDoorState == DoorState::Open; }
    bool IsDestroyed() const;
    // For a door between a corridor or lift and a room: that room.
    bool TryGetSingleSideDoorRoom(Room*& room) const;
    static std::string DoorIdByRoomIds(int roomId1, int roomId2);

    int64_t ModelVersion() const { return _modelVersion; }
    void RaiseVersion() { ++_modelVersion, ModelChanged(); }
    Core::Event<> ModelChanged;

private:
    int64_t _modelVersion = 0;
};

}  // namespace SharedModel
