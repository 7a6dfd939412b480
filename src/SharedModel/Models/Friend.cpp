#include "SharedModel/Models/Friend.h"

#include "SharedModel/Models/User/SharedUser.h"

namespace SharedModel {

DESCRIBE(Friend, BaseModel)
    MEMBER(UserId, NoJson)
    MEMBERS(FriendUserId, DateUpdated, FriendType, LastInteractionDate, UnreadMessages, Notes)
    MEMBER(UserData, NoCopy)
END

}  // namespace SharedModel
