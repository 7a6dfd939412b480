#pragma once
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

struct MissionDesign;

// A mission that a player has accepted, and how far it has come.
struct UserMission : BaseModel {
    int UserId = 0;
    int MissionDesignId = 0;
    Text CurrentMissionEventId;
    bool IsFinished = false;
    std::optional<int> CurrentMissionBattleId;
    DateTime AcceptDate = Core::Clock::RecordTime();
    int AttemptTimesToday = 0;  // on the day of AcceptDate: see AttemptsToday
    Text TempRewards;           // gathered so far
    bool IsDungeonRewardCollected = false;

    const SharedModel::MissionDesign* MissionDesign() const;
    int AttemptsToday() const;
    ParseObject TempRewardObject() const { return ParseObject::Parse(TempRewards); }
    void AddTempReward(std::string_view reward);
    // Whether the mission can be accepted once more; the message tells why not.
    bool CanReAccept(Text& message) const;
    // Opens a daily mission again on a new day, or while attempts are left.
    void TryResetDailyAttempt();
    RECORD
};

}  // namespace SharedModel
