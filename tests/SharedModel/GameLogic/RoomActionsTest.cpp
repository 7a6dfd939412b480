#include "SharedModel/GameLogic/Actions/BattleEndActions.h"
#include "SharedModel/GameLogic/Actions/CraftActions.h"
#include "SharedModel/GameLogic/Actions/HullActions.h"
#include "SharedModel/GameLogic/Actions/MissileFlightActions.h"
#include "SharedModel/GameLogic/Actions/MissileHitActions.h"
#include "SharedModel/GameLogic/Actions/PowerActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/Actions/SpecialRoomActions.h"
#include "SharedModel/GameLogic/Actions/WeaponActions.h"
#include "SharedModel/GameLogic/TwoShips.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Missile.h"

namespace SharedModel {
namespace {

// The attacker's room 10 aims at room 20 of the defender. Room 11 is what a test needs besides.
class RoomActions : public TwoShips {
protected:
    static constexpr int Reactor = 2, Shield = 3, Stealth = 4, Radar = 5, Carrier = 6;

    RoomActions() {
        InstallDesigns<RoomDesign>(R"({
            "1":{"Id":1,"RoomType":"Weapon","Rows":1,"Columns":6,"MaxSystemPower":8,"ReloadTime":300,"CooldownTime":7,
                 "MissileDesignId":1},
            "2":{"Id":2,"RoomType":"Reactor","Rows":1,"Columns":2,"MaxPowerGenerated":6},
            "3":{"Id":3,"RoomType":"Shield","Rows":1,"Columns":2,"MaxSystemPower":2,"Capacity":4,"CooldownTime":7,
                 "ManufactureCapacity":100},
            "4":{"Id":4,"RoomType":"Stealth","Rows":1,"Columns":2,"MaxSystemPower":2,"Capacity":200},
            "5":{"Id":5,"RoomType":"Radar","Rows":1,"Columns":2,"MaxSystemPower":2,"Capacity":50},
            "6":{"Id":6,"RoomType":"Carrier","Rows":1,"Columns":2,"MaxSystemPower":2}})");
        InstallDesigns<MissileDesign>(
            R"({"1":{"Id":1,"MissileType":"Laser","FlightType":"Linear","Volley":3,"VolleyDelay":10,"Speed":20}})");
        InstallDesigns<CraftDesign>(
            R"({"1":{"Id":1,"FlightSpeed":40,"Reload":10,"MissileDesignId":1,"Volley":2,"Hp":1}})");
    }

    void Begin(int design = Reactor) {
        Build(1, 11, design, 1, 0);
        TwoShips::Begin();
        State().FrameNumber = 100;
        RoomAt(10).TargetRoom = RoomAt(11).TargetRoom = &RoomAt(20);
        for (const int armed : {10, 11}) {
            RoomAt(armed).InBattleAmmo = 1;
            RoomAt(armed).RoomLayout->AmmoLayout->Ammo = ParseObject({1, 5});
        }
    }
    Ship& ShipOf(int roomId) { return *RoomAt(roomId).GamePlayer->Ship(); }
    // One on its way that arrives at once.
    Missile& Shoot(MissileType type) {
        Missile& missile = State().NewMissile();
        missile.MissileDesign = &rocket;
        missile.MissileType = type;
        missile.AttackingRoom = &RoomAt(10);
        missile.TargetRoom = &RoomAt(20);
        missile.RawPhysicalDamage = 200;
        missile.ShieldDamage = 100;
        State().Missiles.push_back(&missile);
        return missile;
    }

