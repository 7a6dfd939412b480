#include "SharedModel/Apis/PushMessages.h"

#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Message.h"

namespace SharedModel {

DESCRIBE(PusherMessageBase)
    MEMBER(ToUserId)
END

DESCRIBE(NotificationMessage, PusherMessageBase)
    MEMBER(message)
END

DESCRIBE(ChatToPlayerMessage, PusherMessageBase)
    MEMBERS(FromUserId, FromUserName, Msg)
END

DESCRIBE(MatchMakingReadyToPlayerMessage, PusherMessageBase)
    MEMBERS(IpAddress, Port)
    MEMBER(MatchJwt, Secret)
    MEMBERS(BattleShipDetails, Battle)
END

}  // namespace SharedModel
