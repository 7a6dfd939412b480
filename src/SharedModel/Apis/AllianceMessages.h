/*
 * Declares the calls by which players find, join, run and supply a fleet, with their answers.
 * Requests with a Flaw refuse ids or counts that are zero or negative, which also catches a field
 * that was never set, since the numbers start at 0; requests without one leave that to the caller.
 * Calls that touch both the player and the fleet answer with both, so that the caller can replace
 * its two copies together. AllianceSocketResponse stands outside this pattern: no request here
 * names it as its answer.
 */
#pragma once
#include "SharedModel/Apis/ChannelMessages.h"

// Fleets: who is in them, what their members lend and give, and the starbase that they share.
namespace SharedModel {

// Declarations are enough for the shared pointers below and keep the model headers out of this
// one.
struct Alliance;
struct Character;
struct Item;
struct ORVSharedUser;
struct ORVUser;
// The fixed underlying type gives the enum a known size, so it can be a member by value before its
// values are listed. The full definition must use int as well, or the two declarations clash.
enum class AllianceMembership : int;
enum class CurrencyType : int;

// ---- Finding one ----

struct AlliancesResponse : ApiResponseBase {
    // Shared by the search, ranking and division calls, so one handler can read all their answers.
    std::vector<std::shared_ptr<Alliance>> Alliances;
    RECORD
};

struct SearchAlliancesResponse : AlliancesResponse {
    RECORD
};
struct SearchAlliancesRequest : ApiRequestBase {
    Text Name;  // or a part of it
    int Skip = 0, Take = 0;

    // Take starts at 0, so a request that leaves it alone is refused: Skip 0 with Take 20 passes,
    // Skip 20 with Take 0 does not. An empty Name is not refused here.
    std::string Flaw() const override { return Take > 0 ? "" : "Take count is required."; }
    REQUEST("GET", "/api/v1/Alliance/SearchAlliances", SearchAlliancesResponse)
};

struct ListAlliancesByRankingResponse : AlliancesResponse {
    RECORD
};
struct ListAlliancesByRankingRequest : ApiRequestBase {
    int Skip = 0, Take = 0;
    REQUEST("GET", "/api/v1/Alliance/ListAlliancesByRanking", ListAlliancesByRankingResponse)
};

struct ListAlliancesByChampionshipScoreRankingResponse : AlliancesResponse {
    RECORD
};
// Asks by From and To, where the plain ranking uses Skip and Take, so numbers from one cannot be
// handed to the other unchanged.
struct ListAlliancesByChampionshipScoreRankingRequest : ApiRequestBase {
    int From = 0, To = 0;
    REQUEST("GET", "/api/v1/Alliance/ListAlliancesByChampionshipScoreRanking",
            ListAlliancesByChampionshipScoreRankingResponse)
};

struct ListAlliancesByDivisionResponse : AlliancesResponse {
    RECORD
};
struct ListAlliancesByDivisionRequest : ApiRequestBase {
    int DivisonDesignId = 0;  // the server reads it under this spelling
    REQUEST("GET", "/api/v1/Alliance/ListAlliancesByDivision", ListAlliancesByDivisionResponse)
};

struct ListAlliancesWithDivisionResponse : AlliancesResponse {
    RECORD
};
struct ListAlliancesWithDivisionRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/Alliance/ListAlliancesWithDivision", ListAlliancesWithDivisionResponse)
};

struct GetAllianceResponse : ApiResponseBase {
    // The type needs its namespace because the member has the same name. The pointer may be empty,
    // so test it before use.
    std::shared_ptr<SharedModel::Alliance> Alliance;
    RECORD
};
struct GetAllianceRequest : ApiRequestBase {
    int AllianceId = 0;

    std::string Flaw() const override { return AllianceId > 0 ? "" : "Alliance id is required."; }
    // Sent as a POST although it only reads, unlike the listing calls around it, which are GETs.
    REQUEST("POST", "/api/v1/Alliance/GetAlliance", GetAllianceResponse)
};

// ---- Members ----

