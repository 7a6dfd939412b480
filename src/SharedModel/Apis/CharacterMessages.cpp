/*
 * Lists, for each crew message, its base record and the members it adds, in step with the fields
 * declared in the header. Requests and responses are described separately, even where a response
 * adds nothing to its base. DrawRequest names two bases and gets UseKorrinConvert from
 * IKorrinConvert, whereas UpgradeCharacterRequest has the flag as its own field and lists it
 * itself. ClientDateTime appears in several requests although ApiRequestBase lists it too, because
 * those records declare a field of that name that hides the inherited one. No Flaw is overridden
 * for these messages, so missing ids are not caught there.
 */
#include "SharedModel/Apis/CharacterMessages.h"

#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/CrewOffers.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// Many answers consist of one Character, which is listed here once. Those that derive from this
// record list only what they add: DrawResponse adds Items, User, Achievements and
// AssignedRoomLayout, while GetCaptainResponse adds nothing. EquipItemResponse,
// UnequipItemResponse and UnequipItemsResponse have SuccessResponse as their base instead, so they
// declare and list a Character of their own. Moving one of them to this base would mean dropping
// that entry together with its field, and would take the Success flag away.
DESCRIBE(CharacterResponse, ApiResponseBase)
    MEMBER(Character)
END

DESCRIBE(GetCaptainResponse, CharacterResponse)
END

DESCRIBE(GetCaptainRequest, ApiRequestBase)
END

DESCRIBE(MoveCharacterToRoomResponse, CharacterResponse)
END

DESCRIBE(MoveCharacterToRoomRequest, ApiRequestBase)
    MEMBERS(FromRoomId, ToRoomId, CharacterId)
END

DESCRIBE(DrawResponse, CharacterResponse)
    MEMBERS(Items, User, Achievements, AssignedRoomLayout)
END

DESCRIBE(DrawRequest, ApiRequestBase, IKorrinConvert)
    MEMBERS(DrawDesignId, ClientDateTime)
END

DESCRIBE(UpgradeCharacterResponse, CharacterResponse)
END

DESCRIBE(UpgradeCharacterRequest, ApiRequestBase)
    MEMBERS(CharacterId, CharacterStatDesignId, UseKorrinConvert)
END

DESCRIBE(AddTrainingResponse, ApiResponseBase)
    MEMBERS(TrainedCharacter, UsedItems)
END

DESCRIBE(AddTrainingRequest, ApiRequestBase)
    MEMBERS(TrainingDesignId, CharacterIdToTrain, TrainingStartDate)
END

DESCRIBE(CancelTrainingResponse, ApiResponseBase)
    MEMBERS(CancelledCharacter, UsedItems)
END

DESCRIBE(CancelTrainingRequest, ApiRequestBase)
    MEMBER(CharacterIdToCancel)
END

DESCRIBE(FinishTrainingResponse, ApiResponseBase)
    MEMBER(FinishedCharacter)
END

DESCRIBE(FinishTrainingRequest, ApiRequestBase)
    MEMBER(FinishedCharacterId)
END

DESCRIBE(GetTrainingUpdateResponse, CharacterResponse)
END

DESCRIBE(GetTrainingUpdateRequest, ApiRequestBase)
    MEMBER(CharacterId)
END

DESCRIBE(SpeedUpTrainingUsingCreditsResponse, CharacterResponse)
END

DESCRIBE(SpeedUpTrainingUsingCreditsRequest, ApiRequestBase)
    MEMBERS(CharacterId, FinishDate)
END

DESCRIBE(EquipItemResponse, SuccessResponse)
    MEMBERS(Character, EquipedCharacter, Tasks, Achievements)
END

DESCRIBE(EquipItemRequest, ApiRequestBase)
    MEMBERS(CharacterId, ItemId)
END

DESCRIBE(UnequipItemResponse, SuccessResponse)
    MEMBER(Character)
END

DESCRIBE(UnequipItemRequest, ApiRequestBase)
    MEMBERS(CharacterId, ItemId)
END

// ---- Named, but read by nobody ----

DESCRIBE(CharactersResponse, ApiResponseBase)
    MEMBER(Characters)
