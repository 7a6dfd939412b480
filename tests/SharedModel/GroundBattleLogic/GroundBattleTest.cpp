#include <gtest/gtest.h>

#include <algorithm>

#include "SharedModel/GameLogic/PlainStats.h"
#include "SharedModel/GameLogic/StoredCourse.h"
#include "SharedModel/GroundBattleLogic/Actions/BuffActions.h"
#include "SharedModel/GroundBattleLogic/Actions/DamageActions.h"
#include "SharedModel/GroundBattleLogic/Actions/SpecialPowerActions.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {
namespace {

constexpr int Fighter = 1, Medic = 2, Firebrand = 3, Ghost = 4;

// Ship 1 attacks ship 2. Crew members have the ids 11, 12 and so on, and 21, 22 and so on.
class GroundBattle : public testing::Test {
protected:
    GroundBattle() {
        InstallPlainStats();
        InstallDesigns<CharacterDesign>(R"({
            "1":{"Id":1,"HealthPoint":10,"DamagePoint":2,"AccuracyPoint":60,"DodgePoint":20,"StaminaPoint":3},
            "2":{"Id":2,"HealthPoint":10,"AccuracyPoint":60,"AbilityDesignId":5},
            "3":{"Id":3,"HealthPoint":10,"DamagePoint":1,"AccuracyPoint":200,"EMPResistancePoint":150},
            "4":{"Id":4}})");
        InstallDesigns<AbilityDesign>(R"({"5":{"Id":5,"Key":"FIRST_AID","Argument":10}})");
        // All but a blow, a repeater for the second in the row, and a frost thrower for those at the back.
        InstallDesigns<ItemDesign>(R"({
            "6":{"ItemDesignId":6,"ItemType":5,"ItemSubType":8,"FireDamageMultiplier":1,"EmpDamageMultiplier":2,
                "FreezeDamageMultiplier":3,"BioDamageMultiplier":4},
            "7":{"ItemDesignId":7,"ItemType":5,"ItemSubType":8,"PhysicalDamageMultiplier":1,"Reload":160,"Volley":3,
                "VolleyDelay":10,"WeaponTargetPreferenceType":1,"WeaponAttackDistanceType":1},
            "8":{"ItemDesignId":8,"ItemType":5,"ItemSubType":8,"PhysicalDamageMultiplier":0.5,"FreezeDamageMultiplier":1,
                "WeaponDamageRangeType":1,"WeaponTargetPreferenceType":2}})");
    }

    // The designs of the crew, wave by wave.
    using Waves = std::vector<std::vector<int>>;
    void Begin(const Waves& attackers, const Waves& defenders, std::string_view commands = "") {
        _battle = std::make_shared<Battle>();
        _battle->BattleDate = DateTime::Of(2020, 1, 1);
        _battle->RandomSeed = 7;
        _battle->BattleType = BattleType::GroundBattle;
        _battle->Commands = commands;
        _logic = std::make_unique<GroundBattleLogic>(_battle, std::vector{SideOf(1, attackers), SideOf(2, defenders)});
        _logic->State().Log.IsEnable = true;
    }
    GroundBattleState& State() { return _logic->State(); }
    GroundBattlePlayer& Side(int ship) {
        return ship == 1 ? *State().AttackingPlayers[0] : *State().DefendingPlayers[0];
    }
    Character& Crew(int id) {
        for (const auto& wave : *Side(id / 10).BattleShipDetail->GroundBattleCharacters)
            for (const auto& character : wave)
                if (character->Id == id) return *character;
        throw Core::ArgumentError("No such crew member");
    }
    void RunTo(int frame) {
        while (State().FrameNumber < frame) _logic->RunFrame();
    }
    template <class Action, class... Arguments>
    void Run(Arguments&&... arguments) {
        Action action(State(), std::forward<Arguments>(arguments)...);
        RunAction(State(), action);
    }
    std::vector<int> Places(int ship) {  // ids from front to back
        std::vector<int> ids;
        for (int place = 0; const Character* character = Side(ship).GetCharacterByPosition(place); ++place)
            ids.push_back(character->Id);
        return ids;
    }
    bool WasLogged(std::string_view text) {
        return std::ranges::any_of(State().Log.History(),
                                   [&](const auto& line) { return line.find(text) != std::string::npos; });
    }

    std::shared_ptr<Battle> _battle;
    std::unique_ptr<GroundBattleLogic> _logic;

