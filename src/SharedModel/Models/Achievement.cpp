#include "SharedModel/Models/Achievement.h"

#include "SharedModel/Helpers/ModelHash.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"

namespace SharedModel {

DESCRIBE(Achievement, BaseModel)
    MEMBERS(AchievementDesignId, UserId, ProgressValue, Collected)
    MEMBER(TaskCompletedEffectPlayed, NoCopy)
END

const SharedModel::AchievementDesign* Achievement::AchievementDesign() const {
    return SharedModel::AchievementDesign::FindById(AchievementDesignId);
}

bool Achievement::IsAchieved() const {
    const SharedModel::AchievementDesign* design = AchievementDesign();
    if (!design) return false;
    return design->IsRankRelated() ? ProgressValue <= design->AchievementGoal
                                   : ProgressValue >= design->AchievementGoal;
}

int Achievement::GetModelHash() const {
    std::string values;
    for (int64_t value :
         {int64_t{Id}, int64_t{ProgressValue}, int64_t{AchievementDesignId}, int64_t{Collected}, ModelVersion()})
        values += std::to_string(value) + ",";
    return ModelHash(values);
}

Text Achievement::TaskTitle() const { return OrBlank(AchievementDesign()).AchievementTitle; }

ParseObject Achievement::TaskReward() const { return ParseObject::Parse(OrBlank(AchievementDesign()).RewardString); }

float Achievement::TaskTargetValue() const { return static_cast<float>(OrBlank(AchievementDesign()).AchievementGoal); }

void Achievement::OnInProgressClick(SetInteractable) const {
    Services().Alerts->Basic(TaskTitle(), OrBlank(AchievementDesign()).AchievementDescription);
}

void Achievement::OnCompleteClick(SetInteractable button, std::function<void()> collected) const {
    button(false);
    Services().Requests->ClaimAchievement(AchievementDesignId, [button, collected](bool isGiven) {
        button(true);
        if (isGiven) collected();
    });
}

}  // namespace SharedModel