END

DESCRIBE(GetCharacterResponse, CharacterResponse)
END

DESCRIBE(GetCharacterRequest, ApiRequestBase)
    MEMBER(CharacterId)
END

DESCRIBE(ListAllCharactersOfUserResponse, CharactersResponse)
END

DESCRIBE(ListAllCharactersOfUserRequest, ApiRequestBase)
END

DESCRIBE(ListAllCharactersWithoutRoomOfUserResponse, CharactersResponse)
END

DESCRIBE(ListAllCharactersWithoutRoomOfUserRequest, ApiRequestBase)
END

DESCRIBE(ListAllCharactersOnBoardOfUserResponse, CharactersResponse)
END

DESCRIBE(ListAllCharactersOnBoardOfUserRequest, ApiRequestBase)
END

DESCRIBE(ListAllCharactersInsideRoomOfUserResponse, CharactersResponse)
END

DESCRIBE(ListAllCharactersInsideRoomOfUserRequest, ApiRequestBase)
    MEMBER(RoomId)
END

DESCRIBE(SetFlagsResponse, CharacterResponse)
END

DESCRIBE(SetFlagsRequest, ApiRequestBase)
    MEMBERS(CharacterId, Flags)
END

DESCRIBE(UpdateCharacterLookResponse, ApiResponseBase)
END

DESCRIBE(UpdateCharacterLookRequest, ApiRequestBase)
    MEMBERS(CharacterId, CharacterLookJson)
END

DESCRIBE(DeleteCharacterResponse, SuccessResponse)
END

DESCRIBE(DeleteCharacterRequest, ApiRequestBase)
    MEMBER(CharacterId)
END

DESCRIBE(ListDrawCharacterRatesResponse, ApiResponseBase)
    MEMBERS(Version, Rates)
END

DESCRIBE(ListDrawCharacterRatesRequest, ApiRequestBase)
END

DESCRIBE(SpeedUpEggResponse, ApiResponseBase)
    MEMBER(Achievements)
END

DESCRIBE(SpeedUpEggRequest, ApiRequestBase)
    MEMBERS(CharacterId, ClientDateTime)
END

DESCRIBE(MergeCharactersResponse, CharacterResponse)
END

DESCRIBE(MergeCharactersRequest, ApiRequestBase)
    MEMBERS(CharacterId1, CharacterId2)
END

DESCRIBE(PrestigeCharacterFromResponse, ApiResponseBase)
    MEMBERS(TimeStamp, Prestiges)
END

DESCRIBE(PrestigeCharacterFromRequest, ApiRequestBase)
    MEMBER(CharacterDesignId)
END

DESCRIBE(PrestigeCharacterToResponse, ApiResponseBase)
    MEMBERS(TimeStamp, Prestiges)
END

DESCRIBE(PrestigeCharacterToRequest, ApiRequestBase)
    MEMBER(CharacterDesignId)
END

DESCRIBE(BlendCharacterResponse, ApiResponseBase)
    MEMBERS(Room, Tasks)
END

DESCRIBE(BlendCharacterRequest, ApiRequestBase)
    MEMBERS(RoomId, CharacterId, ClientDateTime)
END

DESCRIBE(RedeemItemResponse, ApiResponseBase)
    MEMBER(Room)
END

DESCRIBE(RedeemItemRequest, ApiRequestBase)
    MEMBERS(RoomId, ItemDesignId, Quantity, ClientDateTime)
END

DESCRIBE(AllocateCharacterStatResponse, CharacterResponse)
END

DESCRIBE(AllocateCharacterStatRequest, ApiRequestBase)
    MEMBERS(CharacterId, CharacterStatDesignId)
END

DESCRIBE(UnequipItemsResponse, SuccessResponse)
    MEMBER(Character)
END

DESCRIBE(UnequipItemsRequest, ApiRequestBase)
    MEMBER(CharacterId)
END

DESCRIBE(FixInvalidEquipmentResponse, CharactersResponse)
END

DESCRIBE(FixInvalidEquipmentRequest, ApiRequestBase)
    MEMBER(CharacterIds)
END

}  // namespace SharedModel
