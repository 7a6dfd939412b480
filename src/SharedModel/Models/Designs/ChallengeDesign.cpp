#include "SharedModel/Models/Designs/ChallengeDesign.h"

namespace SharedModel {

DESCRIBE(ChallengeDesign, DesignRecord)
    MEMBERS(Name, Description, IsRealtime, ChallengeType, ChallengeArgument, ChallengeScoringType,
            ChallengeScoringArgument, RootAchievementDesignId, Lives, EntryFee, BasePrize, MinBattlePrize,
            MaxBattlePrize, ButtonAnimationId, StartDate, EndDate, NameZHHant, DescriptionZHHant, IsFirstFree,
            SpecialRuleType, SpecialRuleArgument)
    LOCAL_MEMBERS(NameZH, NameRU, NameFR, NameDE, NameES, NameJA, NameKO, NameTR, NameAR, NameVI, DescriptionZH,
                  DescriptionRU, DescriptionFR, DescriptionDE, DescriptionES, DescriptionJA, DescriptionKO,
                  DescriptionTR, DescriptionAR, DescriptionVI)
END

}  // namespace SharedModel
