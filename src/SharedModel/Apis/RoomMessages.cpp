/*
 * Describes the messages about rooms, their resources, modules and ammunition, and defines the two
 * checks that take several steps. Answers that give back one room name RoomResponse as their base,
 * and the rearming answers name RearmResponse, so shared members are listed once. Each check
 * returns the text of the first flaw it meets and an empty string when it finds none, so the order
 * of its tests decides which text the caller sees.
 */
#include "SharedModel/Apis/RoomMessages.h"

#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/AmmoLayout.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// Room is named here and not repeated in BuyRoomResponse, MoveRoomResponse and the others built on
// this one. If a struct gets another base in the header, its description has to follow, or the
// members of the old base would still be the ones referred to. IKorrinConvert is listed as a
// second base for the same reason.
DESCRIBE(RoomResponse, ApiResponseBase)
    MEMBER(Room)
END

DESCRIBE(BuyRoomResponse, RoomResponse)
    MEMBERS(Items, Achievements)
END

DESCRIBE(BuyRoomRequest, ApiRequestBase, IKorrinConvert)
    MEMBERS(RoomDesignId, Row, Column, ConstructionStartDate)
END

DESCRIBE(MoveRoomResponse, RoomResponse)
    MEMBER(RoomLayout)
END

DESCRIBE(MoveRoomRequest, ApiRequestBase)
    MEMBERS(RoomId, Row, Column)
END

DESCRIBE(SwapRoomResponse, RoomResponse)
    MEMBER(NewRoom)
END

DESCRIBE(SwapRoomRequest, ApiRequestBase)
    MEMBERS(RoomId, NewRoomId)
END

DESCRIBE(RemoveRoomResponse, RoomResponse)
END

DESCRIBE(RemoveRoomRequest, ApiRequestBase)
    MEMBERS(ShipId, RoomId)
END

DESCRIBE(UpgradeRoomResponse, ApiResponseBase)
    MEMBER(Achievements)
END

DESCRIBE(UpgradeRoomRequest, ApiRequestBase, IKorrinConvert)
    MEMBERS(RoomId, UpgradeRoomDesignId)
END

DESCRIBE(CancelRoomUpgradeResponse, SuccessResponse)
END

DESCRIBE(CancelRoomUpgradeRequest, ApiRequestBase)
    MEMBER(RoomId)
END

DESCRIBE(RefreshRoomStateResponse, ApiResponseBase)
END

DESCRIBE(RefreshRoomStateRequest, ApiRequestBase)
    MEMBER(RoomId)
END

DESCRIBE(SpeedUpRoomConstructionUsingCreditsResponse, SuccessResponse)
END

DESCRIBE(SpeedUpRoomConstructionUsingCreditsRequest, ApiRequestBase)
    MEMBER(RoomId)
END

DESCRIBE(CollectResourcesResponse, RoomResponse)
    MEMBERS(User, Item, Tasks)
END

DESCRIBE(CollectResourcesRequest, ApiRequestBase)
    MEMBERS(RoomId, Amount)
END

DESCRIBE(CollectAllRoomResourcesByTypeResponse, ApiResponseBase)
    MEMBERS(Item, User, Tasks)
END

DESCRIBE(CollectAllRoomResourcesByTypeRequest, ApiRequestBase)
    MEMBER(ManufactureType)
END

DESCRIBE(CollectAllRoomResourcesResponse, ApiResponseBase)
    MEMBERS(Items, User, Tasks)
END

DESCRIBE(CollectAllRoomResourcesRequest, ApiRequestBase)
END

DESCRIBE(RefillResponse, SuccessResponse)
END

DESCRIBE(RefillRequest, ApiRequestBase, IKorrinConvert)
    MEMBER(RoomId)
END

DESCRIBE(SpeedUpRoomCapacityUsingCreditsResponse, SuccessResponse)
END

DESCRIBE(SpeedUpRoomCapacityUsingCreditsRequest, ApiRequestBase)
    MEMBER(RoomId)
END

DESCRIBE(SpeedUpRoomManufactureUsingCreditsResponse, SuccessResponse)
END

DESCRIBE(SpeedUpRoomManufactureUsingCreditsRequest, ApiRequestBase)
    MEMBER(RoomId)
END

DESCRIBE(MoveItemIdToRoomResponse, SuccessResponse)
END

DESCRIBE(MoveItemToRoomRequest, ApiRequestBase)
    MEMBERS(RoomId, ToRoomId, ItemId)
