#include "SharedModel/Models/Designs/SituationDesign.h"

namespace SharedModel {

DESCRIBE(SituationDesign, DesignRecord)
    MEMBERS(SituationName, SituationDescription, SituationType, Flags, ChangeType, ChangeArgumentString,
            RequirementString, FromDate, EndDate, DailyOccurrenceLimit, TriggerType, Chance)
END

}  // namespace SharedModel
