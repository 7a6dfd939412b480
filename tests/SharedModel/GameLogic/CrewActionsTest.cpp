#include <algorithm>
#include <array>

#include "Core/Files.h"
#include "Core/Numbers.h"
#include "SharedModel/GameLogic/AICandidates.h"
#include "SharedModel/GameLogic/Actions/CrewDamageActions.h"
#include "SharedModel/GameLogic/Actions/CrewEffectActions.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewPlaceActions.h"
#include "SharedModel/GameLogic/Actions/CrewWorkActions.h"
#include "SharedModel/GameLogic/Actions/MissileHitActions.h"
#include "SharedModel/GameLogic/Actions/SpecialPowerActions.h"
#include "SharedModel/GameLogic/TwoShips.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/ItemDesign.h"

namespace SharedModel {
namespace {

class CrewActions : public TwoShips {
protected:
    void ActNow(Character& character) {
        character.FrameToAction = State().FrameNumber;
        Run<RunCharacterToRepairOrAttackAction>(character);
    }
};

TEST_F(CrewActions, StrikesMissOrHitWithLuck) {
    const int victimId = Recruit(2, R"({"HealthPoint":50,"DodgePoint":1})");
    const int blindId = Recruit(1, R"({"HealthPoint":5,"DamagePoint":2,"LuckPoint":500})");
    const int sharpId = Recruit(1, R"({"HealthPoint":5,"DamagePoint":2,"AccuracyPoint":200,"DodgePoint":50})");
    Begin();
    Character &victim = Crew(victimId), &blind = Crew(blindId), &sharp = Crew(sharpId);
    victim.FrameToAction = 100;

    XorshiftRandom before = State().GameRand;
    const int volley = blind.CurrentStatus().Volley;
    Run<CharacterTakeCharacterDamageAction>(victim, blind);
    EXPECT_EQ(DrawsSince(before), 1);
    EXPECT_EQ(victim.BattleCharacterHp, 5000);
    EXPECT_EQ(victim.FrameToAction, 140);  // held up all the same
    EXPECT_EQ(blind.CurrentStatus().Volley, volley - 1);

    before = State().GameRand;
    Run<CharacterTakeCharacterDamageAction>(victim, sharp);
    EXPECT_EQ(DrawsSince(before), 2);
    EXPECT_EQ(victim.BattleCharacterHp, 5000 - Core::ConvertDoubleToInt(before.NextDouble() * 200 * 0.5 + 200));

    victim.InvulnerabilityFrame = 1;
    const int hp = victim.BattleCharacterHp;
    Run<CharacterTakeCharacterDamageAction>(victim, sharp);
    EXPECT_EQ(victim.BattleCharacterHp, hp);
}

// Fire and poison then find nobody in the room.
TEST_F(CrewActions, BurningStrikesCanKill) {
    InstallDesigns<ItemDesign>(
        R"({"6":{"ItemDesignId":6,"PhysicalDamageMultiplier":1,"FireDamageMultiplier":1,"BioDamageMultiplier":1}})");
    const int victimId = Recruit(2, R"({"HealthPoint":3})");
    const int attackerId = Recruit(1, R"({"HealthPoint":5,"DamagePoint":2,"AccuracyPoint":200})", 0, 6);
    Begin();
    Character &victim = Crew(victimId), &attacker = Crew(attackerId);
    Run<CharacterTakeCharacterDamageAction>(victim, attacker);
    EXPECT_EQ(victim.BattleCharacterHp, 100);
    EXPECT_EQ(victim.Bio, 200);
    EXPECT_EQ(RoomAt(20).Fire, 200);
    Run<CharacterTakeCharacterDamageAction>(victim, attacker);
    EXPECT_EQ(victim.BattleCharacterHp, 0);
    EXPECT_EQ(RoomAt(20).Fire, 200);
}

TEST_F(CrewActions, TheResurrectedDieTheSecondTime) {
    const int id = Recruit(2, R"({"HealthPoint":5})");
    Begin();
    Character& character = Crew(id);
    Room& room = RoomAt(20);
    const Ship& ship = *character.GamePlayer->Ship();
    character.CollectionEnhancementType = EnhancementType::ResurrectSkill;
    character.CollectionEnhancementValue = 100;

    Run<CharacterTakeDamageAction>(character, 520);
    EXPECT_EQ(character.BattleCharacterHp, 100);
    EXPECT_EQ(character.CurrentGridRoom, &room);
    EXPECT_TRUE(room.YourCurrentCharacters.Contains(id));

    State().FrameNumber = 9;
    Run<CharacterTakeDamageAction>(character, 520);
    EXPECT_EQ(character.BattleCharacterHp, 0);
    EXPECT_EQ(character.CharacterMovementStatus, CharacterMovementStatus::Die);
    EXPECT_EQ(character.FrameCharacterDied, 9);
    EXPECT_EQ(character.CurrentGridRoom, nullptr);
    EXPECT_EQ(character.TargetRoomId(), 0);
    EXPECT_TRUE(ship.Characters->empty());
    ASSERT_EQ(ship.DeadCharacters.size(), 1u);
    for (const CrewById* crew :
         {&room.YourCurrentCharacters, &room.YourTargetCharacters, &room.YourBothCurrentTargetCharacters})
        EXPECT_FALSE(crew->Contains(id));
}

TEST_F(CrewActions, AilmentsHurtOnceASecondAndWearOff) {
    const int id = Recruit(2, R"({"HealthPoint":50,"EMPResistancePoint":150})");
    Begin();
    Character& character = Crew(id);
    Run<CharacterAddBioAction>(character, 120);
    for (int frame = 1; frame <= 200; ++frame) {
        State().FrameNumber = frame;
        Run<CharacterCheckBuffDebuffAction>(character);
    }
    EXPECT_EQ(character.BattleCharacterHp, 5000 - 120 - 70 - 20);
    EXPECT_EQ(character.Bio, -30);
    Run<CharacterAddBioAction>(character, 100);
    EXPECT_EQ(character.Bio, 70);
    Run<CharacterAddEmpAction>(character, 100);  // strengthens who is proof against it
    EXPECT_EQ(character.Emp, -50);

    character.Bio = 0;
    const int hp = character.BattleCharacterHp;
    Room& room = RoomAt(20);
    room.Fire = 50;
    Run<CharacterCheckBuffDebuffAction>(character);
    EXPECT_EQ(character.BattleCharacterHp, hp - 5);
    room.Fire = 0;
    room.Oxygen = room.FullOxygen() * 0.29;
    Run<CharacterCheckBuffDebuffAction>(character);
    EXPECT_EQ(character.BattleCharacterHp, hp - 5 - 100);
}

TEST_F(CrewActions, RepairsComeAtTheirFrameAndEndWhenTheRoomIsWhole) {
    const int id = Recruit(2, R"({"HealthPoint":5,"EngineeringPoint":4})");
    Begin();
    Character& character = Crew(id);
    Room& room = RoomAt(20);
    room.BattleSystemPower = 590;
    std::vector<int> repairedAt;
    for (int frame = 1; frame <= 800; ++frame) {
        State().FrameNumber = frame;
        character.FreezeFrame = frame == 521;  // misses this moment, and plans a new one
        const int before = room.BattleSystemPower;
        Run<RunCharacterToRepairOrAttackAction>(character);
        if (room.BattleSystemPower != before) repairedAt.push_back(frame);
    }
    EXPECT_EQ(repairedAt, (std::vector{121, 321, 722}));

    room.BattleSystemPower = 790;
    Run<RoomTakeCharacterRepairAction>(room, character);
    EXPECT_EQ(room.BattleSystemPower, 800);
}

TEST_F(CrewActions, BoardersStrikeWhoDefendsTheRoomThenTheRoom) {
    const int passerId = Recruit(2, R"({"HealthPoint":1})");
    const int guardId = Recruit(2, R"({"HealthPoint":1})");
    const int boarderId = Recruit(1, R"({"HealthPoint":5,"DamagePoint":2,"AccuracyPoint":200})");
    Begin();
    Character &passer = Crew(passerId), &guard = Crew(guardId), &boarder = Crew(boarderId);
    Room& room = RoomAt(20);
    Board(boarder, room);
    passer.SetTargetRoomId(10);

    ActNow(boarder);
    EXPECT_EQ(guard.BattleCharacterHp, 0);
    EXPECT_EQ(passer.BattleCharacterHp, 100);
    EXPECT_EQ(room.BattleSystemPower, 800);
    EXPECT_TRUE(boarder.IsAttackFrame);

    passer.SetTargetRoomId(20);
    ActNow(boarder);
    EXPECT_EQ(passer.BattleCharacterHp, 0);
    ActNow(boarder);
    EXPECT_EQ(boarder.CharacterMovementStatus, CharacterMovementStatus::AttackEnemyRoom);
    EXPECT_EQ(room.BattleSystemPower, 600);

    room.ProtectRoomFrame = 1;
    ActNow(boarder);
    EXPECT_EQ(room.BattleSystemPower, 600);
}

TEST_F(CrewActions, WhoeverCameWithoutHitPointsDefendsNothing) {
    Recruit(1, R"({"HealthPoint":1})");
    const int guardId = Recruit(1, R"({"HealthPoint":1})");
    const int boarderId = Recruit(2, R"({"HealthPoint":5,"DamagePoint":2,"AccuracyPoint":200})");
    Stored(1).Characters->front()->CurrentHp = 0;
    Begin();
    EXPECT_EQ(Crew(guardId).XInGrid, 0);
    Board(Crew(boarderId), RoomAt(10));
    ActNow(Crew(boarderId));
    ActNow(Crew(boarderId));
    EXPECT_EQ(RoomAt(10).BattleSystemPower, 600);
}

TEST_F(CrewActions, ForBoardersTheEnemyIsWhoDefendsTheRoom) {
    Recruit(2, R"({"HealthPoint":1})");
    const int boarderId = Recruit(1, R"({"HealthPoint":1})"), comradeId = Recruit(1, R"({"HealthPoint":1})");
    Build(2, 21, 1, 1, 0);
    Begin();
    ConditionType enemiesInside;
    enemiesInside.ConditionTypeCategory = ConditionTypeCategory::CurrentRoom;
    enemiesInside.ConditionTypeParameter = ConditionTypeParameter::EnemyCount;
    const auto meetsEnemies = [&](int roomId) {
        for (const int id : {boarderId, comradeId}) Board(Crew(id), RoomAt(roomId));
        return AICandidates::CheckActionCondition(State(), Stored(1), Stored(2), enemiesInside, nullptr,
                                                  &Crew(boarderId));
    };
    EXPECT_TRUE(meetsEnemies(20));
    EXPECT_FALSE(meetsEnemies(21));
}

TEST_F(CrewActions, FrostShocksAndPoisonSpareWhoBringsThem) {
    const int guardId = Recruit(2, R"({"HealthPoint":5})"), boarderId = Recruit(1, R"({"HealthPoint":5})");
    Begin();
    const Character &guard = Crew(guardId), &boarder = Crew(boarderId);
    Board(Crew(boarderId), RoomAt(20));
    Run<RoomTakeSpecialDamageBaseAction>(RoomAt(20), 100, 100, 0, 100, &Crew(boarderId));
    for (double Character::* const harm : {&Character::Emp, &Character::Freeze, &Character::Bio}) {
        EXPECT_GT(guard.*harm, 0);
        EXPECT_EQ(boarder.*harm, 0);
    }
}

// Also without any power of their own.
TEST_F(CrewActions, TheBrassSectionStopsRoomsOfTheEnemyNowAndThen) {
    const int id = Recruit(1, R"({"HealthPoint":5})");
    Begin();
    Character& player = Crew(id);
    player.CollectionEnhancementType = EnhancementType::EmpSkill;
    Room& room = RoomAt(20);
    Board(player, room);
    for (const int chance : {100, 0}) {
        room.EMP = 0;
        player.CollectionEnhancementValue = chance;
        for (int frame : {40, 41}) State().FrameNumber = frame, Run<CharacterPassiveActionsAction>(player);
        EXPECT_EQ(room.EMP, chance * 2);
    }
    EXPECT_EQ(player.Emp, 0);
}

TEST_F(CrewActions, MedicsHealTheWeakestComrade) {
    for (int i = 0; i < 4; ++i) Recruit(2, R"({"HealthPoint":9})");
    Begin();
    const int hp[] = {500, 100, 300, 300};
    for (int id = 1; id <= 4; ++id) Crew(id).BattleCharacterHp = hp[id - 1];
    Character& medic = Crew(2);
    medic.CollectionEnhancementType = EnhancementType::MedicalSkill;
    medic.CollectionEnhancementValue = 49.5;
    ActNow(medic);
    EXPECT_EQ(Crew(1).BattleCharacterHp, 500);
    EXPECT_EQ(medic.BattleCharacterHp, 100);
    EXPECT_EQ(Crew(3).BattleCharacterHp, 350);  // the first of equals
    EXPECT_EQ(Crew(4).BattleCharacterHp, 300);
}

TEST_F(CrewActions, ModulesAreDefusedStepByStep) {
    const int id = Recruit(2, R"({"HealthPoint":5,"SciencePoint":30})");
    Begin();
    InstallDesigns<ItemDesign>(R"({"5":{"ItemDesignId":5,"ModuleType":"Bomb"}})");
    Item bomb;
    bomb.ItemDesignId = 5;
    bomb.BattleHp = 60;
    Room& room = RoomAt(20);
    room.Items = {&bomb};
    ActNow(Crew(id));
    EXPECT_EQ(bomb.BattleHp, 30);
    EXPECT_EQ(room.Items.size(), 1u);
    ActNow(Crew(id));
    EXPECT_TRUE(room.Items.empty());
}

TEST_F(CrewActions, FreezingHazardsOnlyLengthenAFreeze) {
    const int id = Recruit(2, R"({"HealthPoint":5})");
    Begin();
    Character& character = Crew(id);
    Background hazard;
    hazard.HazardType = HazardType::Fire;
    hazard.HazardCategory = HazardCategory::Interval;
    hazard.HazardChance = 100;
    hazard.HazardArgument = 150;
    State().Battle->Background = &hazard;
    State().Battle->HazardIntervalFrame = 50;
    State().FrameNumber = 100;
    const XorshiftRandom before = State().GameRand;
    Run<CharacterApplyHazardAction>(character);
    EXPECT_EQ(DrawsSince(before), 1);  // even where the hazard is none of the crew's
    EXPECT_EQ(character.FreezeFrame, 0);

    hazard.HazardType = HazardType::Freeze;
    character.FreezeFrame = 200;
    character.FrameToAction = 120;
    Run<CharacterApplyHazardAction>(character);
    EXPECT_EQ(character.FreezeFrame, 200);
    EXPECT_EQ(character.FrameToAction, 300);
    State().FrameNumber = 101;
    character.FreezeFrame = 0;
    Run<CharacterApplyHazardAction>(character);
    EXPECT_EQ(character.FreezeFrame, 0);
}

// Every ability with the strength of 40 points, used in the own room by the first of the crew.
class SpecialPowers : public CrewActions {
protected:
    static constexpr int User = 1, Comrade = 2, Boarder = 3;

