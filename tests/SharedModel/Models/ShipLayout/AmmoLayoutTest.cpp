#include "SharedModel/Models/ShipLayout/AmmoLayout.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Ship/TestShip.h"

namespace SharedModel {

class Ammunition : public testing::Test {
protected:
    static constexpr int Gas = 2, Mineral = 3, Korrin = 1420, Round = 50, BetterRound = 51, Shell = 60, Bolt = 70,
                         Sword = 80;
    Ammunition() {
        InstallDesigns<ItemDesign>(R"({
            "2":{"Id":2,"ItemType":2},"3":{"Id":3,"ItemType":1},"1420":{"Id":1420,"ItemType":8},
            "50":{"Id":50,"ItemType":3,"BuildTime":30,"ItemSpace":2,"RootItemDesignId":50,"ManufactureCost":"gas:10"},
            "51":{"Id":51,"ItemType":3,"BuildTime":30,"ItemSpace":2,"RootItemDesignId":50,"MissileDesignId":5,
                  "ManufactureCost":"gas:10|mineral:1"},
            "60":{"Id":60,"ItemType":4,"BuildTime":60,"ItemSpace":1,"RootItemDesignId":60,"ManufactureCost":"mineral:5"},
            "70":{"Id":70,"ItemType":3,"BuildTime":1,"ItemSpace":3,"RootItemDesignId":70,"MissileDesignId":7},
            "80":{"Id":80,"ItemType":5,"BuildTime":1}})");
        InstallDesigns<RoomDesign>(R"({
            "1":{"Id":1,"Capacity":10,"MissileDesignId":5},"2":{"Id":2,"Capacity":10,"MissileDesignId":7},
            "3":{"Id":3,"Capacity":10},"4":{"Id":4,"Capacity":10,"MissileDesignId":5,"Tags":"x,noammo"}})");
    }
    void At(double seconds) {
        Clock.Now = Start.AddSeconds(seconds);
        Ammo.UpdateBuiltAmmo(Clock.Now);
    }
    std::string State() const {
        std::string state = "built " + Ammo.Ammo.ToParseString(true) + ", queued " +
                            Ammo.AmmoManufacture.ToParseString(true) + ", used " + Ammo.AmmoUsed.ToParseString(true);
        if (Ammo.ManufactureStartAt)
            state += ", from " + std::to_string(int((*Ammo.ManufactureStartAt - Start).TotalSeconds())) + " to " +
                     std::to_string(int((*Ammo.ManufactureEndAt - Start).TotalSeconds()));
        return state;
    }
    const DateTime Start = DateTime::Of(2030, 1, 1);
    Core::ManualClock Clock{Start};
    AmmoLayout Ammo;
};

TEST_F(Ammunition, IsBuiltOneAfterTheOther) {
    Ammo.AddManufactureAmmo(Round, 2);
    Ammo.AddManufactureAmmo(Shell, 2);
    EXPECT_EQ(State(), "built , queued item:50x2|item:60x2, used , from 0 to 180");
    EXPECT_EQ(Ammo.TotalBuildTime(), 180);
    At(45);
    EXPECT_EQ(State(), "built item:50x1, queued item:50x1|item:60x2, used , from 30 to 180");
    At(59);
    EXPECT_EQ(State(), "built item:50x1, queued item:50x1|item:60x2, used , from 30 to 180");
    At(120);  // a unit is done at the very second
    EXPECT_EQ(State(), "built item:50x2|item:60x1, queued item:60x1, used , from 120 to 180");
    Ammo.AddManufactureAmmo(Round, 1);
    EXPECT_EQ(State(), "built item:50x2|item:60x1, queued item:60x1|item:50x1, used , from 120 to 210");
    const AmmoLayout copy = Ammo;
    EXPECT_EQ(copy.ManufactureStartAt, Ammo.ManufactureStartAt);
    At(1000);
    EXPECT_EQ(State(), "built item:50x3|item:60x2, queued , used ");
    EXPECT_TRUE(Ammo.PreviousAmmoManufacture.Items.empty());

    Ammo.AddManufactureAmmo(Shell, 3);
    Clock.Now = Start.AddSeconds(2000);
    Ammo.AddManufactureAmmo(Round, 1);
    EXPECT_EQ(State(), "built item:50x3|item:60x5, queued item:50x1, used , from 2000 to 2030");
    Ammo.ForceBuiltAmmo();
    Ammo.ConsumeAmmo(Round, 1);
    EXPECT_EQ(State(), "built item:50x3|item:60x5, queued , used item:50x1");
    EXPECT_EQ(Ammo.CapacityUsed(), 11);
    EXPECT_EQ(Ammo.TotalCostForUsedAmmo().ToParseString(false), "gas:10");
    Ammo.AmmoManufacture.AddItemReward(Sword, 1);
    EXPECT_THROW(At(1000), Core::InvalidOperationError);
    Ammo.ResetAmmo();
    EXPECT_EQ(State(), "built , queued , used ");
}

