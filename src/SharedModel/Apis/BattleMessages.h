/*
 * Carries a battle between client and server as pairs of a request and its response. An offline
 * search brings back the Battle at once, while an online one returns a TicketId and the Battle
 * follows in One2OneMatchmakingReadyResponse. Later requests name the battle by its BattleId: to
 * accept or reject it, to report a loaded scene, to send commands and to finalize it with the
 * whole book of commands. Requests that override Flaw have their ids or counts checked before
 * other work; the rest leave such checks to their handlers. Each request ends in REQUEST, which
 * ties it to its route and response type.
 */
#pragma once
#include <set>

#include "SharedModel/Apis/ApiBase.h"
#include "SharedModel/GameLogic/Command.h"

// From the search for an opponent to the result of the battle, the record of past ones, and the seasons of the leagues.
namespace SharedModel {

// Declarations are enough because the records hold these types through shared_ptr alone. Code that
// looks inside one of them needs the header that defines it.
struct Battle;
struct BattleShipDetail;
struct LeagueSeason;
struct ORVUser;
struct PvPStats;
struct ShipLayout;
struct StoryNode;
struct TenvoGameSession;
struct UserLeague;
// The fixed underlying type makes the enum complete without its list of values, so
// FinalizeBattleResponse can hold one by value. The type has to match the one in the definition.
enum class OutcomeType : int;

// The commands that a battle's players gave, by ship.
using ManualCommandBook = OrderedMap<int, std::vector<Command>>;

// A request about a battle that was found.
struct BattleRequestBase : ApiRequestBase {
    // The default of 0 stands for an id that was not set, which Flaw then reports.
    int BattleId = 0;

    // Id 1 is the lowest that passes; 0 and negative ids are refused. A derived request that
    // overrides this has to call it, as ManualCommandRequestBase does, or the check is lost.
    std::string Flaw() const override { return BattleId > 0 ? "" : "battleId is required"; }
    RECORD
};

// ---- Against the ship of somebody who is not there ----

struct OfflineMatchMakingResponse : ApiResponseBase {
    // The type is written with its namespace because the member has the same name and hides it
    // inside the record. The same holds for the other members here that are named like their type.
    std::shared_ptr<SharedModel::Battle> Battle;
    std::vector<std::shared_ptr<BattleShipDetail>> BattleShipDetails;  // both sides
    RECORD
};
// Also the base of several requests further down, which take over these three fields but each
// state their own route.
struct OfflineMatchMakingRequest : ApiRequestBase {
    std::optional<int> LeagueSeasonId;
    DateTime clientDateTime;  // travels beside the ClientDateTime that every request has
    int clientHp = 0;
    REQUEST("POST", "/api/v1/GameLift/OfflineMatchMaking", OfflineMatchMakingResponse)
};

// Has the same content as the answer to the search, but is a type of its own, so either can gain
// fields without changing the other.
struct AcceptBattleResponse : OfflineMatchMakingResponse {
    RECORD
};
struct AcceptBattleRequest : BattleRequestBase {
    REQUEST("POST", "/api/v1/GameLift/AcceptBattle", AcceptBattleResponse)
};
// Answered with the bare base response: the error fields alone tell how it went.
struct RejectBattleRequest : BattleRequestBase {
    REQUEST("POST", "/api/v1/GameLift/RejectBattle", ApiResponseBase)
};

// ---- Against somebody who plays at the same time ----

struct OnlineMatchMakingResponse : ApiResponseBase {
    // Names the search and not a battle; this answer holds no Battle yet.
    Text TicketId;
    RECORD
};
struct OnlineMatchMakingRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/GameLift/One2OneOnlineMatchMaking", OnlineMatchMakingResponse)
};
// Carries no ticket, so the search to cancel has to be found from the sender.
struct CancelOne2OneMatchMakingRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/GameLift/CancelOne2OneMatchMaking", ApiResponseBase)
};

// Tells both players unasked that they have found each other.
struct One2OneMatchmakingReadyResponse : OfflineMatchMakingResponse {
    RECORD
};

struct BattleSceneLoadedResponse : ApiResponseBase {
    // A set keeps each id once and in ascending order, so a player who reports twice is still
    // listed once.
    std::set<int> ReadyPlayerIds;
    RECORD
};
struct BattleSceneLoadedRequest : ApiRequestBase {
    // Declared here and not inherited from BattleRequestBase, so Flaw lets 0 through and the
    // handler has to deal with it.
    int BattleId = 0;
    REQUEST("POST", "/api/v1/GameLift/BattleSceneLoaded", BattleSceneLoadedResponse)
};