    void BeginWith(std::string_view key, int stars = 6) {
        InstallDesigns<AbilityDesign>(R"({"1":{"AbilityDesignId":1,"Argument":20,"Key":")" + std::string(key) +
                                      R"("}})");
        Recruit(2,
                R"({"HealthPoint":60,"AbilityDesignId":1,"SciencePoint":2,"EngineeringPoint":2,"PilotPoint":2,)"
                R"("WeaponPoint":2,"DamagePoint":2})",
                stars);
        Recruit(2, R"({"HealthPoint":60})");
        Recruit(1, R"({"HealthPoint":60})");
        Begin();
        Board(Crew(Boarder), RoomAt(20));
        Crew(User).BattleCharacterHp = Crew(Comrade).BattleCharacterHp = 100;
    }
    void Use() { Run<RunCharacterSpecialPowerAction>(Crew(User)); }
};

TEST_F(SpecialPowers, FirstAidHealsWholePointsAndCoolsDown) {
    BeginWith("FIRST_AID");
    Character& user = Crew(User);
    user.SetTargetRoomId(10);  // works anywhere
    const std::pair<int, int> hpAfterFrame[] = {{100, 4100}, {2499, 100}, {2500, 4100}};
    for (const auto& [frame, hp] : hpAfterFrame) {
        State().FrameNumber = frame;
        user.BattleCharacterHp = 100;
        Use();
        EXPECT_EQ(user.BattleCharacterHp, hp) << frame;
    }
    user.BattleCharacterHp = 5990;
    user.FrameCharacterUsedAbility = -2400;
    Use();
    EXPECT_EQ(user.BattleCharacterHp, 6000);
}