private:
    static std::shared_ptr<BattleShipDetail> SideOf(int shipId, const Waves& waves) {
        auto detail = std::make_shared<BattleShipDetail>();
        detail->BattleShip = std::make_shared<BattleShip>();
        detail->BattleShip->ShipId = detail->BattleShip->GroupIndex = shipId;
        detail->BattleShip->UserName = "Captain " + std::to_string(shipId);
        detail->GroundBattleCharacters = std::make_shared<std::vector<std::vector<std::shared_ptr<Character>>>>();
        int id = shipId * 10;
        for (const std::vector<int>& wave : waves) {
            auto& crew = detail->GroundBattleCharacters->emplace_back();
            for (int design : wave) {
                Character character;
                character.Id = ++id;
                character.CharacterDesignId = design;
                character.AvailableDate = DateTime::Of(2019, 1, 1);
                crew.push_back(Character::GenerateGroundBattleCharacter(character, static_cast<int>(crew.size()), {}));
                if (design != Firebrand) continue;
                crew.back()->CharacterLayout = std::make_shared<CharacterLayout>();
                crew.back()->CharacterLayout->ItemLayouts.emplace_back().DesignId = 6;
            }
        }
        return detail;
    }
};

TEST_F(GroundBattle, TakesTheSameCourseTwice) {
    struct Course {
        std::vector<std::string> Log;
        uint32_t Chance;
        int EndsAt;
        OutcomeType Outcome;
        bool operator==(const Course&) const = default;
    };
    const auto fight = [&] {
        Begin({{Fighter, Fighter, Medic}, {Fighter, Firebrand}}, {{Fighter, Fighter}, {Fighter}});
        _logic->Run();
        return Course{State().Log.History(), State().GameRand.State(), _battle->FrameNumberBattleEnds,
                      _battle->OutcomeType};
    };
    const Course first = fight();
    EXPECT_EQ(first.Outcome, OutcomeType::AttackerWon);
    EXPECT_EQ(_logic->Winners(), &State().AttackingPlayers);
    EXPECT_GT(first.EndsAt, 120);
    EXPECT_EQ(State().FrameNumber, first.EndsAt);
    EXPECT_EQ(Side(2).DeadCharacters.size(), 3u);
    EXPECT_TRUE(WasLogged("Winner is Captain 1"));
    EXPECT_TRUE(fight() == first);
}

TEST_F(GroundBattle, StoredBattlesTakeTheStoredCourse) {
    ExpectStoredCourses(TESTS_DIR "/SharedModel/GroundBattleLogic/Battles", 5,
                        [](const StoredBattle& stored) { return stored.BeginOnGround(); });
}

TEST_F(GroundBattle, WatchedBattleWaitsAndEndsTheSame) {
    struct Watcher : GroundBattleView {
        float UpdateCharacterPosition(const Character&, const Character&, float) override { return 0.5f; }
        void GenerateCharacter(const GroundBattlePlayer& player) override { ++Waves; }
        void UpdateCharacterDead(const Character& character) override { ++Dead; }
        int Waves = 0, Dead = 0;
    } watcher;
    const Waves attackers{{Fighter, Fighter}}, defenders{{Fighter}, {Medic}};
    Begin(attackers, defenders);
    _logic->Run();
    const uint32_t chance = State().GameRand.State();
    const int endsAt = _battle->FrameNumberBattleEnds;

    Begin(attackers, defenders);
    float longest = 0;
    State().View = &watcher;
    State().WaitForAnimation = [&](float seconds) { longest = std::max(longest, seconds); };
    _logic->Run();
    EXPECT_EQ(State().GameRand.State(), chance);
    EXPECT_EQ(_battle->FrameNumberBattleEnds, endsAt);
    EXPECT_EQ(longest, 0.5f);
    EXPECT_EQ(watcher.Waves, 3);
    EXPECT_EQ(watcher.Dead, static_cast<int>(Side(1).DeadCharacters.size() + Side(2).DeadCharacters.size()));
}

TEST_F(GroundBattle, FirstWaveIsMadeReadyAndStrikesAfterItsReload) {
    Begin({{Fighter}}, {{Medic, Fighter}});
    EXPECT_FALSE(_logic->IsEnd());
    _logic->RunFrame();
    EXPECT_EQ(State().FrameNumber, 1);
    const Character& fighter = Crew(11);
    EXPECT_EQ(fighter.BattleCharacterHp, 1000);
    EXPECT_EQ(fighter.Stamina, 120);
    EXPECT_EQ(fighter.FrameToAction, 121);
    EXPECT_EQ(Crew(22).GroundBattlePosition(), 4);

    // One draw for the luck and one for the aim of each blow.
    RunTo(120);
    EXPECT_EQ(State().GameRand.State(), 7u);
    RunTo(121);
    XorshiftRandom expected(7);
    for (int i = 0; i < 4; ++i) expected.Next();
    EXPECT_EQ(State().GameRand.State(), expected.State());
    EXPECT_EQ(fighter.FrameToAction, 241);
}

