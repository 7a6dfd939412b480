/*
 * Covers the life of a room: buying, placing, upgrading and removing it, collecting what it makes,
 * and filling it with modules and ammunition. Each request names its verb, path and answer in its
 * REQUEST line. Answers about a single room mostly extend RoomResponse, the rearming ones extend
 * RearmResponse, and those with no more to add than an outcome extend SuccessResponse or
 * ApiResponseBase. A caller therefore has to look at the answer's type to know if a changed room
 * comes back.
 */
#pragma once
#include "SharedModel/Apis/ApiBase.h"

// What is done with the rooms of the player's ship. The orders that they follow in a battle are in AiOrderMessages.h.
namespace SharedModel {

struct Achievement;
struct Item;
struct ORVTask;
struct ORVUser;
struct Room;
// These are declared only, which suffices for shared_ptr members and keeps the model headers out
// of each file that sends a room request.
struct RoomLayout;
enum class AmmoCategory : int;
// The fixed underlying type lets requests hold these enums by value from the declaration alone. It
// must agree with the full definition.
enum class ItemType : int;

struct RoomResponse : ApiResponseBase {
    // Null until the answer is filled, so test it before use. The type is qualified because the
    // member shares its name.
    std::shared_ptr<SharedModel::Room> Room;
    RECORD
};

// ---- Building ----

struct BuyRoomResponse : RoomResponse {
    std::vector<std::shared_ptr<Item>> Items;
    std::vector<std::shared_ptr<Achievement>> Achievements;
    RECORD
};
struct BuyRoomRequest : ApiRequestBase, IKorrinConvert {
    // Row and Column start at 0, which is also a real position, so set both on purpose.
    int RoomDesignId = 0, Row = 0, Column = 0;
    DateTime ConstructionStartDate;
    REQUEST("POST", "/api/v1/room/BuyRoom", BuyRoomResponse)
};

struct MoveRoomResponse : RoomResponse {
    std::shared_ptr<SharedModel::RoomLayout> RoomLayout;
    RECORD
};
struct MoveRoomRequest : ApiRequestBase {
    int RoomId = 0, Row = 0, Column = 0;

    // Defined in the .cpp file: wants a RoomId of at least 1 and a position without negative
    // numbers.
    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/room/MoveRoom", MoveRoomResponse)
};

struct SwapRoomResponse : RoomResponse {
    // The second room of the swap; the first is in the inherited Room. Both have to be taken over,
    // as the two change together.
    std::shared_ptr<SharedModel::Room> NewRoom;
    RECORD
};
struct SwapRoomRequest : ApiRequestBase {
    int RoomId = 0, NewRoomId = 0;
    REQUEST("POST", "/api/v1/room/SwapRoom", SwapRoomResponse)
};

struct RemoveRoomResponse : RoomResponse {
    RECORD
};
struct RemoveRoomRequest : ApiRequestBase {
    int ShipId = 0, RoomId = 0;
    REQUEST("POST", "/api/v1/room/RemoveRoom", RemoveRoomResponse)
};

struct UpgradeRoomResponse : ApiResponseBase {
    // Unlike BuyRoomResponse this isn't built on RoomResponse, so it has no Room member to read
    // the upgraded room from.
    std::vector<std::shared_ptr<Achievement>> Achievements;
    RECORD
};
struct UpgradeRoomRequest : ApiRequestBase, IKorrinConvert {
    int RoomId = 0, UpgradeRoomDesignId = 0;
    // The only request here that gives KorrinConvert two values. The braces form a list, so keep
    // their order.
    REQUEST("POST", "/api/v1/room/UpgradeRoom", UpgradeRoomResponse, .KorrinConvert = {3, 2})
};

struct CancelRoomUpgradeResponse : SuccessResponse {
    RECORD
};
struct CancelRoomUpgradeRequest : ApiRequestBase {
    int RoomId = 0;
    REQUEST("POST", "/api/v1/room/CancelRoomUpgrade", CancelRoomUpgradeResponse)
};

struct RefreshRoomStateResponse : ApiResponseBase {
    RECORD
};
// Sent when a timer of the room has run out.
struct RefreshRoomStateRequest : ApiRequestBase {
    int RoomId = 0;
    REQUEST("POST", "/api/v1/room/RefreshRoomState", RefreshRoomStateResponse)
};

struct SpeedUpRoomConstructionUsingCreditsResponse : SuccessResponse {
    RECORD
};
struct SpeedUpRoomConstructionUsingCreditsRequest : ApiRequestBase {
    int RoomId = 0;
    REQUEST("POST", "/api/v1/room/SpeedUpRoomConstructionUsingCredits", SpeedUpRoomConstructionUsingCreditsResponse)
};

// ---- Resources ----

struct CollectResourcesResponse : RoomResponse {
    std::shared_ptr<ORVUser> User;
    // Item is qualified because the member hides the type; User needs no such care, as its type is
    // called ORVUser.
    std::shared_ptr<SharedModel::Item> Item;
    std::vector<std::shared_ptr<ORVTask>> Tasks;
    RECORD
};
struct CollectResourcesRequest : ApiRequestBase {
    // Amount is 0 unless set, and this struct adds no check of its own for it.
    int RoomId = 0, Amount = 0;
    REQUEST("POST", "/api/v1/room/CollectResources", CollectResourcesResponse)
};

struct CollectAllRoomResourcesByTypeResponse : ApiResponseBase {
    // One item, since the request names one type of resource. The answer for all resources has a
    // vector in its place.
    std::shared_ptr<SharedModel::Item> Item;
    std::shared_ptr<ORVUser> User;
    std::vector<std::shared_ptr<ORVTask>> Tasks;
    RECORD
};
struct CollectAllRoomResourcesByTypeRequest : ApiRequestBase {
    // Starts as the value 0 of the enum, whatever that is called, so the caller should choose the
    // type explicitly.
    ItemType ManufactureType{};
    REQUEST("POST", "/api/v1/room/CollectAllRoomResourcesByType", CollectAllRoomResourcesByTypeResponse)
};

struct CollectAllRoomResourcesResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Item>> Items;
    std::shared_ptr<ORVUser> User;
    std::vector<std::shared_ptr<ORVTask>> Tasks;
    RECORD
};
struct CollectAllRoomResourcesRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/room/CollectAllRoomResources", CollectAllRoomResourcesResponse)
};