TEST_F(Ammunition, ARushBuildsTheWholeQueue) {
    Ammo.AddManufactureAmmo(Round, 2);
    Ammo.AddManufactureAmmo(Shell, 3000);  // more than two days
    Ammo.ForceBuiltAmmo();
    EXPECT_EQ(State(), "built item:50x2|item:60x3000, queued , used ");
}

TEST_F(Ammunition, IsDeletedFromTheQueueFirst) {
    Ammo.AddAmmo(Round, 3);
    Ammo.AddManufactureAmmo(Round, 2);
    Ammo.DeleteAmmo(*ItemDesign::FindById(Round), 1);
    EXPECT_EQ(State(), "built item:50x3, queued item:50x1, used , from 0 to 30");
    Ammo.DeleteAmmo(*ItemDesign::FindById(Round), 2);
    EXPECT_EQ(State(), "built item:50x2, queued , used ");
}

TEST_F(Ammunition, KeepsToWhatTheRoomAllows) {
    const struct {
        int Room;
        std::vector<ParseEntity> Built, Queued, Used;
        const char* State;
    } cases[] = {
        // Research made the old rounds better ones, and another family does not belong here.
        {1, {{Round, 1}, {Shell, 4}}, {{Round, 1}}, {}, "built item:51x1, queued item:51x1, used , from 0 to 30"},
        // What is too much goes, spent units first.
        {1, {{BetterRound, 7}}, {}, {{BetterRound, 1}}, "built item:51x5, queued , used "},
        // Ammunition without a price is ordered by itself.
        {2, {{Bolt, 1}}, {}, {}, "built item:70x1, queued item:70x2, used , from 0 to 2"},
        {3, {{Shell, 30}}, {}, {}, "built item:60x30, queued , used "},
        {4, {{Shell, 30}}, {}, {}, "built item:60x30, queued , used "},
    };
    for (const auto& [room, built, queued, used, state] : cases) {
        Ammo = {};
        Ammo.Ammo.Items = built;
        Ammo.AmmoManufacture.Items = queued;
        Ammo.AmmoUsed.Items = used;
        for (int i = 0; i < 2; ++i) Ammo.UpdateBuiltAmmo(*RoomDesign::FindById(room), Clock.Now);
        EXPECT_EQ(State(), state);
    }
}

class Rearming : public Ammunition {
protected:
    Rearming() {
        Ship = MakeShip();
        for (int id : {Gas, Mineral, Korrin}) AddItem(*Ship, id, id, 0);
    }
    AmmoLayout& AmmoOf(Room& room) { return *room.RoomLayout->AmmoLayout; }
    std::shared_ptr<Item> Stack(int index, int quantity) {
        (*Ship->Items)[index]->Quantity = quantity;
        return (*Ship->Items)[index];
    }
    std::shared_ptr<SharedModel::Ship> Ship;
};

