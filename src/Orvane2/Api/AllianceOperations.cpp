#include "Orvane2/Api/AllianceOperations.h"

#include "Orvane2/Session/DataController.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using namespace SharedModel;

// Who is signed in when the answer has come.
static std::shared_ptr<ORVUser> User() { return DataController::Instance()->User(); }

// ---- Finding one ----

AnswerTo<SearchAlliancesRequest> SearchAlliances(Text name, int skip, int take) {
    SearchAlliancesRequest request;
    request.Name = std::move(name);
    request.Skip = skip;
    request.Take = take;
    return Send(std::move(request));
}

// Where the server knows no such fleet, the player has none either.
AnswerTo<GetAllianceRequest> GetAlliance(int allianceId) {
    GetAllianceRequest request;
    request.AllianceId = allianceId;
    auto answer = co_await Send(std::move(request));
    const std::shared_ptr<ORVUser> user = User();
    if (answer.Response && user && user->AllianceId == allianceId) user->Alliance = answer.Response->Alliance;
    co_return answer;
}

// ---- Members ----

AnswerTo<CreateAllianceRequest> CreateAlliance(Text name, int spriteId) {
    CreateAllianceRequest request;
    request.AllianceSpriteId = spriteId;
    request.AllianceName = std::move(name);
    auto answer = co_await Send(std::move(request));
    const std::shared_ptr<ORVUser> user = User();
    if (answer.IsSuccess && user && answer.Response->Alliance) {
        user->CopyFrom(answer.Response->User.get());
        user->Alliance = answer.Response->Alliance;
    }
    co_return answer;
}

AnswerTo<UpdateAllianceRequest> UpdateAlliance(UpdateAllianceRequest request) {
    auto answer = co_await Send(std::move(request));
    const std::shared_ptr<ORVUser> user = User();
    if (answer.IsSuccess && user && user->Alliance) user->Alliance->CopyFrom(answer.Response->Alliance.get());
    co_return answer;
}

AnswerTo<JoinAllianceRequest> JoinAlliance(int allianceId) {
    JoinAllianceRequest request;
    request.AllianceId = allianceId;
    auto answer = co_await Send(std::move(request));
    const std::shared_ptr<ORVUser> user = User();
    if (answer.IsSuccess && user && answer.Response->Alliance) {
        user->AllianceId = answer.Response->Alliance->Id;
        user->Alliance = answer.Response->Alliance;
    }
    co_return answer;
}

// The changed user tells that the player has no fleet any more.
AnswerTo<LeaveAllianceRequest> LeaveAlliance() {
    auto answer = co_await Send(LeaveAllianceRequest());
    if (const std::shared_ptr<ORVUser> user = User(); answer.IsSuccess && user) user->Alliance = nullptr;
    co_return answer;
}

AnswerTo<ApproveApplicantRequest> ApproveApplicant(int userId) {
    ApproveApplicantRequest request;
    request.ApplicantUserId = userId;
    return Send(std::move(request));
}

AnswerTo<SetMembershipRequest> SetMembership(int userId, AllianceMembership membership) {
    SetMembershipRequest request;
    request.UserId = userId;
    request.AllianceMembership = membership;
    return Send(std::move(request));
}

AnswerTo<ListAllianceUsersRequest> ListAllianceUsers(int allianceId, int skip, int take) {
    ListAllianceUsersRequest request;
    request.AllianceId = allianceId;
    request.Skip = skip;
    request.Take = take;
    return Send(std::move(request));
}

// ---- Crew that members lend to each other ----

AnswerTo<ListCharactersGivenInAllianceRequest> ListCharactersGivenInAlliance(int take) {
    ListCharactersGivenInAllianceRequest request;
    request.Take = take;
    return Send(std::move(request));
}

AnswerTo<DonateCharacterRequest> DonateCharacter(int characterId) {
    DonateCharacterRequest request;
    request.CharacterId = characterId;
    return Send(std::move(request));
}

AnswerTo<BorrowCharacterRequest> BorrowCharacter(int characterId) {
    BorrowCharacterRequest request;
    request.CharacterId = characterId;
    return Send(std::move(request));
}

AnswerTo<RefreshBorrowedCharacterRequest> RefreshBorrowedCharacter(int characterId) {
    RefreshBorrowedCharacterRequest request;
    request.CharacterId = characterId;
    return Send(std::move(request));
}

// ---- Named, but read by nobody ----

AnswerTo<ListAlliancesByRankingRequest> ListAlliancesByRanking(int skip, int take) {
    ListAlliancesByRankingRequest request;
    request.Skip = skip;
    request.Take = take;
    return Send(std::move(request));
}

AnswerTo<ListAlliancesByChampionshipScoreRankingRequest> ListAlliancesByChampionshipScoreRanking(int from, int to) {
    ListAlliancesByChampionshipScoreRankingRequest request;
    request.From = from;
    request.To = to;
    return Send(std::move(request));
}

AnswerTo<ListAlliancesByDivisionRequest> ListAlliancesByDivision(int divisionDesignId) {
    ListAlliancesByDivisionRequest request;
    request.DivisonDesignId = divisionDesignId;
    return Send(std::move(request));
}

AnswerTo<ListAlliancesWithDivisionRequest> ListAlliancesWithDivision() {
    return Send(ListAlliancesWithDivisionRequest());
}

AnswerTo<DonateKorrinRequest> DonateKorrin(int quantity) {
    DonateKorrinRequest request;
    request.Quantity = quantity;
    request.ClientDateTime = DateTimeHelper::UtcNow();
    return Send(std::move(request));
}

AnswerTo<DonateItemsRequest> DonateItems(int itemId, int quantity) {
    DonateItemsRequest request;
    request.ItemId = itemId;
    request.Quantity = quantity;
    return Send(std::move(request));
}

AnswerTo<CreateStarbaseRequest> CreateStarbase(int shipDesignId, CurrencyType currency) {
    CreateStarbaseRequest request;
    request.ShipDesignId = shipDesignId;
    request.CurrencyType = currency;
    return Send(std::move(request));
}

AnswerTo<InteractWithStarbaseRoomRequest> InteractWithStarbaseRoom(int roomId) {
    InteractWithStarbaseRoomRequest request;
    request.RoomId = roomId;
    request.ClientDateTime = DateTimeHelper::UtcNow();
    return Send(std::move(request));
}

AnswerTo<GetControllingStarbaseUserRequest> GetControllingStarbaseUser(int starbaseUserId) {
    GetControllingStarbaseUserRequest request;
    request.StarbaseUserId = starbaseUserId;
    return Send(std::move(request));
}

}  // namespace Orvane2