TEST_F(SpecialPowers, TheFrozenUseTheirsLater) {
    BeginWith("FIRST_AID");
    Character& user = Crew(User);
    user.FreezeFrame = 5;
    user.GamePlayer->AddCommand({.CommandType = BattleCommandType::UseSpecialPower, .CharacterId = User});
    for (const int hp : {100, 4100}) {
        for (int frame = 0; frame < 4; ++frame) Logic().RunFrame();
        EXPECT_EQ(user.BattleCharacterHp, hp);
    }
}

TEST_F(SpecialPowers, NeedAStar) {
    BeginWith("FIRST_AID", 1);
    Use();
    EXPECT_EQ(Crew(User).BattleCharacterHp, 100);
}

TEST_F(SpecialPowers, HealingRainFallsInHundredthsAndOnlyInTheTargetRoom) {
    BeginWith("HEALING_RAIN");
    Use();
    EXPECT_EQ(Crew(User).BattleCharacterHp, 140);
    EXPECT_EQ(Crew(Comrade).BattleCharacterHp, 140);
    EXPECT_EQ(Crew(Boarder).BattleCharacterHp, 6000);
    Crew(User).SetTargetRoomId(10);
    State().FrameNumber = 5000;
    Use();
    EXPECT_EQ(Crew(Comrade).BattleCharacterHp, 140);
    EXPECT_EQ(Crew(User).FrameCharacterUsedAbility, 5000);  // spent
}