TEST_F(GroundBattle, OneWithoutHitPointsLeavesItsPlaceToTheNext) {
    Begin({{Fighter}}, {{Ghost, Fighter, Fighter}});
    RunTo(1);
    EXPECT_EQ(Places(2), (std::vector{22, 23}));
    for (int id : {22, 23}) EXPECT_EQ(Crew(id).BattleCharacterHp, 1000);
}

TEST_F(GroundBattle, NextWaveComesWhenTheLastFell) {
    Begin({{Fighter}}, {{Fighter}, {Fighter, Fighter, Fighter}});
    RunTo(1);
    EXPECT_EQ(Side(2).AvailableGBPositions(), std::vector{1});
    Run<GBCharacterTakeDamageAction>(Crew(21), 1000);
    EXPECT_FALSE(_logic->IsEnd());
    RunTo(2);
    EXPECT_EQ(Places(2), (std::vector{22, 23, 24}));
    EXPECT_EQ(Crew(24).GroundBattlePosition(), 4);
    EXPECT_TRUE(WasLogged("[Captain 2]Next wave jumps in. 0 waves left."));
    EXPECT_EQ(Crew(22).BattleCharacterHp, 1000);
    EXPECT_EQ(Crew(22).FrameToAction, 122);

    for (int id : {22, 23, 24}) Run<GBCharacterTakeDamageAction>(Crew(id), 1000);
    RunTo(3);
    EXPECT_EQ(_battle->OutcomeType, OutcomeType::AttackerWon);
    EXPECT_EQ(_battle->FrameNumberBattleEnds, 3);
    EXPECT_TRUE(_logic->IsEnd());
}

TEST_F(GroundBattle, BothFallenIsADrawAndSoIsTheLimit) {
    Begin({{Fighter}}, {{Fighter}});
    RunTo(1);
    for (int id : {11, 21}) Run<GBCharacterTakeDamageAction>(Crew(id), 1000);
    RunTo(2);
    EXPECT_EQ(_battle->OutcomeType, OutcomeType::Draw);
    EXPECT_EQ(_logic->Winners(), nullptr);

    Begin({{Medic}}, {{Medic}});
    _battle->FrameLimit = 9000;
    _logic->Run();
    EXPECT_EQ(State().FrameNumber, 7200);
    EXPECT_EQ(_battle->OutcomeType, OutcomeType::Draw);
}

// The attackers count as those who fled, whoever gave the command.
TEST_F(GroundBattle, EscapeEndsItAtOnce) {
    Begin({{Fighter}}, {{Fighter}}, R"({"2":[{"ct":7,"f":30}]})");
    _logic->Run();
    EXPECT_EQ(State().FrameNumber, 30);
    EXPECT_EQ(_battle->BattleEndFrame, 30);
    EXPECT_EQ(_battle->OutcomeType, OutcomeType::AttackerRetreated);
    EXPECT_EQ(_logic->Winners(), &State().DefendingPlayers);
}

TEST_F(GroundBattle, CrewMovesByTheCommandsOfPlayerAndAI) {
    InstallDesigns<ConditionType>(R"({"1":{"Id":1,"ConditionTypeCategory":7,"ConditionTypeParameter":5,
        "ConditionTypeComparison":0,"ConditionTypeParameterValue":0}})");
    InstallDesigns<ActionType>(R"({"1":{"Id":1,"ActionTypeCategory":5,"ActionTypeKey":"GBMoveBackward"}})");
    Begin({{Medic, Medic, Medic}}, {{Medic}},
          R"({"1":[{"ct":12,"c":12,"f":5,"p":1},{"ct":12,"c":13,"f":6,"p":2},{"ct":12,"c":99,"f":6,"p":2},
              {"ct":12,"c":13,"f":7,"p":9}]})");
    Crew(11).TargetCharacterAILayout.push_back({0, 1, 1});
    RunTo(5);
    EXPECT_EQ(Places(1), (std::vector{12, 11, 13}));
    EXPECT_FALSE(Crew(12).IsChangePositionAIActive);
    RunTo(6);
    EXPECT_TRUE(WasLogged("Cannot move Backward, there's not move position for this action"));
    RunTo(121);
    EXPECT_EQ(Places(1), (std::vector{12, 13, 11}));
    EXPECT_TRUE(Crew(11).IsChangePositionAIActive);

    // Given while this frame still runs, a move waits for the next one.
    Command forward;
    forward.CommandType = BattleCommandType::ChangeGroundBattlePosition;
    forward.CharacterId = 11;
    forward.Parameter = static_cast<int>(GBChangePositionType::Forward);
    Crew(11).FrameToAction = 121;
    EXPECT_EQ(Side(1).AddCommand(forward).Frame, 122);
    RunTo(122);
    EXPECT_EQ(Places(1), (std::vector{12, 11, 13}));

    // Whoever dies before its move leaves the others where they are.
    Crew(13).Bio = 2000;
    Crew(13).GBChangePositionManualCommands.Set(160, forward);
    RunTo(160);
    EXPECT_EQ(Places(1), (std::vector{12, 11}));
}

