/*
 * Describes how a ship layout is stored, with two fields that are left out of copying.
 */
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

DESCRIBE(ShipLayout, LayoutRecord)
    MEMBERS(ShipId, ShipDesignId, Json, Name, ShipLayoutType, UpdatedAt, CurrentShipSkinDesignId)
    MEMBER(ImpactActionType, NoCopy, Key("ipat"))
    MEMBER(DisablePlayerMissionInBattle, NoCopy, Key("dpmb"))
END

}  // namespace SharedModel
