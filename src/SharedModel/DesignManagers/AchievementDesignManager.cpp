/*
 * Filters the achievement designs down to the available ones, sorts them, and then moves those
 * with a collectable achievement to the front.
 */
#include "SharedModel/DesignManagers/AchievementDesignManager.h"

#include <algorithm>

#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"

namespace SharedModel {

std::vector<const AchievementDesign*> AchievementDesignManager::LadderAchievementDataList() {
    std::vector<const AchievementDesign*> designs;
    for (const AchievementDesign* design : AchievementDesign::AllDesignsList())
        if (design->IsAvailable()) designs.push_back(design);
    std::ranges::stable_sort(designs, {}, &AchievementDesign::OrderIndex);
    // Being stable, this keeps the sorted order within both groups, so it has to follow the sort:
    // orders 1, 2, 3, 4 with 2 and 4 collectable become 2, 4, 1, 3. A design without an
    // achievement goes to the second group.
    std::ranges::stable_partition(designs, [](const AchievementDesign* design) {
        const std::shared_ptr<Achievement> achievement = design->CacheRelatedAchievement();
        return achievement && achievement->IsCollectable();
    });
    return designs;
}

}  // namespace SharedModel
