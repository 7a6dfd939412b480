#include "SharedModel/GameLogic/Actions/BattleEndActions.h"
#include "SharedModel/GameLogic/Actions/CrewPathActions.h"
#include "SharedModel/GameLogic/Actions/CrewSetupActions.h"
#include "SharedModel/GameLogic/Actions/CrewWorkActions.h"
#include "SharedModel/GameLogic/Actions/ModuleActions.h"
#include "SharedModel/GameLogic/Actions/OxygenActions.h"
#include "SharedModel/GameLogic/Actions/RoomEffectActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/Actions/ShipSetupActions.h"
#include "SharedModel/GameLogic/Actions/SpecialRoomActions.h"
#include "SharedModel/GameLogic/Actions/TeleportActions.h"
#include "SharedModel/GameLogic/BattleShipRoomComboHelper.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/GameLogic/TwoShips.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Ship/Lift.h"

namespace SharedModel {
namespace {

class BattleSystems : public TwoShips {
protected:
    BattleSystems() {
        _rooms->Set(1, Core::FromJson<RoomDesign>(
                           R"({"RoomDesignId":1,"RoomType":"Weapon","Rows":1,"Columns":6,"MaxSystemPower":8})"));
        RoomDesign::PopulateDesigns(_rooms);
    }

    // A further room with a design of its own. Row 0 is free from column 6 on, row 1 everywhere.
    void Place(int shipId, int roomId, int row, int column, std::string_view design) {
        _rooms->Set(roomId, Core::FromJson<RoomDesign>(design));
        _rooms->At(roomId)->Id = roomId;
        RoomDesign::PopulateDesigns(_rooms);
        Build(shipId, roomId, roomId, row, column);
    }
    Ship& ShipAt(int id) { return *State().GetShipById(id); }
    GamePlayer& Side(int shipId) { return *ShipAt(shipId).GamePlayer; }
    Item Module(int designId, double hp = 0) {
        Item item;
        item.ItemDesignId = designId;
        item.BattleHp = hp;
        return item;
    }

private:
    std::shared_ptr<OrderedMap<int, std::shared_ptr<RoomDesign>>> _rooms =
        std::make_shared<OrderedMap<int, std::shared_ptr<RoomDesign>>>();
};

// ---- Set-up ----

TEST_F(BattleSystems, ShipsFaceEachOtherAcrossTheField) {
    InstallDesigns<ShipDesign>(
        R"({"1":{"ShipDesignId":1,"Rows":10,"Columns":20},"2":{"ShipDesignId":2,"Rows":12,"Columns":30}})");
    Stored(2).ShipDesignId = 2;
    Begin();
    EXPECT_EQ(State().BattleLayoutHelper.Width, 6250);
    EXPECT_EQ(State().BattleLayoutHelper.Height, 550);
    EXPECT_EQ(ShipAt(1).OriginalCenterPoint->X, 625);
    EXPECT_EQ(ShipAt(2).OriginalCenterPoint->X, 5625);
    EXPECT_EQ(ShipAt(2).OriginalCenterPoint->Y, 275);

    SideLayout{{0, 0}, {400, 200}, 2, 2}.SetPlayerCenterPoint(
        {State().GamePlayers.At(0), State().GamePlayers.At(1), State().GamePlayers.At(0)}, true);
    EXPECT_EQ(ShipAt(1).OriginalCenterPoint->X, 100);  // the third place, in the outer column
    EXPECT_EQ(ShipAt(1).OriginalCenterPoint->Y, 150);
    EXPECT_EQ(ShipAt(2).OriginalCenterPoint->X, 300);
    EXPECT_EQ(ShipAt(2).OriginalCenterPoint->Y, 50);
}

TEST_F(BattleSystems, HazardsComeAtAnIntervalOfTheSeed) {
    Begin();
    struct {
        int Least, Most, Seed, Interval;
    } cases[] = {{400, 600, 1000, 398}, {400, 600, -1000, 2}, {400, 400, -1100, 800}, {-1, 600, 1000, 800}};
    for (const auto& [least, most, seed, interval] : cases) {
        InstallDesigns<Background>(R"({"3":{"BackgroundId":3,"HazardCategory":"Interval"}})");
        const_cast<Background*>(Background::FindById(3))->MinHazardInterval = least;
        const_cast<Background*>(Background::FindById(3))->MaxHazardInterval = most;
        State().Battle->BackgroundId = 3;
        State().Battle->Background = nullptr;
        State().Battle->HazardIntervalFrame = 0;
        State().Battle->RandomSeed = seed;
        Run<InitializeBattleAction>();
        EXPECT_EQ(State().Battle->HazardIntervalFrame, interval) << seed;
    }
}

TEST_F(BattleSystems, ShipsComeRepairedByTheTimeOfTheBattleAlone) {
    InstallDesigns<ShipDesign>(
        R"({"1":{"ShipDesignId":1,"Rows":2,"Columns":12,"Mask":"111111111111111111111111","Hp":100,"RepairTime":60}})");
    const DateTime date = DateTime::Of(2020, 1, 1);
    const std::tuple<double, TimeSpan, double> cases[] = {{0, TimeSpan::FromSeconds(-600), 10},
                                                          {0, TimeSpan::FromSeconds(-600000), 100},
                                                          {50, TimeSpan::FromSeconds(600), 50}};
    for (const auto& [hp, updated, expected] : cases) {
        Stored(2).Hp = hp;
        Stored(2).UpdateDate = date + updated;
        bool isOver = true;
        Begin([&] { isOver = Logic().IsEnd(); });
        EXPECT_FALSE(isOver) << hp;
        EXPECT_EQ(ShipAt(2).Hp, expected * 100);
    }
    // Without a date of its own a ship is as it was when the battle began, at whatever hour that is read.
    for (const int year : {2015, 2025}) {
        const Core::ManualClock clock(DateTime::Of(year, 1, 1));
        const auto stored = StoredBattle::Read(
            R"({"Battle":{"BattleDate":"2020-01-01T00:00:00Z"},"Ships":[{"ShipDesignId":1,"Hp":50}]})");
        EXPECT_EQ((*stored->Ships)[0]->UpdateShipHp(date), 50);
    }
}

TEST_F(BattleSystems, RecordedCommandsAreFiledUnderTheirFrame) {
    EXPECT_EQ(Core::ToJson(Command()), R"({"tcid":0})");
    Recruit(2, R"({"HealthPoint":5})");
    StoredRecord().Commands = R"({"2":[{"ct":1,"rid":20,"p":3,"f":5},{"ct":1,"rid":20,"p":2,"f":5},)"
                              R"({"ct":1,"rid":10,"f":5},{"ct":2,"c":1,"trid":10,"f":6},)"
                              R"({"ct":2,"rid":20,"c":1,"trid":10,"f":6},{"ct":11,"rid":20,"p":2,"f":5},)"
                              R"({"ct":9,"iid":99,"f":5},{"ct":7,"f":8}]})";
    Begin();
    Room& room = RoomAt(20);
    ASSERT_EQ(room.SetPowerManualCommands.At(5).size(), 2u);
    EXPECT_EQ(room.SetPowerManualCommands.At(5)[1].Parameter, 2);
    EXPECT_TRUE(RoomAt(10).SetPowerManualCommands.empty());  // of the other side
    EXPECT_TRUE(room.SetTargetManualCommands.empty());       // names a room and a crew member
    EXPECT_EQ(Crew(1).SetTargetManualCommands.At(6).size(), 1u);
    EXPECT_EQ(room.SetDoorStateManualCommands.At(5).size(), 1u);
    EXPECT_EQ(Side(2).EscapeManualCommands.At(8).size(), 1u);
    Logic().RunFrame();
}

TEST_F(BattleSystems, ViewsLearnWhatTheCrewAddsToARoom) {
    struct Watcher : BattleView {
        void UpdateRoomComboBonusEffect(const Room& room, const OrderedMap<BonusType, double>& shares) override {
            Damage = shares.Get(BonusType::DAMAGE);
        }
        double Damage = 0;
    } watcher;
    Recruit(2, R"({"HealthPoint":5,"WeaponPoint":40})");
    Begin();
    State().View = &watcher;
    Run<RoomCharacterBonusChangedAction>(RoomAt(20));
    EXPECT_GT(watcher.Damage, 0);
    EXPECT_EQ(watcher.Damage + 1, Side(2).RoomComboHelper->GetBonusModifier(RoomAt(20), BonusType::DAMAGE));
    Run<RoomComboBonusChangedAction>(RoomAt(20));
    EXPECT_EQ(watcher.Damage, 0);
}

TEST_F(BattleSystems, AnItemOfNobodyIsNotUsed) {
    AddItem(Stored(2), 4, 5, 1);
    Begin();
    for (int itemId : {4, 999}) {
        Command command;
        command.CommandType = BattleCommandType::UseItem;
        command.ItemId = itemId;
        command.Frame = 2;
        Side(2).AddCommand(command);
    }
    EXPECT_EQ(Side(2).UseItemManualCommands.At(2).size(), 1u);
    Logic().RunFrame();
}

// ---- The end ----

TEST_F(BattleSystems, NobodyWinsAtTheFrameLimit) {
    StoredRecord().FrameLimit = 50;
    Begin();
    Logic().Run();
    EXPECT_EQ(State().FrameNumber, 50);
    EXPECT_EQ(State().Battle->FrameNumberBattleEnds, 50);
    EXPECT_EQ(State().Battle->OutcomeType, OutcomeType::Draw);
    EXPECT_EQ(ShipAt(1).Hp, 100);
}

TEST_F(BattleSystems, EscapesEndOnAFullSecondAndNeedAHyperspaceRoom) {
    for (bool hasRoom : {true, false}) {
        if (hasRoom) Place(1, 11, 0, 6, R"({"RoomType":"Hyperspace","Rows":1,"Columns":2,"ReloadTime":10})");
        else Stored(1).Rooms->pop_back();
        Begin();
        if (hasRoom) RoomAt(11).Manufactured = 2;
        Command escape;
        escape.CommandType = BattleCommandType::Escape;
        escape.Frame = 95;
        Side(1).AddCommand(escape);
        Side(2).AddCommand(escape);  // of a defender, it counts for nothing
        Logic().Run();
        EXPECT_EQ(State().FrameNumber, hasRoom ? 520 : 95);
        EXPECT_EQ(State().IsEscape, hasRoom);
        EXPECT_EQ(State().HasFled(Side(1)), hasRoom);
        if (hasRoom) EXPECT_EQ(RoomAt(11).Manufactured, 0);
        EXPECT_EQ(State().Battle->OutcomeType, hasRoom ? OutcomeType::Draw : OutcomeType::DefenderWon);
        EXPECT_EQ(State().BattleResult, hasRoom ? "" : "Defending Ship Won");
    }
}

TEST_F(BattleSystems, WithoutPilotsNobodySurrendersThoughChanceIsAsked) {
    Begin();
    const XorshiftRandom before = State().GameRand;
    EXPECT_FALSE(State().CanShipSurrender(ShipAt(1)));
    EXPECT_EQ(DrawsSince(before), 1);
}

// ---- Air, fire and electric shocks ----

TEST_F(BattleSystems, RoomsShareTheirAirThroughOpenDoors) {
    Place(2, 21, 1, 0, R"({"RoomType":"Engine","Rows":1,"Columns":2})");
    Place(2, 22, 1, 2, R"({"RoomType":"Engine","Rows":1,"Columns":1})");
    Begin();
    Room &wide = RoomAt(21), &narrow = RoomAt(22);
    Door* door = ShipAt(2).GetDoorBetweenRoom(21, 22);
    ASSERT_TRUE(door);
    State().FrameNumber = 40;
    for (DoorState state : {DoorState::Closed, DoorState::Open}) {
        wide.Oxygen = 10, narrow.Oxygen = 15;
        door->CurrentPhysicalDoorState = state;
        Side(2).NeedRebalanceOxygen = true;
        Run<RoomOxygenRebalanceAction>(ShipAt(2));
        EXPECT_DOUBLE_EQ(wide.Oxygen, state == DoorState::Open ? 25.0 / 3 * 2 : 10);
        EXPECT_DOUBLE_EQ(narrow.Oxygen, state == DoorState::Open ? 25.0 / 3 : 15);
    }
}

TEST_F(BattleSystems, FireEatsRoomAndAirAndDiesWithoutIt) {
    Begin();
    InstallDesigns<ItemDesign>(
        R"({"5":{"Id":5,"ItemType":"Module","ModuleType":"WaterSprinkler","EnhancementPoint":1}})");
    Room& room = RoomAt(20);
    Item sprinkler = Module(5);
    room.Items = {&sprinkler};
    room.Fire = 300;
    Run<RoomCheckBuffDebuffAction>(room);
    EXPECT_EQ(room.Fire, 200);
    EXPECT_EQ(room.BattleSystemPower, 780);
    EXPECT_EQ(room.Oxygen, 88);
    room.Oxygen = 0.001;
    Run<RoomCheckBuffDebuffAction>(room);
    EXPECT_EQ(room.Fire, 0);
    EXPECT_EQ(room.BattleSystemPower, 780);
}

TEST_F(BattleSystems, ShocksWearOffAndDischargeTurrets) {
    const int id = Recruit(2, R"({"HealthPoint":5})");
    Begin();
    InstallDesigns<ItemDesign>(R"({"5":{"Id":5,"ItemType":"Module","ModuleType":"Turret"}})");
    Room& room = RoomAt(20);
    Item turret = Module(5);
    room.Items = {&turret};
    for (bool isProtected : {true, false}) {
        turret.ActionFrame = 30;
        room.EMP = 0;
        room.ProtectRoomFrame = isProtected;
        Crew(id).Emp = 0;
        Run<RoomAddEMPAction>(room, 250);
        EXPECT_EQ(turret.ActionFrame, isProtected ? 30 : 0);
        EXPECT_EQ(Crew(id).Emp, 250);
    }
    for (int second = 0; second < 5; ++second) Run<RoomCheckBuffDebuffAction>(room);
    EXPECT_EQ(room.EMP, 0);
}

// ---- Rooms that wait, charged, for something to do ----

TEST_F(BattleSystems, AndroidsStandAndFightLikeTheCrewOfTheirRoom) {
    const int designId = Recruit(1, R"({"HealthPoint":5,"DamagePoint":1,"AccuracyPoint":200,"MaxCharacterLevel":1})");
    Place(2, 21, 1, 0, R"({"RoomType":"Android","Rows":1,"Columns":2,"MaxSystemPower":1,"CooldownTime":3})");
    Begin();
    InstallDesigns<ItemDesign>(R"({"5":{"Id":5,"ItemType":"Android","CharacterDesignId":1}})");
    ASSERT_EQ(designId, 1);
    Room& room = RoomAt(21);
    room.AndroidItemDesignId = room.InBattleAmmo = 5;
    room.RoomLayout->AmmoLayout->Ammo.Items.emplace_back(5, 4);
    for (int i = 0; i < 3; ++i) {
        room.Progress = 1;
        Run<RunAndroidRoomAction>(room);
        EXPECT_EQ(room.Progress, i < 2 ? 0 : 1);
    }
    EXPECT_EQ(room.InBattleAmmoCount(), 2);
    ASSERT_EQ(ShipAt(2).Characters->size(), 2u);
    for (int i : {0, 1}) {
        const Character& android = *(*ShipAt(2).Characters)[static_cast<size_t>(i)];
        EXPECT_EQ(android.Id, 2100000000 + i);
        EXPECT_EQ(android.X, 12.5 + 25 * i);
        EXPECT_EQ(android.XInGrid, i);
        EXPECT_EQ(android.BattleCharacterHp, 500);
    }

    Board(Crew(designId), room);
    Character& fighter = *ShipAt(2).Characters->back();
    fighter.FrameToAction = State().FrameNumber;
    Run<RunCharacterToRepairOrAttackAction>(fighter);
    EXPECT_EQ(ShipAt(2).Characters->front()->BattleCharacterHp, 500);
    EXPECT_LT(Crew(designId).BattleCharacterHp, 500);
}

TEST_F(BattleSystems, MedicalTrapAndRadarRoomsWaitForWork) {
    const int patientId = Recruit(2, R"({"HealthPoint":9})");
    const int boarderId = Recruit(1, R"({"HealthPoint":9})");
    Begin();
    Room& room = RoomAt(20);
    const auto act = [&]<class Action>(auto&... more) {
        room.Progress = 1;
        Run<Action>(room, more...);
        return room.Progress == 0;
    };
    InstallDesigns<RoomDesign>(R"({"1":{"RoomDesignId":1,"Rows":1,"Columns":6,"Capacity":50}})");
    EXPECT_FALSE(act.operator()<RunMedicalRoomAction>());
    EXPECT_FALSE(act.operator()<RunTrapRoomAction>());
    EXPECT_FALSE(act.operator()<RunRadarRoomAction>(Side(1)));

    Crew(patientId).BattleCharacterHp = 830;
    EXPECT_TRUE(act.operator()<RunMedicalRoomAction>());
    EXPECT_EQ(Crew(patientId).BattleCharacterHp, 880);
    EXPECT_TRUE(act.operator()<RunMedicalRoomAction>());
    EXPECT_EQ(Crew(patientId).BattleCharacterHp, 900);

    ShipAt(1).AvailableCloak = 80;
    EXPECT_TRUE(act.operator()<RunRadarRoomAction>(Side(1)));
    EXPECT_EQ(ShipAt(1).AvailableCloak, 30);
    EXPECT_TRUE(act.operator()<RunRadarRoomAction>(Side(1)));
    EXPECT_EQ(ShipAt(1).AvailableCloak, 0);

    InstallDesigns<RoomDesign>(R"({"1":{"RoomDesignId":1,"Rows":1,"Columns":6,"Capacity":3}})");
    Board(Crew(boarderId), room);
    EXPECT_TRUE(act.operator()<RunTrapRoomAction>());
    EXPECT_EQ(Crew(boarderId).BattleCharacterHp, 600);
    EXPECT_EQ(Crew(patientId).BattleCharacterHp, 900);
}

TEST_F(BattleSystems, TheFirstWhoIsReadyCrosses) {
    const int ids[] = {Recruit(1, R"({"HealthPoint":9})"), Recruit(1, R"({"HealthPoint":9})")};
    Place(1, 11, 1, 0, R"({"RoomType":"Teleport","Rows":1,"Columns":3,"MaxSystemPower":1})");
    Place(2, 21, 1, 0, R"({"RoomType":"Engine","Rows":1,"Columns":6,"MaxSystemPower":1})");
    Begin();
    Room &teleport = RoomAt(11), &target = RoomAt(21);
    for (int id : ids) {
        Character& character = Crew(id);
        character.SetTargetRoomId(21);
        character.Path = {{character.XInGrid, character.YInGrid}};
        character.TeleportToGrid = Point(2.9, 1.2);
        character.CharacterMovementStatus = CharacterMovementStatus::Stand;
        Run<CharacterCallsTeleportAction>(character);
        Run<CharacterCallsTeleportAction>(character);
    }
    ASSERT_EQ(teleport.UsingTeleportCharacters.size(), 2u);
    teleport.Progress = 1;
    Crew(ids[0]).CharacterMovementStatus = CharacterMovementStatus::Walking;
    Run<RunTeleportRoomAction>(teleport);
    const Character& sent = Crew(ids[1]);
    EXPECT_EQ(teleport.UsingTeleportCharacters, std::vector{&Crew(ids[0])});
    EXPECT_EQ(teleport.Progress, 0);
    EXPECT_EQ(sent.CurrentGridRoom, &target);
    EXPECT_EQ(sent.XInGrid, 2);
    EXPECT_EQ(sent.X, 62.5);
    EXPECT_EQ(sent.FreezeFrame, 20);
    EXPECT_TRUE(target.EnemyBothCurrentTargetCharacters.Contains(ids[1]));

    teleport.Progress = 1;
    teleport.RunRoomAction = false;
    Run<RunTeleportRoomAction>(teleport);
    EXPECT_EQ(teleport.UsingTeleportCharacters.size(), 1u);
    EXPECT_EQ(teleport.Progress, 1);
}

// ---- Modules ----

TEST_F(BattleSystems, TheFirstSandbagTakesTheWholeHit) {
    Begin();
    InstallDesigns<ItemDesign>(R"({"5":{"Id":5,"ItemType":"Module","ModuleType":"Sandbag"}})");
    Room& room = RoomAt(20);
    Item first = Module(5, 15000), second = Module(5, 15000);
    room.Items = {&first, &second};
    for (double left : {3000.0, -9000.0}) {
        State().SetRoomDamageLeft(12000);
        Run<RoomModuleItemsTakeDamageAction>(room);
        EXPECT_EQ(State().RoomDamageLeft(), 0);
        EXPECT_EQ(first.BattleHp, left);
    }
    State().SetRoomDamageLeft(12000);
    Run<RoomModuleItemsTakeDamageAction>(room);
    EXPECT_EQ(second.BattleHp, 3000);
}

TEST_F(BattleSystems, ModulesOfOneStackBreakEachInItsPlace) {
    InstallDesigns<ItemDesign>(R"({"5":{"Id":5,"ItemType":"Module","ModuleType":"Sandbag","EnhancementPoint":10}})");
    Build(2, 21, 1, 1, 0);
    AddItem(Stored(2), 9, 5, 2);
    for (const auto& room : *Stored(2).Rooms) room->RoomLayout->ItemLayouts = {{9, 5}};
    Begin();
    State().SetRoomDamageLeft(1000);
    Run<RoomModuleItemsTakeDamageAction>(RoomAt(20));
    EXPECT_TRUE(RoomAt(20).Items[0]->ModuleShouldBeRemoved);
    EXPECT_EQ(RoomAt(21).Items[0]->BattleHp, 1000);
}

TEST_F(BattleSystems, TrapsExplodeASecondAfterABoarderCame) {
    struct Watcher : BattleView {
        void RoomModuleTriggered(const Room& room, ModuleActionType type) override {
            Told.push_back(type);
            throw std::runtime_error("It fails, and the battle goes on.");
        }
        std::vector<ModuleActionType> Told;
    } watcher;
    const int boarderId = Recruit(1, R"({"HealthPoint":500})");
    const int ownId = Recruit(2, R"({"HealthPoint":500})");
    Begin();
    InstallDesigns<ItemDesign>(R"({"5":{"Id":5,"ItemType":"Module","ModuleType":"Trap","EnhancementType":"Damage",)"
                               R"("EnhancementPoint":1},"6":{"Id":6,"ItemType":"Module","ModuleType":"Trap",)"
                               R"("EnhancementType":"Ability","EnhancementPoint":2}})");
    Room& room = RoomAt(20);
    Item trap = Module(5), puddle = Module(6);
    room.Items = {&trap, &puddle};
    State().FrameNumber = 100;
    State().View = &watcher;
    Board(Crew(boarderId), room);
    for (int frame : {139, 140, 141}) {
        State().FrameNumber = frame;
        Run<RunPlayerRoomActionsAction>(Side(2));
        for (int id : {boarderId, ownId}) EXPECT_EQ(Crew(id).BattleCharacterHp, frame < 140 ? 50000 : 49900) << frame;
    }
    EXPECT_EQ(Crew(boarderId).FreezeFrame, 200);
    EXPECT_TRUE(trap.ModuleShouldBeRemoved);
    EXPECT_EQ(watcher.Told, (std::vector{ModuleActionType::Trigger, ModuleActionType::Activate}));
}

TEST_F(BattleSystems, BombsExplodeWhenTheirFuseHasBurnt) {
    Begin();
    InstallDesigns<MissileDesign>(R"({"6":{"MissileDesignId":6,"SystemDamage":2,"PhysicalDamage":2}})");
    InstallDesigns<ItemDesign>(
        R"({"5":{"Id":5,"ItemType":"Ammunition","ModuleType":"Bomb","ModuleArgument":5,"MissileDesignId":6,)"
        R"("EnhancementPoint":1}})");
    Room &weapon = RoomAt(10), &target = RoomAt(20);
    weapon.EquippedAttackModuleItemDesignId = weapon.InBattleAmmo = 5;
    weapon.RoomLayout->AmmoLayout->Ammo.Items.emplace_back(5, 1);
    weapon.Progress = 1;
    State().FrameNumber = 200;
    Run<RoomDeployBombToTargetRoomAction>(weapon);  // without a target it keeps its bomb
    EXPECT_EQ(weapon.InBattleAmmoCount(), 1);
    weapon.TargetRoom = &target;
    Run<RoomDeployBombToTargetRoomAction>(weapon);
    EXPECT_EQ(weapon.InBattleAmmoCount(), 0);
    EXPECT_EQ(weapon.Progress, 0);
    ASSERT_EQ(target.Items.size(), 1u);
    EXPECT_EQ(target.Items[0]->Id, 2000000000);

    State().FrameNumber = 399;
    Run<ProcessRoomModulesAction>(target);
    EXPECT_EQ(target.BattleSystemPower, 800);
    State().FrameNumber = 400;
    Run<ProcessRoomModulesAction>(target);
    EXPECT_EQ(target.BattleSystemPower, 600);
    EXPECT_TRUE(target.Items.empty());
}

// ---- Lifts ----

TEST_F(BattleSystems, ALiftServesItsCallersOneAfterTheOther) {
    // Searches for a way may be the longer the larger the hull is.
    InstallDesigns<ShipDesign>(R"({"1":{"ShipDesignId":1,"Rows":8,"Columns":12,"Hp":100,"Mask":")" +
                               std::string(96, '1') + R"("}})");
    Place(2, 21, 0, 6, R"({"RoomType":"Lift","Rows":1,"Columns":1,"Capacity":20})");
    Place(2, 22, 1, 6, R"({"RoomType":"Lift","Rows":1,"Columns":1,"Capacity":33})");
    Place(2, 23, 1, 7, R"({"RoomType":"Oxygen","Rows":1,"Columns":3,"MaxSystemPower":2})");
    Place(2, 24, 0, 7, R"({"RoomType":"Engine","Rows":1,"Columns":5})");
    const int ids[] = {Recruit(2, R"({"HealthPoint":5})"), Recruit(2, R"({"HealthPoint":5})")};
    OrderedMap<int, std::shared_ptr<CharacterLayout>>& left = Stored(2).FindRoomLayout(20)->CharacterLayouts;
    Stored(2).FindRoomLayout(24)->CharacterLayouts.Set(ids[1], left.At(ids[1]));
    left.Erase(ids[1]);
    Begin();
    ASSERT_EQ(ShipAt(2).Lifts.size(), 1u);
    const Lift& lift = *ShipAt(2).Lifts[0];
    EXPECT_EQ(lift.Speed, 0.27);
    for (int id : ids) Run<UpdateCharacterWalkingPathBasedOnTargetAction>(Crew(id), &RoomAt(23));
    size_t longestQueue = 0;
    while (State().FrameNumber < 900) {
        Logic().RunFrame();
        longestQueue = std::max(longestQueue, lift.Characters.size());
    }
    EXPECT_EQ(longestQueue, 2u);
    EXPECT_EQ(lift.LiftStatus, LiftStatus::Stand);
    for (int i : {0, 1}) {
        EXPECT_EQ(Crew(ids[i]).CurrentGridRoom, &RoomAt(23));
        EXPECT_EQ(Crew(ids[i]).XInGrid, 7 + i);
        EXPECT_EQ(Crew(ids[i]).YInGrid, 1);
    }
}

}  // namespace
}  // namespace SharedModel
