#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct ORVSharedUser;

ENUM(FriendType, Friend = 0, Ignore = 1, Invited = 2, Approval = 3, Abuse = 4, FacebookFriend = 5, Unfriended = 6,
     Reported = 7)

// One player's link to another.
struct Friend : BaseModel {
    int UserId = 0;  // the link's owner
    int FriendUserId = 0;
    DateTime DateUpdated = Core::Clock::RecordTime();
    SharedModel::FriendType FriendType = SharedModel::FriendType::Friend;
    DateTime LastInteractionDate = Core::Clock::RecordTime();
    int UnreadMessages = 0;
    Text Notes = "";
    std::shared_ptr<ORVSharedUser> UserData;
    RECORD
};

}  // namespace SharedModel