TEST_F(Rearming, ChargesWhatFitsInGasMineralsAndKorrin) {
    const struct {
        int Built, Gas, Korrin;
        const char* Error;
        int GasLeft, KorrinLeft, Queued;
    } cases[] = {
        {0, 100, 0, "", 70, 0, 3},
        {0, 20, 50, "", 0, 49, 3},  // 10 gas are worth 1 korrin
        {0, 20, 0, "Insufficient korrin", 20, 0, 0},
        {0, 20, -1, "Insufficient resource", 20, -1, 0},
        {4, 100, 0, "", 90, 0, 1},  // there is room for one only
        {5, 100, 0, "", 100, 0, 0},
    };
    for (const auto& [built, gas, korrin, error, gasLeft, korrinLeft, queued] : cases) {
        Room& room = PlaceRoom(*Ship, 5, 3, 0, 0);
        AmmoLayout& ammo = AmmoOf(room);
        ammo.AddAmmo(Round, built);
        ammo.AddUsedAmmo(Round, 3);
        const RearmAmmoByRoomResult result = Ship->ActiveLayout()->RearmAmmoByRoom(
            5, Stack(0, gas), Stack(1, 0), *Ship, korrin < 0 ? nullptr : Stack(2, korrin));
        EXPECT_EQ(result.ErrorMessage.Value(), error);
        EXPECT_EQ((*Ship->Items)[0]->Quantity, gasLeft);
        if (korrin >= 0) EXPECT_EQ((*Ship->Items)[2]->Quantity, korrinLeft);
        EXPECT_EQ(ammo.AmmoManufacture.ItemCount(Round), queued);
        EXPECT_EQ(ammo.AmmoUsed.ItemCount(Round), result.IsSuccess() ? 0 : 3);
        Ship->Rooms->clear();
    }
    EXPECT_EQ(Ship->ActiveLayout()->RearmAmmoByRoom(6, Stack(0, 0), Stack(1, 0), *Ship, nullptr).ErrorMessage,
              "Room not found");
    EXPECT_EQ(Ship->ActiveLayout()->RearmAmmoByRoom(5, Stack(0, 0), Stack(1, 0), *Ship, Stack(2, 99)).ErrorMessage,
              "Invalid room");
    EXPECT_EQ((*Ship->Items)[2]->Quantity, 99);
    ParseObject strange;
    strange.AddItemReward(Sword, 1);
    EXPECT_THROW(Ship->ActiveLayout()->IsKorrinConversionSufficient(strange, {}, {}, {}, *Ship), Core::ArgumentError);
}

TEST_F(Rearming, FillsTheWholeLayoutUntilTheMoneyEnds) {
    EXPECT_EQ(Ship->ActiveLayout()->RearmAllAmmo(Stack(0, 0), Stack(1, 0), nullptr, *Ship).ErrorMessage,
              "Nothing to rearm");
    Room &first = PlaceRoom(*Ship, 1, 1, 0, 0), &second = PlaceRoom(*Ship, 2, 1, 0, 1);
    PlaceRoom(*Ship, 3, 3, 0, 2);
    AmmoOf(first).AddAmmo(BetterRound, 3);
    AmmoOf(first).AddUsedAmmo(Round, 2);  // before the room was upgraded
    // Two units are missing in the first room, five in the second.
    const RearmAllAmmoResult failed = Ship->ActiveLayout()->RearmAllAmmo(Stack(0, 60), Stack(1, 50), nullptr, *Ship);
    EXPECT_EQ(failed.ErrorMessage, "Insufficient resource");
    EXPECT_EQ(AmmoOf(first).AmmoManufacture.ItemCount(BetterRound), 2);
    EXPECT_EQ((*Ship->Items)[0]->Quantity, 40);
    EXPECT_EQ(AmmoOf(second).AmmoUsed.ItemCount(BetterRound), 0);

    const RearmAllAmmoResult result = Ship->ActiveLayout()->RearmAllAmmo(Stack(0, 60), Stack(1, 50), nullptr, *Ship);
    EXPECT_TRUE(result.IsSuccess());
    EXPECT_EQ(result.RoomLayouts.size(), 1u);
    EXPECT_EQ((*Ship->Items)[0]->Quantity, 10);
    EXPECT_EQ((*Ship->Items)[1]->Quantity, 45);
    EXPECT_EQ(AmmoOf(second).AmmoManufacture.ItemCount(BetterRound), 5);
}

}  // namespace SharedModel
