#include "SharedModel/Apis/DesignListMessages.h"

#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ConditionType.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

namespace SharedModel {

// ---- Named, but read by nobody ----

DESCRIBE(CharacterDesignsResponse, ApiResponseBase)
    MEMBERS(Version, CharacterDesigns)
END

DESCRIBE(ListCharacterDesignsResponse, CharacterDesignsResponse)
END

DESCRIBE(ListCharacterDesignsRequest, ApiRequestBase)
    MEMBER(CharacterLevel)
END

DESCRIBE(ListAllCharacterDesignsResponse, CharacterDesignsResponse)
END

DESCRIBE(ListAllCharacterDesignsRequest, ApiRequestBase)
END

DESCRIBE(ListCharacterDesignsToHireResponse, CharacterDesignsResponse)
END

DESCRIBE(ListCharacterDesignsToHireRequest, ApiRequestBase)
    MEMBER(Level)
END

DESCRIBE(ListStandardCharacterDesignsToBuyResponse, CharacterDesignsResponse)
END

DESCRIBE(ListStandardCharacterDesignsToBuyRequest, ApiRequestBase)
END

DESCRIBE(GetCharacterDesignResponse, ApiResponseBase)
    MEMBER(CharacterDesign)
END

DESCRIBE(GetCharacterDesignRequest, ApiRequestBase)
    MEMBER(CharacterDesignId)
END

DESCRIBE(ListCharacterDesignActionsResponse, ApiResponseBase)
    MEMBERS(Version, CharacterDesignActions)
END

DESCRIBE(ListCharacterDesignActionsRequest, ApiRequestBase)
    MEMBER(CharacterDesignId)
END

DESCRIBE(ListAllCharacterDesignActionsResponse, ApiResponseBase)
    MEMBERS(Version, CharacterDesignActions)
END

DESCRIBE(ListAllCharacterDesignActionsRequest, ApiRequestBase)
END

DESCRIBE(ListAllDrawDesignsResponse, ApiResponseBase)
    MEMBERS(Version, DrawDesigns)
END

DESCRIBE(ListAllDrawDesignsRequest, ApiRequestBase)
END

DESCRIBE(GetDrawDesignResponse, ApiResponseBase)
    MEMBERS(Version, DrawDesign)
END

DESCRIBE(GetDrawDesignRequest, ApiRequestBase)
    MEMBER(DrawDesignId)
END

DESCRIBE(RoomDesignsResponse, ApiResponseBase)
    MEMBERS(Version, RoomDesigns)
END

DESCRIBE(ListRoomDesignsResponse, RoomDesignsResponse)
END

DESCRIBE(ListRoomDesignsRequest, ApiRequestBase)
END

DESCRIBE(ListRoomDesignsByShipLevelResponse, RoomDesignsResponse)
END

DESCRIBE(ListRoomDesignsByShipLevelRequest, ApiRequestBase)
    MEMBER(ShipLevel)
END

DESCRIBE(ListRoomDesignsByCategoryTypeResponse, RoomDesignsResponse)
END

DESCRIBE(ListRoomDesignsByCategoryTypeRequest, ApiRequestBase)
    MEMBERS(CategoryType, ShipLevel)
END

DESCRIBE(ListUpgradedRoomDesignsResponse, RoomDesignsResponse)
END

DESCRIBE(ListUpgradedRoomDesignsRequest, ApiRequestBase)
    MEMBER(RoomDesignId)
END

DESCRIBE(GetRoomDesignResponse, ApiResponseBase)
    MEMBER(RoomDesign)
END

DESCRIBE(GetRoomDesignRequest, ApiRequestBase)
    MEMBER(RoomDesignId)
END

DESCRIBE(ListRoomDesignPurchaseResponse, ApiResponseBase)
    MEMBERS(Version, RoomDesignPurchases)
END

DESCRIBE(ListRoomDesignPurchaseRequest, ApiRequestBase)
END

DESCRIBE(ListAllShipDesignsResponse, ApiResponseBase)
    MEMBERS(Version, ShipDesigns)
END

DESCRIBE(ListAllShipDesignsRequest, ApiRequestBase)
END

DESCRIBE(ListActionTypesResponse, ApiResponseBase)
    MEMBERS(Version, ActionTypes)
END

DESCRIBE(ListActionTypesRequest, ApiRequestBase)
END

DESCRIBE(ListConditionTypesResponse, ApiResponseBase)
    MEMBERS(Version, ConditionTypes)
END

DESCRIBE(ListConditionTypesRequest, ApiRequestBase)
END

DESCRIBE(ListMissileDesignsResponse, ApiResponseBase)
    MEMBERS(Version, MissileDesigns)
END

DESCRIBE(ListMissileDesignsRequest, ApiRequestBase)
END

DESCRIBE(GetMissileDesignResponse, ApiResponseBase)
    MEMBER(MissileDesign)
END

DESCRIBE(GetMissileDesignRequest, ApiRequestBase)
    MEMBER(MissileDesignId)
END

DESCRIBE(ListCraftDesignsResponse, ApiResponseBase)
    MEMBERS(Version, CraftDesigns)
END

DESCRIBE(ListCraftDesignsRequest, ApiRequestBase)
END

}  // namespace SharedModel
