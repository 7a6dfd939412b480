#include <gtest/gtest.h>

#include "Core/Format.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

class CrewStatus : public testing::Test {
protected:
    CrewStatus() {
        InstallDesigns<CharacterDesign>(R"({"1":{"Id":1,"DamagePoint":4,"HealthPoint":10,"AbilityDesignId":1}})");
        InstallDesigns<CharacterStatDesign>(R"({
            "1":{"Id":1,"ValuePerPoint":0.025,"MaximumRange":100},
            "4":{"Id":4,"ValuePerPoint":2,"MinimumRange":5,"MaximumRange":30},
            "7":{"Id":7,"ValuePerPoint":5,"MaximumRange":150,"RangeType":1}})");
        Crew.Id = 9;
        Crew.CharacterDesignId = 1;
        Crew.CharacterLayout = std::make_shared<CharacterLayout>();
    }
    void Wear(const char* items) {
        InstallDesigns<ItemDesign>(items);
        for (const ItemDesign* design : ItemDesign::AllDesignsList())
            Crew.CharacterLayout->ItemLayouts.push_back({.Id = design->Id, .DesignId = design->Id});
    }

    Character Crew;
};

TEST_F(CrewStatus, SplitsDamageByItsKinds) {
    const struct {
        const char* Items;
        double Physical, Fire;
    } cases[] = {
        {R"({"1":{"Id":1}})", 4, 0},
        {R"({"1":{"Id":1,"PhysicalDamageMultiplier":1.5}})", 6, 0},
        {R"({"1":{"Id":1,"PhysicalDamageMultiplier":1.5},"2":{"Id":2,"PhysicalDamageMultiplier":2}})", 12, 0},
        {R"({"1":{"Id":1,"PhysicalDamageMultiplier":1.5},"2":{"Id":2,"PhysicalDamageMultiplier":-2}})", 6, 0},
        {R"({"1":{"Id":1,"FireDamageMultiplier":2}})", 0, 8},
        {R"({"1":{"Id":1,"FireDamageMultiplier":2,"EnhancementType":2,"EnhancementPoint":1}})", 0, 10},
        {R"({"1":{"Id":1,"FireDamageMultiplier":0.001}})", 4, 0.004},
    };
    for (const auto& [items, physical, fire] : cases) {
        Crew.CharacterLayout->ItemLayouts.clear();
        Wear(items);
        const CharacterStatus status(Crew);
        EXPECT_DOUBLE_EQ(status.CalculateStatPoint(CharacterStatType::PhysicalDamage), physical) << items;
        EXPECT_DOUBLE_EQ(status.CalculateStatPoint(CharacterStatType::FireDamage), fire) << items;
    }
    EXPECT_THROW(CharacterStatus(Crew).CalculateStatPoint(CharacterStatType::ABILITY), std::logic_error);
}

TEST_F(CrewStatus, AddsTheBonusOfTheWornItemItself) {
    Wear(R"({"1":{"Id":1},"2":{"Id":2},"3":{"Id":3}})");
    Crew.EngineeringPoint = 1;
    const std::shared_ptr<Ship> ship = MakeShip();
    Item& owned = AddItem(*ship, 1, 1, 1);
    owned.BonusEnhancementType = StatsEnhancementType::Engineering;
    owned.BonusEnhancementValue = 2.9;
    Item own;
    own.Id = 2;
    own.BonusEnhancementType = StatsEnhancementType::ColdResistance;  // never raised by an item
    own.BonusEnhancementValue = 5;
    Crew.Items.push_back(&own);
    Crew.CharacterLayout->ItemLayouts[2].BorrowedCharacterItem = {StatsEnhancementType::Engineering, -1.9};
    EXPECT_EQ(CharacterStatus(Crew, ship.get()).EngineeringPoint(), 1 + 2 - 1);
    EXPECT_EQ(CharacterStatus(Crew).EngineeringPoint(), 1 - 1);
    EXPECT_EQ(CharacterStatus(Crew, ship.get()).ColdResistancePoint(), 0);
}

TEST_F(CrewStatus, TakesThePaceOfTheSlowestWeapon) {
    const auto weapon = [](int id, int reload, int volley) {
        return Core::FormatText(
            R"("{0}":{{"Id":{0},"ItemType":5,"ItemSubType":8,"Reload":{1},"Volley":{2},"VolleyDelay":{0}}})", id,
            reload, volley);
    };
    const struct {
        std::string Items;
        int Reload, Half, Volley, Delay;
    } cases[] = {
        {weapon(1, 150, 3) + "," + weapon(2, 201, 5), 201, 100, 5, 2},
        {weapon(1, 201, 3) + "," + weapon(2, 150, 5), 201, 100, 3, 1},
        {weapon(1, 150, 3) + "," + weapon(2, 150, 5), 150, 75, 3, 1},
        {weapon(1, 100, 3), 120, 60, 1, 0},
        {weapon(1, 150, 0), 150, 75, 1, 1},
    };
    for (const auto& [items, reload, half, volley, delay] : cases) {
        Crew.CharacterLayout->ItemLayouts.clear();
        Wear(("{" + items + "}").c_str());
        const CharacterStatus status(Crew);
        EXPECT_EQ(status.AttackReload, reload) << items;
        EXPECT_EQ(status.AttackHalfReload(), half) << items;
        EXPECT_EQ(status.FullVolley, volley) << items;
        EXPECT_EQ(status.VolleyDelay, delay) << items;
    }
}

