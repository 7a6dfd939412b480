/*
 * Follows a room's work over time: what it has produced, how much of that the ship can take, its
 * build queue, its construction, the daily rush and the charging of the drive. The fixture sets up
 * a player whose ship has an empty gas stack and one producing room, all under a clock that the
 * tests move by hand. Most tests set ManufactureStartDate back from Clock.Now and then ask the
 * room what has come of it. Design can replace the room's design midway, and Collectable reads the
 * amount without collecting it.
 */
#include <gtest/gtest.h>

#include "Core/Format.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/Room/RoomCollection.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

class RoomAtWork : public testing::Test {
protected:
    RoomAtWork() {
        InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"Rows":4,"Columns":4,"GasCapacity":500}})");
        InstallDesigns<ItemDesign>(R"({"2":{"Id":2,"ItemType":2,"ItemSpace":1,"Rank":1},
                                       "7":{"Id":7,"BuildTime":60},"8":{"Id":8,"BuildTime":10}})");
        Player.PlayerShip = MakeShip();
        Player.PlayerShip->User = Player.Player.get();
        // The boost ended long ago, so production runs at its plain rate until a test says
        // otherwise.
        Player.Player->BoostEndDate = DateTime::Min;
        // Gas and Producer are bare pointers to things the ship owns, so they hold good while the
        // ship keeps them.
        Gas = &AddItem(*Player.PlayerShip, 1, 2, 0);
        Producer = &PlaceRoom(*Player.PlayerShip, 5, 1, 0, 0);
        Design(1, 100'000);
    }
    // Replaces the design of id 1, which the producer already uses, so a new rate or capacity
    // takes effect on the room in place. The doubled braces come out as single ones in the JSON.
    static void Design(double rate, int capacity) {
        InstallDesigns<RoomDesign>(Core::FormatText(R"({{"1":{{"Id":1,"Rows":1,"Columns":1,"ManufactureType":2,)"
                                                    R"("ManufactureRate":{0},"ManufactureCapacity":{1}}}}})",
                                                    rate, capacity));
    }
    // A claim of -1 stands for none; 0 is a real claim.
    int Collectable(int claim = -1) {
        return Producer->CalculateCollectingResources(Rules, *Player.PlayerShip, Clock.Now, claim);
    }

    // Rooms read the time from this clock without being handed it, so changing Now is enough to
    // let time pass.
    Core::ManualClock Clock{DateTime::Of(2030, 1, 1, 12)};
    TestPlayer Player;
    Setting Rules;
    Item* Gas;
    Room* Producer;
};

TEST_F(RoomAtWork, ProducesByTheClock) {
    const struct {
        double Rate;
        int Capacity;
        double StartedAgo;
        int Before, Amount;
    } cases[] = {
        {0.5, 1000, 1000, 10, 510}, {0.5, 300, 1000, 10, 300},
        {0, 300, 1000, 10, 0},      {1, 1000, -500, 10, 10},  // not yet begun
        {1, 1000, 6e10, 10, 1000},
    };
    // The stored amount and the new production are capped together: 10 + 0.5 * 1000 = 510 fits
    // into 1000 but is cut to 300 by the smaller capacity. A rate of 0 gives nothing, not even the
    // stored 10. The last row makes 6e10, more than an int can hold, so the cap has to apply
    // before the conversion.
    for (const auto& [rate, capacity, startedAgo, before, amount] : cases) {
        Design(rate, capacity);
        Producer->Manufactured = before;
        Producer->ManufactureStartDate = Clock.Now.AddSeconds(-startedAgo);
        EXPECT_EQ(Collectable(), amount) << rate << " " << startedAgo;
    }
    // Without a start date nothing new is made, and the stored 10 remain.
    Producer->ManufactureStartDate.reset();
    EXPECT_EQ(Collectable(), 10);
}