TEST_F(SpecialPowers, CriticalAttackHitsABoarder) {
    BeginWith("CRITICAL_ATTACK");
    Use();
    EXPECT_EQ(Crew(Boarder).BattleCharacterHp, 2000);
}

TEST_F(SpecialPowers, PoisonGasReachesFriendAndFoe) {
    BeginWith("POISON_GAS");
    Use();
    EXPECT_EQ(Crew(User).Bio, 0);
    EXPECT_EQ(Crew(Comrade).Bio, 40);
    EXPECT_EQ(Crew(Boarder).Bio, 40);
}

TEST_F(SpecialPowers, UrgentRepairCanLeaveARoomMoreThanWhole) {
    BeginWith("URGENT_REPAIR");
    Room& room = RoomAt(20);
    room.BattleSystemPower = 790;
    room.Fire = 30;
    Use();
    EXPECT_EQ(room.BattleSystemPower, 830);
    EXPECT_EQ(room.Fire, 0);
    State().FrameNumber = 5000;
    Use();
    EXPECT_EQ(room.BattleSystemPower, 800);
}

TEST_F(SpecialPowers, AColdSnapStopsEnemiesAlone) {
    BeginWith("CRYO_BLAST");
    Use();
    EXPECT_EQ(Crew(Boarder).FreezeFrame, 40);
    for (int id : {User, Comrade}) EXPECT_EQ(Crew(id).FreezeFrame, 0);
    EXPECT_EQ(Crew(User).Freeze, 0);
}