TEST_F(CrewStatus, WorksFasterWithSkill) {
    const struct {
        int Points, Repair, Defuse, HalfDefuse;
    } cases[] = {{0, 240, 320, 160}, {10, 140, 120, 60}, {14, 100, 40, 20}, {25, 40, 40, 20}};
    for (const auto& [points, repair, defuse, halfDefuse] : cases) {
        Crew.EngineeringPoint = Crew.SciencePoint = points;
        const CharacterStatus status(Crew);
        EXPECT_EQ(status.RepairReload(), repair);
        EXPECT_EQ(status.FightFireReload(), repair);
        EXPECT_EQ(status.DefuseReload(), defuse);
        EXPECT_EQ(status.DefuseHalfReload(), halfDefuse);
    }
}

TEST_F(CrewStatus, KeepsValuesInTheirRange) {
    const struct {
        int Health, FireResistance;
        double Hp, Resistance;
    } cases[] = {{0, 5, 20, 0.25}, {-9, 20, 5, 1}, {50, 31, 30, 1.5}};
    for (const auto& [health, fireResistance, hp, resistance] : cases) {
        Crew.HealthPoint = health;
        Crew.FireResistancePoint = fireResistance;
        EXPECT_EQ(Crew.Hp(), hp);
        EXPECT_EQ(Crew.FireResistance(), resistance);
    }
    EXPECT_EQ(Crew.BattleLuck(), 0);  // no design
}

TEST_F(CrewStatus, RoundsDamageByItsKind) {
    // 5 points are worth 0.125.
    Crew.DamagePoint = 1;
    EXPECT_EQ(Crew.BattlePhysicalDamage(), 13);
    Wear(R"({"1":{"Id":1,"BioDamageMultiplier":1,"FireDamageMultiplier":1}})");
    EXPECT_EQ(Crew.BattleFireDamage(), 13);
    EXPECT_EQ(Crew.BattleBioDamage(), 12);

    const struct {
        int Points, Damage;
    } cases[] = {{5, 8}, {20, 0}, {30, -5}};
    for (const auto& [points, damage] : cases) {
        Crew.FireResistancePoint = points;
        EXPECT_EQ(Crew.CalculateFireDamage(10), damage);
    }
    Crew.Freeze = 0.5;
    EXPECT_EQ(Crew.BattleCharacterWalkSpeed(), 0.333);
    EXPECT_EQ(Crew.BattleCharacterRunSpeed(), 0.667);
}

TEST_F(CrewStatus, FollowsTheCrewAtHomeAndStaysInABattle) {
    Crew.HealthPoint = 1;
    EXPECT_EQ(Crew.Hp(), 22);
    GamePlayer side;
    Crew.GamePlayer = &side;
    Crew.HealthPoint = 2;
    EXPECT_EQ(Crew.Hp(), 24);
    Crew.HealthPoint = 3;
    EXPECT_EQ(Crew.Hp(), 24);
    Crew.GamePlayer = nullptr;
    EXPECT_EQ(Crew.Hp(), 26);
}

class CrewInBattle : public CrewStatus {
protected:
    CrewInBattle() {
        State.StartedAt = DateTime::Of(2030, 1, 1);
        State.FrameNumber = 1000;
        Side.State = &State;
        Crew.GamePlayer = &Side;
    }
    GameStateBase State;
    GamePlayer Side;
};

TEST_F(CrewInBattle, PlansTheNextActionByItsWork) {
    using enum CharacterMovementStatus;
    const struct {
        CharacterMovementStatus Status;
        int Bloodlust, Next;
    } cases[] = {
        {AttackEnemyRoom, 59, 1123}, {AttackEnemyRoom, 60, 1063}, {Stand, 0, 1123},
        {RepairYourRoom, 119, 1243}, {RepairYourRoom, 120, 1123}, {DefusedEnemyItem, 160, 1163},
        {FightingFire, 999, 1243},   {WaitingForDoor, 0, 0},
    };
    for (const auto& [status, bloodlust, next] : cases) {
        Crew.CharacterMovementStatus = status;
        Crew.BloodlustFrame = bloodlust;
        Crew.FrameToAction = 0;
        Crew.ResetAttackOrRepairFrame(State, 3);
        EXPECT_EQ(Crew.FrameToAction, next);
    }
    // Shots of one volley follow each other quickly.
    Crew.CharacterMovementStatus = Stand;
    Crew.IsAttackFrame = true;
    Crew.ThisActionReloadFrame = 7;
    Crew.CurrentStatus().Volley = 2;
    Crew.CurrentStatus().VolleyDelay = 5;
    Crew.ResetAttackOrRepairFrame(State, 3);
    EXPECT_EQ(Crew.FrameToAction, 1005);
    EXPECT_EQ(Crew.ThisActionReloadFrame, 7);
    Crew.ResetAttackOrRepairFrame(State, 3);  // still waiting
    EXPECT_EQ(Crew.FrameToAction, 1005);
}

