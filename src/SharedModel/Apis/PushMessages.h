#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Battle;
struct BattleShipDetail;
struct Message;

// What the server sends to one player without being asked.
struct PusherMessageBase {
    int ToUserId = 0;
    RECORD
};

struct NotificationMessage : PusherMessageBase {
    std::shared_ptr<Message> message;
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

}  // namespace SharedModel