TEST_F(SpecialPowers, ALooseWireStopsARoomOfTheEnemyAlone) {
    BeginWith("SYSTEM_HACK");
    Use();
    EXPECT_EQ(RoomAt(20).EMP, 0);
    State().FrameNumber = 5000;
    Board(Crew(User), RoomAt(10));
    Use();
    EXPECT_EQ(RoomAt(10).EMP, 4000);  // forty seconds
    EXPECT_EQ(Crew(User).Emp, 0);
}

TEST_F(SpecialPowers, SpringCleaningTakesOnlyTheEnemysRoomsApart) {
    BeginWith("ULTRA_DISMANTLE");
    const int own = RoomAt(20).BattleSystemPower, theirs = RoomAt(10).BattleSystemPower;
    Use();
    EXPECT_EQ(RoomAt(20).BattleSystemPower, own);
    State().FrameNumber = 5000;
    Board(Crew(User), RoomAt(10));
    Use();
    EXPECT_LT(RoomAt(10).BattleSystemPower, theirs);
}

TEST_F(SpecialPowers, PhaseShiftLastsSeconds) {
    BeginWith("PHASE_SHIFT");
    Use();
    EXPECT_EQ(Crew(User).InvulnerabilityFrame, 800);
}

TEST_F(SpecialPowers, ASideDoorLeadsIntoTheRoomThatIsTheTarget) {
    BeginWith("TELEPORT");
    Character& user = Crew(User);
    Room& target = RoomAt(10);
    const auto use = [&] {
        user.FrameCharacterUsedAbility = -user.CoolDownFrame();
        Use();
        return user.CurrentGridRoom;
    };
    EXPECT_EQ(use(), &RoomAt(20));
    EXPECT_EQ(user.FreezeFrame, 0);
    EXPECT_EQ(user.FrameCharacterUsedAbility, 1);

    user.SetTargetRoomId(target.Id);
    user.TeleportToGrid = Point(0, 0);
    for (int Room::* shut : {&Room::ProtectRoomFrame, &Room::DisableCount}) {
        target.*shut = 1;
        EXPECT_EQ(use(), &RoomAt(20));
        target.*shut = 0;
    }
    EXPECT_EQ(use(), &target);
    EXPECT_EQ(user.CurrentOnShip, target.GamePlayer->Ship());
    EXPECT_TRUE(target.EnemyBothCurrentTargetCharacters.Contains(User));
    EXPECT_EQ(user.X, 12.5);
    EXPECT_EQ(user.FreezeFrame, 20);
    EXPECT_EQ(user.CharacterMovementStatus, CharacterMovementStatus::Stand);
    EXPECT_EQ(user.TeleportToGrid.X, -1);
}

