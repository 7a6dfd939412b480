#include <fmt/format.h>
#include <gtest/gtest.h>

#include "SharedModel/GameLogic/AICandidates.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/RandomBattle.h"
#include "SharedModel/GameLogic/StoredCourse.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {
namespace {

std::vector<BattleDigest> Fight(const StoredBattle& stored, BattleView* view = nullptr) {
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
TEST(Battles, TakeTheSameCourseTwiceWithAndWithoutAView) {
    InstallBattleDesigns();
    const int battles = Setting("BATTLES", 60), first = Setting("FIRST_BATTLE", 1);
    Watcher watcher;
    for (int seed = first; seed < first + battles; ++seed) {
        SCOPED_TRACE(seed);
        const StoredBattle stored = MakeRandomBattle(static_cast<uint32_t>(seed));
        ExpectSame(Fight(stored), LinesOf(Fight(stored, &watcher)));
        if (HasFatalFailure()) return;
    }
    EXPECT_GT(watcher.Shots, battles);
    EXPECT_GT(watcher.Steps, battles);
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

TEST(Battles, TakeTheStoredCourse) {
    InstallBattleDesigns();
    ExpectStoredCourses(TESTS_DIR "/SharedModel/GameLogic/Battles", 10,
                        [](const StoredBattle& stored) { return stored.Begin(); });
}

// One number for each of many small battles: a change that shall alter no rule alters none of them.
TEST(Battles, OfManyKindsTakeTheStoredCourse) {
    InstallBattleDesigns();
    const std::string file = TESTS_DIR "/SharedModel/GameLogic/Battles/Random.courses";
    std::vector<std::string> courses;
    for (uint32_t seed = 1; seed <= 300; ++seed) {
        const std::unique_ptr<GameLogic> battle = MakeRandomBattle(seed).Begin();
        uint64_t course = 0;
        battle->Run([&] {
            if (battle->State().FrameNumber % 40 == 0)
                course = (course ^ BattleDigest::Of(battle->State()).Hash) * 0x9E3779B97F4A7C15;
        });
        courses.push_back(fmt::format("{} {:016x}", seed, course));
    }
    if (std::getenv("SAVE_BATTLES")) Core::WriteFile(file, Core::Join(courses, "\n"));
    const std::string stored = Core::ReadFile(file);
    const std::vector<std::string_view> expected = Core::SplitKeepEmpty(stored, '\n');
    ASSERT_EQ(courses.size(), expected.size());
    for (size_t i = 0; i < courses.size(); ++i) ASSERT_EQ(courses[i], expected[i]);
}

}  // namespace
}  // namespace SharedModel
