#include "SharedModel/Models/Designs/TaskDesign.h"

#include <algorithm>

#include "Core/Strings.h"
#include "SharedModel/Helpers/TimeHelper.h"
#include "SharedModel/Models/Designs/MissionDesign.h"

namespace SharedModel {

DESCRIBE(TaskDesign, DesignRecord)
    MEMBERS(Name, Description, TaskCategory, ObjectiveType, ObjectiveArgument, ObjectiveAmount, RewardString,
            RewardDistributionString, AvailableFrom, AvailableTo, Flags, GlobalProgress, RequirementString,
            SeasonDesignId, PreviousTaskId, VisibleString, ProgressableString, RequireTouch, ParentTaskId,
            GuideMissionDesignId, PreMissionDesignId)
END

bool TaskDesign::CanProgress(SharedModel::ObjectiveType objectiveType, std::string_view argument) const {
    if (objectiveType != ObjectiveType) return false;
    if (Core::Trim(ObjectiveArgument).empty()) return true;
    if (argument.empty()) return false;
    return std::ranges::any_of(Core::SplitKeepEmpty(ObjectiveArgument, ','),
                               [&](std::string_view counted) { return Core::Trim(counted) == argument; });
}

std::optional<DateTime> TaskDesign::EndOfRound(DateTime at) const {
    switch (TaskCategory) {
        case TaskCategory::Daily:
        case TaskCategory::BattlePassDaily: return at.Date().AddDays(1);
        case TaskCategory::BattlePassSeason: return TimeHelper::GetFirstDateOfMonth(at).AddMonths(1);
        default: return std::nullopt;
    }
}

const MissionDesign* TaskDesign::GuideMissionDesign() const { return MissionDesign::FindById(GuideMissionDesignId); }
const MissionDesign* TaskDesign::PreMissionDesign() const { return MissionDesign::FindById(PreMissionDesignId); }

}  // namespace SharedModel
