/*
 * Checks how a missile turns a design's damage into hundredths, takes its number within a battle,
 * and is weakened by the defence of the room it hits. The fixture supplies a ship design and a
 * battle, and Fire builds a fresh missile from the shared State, so numbering carries on from shot
 * to shot within one test. The defence test fills the raw fields by hand instead and aims at a
 * newly built ship in each row.
 */
#include "SharedModel/Models/Room/Missile.h"

#include <gtest/gtest.h>

#include "Core/Format.h"
#include "SharedModel/GameLogic/BattleShipRoomComboHelper.h"
#include "SharedModel/GameLogic/GameState.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Ship/TestShip.h"

namespace SharedModel {

class MissileOfABattle : public testing::Test {
protected:
    MissileOfABattle() {
        InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"Rows":4,"Columns":4,"Hp":1000}})");
        State.Battle = std::make_shared<Battle>();
    }
    Missile Fire(const MissileDesign& design, double modifier = 1) {
        Missile missile;
        // The missile is new at each call, so the count behind its Id has to live on in State.
        missile.PropertyFromDesign(design, State, modifier);
        return missile;
    }
    GameState State;
};

TEST_F(MissileOfABattle, TakesItsValuesInHundredths) {
    MissileDesign design;
    design.PhysicalDamage = 1.5;
    design.ShieldDamage = 0.125;
    design.FireDamage = 0.1234;
    EXPECT_EQ(Fire(design).RawPhysicalDamage, 150);
    EXPECT_EQ(Fire(design, 1.2).RawPhysicalDamage, 180);
    // 12.5 rounds up to 13, while the 12.4 further down rounds to 12.
    EXPECT_EQ(Fire(design).ShieldDamage, 13);
    EXPECT_DOUBLE_EQ(Fire(design).FireDamage, 12.34);  // not rounded
    design.ShieldDamage = 0.124;
    EXPECT_EQ(Fire(design).ShieldDamage, 12);
}

TEST_F(MissileOfABattle, CountsLongDistanceMissilesApart) {
    MissileDesign rocket, station;
    rocket.MissileType = MissileType::Rocket;
    station.MissileType = MissileType::LongDistanceMissile;
    EXPECT_EQ(Fire(rocket).Id, 1);
    EXPECT_EQ(Fire(station).Id, 1);
    EXPECT_EQ(Fire(station).Id, 2);
    EXPECT_EQ(Fire(rocket).Id, 2);
}

TEST_F(MissileOfABattle, HurtsByTheDefenceOfTheRoom) {
    const struct {
        int Defence, PhysicalDamage, HullDamage;
        bool IsVulnerable;
        int Physical, Hull;
    } cases[] = {
        {0, 150, 0, false, 150, 10000},
        {20, 150, 0, false, 125, 6944},   // the share of the hull is divided twice
        {25, 150, 10, false, 120, 6408},  // and the rest once
        {25, 150, 10, true, 150, 8010},
    };
    // At a defence of 25 the raw 150 becomes 150 / 1.25 = 120. Ten percent of 1000 Hp is 10000
    // hundredths, which becomes 10000 / 1.25 / 1.25 = 6400, and the raw hull damage adds 10 / 1.25
    // = 8. A vulnerable ship drops one division: 150 stays whole, and the hull takes 10000 / 1.25
    // + 10 = 8010.
    for (const auto& [defence, physicalDamage, hullDamage, isVulnerable, physical, hull] : cases) {
        InstallDesigns<RoomDesign>(
            Core::FormatText(R"({{"1":{{"Id":1,"Rows":1,"Columns":1,"DefaultDefenceBonus":{0}}}}})", defence));
        const std::shared_ptr<Ship> ship = MakeShip();
        Room& room = PlaceRoom(*ship, 1, 1, 0, 0);
        GamePlayer side;
        side.BattleShipDetail = std::make_shared<BattleShipDetail>();
        side.BattleShipDetail->Ship = ship;
        side.RoomComboHelper = std::make_shared<BattleShipRoomComboHelper>(*ship);
        room.GamePlayer = &side;
        ship->IsVulnerable = isVulnerable;

        Missile missile;
        missile.TargetRoom = &room;
        missile.RawPhysicalDamage = physicalDamage;
        missile.RawHullDamage = hullDamage;
        missile.HullPercentageDamage = 10;
        EXPECT_EQ(missile.CalculatePhysicalDamage(), physical);
        EXPECT_EQ(missile.CalculateHullDamage(), hull);
        missile.RawPhysicalDamage = 0;
        missile.BiologicalDamage = 0.5;
        // The raw damage is zero by now, so the total rests on what CalculatePhysicalDamage kept,
        // and that call has to come first. Hull damage is not in the sum.
        EXPECT_EQ(missile.TotalDamage(), physical + 0.5);
    }
}

}  // namespace SharedModel
