#include "SharedModel/Models/Designs/NewsDesign.h"
#include "SharedModel/Helpers/DateTimeHelper.h"

namespace SharedModel {

DESCRIBE(NewsDesign, DesignRecord)
    MEMBERS(Title, Description, UserId, UpdateDate, Link, Woodcut, ExpiryDate, FromDate)
    LOCAL_MEMBERS(TitleZH, TitleRU, TitleFR, TitleDE, TitleES, TitleJA, TitleKO, TitleZHhant, TitleTR, TitleAR, TitleVI,
                  TitleIT, TitlePT, DescriptionZH, DescriptionRU, DescriptionFR, DescriptionDE, DescriptionES,
                  DescriptionJA, DescriptionKO, DescriptionZHhant, DescriptionTR, DescriptionAR, DescriptionVI,
                  DescriptionIT, DescriptionPT)
END

bool NewsDesign::IsCurrent() const {
    const DateTime now = DateTimeHelper::UtcNow();
    return FromDate < now && now < ExpiryDate;
}

}  // namespace SharedModel
