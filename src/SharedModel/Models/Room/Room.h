#pragma once
#include "SharedModel/Models/Room/RoomBattle.h"
#include "SharedModel/Models/Room/RoomGeometry.h"
#include "SharedModel/Models/Room/RoomLinks.h"
#include "SharedModel/Models/Room/RoomProduction.h"
#include "SharedModel/Models/Room/RoomRecord.h"
#include "SharedModel/Models/Room/RoomSalvage.h"

namespace SharedModel {

// A room of a ship, put together from its topics.
struct Room : RoomRecord, RoomLinks, RoomBattle, RoomGeometry, RoomSalvage, RoomProduction {
    RECORD
};

}  // namespace SharedModel
