/*
 * Defines requests that fetch one kind of design, either as a list or as a single entry, together
 * with their answers. Each request carries its filters as plain fields and names its verb, path
 * and answer type in REQUEST. List answers pair the designs with a Version number, and several
 * character and room lists inherit both from a common base. Single-entry answers hold one pointer,
 * which stays null until something fills it.
 */
#pragma once
#include "SharedModel/Apis/ApiBase.h"

// Designs of one kind, or a single one. The game takes all tables at once instead: see DesignMessages.h.
namespace SharedModel {

// Forward declarations are enough because the answers hold these types through shared_ptr, which
// may point to an incomplete type. Code that looks inside a design must include its model header,
// as the matching source file does.
struct ActionType;
struct CharacterDesign;
struct CharacterDesignAction;
struct ConditionType;
struct CraftDesign;
struct DrawDesign;
struct MissileDesign;
struct RoomDesign;
struct RoomDesignPurchase;
struct ShipDesign;
// The fixed underlying type makes this enum complete without its enumerators, so a request below
// can hold it by value. The underlying type must match the one in the full definition, or the two
// declarations conflict.
enum class CategoryType : int;

// ---- Named, but read by nobody ----

// ---- Crew ----

struct CharacterDesignsResponse : ApiResponseBase {
    // Starts at 0 until an answer sets it; the lists derived from this base share the field.
    int Version = 0;  // of the whole table
    std::vector<std::shared_ptr<CharacterDesign>> CharacterDesigns;
    RECORD
};

// Adds nothing to the base, but gives the request an answer type of its own to name in REQUEST.
// Fields common to the character lists belong in CharacterDesignsResponse.
struct ListCharacterDesignsResponse : CharacterDesignsResponse {
    RECORD
};
struct ListCharacterDesignsRequest : ApiRequestBase {
    int CharacterLevel = 0;
    REQUEST("GET", "/api/v1/character/ListCharacterDesigns", ListCharacterDesignsResponse)
};

struct ListAllCharacterDesignsResponse : CharacterDesignsResponse {
    RECORD
};
struct ListAllCharacterDesignsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/character/ListAllCharacterDesigns", ListAllCharacterDesignsResponse)
};

struct ListCharacterDesignsToHireResponse : CharacterDesignsResponse {
    RECORD
};
struct ListCharacterDesignsToHireRequest : ApiRequestBase {
    // Called Level here but CharacterLevel in ListCharacterDesignsRequest. The description in the
    // source file uses the same name, so a rename has to reach both.
    int Level = 0;
    // The one POST in this header; the other requests use GET.
    REQUEST("POST", "/api/v1/character/ListCharacterDesignsToHire", ListCharacterDesignsToHireResponse)
};

struct ListStandardCharacterDesignsToBuyResponse : CharacterDesignsResponse {
    RECORD
};
struct ListStandardCharacterDesignsToBuyRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/character/ListStandardCharacterDesignsToBuy", ListStandardCharacterDesignsToBuyResponse)
};

struct GetCharacterDesignResponse : ApiResponseBase {
    // The type needs its namespace because the member has the same name. Without it,
    // CharacterDesign would change meaning within the class, which C++ does not allow.
    std::shared_ptr<SharedModel::CharacterDesign> CharacterDesign;
    RECORD
};
struct GetCharacterDesignRequest : ApiRequestBase {
    int CharacterDesignId = 0;
    REQUEST("GET", "/api/v1/character/GetCharacterDesign", GetCharacterDesignResponse)
};

struct ListCharacterDesignActionsResponse : ApiResponseBase {
    int Version = 0;
    std::vector<std::shared_ptr<CharacterDesignAction>> CharacterDesignActions;
    RECORD
};
struct ListCharacterDesignActionsRequest : ApiRequestBase {
    int CharacterDesignId = 0;
    REQUEST("GET", "/api/v1/character/ListCharacterDesignActions", ListCharacterDesignActionsResponse)
};

// Has the same fields as ListCharacterDesignActionsResponse but shares no base with it, so a
// change to one does not reach the other.
struct ListAllCharacterDesignActionsResponse : ApiResponseBase {
    int Version = 0;
    std::vector<std::shared_ptr<CharacterDesignAction>> CharacterDesignActions;
    RECORD
};
struct ListAllCharacterDesignActionsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/character/ListAllCharacterDesignActions", ListAllCharacterDesignActionsResponse)
};

struct ListAllDrawDesignsResponse : ApiResponseBase {
    int Version = 0;
    std::vector<std::shared_ptr<DrawDesign>> DrawDesigns;
    RECORD
};
struct ListAllDrawDesignsRequest : ApiRequestBase {
    // Draw designs are served under the character path, not one of their own.
    REQUEST("GET", "/api/v1/character/ListAllDrawDesigns", ListAllDrawDesignsResponse)
};

