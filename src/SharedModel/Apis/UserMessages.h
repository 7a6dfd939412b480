#pragma once
#include "SharedModel/Apis/ApiBase.h"
#include "SharedModel/Models/User/UserTypes.h"

// The player: profile, progress, currency and the devices that can be told of news.
namespace SharedModel {

struct Achievement;
struct Alliance;
struct Character;
struct CharacterLookJson;
struct CharacterProfile;
struct Item;
struct ORVSharedUser;
struct ORVTask;
struct ORVUser;
struct Quiz;
struct Sticker;
struct UserLeague;
struct UserMission;
struct UserStarSystem;

struct UserResponse : ApiResponseBase {
    std::shared_ptr<ORVUser> User;
    RECORD
};

struct GetCompleteCurrentUserResponse : UserResponse {
    int UserId = 0;
    std::vector<std::shared_ptr<ORVTask>> UserTasks;
    std::vector<std::shared_ptr<UserMission>> UserMissions;
    std::vector<std::shared_ptr<Achievement>> UserAchievements;
    std::vector<std::shared_ptr<UserLeague>> UserLeagues;
    std::vector<std::shared_ptr<UserStarSystem>> UserStarSystems;
    std::optional<int> OpenBattleId;  // whose end the player has not heard of: it may be running
    RECORD
};
struct GetCompleteCurrentUserRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/user/GetCompleteCurrentUser", GetCompleteCurrentUserResponse)
};

struct GetUserResponse : ApiResponseBase {
    std::shared_ptr<ORVSharedUser> User;
    // Where asked for.
    std::shared_ptr<Character> Captain;
    std::vector<std::shared_ptr<Character>> Crew;  // their names and looks, as on a photograph of everybody aboard
    RECORD
};
struct GetUserRequest : ApiRequestBase {
    int UserId = 0;
    bool IncludeCaptainCharacter = false;
    REQUEST("POST", "/api/v1/user/GetUser", GetUserResponse)
};

struct SubscribeToDefaultChannelsResponse : ApiResponseBase {
    RECORD
};
struct SubscribeToDefaultChannelsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/user/SubscribeToDefaultChannels", SubscribeToDefaultChannelsResponse)
};

// ---- Setting up ----

struct SetStarshipNameResponse : UserResponse {
    Text SuggestedName;  // that the server proposes
    bool SkipChooseShip = false;
    RECORD
};
struct SetStarshipNameRequest : ApiRequestBase {
    Text StarshipName;
    REQUEST("POST", "/api/v1/user/SetStarshipName", SetStarshipNameResponse)
};

struct DoesUsernameExistResponse : ApiResponseBase {
    bool IsAvailable = false;  // nobody has the name
    RECORD
};
struct DoesUsernameExistRequest : ApiRequestBase {
    Text UserName;
    REQUEST("POST", "/api/v1/user/DoesUsernameExist", DoesUsernameExistResponse)
};

struct DoesEmailExistResponse : ApiResponseBase {
    bool IsAvailable = false;  // nobody has the address
    RECORD
};
struct DoesEmailExistRequest : ApiRequestBase {
    Text Email;
    REQUEST("POST", "/api/v1/user/DoesEmailExist", DoesEmailExistResponse)
};

struct SetGenderTypeResponse : UserResponse {
    RECORD
};
struct SetGenderTypeRequest : ApiRequestBase {
    SharedModel::GenderType GenderType{};
    REQUEST("POST", "/api/v1/user/SetGenderType", SetGenderTypeResponse)
};

struct SetGenderAndCharacterLooksResponse : UserResponse {
    RECORD
};
struct SetGenderAndCharacterLooksRequest : ApiRequestBase {
    std::shared_ptr<SharedModel::CharacterLookJson> CharacterLookJson;
    SharedModel::GenderType GenderType{};
    REQUEST("POST", "/api/v1/user/SetGenderAndCharacterLooks", SetGenderAndCharacterLooksResponse)
};

struct SetTutorialStatusResponse : UserResponse {
    RECORD
};
struct SetTutorialStatusRequest : ApiRequestBase {
    SharedModel::TutorialStatus TutorialStatus{};
    REQUEST("POST", "/api/v1/user/SetTutorialStatus", SetTutorialStatusResponse)
};

struct UploadProfileIconResponse : ApiResponseBase {
    Text UpdatedProfileImageUrl;
    RECORD
};
struct UploadProfileIconRequest : ApiRequestBase {
    Text Base64ImageString;

    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/user/UploadProfileIcon", UploadProfileIconResponse, .ForceHttp = true)
};

// ---- Korrin and rewards ----