// Tells both players unasked when the battle begins.
struct AllPlayersBattleSceneLoadedResponse : ApiResponseBase {
    // Nobody asked for this message, so the default REQUEST_RESPONSE would present it as an
    // answer. The type is set in the body because an inherited member cannot stand in the
    // initializer list of a derived class.
    AllPlayersBattleSceneLoadedResponse() { WssMessageType = SharedModel::WssMessageType::AllPlayersBattleSceneLoaded; }

    std::shared_ptr<SharedModel::Battle> Battle;
    RECORD
};

// ---- During the battle ----

struct ManualCommandRequestBase : BattleRequestBase {
    SharedModel::Command Command;

    // Checks the battle first and then the frame of the command.
    std::string Flaw() const override;
    RECORD
};

// In an online battle both players also get it unasked, for the commands of either.
struct MakeManualCommandResponse : ApiResponseBase {
    int UserId = 0;
    SharedModel::Command Command;
    RECORD
};
struct MakeManualCommandRequest : ManualCommandRequestBase {
    REQUEST("POST", "/api/v1/GameLift/MakeManualCommand", MakeManualCommandResponse)
};

// Has no UserId, unlike MakeManualCommandResponse, so the command alone does not tell which user
// it came from.
struct AddGroundBattleManualCommandResponse : ApiResponseBase {
    SharedModel::Command Command;
    RECORD
};
struct AddGroundBattleManualCommandRequest : ManualCommandRequestBase {
    REQUEST("POST", "/api/v1/GameLift/AddGroundBattleManualCommand", AddGroundBattleManualCommandResponse)
};

// ---- After it ----

struct FinalizeBattleResponse : ApiResponseBase {
    // The braces give the value 0, as no enumerator can be named while the enum is only declared.
    SharedModel::OutcomeType OutcomeType{};  // whatever the players saw
    int UpdatedTrophy = 0;
    double UpdateShipHp = 0;
    DateTime ShipUpdateDate;
    std::shared_ptr<ShipLayout> ActiveLayout;
    Text AdditionalMsg;
    std::vector<std::shared_ptr<StoryNode>> StoryNodes;  // how the mission goes on
    std::shared_ptr<SharedModel::PvPStats> PvPStats;
    // Both are 64 bits wide, unlike the trophies, so code that copies them into an int may cut
    // them off.
    int64_t PreRank = 0, AfterRank = 0;
    OrderedMap<int, int> OtherShipTrophies;
    RECORD
};
struct FinalizeBattleRequest : BattleRequestBase {
    // Commands of all ships travel together, each list under the key of its ship. This request
    // inherits the BattleId check, but nothing here looks into the book, which may be empty.
    ManualCommandBook ManualCommands;
    REQUEST("POST", "/api/v1/GameLift/FinalizeBattle", FinalizeBattleResponse)
};

// Lacks the outcome, trophies, hull and ranks of FinalizeBattleResponse; what the two share is the
// message and the story nodes.
struct FinalizeGroundBattleResponse : ApiResponseBase {
    Text AdditionalMsg;
    std::vector<std::shared_ptr<StoryNode>> StoryNodes;
    RECORD
};
struct FinalizeGroundBattleRequest : BattleRequestBase {
    ManualCommandBook ManualCommands;
    REQUEST("POST", "/api/v1/GameLift/FinalizeGroundBattle", FinalizeGroundBattleResponse)
};

// ---- Past battles ----

struct QueryBattleHistoryResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Battle>> Battles;
    RECORD
};
struct QueryBattleHistoryRequest : ApiRequestBase {
    // Travels in the query, as this is a GET. Neither the request nor its answer has a page size
    // or a total, so a caller cannot learn from them how many battles remain.
    int Skip = 0;
    REQUEST("GET", "/api/v1/GameLift/QueryBattleHistory", QueryBattleHistoryResponse)
};

struct QueryBattleShipDetailsResponse : ApiResponseBase {
    std::vector<std::shared_ptr<BattleShipDetail>> BattleShipDetails;
    RECORD
};
struct QueryBattleShipDetailsRequest : ApiRequestBase {
    int BattleId = 0;

    // Repeats the rule of BattleRequestBase with its own wording, because this request derives
    // straight from ApiRequestBase.
    std::string Flaw() const override { return BattleId > 0 ? "" : "battle id is required."; }
    REQUEST("GET", "/api/v1/GameLift/QueryBattleShipDetails", QueryBattleShipDetailsResponse)
};