struct GetDrawDesignResponse : ApiResponseBase {
    // Unlike the other single-entry answers here, this one carries a version beside its design.
    int Version = 0;
    std::shared_ptr<SharedModel::DrawDesign> DrawDesign;
    RECORD
};
struct GetDrawDesignRequest : ApiRequestBase {
    int DrawDesignId = 0;
    REQUEST("GET", "/api/v1/character/GetDrawDesign", GetDrawDesignResponse)
};

// ---- Rooms and ships ----

struct RoomDesignsResponse : ApiResponseBase {
    int Version = 0;
    // Inherited by the room lists, whichever filter their request uses, so code that reads rooms
    // can take this base and ignore which request was made.
    std::vector<std::shared_ptr<RoomDesign>> RoomDesigns;
    RECORD
};

struct ListRoomDesignsResponse : RoomDesignsResponse {
    RECORD
};
struct ListRoomDesignsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/room/ListRoomDesigns", ListRoomDesignsResponse)
};

struct ListRoomDesignsByShipLevelResponse : RoomDesignsResponse {
    RECORD
};
struct ListRoomDesignsByShipLevelRequest : ApiRequestBase {
    int ShipLevel = 0;
    REQUEST("GET", "/api/v1/room/ListRoomDesignsByShipLevel", ListRoomDesignsByShipLevelResponse)
};

struct ListRoomDesignsByCategoryTypeResponse : RoomDesignsResponse {
    RECORD
};
struct ListRoomDesignsByCategoryTypeRequest : ApiRequestBase {
    // The braces set it to the enum value 0, whether or not an enumerator has that number.
    // ShipLevel also starts at 0, so a caller has to set both to choose a filter.
    SharedModel::CategoryType CategoryType{};
    int ShipLevel = 0;
    REQUEST("GET", "/api/v1/room/ListRoomDesignsByCategoryType", ListRoomDesignsByCategoryTypeResponse)
};

struct ListUpgradedRoomDesignsResponse : RoomDesignsResponse {
    RECORD
};
struct ListUpgradedRoomDesignsRequest : ApiRequestBase {
    // Names the room design the list is asked about; GetRoomDesignRequest has a field of the same
    // name but gets a single design back.
    int RoomDesignId = 0;
    REQUEST("GET", "/api/v1/room/ListUpgradedRoomDesigns", ListUpgradedRoomDesignsResponse)
};

struct GetRoomDesignResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::RoomDesign> RoomDesign;
    RECORD
};
struct GetRoomDesignRequest : ApiRequestBase {
    int RoomDesignId = 0;
    REQUEST("GET", "/api/v1/room/GetRoomDesign", GetRoomDesignResponse)
};

struct ListRoomDesignPurchaseResponse : ApiResponseBase {
    int Version = 0;
    std::vector<std::shared_ptr<RoomDesignPurchase>> RoomDesignPurchases;
    RECORD
};
struct ListRoomDesignPurchaseRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/room/ListRoomDesignPurchase", ListRoomDesignPurchaseResponse)
};

struct ListAllShipDesignsResponse : ApiResponseBase {
    int Version = 0;
    std::vector<std::shared_ptr<ShipDesign>> ShipDesigns;
    RECORD
};
struct ListAllShipDesignsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/ship/ListAllShipDesigns", ListAllShipDesignsResponse)
};

// ---- Battles ----

struct ListActionTypesResponse : ApiResponseBase {
    int Version = 0;
    std::vector<std::shared_ptr<ActionType>> ActionTypes;
    RECORD
};
struct ListActionTypesRequest : ApiRequestBase {
    // Action types, condition types, missiles and crafts are all requested under the room path,
    // though their answers hold no rooms.
    REQUEST("GET", "/api/v1/room/ListActionTypes", ListActionTypesResponse)
};

struct ListConditionTypesResponse : ApiResponseBase {
    int Version = 0;
    std::vector<std::shared_ptr<ConditionType>> ConditionTypes;
    RECORD
};
struct ListConditionTypesRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/room/ListConditionTypes", ListConditionTypesResponse)
};

struct ListMissileDesignsResponse : ApiResponseBase {
    int Version = 0;
    std::vector<std::shared_ptr<MissileDesign>> MissileDesigns;
    RECORD
};
struct ListMissileDesignsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/room/ListMissileDesigns", ListMissileDesignsResponse)
};

struct GetMissileDesignResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::MissileDesign> MissileDesign;
    RECORD
};
struct GetMissileDesignRequest : ApiRequestBase {
    int MissileDesignId = 0;
    REQUEST("GET", "/api/v1/room/GetMissileDesign", GetMissileDesignResponse)
};

struct ListCraftDesignsResponse : ApiResponseBase {
    int Version = 0;
    std::vector<std::shared_ptr<CraftDesign>> CraftDesigns;
    RECORD
};
struct ListCraftDesignsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/room/ListCraftDesigns", ListCraftDesignsResponse)
};

}  // namespace SharedModel
