#include <gtest/gtest.h>

#include "SharedModel/GameLogic/BattleDigest.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/RandomBattle.h"

namespace SharedModel {
namespace {

std::vector<std::string> Fight(const StoredBattle& stored, BattleView* view = nullptr) {
    const std::unique_ptr<GameLogic> battle = stored.Begin();
    battle->State().View = view;
    std::vector<std::string> digests;
    battle->Run([&] {
        if (battle->State().IsSecondFrame()) digests.push_back(BattleDigest::Of(battle->State()).ToString());
    });
    digests.push_back(BattleDigest::Of(battle->State()).ToString());
    return digests;
}

// BATTLES=10000 fights that many instead of a few.
TEST(Battles, TakeTheSameCourseTwice) {
    InstallBattleDesigns();
    const char* count = std::getenv("BATTLES");
    const int battles = count ? std::atoi(count) : 60;
    for (int seed = 1; seed <= battles; ++seed) {
        SCOPED_TRACE(seed);
        const StoredBattle stored = MakeRandomBattle(static_cast<uint32_t>(seed));
        const std::vector<std::string> first = Fight(stored);
        ASSERT_EQ(first, Fight(stored));
    }
}

}  // namespace
}  // namespace SharedModel
