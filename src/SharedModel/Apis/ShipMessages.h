/*
 * Declares the calls that choose, inspect, upgrade, restyle and rearrange ships, each as a
 * response followed by the request that names it in REQUEST. Replies that share content share a
 * base: ShipResponse holds a ship, UserShipResponse adds its user, and ShipLayoutResponse holds
 * one layout. Requests carry ids and plain values, apart from the captain's looks in
 * ChooseShipRequest. ShipMessages.cpp repeats each type with its fields, so the two must change
 * together.
 */
#pragma once
#include "SharedModel/Apis/ApiBase.h"
#include "SharedModel/Models/User/UserTypes.h"

// Ships, their saved layouts and their skins.
namespace SharedModel {

// These stay incomplete here because the messages hold them through shared_ptr; whoever creates
// one or reads its fields must include the model's own header.
struct Achievement;
struct CharacterLookJson;
struct Item;
struct ORVUser;
struct Ship;
struct ShipLayout;

struct ShipResponse : ApiResponseBase {
    // The namespace is needed because the member takes the name of its type and hides it within
    // the struct.
    std::shared_ptr<SharedModel::Ship> Ship;
    RECORD
};

struct ChooseShipResponse : ShipResponse {
    std::vector<std::shared_ptr<Achievement>> Achievements;
    RECORD
};
// The first ship of a new player.
struct ChooseShipRequest : ApiRequestBase {
    int ShipDesignId = 0, ShipSkinDesignId = 0;
    // Empty braces give the enumerator whose value is zero, whatever its name, so an unset choice
    // is still a definite value and not garbage.
    SharedModel::GenderType GenderType{};
    RaceType Race{};
    std::shared_ptr<CharacterLookJson> CaptainCharacterLookJson;
    REQUEST("POST", "/api/v1/ship/ChooseShip", ChooseShipResponse)
};

// ---- Looking at the ships of others ----

// A ship and whose it is.
struct UserShipResponse : ShipResponse {
    std::shared_ptr<ORVUser> User;
    RECORD
};

struct InspectShipResponse : UserShipResponse {
    // Adds nothing: Ship and User both arrive by inheritance, through UserShipResponse and
    // ShipResponse.
    RECORD
};
struct InspectShipRequest : ApiRequestBase {
    int UserId = 0;
    REQUEST("GET", "/api/v1/ship/InspectShip", InspectShipResponse)
};

struct ScanShipResponse : UserShipResponse {
    RECORD
};
struct ScanShipRequest : ApiRequestBase {
    int InspectedUserId = 0;
    // Empty means that no battle is given, which stays distinct from an id of 0; check it before
    // reading the value.
    std::optional<int> BattleId;  // that the scan belongs to
    REQUEST("POST", "/api/v1/ship/ScanShip", ScanShipResponse)
};

// ---- The hull ----

struct UpgradeShipResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Item>> Items;
    RECORD
};
// Inheritance between structs is public by default, so the request can be handled through
// IKorrinConvert as well as through ApiRequestBase.
struct UpgradeShipRequest : ApiRequestBase, IKorrinConvert {
    int ShipDesignId = 0;
    // The option is set by name, for this request alone; anything further set this way must follow
    // the order in which the options are declared.
    REQUEST("POST", "/api/v1/ship/UpgradeShip", UpgradeShipResponse, .KorrinConvert = {3, 2})
};

struct TransformShipResponse : SuccessResponse {
    std::vector<std::shared_ptr<Item>> Items;
    RECORD
};
struct TransformShipRequest : ApiRequestBase, IKorrinConvert {
    int ShipDesignId = 0;
    REQUEST("POST", "/api/v1/ship/TransformShip", TransformShipResponse)
};

struct RefreshShipUpgradeResponse : ApiResponseBase {
    RECORD
};
struct RefreshShipUpgradeRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/ship/RefreshShipUpgrade", RefreshShipUpgradeResponse)
};

struct SpeedUpShipUpgradeUsingCreditsResponse : SuccessResponse {
    // An empty list is a valid reply, so loop over it and don't count on a first element.
    std::vector<std::shared_ptr<Achievement>> Achievements;
    RECORD
};
struct SpeedUpShipUpgradeUsingCreditsRequest : ApiRequestBase {
    int ShipId = 0;
    REQUEST("POST", "/api/v1/ship/SpeedUpShipUpgradeUsingCredits", SpeedUpShipUpgradeUsingCreditsResponse)
};

struct SpeedUpShipHpResponse : SuccessResponse {
    std::vector<std::shared_ptr<Achievement>> Achievements;
    RECORD
};
struct SpeedUpShipHpRequest : ApiRequestBase {
    // Takes no ship id, unlike SpeedUpShipUpgradeUsingCreditsRequest, which names its ship.
    REQUEST("POST", "/api/v1/ship/SpeedUpShipHp", SpeedUpShipHpResponse)
};

// ---- Its looks ----

struct BuyShipSkinResponse : ApiResponseBase {
    RECORD
};
struct BuyShipSkinRequest : ApiRequestBase {
    int ShipSkinDesignId = 0;
    // Skin calls go under ShipSkin, with capitals, while ship and shipLayout begin small; copy the
    // case exactly, since URL paths can be case-sensitive.
    REQUEST("POST", "/api/v1/ShipSkin/BuyShipSkin", BuyShipSkinResponse)
};

struct UpdateShipSkinResponse : ApiResponseBase {
    RECORD
};
struct UpdateShipSkinRequest : ApiRequestBase {
    // Both ids are plain ints, so the compiler won't notice if they are swapped.
    int ShipId = 0, ShipSkinDesignId = 0;
    REQUEST("POST", "/api/v1/ShipSkin/UpdateShipSkin", UpdateShipSkinResponse)
};

