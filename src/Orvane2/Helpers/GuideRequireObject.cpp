#include "Orvane2/Helpers/GuideRequireObject.h"

#include "Orvane2/Services/Guide.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(GuideRequireObject, Engine::Component)
    MEMBERS(GuideActionType, TargetPosition, OnUI, CameraMoveToFocus, IndicatorFollowObject, GenericActionIn,
            WorldBlockerExceptionPriority, InputGuideObject, SingleHighlight)
    ACTION(PlayerActionIn)
    ACTION(HideGuide)
END

static std::vector<GuideRequireObject*> marks;

const std::vector<GuideRequireObject*>& GuideRequireObject::All() { return marks; }
void GuideRequireObject::OnEnable() { marks.push_back(this); }
void GuideRequireObject::OnDisable() { std::erase(marks, this); }

void GuideRequireObject::PlayerActionIn() { Others().Guide->PlayerActionIn(GuideActionType); }
void GuideRequireObject::HideGuide() { Others().Guide->HideGuide(); }

const GuideRequireObjectConfig GuideRequireObjectConfig::UIConfig{
    .WorldBlockerExceptionPriority = 0, .InputGuideObject = Orvane2::InputGuideObject::MiningLaser};
const GuideRequireObjectConfig GuideRequireObjectConfig::WorldCamMoveFollowConfig{
    .OnUI = false,
    .CameraMoveToFocus = true,
    .IndicatorFollowObject = true,
    .WorldBlockerExceptionPriority = 1,
    .InputGuideObject = Orvane2::InputGuideObject::MiningLaser};

GuideRequireObject& AddGuideRequireObject(Engine::Object& object, GuideRequireObjectConfig config) {
    GuideRequireObject& marker = object.Add<GuideRequireObject>();
    static_cast<GuideRequireObjectConfig&>(marker) = std::move(config);
    return marker;
}

GuideRequireObject& AddGuideRequireObject(Engine::Object& object, TutorialGuideActionType action,
                                          TargetPosition position, GuideRequireObjectConfig config) {
    config.GuideActionType = action;
    config.TargetPosition = position;
    return AddGuideRequireObject(object, std::move(config));
}

}  // namespace Orvane2
