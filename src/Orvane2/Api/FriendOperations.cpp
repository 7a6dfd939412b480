#include "Orvane2/Api/FriendOperations.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<SearchUsersRequest> SearchUsers(Text name) {
    SearchUsersRequest request;
    request.SearchString = std::move(name);
    return Send(std::move(request));
}

AnswerTo<ListFriendsRequest> ListFriendByUserId(int userId) {
    ListFriendsRequest request;
    request.UserId = userId;
    return Send(std::move(request));
}

template <class Request>
static AnswerTo<Request> SendAbout(int friendUserId) {
    Request request;
    request.FriendUserId = friendUserId;
    return Send(std::move(request));
}

AnswerTo<AddFriendRequest> AddFriend(int userId) { return SendAbout<AddFriendRequest>(userId); }
AnswerTo<AcceptFriendRequestRequest> AcceptFriendRequest(int userId) {
    return SendAbout<AcceptFriendRequestRequest>(userId);
}
AnswerTo<DeclineFriendRequestRequest> DeclineFriendRequest(int userId) {
    return SendAbout<DeclineFriendRequestRequest>(userId);
}
AnswerTo<CancelFriendRequestRequest> CancelFriendRequest(int userId) {
    return SendAbout<CancelFriendRequestRequest>(userId);
}
AnswerTo<RemoveFriendRequest> RemoveFriend(int userId) { return SendAbout<RemoveFriendRequest>(userId); }

AnswerTo<ReportUserRequest> ReportUser(int userId, Text reason) {
    ReportUserRequest request;
    request.UserId = userId;
    request.Reason = std::move(reason);
    return Send(std::move(request));
}

AnswerTo<BlockUserRequest> BlockUser(int userId) {
    BlockUserRequest request;
    request.UserId = userId;
    return Send(std::move(request));
}

AnswerTo<UnblockUserRequest> UnBlockUser(int userId) {
    UnblockUserRequest request;
    request.UserId = userId;
    return Send(std::move(request));
}

}  // namespace Orvane2