END

DESCRIBE(BuyMissileResponse, ApiResponseBase)
END

DESCRIBE(BuyMissileRequest, ApiRequestBase, IKorrinConvert)
    MEMBERS(RoomId, ItemDesignString)
END

DESCRIBE(CancelMissileResponse, SuccessResponse)
END

DESCRIBE(CancelMissileRequest, ApiRequestBase)
    MEMBERS(RoomId, ItemDesignString)
END

DESCRIBE(SpeedUpBuildingMissilesUsingCreditsResponse, ApiResponseBase)
    MEMBER(Items)
END

DESCRIBE(SpeedUpBuildingMissilesUsingCreditsRequest, ApiRequestBase)
    MEMBER(RoomId)
END

DESCRIBE(RearmResponse, ApiResponseBase)
    MEMBERS(BrokenModuleRooms, AffectedItems)
END

DESCRIBE(RearmAllAmmoResponse, RearmResponse)
END

DESCRIBE(RearmAllAmmoRequest, ApiRequestBase, IKorrinConvert)
    MEMBER(ClientDateTime)
END

DESCRIBE(RearmAmmoResponse, RearmResponse)
END

DESCRIBE(RearmAmmoRequest, ApiRequestBase, IKorrinConvert)
    MEMBERS(RoomId, ClientDateTime)
END

std::string MoveRoomRequest::Flaw() const {
    // An unset RoomId is 0 and ends the check here, before the position is looked at.
    if (RoomId < 1) return "RoomId is required.";
    // Zero is a proper row or column, so only negative values are refused. RoomId 7 with Row 0 and
    // Column 0 passes, while Row -1 gives the text. Because 0 is also the default, a position that
    // was never filled in can't be told from the first cell.
    return Row < 0 || Column < 0 ? " Row and Column cannot be less than 0" : "";
}

// Compares the two rooms before it looks at the item, so a request with several flaws reports the
// rooms first.
std::string MoveItemToRoomRequest::Flaw() const {
    // Also catches a request that was never filled in, since both ids are then 0 and equal. One of
    // them alone may be 0: RoomId 0 with ToRoomId 5 goes on to the next test.
    if (RoomId == ToRoomId) return "Cannot move items to the same room.";
    // Only 0, the default, counts as no item; the test is for equality and not for a lower bound
    // as with RoomId in MoveRoomRequest.
    if (ItemId == 0) return "ItemId is invalid.";
    // Reached only when rooms and item have passed. The time is tested as a truth value. The
    // struct declares no such field itself, so it has to be set through what the request inherits.
    return ClientDateTime ? "" : "ClientDateTime is invalid.";
}

// ---- Named, but read by nobody ----

DESCRIBE(ListRoomsResponse, ApiResponseBase)
    MEMBER(Rooms)
END

DESCRIBE(ListRoomsRequest, ApiRequestBase)
    MEMBER(ShipId)
END

DESCRIBE(GetRoomResponse, RoomResponse)
END

DESCRIBE(GetRoomRequest, ApiRequestBase)
    MEMBER(RoomId)
END

DESCRIBE(SpeedUpRoomConstructionUsingBoostGaugeResponse, RoomResponse)
    MEMBER(User)
END

DESCRIBE(SpeedUpRoomConstructionUsingBoostGaugeRequest, ApiRequestBase)
    MEMBERS(RoomId, ClientDateTime)
END

DESCRIBE(CollectSalvageItemsResponse, RoomResponse)
    MEMBER(ItemsCollected)
END

DESCRIBE(CollectSalvageItemsRequest, ApiRequestBase)
    MEMBER(RoomId)
END

DESCRIBE(UpdateItemIdsForRoomResponse, SuccessResponse)
END

DESCRIBE(UpdateItemIdsForRoomRequest, ApiRequestBase)
    MEMBERS(RoomId, ClientDateTime, ItemIds)
END

DESCRIBE(BuyWeaponResponse, ApiResponseBase)
END

DESCRIBE(BuyWeaponRequest, ApiRequestBase, IKorrinConvert)
    MEMBERS(RoomId, ItemDesignString)
END

DESCRIBE(RebuildAmmoResponse, RearmResponse)
END

DESCRIBE(RebuildAmmoRequest, ApiRequestBase)
    MEMBERS(AmmoCategory, ClientDateTime)
END

}  // namespace SharedModel
