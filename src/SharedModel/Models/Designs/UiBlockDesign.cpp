#include "SharedModel/Models/Designs/UiBlockDesign.h"

namespace SharedModel {

DESCRIBE(UiBlockDesign, DesignRecord)
    MEMBERS(UiBlockName, RequirementString, TutorialGuideActionType, TargetMenuPanel)
END

}  // namespace SharedModel
