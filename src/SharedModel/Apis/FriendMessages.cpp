/*
 * Lists the fields of the friend, search and block messages, so that the structs declared in the
 * header can be described field by field. A block names the type and its direct base, and the
 * fields of that base stay in the base's own block. The model headers are included here because
 * the message header only forward declares the types its pointers refer to. A field added to a
 * struct needs its name in the matching block too.
 */
#include "SharedModel/Apis/FriendMessages.h"

#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace SharedModel {

// An empty block, such as the one for AddFriendResponse further down, still has a purpose: it ties
// the type to FriendResponse, whose block lists Friend. Naming Friend again there would describe
// it twice.
DESCRIBE(ListFriendsResponse, ApiResponseBase)
    MEMBERS(UserId, Friends)
END

DESCRIBE(ListFriendsRequest, ApiRequestBase)
    MEMBER(UserId)
END

DESCRIBE(SearchUsersResponse, ApiResponseBase)
    MEMBER(Users)
END

DESCRIBE(SearchUsersRequest, ApiRequestBase)
    MEMBER(SearchString)
END

DESCRIBE(FriendResponse, ApiResponseBase)
    MEMBER(Friend)
END

DESCRIBE(AddFriendResponse, FriendResponse)
END

DESCRIBE(AddFriendRequest, ApiRequestBase)
    MEMBER(FriendUserId)
END

DESCRIBE(AcceptFriendRequestResponse, FriendResponse)
END

DESCRIBE(AcceptFriendRequestRequest, ApiRequestBase)
    MEMBER(FriendUserId)
END

DESCRIBE(DeclineFriendRequestResponse, FriendResponse)
END

DESCRIBE(DeclineFriendRequestRequest, ApiRequestBase)
    MEMBER(FriendUserId)
END

DESCRIBE(CancelFriendRequestResponse, FriendResponse)
END

DESCRIBE(CancelFriendRequestRequest, ApiRequestBase)
    MEMBER(FriendUserId)
END

DESCRIBE(RemoveFriendResponse, SuccessResponse)
END

DESCRIBE(RemoveFriendRequest, ApiRequestBase)
    MEMBER(FriendUserId)
END

DESCRIBE(ReportUserResponse, FriendResponse)
END

DESCRIBE(ReportUserRequest, ApiRequestBase)
    MEMBERS(UserId, Reason)
END

DESCRIBE(BlockUserResponse, FriendResponse)
END

DESCRIBE(BlockUserRequest, ApiRequestBase)
    MEMBER(UserId)
END

DESCRIBE(UnblockUserResponse, SuccessResponse)
END

DESCRIBE(UnblockUserRequest, ApiRequestBase)
    MEMBER(UserId)
END

DESCRIBE(RefreshChatCounterResponse, FriendResponse)
END

DESCRIBE(RefreshChatCounterRequest, ApiRequestBase)
    MEMBER(FriendUserId)
END

// ---- Named, but read by nobody ----

DESCRIBE(AddGamecenterFriendsResponse, ApiResponseBase)
    MEMBER(User)
END

DESCRIBE(AddGamecenterFriendsRequest, ApiRequestBase)
    MEMBER(GameCenterFriendIds)
END

DESCRIBE(ResetLastReadDateResponse, ApiResponseBase)
    MEMBER(Friend)
END

DESCRIBE(ResetLastReadDateRequest, ApiRequestBase)
    MEMBER(FriendId)
END

DESCRIBE(UnignoreUserResponse, SuccessResponse)
END

DESCRIBE(UnignoreUserRequest, ApiRequestBase)
    MEMBER(FriendUserId)
END

}  // namespace SharedModel
