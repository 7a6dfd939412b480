#pragma once
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "Core/Files.h"
#include "Core/Strings.h"
#include "SharedModel/GameLogic/BattleDigest.h"
#include "SharedModel/GameLogic/StoredBattle.h"

namespace SharedModel {

// Fights a battle of either kind to its end.
template <class Logic>
BattleCourse CourseOf(Logic& battle) {
    BattleCourse course;
    battle.Run([&] {
        if (battle.State().IsSecondFrame()) course.push_back(BattleDigest::Of(battle.State()));
    });
    course.push_back(BattleDigest::Of(battle.State()));
    return course;
}

inline constexpr const char* HowToStoreCourses =
    "\nWhere a rule has changed on purpose, SAVE_BATTLES=1 stores the courses anew.";

// Stored battles lie beside the digests that they had when they were stored: on every machine and in every build the
// same.
template <class Begin>
void ExpectStoredCourses(const std::filesystem::path& folder, int leastCount, Begin begin) {
    int count = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() != ".json") continue;
        const std::string digests = std::filesystem::path(entry.path()).replace_extension(".digests").string();
        const BattleCourse course = CourseOf(*begin(*StoredBattle::Load(entry.path().string())));
        if (std::getenv("SAVE_BATTLES")) Core::WriteFile(digests, TextOf(course));
        EXPECT_EQ(DifferenceBetween(course, Core::ReadFile(digests)), "") << entry.path() << HowToStoreCourses;
        ++count;
    }
    EXPECT_GE(count, leastCount);
}

}  // namespace SharedModel
