/*
 * Describes the ship, skin and layout messages declared in ShipMessages.h, each entry giving a
 * type, its base or bases and the fields it adds. The bases form short chains: InspectShipResponse
 * adds nothing, UserShipResponse adds User and ShipResponse adds Ship, so the reply to an
 * inspection has room for both a ship and its user. ShipLayoutResponse serves the buy, load and
 * save replies in the same way. The header only forward-declares the models that the fields point
 * to, and the includes here bring in their complete types.
 */
#include "SharedModel/Apis/ShipMessages.h"

#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// The fields of a common reply are listed once, at the base. A change to ShipResponse therefore
// reaches ChooseShipResponse, UserShipResponse and what is built on them, as well as the replies
// to GetShip, GetShipByUserId, UpdateShipStickers and CustomiseShip. Naming Ship again in one of
// those entries would list an inherited field twice. UpgradeShipRequest and TransformShipRequest
// name IKorrinConvert as a second base, matching the header. Spelling has to match as well:
// Brightnessvalue has a small v, and DeleteShipLayoutRequest uses ShipLayoutIdToDelete where load,
// save and edit use ShipLayoutId.
DESCRIBE(ShipResponse, ApiResponseBase)
    MEMBER(Ship)
END

DESCRIBE(ChooseShipResponse, ShipResponse)
    MEMBER(Achievements)
END

DESCRIBE(ChooseShipRequest, ApiRequestBase)
    MEMBERS(ShipDesignId, ShipSkinDesignId, GenderType, Race, CaptainCharacterLookJson)
END

DESCRIBE(UserShipResponse, ShipResponse)
    MEMBER(User)
END

DESCRIBE(InspectShipResponse, UserShipResponse)
END

DESCRIBE(InspectShipRequest, ApiRequestBase)
    MEMBER(UserId)
END

DESCRIBE(ScanShipResponse, UserShipResponse)
END

DESCRIBE(ScanShipRequest, ApiRequestBase)
    MEMBERS(InspectedUserId, BattleId)
END

DESCRIBE(UpgradeShipResponse, ApiResponseBase)
    MEMBER(Items)
END

DESCRIBE(UpgradeShipRequest, ApiRequestBase, IKorrinConvert)
    MEMBER(ShipDesignId)
END

DESCRIBE(TransformShipResponse, SuccessResponse)
    MEMBER(Items)
END

DESCRIBE(TransformShipRequest, ApiRequestBase, IKorrinConvert)
    MEMBER(ShipDesignId)
END

DESCRIBE(RefreshShipUpgradeResponse, ApiResponseBase)
END

DESCRIBE(RefreshShipUpgradeRequest, ApiRequestBase)
END

DESCRIBE(SpeedUpShipUpgradeUsingCreditsResponse, SuccessResponse)
    MEMBER(Achievements)
END

DESCRIBE(SpeedUpShipUpgradeUsingCreditsRequest, ApiRequestBase)
    MEMBER(ShipId)
END

DESCRIBE(SpeedUpShipHpResponse, SuccessResponse)
    MEMBER(Achievements)
END

DESCRIBE(SpeedUpShipHpRequest, ApiRequestBase)
END

DESCRIBE(BuyShipSkinResponse, ApiResponseBase)
END

DESCRIBE(BuyShipSkinRequest, ApiRequestBase)
    MEMBER(ShipSkinDesignId)
END

DESCRIBE(UpdateShipSkinResponse, ApiResponseBase)
END

DESCRIBE(UpdateShipSkinRequest, ApiRequestBase)
    MEMBERS(ShipId, ShipSkinDesignId)
END

DESCRIBE(ShipLayoutResponse, ApiResponseBase)
    MEMBER(ShipLayout)
END

DESCRIBE(BuyShipLayoutResponse, ShipLayoutResponse)
END

DESCRIBE(BuyShipLayoutRequest, ApiRequestBase)
END

DESCRIBE(ListShipLayoutResponse, ApiResponseBase)
    MEMBER(ShipLayouts)
END

DESCRIBE(ListShipLayoutRequest, ApiRequestBase)
END

DESCRIBE(LoadShipLayoutResponse, ShipLayoutResponse)
END

DESCRIBE(LoadShipLayoutRequest, ApiRequestBase)
    MEMBER(ShipLayoutId)
END

DESCRIBE(SaveShipLayoutResponse, ShipLayoutResponse)
END

DESCRIBE(SaveShipLayoutRequest, ApiRequestBase)
    MEMBER(ShipLayoutId)
END

DESCRIBE(EditShipLayoutNameResponse, ApiResponseBase)
END

DESCRIBE(EditShipLayoutNameRequest, ApiRequestBase)
    MEMBERS(ShipLayoutId, ShipLayoutName)
END

DESCRIBE(DeleteShipLayoutResponse, ApiResponseBase)
END

DESCRIBE(DeleteShipLayoutRequest, ApiRequestBase)
    MEMBER(ShipLayoutIdToDelete)
END

// ---- Named, but read by nobody ----

DESCRIBE(GetShipResponse, ShipResponse)
END

DESCRIBE(GetShipRequest, ApiRequestBase)
    MEMBER(ShipId)
END

DESCRIBE(GetShipByUserIdResponse, ShipResponse)
END

DESCRIBE(GetShipByUserIdRequest, ApiRequestBase)
    MEMBERS(UserId, GetFullShip)
END

DESCRIBE(GetCurrentResourcesResponse, ApiResponseBase)
    MEMBERS(UserCredits, MineralQuantity, GasQuantity, AllianceCredits, Supply)
END

DESCRIBE(GetCurrentResourcesRequest, ApiRequestBase)
    MEMBER(UserId)
END

DESCRIBE(InspectAllianceShipResponse, UserShipResponse)
END

DESCRIBE(InspectAllianceShipRequest, ApiRequestBase)
    MEMBER(UserId)
END

DESCRIBE(CancelUpgradeShipResponse, ApiResponseBase)
    MEMBERS(User, Item)
END

DESCRIBE(CancelUpgradeShipRequest, ApiRequestBase)
    MEMBER(ClientDateTime)
END

DESCRIBE(SpeedUpShipConstructionUsingBoostGaugeResponse, UserShipResponse)
END

DESCRIBE(SpeedUpShipConstructionUsingBoostGaugeRequest, ApiRequestBase)
    MEMBER(ClientDateTime)
END

DESCRIBE(UpdateShipStickersResponse, ShipResponse)
END

DESCRIBE(UpdateShipStickersRequest, ApiRequestBase)
    MEMBERS(ShipId, StickerString)
END

DESCRIBE(CustomiseShipResponse, ShipResponse)
END

DESCRIBE(CustomiseShipRequest, ApiRequestBase)
    MEMBERS(ShipId, Brightnessvalue, SaturationValue, HueValue, StickerString, SkinItemDesignId)
END

}  // namespace SharedModel
