#include "SharedModel/Models/Designs/AchievementDesign.h"

#include "Core/Strings.h"
#include "SharedModel/DesignIndex.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(AchievementDesign, DesignRecord)
    MEMBERS(AchievementTitle, AchievementDescription, AchievementKey, ParentAchievementDesignId, AchievementGoal,
            RootAchievementDesignId, OrderIndex, IsHidden, RewardString, DurationType, ObjectiveType, ObjectiveArgument,
            GuideMissionDesignId, RequirementString, Tags)
END

bool AchievementDesign::IsRankRelated() const {
    return ObjectiveType == ObjectiveType::GlobalRank || ObjectiveType == ObjectiveType::LeagueRank;
}

std::shared_ptr<Achievement> AchievementDesign::CacheRelatedAchievement() const {
    if (const std::shared_ptr<Ship> ship = Services().Client->Ship())
        for (const auto& [id, achievement] : ship->UserAchievements)
            if (achievement && achievement->AchievementDesignId == Id) return achievement;
    return nullptr;
}

const AchievementDesign* AchievementDesign::ParentAchievementDesign() const {
    return FindById(ParentAchievementDesignId);
}

bool AchievementDesign::IsAvailable() const {
    const AchievementDesign* const parent = ParentAchievementDesign();
    const std::shared_ptr<Achievement> before = parent ? parent->CacheRelatedAchievement() : nullptr;
    if (before && !before->Collected) return false;
    const std::shared_ptr<Achievement> own = CacheRelatedAchievement();
    return !IsHidden && !(own && own->Collected);
}

std::optional<std::vector<std::string>> AchievementDesign::TagsList() const {
    if (Tags.IsNull()) return {};
    const std::vector<std::string_view> tags = Core::SplitKeepEmpty(Tags, ',');
    return std::vector<std::string>(tags.begin(), tags.end());
}

// ---- Named, but read by nobody ----

const AchievementDesign* AchievementDesign::ChildAchievementDesign() const {
    static DesignIndex byParent(&AchievementDesign::ParentAchievementDesignId);
    return byParent.First(Id);
}

}  // namespace SharedModel
