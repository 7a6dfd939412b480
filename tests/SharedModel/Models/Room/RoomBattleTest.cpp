/*
 * Exercises a room in battle: its record, its visible damage, when it may fire, the bonuses from
 * neighbours and modules, its place in the world, and what it salvages, with a short check of a
 * craft's flight. Tests install the designs they need, build a ship with PlaceRoom, and call
 * MakeSide where a room has to know its player. Several tests make the same call before and after
 * MakeSide to show what a room can answer without a player. Tables of cases reuse one room, so a
 * row has to set whatever an earlier row changed.
 */
#include <gtest/gtest.h>

#include "Core/Format.h"
#include "SharedModel/GameLogic/GameState.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Ship/TestShip.h"

namespace SharedModel {

// Puts a ship on a side and points its rooms back at that side. The rooms get a bare pointer, so
// the caller has to hold the result for as long as the rooms are asked anything. The loop comes
// before the move, because ship is empty afterwards.
static std::shared_ptr<GamePlayer> MakeSide(std::shared_ptr<Ship> ship) {
    auto side = std::make_shared<GamePlayer>();
    side->BattleShipDetail = std::make_shared<BattleShipDetail>();
    for (const std::shared_ptr<Room>& room : *ship->Rooms) room->GamePlayer = side.get();
    side->BattleShipDetail->Ship = std::move(ship);
    return side;
}

TEST(RoomRecord, TravelsAndCopiesAsTheServerWritesIt) {
    Room room;
    EXPECT_EQ(
        room.ToJson(),
        R"({"PowerGenerated":0.0,"Id":0,"RoomDesignId":0,"ShipId":0,"RoomStatus":0,"RandomSeed":0,"Manufactured":0,)"
        R"("CapacityUsed":0,"SalvageString":"","ManufactureString":"","TargetManufactureString":"",)"
        R"("PreviousAILayoutsJson":[]})");
    Room other;
    other.Id = 5;
    other.PowerGenerated = 3;
    int events = 0;
    // The listener is added after the fields are set, and the count of one covers both copies
    // below: a null source leaves the room alone and announces nothing.
    room.ModelChanged.Add([&] { ++events; });
    room.CopyFrom(&other);
    EXPECT_EQ(room.Id, 5);
    // PowerGenerated is written to the JSON but is not taken over by a copy.
    EXPECT_EQ(room.PowerGenerated, 0);
    room.CopyFrom(static_cast<const Room*>(nullptr));
    EXPECT_EQ(events, 1);
}

TEST(RoomInBattle, ShowsItsDamage) {
    Room room;
    room.OriginalRoomHp = 10;
    const struct {
        int Power;
        RoomState State;
    } cases[] = {
        {1000, RoomState::Idle}, {950, RoomState::Damaged}, {100, RoomState::Damaged}, {99, RoomState::Destroyed}};
    // Power counts in hundredths of a hit point, so 10 points are whole at 1000. At 100 one full
    // point is left and the room is merely damaged; at 99 it counts as destroyed.
    for (const auto& [power, state] : cases) {
        room.BattleSystemPower = power;
        EXPECT_EQ(room.PVPRealTimeState(), state) << power;
    }
}

TEST(RoomInBattle, HoldsItsFireNearACloak) {
    InstallDesigns<RoomDesign>(R"({"1":{"Id":1}})");
    InstallDesigns<MissileDesign>(R"({"4":{"Id":4,"Volley":3}})");
    const std::shared_ptr<Ship> ship = MakeShip(), enemy = MakeShip();
    enemy->Id = 80;
    Room& room = PlaceRoom(*ship, 1, 1, 0, 0);
    room.ShipId = 70;
    room.TargetRoom = &PlaceRoom(*enemy, 2, 1, 0, 0);
    GameState state;
    state.PlayersInGroup = {{MakeSide(ship)}, {MakeSide(enemy)}};
    const struct {
        int OwnCloak, EnemyCloak, VolleyLeft, Protected;
        bool CanShoot, CanShootSpecially;
    } cases[] = {
        {0, 0, 0, 0, true, true},  {0, 0, 0, 1, false, false}, {0, 9, 0, 0, false, false}, {9, 0, 0, 0, false, true},
        {0, 9, 2, 0, true, false}, {0, 9, 3, 0, false, false}, {0, 9, 2, 1, false, false},
    };
    // An ordinary shot is held back by a cloak on either ship, a special one by the enemy's cloak
    // alone. A volley of three with 2 left has begun, so ordinary fire goes on through the cloak
    // and the target is fixed; with 3 left it has not begun and the cloak still stops it. A
    // protected frame forbids both kinds of shot, even in the middle of a volley.
    for (const auto& [ownCloak, enemyCloak, volleyLeft, isProtected, canShoot, canShootSpecially] : cases) {
        ship->AvailableCloak = ownCloak;
        enemy->AvailableCloak = enemyCloak;
        room.MissileDesignId = 4;
        room.VolleyLeft = volleyLeft;
        room.ProtectRoomFrame = isProtected;
        EXPECT_EQ(room.CanShoot(state, false), canShoot) << ownCloak << enemyCloak << volleyLeft;
        EXPECT_EQ(room.CanShoot(state, true), canShootSpecially) << ownCloak << enemyCloak << volleyLeft;
        EXPECT_EQ(room.CanChangeTarget(), volleyLeft != 2);
    }
    // The last row left an enemy cloak of 9 and a protected frame. Both are cleared, so that the
    // absent missile design is what is tested: a room without one may still shoot.
    room.MissileDesignId.reset();
    ship->AvailableCloak = 0, room.ProtectRoomFrame = 0;
    enemy->AvailableCloak = 0;
    EXPECT_TRUE(room.CanShoot(state, false));
}

TEST(RoomInBattle, GrowsStrongerByItsNeighbours) {
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"Rows":4,"Columns":4,"Mask":"1111111111111111"}})");
    InstallDesigns<RoomDesign>(R"({"1":{"Id":1,"Rows":1,"Columns":2,"DefaultDefenceBonus":20,"Tags":"gun"},
                                   "2":{"Id":2,"Rows":1,"Columns":2,"Tags":"engine"}})");
    InstallDesigns<RoomComboDesign>(
        R"({"1":{"Id":1,"RoomTag1":"gun","RoomTag2":"engine","DirectionType":5,"ActivationType":1,"BonusType":3,"BonusValue":15}})");
    const std::shared_ptr<Ship> ship = MakeShip();
    ship->ActiveLayout()->ShipDesignId = 1;
    Room& room = PlaceRoom(*ship, 1, 1, 0, 0);
    // Row 1, column 0 lies directly beside the gun's row 0, and both rooms are two columns wide,
    // so the combo finds its neighbour.
    PlaceRoom(*ship, 2, 2, 1, 0);
    // The room has no player yet. Its defence comes from its own design, 20 / 100 = 0.2, and stays
    // the same once the side exists.
    EXPECT_EQ(room.GetRoomComboBonusModifier(BonusType::DEFENSE), 0.2);
    const std::shared_ptr<GamePlayer> side = MakeSide(ship);
    EXPECT_EQ(room.GetRoomComboBonusModifier(BonusType::DEFENSE), 0.2);
    // Damage comes back as a factor, 1 + 15 / 100, whereas defence above is a bare share.
    EXPECT_EQ(room.GetRoomComboBonusModifier(BonusType::DAMAGE), 1.15);
}

