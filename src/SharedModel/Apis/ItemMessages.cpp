/*
 * Lists the fields of the item messages for their records and holds the check of a crafting
 * request. Each block names a type and its direct base, and the fields of the base are not
 * repeated. The check returns a text that tells what is wrong, or an empty string when it finds
 * nothing. The model headers complete the types that the message header only forward declares.
 */
#include "SharedModel/Apis/ItemMessages.h"

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ItemDesignAction.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemActivation.h"

namespace SharedModel {

DESCRIBE(DeleteItemResponse, ApiResponseBase)
    MEMBERS(Item, DustItems)
END

DESCRIBE(DeleteItemRequest, ApiRequestBase)
    MEMBERS(ItemId, RemainingQuantity)
END

DESCRIBE(RepairBrokenModulesResponse, ApiResponseBase)
END

DESCRIBE(RepairBrokenModulesRequest, ApiRequestBase)
    MEMBERS(RoomId, DestroyedItemId, Quantity, UseKorrinConvert)
END

DESCRIBE(CraftingItemResponse, ApiResponseBase)
END

DESCRIBE(CraftingItemRequest, ApiRequestBase)
    MEMBERS(CraftRecipeDesignId, Quantity)
END

DESCRIBE(ActivateItemResponse, SuccessResponse)
    MEMBERS(Result, ItemActivation)
END

DESCRIBE(ActivateItemRequest, ApiRequestBase)
    MEMBERS(ItemId, ClientDateTime, TargetId)
END

std::string CraftingItemRequest::Flaw() const {
    // The recipe is checked first, so a request left at its defaults of 0 and 0 reports the recipe
    // and not the quantity. Negative ids fail here too.
    if (CraftRecipeDesignId < 1) return "Invalid CraftRecipeDesignId.";
    // With recipe 5, a quantity of 1 gives the empty string, while 0 or -2 gives the message. No
    // upper limit is applied here.
    return Quantity > 0 ? "" : "Invalid Quantity.";
}

// ---- Named, but read by nobody ----

DESCRIBE(GiftItemResponse, SuccessResponse)
END

DESCRIBE(GiftItemRequest, ApiRequestBase)
    MEMBERS(ItemId, ToUserId, Quantity, DateTime)
END

DESCRIBE(ConsumeItemResponse, SuccessResponse)
    MEMBERS(Item, ConsumeItem)
END

DESCRIBE(ConsumeItemRequest, ApiRequestBase)
    MEMBERS(ItemId, CharacterId, ClientDateTime)
END

DESCRIBE(ActivateRenameItemResponse, SuccessResponse)
    MEMBER(Character)
END

DESCRIBE(ActivateRenameItemRequest, ApiRequestBase)
    MEMBERS(ItemId, CharacterId, NewName)
END

DESCRIBE(ListItemsOfAShipResponse, ApiResponseBase)
    MEMBER(Items)
END

DESCRIBE(ListItemsOfAShipRequest, ApiRequestBase)
END

DESCRIBE(FixUnsynchronizedItemsResponse, SuccessResponse)
    MEMBER(Items)
END

DESCRIBE(FixUnsynchronizedItemsRequest, ApiRequestBase)
END

DESCRIBE(ListItemDesignResponse, ApiResponseBase)
    MEMBERS(ItemDesignVersion, ItemDesigns)
END

DESCRIBE(ListItemDesignRequest, ApiRequestBase)
END

DESCRIBE(ListItemDesignActionsResponse, ApiResponseBase)
    MEMBER(ItemDesignActions)
END

DESCRIBE(ListItemDesignActionsRequest, ApiRequestBase)
END

DESCRIBE(ListScratchyRewardsProbabilityResponse, ApiResponseBase)
    MEMBERS(Version, ItemDesigns)
END

DESCRIBE(ListScratchyRewardsProbabilityRequest, ApiRequestBase)
END

}  // namespace SharedModel