struct RefillResponse : SuccessResponse {
    RECORD
};
struct RefillRequest : ApiRequestBase, IKorrinConvert {
    int RoomId = 0;
    REQUEST("POST", "/api/v1/room/Refill", RefillResponse, .KorrinConvert = {2})
};

struct SpeedUpRoomCapacityUsingCreditsResponse : SuccessResponse {
    RECORD
};
struct SpeedUpRoomCapacityUsingCreditsRequest : ApiRequestBase {
    int RoomId = 0;
    REQUEST("POST", "/api/v1/room/SpeedUpRoomCapacityUsingCredits", SpeedUpRoomCapacityUsingCreditsResponse)
};

struct SpeedUpRoomManufactureUsingCreditsResponse : SuccessResponse {
    RECORD
};
struct SpeedUpRoomManufactureUsingCreditsRequest : ApiRequestBase {
    int RoomId = 0;
    REQUEST("POST", "/api/v1/room/SpeedUpRoomManufactureUsingCredits", SpeedUpRoomManufactureUsingCreditsResponse)
};

// ---- Modules and ammunition ----

struct MoveItemIdToRoomResponse : SuccessResponse {
    RECORD
};
struct MoveItemToRoomRequest : ApiRequestBase {
    // RoomId and ToRoomId must differ. They are equal, both 0, until the caller sets them, so an
    // unfilled request is refused by Flaw().
    int RoomId = 0, ToRoomId = 0, ItemId = 0;

    std::string Flaw() const override;
    // The answer type has Id in its name and the request doesn't. The two are paired by this line
    // and not by their names.
    REQUEST("POST", "/api/v1/room/MoveItemToRoom", MoveItemIdToRoomResponse)
};

struct BuyMissileResponse : ApiResponseBase {
    RECORD
};
struct BuyMissileRequest : ApiRequestBase, IKorrinConvert {
    int RoomId = 0;
    Text ItemDesignString;  // what and how many, in the form of a cost
    REQUEST("POST", "/api/v1/room/BuyMissile", BuyMissileResponse, .KorrinConvert = {2})
};