TEST(RoomInBattle, AddsUpItsModules) {
    InstallDesigns<ItemDesign>(R"({
        "1":{"Id":1,"ItemType":11,"ModuleType":1,"EnhancementType":2,"EnhancementPoint":3},
        "2":{"Id":2,"ItemType":11,"ModuleType":1,"EnhancementType":2,"EnhancementPoint":4},
        "3":{"Id":3,"ItemType":11,"ModuleType":1,"EnhancementType":1,"EnhancementPoint":5},
        "4":{"Id":4,"ItemType":11,"ModuleType":5,"EnhancementPoint":6},
        "5":{"Id":5,"ItemType":11,"ModuleType":4,"EnhancementPoint":7},
        "6":{"Id":6,"ItemType":11,"ModuleType":2,"EnhancementPoint":8}})");
    Room room;
    // The room keeps pointers into this vector, so it gets its full size at once and must not grow
    // later.
    std::vector<Item> items(7);
    for (int i = 0; i < 7; ++i) {
        // Items 0 and 1 both take design 1, and the others take the design of their own index.
        // Item 0 is then marked for removal and must not count.
        items[i].ItemDesignId = std::max(i, 1);
        room.Items.push_back(&items[i]);
    }
    items[0].ModuleShouldBeRemoved = true;
    const struct {
        ModuleType Type;
        int Value, UnderEmp;
    } cases[] = {{ModuleType::Trap, 700, 0},
                 {ModuleType::WaterSprinkler, 6, 0},
                 {ModuleType::Sandbag, 7, 7},
                 {ModuleType::Armor, 0, 0},
                 {ModuleType::Turret, 0, 0}};
    // The traps add 3 + 4 = 7 and come back in hundredths as 700; the removed item would make it
    // 1000, and design 3 is left out for its other EnhancementType. Sprinkler and sandbag give
    // plain points and count although their designs name no EnhancementType. Under EMP the sandbag
    // alone keeps its value.
    for (const auto& [type, value, underEmp] : cases) {
        room.EMP = 0;
        EXPECT_EQ(room.GetTotalItemsValue(type, StatsEnhancementType::Damage), value);
        room.EMP = 0.5;
        EXPECT_EQ(room.GetTotalItemsValue(type, StatsEnhancementType::Damage), underEmp);
    }
    Character enemy;
    // No enemy is in the room, and EMP is still 0.5 from the loop.
    EXPECT_FALSE(room.ShouldAssignTriggeredFrame());
    room.EnemyCurrentCharacters.Set(1, &enemy);
    EXPECT_FALSE(room.ShouldAssignTriggeredFrame());  // still under EMP
    room.EMP = 0;
    EXPECT_TRUE(room.ShouldAssignTriggeredFrame());
}

