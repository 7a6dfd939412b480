#include "SharedModel/Models/Designs/SeasonDesign.h"

namespace SharedModel {

DESCRIBE(SeasonDesign, DesignRecord)
    MEMBERS(SeasonName, SeasonDescription, RequirementString, FromDate, EndDate, Metadata, Subtitle,
            PrologueDescription, RewardString)
    LOCAL_MEMBERS(SeasonType)
END

void SeasonDesign::MapFrom(const SeasonDesign& seasonDesign) {
    Id = seasonDesign.Id;
    SeasonName = seasonDesign.SeasonName;
    SeasonType = seasonDesign.SeasonType;
    RequirementString = seasonDesign.RequirementString;
    SeasonDescription = seasonDesign.SeasonDescription;
    FromDate = seasonDesign.FromDate;
    EndDate = seasonDesign.EndDate;
}

}  // namespace SharedModel
