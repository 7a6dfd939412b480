/*
 * Declares the request and response pairs for deleting, repairing, crafting, activating and giving
 * items, and for listing items and their designs. Each REQUEST line ties a request to its verb,
 * its path and its response type, which is why a response stands above its request. Repairing and
 * crafting override Flaw to check their own numbers, where an empty string means no objection. The
 * other requests declare no check of their own.
 */
#pragma once
#include "SharedModel/Apis/ApiBase.h"

// What is done with items, and the lists of their designs.
namespace SharedModel {

struct Character;
struct ConsumeItem;
struct Item;
struct ItemActivation;
struct ItemDesign;
struct ItemDesignAction;

struct DeleteItemResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::Item> Item;
    // Inside this struct Item now means the member above, so the element type has to be qualified.
    std::vector<std::shared_ptr<SharedModel::Item>> DustItems;
    RECORD
};
struct DeleteItemRequest : ApiRequestBase {
    int ItemId = 0, RemainingQuantity = 0;
    REQUEST("POST", "/api/v1/Item/DeleteItem", DeleteItemResponse)
};

struct RepairBrokenModulesResponse : ApiResponseBase {
    RECORD
};
struct RepairBrokenModulesRequest : ApiRequestBase {
    int RoomId = 0;  // that holds the module; -1 for one in the inventory
    int DestroyedItemId = 0, Quantity = 0;
    bool UseKorrinConvert = false;

    // Only the quantity is checked, and RoomId may be -1 for a module in the inventory. The
    // default quantity of 0 yields the message, so a caller must set at least 1.
    std::string Flaw() const override { return Quantity > 0 ? "" : "Quantity must be greater than 0"; }
    REQUEST("POST", "/api/v1/Item/RepairBrokenModules", RepairBrokenModulesResponse)
};

// Adds no fields to its base, unlike ActivateItemResponse, so there is no member here for the
// crafted item.
struct CraftingItemResponse : ApiResponseBase {
    RECORD
};
struct CraftingItemRequest : ApiRequestBase {
    int CraftRecipeDesignId = 0, Quantity = 0;

    std::string Flaw() const override;
    REQUEST("GET", "/api/v1/Item/CraftingItem", CraftingItemResponse)
};

struct ActivateItemResponse : SuccessResponse {
    Text Result;
    std::shared_ptr<SharedModel::ItemActivation> ItemActivation;
    RECORD
};
struct ActivateItemRequest : ApiRequestBase {
    int ItemId = 0;
    DateTime ClientDateTime;
    int TargetId = 0;
    REQUEST("POST", "/api/v1/Item/ActivateItem", ActivateItemResponse)
};

// ---- Named, but read by nobody ----

struct GiftItemResponse : SuccessResponse {
    RECORD
};
struct GiftItemRequest : ApiRequestBase {
    int ItemId = 0, ToUserId = 0, Quantity = 0;
    // Qualified because the member is called DateTime too. The requests that name theirs
    // ClientDateTime hide nothing and can use the short type name.
    SharedModel::DateTime DateTime;
    REQUEST("POST", "/api/v1/Item/GiftItem", GiftItemResponse)
};

struct ConsumeItemResponse : SuccessResponse {
    std::shared_ptr<SharedModel::Item> Item;
    std::shared_ptr<SharedModel::ConsumeItem> ConsumeItem;
    RECORD
};
struct ConsumeItemRequest : ApiRequestBase {
    int ItemId = 0, CharacterId = 0;
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/Item/ConsumeItem", ConsumeItemResponse)
};

struct ActivateRenameItemResponse : SuccessResponse {
    std::shared_ptr<SharedModel::Character> Character;
    RECORD
};
struct ActivateRenameItemRequest : ApiRequestBase {
    int ItemId = 0, CharacterId = 0;
    Text NewName;
    REQUEST("POST", "/api/v1/Item/ActivateRenameItem", ActivateRenameItemResponse)
};

struct ListItemsOfAShipResponse : ApiResponseBase {
    // The short name Item is enough here, as no member of this struct is called Item.
    std::vector<std::shared_ptr<Item>> Items;
    RECORD
};
struct ListItemsOfAShipRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/Item/ListItemsOfAShip", ListItemsOfAShipResponse)
};

struct FixUnsynchronizedItemsResponse : SuccessResponse {
    std::vector<std::shared_ptr<Item>> Items;
    RECORD
};
struct FixUnsynchronizedItemsRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/Item/FixUnsynchronizedItems", FixUnsynchronizedItemsResponse)
};

struct ListItemDesignResponse : ApiResponseBase {
    // One number for the whole list, not one for each design.
    int ItemDesignVersion = 0;
    std::vector<std::shared_ptr<ItemDesign>> ItemDesigns;
    RECORD
};
struct ListItemDesignRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/Item/ListItemDesign", ListItemDesignResponse)
};

struct ListItemDesignActionsResponse : ApiResponseBase {
    std::vector<std::shared_ptr<ItemDesignAction>> ItemDesignActions;
    RECORD
};
struct ListItemDesignActionsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/Item/ListItemDesignActions", ListItemDesignActionsResponse)
};

struct ListScratchyRewardsProbabilityResponse : ApiResponseBase {
    int Version = 0;
    std::vector<std::shared_ptr<ItemDesign>> ItemDesigns;
    RECORD
};
struct ListScratchyRewardsProbabilityRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/Item/ListScratchyRewardsProbability", ListScratchyRewardsProbabilityResponse)
};

}  // namespace SharedModel
