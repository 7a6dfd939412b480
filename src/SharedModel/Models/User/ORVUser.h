#pragma once
#include "SharedModel/Models/User/UserData.h"
#include "SharedModel/Models/User/UserProfile.h"
#include "SharedModel/Models/User/UserPromotions.h"
#include "SharedModel/Models/User/UserUnlocks.h"

namespace SharedModel {

// A player, put together from its topics.
struct ORVUser : UserData, UserPromotions, UserUnlocks, UserProfile {
    ~ORVUser() override;
    RECORD
};

}  // namespace SharedModel
