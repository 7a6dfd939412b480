#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/FriendMessages.h"

// Other players, and what the player has to do with them.
namespace Orvane2 {

AnswerTo<SharedModel::SearchUsersRequest> SearchUsers(SharedModel::Text name);
AnswerTo<SharedModel::ListFriendsRequest> ListFriendByUserId(int userId);

AnswerTo<SharedModel::AddFriendRequest> AddFriend(int userId);
AnswerTo<SharedModel::AcceptFriendRequestRequest> AcceptFriendRequest(int userId);
AnswerTo<SharedModel::DeclineFriendRequestRequest> DeclineFriendRequest(int userId);
AnswerTo<SharedModel::CancelFriendRequestRequest> CancelFriendRequest(int userId);
AnswerTo<SharedModel::RemoveFriendRequest> RemoveFriend(int userId);

AnswerTo<SharedModel::ReportUserRequest> ReportUser(int userId, SharedModel::Text reason);
AnswerTo<SharedModel::BlockUserRequest> BlockUser(int userId);
AnswerTo<SharedModel::UnblockUserRequest> UnBlockUser(int userId);

}  // namespace Orvane2
