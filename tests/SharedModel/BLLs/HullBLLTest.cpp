/*
 * Checks which hulls a player may change to and how long the change takes. Both answers depend on
 * the present hull of the ship and on the list of hulls the player has had. Each test installs a
 * small table of designs in which the hulls differ from one another by a field or two, so that
 * each one stands for a single rule.
 */
#include "SharedModel/BLLs/HullBLL.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

// The player has hull 20 now, and had 10 and 21 before.
TEST(HullBLL, ALargerHullComesFromThePresentOne) {
    InstallDesigns<ShipDesign>(R"({
        "10":{"Id":10,"ShipLevel":1,"ShipType":1,"RaceId":1},
        "20":{"Id":20,"ShipLevel":2,"ShipType":1,"RaceId":1,"RequiredShipDesignId":10},
        "21":{"Id":21,"ShipLevel":2,"ShipType":1,"RaceId":1,"UnlockFromShipDesignId":10},
        "22":{"Id":22,"ShipLevel":2,"ShipType":1,"RaceId":1,"UnlockFromShipDesignId":0},
        "23":{"Id":23,"ShipLevel":2,"ShipType":1,"RaceId":1,"UnlockFromShipDesignId":21},
        "24":{"Id":24,"ShipLevel":2,"ShipType":1,"RaceId":1,"UnlockFromShipDesignId":23},
        "25":{"Id":25,"ShipLevel":2,"ShipType":2,"RaceId":1,"UnlockFromShipDesignId":0},
        "26":{"Id":26,"ShipLevel":2,"ShipType":1,"RaceId":2,"UnlockFromShipDesignId":0},
        "27":{"Id":27,"ShipLevel":2,"ShipType":1,"RaceId":2,"UnlockFromShipDesignId":0,"AllowInteracial":true},
        "30":{"Id":30,"ShipLevel":3,"ShipType":1,"RaceId":1,"RequiredShipDesignId":20},
        "31":{"Id":31,"ShipLevel":3,"ShipType":1,"RaceId":1,"RequiredShipDesignId":21},
        "32":{"Id":32,"ShipLevel":3,"ShipType":1,"RaceId":1,"UnlockFromShipDesignId":21},
        "33":{"Id":33,"ShipLevel":3,"ShipType":1,"RaceId":1,"UnlockFromShipDesignId":20},
        "34":{"Id":34,"ShipLevel":3,"ShipType":1,"RaceId":1,"UnlockFromShipDesignId":20,"RequiredShipDesignId":24}})");
    ORVUser user;
    user.UnlockedShipDesignIds = "10,21";
    Ship ship;
    ship.ShipDesignId = 20;
    ship.OriginalRaceId = 1;
    std::vector<int> open;
    // The present hull is left out, as it is not a change.
    for (const ShipDesign* const hull : ShipDesign::AllDesignsList())
        if (hull->Id != 20 && HullBLL::IsLinked(user, ship, *hull)) open.push_back(hull->Id);
    // On the same level a former hull is enough: 23 comes from 21, but 24 needs 23, which the
    // player never had. On level 3 only the present hull counts, so 30 and 33 are open while 31
    // and 32, which lead from 21, are not. 34 comes from 20 but also requires 24. Another type
    // shuts out 25 and another race 26, while 27 allows other races.
    EXPECT_EQ(open, (std::vector{10, 21, 22, 23, 27, 30, 33}));
}

TEST(HullBLL, AHullOfTheSameLevelIsReadySooner) {
    InstallDesigns<ShipDesign>(R"({
        "1":{"Id":1,"ShipLevel":1},
        "2":{"Id":2,"ShipLevel":1,"UpgradeTime":90000},
        "3":{"Id":3,"ShipLevel":1,"UpgradeTime":90000},
        "4":{"Id":4,"ShipLevel":2,"UpgradeTime":90000}})");
    ORVUser user;
    user.UnlockedShipDesignIds = "1,3,4";
    Ship ship;
    ship.ShipDesignId = 1;
    const auto time = [&](int hull) { return HullBLL::UpgradeTime(user, ship, *ShipDesign::FindById(hull)); };
    // A hull of the same level takes a tenth: 90000 / 10 = 9000.
    EXPECT_EQ(time(2), 9000);
    EXPECT_EQ(time(3), 3600);  // the player has had it
    // The player has had this one too, but it is a level higher and takes the full time.
    EXPECT_EQ(time(4), 90000);
}

}  // namespace SharedModel
