#include "SharedModel/Models/Designs/SituationDesign.h"

namespace SharedModel {

DESCRIBE(SituationDesign, DesignRecord)
    MEMBERS(SituationName, SituationDescription, SituationType, Flags, ChangeType, ChangeArgumentString,
            RequirementString, FromDate, EndDate, DailyOccurrenceLimit, TriggerType, Chance)
    LOCAL_MEMBERS(SituationNameZH, SituationNameRU, SituationNameFR, SituationNameDE, SituationNameES, SituationNameJA,
                  SituationNameKO, SituationNameZHhant, SituationNameTR, SituationNameAR, SituationNameVI,
                  SituationDescriptionZH, SituationDescriptionRU, SituationDescriptionFR, SituationDescriptionDE,
                  SituationDescriptionES, SituationDescriptionJA, SituationDescriptionKO, SituationDescriptionZHhant,
                  SituationDescriptionTR, SituationDescriptionAR, SituationDescriptionVI)
END

}  // namespace SharedModel
