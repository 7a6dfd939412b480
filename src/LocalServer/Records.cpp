#include "LocalServer/Records.h"

#include "SharedModel/Models/BattleShip.h"

namespace LocalServer {

DESCRIBE(SignIn, BaseModel)
    MEMBERS(UserId, DeviceId, SecretHash, SignedInAt)
    // Unlisted: LastUsedAt
END

DESCRIBE(Person, BaseModel)
    MEMBERS(Email, PasswordHash, IsVerified, UserIds)
END

DESCRIBE(BattleBook, BaseModel)
    MEMBERS(UserId, Battle, Commands, IsAccepted, LoadedUserIds, AwaitedUserIds, Answer, RanksBefore, UserMissionId,
            NodeId, DoubledFor)
    MEMBER(IsFriendly, Key("IsForTrophiesAlone"))
END

}  // namespace LocalServer