// ---- Layouts ----

struct ShipLayoutResponse : ApiResponseBase {
    // The buy, load and save replies all inherit this pointer; listing uses a vector of its own
    // instead.
    std::shared_ptr<SharedModel::ShipLayout> ShipLayout;
    RECORD
};

struct BuyShipLayoutResponse : ShipLayoutResponse {
    RECORD
};
// One more place for a layout.
struct BuyShipLayoutRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/shipLayout/BuyShipLayout", BuyShipLayoutResponse)
};

struct ListShipLayoutResponse : ApiResponseBase {
    // No namespace is needed here, as the plural member name doesn't hide the type ShipLayout.
    std::vector<std::shared_ptr<ShipLayout>> ShipLayouts;
    RECORD
};
struct ListShipLayoutRequest : ApiRequestBase {
    // Goes out as POST although it adds no field, as do the other shipLayout calls.
    REQUEST("POST", "/api/v1/shipLayout/ListShipLayout", ListShipLayoutResponse)
};

struct LoadShipLayoutResponse : ShipLayoutResponse {
    RECORD
};
struct LoadShipLayoutRequest : ApiRequestBase {
    int ShipLayoutId = 0;
    REQUEST("POST", "/api/v1/shipLayout/LoadShipLayout", LoadShipLayoutResponse)
};

struct SaveShipLayoutResponse : ShipLayoutResponse {
    RECORD
};
struct SaveShipLayoutRequest : ApiRequestBase {
    int ShipLayoutId = 0;  // that takes the present arrangement
    REQUEST("POST", "/api/v1/shipLayout/SaveShipLayout", SaveShipLayoutResponse)
};

struct EditShipLayoutNameResponse : ApiResponseBase {
    RECORD
};
struct EditShipLayoutNameRequest : ApiRequestBase {
    int ShipLayoutId = 0;
    Text ShipLayoutName;
    REQUEST("POST", "/api/v1/shipLayout/EditShipLayoutName", EditShipLayoutNameResponse)
};

struct DeleteShipLayoutResponse : ApiResponseBase {
    RECORD
};
struct DeleteShipLayoutRequest : ApiRequestBase {
    // Has a name of its own, so code written for the ShipLayoutId of the other layout requests
    // won't compile against this one.
    int ShipLayoutIdToDelete = 0;
    REQUEST("POST", "/api/v1/shipLayout/DeleteShipLayout", DeleteShipLayoutResponse)
};

// ---- Named, but read by nobody ----

struct GetShipResponse : ShipResponse {
    RECORD
};
struct GetShipRequest : ApiRequestBase {
    int ShipId = 0;
    REQUEST("POST", "/api/v1/ship/GetShip", GetShipResponse)
};

struct GetShipByUserIdResponse : ShipResponse {
    RECORD
};
struct GetShipByUserIdRequest : ApiRequestBase {
    int UserId = 0;
    bool GetFullShip = false;
    REQUEST("POST", "/api/v1/ship/GetShipByUserId", GetShipByUserIdResponse)
};

struct GetCurrentResourcesResponse : ApiResponseBase {
    // Since all five start at 0, an amount that was never filled in looks the same as a real
    // balance of zero.
    int UserCredits = 0, MineralQuantity = 0, GasQuantity = 0, AllianceCredits = 0, Supply = 0;
    RECORD
};
struct GetCurrentResourcesRequest : ApiRequestBase {
    int UserId = 0;
    REQUEST("POST", "/api/v1/ship/GetCurrentResources", GetCurrentResourcesResponse)
};

struct InspectAllianceShipResponse : UserShipResponse {
    RECORD
};
struct InspectAllianceShipRequest : ApiRequestBase {
    int UserId = 0;
    // Sends the same single UserId as InspectShipRequest, but by POST where that one uses GET.
    REQUEST("POST", "/api/v1/ship/InspectAllianceShip", InspectAllianceShipResponse)
};

struct CancelUpgradeShipResponse : ApiResponseBase {
    std::shared_ptr<ORVUser> User;
    // Item needs its namespace because member and type share a name; User doesn't clash, its type
    // being ORVUser.
    std::shared_ptr<SharedModel::Item> Item;
    RECORD
};
struct CancelUpgradeShipRequest : ApiRequestBase {
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/ship/CancelUpgradeShip", CancelUpgradeShipResponse)
};

struct SpeedUpShipConstructionUsingBoostGaugeResponse : UserShipResponse {
    RECORD
};
struct SpeedUpShipConstructionUsingBoostGaugeRequest : ApiRequestBase {
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/ship/SpeedUpShipConstructionUsingBoostGauge",
            SpeedUpShipConstructionUsingBoostGaugeResponse)
};

struct UpdateShipStickersResponse : ShipResponse {
    RECORD
};
struct UpdateShipStickersRequest : ApiRequestBase {
    int ShipId = 0;
    Text StickerString;
    REQUEST("POST", "/api/v1/ship/UpdateShipStickers", UpdateShipStickersResponse)
};

struct CustomiseShipResponse : ShipResponse {
    RECORD
};
struct CustomiseShipRequest : ApiRequestBase {
    int ShipId = 0;
    // The small v in Brightnessvalue is repeated in ShipMessages.cpp, so a rename has to be made
    // in both places.
    double Brightnessvalue = 0, SaturationValue = 0, HueValue = 0;
    Text StickerString;
    int SkinItemDesignId = 0;
    REQUEST("POST", "/api/v1/ship/CustomiseShip", CustomiseShipResponse)
};

}  // namespace SharedModel
