#include "LocalServer/Records.h"

#include "SharedModel/Models/BattleShip.h"

namespace LocalServer {

DESCRIBE(SignIn, BaseModel)
    MEMBERS(UserId, SecretHash, SignedInAt)
END

DESCRIBE(Person, BaseModel)
    MEMBERS(Email, PasswordHash, IsVerified, UserIds)
END

DESCRIBE(BattleBook, BaseModel)
    MEMBERS(UserId, Battle, Commands, IsAccepted, LoadedUserIds, AwaitedUserIds, Answer, RanksBefore, UserMissionId,
            NodeId, DoubledFor, IsForTrophiesAlone)
END

}  // namespace LocalServer
