/*
 * Declares the request and response pairs for keeping a session alive, taking part in the lobby
 * and fetching settings. Each request binds its HTTP method, path and response type through
 * REQUEST, and SessionMessages.cpp lists the fields. A response stands before its request because
 * REQUEST names it. The lobby pairs build on the lobby bases, except SendMessageToLobby, which
 * builds on the message bases.
 */
#pragma once
#include "SharedModel/Apis/ChannelMessages.h"
#include "SharedModel/Models/Account.h"
#include "SharedModel/Models/Point.h"
#include "SharedModel/Models/User/UserTypes.h"

// What a session needs to begin and to stay alive, and the lobby, where players meet as avatars. Who is in the lobby
// hears of the others in the same records, without asking.
namespace SharedModel {

// Pointers to these two types are enough here; code that makes one or reads its fields needs the
// full definition from the model's own header.
struct CharacterLookJson;
struct Setting;

struct HeartbeatResponse : ApiResponseBase {
    DateTime AliveUntil;  // by the server's clock
    bool IsHeartbeatDisabled = false;
    RECORD
};
struct HeartbeatRequest : ApiRequestBase {
    // Named for the client's side, while AliveUntil in the reply follows the server's clock, so
    // comparing the two must allow for a difference between clocks.
    DateTime ClientHeartbeatAt;
    REQUEST("POST", "/api/v1/Session/Heartbeat", HeartbeatResponse)
};

// ---- The lobby ----

struct SubscribeToLobbyResponse : LobbyApiResponseBase {
    std::vector<std::shared_ptr<LobbyUser>> LobbyUsers;  // who is there already
    RECORD
};
struct SubscribeToLobbyRequest : LobbyApiRequestBase {
    REQUEST("POST", "/api/v1/Session/SubscribeToLobby", SubscribeToLobbyResponse)
};

struct UnsubscribeFromLobbyResponse : LobbyApiResponseBase {
    RECORD
};
struct UnsubscribeFromLobbyRequest : LobbyApiRequestBase {
    REQUEST("POST", "/api/v1/Session/UnsubscribeFromLobby", UnsubscribeFromLobbyResponse)
};

struct JoinLobbyResponse : LobbyApiResponseBase {
    RECORD
};
struct JoinLobbyRequest : LobbyApiRequestBase {
    Text UserName;
    EngineVector3 UserPosition;
    REQUEST("POST", "/api/v1/Session/JoinLobby", JoinLobbyResponse)
};

struct UpdateLobbyCoordinateResponse : LobbyApiResponseBase {
    RECORD
};
struct UpdateLobbyCoordinateRequest : LobbyApiRequestBase {
    // The position alone is sent here; the name went with JoinLobbyRequest and is not repeated.
    EngineVector3 UserPosition;
    REQUEST("POST", "/api/v1/Session/UpdateLobbyCoordinate", UpdateLobbyCoordinateResponse)
};

struct UpdateCharacterLooksResponse : LobbyApiResponseBase {
    RECORD
};
struct UpdateCharacterLooksRequest : LobbyApiRequestBase {
    // Inside the struct the member hides the type of the same name, so the type is written with
    // its namespace, as is CharacterLookJson below.
    SharedModel::GenderType GenderType = SharedModel::GenderType::Unknown;
    std::shared_ptr<SharedModel::CharacterLookJson> CharacterLookJson;
    REQUEST("POST", "/api/v1/Session/UpdateCharacterLooks", UpdateCharacterLooksResponse)
};

struct SendMessageToLobbyResponse : MessageApiResponseBase {
    RECORD
};
struct SendMessageToLobbyRequest : MessageApiRequestBase {
    REQUEST("POST", "/api/v1/Session/SendMessageToLobby", SendMessageToLobbyResponse)
};

// ---- The server's settings ----

struct GetLatestSettingResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::Setting> Setting;
    RECORD
};
struct GetLatestSettingRequest : ApiRequestBase {
    SharedModel::DeviceType DeviceType = SharedModel::DeviceType::Unknown;
    // The path ends in a 3 that the type name lacks, so paths can't be worked out from type names.
    REQUEST("GET", "/api/v1/Setting/GetLatestSetting3", GetLatestSettingResponse)
};

// ---- Named, but read by nobody ----

struct GetProductionServerResponse : ApiResponseBase {
    Text ProductionServer;
    RECORD
};
struct GetProductionServerRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/Setting/GetProductionServer", GetProductionServerResponse)
};

struct GetInfoResponse : ApiResponseBase {
    Text Info;
    RECORD
};
struct GetInfoRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/Setting/GetInfo", GetInfoResponse)
};

struct CheckCacheResponse : ApiResponseBase {
    RECORD
};
struct CheckCacheRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/Setting/CheckCache", CheckCacheResponse)
};

struct ResetCacheResponse : ApiResponseBase {
    RECORD
};
struct ResetCacheRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/Setting/ResetCache", ResetCacheResponse)
};

}  // namespace SharedModel