// A record also names the crew of later waves, and may hold what no battle on the ground knows.
TEST_F(GroundBattle, TakesTheSameCourseFromTheRecordOfItsCommands) {
    const Waves attackers = {{Fighter, Fighter, Medic}, {Fighter, Firebrand, Fighter}},
                defenders = {{Fighter, Fighter}};
    OrderedMap<int, std::vector<Command>> record;
    record[1].push_back({.CommandType = BattleCommandType::SetPower, .RoomId = 5, .Frame = 9});
    Begin(attackers, defenders);
    BattleCourse course;
    _logic->Run([&] {
        course.push_back(BattleDigest::Of(State()));
        if (State().FrameNumber % 50) return;
        for (const int id : {11, 12, 13, 14, 15, 16}) {
            Command move{.CommandType = BattleCommandType::ChangeGroundBattlePosition, .CharacterId = id};
            move.Parameter = static_cast<int>(id % 2 ? GBChangePositionType::Forward : GBChangePositionType::Backward);
            record[1].push_back(Side(1).AddCommand(move));
        }
        if (State().FrameNumber == 1000) record[1].push_back(Side(1).AddCommand({BattleCommandType::Escape}));
    });
    Begin(attackers, defenders, Core::ToJson(record));
    BattleCourse again;
    _logic->Run([&] { again.push_back(BattleDigest::Of(State())); });
    EXPECT_EQ(DifferenceBetween(again, TextOf(course)), "");
}

TEST_F(GroundBattle, BlowsMeetWhoStandsInFront) {
    Begin({{Fighter}}, {{Medic, Medic, Medic}}, R"({"2":[{"ct":12,"c":21,"f":5,"p":2}]})");
    RunTo(5);
    EXPECT_EQ(Places(2), (std::vector{22, 21, 23}));
    RunTo(500);
    EXPECT_LT(Crew(22).BattleCharacterHp, 1000);
    EXPECT_EQ(Crew(21).BattleCharacterHp, 1000);
}

TEST_F(GroundBattle, DeadLeaveTheRowAndSomeReturnOnce) {
    Begin({{Fighter}}, {{Fighter, Fighter, Fighter}});
    RunTo(1);
    Character &first = Crew(21), &second = Crew(22);
    first.CollectionEnhancementType = EnhancementType::ResurrectSkill;
    first.CollectionEnhancementValue = 100;
    Run<GBCharacterTakeDamageAction>(first, 5000);
    EXPECT_EQ(first.BattleCharacterHp, 100);
    EXPECT_EQ(Places(2).size(), 3u);

    const uint32_t before = State().GameRand.State();
    Run<GBCharacterTakeDamageAction>(first, 100);
    EXPECT_NE(State().GameRand.State(), before);  // the spent skill draws all the same
    EXPECT_EQ(first.BattleCharacterHp, -1);
    EXPECT_EQ(Places(2), (std::vector{22, 23}));
    EXPECT_EQ(Side(2).DeadCharacters, std::vector{&first});
    EXPECT_EQ(first.FrameCharacterDied, 1);
    first.CollectionEnhancementValue = 100;
    Run<GBCharacterTakeDamageAction>(first, 100);
    EXPECT_EQ(first.BattleCharacterHp, -1);
    EXPECT_EQ(Side(2).DeadCharacters.size(), 1u);

    second.InvulnerabilityFrame = 1;
    Run<GBCharacterTakeDamageAction>(second, 400);
    EXPECT_EQ(second.BattleCharacterHp, 1000);
    Run<GBUpdateCharacterBattleHpAction>(second, 7000);
    EXPECT_EQ(second.BattleCharacterHp, 1000);
}