TEST_F(RoomAtWork, ABoostCountsWhileItLasts) {
    Rules.BoostMultiplier = 2;
    Producer->ManufactureStartDate = Clock.Now.AddSeconds(-1000);
    const struct {
        double EndedAgo;
        int Amount;
    } cases[] = {{600, 600 + 400 * 2}, {-5, 2000}, {1000, 1000}, {2000, 1000}};
    // A boost that ended 600 seconds ago covered the first 400 of the 1000, which count double:
    // 600 + 800 = 1400. One that is still running doubles all of them, and one that ended at or
    // before the start adds nothing.
    for (const auto& [endedAgo, amount] : cases) {
        Player.Player->BoostEndDate = Clock.Now.AddSeconds(-endedAgo);
        EXPECT_EQ(Collectable(), amount) << endedAgo;
    }
}

TEST_F(RoomAtWork, BelievesAClaimThatIsNearEnough) {
    const struct {
        int Made, Claim, Amount;
    } cases[] = {{95, 100, 100}, {105, 100, 100}, {94, 100, 94}, {980, 1000, 1000}, {1021, 1000, 1021}, {3, 0, 0}};
    // At 100 a gap of 5 is accepted and one of 6 is not; at 1000 the limit lies between 20 and 21.
    // The margin thus grows with the amount but does not shrink to nothing, as the claim of 0
    // against 3 shows. An accepted claim replaces the room's figure, whether it is higher or
    // lower.
    for (const auto& [made, claim, amount] : cases) {
        Producer->Manufactured = made;
        EXPECT_EQ(Collectable(claim), amount) << made;
    }
}

TEST_F(RoomAtWork, FillsTheStockAsFarAsItHasRoom) {
    const struct {
        std::optional<RoomCollection> (RoomProduction::*Collect)(const Setting&, Ship&, std::optional<DateTime>, bool);
        int Stock;
        bool Increase;
        int Collected, Left;
    } cases[] = {
        {&RoomProduction::CollectResource, 0, true, 500, 200},
        {&RoomProduction::CollectResource, 0, false, 500, 200},
        {&RoomProduction::CollectResource, 600, true, 0, 700},  // more than fits already
        {&RoomProduction::CollectResourceX, 100, true, 400, 0},
    };
    // The room has made 700 and the ship holds at most 500 gas. CollectResource takes what fits
    // and leaves the rest in the room, and does so even when increase is false and the stock
    // itself stays untouched. CollectResourceX empties the room: 400 are collected and the other
    // 300 are gone.
    for (const auto& [collect, stock, increase, collected, left] : cases) {
        Gas->Quantity = stock;
        Producer->Manufactured = 0;
        Producer->ManufactureStartDate = Clock.Now.AddSeconds(-700);
        const std::optional<RoomCollection> collection = (Producer->*collect)(Rules, *Player.PlayerShip, {}, increase);
        ASSERT_TRUE(collection);
        EXPECT_EQ(collection->Quantity, collected);
        EXPECT_EQ(collection->Item, Gas);
        EXPECT_EQ(Gas->Quantity, stock + (increase ? collected : 0));
        EXPECT_EQ(Collectable(), left);
    }

    Gas->Quantity = Producer->Manufactured = 0;
    Producer->ManufactureStartDate = Clock.Now.AddSeconds(-700);
    EXPECT_EQ(Producer->CollectResourceToManufactured(Rules, *Player.PlayerShip, {})->Quantity, 500);
    // The 200 that did not fit are now stored in Manufactured.
    EXPECT_EQ(Producer->Manufactured, 200);
    // Gas must not be used from here on, as its item has left the list. With no stack to fill,
    // collecting returns nothing and leaves the stored 200 alone.
    Player.PlayerShip->Items->clear();
    EXPECT_FALSE(Producer->CollectResource(Rules, *Player.PlayerShip, {}, true));
    EXPECT_EQ(Producer->Manufactured, 200);
}

