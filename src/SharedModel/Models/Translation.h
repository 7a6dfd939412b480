#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

ENUM(TranslationType, Both = 0, Server = 1, Client = 2, Others = 3)

// A row of the server's table of translations. The English text is the key.
struct Translation : BaseModel {
    Text SentenceKey = "", LanguageKey = "", TranslatedValue = "";
    SharedModel::TranslationType TranslationType = SharedModel::TranslationType::Both;
    RECORD
};

// Why a mission cannot be accepted.
namespace Translations {

inline constexpr const char* MissionExpired = "Mission is expired/not available anymore.";
inline constexpr const char* SingleMissionFinished = "You already finished this single mission.";
inline constexpr const char* MissionNotAvailableUntilNDays = "This mission is not available for you until {0}";
inline constexpr const char* DailyMaxAttemptExceeded = "Cannot play this mission for more than {0} times perday";
inline constexpr const char* AlreadyHaveUnfinishedMission =
    "You already has this mission. Use QueryMissionDetail to get current mission status. ";

}  // namespace Translations

}  // namespace SharedModel