struct PurchaseCatalogResponse : UserResponse {
    std::vector<std::shared_ptr<ORVTask>> Tasks;
    RECORD
};
struct PurchaseCatalogRequest : ApiRequestBase {
    int Argument = 0;
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/user/PurchaseCatalog", PurchaseCatalogResponse)
};

struct PurchaseConstructionDroneResponse : UserResponse {
    RECORD
};
struct PurchaseConstructionDroneRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/user/PurchaseConstructionDrone", PurchaseConstructionDroneResponse)
};

struct ConvertKorrinToSupplyResponse : UserResponse {
    std::shared_ptr<SharedModel::Alliance> Alliance;
    RECORD
};
struct ConvertKorrinToSupplyRequest : ApiRequestBase {
    int Quantity = 0;
    REQUEST("POST", "/api/v1/user/ConvertKorrinToSupply", ConvertKorrinToSupplyResponse)
};

struct ConvertKorrinToItemResponse : UserResponse {
    std::shared_ptr<SharedModel::Item> Item;
    RECORD
};
struct ConvertKorrinToItemRequest : ApiRequestBase {
    int ItemDesignId = 0, Quantity = 0;
    REQUEST("POST", "/api/v1/user/ConvertKorrinToItem", ConvertKorrinToItemResponse)
};

// ---- Devices ----

struct AuthorizeAppServicesTokenResponse : UserResponse {
    RECORD
};
// Tells where the device can be reached with news.
struct AuthorizeAppServicesTokenRequest : ApiRequestBase {
    Text DeviceKey, FirebaseToken;
    REQUEST("POST", "/api/v1/user/AuthorizeFirebaseToken", AuthorizeAppServicesTokenResponse)
};

// ---- Named, but read by nobody ----

struct GetCurrentUserResponse : UserResponse {
    int UserId = 0;
    RECORD
};
struct GetCurrentUserRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/user/GetCurrentUser", GetCurrentUserResponse)
};

struct GetStatsResponse : ApiResponseBase {
    int UserId = 0, Trophy = 0, Korrin = 0, Mineral = 0, Gas = 0;
    RECORD
};
struct GetStatsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/user/GetStats", GetStatsResponse)
};

struct SetRaceTypeResponse : UserResponse {
    RECORD
};
struct SetRaceTypeRequest : ApiRequestBase {
    SharedModel::RaceType RaceType{};
    REQUEST("POST", "/api/v1/user/SetRaceType", SetRaceTypeResponse)
};

struct SetTipStatusResponse : UserResponse {
    RECORD
};
struct SetTipStatusRequest : ApiRequestBase {
    int TipStatus = 0;
    REQUEST("POST", "/api/v1/user/SetTipStatus", SetTipStatusResponse)
};

struct UpdateUserLanguageKeyResponse : UserResponse {
    int UserId = 0;
    RECORD
};
// Makes the request's LanguageKey the player's own.
struct UpdateUserLanguageKeyRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/user/UpdateUserLanguageKey", UpdateUserLanguageKeyResponse)
};

struct UseIconForAchievementResponse : UserResponse {
    RECORD
};
struct UseIconForAchievementRequest : ApiRequestBase {
    int AchievementId = 0;
    REQUEST("POST", "/api/v1/user/UseIconForAchievement", UseIconForAchievementResponse)
};

struct GetLaunchOptionsResponse : ApiResponseBase {
    bool FullScreen = false;
    RECORD
};
struct GetLaunchOptionsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/user/GetLaunchOptions", GetLaunchOptionsResponse)
};

struct AddStatusResponse : UserResponse {
    RECORD
};
struct AddStatusRequest : ApiRequestBase {
    SharedModel::UserStatus UserStatus{};
    REQUEST("POST", "/api/v1/user/AddStatus", AddStatusResponse)
};

struct RemoveStatusResponse : UserResponse {
    RECORD
};
struct RemoveStatusRequest : ApiRequestBase {
    SharedModel::UserStatus UserStatus{};
    REQUEST("POST", "/api/v1/user/RemoveStatus", RemoveStatusResponse)
};

struct SubmitQuizResponse : UserResponse {
    int UserId = 0;
    std::shared_ptr<SharedModel::Quiz> Quiz;
    RECORD
};
struct SubmitQuizRequest : ApiRequestBase {
    int QuizId = 0;
    Text Answer;
    REQUEST("POST", "/api/v1/user/SubmitQuiz", SubmitQuizResponse)
};

struct ResetQuizResponse : UserResponse {
    RECORD
};
struct ResetQuizRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/user/ResetQuiz", ResetQuizResponse)
};

