#include "SharedModel/Apis/PushMessages.h"

#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Message.h"

namespace SharedModel {

// ---- Named, but read by nobody ----

DESCRIBE(PusherMessage)
    MEMBERS(messageType, pusherMessageData)
END

DESCRIBE(PusherMessageBase)
    MEMBER(ToUserId)
END

DESCRIBE(NotificationMessage, PusherMessageBase)
    MEMBER(message)
END

DESCRIBE(PusherErrorMessage, PusherMessageBase)
    MEMBER(status)
END

DESCRIBE(ChatToPlayerMessage, PusherMessageBase)
    MEMBERS(FromUserId, FromUserName, Msg)
END

DESCRIBE(MatchMakingReadyToPlayerMessage, PusherMessageBase)
    MEMBERS(IpAddress, Port)
    MEMBER(MatchJwt, Secret)
    MEMBERS(BattleShipDetails, Battle)
END

DESCRIBE(PlayerInMessage)
    MEMBERS(PlayerId, Team, PlayerSessionId, Accepted)
END

DESCRIBE(GameSessionInfo)
    MEMBERS(Players, GameSessionArn, IpAddress, Port)
END

DESCRIBE(RuleEvaluationMetric)
    MEMBERS(RuleName, PassedCount, FailedCount)
END

}  // namespace SharedModel