// What changes both the player and the fleet.
struct UserAndAllianceResponse : ApiResponseBase {
    // Here the player is an ORVUser; other answers, such as that of joining, hold an
    // ORVSharedUser, and the two types are not interchangeable.
    std::shared_ptr<ORVUser> User;
    std::shared_ptr<SharedModel::Alliance> Alliance;
    RECORD
};

struct CreateAllianceResponse : UserAndAllianceResponse {
    RECORD
};
struct CreateAllianceRequest : ApiRequestBase {
    Text AllianceName;
    int AllianceSpriteId = 0, MinTrophyRequired = 0;
    bool RequiresApproval = false;

    // Tests the name and the sprite; see the source file for the limits.
    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/Alliance/CreateAlliance", CreateAllianceResponse)
};

struct UpdateAllianceResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::Alliance> Alliance;
    RECORD
};
// What is absent stays as it is.
struct UpdateAllianceRequest : ApiRequestBase {
    Text AllianceName, AllianceDescription, AllianceCountryCode;
    // An optional tells "not given" from a real zero or false: RequiresApproval set to false turns
    // approval off, while an empty one leaves the setting alone. Plain int and bool would lose
    // that difference and reset fields that the caller never touched.
    std::optional<int> AllianceSpriteId, MinTrophyRequired;
    std::optional<bool> RequiresApproval;
    REQUEST("POST", "/api/v1/Alliance/UpdateAlliance", UpdateAllianceResponse)
};

struct JoinAllianceResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::Alliance> Alliance;
    // An ORVSharedUser, which is why this answer does not derive from UserAndAllianceResponse.
    std::shared_ptr<ORVSharedUser> User;
    RECORD
};
struct JoinAllianceRequest : ApiRequestBase {
    int AllianceId = 0;

    std::string Flaw() const override { return AllianceId > 0 ? "" : "AllianceId is required."; }
    REQUEST("POST", "/api/v1/Alliance/JoinAlliance", JoinAllianceResponse)
};

struct LeaveAllianceResponse : ApiResponseBase {
    RECORD
};
struct LeaveAllianceRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/Alliance/LeaveAlliance", LeaveAllianceResponse)
};

struct ListAllianceUsersResponse : ApiResponseBase {
    std::vector<std::shared_ptr<ORVSharedUser>> Users;
    RECORD
};
struct ListAllianceUsersRequest : ApiRequestBase {
    int AllianceId = 0, Skip = 0, Take = 0;

    // Only the fleet is tested. Take may still be 0 here, unlike in SearchAlliancesRequest.
    std::string Flaw() const override { return AllianceId > 0 ? "" : "AllianceId is required."; }
    REQUEST("GET", "/api/v1/Alliance/ListAllianceUsers", ListAllianceUsersResponse)
};

struct ApproveApplicantResponse : ApiResponseBase {
    // No namespace is needed before Alliance, since the member has a different name and hides
    // nothing.
    std::shared_ptr<Alliance> UpdatedAlliance;
    RECORD
};
struct ApproveApplicantRequest : ApiRequestBase {
    int ApplicantUserId = 0;

    std::string Flaw() const override { return ApplicantUserId > 0 ? "" : "Applicant userId is required."; }
    REQUEST("POST", "/api/v1/Alliance/ApproveApplicant", ApproveApplicantResponse)
};

struct SetMembershipResponse : ApiResponseBase {
    // One change can alter two ranks, that of the member and that of the player who makes it, so
    // both come back. Each needs its own braces: without them it would hold an undefined value
    // until it is read in.
    AllianceMembership ApplicantUpdatedMemberShip{}, CurrentUserUpdatedMemberShip{};
    RECORD
};
struct SetMembershipRequest : ApiRequestBase {
    int UserId = 0;
    // The empty braces give the value 0, whatever that stands for, and Flaw tests only UserId. The
    // caller has to set the rank.
    SharedModel::AllianceMembership AllianceMembership{};

    std::string Flaw() const override { return UserId > 0 ? "" : "User id is required."; }
    REQUEST("POST", "/api/v1/Alliance/SetMembership", SetMembershipResponse)
};