struct AddKorrinResponse : UserResponse {
    std::vector<std::shared_ptr<ORVTask>> Tasks;
    RECORD
};
struct AddKorrinRequest : ApiRequestBase {
    int Quantity = 0;
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/user/AddKorrin", AddKorrinResponse)
};

struct PurchaseKorrinResponse : UserResponse {
    std::vector<std::shared_ptr<ORVTask>> Tasks;
    RECORD
};
struct PurchaseKorrinRequest : ApiRequestBase {
    int Argument = 0;
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/user/PurchaseKorrin", PurchaseKorrinResponse)
};

struct ConvertItemToKorrinResponse : UserResponse {
    std::shared_ptr<SharedModel::Item> Item;
    RECORD
};
struct ConvertItemToKorrinRequest : ApiRequestBase {
    int ItemDesignId = 0, Quantity = 0;
    REQUEST("POST", "/api/v1/user/ConvertItemToKorrin", ConvertItemToKorrinResponse)
};

struct ConvertKorrinToItemsResponse : UserResponse {
    std::shared_ptr<Item> Item1, Item2;
    RECORD
};
struct ConvertKorrinToItemsRequest : ApiRequestBase {
    int ItemDesignId1 = 0, ItemQuantity1 = 0, ItemDesignId2 = 0, ItemQuantity2 = 0;
    REQUEST("POST", "/api/v1/user/ConvertKorrinToItems", ConvertKorrinToItemsResponse)
};

struct CollectDailyRewardResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Item>> ItemsCollected;
    std::shared_ptr<SharedModel::Character> Character;
    std::vector<std::shared_ptr<ORVTask>> Tasks;
    std::vector<std::shared_ptr<Achievement>> Achievements;
    RECORD
};
struct CollectDailyRewardRequest : ApiRequestBase {
    SharedModel::DailyRewardStatus DailyRewardStatus{};
    int Argument = 0;
    REQUEST("POST", "/api/v1/user/CollectDailyReward", CollectDailyRewardResponse)
};

struct VIPBoostResponse : UserResponse {
    RECORD
};
struct VIPBoostRequest : ApiRequestBase {
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/user/VIPBoost", VIPBoostResponse)
};

struct RushBoostGaugeResponse : UserResponse {
    RECORD
};
struct RushBoostGaugeRequest : ApiRequestBase {
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/user/RushBoostGauge", RushBoostGaugeResponse)
};

struct AuthorizePushTokenResponse : UserResponse {
    RECORD
};
struct AuthorizePushTokenRequest : ApiRequestBase {
    Text DeviceKey, PushToken;
    REQUEST("POST", "/api/v1/user/AuthorizePushToken", AuthorizePushTokenResponse)
};

struct SetLocationPushEnabledResponse : ApiResponseBase {
    int UserId = 0;
    RECORD
};
struct SetLocationPushEnabledRequest : ApiRequestBase {
    int UserId = 0;
    bool IsLocationEnabled = false;
    REQUEST("GET", "/api/v1/user/SetLocationPushEnabled", SetLocationPushEnabledResponse)
};

struct GenerateKeyResponse : ApiResponseBase {
    Text NewKey;
    RECORD
};
struct GenerateKeyRequest : ApiRequestBase {
    Text DeviceKey;
    REQUEST("POST", "/api/v1/user/GenerateKey", GenerateKeyResponse)
};

struct GetByDeviceKeyResponse : UserResponse {
    RECORD
};
struct GetByDeviceKeyRequest : ApiRequestBase {
    Text DeviceKey;
    REQUEST("GET", "/api/v1/user/GetByDeviceKey", GetByDeviceKeyResponse)
};

struct ListCharacterProfilesResponse : ApiResponseBase {
    std::vector<std::shared_ptr<CharacterProfile>> CharacterProfiles;
    RECORD
};
struct ListCharacterProfilesRequest : ApiRequestBase {
    Text DeviceKey;
    REQUEST("GET", "/api/v1/user/ListCharacterProfiles", ListCharacterProfilesResponse)
};

struct ListStickersResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Sticker>> Stickers;
    RECORD
};
struct ListStickersRequest : ApiRequestBase {
    Text DeviceKey;
    REQUEST("GET", "/api/v1/user/ListStickers", ListStickersResponse)
};

struct ResetResponse : UserResponse {
    RECORD
};
struct ResetRequest : ApiRequestBase {
    int UserId = 0;
    REQUEST("POST", "/api/v1/user/Reset", ResetResponse)
};

struct FixMissileIssueResponse : SuccessResponse {
    std::vector<std::shared_ptr<Item>> Items;
    RECORD
};
struct FixMissileIssueRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/user/FixMissileIssue", FixMissileIssueResponse)
};

}  // namespace SharedModel