TEST_F(CrewInBattle, GoesByTheBattlesTime) {
    Crew.AvailableDate = DateTime::Of(2030, 1, 1, 0, 0, 25);
    EXPECT_FALSE(Crew.CanTakeAction());  // frame 1000 is that very second
    State.FrameNumber = 1001;
    EXPECT_TRUE(Crew.CanTakeAction());
    Crew.FreezeFrame = 1;
    EXPECT_FALSE(Crew.CanTakeAction());
}

TEST_F(CrewInBattle, UsesItsPowerByItsStars) {
    const struct {
        int Stars, Level, CoolDown;
    } cases[] = {{0, 0, 40000}, {1, 0, 40000}, {2, 1, 40000}, {3, 1, 40000},
                 {4, 2, 3600},  {5, 2, 3600},  {6, 3, 2400},  {7, 3, 2400}};
    for (const auto& [stars, level, coolDown] : cases) {
        Crew.Stars = stars;
        EXPECT_EQ(Crew.AbilityLevel(), level) << stars;
        EXPECT_EQ(Crew.CoolDownFrame(), coolDown) << stars;
        EXPECT_EQ(Crew.CanUseSpecialPower(99999), level > 0) << stars;
    }
    Crew.FrameCharacterUsedAbility = 100;
    EXPECT_FALSE(Crew.CanUseSpecialPower(2499));
    EXPECT_TRUE(Crew.CanUseSpecialPower(2500));

    Crew.SciencePoint = 3;
    Crew.DamagePoint = 1;
    const struct {
        const char* Key;
        int Value;
    } keys[] = {{"HEALING_RAIN", 12}, {"CRITICAL_ATTACK", 20}, {"PHASE_SHIFT", 4}, {"TELEPORT", 0}, {"first_aid", 0}};
    for (const auto& [key, value] : keys) {
        InstallDesigns<AbilityDesign>(Core::FormatText(R"({{"1":{{"Id":1,"Argument":4,"Key":"{0}"}}}})", key));
        EXPECT_EQ(Crew.AbilityValue(), value) << key;
    }
}

TEST_F(CrewInBattle, ANewTargetEndsTheWayThere) {
    InstallDesigns<RoomDesign>(R"({"1":{"Id":1,"RoomType":10,"Columns":2,"Rows":2}})");
    Side.BattleShipDetail = std::make_shared<BattleShipDetail>();
    Side.BattleShipDetail->Ship = MakeShip();
    Room& teleport = PlaceRoom(*Side.Ship(), 5, 1, 0, 0);
    Side.Ship()->TeleportRoom = &teleport;
    teleport.BackUsingTeleportCharacters = {&Crew};
    Crew.Path = {{1, 1}, {1, 2}};
    Crew.SetTargetRoomId(0);
    EXPECT_FALSE(Crew.HasNoPath());
    Crew.SetTargetRoomId(70);
    EXPECT_TRUE(Crew.HasNoPath());
    EXPECT_TRUE(teleport.BackUsingTeleportCharacters.empty());
    EXPECT_TRUE(Crew.IsOnOpponentShip());
}

TEST_F(CrewStatus, HealsAtHomeWhereThereIsOxygen) {
    const Core::ManualClock clock(DateTime::Of(2030, 1, 1));
    TestPlayer player;
    player.TimeDifference = 3600;  // the device is late
    const DateTime now = clock.Now.AddSeconds(3600);
    const struct {
        bool InOxygen;
        double Before, After;
        bool Changed;
    } cases[] = {{true, 10, 16, true}, {true, 19.99, 20, true}, {true, 20, 20, false}, {false, 10, 0, true}};
    for (const auto& [inOxygen, before, after, changed] : cases) {
        Crew.CurrentHp = before;
        Crew.UpdatedAt = now.AddSeconds(-60);
        EXPECT_EQ(Crew.UpdateProgress(inOxygen), changed);
        EXPECT_DOUBLE_EQ(Crew.CurrentHp, after);
        EXPECT_EQ(Crew.UpdatedAt, now);
    }
    float share = 0;
    const struct {
        int Hp;
        const char* Text;
        float Share;
    } texts[] = {{0, "0.0", 0}, {1234, "12.3", 0.617f}, {9999, "99.9", 1}};
    for (const auto& [hp, text, expected] : texts) {
        Crew.BattleCharacterHp = hp;
        EXPECT_EQ(Crew.GetBattleHpText(share), text);
        EXPECT_FLOAT_EQ(share, expected);
    }
}

}  // namespace SharedModel
