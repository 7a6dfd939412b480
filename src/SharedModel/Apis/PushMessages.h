#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Battle;
struct BattleShipDetail;
struct Message;

// How the parts of a large server tell each other and its players what happened, beside the WebSocket.
ENUM(PusherMessageType, Unknown = 0, Message = 1, UserDataUpdated = 3, ChatToPlayer = 50, MatchMakingReadyToPlay = 100,
     AccountEmailVerified = 302, AdsReward = 1100, OtherDeviceLoginToAccount = 1200, ChatToChannel = 1301,
     MirrorServerGameInfo = 1500, KickOffPreviousLoginUser = 1600, Exception = 2000)

ENUM(PusherStatus, Alive = 0, Destroyed = 1)

// ---- Named, but read by nobody ----
struct PusherMessage {
    PusherMessageType messageType = PusherMessageType::Unknown;
    Text pusherMessageData;  // the message that it carries, as JSON

    template <class T>
    std::shared_ptr<T> Get() const {
        return Core::FromJson<T>(pusherMessageData);
    }
    RECORD
};

// What such a message carries for one player.
struct PusherMessageBase {
    int ToUserId = 0;
    RECORD
};

struct NotificationMessage : PusherMessageBase {
    std::shared_ptr<Message> message;
    RECORD
};
struct PusherErrorMessage : PusherMessageBase {
    PusherStatus status = PusherStatus::Alive;
    RECORD
};

struct ChatToPlayerMessage : PusherMessageBase {
    int FromUserId = 0;
    Text FromUserName;
    Text Msg;
    RECORD
};

// An online match is ready to be joined.
struct MatchMakingReadyToPlayerMessage : PusherMessageBase {
    Text IpAddress;
    uint16_t Port = 0;
    Text MatchJwt;
    std::optional<std::vector<std::shared_ptr<BattleShipDetail>>> BattleShipDetails;
    std::shared_ptr<SharedModel::Battle> Battle;
    RECORD
};

struct PlayerInMessage {
    Text PlayerId, Team, PlayerSessionId;
    bool Accepted = false;
    RECORD
};

struct GameSessionInfo {
    std::vector<PlayerInMessage> Players;
    Text GameSessionArn, IpAddress;
    uint16_t Port = 0;
    RECORD
};

struct RuleEvaluationMetric {
    Text RuleName;
    int PassedCount = 0, FailedCount = 0;
    RECORD
};

}  // namespace SharedModel
