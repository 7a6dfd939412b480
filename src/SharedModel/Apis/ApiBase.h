#pragma once
#include <array>

#include "Core/Random.h"
#include "SharedModel/Apis/ImpactedUserData.h"
#include "SharedModel/Apis/ORVErrorCode.h"

// What every message between client and server is made of. A request is a record whose last line tells its route and
// its response:
//
//     struct BuyMissileRequest : ApiRequestBase {
//         int RoomId = 0;
//         REQUEST("POST", "/api/v1/room/BuyMissile", BuyMissileResponse, .KorrinConvert = {2})
//     };
//
// A request that derives from another tells its whole route again.
#define REQUEST(method, url, ResponseType, ...)                                              \
    using Response = struct ResponseType;                                                    \
    static constexpr SharedModel::ApiRoute Route{.Method = method, .Url = url, __VA_ARGS__}; \
    const SharedModel::ApiRoute& ActualRoute() const override { return Route; }              \
    const Core::RecordType& ActualType() const override { return Type(); }                   \
    RECORD

namespace SharedModel {

// What a message on the WebSocket is about.
ENUM(WssMessageType, NONE = 0, REQUEST_RESPONSE = 1, JOIN_CHANNEL = 100, UPDATE_LOCATION = 101, CHAT_MESSAGE = 102,
     UNSUBSCRIBE = 103, SUBSCRIBE = 104, UPDATE_CHARACTER_LOOKS = 105, USER_DATA_UPDATE = 106, One2OneOnlineReady = 500,
     OnlineBattleManualCommand = 501, AllPlayersBattleSceneLoaded = 502, MARKET_SELL = 601, MARKET_BUY = 602,
     AllianceMessage = 603, UserStarSystemLocation = 604, Server_Notification = 605)

// How a request travels.
struct ApiRoute {
    std::string_view Method = "GET";  // "GET" puts the members into the query, any other text sends a body
    std::string_view Url;
    bool ForceHttp = false;              // also while the WebSocket is open
    std::array<int, 2> KorrinConvert{};  // the items whose shortfall korrin may cover
};

struct ApiRequestBase {
    virtual ~ApiRequestBase() = default;

    Text ApiEndpoint;  // the path and the token travel inside the message only on the WebSocket
    Text Jwt;
    Text RequestId = Core::NewGuid();
    std::optional<std::vector<int>> ImpactedTaskIds;
    bool WaitResponse = false;
    std::optional<DateTime> ClientDateTime;
    Text LanguageKey;  // of the texts in the answer

    // The query of a GET request.
    virtual std::string ToUrlParameters() const;
    // What the server finds missing before it looks at anything else; "" when nothing is.
    virtual std::string Flaw() const { return ""; }

    static constexpr ApiRoute Route{};
    virtual const ApiRoute& ActualRoute() const { return Route; }
    virtual const Core::RecordType& ActualType() const { return Type(); }
    RECORD
};

// A request that the player may pay in korrin where gas or mineral falls short.
struct IKorrinConvert {
    bool UseKorrinConvert = false;
    RECORD
};

struct ApiResponseBase {
    bool reload = false;  // the game starts anew after the error was shown
    Text RequestId;
    bool retryable = false;
    SharedModel::WssMessageType WssMessageType = SharedModel::WssMessageType::REQUEST_RESPONSE;
    Text MessageArgument;  // the channel of a WebSocket message
    std::optional<bool> IgnoreUserImpactedData;
    std::shared_ptr<SharedModel::ImpactedUserData> ImpactedUserData = std::make_shared<SharedModel::ImpactedUserData>();
    ORVErrorCode ErrorCode = ORVErrorCode::NoError;
    Text ErrorMessage;
    int StatusCode = 0;

    bool IsSuccess() const { return ErrorCode == ORVErrorCode::NoError; }
    void SetError(Text message, bool shouldReload, ORVErrorCode code, bool canRetry);
    static ApiResponseBase ErrorResponse(Text message, bool shouldReload, ORVErrorCode code, bool canRetry);
    RECORD

    // ---- Named, but read by nobody ----
    static ApiResponseBase MaintenanceModeMessage(Text message);
    void AddShip(std::shared_ptr<Ship> ship);
    void AddUserMission(std::shared_ptr<UserMission> mission);
    void AddDungeonData(std::shared_ptr<UserDungeonData> data);
};

// The answer that tells whether it was done.
struct SuccessResponse : ApiResponseBase {
    bool Success = false;
    RECORD
};

}  // namespace SharedModel
