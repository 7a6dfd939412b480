#include "Orvane2/Helpers/GuideRequireObject.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(GuideRequireObject, Engine::Component)
    MEMBERS(GuideActionType, TargetPosition, OnUI, CameraMoveToFocus, IndicatorFollowObject, GenericActionIn,
            WorldBlockerExceptionPriority, InputGuideObject, SingleHighlight)
END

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