// ---- Crew that is lent ----

struct DonateCharacterResponse : ApiResponseBase {
    RECORD
};
struct DonateCharacterRequest : ApiRequestBase {
    int CharacterId = 0;
    // The path says GiveCharacter where the type says Donate, so look for both words when tracing
    // this call.
    REQUEST("POST", "/api/v1/Alliance/GiveCharacter", DonateCharacterResponse)
};

struct ListCharactersGivenInAllianceResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Character>> Characters;
    RECORD
};
struct ListCharactersGivenInAllianceRequest : ApiRequestBase {
    int Skip = 0, Take = 0;

    // Same rule as in the fleet search: a page size of 0 is refused, and Skip is free.
    std::string Flaw() const override { return Take > 0 ? "" : "Take is required."; }
    REQUEST("GET", "/api/v1/Alliance/ListCharactersGivenInAlliance", ListCharactersGivenInAllianceResponse)
};

struct BorrowCharacterResponse : ApiResponseBase {
    RECORD
};
struct BorrowCharacterRequest : ApiRequestBase {
    int CharacterId = 0;
    REQUEST("POST", "/api/v1/Alliance/BorrowCharacter", BorrowCharacterResponse)
};

struct RefreshBorrowedCharacterResponse : ApiResponseBase {
    RECORD
};
struct RefreshBorrowedCharacterRequest : ApiRequestBase {
    int CharacterId = 0;
    REQUEST("POST", "/api/v1/Alliance/RefreshBorrowedCharacter", RefreshBorrowedCharacterResponse)
};

// ---- Gifts and the starbase ----

struct DonateKorrinResponse : UserAndAllianceResponse {
    RECORD
};
struct DonateKorrinRequest : ApiRequestBase {
    int Quantity = 0;
    // The caller's own time goes along with the gift and has to be set before sending.
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/Alliance/DonateKorrin", DonateKorrinResponse)
};

struct DonateItemsResponse : UserAndAllianceResponse {
    RECORD
};
struct DonateItemsRequest : ApiRequestBase {
    int ItemId = 0, Quantity = 0;
    REQUEST("POST", "/api/v1/Alliance/DonateItems", DonateItemsResponse)
};

struct CreateStarbaseResponse : UserAndAllianceResponse {
    // Comes on top of the player and the fleet, since this call can also change the items held.
    std::vector<std::shared_ptr<Item>> Items;
    RECORD
};
struct CreateStarbaseRequest : ApiRequestBase {
    int ShipDesignId = 0;
    SharedModel::CurrencyType CurrencyType{};

    // Tests the design only; CurrencyType keeps its zero value if the caller does not choose one.
    std::string Flaw() const override { return ShipDesignId > 0 ? "" : "ShipDesignId is required."; }
    REQUEST("POST", "/api/v1/Alliance/CreateStarbase", CreateStarbaseResponse)
};

struct InteractWithStarbaseRoomResponse : ApiResponseBase {
    std::shared_ptr<ORVUser> User;
    // The call can concern a crew member as well as the player. Test both pointers, as either may
    // be empty.
    std::shared_ptr<SharedModel::Character> Character;
    RECORD
};
struct InteractWithStarbaseRoomRequest : ApiRequestBase {
    int RoomId = 0;
    DateTime ClientDateTime;
    REQUEST("POST", "/api/v1/Alliance/InteractWithStarbaseRoom", InteractWithStarbaseRoomResponse)
};

struct GetControllingStarbaseUserResponse : ApiResponseBase {
    std::shared_ptr<ORVUser> User;
    RECORD
};
struct GetControllingStarbaseUserRequest : ApiRequestBase {
    int StarbaseUserId = 0;
    REQUEST("GET", "/api/v1/Alliance/GetControllingStarbaseUser", GetControllingStarbaseUserResponse)
};

// Tells a fleet unasked what happened in it; the message has it.
struct AllianceSocketResponse : MessageApiResponseBase {
    // Adds no field: the message comes from MessageApiResponseBase, and a receiver reads it there.
    RECORD
};

}  // namespace SharedModel