// ---- Leagues ----

struct ListActiveLeagueSeasonsResponse : ApiResponseBase {
    std::vector<std::shared_ptr<LeagueSeason>> LeagueSeasons;
    RECORD
};
struct ListActiveLeagueSeasonsRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/League/ListActiveLeagueSeasons", ListActiveLeagueSeasonsResponse)
};

struct GetLeagueSeasonResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::LeagueSeason> LeagueSeason;
    RECORD
};
struct GetLeagueSeasonRequest : ApiRequestBase {
    int LeagueSeasonId = 0;

    // Refuses 0, the default, and anything below it, so 1 is the lowest id that passes.
    std::string Flaw() const override { return LeagueSeasonId > 0 ? "" : "league season id is required"; }
    REQUEST("GET", "/api/v1/League/GetLeagueSeason", GetLeagueSeasonResponse)
};

struct JoinLeagueSeasonResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::UserLeague> UserLeague;
    RECORD
};
struct JoinLeagueSeasonRequest : ApiRequestBase {
    // No Flaw is overridden here, so unlike GetLeagueSeasonRequest a season id of 0 gets past that
    // check.
    int LeagueSeasonId = 0;
    REQUEST("POST", "/api/v1/League/JoinLeagueSeason", JoinLeagueSeasonResponse)
};

// ---- Servers on which a match runs ----

struct GetUserByJwtResponse : ApiResponseBase {
    std::shared_ptr<ORVUser> User;
    RECORD
};
struct GetUserByJwtRequest : ApiRequestBase {
    Text MatchId;
    Text Jwt;  // of the player who is looked up, in place of the sender's
    REQUEST("Post", "/api/v1/MirrorServer/GetUserByJwt", GetUserByJwtResponse)
};

// ---- Named, but read by nobody ----
struct OfflineMatchMakingToRequest : OfflineMatchMakingRequest {
    // Comes on top of the season, time and hit points inherited from the offline search.
    int shipId = 0;
    REQUEST("POST", "/api/v1/GameLift/OfflineMatchMakingTo", ApiResponseBase)
};
// Adds no field; its purpose is the other route. Without its own REQUEST line it would inherit the
// route and response type of the offline search.
struct FakeMatchMakingRequest : OfflineMatchMakingRequest {
    REQUEST("POST", "/api/v1/GameLift/FakeMatchMaking", ApiResponseBase)
};
struct FakeOne2OneOnlineMatchMakingRequest : OnlineMatchMakingRequest {
    REQUEST("POST", "/api/v1/GameLift/FakeOne2OneOnlineMatchMaking", ApiResponseBase)
};

struct QueryMatchMakingStatusResponse : ApiResponseBase {
    bool IsReady = false;
    Text IpAddress;
    // Stays 0, with an empty address, until somebody fills it, so IsReady has to be read first.
    int Port = 0;
    RECORD
};
struct QueryMatchMakingStatusRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/GameLift/QueryMatchMakingStatus", QueryMatchMakingStatusResponse)
};
struct FinalizeBattleRetryTestRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/GameLift/FinalizeBattleRetryTest", ApiResponseBase)
};
struct GroundBattleDataResponse : ApiResponseBase {
    RECORD
};

struct QueryBattleReplayResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::Battle> Battle;
    RECORD
};
// Derives from the offline search and so also sends its season, time and hit points. BattleId is
// declared here and not checked, since the inherited Flaw returns an empty text.
struct QueryBattleReplayRequest : OfflineMatchMakingRequest {
    int BattleId = 0;
    REQUEST("POST", "/api/v1/GameLift/QueryBattleReplay", QueryBattleReplayResponse)
};

struct SearchGameHostSessionResponse : ApiResponseBase {
    std::vector<std::shared_ptr<TenvoGameSession>> GameSessions;
    // Belongs to the answer alone: SearchGameHostSessionRequest has no field to hand it back in.
    Text MoreSessionSearchToken;
    RECORD
};
struct SearchGameHostSessionRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/GameLift/SearchGameLiftSession", SearchGameHostSessionResponse)
};

struct CreateGameHostSessionResponse : ApiResponseBase {
    std::shared_ptr<TenvoGameSession> NewSession;
    RECORD
};
// Both fields have defaults that Flaw refuses, so the caller must set both.
struct CreateGameHostSessionRequest : ApiRequestBase {
    Text SessionName;
    int MaxPlayerCount = 0;

    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/GameLift/CreateGameSession", CreateGameHostSessionResponse)
};

}  // namespace SharedModel
