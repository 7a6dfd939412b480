#include "SharedModel/Models/UserMission.h"

#include "Core/Format.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Translation.h"

namespace SharedModel {

DESCRIBE(UserMission, BaseModel)
    MEMBERS(UserId, MissionDesignId, CurrentMissionEventId, IsFinished, CurrentMissionBattleId, AcceptDate,
            AttemptTimesToday, TempRewards, IsDungeonRewardCollected)
END

const SharedModel::MissionDesign* UserMission::MissionDesign() const {
    return SharedModel::MissionDesign::FindById(MissionDesignId);
}

int UserMission::AttemptsToday() const {
    return AcceptDate.Date() == DateTimeHelper::UtcNow().Date() ? AttemptTimesToday : 0;
}

void UserMission::AddTempReward(std::string_view reward) {
    if (reward.empty()) return;
    ParseObject rewards = TempRewardObject();
    rewards.Add(reward);
    TempRewards = rewards.ToParseString(true);
}

bool UserMission::CanReAccept(Text& message) const {
    const auto refuse = [&](std::string text) { return message = std::move(text), false; };
    message = nullptr;
    const DateTime now = DateTimeHelper::UtcNow();
    const SharedModel::MissionDesign* design = MissionDesign();
    if (!design || design->AvailableTo < now) return refuse(Translations::MissionExpired);
    if (design->IsSinglePlay) return !IsFinished || refuse(Translations::SingleMissionFinished);
    const bool isDaily = design->MissionDesignType == MissionDesignType::Daily;
    if ((isDaily || design->MaxAttemptsPerDay > 0) && AttemptsToday() >= design->MaxAttemptsPerDay)
        return refuse(Core::FormatText(Translations::DailyMaxAttemptExceeded, design->MaxAttemptsPerDay));
    if (isDaily) return true;
    if (!IsFinished) return refuse(Translations::AlreadyHaveUnfinishedMission);
    const DateTime next = AcceptDate.Date().AddDays(design->AvailableEveryXDays);
    return next <= now.Date() ||
           refuse(Core::FormatText(Translations::MissionNotAvailableUntilNDays, DateTimeHelper::ToUtcString(next)));
}

void UserMission::TryResetDailyAttempt() {
    const SharedModel::MissionDesign* design = MissionDesign();
    if (!design || design->IsSinglePlay || design->MissionDesignType != MissionDesignType::Daily) return;
    if (AcceptDate.Date() < DateTimeHelper::UtcNow().Date()) AttemptTimesToday = 0;
    else if (AttemptTimesToday >= design->MaxAttemptsPerDay) return;
    IsFinished = false;
    CurrentMissionEventId = design->FirstMissionEventId;
}

}  // namespace SharedModel
