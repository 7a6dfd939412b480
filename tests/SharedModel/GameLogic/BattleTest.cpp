#include <fmt/format.h>
#include <gtest/gtest.h>

#include "SharedModel/GameLogic/AICandidates.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/RandomBattle.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"
#include "SharedModel/GameLogic/StoredCourse.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {
namespace {

BattleCourse Fight(const StoredBattle& stored, BattleView* view = nullptr) {
    const std::unique_ptr<GameLogic> battle = stored.Begin();
    battle->State().View = view;
    return CourseOf(*battle);
}

// Whoever watches changes nothing.
struct Watcher : BattleView {
    void MissileShoot(const Missile&) override { ++Shots; }
    void UpdateCharacterPosition(const Character&) override { ++Steps; }
    int Shots = 0, Steps = 0;
};

int Setting(const char* name, int standard) {
    const char* const text = std::getenv(name);
    return text ? std::atoi(text) : standard;
}

// scripts/fight fights thousands instead of a few.
const int battles = Setting("BATTLES", 60), first = Setting("FIRST_BATTLE", 1);

TEST(Battles, TakeTheSameCourseTwiceWithAndWithoutAView) {
    InstallBattleDesigns();
    Watcher watcher;
    for (int seed = first; seed < first + battles; ++seed) {
        SCOPED_TRACE(seed);
        const StoredBattle stored = MakeRandomBattle(static_cast<uint32_t>(seed));
        ASSERT_EQ(DifferenceBetween(Fight(stored), TextOf(Fight(stored, &watcher))), "");
    }
    EXPECT_GT(watcher.Shots, battles);
    EXPECT_GT(watcher.Steps, battles);
}

TEST(Battles, ShowEachShotOnceAndToItsEnd) {
    struct : BattleView {
        void MissileShoot(const Missile& missile) override { Leave(missile); }
        void AntiCraftShot(const Room&, const Missile& missile) override { Leave(missile); }
        void CraftShoot(const Craft&, const Room&, const Missile& missile) override { Leave(missile); }
        void DestroyMissileEntity(const Missile& missile) override { Flying.erase(&missile); }
        void Leave(const Missile& missile) {
            ++Shots;
            Twice += !Flying.insert(&missile).second;
        }
        std::set<const Missile*> Flying;
        int Shots = 0, Twice = 0;
    } view;
    InstallBattleDesigns();
    for (uint32_t seed = 1; seed <= 30; ++seed) {
        const std::unique_ptr<GameLogic> battle = MakeRandomBattle(seed).Begin();
        battle->State().View = &view;
        battle->Run();
        for (const Missile* missile : battle->State().Missiles) view.Flying.erase(missile);
        EXPECT_TRUE(view.Flying.empty()) << "battle " << seed;
    }
    EXPECT_GT(view.Shots, 100);
    EXPECT_EQ(view.Twice, 0);
}

TEST(Battles, ShowNoHitWhereSomebodyDodged) {
    struct : BattleView {
        void CharacterDodge(const Character& character) override { ++Dodges, Dodged = &character; }
        void CharacterPlayTakeDamageAnimation(const Character& character, bool, CharacterStatType type) override {
            HitAll += Dodged == &character && type == CharacterStatType::PhysicalDamage;
            Dodged = nullptr;
        }
        void CharacterDamageBattleLabel(const Character&, double) override { Dodged = nullptr; }
        const Character* Dodged = nullptr;
        int Dodges = 0, HitAll = 0;
    } view;
    InstallBattleDesigns();
    for (uint32_t seed = 1; seed <= 30; ++seed) {
        const std::unique_ptr<GameLogic> battle = MakeRandomBattle(seed).Begin();
        battle->State().View = &view;
        battle->Run();
    }
    EXPECT_GT(view.Dodges, 0);
    EXPECT_EQ(view.HitAll, 0);
}

// Whoever changes a room or its boarders must say so, or crew members walk to rooms that are full or destroyed.
TEST(Battles, KnowInEveryFrameWhereBoardersFindAPlace) {
    InstallBattleDesigns();
    size_t places = 0;
    for (uint32_t seed = 1; seed <= 15; ++seed) {
        const std::unique_ptr<GameLogic> battle = MakeRandomBattle(seed).Begin();
        battle->Run([&] {
            if (HasFatalFailure()) return;
            for (const auto& [key, player] : battle->State().GamePlayers)
                for (const ActionType* action : ActionType::AllDesignsList()) {
                    const RoomList& known = player->RoomsForBoarders(*action);
                    ASSERT_EQ(known, AICandidates::ListRoomsForBoarder(nullptr, *player->Ship(), *action))
                        << "battle " << seed << ", frame " << battle->State().FrameNumber;
                    places += known.size();
                }
        });
        if (HasFatalFailure()) return;
    }
    EXPECT_GT(places, 0u);
}

// The server and every replay know only the record of what was ordered.
TEST(Battles, TakeTheSameCourseFromTheRecordOfTheirCommands) {
    InstallBattleDesigns();
    std::set<BattleCommandType> given;
    for (int seed = first; seed < first + battles; ++seed) {
        StoredBattle stored = MakeRandomBattle(static_cast<uint32_t>(seed), {.Commands = 60});
        OrderedMap<int, std::vector<Command>> orders, record;
        Core::ReadJson(stored.Battle->Commands, orders);
        stored.Battle->Commands = "";
        const std::unique_ptr<GameLogic> battle = stored.Begin();
        GameState& state = battle->State();
        const auto giveOrders = [&](int frame) {
            for (const GameState::PlayerGroup& group : {state.AttackingPlayers, state.DefendingPlayers})
                for (const auto& player : group)
                    for (Command command : orders[player->Ship()->Id]) {
                        const bool isNow = command.Frame / 80 * 90 == frame;  // mostly early, some too late
                        if (!isNow || command.CommandType == BattleCommandType::None ||
                            command.CommandType == BattleCommandType::SelectCharacter)
                            continue;
                        if (command.CommandType == BattleCommandType::UseItem) command.RoomId = command.CharacterId = 0;
                        record[player->Ship()->Id].push_back(player->AddCommand(command));
                        given.insert(command.CommandType);
                    }
        };
        giveOrders(0);
        BattleCourse course;
        battle->Run([&] {
            if (state.IsSecondFrame()) course.push_back(BattleDigest::Of(state));
            giveOrders(state.FrameNumber);
        });
        course.push_back(BattleDigest::Of(state));
        stored.Battle->Commands = Core::ToJson(record);
        ASSERT_EQ(DifferenceBetween(Fight(stored), TextOf(course)), "") << "battle " << seed;
    }
    EXPECT_EQ(given.size(), 10u);  // every kind that players can give to ships
}

TEST(Battles, EndWhereTheStoredOnesEnd) {
    InstallBattleDesigns();
    BattleCourse course = Fight(MakeRandomBattle(1));
    const std::string whole = TextOf(course);
    EXPECT_EQ(DifferenceBetween(course, whole), "");
    course.pop_back();
    EXPECT_NE(DifferenceBetween(course, whole), "");
    EXPECT_NE(DifferenceBetween(Fight(MakeRandomBattle(1)), TextOf(course)), "");
}

// Wherever a battle comes from, a sentence tells what it lacks. What is null in a list is nothing.
TEST(Battles, FromOutsideFightOrSayWhatIsMissing) {
    InstallBattleDesigns();
    const std::string whole = MakeRandomBattle(1).ToJson();
    const auto fight = [](const std::string& text) { StoredBattle::Read(text)->Begin()->Run(); };
    for (const char* list : {"Ships", "BattleShips", "ShipLayouts", "Rooms", "Characters", "Items"}) {
        const std::string start = "\"" + std::string(list) + "\":[";
        ASSERT_TRUE(whole.find(start) != std::string::npos) << list;
        EXPECT_NO_THROW(fight(Core::ReplaceAll(whole, start, start + "null,"))) << list;
    }
    for (const char* text : {"", "null", "{}", R"({"Battle":{},"Ships":[null]})"})
        EXPECT_ANY_THROW(fight(text)) << text;
    for (const char* member : {"\"Ships", "\"BattleShips", "Layout"})
        EXPECT_ANY_THROW(fight(Core::ReplaceAll(whole, member, "Gone"))) << member;
    EXPECT_ANY_THROW(fight(Core::ReplaceAll(whole, R"("GroupIndex":2)", R"("GroupIndex":1)")));
}

TEST(Battles, TakeTheStoredCourse) {
    ExpectStoredCourses(TESTS_DIR "/SharedModel/GameLogic/Battles", 10,
                        [](const StoredBattle& stored) { return stored.Begin(); });
}

// One number for each of many small battles: a change that shall alter no rule alters none of them. What does alter
// them needs another number of the rules, or games would show each other's battles wrongly.
TEST(Battles, OfManyKindsTakeTheStoredCourse) {
    InstallBattleDesigns();
    const std::string file = TESTS_DIR "/SharedModel/GameLogic/Battles/Random.courses";
    std::vector<std::string> courses = {fmt::format("RulesOfBattle {}", RulesOfBattle)};
    for (uint32_t seed = 1; seed <= 300; ++seed) {
        const std::unique_ptr<GameLogic> battle = MakeRandomBattle(seed).Begin();
        uint64_t course = 0;
        battle->Run([&] {
            if (battle->State().FrameNumber % 40 == 0)
                course = (course ^ BattleDigest::Of(battle->State()).Hash) * 0x9E3779B97F4A7C15;
        });
        courses.push_back(fmt::format("{} {:016x}", seed, course));
    }
    std::string stored = Core::ReadFile(file);
    if (const std::string now = Core::Join(courses, "\n"); std::getenv("SAVE_BATTLES") && now != stored) {
        ASSERT_FALSE(stored.starts_with(courses[0] + "\n")) << "Battles have changed: raise the number first.";
        Core::WriteFile(file, stored = now);
    }
    const std::vector<std::string_view> expected = Core::SplitKeepEmpty(stored, '\n');
    ASSERT_EQ(courses.size(), expected.size());
    for (size_t i = 0; i < courses.size(); ++i) ASSERT_EQ(courses[i], expected[i]) << HowToStoreCourses;
}

}  // namespace
}  // namespace SharedModel
