#pragma once
#include "SharedModel/Models/Point.h"

namespace SharedModel {

struct Character;

ENUM(LiftStatus, Stand = 0, Moving = 1, CarryingCharacter = 2, WaitingForCharacterToGoIn = 3,
     WaitingForCharacterToGoOut = 4)

// What rides up and down in one continuous shaft. Its rooms are of the type Lift, too.
struct Lift : BaseModel {
    std::vector<Character*> Characters;  // inside, and those who called it
    bool HackedFrame = false;
    int LiftId = 0;             // the smallest id of the shaft's rooms
    std::vector<Point> Tracks;  // the shaft's cells from top to bottom
    int RoomId = 0;             // where it is
    int XInGrid = 0, YInGrid = 0;
    double XInPixels = 0, YInPixels = 0;  // its centre; Y from the bottom edge
    SharedModel::LiftStatus LiftStatus = SharedModel::LiftStatus::Stand;
    int OriginRoomId = 0;  // at the shaft's lowest cell
    double Speed = 1.1;    // pixels for each frame
    int RoomDesignId = 0;
};

}  // namespace SharedModel
