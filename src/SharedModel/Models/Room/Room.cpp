/*
 * Lists the fields of a room that are described beyond those of RoomRecord, two of them with
 * options of their own.
 */
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

DESCRIBE(Room, RoomRecord)
    MEMBER(PowerGenerated, NoCopy)
    MEMBERS(Id, RoomDesignId, ShipId, RoomStatus, ManufactureStartDate, ConstructionStartDate, RandomSeed, Manufactured,
            UpgradeRoomDesignId, CapacityUsed, SalvageString, ManufactureString, TargetManufactureString,
            PreviousAILayoutsJson, FreeDailyAmmoRushUpdatedAt)
    MEMBER(ImpactActionType, NoCopy, Key("ipat"))
END

}  // namespace SharedModel