TEST_F(RoomAtWork, BuildsItsQueueOneAfterTheOther) {
    const Item &slow = AddItem(*Player.PlayerShip, 7, 7, 1), &fast = AddItem(*Player.PlayerShip, 8, 8, 1);
    Producer->ManufactureString = "item:7x2|8x1000000|9x1";
    Producer->UpdateManufactureQueue();  // not begun
    EXPECT_EQ(slow.Quantity, 1);
    EXPECT_EQ(Producer->GetManufactureQueueItemCountById(8), 1000000);

    // Two slow items take 120 of the 155 seconds. The other 35 make three fast ones at 10 each,
    // and the 5 left over are already spent on the fourth, which needs 5 more.
    Producer->ManufactureStartDate = Clock.Now.AddSeconds(-155);
    Producer->UpdateManufactureQueue();
    EXPECT_EQ(slow.Quantity, 3);
    EXPECT_EQ(fast.Quantity, 4);
    EXPECT_EQ(Producer->ManufactureString, "8x999997|9x1");
    EXPECT_EQ(Producer->ManufactureTimeRemaining(), 5);
    // The 999997 fast items need 9999970 seconds, about 116 days, so 200 days finish them all.
    Clock.Now = Clock.Now.AddDays(200);
    Producer->UpdateManufactureQueue();
    EXPECT_EQ(fast.Quantity, 1000001);
    EXPECT_EQ(Producer->ManufactureString, "9x1");  // the player has no such stack
}

TEST_F(RoomAtWork, TellsTheTimeOfItsConstruction) {
    RoomLayout& layout = *Producer->RoomLayout;
    EXPECT_EQ(Producer->ConstructionTimeRemaining(*Player.PlayerShip), 0);
    layout.ConstructionEndDate = Clock.Now.AddSeconds(90);
    EXPECT_EQ(Producer->ConstructionTimeRemaining(*Player.PlayerShip), 0);  // nothing is being built
    layout.RoomLayoutStatus = RoomStatus::Building;
    EXPECT_EQ(Producer->ConstructionTimeRemaining(*Player.PlayerShip), 90);
    EXPECT_EQ(Producer->UpgradeToRoomDesign(), Producer->RoomDesign());
    layout.RoomLayoutStatus = RoomStatus::Upgrading;
    // No design 99 is installed, so the upgrade leads to null rather than back to the present
    // design.
    Producer->UpgradeRoomDesignId = 99;
    EXPECT_EQ(Producer->UpgradeToRoomDesign(), nullptr);
}

TEST_F(RoomAtWork, RushesOnceADay) {
    EXPECT_FALSE(Producer->Client_IsFreeDailyAmmoRushValid());
    // Saying yes uses up the day's rush, so the same question gives no right afterwards. These
    // calls cannot be repeated or reordered freely.
    EXPECT_TRUE(Producer->IsFreeDailyAmmoRushValid());
    EXPECT_FALSE(Producer->IsFreeDailyAmmoRushValid());
    Player.TimeDifference = 12 * 3600;  // the server's day is the next one
    EXPECT_TRUE(Producer->Client_IsFreeDailyAmmoRushValid());
    EXPECT_FALSE(Producer->Client_IsFreeDailyAmmoRushValid());
}

TEST_F(RoomAtWork, ChargesTheHyperspaceDrive) {
    // A capacity of 3600 at a rate of 1 takes an hour, so 30 minutes leave half.
    Design(1, 3600);
    EXPECT_EQ(Producer->GetFtlPercentRemainTime(), 1);
    Producer->ManufactureStartDate = Clock.Now.AddMinutes(-30);
    EXPECT_EQ(Producer->GetFtlPercentRemainTime(), 0.5);
    EXPECT_EQ(Producer->GetFtlManufactureEndDate(), Clock.Now.AddMinutes(30));
    Clock.Now = Clock.Now.AddDays(1);
    // Long after the end the share is 1 again, the same as before the start.
    EXPECT_EQ(Producer->GetFtlPercentRemainTime(), 1);
}

TEST(RecyclingRoom, KeepsTheBlendedCrew) {
    InstallDesigns<RoomDesign>(R"({"1":{"Id":1,"RoomType":31}})");
    Room room;
    room.RoomDesignId = 1;
    room.SetBlendedCrews({3, 14});
    EXPECT_EQ(room.ManufactureString, "3,14");
    // Spaces are dropped even inside a number, so "1 4" reads as 14, and the trailing comma adds
    // no crew member.
    room.ManufactureString = " 3 , 1 4,";
    EXPECT_EQ(room.BlendedCrews(), (std::vector{3, 14}));
}

}  // namespace SharedModel
