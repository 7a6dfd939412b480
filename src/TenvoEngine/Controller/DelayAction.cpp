#include "TenvoEngine/Controller/DelayAction.h"

#include "Engine/Schedule.h"
#include "Engine/World.h"

namespace TenvoEngine {

Engine::Routine IDelayAction::Animate(Engine::Handle<IDelayAction> action) {
    action->StartDelayAction();
    float time = 0;
    // What it calls may stop it or destroy its object.
    while (action && action->_isAnimating) {
        if ((action->AnimationTime && time >= *action->AnimationTime) || !action->DelayAnimationValidate()) {
            action->_isAnimating = false;
            action->EndDelayAction();
            co_return;
        }
        co_await Engine::NextFrame();
        time += static_cast<float>(Engine::World::Current().FrameTime());
        action->DelayActionUpdate(time);
    }
}

void IDelayAction::StartDelayAnimation() {
    _isAnimating = true;
    Engine::Schedule::Run({.Owner = &DelayObjectRef(), .EndsWhenInactive = true}, [this] { return Animate(this); });
}

void IDelayAction::StopDelayAnimation(bool invokeEndAction) {
    _isAnimating = false;
    Engine::Schedule::EndOf(DelayObjectRef());
    if (invokeEndAction) EndDelayAction();
}

}  // namespace TenvoEngine
