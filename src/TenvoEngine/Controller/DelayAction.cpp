#include "TenvoEngine/Controller/DelayAction.h"

#include "Engine/Schedule.h"
#include "Engine/World.h"

namespace TenvoEngine {

static Engine::Routine Animate(Engine::Handle<IDelayAction> action) {
    action->StartDelayAction();
    float time = 0;
    while ((!action->AnimationTime || time < *action->AnimationTime) && action->DelayAnimationValidate()) {
        co_await Engine::NextFrame();
        time += static_cast<float>(Engine::World::Current().FrameTime());
        action->DelayActionUpdate(time);
    }
    action->EndDelayAction();
}

void IDelayAction::StartDelayAnimation() {
    Engine::Schedule::Run({.Owner = &DelayObjectRef(), .EndsWhenInactive = true}, [this] { return Animate(this); });
}

void IDelayAction::StopDelayAnimation(bool invokeEndAction) {
    Engine::Schedule::EndOf(DelayObjectRef());
    if (invokeEndAction) EndDelayAction();
}

}  // namespace TenvoEngine
