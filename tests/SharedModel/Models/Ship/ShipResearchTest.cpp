#include <gmock/gmock.h>

#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

class FinishedResearch : public testing::Test {
protected:
    FinishedResearch() {
        InstallDesigns<ItemDesign>(R"({
            "101":{"Id":101,"ItemType":3,"RootItemDesignId":101,"BuildTime":60},
            "102":{"Id":102,"ItemType":3,"RootItemDesignId":101,"ParentItemDesignId":101,"RequiredResearchDesignId":7},
            "103":{"Id":103,"ItemType":3,"RootItemDesignId":103,"BuildTime":10}})");
        InstallDesigns<ResearchDesign>(R"({"7":{"Id":7},"8":{"Id":8,"ResearchDesignType":11,"Argument":300}})");
        InstallDesigns<RoomDesign>(R"({"1":{"Id":1,"ManufactureType":3},"2":{"Id":2,"ManufactureType":1}})");
    }
    std::shared_ptr<SharedModel::Ship> Ship = MakeShip();
    Core::ManualClock Clock{DateTime::Of(2026, 1, 10)};
};

TEST_F(FinishedResearch, TurnsOlderAmmunitionIntoTheNewOne) {
    AmmoLayout& ammo = *PlaceRoom(*Ship, 1, 1, 0, 0).RoomLayout->AmmoLayout;
    ammo.Ammo.AddItemReward(101, 3).AddItemReward(103, 4).AddItemReward(102, 1);
    ammo.AmmoManufacture.AddItemReward(101, 2);
    Research research;
    research.ResearchDesignId = 7;
    EXPECT_EQ(Ship->UpdateWhenResearchIsComplete(research, nullptr).UpdatedShipLayout, Ship->ActiveLayout());
    EXPECT_EQ(ammo.Ammo.ToParseString(false), "item:102x4|item:103x4");
    EXPECT_EQ(ammo.AmmoManufacture.ToParseString(false), "item:102x2");

    std::string list;
    const ItemDesign& newer = *ItemDesign::FindById(102);
    EXPECT_TRUE(ShipResearch::UpdateItemDesignIdStringWhenResearchIsComplete(newer, "101x5|103x2", list));
    EXPECT_EQ(list, "102x5|103x2");
    EXPECT_FALSE(ShipResearch::UpdateItemDesignIdStringWhenResearchIsComplete(newer, "", list));
}

TEST_F(FinishedResearch, StartsTheBoostGaugeOnce) {
    Research research;
    research.ResearchDesignId = 8;
    ORVUser user;
    user.LastBoostDate = DateTime::Of(2009, 12, 31);
    EXPECT_EQ(Ship->UpdateWhenResearchIsComplete(research, &user).User, &user);
    EXPECT_EQ(user.LastBoostDate, Clock.Now.AddSeconds(-300));
    Clock.Now = Clock.Now.AddDays(1);
    EXPECT_FALSE(Ship->UpdateWhenResearchIsComplete(research, &user).User);
    EXPECT_EQ(user.LastBoostDate, Clock.Now.AddDays(-1).AddSeconds(-300));
}

TEST_F(FinishedResearch, QueuesBuildOneUnitAfterTheOther) {
    const DateTime start = Clock.Now;
    const struct {
        const char* Queue;
        double Seconds;
        int Built;
        const char* Left;
        double StartedAfter;
    } cases[] = {{"101x2", 150, 2, "", 150},    {"101x2", 90, 1, "101x1", 60},
                 {"101x2", 60, 0, "101x2", 0},  {"101x1|103x9", 85, 1, "103x7", 80},
                 {"101x2", -90, 0, "101x2", 0}, {"101x2000000000", 121, 2, "101x1999999998", 120}};
    for (const auto& [queue, seconds, built, left, startedAfter] : cases) {
        Ship = MakeShip();
        Room& room = AddRoom(*Ship, 1, 1);
        AddRoom(*Ship, 2, 2).ManufactureString = queue;
        room.ManufactureString = queue;
        room.ManufactureStartDate = start;
        Clock.Now = start.AddSeconds(seconds);
        const UpdateBuildingMissilesResult result = Ship->UpdateBuildingMissiles();
        EXPECT_EQ(result.ShouldUpdate, built > 0) << queue << " " << seconds;
        EXPECT_EQ(result.Rooms.size(), built > 0);
        EXPECT_EQ(Ship->GetItemCountByItemDesignId(101), built) << queue << " " << seconds;
        EXPECT_EQ(room.ManufactureString, left);
        EXPECT_EQ(room.ManufactureStartDate, start.AddSeconds(startedAfter)) << queue << " " << seconds;
    }
}

}  // namespace SharedModel
