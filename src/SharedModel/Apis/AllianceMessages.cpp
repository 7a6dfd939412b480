/*
 * Describes the fields of the fleet messages and holds the one check that is too long for the
 * header. Answers that share a shape are described once at a base, AlliancesResponse for lists and
 * UserAndAllianceResponse for changes to both player and fleet, and the derived answers add only
 * what is extra. The member names given here have to match the header letter for letter, odd
 * spellings such as DivisonDesignId included, because the server reads that field under this very
 * name.
 */
#include "SharedModel/Apis/AllianceMessages.h"

#include "Core/Strings.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace SharedModel {

// A change to this description reaches the search, both rankings and both division lists at once,
// as their answers have no fields of their own.
DESCRIBE(AlliancesResponse, ApiResponseBase)
    MEMBER(Alliances)
END

DESCRIBE(SearchAlliancesResponse, AlliancesResponse)
END

DESCRIBE(SearchAlliancesRequest, ApiRequestBase)
    MEMBERS(Name, Skip, Take)
END

DESCRIBE(ListAlliancesByRankingResponse, AlliancesResponse)
END

DESCRIBE(ListAlliancesByRankingRequest, ApiRequestBase)
    MEMBERS(Skip, Take)
END

DESCRIBE(ListAlliancesByChampionshipScoreRankingResponse, AlliancesResponse)
END

DESCRIBE(ListAlliancesByChampionshipScoreRankingRequest, ApiRequestBase)
    MEMBERS(From, To)
END

DESCRIBE(ListAlliancesByDivisionResponse, AlliancesResponse)
END

DESCRIBE(ListAlliancesByDivisionRequest, ApiRequestBase)
    MEMBER(DivisonDesignId)
END

DESCRIBE(ListAlliancesWithDivisionResponse, AlliancesResponse)
END

DESCRIBE(ListAlliancesWithDivisionRequest, ApiRequestBase)
END

DESCRIBE(GetAllianceResponse, ApiResponseBase)
    MEMBER(Alliance)
END

DESCRIBE(GetAllianceRequest, ApiRequestBase)
    MEMBER(AllianceId)
END

DESCRIBE(UserAndAllianceResponse, ApiResponseBase)
    MEMBERS(User, Alliance)
END

DESCRIBE(CreateAllianceResponse, UserAndAllianceResponse)
END

DESCRIBE(CreateAllianceRequest, ApiRequestBase)
    MEMBERS(AllianceName, AllianceSpriteId, MinTrophyRequired, RequiresApproval)
END

DESCRIBE(UpdateAllianceResponse, ApiResponseBase)
    MEMBER(Alliance)
END

DESCRIBE(UpdateAllianceRequest, ApiRequestBase)
    MEMBERS(AllianceName, AllianceDescription, AllianceCountryCode, AllianceSpriteId, MinTrophyRequired,
            RequiresApproval)
END

DESCRIBE(JoinAllianceResponse, ApiResponseBase)
    MEMBERS(Alliance, User)
END

DESCRIBE(JoinAllianceRequest, ApiRequestBase)
    MEMBER(AllianceId)
END

DESCRIBE(LeaveAllianceResponse, ApiResponseBase)
END

DESCRIBE(LeaveAllianceRequest, ApiRequestBase)
END

DESCRIBE(ListAllianceUsersResponse, ApiResponseBase)
    MEMBER(Users)
END

DESCRIBE(ListAllianceUsersRequest, ApiRequestBase)
    MEMBERS(AllianceId, Skip, Take)
END

DESCRIBE(ApproveApplicantResponse, ApiResponseBase)
    MEMBER(UpdatedAlliance)
END

DESCRIBE(ApproveApplicantRequest, ApiRequestBase)
    MEMBER(ApplicantUserId)
END

DESCRIBE(SetMembershipResponse, ApiResponseBase)
    MEMBERS(ApplicantUpdatedMemberShip, CurrentUserUpdatedMemberShip)
END

DESCRIBE(SetMembershipRequest, ApiRequestBase)
    MEMBERS(UserId, AllianceMembership)
END

DESCRIBE(DonateCharacterResponse, ApiResponseBase)
END

DESCRIBE(DonateCharacterRequest, ApiRequestBase)
    MEMBER(CharacterId)
END

DESCRIBE(ListCharactersGivenInAllianceResponse, ApiResponseBase)
    MEMBER(Characters)
END

DESCRIBE(ListCharactersGivenInAllianceRequest, ApiRequestBase)
    MEMBERS(Skip, Take)
END

DESCRIBE(BorrowCharacterResponse, ApiResponseBase)
END

DESCRIBE(BorrowCharacterRequest, ApiRequestBase)
    MEMBER(CharacterId)
END

DESCRIBE(RefreshBorrowedCharacterResponse, ApiResponseBase)
END

DESCRIBE(RefreshBorrowedCharacterRequest, ApiRequestBase)
    MEMBER(CharacterId)
END

DESCRIBE(DonateKorrinResponse, UserAndAllianceResponse)
END

DESCRIBE(DonateKorrinRequest, ApiRequestBase)
    MEMBERS(Quantity, ClientDateTime)
END

DESCRIBE(DonateItemsResponse, UserAndAllianceResponse)
END

DESCRIBE(DonateItemsRequest, ApiRequestBase)
    MEMBERS(ItemId, Quantity)
END

DESCRIBE(CreateStarbaseResponse, UserAndAllianceResponse)
    MEMBER(Items)
END

DESCRIBE(CreateStarbaseRequest, ApiRequestBase)
    MEMBERS(ShipDesignId, CurrencyType)
END

DESCRIBE(InteractWithStarbaseRoomResponse, ApiResponseBase)
    MEMBERS(User, Character)
END

DESCRIBE(InteractWithStarbaseRoomRequest, ApiRequestBase)
    MEMBERS(RoomId, ClientDateTime)
END

DESCRIBE(GetControllingStarbaseUserResponse, ApiResponseBase)
    MEMBER(User)
END

DESCRIBE(GetControllingStarbaseUserRequest, ApiRequestBase)
    MEMBER(StarbaseUserId)
END

DESCRIBE(AllianceSocketResponse, MessageApiResponseBase)
END

std::string CreateAllianceRequest::Flaw() const {
    // Tests run from the name to the sprite and stop at the first complaint, so the later tests
    // can count on a name that is not empty. MinTrophyRequired and RequiresApproval are not
    // tested.
    if (AllianceName.IsNullOrEmpty()) return "AllianceName is required.";
    // The length is counted in UTF-16 units, not in the bytes of the string. A letter such as é
    // counts as one although it takes two bytes in UTF-8, while an emoji outside the basic plane
    // counts as two. A count of 50 still passes and 51 is refused.
    if (Core::Utf16Length(AllianceName) > 50) return "Alliance name is too long. Should be less than 50.";
    // find_first_of looks for any single character of the set, not for the two in a row. The set
    // is the percent sign and one backslash, which the literal has to write twice. "Star%Fleet" is
    // refused at position 4; a name with neither gives npos and goes on to the next test.
    if (std::string_view(AllianceName).find_first_of("%\\") != std::string_view::npos)
        return "Alliance name contains invalid characters.";
    // The sprite starts at 0 in the header, so a caller who never picks one is refused here.
    // Negative ids fail in the same way.
    return AllianceSpriteId > 0 ? "" : "AllianceSpriteId is required.";
}

}  // namespace SharedModel
