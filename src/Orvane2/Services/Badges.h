#pragma once
#include "Orvane2/Services/Others.h"

namespace Orvane2 {

struct Badges {
    virtual ~Badges() = default;
    enum Badge { NewInviteFriends = 9, NewFriendChatMsg = 10 };
    virtual void Refresh(Badge badge) {}
    // Whether the player has not looked at a model yet; by its GetModelHash().
    virtual bool IsNew(int modelHash) { return false; }
    virtual void AddHash(int modelHash) {}  // now they have
};

}  // namespace Orvane2