TEST(RoomInBattle, StandsWhereItsShipStands) {
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"Rows":6,"Columns":10}})");
    InstallDesigns<RoomDesign>(R"({"1":{"Id":1,"Rows":2,"Columns":3}})");
    const std::shared_ptr<Ship> ship = MakeShip();
    ship->TopLeftPoint = Point(100, 1000);
    Room& room = PlaceRoom(*ship, 1, 1, 1, 2);
    // Without a player the room cannot find its ship's place: the point is empty and the centre
    // falls back to 0.
    EXPECT_FALSE(room.TopLeftPoint());
    EXPECT_EQ(room.CenterX(), 0);
    const std::shared_ptr<GamePlayer> side = MakeSide(ship);
    // A cell is 25 wide and high, and y grows upwards. Column 2 gives 100 + 50 = 150, and row 1
    // gives 1000 - 25 = 975. Relative to the ship, y is measured from the bottom of its 6 rows:
    // 150 - 25 = 125. The centre lies half of 3 columns to the right and half of 2 rows down, at
    // 187.5 and 950.
    EXPECT_EQ(room.TopLeftPoint()->ToString(), "(150,975)");
    EXPECT_EQ(room.TopLeftPointShipRelative()->ToString(), "(50,125)");
    EXPECT_EQ(room.CenterPoint()->ToString(), "(187.5,950)");

    Character left, right;
    left.X = 2;
    // The room is 75 wide, so 73 is as near to the right edge as 2 is to the left. One character
    // is yours and one is the enemy's, since the edges look at both lists.
    right.X = 73;
    room.YourCurrentCharacters.Set(1, &right);
    room.EnemyCurrentCharacters.Set(2, &left);
    EXPECT_EQ(room.CharactersOnLeftEdge(), CharacterList{&left});
    EXPECT_EQ(room.CharactersOnRightEdge(), CharacterList{&right});

    // A character's own X counts from the left side of its room: 150 + 73 = 223. Its y is the
    // room's floor, two rows below the top, raised by half a cell.
    right.CurrentGridRoom = &room;
    EXPECT_EQ(right.XCoordinate(), 223);
    EXPECT_EQ(right.YCoordinate(), 975 - 50 + 12.5);
    EXPECT_EQ(right.XCoordinateShipRelative(), 123);
    EXPECT_EQ(right.YCoordinateShipRelative(), 125 - 50 + 12.5);
    room.SetLocked(false);
    EXPECT_FALSE(room.Locked());
    // A room with Id 0 stays locked even when told to unlock.
    room.Id = 0;
    room.SetLocked(false);
    EXPECT_TRUE(room.Locked());
}

