/*
 * Describes the messages about a player's account: reading it, naming it and setting its looks,
 * tutorial state, purchases, conversions and device tokens. Many replies build on UserResponse,
 * which supplies User, and add just what belongs to the call, such as Item for ConvertKorrinToItem
 * or Alliance for ConvertKorrinToSupply. GetCompleteCurrentUserResponse gathers the widest set,
 * with tasks, missions, achievements, leagues and star systems beside the user. The model headers
 * supply the types that such replies carry. The one piece of logic among the descriptions is
 * UploadProfileIconRequest::Flaw, which looks at the image text.
 */
#include "SharedModel/Apis/UserMessages.h"

#include "Core/Strings.h"
#include "SharedModel/Models/Account.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/CrewOffers.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "SharedModel/Models/UserMission.h"

namespace SharedModel {

// MEMBERS lists several plain fields at once, while MEMBER takes one and can give it the Secret
// mark. Two marked fields therefore need two MEMBER lines, as AuthorizeAppServicesTokenRequest has
// for DeviceKey and FirebaseToken. Every DeviceKey listed here is marked, and so are Email,
// PushToken and NewKey. The mark belongs to the single entry, so a new message with such a field
// has to set it again. User comes by inheritance where UserResponse is the base; GetUserResponse
// builds on ApiResponseBase instead and so lists User itself.
DESCRIBE(UserResponse, ApiResponseBase)
    MEMBER(User)
END

DESCRIBE(GetCompleteCurrentUserResponse, UserResponse)
    MEMBERS(UserId, UserTasks, UserMissions, UserAchievements, UserLeagues, UserStarSystems, OpenBattleId)
END

DESCRIBE(GetCompleteCurrentUserRequest, ApiRequestBase)
END

DESCRIBE(GetUserResponse, ApiResponseBase)
    MEMBERS(User, Captain, Crew)
END

DESCRIBE(GetUserRequest, ApiRequestBase)
    MEMBERS(UserId, IncludeCaptainCharacter)
END

DESCRIBE(SubscribeToDefaultChannelsResponse, ApiResponseBase)
END

DESCRIBE(SubscribeToDefaultChannelsRequest, ApiRequestBase)
END

DESCRIBE(SetStarshipNameResponse, UserResponse)
    MEMBERS(SuggestedName, SkipChooseShip)
END

DESCRIBE(SetStarshipNameRequest, ApiRequestBase)
    MEMBER(StarshipName)
END

DESCRIBE(DoesUsernameExistResponse, ApiResponseBase)
    MEMBER(IsAvailable)
END

DESCRIBE(DoesUsernameExistRequest, ApiRequestBase)
    MEMBER(UserName)
END

DESCRIBE(DoesEmailExistResponse, ApiResponseBase)
    MEMBER(IsAvailable)
END

DESCRIBE(DoesEmailExistRequest, ApiRequestBase)
    MEMBER(Email, Secret)
END

DESCRIBE(SetGenderTypeResponse, UserResponse)
END

DESCRIBE(SetGenderTypeRequest, ApiRequestBase)
    MEMBER(GenderType)
END

DESCRIBE(SetGenderAndCharacterLooksResponse, UserResponse)
END

DESCRIBE(SetGenderAndCharacterLooksRequest, ApiRequestBase)
    MEMBERS(CharacterLookJson, GenderType)
END

DESCRIBE(SetTutorialStatusResponse, UserResponse)
END

DESCRIBE(SetTutorialStatusRequest, ApiRequestBase)
    MEMBER(TutorialStatus)
END

DESCRIBE(UploadProfileIconResponse, ApiResponseBase)
    MEMBER(UpdatedProfileImageUrl)
END

DESCRIBE(UploadProfileIconRequest, ApiRequestBase)
    MEMBER(Base64ImageString)
END

DESCRIBE(PurchaseCatalogResponse, UserResponse)
    MEMBER(Tasks)
END

DESCRIBE(PurchaseCatalogRequest, ApiRequestBase)
    MEMBERS(Argument, ClientDateTime)
END

DESCRIBE(PurchaseConstructionDroneResponse, UserResponse)
END

DESCRIBE(PurchaseConstructionDroneRequest, ApiRequestBase)
END

DESCRIBE(ConvertKorrinToSupplyResponse, UserResponse)
    MEMBER(Alliance)
END

DESCRIBE(ConvertKorrinToSupplyRequest, ApiRequestBase)
    MEMBER(Quantity)
END

DESCRIBE(ConvertKorrinToItemResponse, UserResponse)
    MEMBER(Item)
END

DESCRIBE(ConvertKorrinToItemRequest, ApiRequestBase)
    MEMBERS(ItemDesignId, Quantity)
END

DESCRIBE(AuthorizeAppServicesTokenResponse, UserResponse)
END

DESCRIBE(AuthorizeAppServicesTokenRequest, ApiRequestBase)
    MEMBER(DeviceKey, Secret)
    MEMBER(FirebaseToken, Secret)
END

std::string UploadProfileIconRequest::Flaw() const {
    // Trimming comes before the test so that text made only of blanks counts as missing, just like
    // empty text. Three spaces trim down to nothing and give the message; "abcd" keeps its four
    // characters and takes the other branch. The trimmed copy serves the test alone: the method is
    // const, and Base64ImageString keeps any blanks around it. Whether the text decodes as base64,
    // or holds an image at all, is not looked at here, so code that needs this must check it
    // separately. Both branches are string literals, turned into a std::string on return, so the
    // caller owns the result.
    return Core::Trim(Base64ImageString).empty() ? "base64 file data is required" : "";
}

// ---- Named, but read by nobody ----

DESCRIBE(GetCurrentUserResponse, UserResponse)
    MEMBER(UserId)
END

DESCRIBE(GetCurrentUserRequest, ApiRequestBase)
END

DESCRIBE(GetStatsResponse, ApiResponseBase)
    MEMBERS(UserId, Trophy, Korrin, Mineral, Gas)
END

DESCRIBE(GetStatsRequest, ApiRequestBase)
END

DESCRIBE(SetRaceTypeResponse, UserResponse)
END

DESCRIBE(SetRaceTypeRequest, ApiRequestBase)
    MEMBER(RaceType)
END

DESCRIBE(SetTipStatusResponse, UserResponse)
END

DESCRIBE(SetTipStatusRequest, ApiRequestBase)
    MEMBER(TipStatus)
END

DESCRIBE(UpdateUserLanguageKeyResponse, UserResponse)
    MEMBER(UserId)
END

DESCRIBE(UpdateUserLanguageKeyRequest, ApiRequestBase)
END

DESCRIBE(UseIconForAchievementResponse, UserResponse)
END

DESCRIBE(UseIconForAchievementRequest, ApiRequestBase)
    MEMBER(AchievementId)
END

DESCRIBE(GetLaunchOptionsResponse, ApiResponseBase)
    MEMBER(FullScreen)
END

DESCRIBE(GetLaunchOptionsRequest, ApiRequestBase)
END

DESCRIBE(AddStatusResponse, UserResponse)
END

DESCRIBE(AddStatusRequest, ApiRequestBase)
    MEMBER(UserStatus)
END

DESCRIBE(RemoveStatusResponse, UserResponse)
END

DESCRIBE(RemoveStatusRequest, ApiRequestBase)
    MEMBER(UserStatus)
END

DESCRIBE(SubmitQuizResponse, UserResponse)
    MEMBERS(UserId, Quiz)
END

DESCRIBE(SubmitQuizRequest, ApiRequestBase)
    MEMBERS(QuizId, Answer)
END

DESCRIBE(ResetQuizResponse, UserResponse)
END

DESCRIBE(ResetQuizRequest, ApiRequestBase)
END

DESCRIBE(AddKorrinResponse, UserResponse)
    MEMBER(Tasks)
END

DESCRIBE(AddKorrinRequest, ApiRequestBase)
    MEMBERS(Quantity, ClientDateTime)
END

DESCRIBE(PurchaseKorrinResponse, UserResponse)
    MEMBER(Tasks)
END

DESCRIBE(PurchaseKorrinRequest, ApiRequestBase)
    MEMBERS(Argument, ClientDateTime)
END

DESCRIBE(ConvertItemToKorrinResponse, UserResponse)
    MEMBER(Item)
END

DESCRIBE(ConvertItemToKorrinRequest, ApiRequestBase)
    MEMBERS(ItemDesignId, Quantity)
END

DESCRIBE(ConvertKorrinToItemsResponse, UserResponse)
    MEMBERS(Item1, Item2)
END

DESCRIBE(ConvertKorrinToItemsRequest, ApiRequestBase)
    MEMBERS(ItemDesignId1, ItemQuantity1, ItemDesignId2, ItemQuantity2)
END

DESCRIBE(CollectDailyRewardResponse, ApiResponseBase)
    MEMBERS(ItemsCollected, Character, Tasks, Achievements)
END

DESCRIBE(CollectDailyRewardRequest, ApiRequestBase)
    MEMBERS(DailyRewardStatus, Argument)
END

DESCRIBE(VIPBoostResponse, UserResponse)
END

DESCRIBE(VIPBoostRequest, ApiRequestBase)
    MEMBER(ClientDateTime)
END

DESCRIBE(RushBoostGaugeResponse, UserResponse)
END

DESCRIBE(RushBoostGaugeRequest, ApiRequestBase)
    MEMBER(ClientDateTime)
END

DESCRIBE(AuthorizePushTokenResponse, UserResponse)
END

DESCRIBE(AuthorizePushTokenRequest, ApiRequestBase)
    MEMBER(DeviceKey, Secret)
    MEMBER(PushToken, Secret)
END

DESCRIBE(SetLocationPushEnabledResponse, ApiResponseBase)
    MEMBER(UserId)
END

DESCRIBE(SetLocationPushEnabledRequest, ApiRequestBase)
    MEMBERS(UserId, IsLocationEnabled)
END

DESCRIBE(GenerateKeyResponse, ApiResponseBase)
    MEMBER(NewKey, Secret)
END

DESCRIBE(GenerateKeyRequest, ApiRequestBase)
    MEMBER(DeviceKey, Secret)
END

DESCRIBE(GetByDeviceKeyResponse, UserResponse)
END

DESCRIBE(GetByDeviceKeyRequest, ApiRequestBase)
    MEMBER(DeviceKey, Secret)
END

DESCRIBE(ListCharacterProfilesResponse, ApiResponseBase)
    MEMBER(CharacterProfiles)
END

DESCRIBE(ListCharacterProfilesRequest, ApiRequestBase)
    MEMBER(DeviceKey, Secret)
END

DESCRIBE(ListStickersResponse, ApiResponseBase)
    MEMBER(Stickers)
END

DESCRIBE(ListStickersRequest, ApiRequestBase)
    MEMBER(DeviceKey, Secret)
END

DESCRIBE(ResetResponse, UserResponse)
END

DESCRIBE(ResetRequest, ApiRequestBase)
    MEMBER(UserId)
END

DESCRIBE(FixMissileIssueResponse, SuccessResponse)
    MEMBER(Items)
END

DESCRIBE(FixMissileIssueRequest, ApiRequestBase)
END

}  // namespace SharedModel
