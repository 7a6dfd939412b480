#include "SharedModel/Models/Designs/NewsDesign.h"

#include <cmath>

#include "SharedModel/Helpers/DateTimeHelper.h"

namespace SharedModel {

DESCRIBE(NewsDesign, DesignRecord)
    MEMBERS(Title, Description, UserId, UpdateDate, Link, Woodcut, ExpiryDate, FromDate, RepeatsAfterDays)
    LOCAL_MEMBERS(TitleZH, TitleRU, TitleFR, TitleDE, TitleES, TitleJA, TitleKO, TitleZHhant, TitleTR, TitleAR, TitleVI,
                  TitleIT, TitlePT, DescriptionZH, DescriptionRU, DescriptionFR, DescriptionDE, DescriptionES,
                  DescriptionJA, DescriptionKO, DescriptionZHhant, DescriptionTR, DescriptionAR, DescriptionVI,
                  DescriptionIT, DescriptionPT)
END

bool NewsDesign::IsCurrent() const {
    const DateTime now = DateTimeHelper::UtcNow();
    if (now <= FromDate || RepeatsAfterDays <= 0) return FromDate < now && now < ExpiryDate;
    const double rounds = std::floor((now - FromDate).TotalDays() / RepeatsAfterDays);
    const DateTime inFirstRound = now.AddDays(-rounds * RepeatsAfterDays);
    return FromDate < inFirstRound && inFirstRound < ExpiryDate;
}

}  // namespace SharedModel