TEST(RoomSalvage, TakesWhatFits) {
    InstallDesigns<RoomDesign>(R"({"1":{"Id":1,"Capacity":20}})");
    InstallDesigns<ItemDesign>(R"({"7":{"Id":7,"ItemSpace":3},"8":{"Id":8},"9":{"Id":9,"ItemSpace":1}})");
    const struct {
        const char* Before;
        int Percentage;
        const char* After;
    } cases[] = {
        {"", 50, "item:7x3|item:9x1"},         {"", 0, ""},
        {"item:9x4", 50, "item:9x4|item:7x2"}, {"item:9x4|item:7x1", 50, "item:9x4|item:7x2"},
        {"", 100, "item:7x4|item:9x8"},
    };
    // The percentage limits the space to fill, not the count of items. Half of 20 is 10: three of
    // item 7 take 9, and one of item 9 takes the last 1. Item 8 has no ItemSpace and is passed
    // over. What the string holds already uses up space: 9x4 and 7x1 take 4 + 3 = 7, which leaves
    // 3 for one more of item 7, added to its existing entry.
    for (const auto& [before, percentage, after] : cases) {
        Room room;
        room.RoomDesignId = 1;
        room.SalvageString = before;
        room.SalvageItems = {{7, 4}, {8, 5}, {9, 10}};
        room.UpdateSalvageString(percentage);
        EXPECT_EQ(room.SalvageString, after);
    }
}

TEST(RoomSalvage, TurnsTheDeadIntoGas) {
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1}})");
    const struct {
        int Capacity;
        const char *Before, *After;
    } cases[] = {{100, "", "gas:7"}, {5, "", "gas:5"}, {100, "gas:10", "gas:17"}, {0, "", ""}};
    for (const auto& [capacity, before, after] : cases) {
        InstallDesigns<RoomDesign>(
            Core::FormatText(R"({{"1":{{"Id":1,"RoomType":31,"ManufactureRate":1.5,"Capacity":{0}}}}})", capacity));
        const std::shared_ptr<Ship> ship = MakeShip();
        Room& room = PlaceRoom(*ship, 1, 1, 0, 0);
        const std::shared_ptr<GamePlayer> side = MakeSide(ship);
        // Five dead at a rate of 1.5 make 7.5, cut down to 7 and then limited by the capacity. Gas
        // already in the string is added to, 10 + 7 = 17, and a yield of nothing leaves the string
        // empty rather than "gas:0".
        for (int i = 0; i < 5; ++i) ship->DeadCharacters.push_back(std::make_shared<Character>());
        room.SalvageString = before;
        room.UpdateGasSalvageString();
        EXPECT_EQ(room.SalvageString, after);
    }
}

TEST(Craft, FliesTowardsItsTarget) {
    Craft craft;
    craft.TargetPositionPhase1 = Point(3, 4);
    craft.FlightSpeed = 10;
    // The direction (3,4) has length 5, so a speed of 10 doubles it to (6,8), past the target. The
    // second call starts from the same place, because the position is calculated without moving
    // the craft.
    EXPECT_DOUBLE_EQ(craft.CalculatePosition().X, 6);
    EXPECT_DOUBLE_EQ(craft.CalculatePosition().Y, 8);
}

}  // namespace SharedModel
