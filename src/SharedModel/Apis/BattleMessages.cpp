/*
 * Lists, for each battle and league message, its base record and the members it adds, and holds
 * the two checks that are too long for the header. The lists follow the fields declared there, so
 * a field and its entry belong together. A record without entries adds nothing to its base but
 * still has a description of its own. GetUserByJwtRequest lists Jwt again, since its own field
 * hides the one in ApiRequestBase, and marks it Secret once more. ManualCommands is marked
 * OmitDefault in the ground battle request but not in FinalizeBattleRequest, so the two
 * descriptions are not interchangeable.
 */
#include "SharedModel/Apis/BattleMessages.h"

#include "SharedModel/Apis/LoginMessages.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace SharedModel {

// Requests that name this record as their base, such as AcceptBattleRequest or
// FinalizeBattleRequest, do not list BattleId themselves. BattleSceneLoadedRequest,
// QueryBattleShipDetailsRequest and QueryBattleReplayRequest have other bases, so each of them
// declares and lists a BattleId of its own.
DESCRIBE(BattleRequestBase, ApiRequestBase)
    MEMBER(BattleId)
END

DESCRIBE(OfflineMatchMakingResponse, ApiResponseBase)
    MEMBERS(Battle, BattleShipDetails)
END

DESCRIBE(OfflineMatchMakingRequest, ApiRequestBase)
    MEMBERS(LeagueSeasonId, clientDateTime, clientHp)
END

DESCRIBE(AcceptBattleResponse, OfflineMatchMakingResponse)
END

DESCRIBE(AcceptBattleRequest, BattleRequestBase)
END

DESCRIBE(RejectBattleRequest, BattleRequestBase)
END

DESCRIBE(OnlineMatchMakingResponse, ApiResponseBase)
    MEMBER(TicketId)
END

DESCRIBE(OnlineMatchMakingRequest, ApiRequestBase)
END

DESCRIBE(CancelOne2OneMatchMakingRequest, ApiRequestBase)
END

DESCRIBE(One2OneMatchmakingReadyResponse, OfflineMatchMakingResponse)
END

DESCRIBE(BattleSceneLoadedResponse, ApiResponseBase)
    MEMBER(ReadyPlayerIds)
END

DESCRIBE(BattleSceneLoadedRequest, ApiRequestBase)
    MEMBER(BattleId)
END

DESCRIBE(AllPlayersBattleSceneLoadedResponse, ApiResponseBase)
    MEMBER(Battle)
END

DESCRIBE(ManualCommandRequestBase, BattleRequestBase)
    MEMBER(Command)
END

DESCRIBE(MakeManualCommandResponse, ApiResponseBase)
    MEMBERS(UserId, Command)
END

DESCRIBE(MakeManualCommandRequest, ManualCommandRequestBase)
END

DESCRIBE(AddGroundBattleManualCommandResponse, ApiResponseBase)
    MEMBER(Command)
END

DESCRIBE(AddGroundBattleManualCommandRequest, ManualCommandRequestBase)
END

DESCRIBE(FinalizeBattleResponse, ApiResponseBase)
    MEMBERS(OutcomeType, UpdatedTrophy, UpdateShipHp, ShipUpdateDate, ActiveLayout, AdditionalMsg, StoryNodes, PvPStats,
            PreRank, AfterRank, OtherShipTrophies)
END

DESCRIBE(FinalizeBattleRequest, BattleRequestBase)
    MEMBER(ManualCommands)
END

DESCRIBE(FinalizeGroundBattleResponse, ApiResponseBase)
    MEMBERS(AdditionalMsg, StoryNodes)
END

DESCRIBE(FinalizeGroundBattleRequest, BattleRequestBase)
    MEMBER(ManualCommands, OmitDefault)
END

DESCRIBE(QueryBattleHistoryResponse, ApiResponseBase)
    MEMBER(Battles)
END

DESCRIBE(QueryBattleHistoryRequest, ApiRequestBase)
    MEMBER(Skip)
