#pragma once
#include "Engine/Object.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"

namespace Orvane2 {

using SharedModel::TutorialGuideActionType;

// The kind of room with which the guide begins.
inline constexpr int MiningLaser = SharedModel::Constant::MINING_LASER_ROOT_DESIGN_ID;

// On which side of the guide's speech box its target lies.
ENUM(TargetPosition, None = 0, Top = 1, Bottom = 2, Left = 3, Right = 4)
// The two ends of the drag that the guide shows.
ENUM(InputGuideObject, None = -1, MiningLaser = 0, ShipEmptySpace = 1)

struct GuideRequireObjectConfig {
    TutorialGuideActionType GuideActionType = TutorialGuideActionType::None;  // the step that points at the object
    Orvane2::TargetPosition TargetPosition = Orvane2::TargetPosition::None;
    bool OnUI = true;  // else it stands in the world
    bool CameraMoveToFocus = false, IndicatorFollowObject = false;
    bool GenericActionIn = false;  // a tap anywhere is enough
    std::function<void()> OnHighlight, OnDeHighlight;
    int WorldBlockerExceptionPriority = -1;  // the highest one in the world can be touched
    Orvane2::InputGuideObject InputGuideObject = Orvane2::InputGuideObject::None;
    bool SingleHighlight = false;  // no other target beside this one

    static const GuideRequireObjectConfig UIConfig, WorldCamMoveFollowConfig;
};

// Marks something that the guide can light. An object may carry several marks.
class GuideRequireObject : public Engine::Component, public GuideRequireObjectConfig {
public:
    // Those that are active, in the order in which they came.
    static const std::vector<GuideRequireObject*>& All();

    // For controls that tell nobody else what was done.
    void PlayerActionIn();
    void HideGuide();

    void OnEnable() override;
    void OnDisable() override;
    COMPONENT
};

GuideRequireObject& AddGuideRequireObject(Engine::Object& object, GuideRequireObjectConfig config);
GuideRequireObject& AddGuideRequireObject(Engine::Object& object, TutorialGuideActionType action,
                                          TargetPosition position, GuideRequireObjectConfig config);

}  // namespace Orvane2
