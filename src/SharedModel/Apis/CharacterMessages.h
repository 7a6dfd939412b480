/*
 * Carries what the player does with crew members: fetching, moving, recruiting, training,
 * equipping and merging them. A request names its targets by id, and the answer mostly brings back
 * the changed Character, often through the shared base CharacterResponse. Ids start at 0 and no
 * request here overrides Flaw, so an id that was left out reaches the handler as 0. Two requests,
 * for drawing and upgrading, may be paid partly in korrin and say so both in a flag and in their
 * route.
 */
#pragma once
#include "SharedModel/Apis/ApiBase.h"

// What is done with the crew. The orders that they follow in a battle are in AiOrderMessages.h.
namespace SharedModel {

// The records hold these types only through shared_ptr, which does not need their definitions.
// Code that reads their fields has to include the matching headers.
struct Achievement;
struct Character;
struct CharacterLookJson;
struct DrawCharacterRate;
struct Item;
struct ORVTask;
struct ORVUser;
struct Prestige;
struct Room;
struct RoomLayout;

// Base of the answers about a single crew member. Code that takes a CharacterResponse can read the
// Character from each of them without knowing the request.
struct CharacterResponse : ApiResponseBase {
    // Null until the handler sets it. The namespace is needed because the member hides the type of
    // the same name.
    std::shared_ptr<SharedModel::Character> Character;
    RECORD
};

struct GetCaptainResponse : CharacterResponse {
    RECORD
};
// Has no fields of its own, so whose captain is meant has to follow from the sender.
struct GetCaptainRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/character/GetCaptain", GetCaptainResponse)
};

struct MoveCharacterToRoomResponse : CharacterResponse {
    RECORD
};
struct MoveCharacterToRoomRequest : ApiRequestBase {
    // Names the room that the client believes the character is in as well as the target.
    int FromRoomId = 0, ToRoomId = 0, CharacterId = 0;
    REQUEST("POST", "/api/v1/character/MoveCharacterToRoom", MoveCharacterToRoomResponse)
};

// ---- Recruiting and merging ----

struct DrawResponse : CharacterResponse {
    // Stands beside the inherited Character, so one answer has room for both a crew member and
    // items.
    std::vector<std::shared_ptr<Item>> Items;
    std::shared_ptr<ORVUser> User;
    std::vector<std::shared_ptr<Achievement>> Achievements;
    std::shared_ptr<RoomLayout> AssignedRoomLayout;  // where the new crew member was put
    RECORD
};
// The flag UseKorrinConvert comes from the second base, so this request can also be handled as an
// IKorrinConvert.
struct DrawRequest : ApiRequestBase, IKorrinConvert {
    int DrawDesignId = 0;
    // Hides the optional field of the same name in ApiRequestBase. Code that works through a
    // reference to the base sees that other field, and setting one does not set the other. Unlike
    // the optional, this one has a value in every request.
    DateTime ClientDateTime;
    // Both places of KorrinConvert are used, so korrin may cover a shortfall of item 3 as well as
    // item 2.
    REQUEST("POST", "/api/v1/character/Draw", DrawResponse, .KorrinConvert = {3, 2})
};

// ---- Growing ----

struct UpgradeCharacterResponse : CharacterResponse {
    RECORD
};
struct UpgradeCharacterRequest : ApiRequestBase {
    int CharacterId = 0, CharacterStatDesignId = 0;
    // A field of the request itself and not inherited, so an UpgradeCharacterRequest cannot be
    // passed as an IKorrinConvert the way a DrawRequest can.
    bool UseKorrinConvert = false;
    // One value is given for an array of two, so the language fills the second place with 0: the
    // route holds 2 and 0.
    REQUEST("POST", "/api/v1/character/UpgradeCharacter", UpgradeCharacterResponse, .KorrinConvert = {2})
};

// Derives from ApiResponseBase and not from CharacterResponse, so the crew member is found under
// TrainedCharacter. The answers for cancelling and finishing likewise each have their own name for
// it.
struct AddTrainingResponse : ApiResponseBase {
    std::shared_ptr<Character> TrainedCharacter;
    std::vector<std::shared_ptr<Item>> UsedItems;
    RECORD
};
struct AddTrainingRequest : ApiRequestBase {
    int TrainingDesignId = 0, CharacterIdToTrain = 0;
    // The start is told by the client and has nothing to do with the inherited ClientDateTime,
    // which is sent beside it.
    DateTime TrainingStartDate;
    REQUEST("POST", "/api/v1/training/AddTraining", AddTrainingResponse)
};

struct CancelTrainingResponse : ApiResponseBase {
    std::shared_ptr<Character> CancelledCharacter;
    std::vector<std::shared_ptr<Item>> UsedItems;
    RECORD
};
// Names the character and not the training, so it can only mean the training that this character
// is in.
struct CancelTrainingRequest : ApiRequestBase {
    int CharacterIdToCancel = 0;
    REQUEST("POST", "/api/v1/training/CancelTraining", CancelTrainingResponse)
};

