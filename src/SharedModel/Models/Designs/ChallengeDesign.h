#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(ChallengeType, AI = 0, GalaxyMap = 1)
ENUM(ChallengeScoringType, Standard = 0)
ENUM(SpecialRuleType, None = 0, CrewLevel = 1, CrewReplacement = 2, CollectionReplacement = 3)

// A timed competition with lives, an entry fee and prizes.
struct ChallengeDesign : DesignBaseModel<ChallengeDesign> {
    Text Name = "";
    Text Description = "";
    bool IsRealtime = false;
    SharedModel::ChallengeType ChallengeType = SharedModel::ChallengeType::AI;
    int ChallengeArgument = 0;
    SharedModel::ChallengeScoringType ChallengeScoringType = SharedModel::ChallengeScoringType::Standard;
    int ChallengeScoringArgument = 0;
    std::optional<int> RootAchievementDesignId;
    int Lives = 0;
    int EntryFee = 0;
    int BasePrize = 0;
    int MinBattlePrize = 0;
    int MaxBattlePrize = 0;
    std::optional<int> ButtonAnimationId;
    DateTime StartDate = Core::Clock::RecordTime();
    DateTime EndDate = Core::Clock::RecordTime();
    // Of the translations only the traditional Chinese ones travel.
    Text NameZH = "", NameRU = "", NameFR = "", NameDE = "", NameES = "", NameJA = "", NameKO = "", NameZHHant = "",
         NameTR = "", NameAR = "", NameVI = "";
    Text DescriptionZH = "", DescriptionRU = "", DescriptionFR = "", DescriptionDE = "", DescriptionES = "",
         DescriptionJA = "", DescriptionKO = "", DescriptionZHHant = "", DescriptionTR = "", DescriptionAR = "",
         DescriptionVI = "";
    bool IsFirstFree = false;
    SharedModel::SpecialRuleType SpecialRuleType = SharedModel::SpecialRuleType::None;
    int SpecialRuleArgument = 0;
    RECORD
};

}  // namespace SharedModel
