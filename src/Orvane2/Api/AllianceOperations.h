#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/UserMessages.h"

// The player's fleet, and those of others. The player's own is kept with the player.
namespace Orvane2 {

// ---- Finding one ----

AnswerTo<SharedModel::SearchAlliancesRequest> SearchAlliances(SharedModel::Text name, int skip, int take);
AnswerTo<SharedModel::GetAllianceRequest> GetAlliance(int allianceId);

// ---- Members ----

AnswerTo<SharedModel::CreateAllianceRequest> CreateAlliance(SharedModel::Text name, int spriteId);
AnswerTo<SharedModel::UpdateAllianceRequest> UpdateAlliance(SharedModel::UpdateAllianceRequest request);
AnswerTo<SharedModel::JoinAllianceRequest> JoinAlliance(int allianceId);
AnswerTo<SharedModel::LeaveAllianceRequest> LeaveAlliance();
AnswerTo<SharedModel::ApproveApplicantRequest> ApproveApplicant(int userId);
AnswerTo<SharedModel::SetMembershipRequest> SetMembership(int userId, SharedModel::AllianceMembership membership);
AnswerTo<SharedModel::ListAllianceUsersRequest> ListAllianceUsers(int allianceId, int skip, int take);

// ---- Crew that members lend to each other ----

AnswerTo<SharedModel::ListCharactersGivenInAllianceRequest> ListCharactersGivenInAlliance(int take);
AnswerTo<SharedModel::DonateCharacterRequest> DonateCharacter(int characterId);
AnswerTo<SharedModel::BorrowCharacterRequest> BorrowCharacter(int characterId);
AnswerTo<SharedModel::RefreshBorrowedCharacterRequest> RefreshBorrowedCharacter(int characterId);

// ---- Named, but read by nobody ----

AnswerTo<SharedModel::ListAlliancesByRankingRequest> ListAlliancesByRanking(int skip, int take);
AnswerTo<SharedModel::ListAlliancesByChampionshipScoreRankingRequest> ListAlliancesByChampionshipScoreRanking(int from,
                                                                                                              int to);
AnswerTo<SharedModel::ListAlliancesByDivisionRequest> ListAlliancesByDivision(int divisionDesignId);
AnswerTo<SharedModel::ListAlliancesWithDivisionRequest> ListAlliancesWithDivision();
AnswerTo<SharedModel::DonateKorrinRequest> DonateKorrin(int quantity);
AnswerTo<SharedModel::DonateItemsRequest> DonateItems(int itemId, int quantity);
AnswerTo<SharedModel::CreateStarbaseRequest> CreateStarbase(int shipDesignId, SharedModel::CurrencyType currency);
AnswerTo<SharedModel::InteractWithStarbaseRoomRequest> InteractWithStarbaseRoom(int roomId);
AnswerTo<SharedModel::GetControllingStarbaseUserRequest> GetControllingStarbaseUser(int starbaseUserId);

}  // namespace Orvane2