// The powers of the game's own world, each used by one of those who have it.
class WorldPowers : public CrewActions, public testing::WithParamInterface<int> {
protected:
    static constexpr int User = 1, Comrade = 2, Guard = 3;

    WorldPowers() {
        InstallDesigns<AbilityDesign>(Core::ReadFile(CONTENT_DIR "/designs/AbilityDesigns.json"));
        OrderedMap<int, std::shared_ptr<CharacterDesign>> people;
        Core::ReadJson(Core::ReadFile(CONTENT_DIR "/designs/CharacterDesigns.json"), people);
        const auto user = std::ranges::find_if(people, [](const auto& entry) {
            const AbilityDesign* const power = entry.second->AbilityDesign();
            return power && power->Power() == AbilityKey(GetParam());
        });
        Recruit(1, Core::ToJson(*user->second), 6);
        for (int shipId : {1, 2}) Recruit(shipId, R"({"HealthPoint":60})");
        Begin();
    }

    // In hit points or seconds, whatever the power gives or takes.
    double Effect() {
        using enum AbilityKey;
        Character &user = Crew(User), &comrade = Crew(Comrade), &guard = Crew(Guard);
        Room &own = RoomAt(10), &other = RoomAt(20);
        const AbilityKey power{GetParam()};
        if (power == TELEPORT) user.SetTargetRoomId(other.Id), user.TeleportToGrid = Point(1, 0);
        constexpr std::array forBoarders{SYSTEM_HACK, ULTRA_DISMANTLE, POISON_GAS, CRITICAL_ATTACK,
                                         ARSON,       CRYO_BLAST,      BLAZE_WALK};
        if (std::ranges::find(forBoarders, power) != forBoarders.end()) Board(user, other);
        user.BattleCharacterHp = comrade.BattleCharacterHp = own.BattleSystemPower = 100;
        own.AssignedPower = 1;
        const double guarded = other.BattleSystemPower, guardHp = guard.BattleCharacterHp;
        Run<RunCharacterSpecialPowerAction>(user);
        for (int second = 1; second <= 5; ++second) {
            State().FrameNumber = second * FramesPerSecond;
            Run<CharacterCheckBuffDebuffAction>(guard);
        }
        switch (power) {
            case FIRST_AID: return (user.BattleCharacterHp - 100) / 100.0;
            case HEALING_RAIN: return (comrade.BattleCharacterHp - 100) / 100.0;
            case URGENT_REPAIR: return (own.BattleSystemPower - 100) / 100.0;
            case RUSH_COMMAND: return (own.RushAbilityToFrame - 1.0) / FramesPerSecond;
            case SYSTEM_HACK: return other.EMP / 100;
            case ULTRA_DISMANTLE: return (guarded - other.BattleSystemPower) / 100;
            case CRYO_BLAST: return static_cast<double>(guard.FreezeFrame) / FramesPerSecond;
            case TELEPORT: return user.CurrentGridRoom == &other ? 10 : 0;
            case PHASE_SHIFT: return static_cast<double>(user.InvulnerabilityFrame) / FramesPerSecond;
            case STASIS_SHIELD: return static_cast<double>(own.ProtectRoomFrame) / FramesPerSecond;
            case BLOODLUST: return static_cast<double>(user.BloodlustFrame) / FramesPerSecond;
            default: return (guardHp - guard.BattleCharacterHp) / 100;
        }
    }
};

TEST_P(WorldPowers, CanBeFelt) { EXPECT_GE(Effect(), 2); }

INSTANTIATE_TEST_SUITE_P(Each, WorldPowers, testing::Range(1, 16));

}  // namespace
}  // namespace SharedModel
