/*
 * Takes the material of its object's graphic on start, then watches that material's switch each
 * frame and writes the world time into it as the dissolve begins.
 */
#include "Orvane2/Effects/DissolveController.h"

#include "Engine/World.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(DissolveController, Engine::Component)
END

static const Engine::ShaderProperty FadeStartTime("_FadeStartTime"), StartAnimation("_StartAnimation");

void DissolveController::OnStart() {
    if (const auto* const graphic = Object().Get<Engine::StageGraphic>()) mat = graphic->Material();
    if (mat) mat->Values.Set(FadeStartTime, Engine::Vector4(-1));  // not yet
}

void DissolveController::Update() {
    const bool shallStart = mat && mat->Values.Get(StartAnimation).x >= 1;
    // Passes only in the frame where the switch goes up; staying at 1 would otherwise restart the
    // dissolve each frame.
    if (std::exchange(isAnimated, shallStart) || !shallStart) return;
    mat->Values.Set(FadeStartTime, Engine::Vector4(static_cast<float>(Engine::World::Current().Time())));
    Engine::StageGraphic::Changed();
}

}  // namespace Orvane2