// Unlike the answers for adding and cancelling, this one has no list of items.
struct FinishTrainingResponse : ApiResponseBase {
    std::shared_ptr<Character> FinishedCharacter;
    RECORD
};
struct FinishTrainingRequest : ApiRequestBase {
    int FinishedCharacterId = 0;
    REQUEST("POST", "/api/v1/training/FinishTraining", FinishTrainingResponse)
};

struct GetTrainingUpdateResponse : CharacterResponse {
    RECORD
};
// Sent as a POST in spite of its name, so the id travels in the body and not in the query.
struct GetTrainingUpdateRequest : ApiRequestBase {
    int CharacterId = 0;
    REQUEST("POST", "/api/v1/training/GetTrainingUpdate", GetTrainingUpdateResponse)
};

struct SpeedUpTrainingUsingCreditsResponse : CharacterResponse {
    RECORD
};
struct SpeedUpTrainingUsingCreditsRequest : ApiRequestBase {
    int CharacterId = 0;
    // Sent together with the character's id; the answer returns just the Character and has no
    // field for the price.
    DateTime FinishDate;
    REQUEST("POST", "/api/v1/training/SpeedUpTrainingUsingCredits", SpeedUpTrainingUsingCreditsResponse)
};

// ---- Equipment ----

struct EquipItemResponse : SuccessResponse {
    // Two separate pointers, each null until set, so a reader has to check the one it uses.
    std::shared_ptr<SharedModel::Character> Character, EquipedCharacter;
    std::vector<std::shared_ptr<ORVTask>> Tasks;
    std::vector<std::shared_ptr<Achievement>> Achievements;
    RECORD
};
struct EquipItemRequest : ApiRequestBase {
    int CharacterId = 0, ItemId = 0;
    REQUEST("POST", "/api/v1/character/EquipItem", EquipItemResponse)
};

struct UnequipItemResponse : SuccessResponse {
    std::shared_ptr<SharedModel::Character> Character;
    RECORD
};
// Takes off the one item that is named; UnequipItemsRequest has no ItemId and names only the
// character.
struct UnequipItemRequest : ApiRequestBase {
    int CharacterId = 0, ItemId = 0;
    REQUEST("POST", "/api/v1/character/UnequipItem", UnequipItemResponse)
};

// ---- Named, but read by nobody ----

struct CharactersResponse : ApiResponseBase {
    // The plural counterpart of the Character in CharacterResponse. An empty list is the default,
    // so it does not by itself point to an error.
    std::vector<std::shared_ptr<Character>> Characters;
    RECORD
};

struct GetCharacterResponse : CharacterResponse {
    RECORD
};
struct GetCharacterRequest : ApiRequestBase {
    int CharacterId = 0;
    REQUEST("POST", "/api/v1/character/GetCharacter", GetCharacterResponse)
};

struct ListAllCharactersOfUserResponse : CharactersResponse {
    RECORD
};
// This and the next two requests have no fields of their own and differ only in route and response
// type, so the choice of list lies in the URL.
struct ListAllCharactersOfUserRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/character/ListAllCharactersOfUser", ListAllCharactersOfUserResponse)
};

struct ListAllCharactersWithoutRoomOfUserResponse : CharactersResponse {
    RECORD
};
struct ListAllCharactersWithoutRoomOfUserRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/character/ListAllCharactersWithoutRoomOfUser", ListAllCharactersWithoutRoomOfUserResponse)
};

struct ListAllCharactersOnBoardOfUserResponse : CharactersResponse {
    RECORD
};
struct ListAllCharactersOnBoardOfUserRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/character/ListAllCharactersOnBoardOfUser", ListAllCharactersOnBoardOfUserResponse)
};

struct ListAllCharactersInsideRoomOfUserResponse : CharactersResponse {
    RECORD
};
struct ListAllCharactersInsideRoomOfUserRequest : ApiRequestBase {
    // The one filter among the list requests here; the room is named by the client, while the user
    // is not.
    int RoomId = 0;
    REQUEST("POST", "/api/v1/character/ListAllCharactersInsideRoomOfUser", ListAllCharactersInsideRoomOfUserResponse)
};

struct SetFlagsResponse : CharacterResponse {
    RECORD
};
struct SetFlagsRequest : ApiRequestBase {
    // Flags travels as one whole number, with no second field to tell which part of it is meant to
    // change.
    int CharacterId = 0, Flags = 0;
    REQUEST("POST", "/api/v1/character/SetFlags", SetFlagsResponse)
};

