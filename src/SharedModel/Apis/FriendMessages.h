/*
 * Declares the request and response pairs for finding players, for making, answering and ending
 * friendships, and for reporting and blocking. A caller fills in a request, whose REQUEST line
 * ties it to a verb, a path and the type of the response. Replies that hand back a friend record
 * share FriendResponse; the others derive from SuccessResponse or straight from ApiResponseBase.
 */
#pragma once
#include "SharedModel/Apis/ApiBase.h"

// Friends, and players whom one would rather not meet.
namespace SharedModel {

// Forward declarations are enough, since a shared_ptr member may point to an incomplete type. Code
// that looks inside a record must include its model header.
struct Friend;
struct FriendUserData;
struct ORVSharedUser;
struct ORVUser;

struct ListFriendsResponse : ApiResponseBase {
    int UserId = 0;
    std::vector<std::shared_ptr<FriendUserData>> Friends;
    RECORD
};
struct ListFriendsRequest : ApiRequestBase {
    int UserId = 0;
    REQUEST("POST", "/api/v1/user/ListFriends", ListFriendsResponse)
};

struct SearchUsersResponse : ApiResponseBase {
    std::vector<std::shared_ptr<ORVSharedUser>> Users;
    RECORD
};
struct SearchUsersRequest : ApiRequestBase {
    Text SearchString;  // a part of the name
    REQUEST("GET", "/api/v1/user/SearchUsers", SearchUsersResponse)
};

// Shared base of the replies that carry one friend record, so the same code can handle the result
// of adding, accepting, declining, cancelling, reporting, blocking and refreshing the chat
// counter.
struct FriendResponse : ApiResponseBase {
    std::shared_ptr<FriendUserData> Friend;
    RECORD
};

struct AddFriendResponse : FriendResponse {
    RECORD
};
struct AddFriendRequest : ApiRequestBase {
    int FriendUserId = 0;
    REQUEST("POST", "/api/v1/user/AddFriend", AddFriendResponse)
};

struct AcceptFriendRequestResponse : FriendResponse {
    RECORD
};
struct AcceptFriendRequestRequest : ApiRequestBase {
    int FriendUserId = 0;
    REQUEST("POST", "/api/v1/user/AcceptFriendRequest", AcceptFriendRequestResponse)
};

struct DeclineFriendRequestResponse : FriendResponse {
    RECORD
};
struct DeclineFriendRequestRequest : ApiRequestBase {
    int FriendUserId = 0;
    REQUEST("POST", "/api/v1/user/DeclineFriendRequest", DeclineFriendRequestResponse)
};

struct CancelFriendRequestResponse : FriendResponse {
    RECORD
};
struct CancelFriendRequestRequest : ApiRequestBase {
    int FriendUserId = 0;
    REQUEST("POST", "/api/v1/user/CancelFriendRequest", CancelFriendRequestResponse)
};

// Derives from SuccessResponse and not from FriendResponse, so a removal does not hand back a
// record through that base. Unblocking works the same way.
struct RemoveFriendResponse : SuccessResponse {
    RECORD
};
struct RemoveFriendRequest : ApiRequestBase {
    int FriendUserId = 0;
    REQUEST("POST", "/api/v1/user/RemoveFriend", RemoveFriendResponse)
};

struct ReportUserResponse : FriendResponse {
    RECORD
};
struct ReportUserRequest : ApiRequestBase {
    // Reporting, blocking and unblocking name the player in UserId, whereas the friendship
    // requests use FriendUserId. The description in the source file has to use the same name.
    int UserId = 0;
    Text Reason;
    REQUEST("POST", "/api/v1/user/ReportUser", ReportUserResponse)
};

struct BlockUserResponse : FriendResponse {
    RECORD
};
struct BlockUserRequest : ApiRequestBase {
    int UserId = 0;
    REQUEST("POST", "/api/v1/user/BlockUser", BlockUserResponse)
};

struct UnblockUserResponse : SuccessResponse {
    RECORD
};
struct UnblockUserRequest : ApiRequestBase {
    int UserId = 0;
    REQUEST("POST", "/api/v1/user/UnblockUser", UnblockUserResponse)
};

struct RefreshChatCounterResponse : FriendResponse {
    RECORD
};
struct RefreshChatCounterRequest : ApiRequestBase {
    int FriendUserId = 0;  // whose messages were read
    // The path holds the whole type name. The other paths here drop the final "Request", so this
    // one cannot be derived by their pattern.
    REQUEST("POST", "/api/v1/user/RefreshChatCounterRequest", RefreshChatCounterResponse)
};

// ---- Named, but read by nobody ----

struct AddGamecenterFriendsResponse : ApiResponseBase {
    std::shared_ptr<ORVUser> User;
    RECORD
};
struct AddGamecenterFriendsRequest : ApiRequestBase {
    std::vector<int> GameCenterFriendIds;
    REQUEST("GET", "/api/v1/user/AddGamecenterFriends", AddGamecenterFriendsResponse)
};

struct ResetLastReadDateResponse : ApiResponseBase {
    // The type is qualified because the member is called Friend as well and hides it inside the
    // struct.
    std::shared_ptr<SharedModel::Friend> Friend;
    RECORD
};
struct ResetLastReadDateRequest : ApiRequestBase {
    int FriendId = 0;  // of the link
    REQUEST("POST", "/api/v1/user/ResetLastReadDate", ResetLastReadDateResponse)
};

struct UnignoreUserResponse : SuccessResponse {
    RECORD
};
struct UnignoreUserRequest : ApiRequestBase {
    int FriendUserId = 0;
    REQUEST("POST", "/api/v1/user/UnignoreUser", UnignoreUserResponse)
};

}  // namespace SharedModel
