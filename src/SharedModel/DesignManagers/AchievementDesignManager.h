#pragma once
#include <vector>

namespace SharedModel {

struct AchievementDesign;

// For the list of achievements, which has no screen yet.
struct AchievementDesignManager {
    // The achievements on offer: those to collect first, each group in its order.
    static std::vector<const AchievementDesign*> LadderAchievementDataList();
};

}  // namespace SharedModel