    MissileDesign rocket = [] {
        MissileDesign design;
        design.Accuracy = 100;
        return design;
    }();
};

TEST_F(RoomActions, AVolleyTakesOneRoundAndEndsUnderACloak) {
    Begin();
    Room& room = RoomAt(10);
    room.Progress = 0.999996;
    std::vector<int> shots;
    for (int& frame = State().FrameNumber; frame < 140; ++frame) {
        const size_t before = State().Missiles.size();
        Run<RoomShootEnemyRoomAction>(room);
        if (State().Missiles.size() > before) shots.push_back(frame);
        ShipOf(20).AvailableCloak = 1;
    }
    EXPECT_EQ(shots, (std::vector{100, 110, 120}));
    EXPECT_EQ(RoomAt(10).InBattleAmmoCount(), 4);
    EXPECT_EQ(room.Progress, 0);
    EXPECT_EQ(room.CooldownTime, 7);

    room.Progress = 1;  // but none begins
    Run<RoomShootEnemyRoomAction>(room);
    EXPECT_EQ(State().Missiles.size(), 3u);
    EXPECT_EQ(RoomAt(10).InBattleAmmoCount(), 4);
}

TEST_F(RoomActions, ShotsLeaveFromTheEdgeOfTheRoom) {
    Begin();
    State().Log.IsEnable = true;
    Room &room = RoomAt(10), &target = RoomAt(20);
    struct {
        double targetX, targetY, x, y;
    } const cases[] = {
        {100, 100, 68.943, 11.490},
        {100, -100, 68.943, -11.490},
        {-100, 100, -68.943, 11.490},
        {0, 100, 0, -16.25},  // straight up: from the lower edge, as ever
    };
    for (const auto& [targetX, targetY, x, y] : cases) {
        Point& ship = *ShipOf(20).TopLeftPoint;
        ship.X += room.CenterX() + targetX - target.CenterX();
        ship.Y += room.CenterY() + targetY - target.CenterY();
        room.VolleyLeft = 2;
        Run<AddMissileToListAction>(room, &target);
        const Point& start = State().Missiles.back()->StartLocation;
        EXPECT_NEAR(start.X - room.CenterX(), x, 0.001);
        EXPECT_NEAR(start.Y - room.CenterY(), y, 0.001);
    }
    EXPECT_TRUE(State().Log.History().empty());  // shots would drown all else
}

TEST_F(RoomActions, ShieldsStopLasersAndCloaksEverything) {
    Begin();
    Ship& ship = ShipOf(20);
    struct {
        MissileType type;
        int cloak;
        double shield;
        int roomHp;
    } const cases[] = {
        {MissileType::Laser, 0, 50, 800},
        {MissileType::Rocket, 0, 150, 600},
        {MissileType::Laser, 1, 150, 800},
        {MissileType::Rocket, 1, 150, 800},
    };
    for (const auto& [type, cloak, shield, roomHp] : cases) {
        ship.Shield = 150;
        ship.AvailableCloak = cloak;
        RoomAt(20).BattleSystemPower = 800;
        // A shield is in the way even of a shot that is not due.
        Shoot(type).FireFrame = type == MissileType::Laser ? 999 : 0;
        Run<RunMissile2Action>();
        EXPECT_EQ(ship.Shield, shield);
        EXPECT_EQ(RoomAt(20).BattleSystemPower, roomHp);
        EXPECT_TRUE(State().Missiles.empty());
    }
}

TEST_F(RoomActions, RocketsMissByOneDraw) {
    Begin();
    Room& target = RoomAt(20);
    const int& evaded = ShipOf(20).InBattleEventRecord->RoomEvadeMissileCount;
    const auto drawsOf = [&](MissileType type) {
        const XorshiftRandom before = State().GameRand;
        Run<MissileCalculateRoomDamageAction>(Shoot(type), &target, ShipOf(20));
        return DrawsSince(before);
    };
    for (int tooFar : {0, 1}) {
        XorshiftRandom next = State().GameRand;
        rocket.Accuracy = next.Next(100) - tooFar;
        EXPECT_EQ(drawsOf(MissileType::Rocket), 1);
        EXPECT_EQ(evaded, tooFar);
    }
    EXPECT_EQ(target.BattleSystemPower, 600);
    target.ProtectRoomFrame = 1;
    rocket.Accuracy = 100;
    EXPECT_EQ(drawsOf(MissileType::Rocket), 1);
    EXPECT_EQ(drawsOf(MissileType::Laser), 0);
    EXPECT_EQ(evaded, 3);
}

TEST_F(RoomActions, HitsCutPowerAndGoThroughToTheHull) {
    Begin();
    Room& room = RoomAt(20);
    const double hull = ShipOf(20).Hp;
    room.AssignedPower = 7;
    Run<MissileCalculateDamageForSingleRoomAction>(Shoot(MissileType::Rocket), room);
    EXPECT_EQ(room.AssignedPower, 6);

    Missile& breach = Shoot(MissileType::Rocket);
    breach.BreachChance = 100;
    Run<MissileCalculateDamageForSingleRoomAction>(breach, room);
    EXPECT_EQ(room.BattleSystemPower, 0);
    EXPECT_EQ(room.AssignedPower, 0);
    EXPECT_FALSE(room.RoomFunctional);
    EXPECT_EQ(ShipOf(20).Hp, hull);  // the shot itself was not stronger than the room

    room.BattleSystemPower = 50;
    Run<MissileCalculateDamageForSingleRoomAction>(Shoot(MissileType::Laser), room);
    EXPECT_EQ(ShipOf(20).Hp, hull - 150);
}

TEST_F(RoomActions, CraftsCircleTheirShipAndDieOnce) {
    Begin(Carrier);
    Room& carrier = RoomAt(11);
    carrier.CraftDesignId = 1;
    for (int launch = 0; launch < 2; ++launch) {  // there is room for one launch only
        carrier.Progress = 1;
        Run<RoomShootEnemyRoomWithCarrierAction>(carrier);
    }
    ASSERT_EQ(State().Crafts.size(), 2u);
    Craft &craft = *State().Crafts[0], &second = *State().Crafts[1];
    EXPECT_EQ(second.FireFrame, 110);
    while (!craft.ReachTargetRoom && State().FrameNumber < 999) {
        Run<RunCraftsAction>();
        ++State().FrameNumber;
    }
    const Ship& ship = ShipOf(20);
    for (int time = 1; time <= 52; ++time) {
        State().FrameNumber = craft.ArrivedFrame + time;
        Run<RunCraftsAction>();
        if (time == 9) EXPECT_TRUE(State().Missiles.empty());
        if (time == 10) EXPECT_EQ(State().Missiles.size(), 3u);
        if (time % 26 != 0) continue;
        EXPECT_NEAR(craft.CurrentPosition.X, ship.CenterX(), 1e-6);
        EXPECT_NEAR(craft.CurrentPosition.Y, ship.CenterY() + (time == 52 ? 50 : -50), 1e-6);
    }
    for (int hit = 0; hit < 2; ++hit) Run<MissileCalculateCraftDamageAction>(Shoot(MissileType::Laser), craft);
    EXPECT_EQ(State().Crafts, std::vector{&second});
    EXPECT_EQ(carrier.BattleCrafts, std::vector{&second});

    State().Missiles.clear();
    RoomAt(20).TargetCraft = &second;
    Run<CreateMissileFromAntiCraftRoomAction>(RoomAt(20));
    EXPECT_EQ(State().Missiles.size(), 3u);
    for (int i = 0; i < 100; ++i, ++State().FrameNumber) Run<RunMissile2Action>();
    EXPECT_TRUE(State().Missiles.empty()) << "they have to fly there";
}

TEST_F(RoomActions, CraftsOfOneUnitComeBackAsOne) {
    InstallDesigns<ItemDesign>(R"({"1":{"Id":1,"ItemType":"Craft","CraftDesignId":1}})");
    Begin(Carrier);
    Room& carrier = RoomAt(11);
    carrier.CraftDesignId = 1;
    Run<CreateCraftAction>(carrier, &RoomAt(20));
    ASSERT_EQ(carrier.BattleCrafts.size(), 2u);
    EXPECT_EQ(carrier.InBattleAmmoCount(), 4);
    State().Battle->OutcomeType = OutcomeType::Draw;
    Run<GameEndAction>();
    EXPECT_EQ(carrier.InBattleAmmoCount(), 5);
}

TEST_F(RoomActions, ShieldRoomsFillUpToTheMost) {
    Begin(Shield);
    Room& room = RoomAt(11);
    ShipOf(11).Shield = 350;
    room.Progress = 1.2;
    Run<GenerateShieldProgressAction>(room);
    EXPECT_EQ(ShipOf(11).Shield, 400);
    EXPECT_EQ(room.Progress, 0);
    EXPECT_EQ(room.CooldownTime, 7);
    room.Progress = 1.2;
    Run<GenerateShieldProgressAction>(room);
    EXPECT_EQ(room.Progress, 1);  // waits

    Run<SetRoomBattleSystemPowerAction>(room, 0);
    EXPECT_EQ(ShipOf(11).Shield, 0);

    Room &a = RoomAt(10), &b = RoomAt(20);
    room.CurrentCapacity = 3, a.CurrentCapacity = b.CurrentCapacity = 5;
    Run<MissileCalculateRoomShieldDamageAction>(std::vector{&room, &a, &b}, 3.9);
    EXPECT_EQ((std::vector{room.CurrentCapacity, a.CurrentCapacity, b.CurrentCapacity}), (std::vector{3, 3, 4}));
}

TEST_F(RoomActions, RadarAloneWearsCloaksDown) {
    Build(2, 21, Radar, 1, 0);
    Begin(Stealth);
    Room &cloak = RoomAt(11), &radar = RoomAt(21);
    int& frames = ShipOf(11).AvailableCloak;
    for (const auto& [before, after] : {std::pair(250, 250), std::pair(100, 200)}) {
        frames = before;
        cloak.Progress = 1;
        Run<RunCloakRoomAction>(cloak);
        EXPECT_EQ(frames, after);
        EXPECT_EQ(cloak.Progress, 0);
    }
    for (const auto& [before, after] : {std::pair(120, 70), std::pair(30, 0), std::pair(0, 0)}) {
        frames = before;
        radar.Progress = 1;
        Run<RunRadarRoomAction>(radar, *cloak.GamePlayer);
        EXPECT_EQ(frames, after);
        EXPECT_EQ(radar.Progress, before > 0 ? 0 : 1);
    }
}

TEST_F(RoomActions, PowerByHandGoesAsFarAsItReaches) {
    Begin();
    Room& room = RoomAt(10);
    struct {
        int wanted, assigned;
        std::optional<int> kept;
    } const cases[] = {{20, 6, 6}, {5, 5, 5}, {-3, 0, 0}, {2, 2, {}}};
    for (const auto& [wanted, assigned, kept] : cases) {
        room.AssignedPower = 2;
        room.TargetPowerSetByUser.reset();
        room.GamePlayer->IsRoomPowerAIActive = true;
        Command command;
        command.Parameter = wanted;
        Run<SetPowerManualCommandForRoomAction>(room, *room.GamePlayer, command);
        EXPECT_EQ(room.AssignedPower, assigned) << wanted;
        EXPECT_EQ(room.TargetPowerSetByUser, kept) << wanted;
        EXPECT_FALSE(room.GamePlayer->IsRoomPowerAIActive);
    }

    // A shortage takes from whoever has most.
    Room& other = RoomAt(20);
    room.AssignedPower = other.AssignedPower = 3;
    Run<DeductAssignedPowerAction>(std::vector{&other, &room}, 2.1, 0);
    EXPECT_EQ(room.AssignedPower, 1);
    EXPECT_EQ(other.AssignedPower, 2);
}

TEST_F(RoomActions, AfterAnOrderForPowerABrokenRoomWaitsForItsOwn) {
    InstallDesigns<ActionType>(R"({"1":{"Id":1,"ActionTypeCategory":"SetPower","ActionTypeParameterValue":999,
                                        "ActionTypeParameterRelativity":"Absolute"}})");
    Build(1, 12, 1, 1, 4);
    Begin();
    Room &room = RoomAt(12), &reactor = RoomAt(11);
    room.RoomLayout->BattleAILayouts.reset();
    Run<RoomPowerAction>(room, AILayout{0, 1, 1});
    EXPECT_EQ(room.AssignedPower, 6);
    Run<SetRoomBattleSystemPowerAction>(room, 0);
    State().SetRoomDamageLeft(600);
    Run<RecalculateShipPowerAssignmentAction>(room);
    EXPECT_EQ(room.AssignedPower, 0);

    reactor.GamePlayer->AddCommand({.CommandType = BattleCommandType::SetPower, .Parameter = 1, .RoomId = 10});
    Run<SetRoomBattleSystemPowerAction>(room, 800);
    for (int frame = 0; frame < 9; ++frame, ++State().FrameNumber) Run<RunPlayerRoomActionsAction>(*room.GamePlayer);
    EXPECT_EQ(RoomAt(10).AssignedPower, 1);
    EXPECT_EQ(room.AssignedPower, 0);
    room.TargetPowerSetByUser = 5;
    for (int frame = 0; frame < 9; ++frame, ++State().FrameNumber) Run<RunPlayerRoomActionsAction>(*room.GamePlayer);
    EXPECT_EQ(room.AssignedPower, 5);
}

