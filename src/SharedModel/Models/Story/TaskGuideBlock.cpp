/*
 * Lists a guide step's fields for its record, most of them under keys of their own; StartDateTime,
 * set when the step is shown, is marked local.
 */
#include "SharedModel/Models/Story/TaskGuideBlock.h"

namespace SharedModel {

DESCRIBE(TaskGuideBlock)
    MEMBER(StepIndex, Key("index"))
    MEMBER(TargetMenuPanel, Key("menuPanel"))
    MEMBER(GuideActionType, Key("actionType"))
    MEMBER(isOnUI)
    MEMBER(WaitAction, Key("waitAction"))
    MEMBER(_stepGameSpeed, Key("stepGameSpeed"))
    MEMBER(_hideAfterHighlight, Key("HideAfterHighlight"))
    MEMBER(GuideCondition, Key("guidecd"))
    LOCAL_MEMBERS(StartDateTime)
END

}  // namespace SharedModel
