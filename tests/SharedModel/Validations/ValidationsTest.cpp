#include "SharedModel/Validations/Validations.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

TEST(Validations, StopAtTheFirstFailure) {
    ORVUser user;
    user.UnlockedShipSkinIds = "3,7";
    Item korrin;
    korrin.Quantity = 150;
    ValidationComposite validations;
    validations.AddValidation(IsKorrinEnough(100, korrin)).AddValidation(IsShipSkinOwned(7, user));
    EXPECT_TRUE(validations.Validate().IsValid());
    user.UnlockedShipSkinIds = "37";
    EXPECT_EQ(validations.Validate().ErrorMessage, "Ship skin not owned");
    korrin.Quantity = 50;
    EXPECT_EQ(validations.Validate().ErrorMessage, "Korrin insufficient");
    EXPECT_TRUE(IsUnlockShipSkinValid(7, user)().IsValid());
    EXPECT_EQ(IsUnlockShipSkinValid(37, user)().ErrorMessage, "Skin already owned");
    EXPECT_TRUE(IsItemQuantityEnough(korrin)().IsValid());
    korrin.Quantity = -1;
    EXPECT_EQ(IsItemQuantityEnough(korrin)().ErrorMessage, "Quantity insufficient");
}

TEST(Validations, KnowWhoseMailItIs) {
    ORVUser user;
    user.Id = 5;
    Message mail;
    EXPECT_EQ(IsMailDirectedToUser(user, mail)().ErrorMessage, "Mail not owned by user");
    mail.TargetId = 5;
    EXPECT_TRUE(IsMailDirectedToUser(user, mail)().IsValid());
    EXPECT_EQ(IsMailRewardValid(mail)().ErrorMessage, "Mail is not a reward.");
    mail.ActivityType = ActivityType::RewardCollected;
    EXPECT_EQ(IsMailRewardValid(mail)().ErrorMessage, "Reward collected.");
    mail.ActivityArgument = "gas:5";
    EXPECT_TRUE(IsMailRewardValid(mail)().IsValid());
}

}  // namespace SharedModel
