#pragma once
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "Core/Files.h"
#include "Core/Strings.h"
#include "SharedModel/GameLogic/BattleDigest.h"
#include "SharedModel/GameLogic/StoredBattle.h"

namespace SharedModel {

// Fights a battle of either kind to its end. Tells the digests of every second, and of the end.
template <class Logic>
std::vector<BattleDigest> CourseOf(Logic& battle) {
    std::vector<BattleDigest> digests;
    battle.Run([&] {
        if (battle.State().IsSecondFrame()) digests.push_back(BattleDigest::Of(battle.State()));
    });
    digests.push_back(BattleDigest::Of(battle.State()));
    return digests;
}

inline std::vector<std::string> LinesOf(const std::vector<BattleDigest>& digests) {
    std::vector<std::string> lines;
    for (const BattleDigest& digest : digests) lines.push_back(digest.ToString());
    return lines;
}

inline void ExpectSame(const std::vector<BattleDigest>& digests, const std::vector<std::string>& expected) {
    ASSERT_EQ(digests.size(), expected.size());
    for (size_t i = 0; i < digests.size(); ++i) ASSERT_EQ(digests[i].DifferenceFrom(expected[i]), "");
}

// Stored battles lie beside the digests that they had when they were stored: on every machine and in every build the
// same. After a rule has changed on purpose, SAVE_BATTLES=1 stores them anew.
template <class Begin>
void ExpectStoredCourses(const std::filesystem::path& folder, int leastCount, Begin begin) {
    int count = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() != ".json") continue;
        SCOPED_TRACE(entry.path().string());
        const std::string digestFile = std::filesystem::path(entry.path()).replace_extension(".digests").string();
        const auto stored = Core::FromJson<StoredBattle>(Core::ReadFile(entry.path().string()));
        const std::vector<BattleDigest> digests = CourseOf(*begin(*stored));
        if (std::getenv("SAVE_BATTLES")) Core::WriteFile(digestFile, Core::Join(LinesOf(digests), "\n"));
        const std::string text = Core::ReadFile(digestFile);
        std::vector<std::string> expected;
        for (std::string_view line : Core::SplitKeepEmpty(text, '\n')) expected.emplace_back(line);
        ExpectSame(digests, expected);
        if (testing::Test::HasFatalFailure()) return;
        ++count;
    }
    EXPECT_GE(count, leastCount);
}

}  // namespace SharedModel