struct CancelMissileResponse : SuccessResponse {
    RECORD
};
struct CancelMissileRequest : ApiRequestBase {
    int RoomId = 0;
    // The same kind of text as in BuyMissileRequest, so it tells what to cancel and isn't a plain
    // item id.
    Text ItemDesignString;
    REQUEST("POST", "/api/v1/room/CancelMissile", CancelMissileResponse)
};

struct SpeedUpBuildingMissilesUsingCreditsResponse : ApiResponseBase {
    // Holds items, while the other answers to speeding up with credits in this header bring no
    // members of their own.
    std::vector<std::shared_ptr<Item>> Items;
    RECORD
};
struct SpeedUpBuildingMissilesUsingCreditsRequest : ApiRequestBase {
    int RoomId = 0;
    REQUEST("POST", "/api/v1/room/SpeedUpBuildingMissilesUsingCredits", SpeedUpBuildingMissilesUsingCreditsResponse)
};

struct RearmResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Room>> BrokenModuleRooms;  // whose modules are broken
    // Separate from the rooms above: an answer can hold affected items and broken rooms at once,
    // so read both lists.
    std::vector<std::shared_ptr<Item>> AffectedItems;
    RECORD
};

struct RearmAllAmmoResponse : RearmResponse {
    RECORD
};
struct RearmAllAmmoRequest : ApiRequestBase, IKorrinConvert {
    // The request for all rooms has no RoomId; RearmAmmoRequest adds one to limit the work to a
    // single room.
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/room/RearmAllAmmo", RearmAllAmmoResponse)
};

struct RearmAmmoResponse : RearmResponse {
    RECORD
};
struct RearmAmmoRequest : ApiRequestBase, IKorrinConvert {
    int RoomId = 0;
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/room/RearmAmmo", RearmAmmoResponse)
};

// ---- Named, but read by nobody ----

struct ListRoomsResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Room>> Rooms;
    RECORD
};
struct ListRoomsRequest : ApiRequestBase {
    int ShipId = 0;
    REQUEST("GET", "/api/v1/room/ListRooms", ListRoomsResponse)
};

struct GetRoomResponse : RoomResponse {
    RECORD
};
struct GetRoomRequest : ApiRequestBase {
    int RoomId = 0;
    REQUEST("GET", "/api/v1/room/GetRoom", GetRoomResponse)
};

struct SpeedUpRoomConstructionUsingBoostGaugeResponse : RoomResponse {
    std::shared_ptr<ORVUser> User;
    RECORD
};
struct SpeedUpRoomConstructionUsingBoostGaugeRequest : ApiRequestBase {
    int RoomId = 0;
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/room/SpeedUpRoomConstructionUsingBoostGauge",
            SpeedUpRoomConstructionUsingBoostGaugeResponse)
};

struct CollectSalvageItemsResponse : RoomResponse {
    std::vector<std::shared_ptr<Item>> ItemsCollected;
    RECORD
};
struct CollectSalvageItemsRequest : ApiRequestBase {
    int RoomId = 0;
    REQUEST("POST", "/api/v1/room/CollectSalvageItems", CollectSalvageItemsResponse)
};

struct UpdateItemIdsForRoomResponse : SuccessResponse {
    RECORD
};
struct UpdateItemIdsForRoomRequest : ApiRequestBase {
    int RoomId = 0;
    DateTime ClientDateTime;
    // Several ids in a single text, not a vector of numbers, so the caller has to join them before
    // sending.
    Text ItemIds;
    REQUEST("POST", "/api/v1/room/UpdateItemIdsForRoom", UpdateItemIdsForRoomResponse)
};

struct BuyWeaponResponse : ApiResponseBase {
    RECORD
};
struct BuyWeaponRequest : ApiRequestBase, IKorrinConvert {
    int RoomId = 0;
    Text ItemDesignString;  // which and how many, in the form of a cost
    REQUEST("POST", "/api/v1/room/BuyWeapon", BuyWeaponResponse, .KorrinConvert = {2})
};

struct RebuildAmmoResponse : RearmResponse {
    RECORD
};
struct RebuildAmmoRequest : ApiRequestBase {
    // Qualified for the sake of the member's own name, and set to 0 by the braces. It picks the
    // ammunition by category where RearmAmmoRequest picks it by room.
    SharedModel::AmmoCategory AmmoCategory{};
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/room/RebuildAmmo", RebuildAmmoResponse)
};

}  // namespace SharedModel