END

DESCRIBE(QueryBattleShipDetailsResponse, ApiResponseBase)
    MEMBER(BattleShipDetails)
END

DESCRIBE(QueryBattleShipDetailsRequest, ApiRequestBase)
    MEMBER(BattleId)
END

DESCRIBE(ListActiveLeagueSeasonsResponse, ApiResponseBase)
    MEMBER(LeagueSeasons)
END

DESCRIBE(ListActiveLeagueSeasonsRequest, ApiRequestBase)
END

DESCRIBE(GetLeagueSeasonResponse, ApiResponseBase)
    MEMBER(LeagueSeason)
END

DESCRIBE(GetLeagueSeasonRequest, ApiRequestBase)
    MEMBER(LeagueSeasonId)
END

DESCRIBE(JoinLeagueSeasonResponse, ApiResponseBase)
    MEMBER(UserLeague)
END

DESCRIBE(JoinLeagueSeasonRequest, ApiRequestBase)
    MEMBER(LeagueSeasonId)
END

DESCRIBE(GetUserByJwtResponse, ApiResponseBase)
    MEMBER(User)
END

DESCRIBE(GetUserByJwtRequest, ApiRequestBase)
    MEMBER(MatchId)
    MEMBER(Jwt, Secret)
END

std::string ManualCommandRequestBase::Flaw() const {
    // The check of the base comes first, because overriding Flaw replaces it: without this call a
    // command with no battle would pass. With BattleId 0 and Frame 0 the sender hears only of the
    // battle, and of the frame once the id is there.
    if (std::string flaw = BattleRequestBase::Flaw(); !flaw.empty()) return flaw;
    // Frames count from 1 here: Frame 1 passes, while 0 gives the message. Both manual command
    // requests, for ship and for ground battles, inherit this rule.
    return Command.Frame > 0 ? "" : "Command.Frame number is required.";
}

// ---- Named, but read by nobody ----

DESCRIBE(OfflineMatchMakingToRequest, OfflineMatchMakingRequest)
    MEMBER(shipId)
END

DESCRIBE(FakeMatchMakingRequest, OfflineMatchMakingRequest)
END

DESCRIBE(FakeOne2OneOnlineMatchMakingRequest, OnlineMatchMakingRequest)
END

DESCRIBE(QueryMatchMakingStatusResponse, ApiResponseBase)
    MEMBERS(IsReady, IpAddress, Port)
END

DESCRIBE(QueryMatchMakingStatusRequest, ApiRequestBase)
END

DESCRIBE(FinalizeBattleRetryTestRequest, ApiRequestBase)
END

DESCRIBE(GroundBattleDataResponse, ApiResponseBase)
END

DESCRIBE(QueryBattleReplayResponse, ApiResponseBase)
    MEMBER(Battle)
END

DESCRIBE(QueryBattleReplayRequest, OfflineMatchMakingRequest)
    MEMBER(BattleId)
END

DESCRIBE(SearchGameHostSessionResponse, ApiResponseBase)
    MEMBERS(GameSessions, MoreSessionSearchToken)
END

DESCRIBE(SearchGameHostSessionRequest, ApiRequestBase)
END

DESCRIBE(CreateGameHostSessionResponse, ApiResponseBase)
    MEMBER(NewSession)
END

DESCRIBE(CreateGameHostSessionRequest, ApiRequestBase)
    MEMBERS(SessionName, MaxPlayerCount)
END

std::string CreateGameHostSessionRequest::Flaw() const {
    // Only the first flaw is told, so a request that lacks both values is answered with the one
    // about the name.
    if (SessionName.IsNullOrEmpty()) return "sessionName is required";
    // MaxPlayerCount starts at 0, so a request that sets nothing but the name is turned down here;
    // 1 is the lowest count that passes.
    return MaxPlayerCount > 0 ? "" : "MaxPlayerCount must be > 0";
}

}  // namespace SharedModel
