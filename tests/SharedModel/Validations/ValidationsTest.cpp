#include "SharedModel/Validations/Validations.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/TestDesigns.h"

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

TEST(Validations, SumWhatAMailPutsIntoEachStorage) {
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"EquipmentCapacity":20,"GasCapacity":100}})");
    InstallDesigns<ItemDesign>(R"({"2":{"Id":2,"ItemType":2,"ItemSpace":1},
                                   "5":{"Id":5,"ItemType":5,"ItemSpace":2},
                                   "6":{"Id":6,"ItemType":5,"ItemSpace":1},
                                   "8":{"Id":8,"ItemType":3,"ItemSpace":1}})");
    Ship ship;
    ship.ShipDesignId = 1;
    Message mail;
    EXPECT_EQ(IsShipStorageSufficient(ship, mail)().ErrorMessage, "Invalid userId");
    ship.UserId = 5;
    EXPECT_EQ(IsShipStorageSufficient(ship, mail)().ErrorMessage, "Mail not owned by user");
    mail.TargetId = 5;
    const std::pair<const char*, Text> cases[] = {
        {"", {}},
        {"item:5x10|gas:100", {}},
        {"item:5x9|item:6x2", {}},
        {"item:5x9|item:6x3", "Equipment storage is full"},
        {"gas:60|xp:5|item:6x1|gas:41", "Gas storage is full"},
        {"item:8x1", "Item storage is full"},
        {"item:999x1", "Invalid item"},
    };
    for (const auto& [reward, message] : cases) {
        mail.ActivityArgument = reward;
        EXPECT_EQ(IsShipStorageSufficient(ship, mail)().ErrorMessage, message) << reward;
    }
}

}  // namespace SharedModel
