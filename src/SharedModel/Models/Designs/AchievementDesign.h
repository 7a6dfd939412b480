#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct Achievement;
enum class ObjectiveType : int;

ENUM(DurationType, None = 0, Permanent = 1, Monthly = 2, Yearly = 3)

// A goal that a player reaches by repeating an objective. Achievements form chains: each opens when the reward of the
// one before it was taken.
struct AchievementDesign : DesignBaseModel<AchievementDesign> {
    Text AchievementTitle = "";
    Text AchievementDescription = "";
    Text AchievementKey = "";
    std::optional<int> ParentAchievementDesignId;
    int AchievementGoal = 0;
    std::optional<int> RootAchievementDesignId;
    int OrderIndex = 0;
    bool IsHidden = false;
    Text RewardString = "";
    SharedModel::DurationType DurationType = SharedModel::DurationType::None;
    SharedModel::ObjectiveType ObjectiveType{};
    std::optional<int> ObjectiveArgument;
    std::optional<int> GuideMissionDesignId;
    Text RequirementString;
    Text Tags;

    bool IsRankRelated() const;
    // The signed-in player's record of this achievement, or null.
    std::shared_ptr<Achievement> CacheRelatedAchievement() const;
    const AchievementDesign* ParentAchievementDesign() const;
    bool IsAvailable() const;
    std::optional<std::vector<std::string>> TagsList() const;
    RECORD

    // ---- Named, but read by nobody ----
    const AchievementDesign* ChildAchievementDesign() const;
};

}  // namespace SharedModel