TEST_F(RoomActions, OrdersWaitForTheEndOfAShock) {
    Begin();
    Room& room = RoomAt(10);
    GamePlayer& player = *room.GamePlayer;
    room.RoomLayout->BattleAILayouts.reset();
    room.TargetRoom = nullptr;
    room.EMP = 50;
    for (const auto& [type, value] : {std::pair(BattleCommandType::SetPower, 3),
                                      {BattleCommandType::SetPower, 2},
                                      {BattleCommandType::SetDoorStates, static_cast<int>(DoorState::Closed)}})
        player.AddCommand({.CommandType = type, .Parameter = value, .RoomId = 10});
    player.AddCommand({.CommandType = BattleCommandType::SetTarget, .RoomId = 10, .TargetRoomId = 20});
    for (int frame = 0; frame < 3; ++frame) {
        ++State().FrameNumber;
        Run<RunPlayerRoomActionsAction>(player);
        EXPECT_EQ(room.AssignedPower, 0);
        EXPECT_EQ(room.DesignatedTargetRoom, &RoomAt(20));
    }
    room.EMP = 0;
    ++State().FrameNumber;
    Run<RunPlayerRoomActionsAction>(player);
    EXPECT_EQ(room.AssignedPower, 2);
    EXPECT_EQ(room.OriginalDoorState, DoorState::Closed);
}

TEST_F(RoomActions, RoomsChargeInFiveDigits) {
    Begin();
    Room& room = RoomAt(10);
    room.AssignedPower = 4;
    room.RoomLayout->BattleAILayouts.reset();
    struct {
        int rushTo, cooldown;
        double emp, progress;
    } const cases[] = {{0, 0, 0, 0.00167}, {101, 0, 0, 0.00333}, {100, 0, 0, 0.00167}, {0, 1, 0, 0}, {0, 0, 5, 0}};
    for (const auto& [rushTo, cooldown, emp, progress] : cases) {
        room.Progress = 0;
        room.RushAbilityToFrame = rushTo;
        room.CooldownTime = cooldown;
        room.EMP = emp;
        Run<RunPlayerRoomActionsAction>(*room.GamePlayer);
        EXPECT_EQ(room.Progress, progress);
    }
}

}  // namespace
}  // namespace SharedModel