TEST_F(GroundBattle, EffectsHurtOnceASecondAndHoldUpNobodyElse) {
    Begin({{Medic}}, {{Medic, Medic, Firebrand}});
    RunTo(39);
    Run<GBCharacterAddEmpAction>(Crew(21), 250);
    Run<GBCharacterAddBioAction>(Crew(22), 30);
    Run<GBCharacterAddEmpAction>(Crew(23), 200);
    EXPECT_EQ(Crew(23).Emp, -100);  // resists by half more than all of it
    EXPECT_EQ(Crew(21).BattleCharacterHp, 1000);
    RunTo(40);
    EXPECT_EQ(Crew(21).BattleCharacterHp, 750);
    EXPECT_EQ(Crew(22).BattleCharacterHp, 970);
    RunTo(120);
    EXPECT_EQ(Crew(21).BattleCharacterHp, 550);
    EXPECT_EQ(Crew(21).Emp, -50);
    EXPECT_EQ(Crew(22).BattleCharacterHp, 970);
    EXPECT_EQ(Crew(22).Bio, -20);
}

TEST_F(GroundBattle, FireBurnsAWholeSideForItsTime) {
    Begin({{Firebrand}}, {{Medic, Medic}});
    RunTo(1);
    Run<GBGroundBattlePlayerAddFireAction>(Side(2), 150);
    EXPECT_EQ(Side(2).FireGoneAtFrame, 81);
    RunTo(81);
    EXPECT_EQ(Side(2).Fire, 0);
    for (int id : {21, 22}) EXPECT_EQ(Crew(id).BattleCharacterHp, 970);

    // No blow and no draw, but all else.
    const uint32_t before = State().GameRand.State();
    const int volley = Crew(11).CurrentStatus().Volley;
    Run<GBCharacterTakeCharacterDamageAction>(Crew(21), Crew(11));
    EXPECT_EQ(State().GameRand.State(), before);
    EXPECT_EQ(Side(2).Fire, 100);
    EXPECT_EQ(Crew(21).Emp, 200);
    EXPECT_EQ(Crew(21).Freeze, 300);
    EXPECT_EQ(Crew(21).Bio, 400);
    EXPECT_EQ(Crew(11).CurrentStatus().Volley, volley - 1);
}

TEST_F(GroundBattle, MedicsHealTheMostHurt) {
    Begin({{Medic, Fighter, Fighter, Fighter}}, {{Medic}});
    RunTo(120);
    Crew(11).CollectionEnhancementType = EnhancementType::MedicalSkill;
    Crew(11).CollectionEnhancementValue = 50.5;
    Crew(12).BattleCharacterHp = 600;
    Crew(13).BattleCharacterHp = Crew(14).BattleCharacterHp = 500;
    RunTo(121);
    EXPECT_EQ(Crew(12).BattleCharacterHp, 600);
    EXPECT_EQ(Crew(13).BattleCharacterHp, 551);
    EXPECT_EQ(Crew(14).BattleCharacterHp, 500);
}

TEST_F(GroundBattle, FirstAidHealsUpToTheFullHitPoints) {
    Begin({{Medic}}, {{Medic}});
    RunTo(1);
    Character& medic = Crew(11);
    medic.Stars = 6;
    medic.SciencePoint = 8;
    medic.BattleCharacterHp = 900;
    State().FrameNumber = 5000;
    Run<GBRunCharacterSpecialPowerAction>(medic);
    EXPECT_EQ(medic.BattleCharacterHp, 980);
    EXPECT_EQ(medic.FrameCharacterUsedAbility, 5000);
    Run<GBRunCharacterSpecialPowerAction>(medic);
    EXPECT_EQ(medic.BattleCharacterHp, 980);
    medic.FrameCharacterUsedAbility = 0;
    Run<GBRunCharacterSpecialPowerAction>(medic);
    EXPECT_EQ(medic.BattleCharacterHp, 1000);
}

TEST_F(GroundBattle, RefusesCrewThatWasNotMadeForIt) {
    EXPECT_THROW(Begin({}, {{Fighter}}), Core::ArgumentError);
    Begin({{Fighter}}, {{Fighter}});
    auto detail = Side(1).BattleShipDetail;
    Crew(11).GroundBattlePositionIndex.reset();
    EXPECT_THROW(GroundBattleLogic(_battle, {detail, Side(2).BattleShipDetail}), Core::ArgumentError);
}

}  // namespace
}  // namespace SharedModel