struct UpdateCharacterLookResponse : ApiResponseBase {
    RECORD
};
struct UpdateCharacterLookRequest : ApiRequestBase {
    int CharacterId = 0;
    // Null unless set, so a request can arrive with a character's id but no look.
    std::shared_ptr<SharedModel::CharacterLookJson> CharacterLookJson;
    REQUEST("POST", "/api/v1/character/UpdateCharacterLook", UpdateCharacterLookResponse)
};

struct DeleteCharacterResponse : SuccessResponse {
    RECORD
};
struct DeleteCharacterRequest : ApiRequestBase {
    int CharacterId = 0;
    REQUEST("POST", "/api/v1/character/DeleteCharacter", DeleteCharacterResponse)
};

struct ListDrawCharacterRatesResponse : ApiResponseBase {
    // Belongs to the rates that are sent with it; the request has no such field, so a client
    // cannot say which version it already has.
    int Version = 0;
    std::vector<std::shared_ptr<DrawCharacterRate>> Rates;
    RECORD
};
struct ListDrawCharacterRatesRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/character/ListDrawCharacterRates", ListDrawCharacterRatesResponse)
};

struct SpeedUpEggResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Achievement>> Achievements;
    RECORD
};
struct SpeedUpEggRequest : ApiRequestBase {
    int CharacterId = 0;
    // Hides the optional ClientDateTime of ApiRequestBase, as in DrawRequest.
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/character/SpeedUpEgg", SpeedUpEggResponse)
};

struct MergeCharactersResponse : CharacterResponse {
    RECORD
};
struct MergeCharactersRequest : ApiRequestBase {
    // The names give the two ids no roles, and nothing here stops both from being the same.
    int CharacterId1 = 0, CharacterId2 = 0;
    REQUEST("POST", "/api/v1/character/MergeCharacters", MergeCharactersResponse)
};

struct PrestigeCharacterFromResponse : ApiResponseBase {
    DateTime TimeStamp;
    std::vector<std::shared_ptr<Prestige>> Prestiges;
    RECORD
};
// Shares its single field with PrestigeCharacterToRequest, so the route alone tells which
// direction is asked for. The id is that of a design, not of a character the player owns.
struct PrestigeCharacterFromRequest : ApiRequestBase {
    int CharacterDesignId = 0;
    REQUEST("GET", "/api/v1/character/PrestigeCharacterFrom", PrestigeCharacterFromResponse)
};

struct PrestigeCharacterToResponse : ApiResponseBase {
    DateTime TimeStamp;
    std::vector<std::shared_ptr<Prestige>> Prestiges;
    RECORD
};
// A GET like its counterpart, so the design id goes into the query.
struct PrestigeCharacterToRequest : ApiRequestBase {
    int CharacterDesignId = 0;
    REQUEST("GET", "/api/v1/character/PrestigeCharacterTo", PrestigeCharacterToResponse)
};

// Answers with the Room and not with the character that was sent in; Tasks brings the tasks along.
struct BlendCharacterResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::Room> Room;
    std::vector<std::shared_ptr<ORVTask>> Tasks;
    RECORD
};
struct BlendCharacterRequest : ApiRequestBase {
    int RoomId = 0, CharacterId = 0;
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/character/BlendCharacter", BlendCharacterResponse)
};

struct RedeemItemResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::Room> Room;
    RECORD
};
struct RedeemItemRequest : ApiRequestBase {
    // Quantity starts at 0, so a caller who wants a single item has to set it to 1.
    int RoomId = 0, ItemDesignId = 0, Quantity = 0;
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/character/RedeemItem", RedeemItemResponse)
};

struct AllocateCharacterStatResponse : CharacterResponse {
    RECORD
};
// Has the same two ids as UpgradeCharacterRequest but no korrin flag, and its route leaves both
// places of KorrinConvert at 0.
struct AllocateCharacterStatRequest : ApiRequestBase {
    int CharacterId = 0, CharacterStatDesignId = 0;
    REQUEST("POST", "/api/v1/character/AllocateCharacterStat", AllocateCharacterStatResponse)
};

struct UnequipItemsResponse : SuccessResponse {
    std::shared_ptr<SharedModel::Character> Character;
    RECORD
};
struct UnequipItemsRequest : ApiRequestBase {
    int CharacterId = 0;
    REQUEST("POST", "/api/v1/character/UnequipItems", UnequipItemsResponse)
};

struct FixInvalidEquipmentResponse : CharactersResponse {
    RECORD
};
// Takes several characters at once and is answered with a list. An empty CharacterIds is possible
// and is not refused by Flaw.
struct FixInvalidEquipmentRequest : ApiRequestBase {
    std::vector<int> CharacterIds;
    REQUEST("POST", "/api/v1/character/FixInvalidEquipment", FixInvalidEquipmentResponse)
};

}  // namespace SharedModel
