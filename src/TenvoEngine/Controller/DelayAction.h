#pragma once
#include <optional>

#include "Engine/Object.h"
#include "Engine/Routine.h"

namespace TenvoEngine {

// Something with an animation of its own that runs frame by frame for a while.
class IDelayAction {
public:
    virtual ~IDelayAction() = default;
    virtual Engine::Object& DelayObjectRef() = 0;  // the animation ends, without EndDelayAction, when it goes away
    virtual void StartDelayAction() = 0;
    virtual void EndDelayAction() = 0;
    virtual bool DelayAnimationValidate() = 0;  // whether it may go on
    virtual void DelayActionUpdate(float animationTime) = 0;
    std::optional<float> AnimationTime;  // in seconds; without one it goes on as long as it is valid

    void StartDelayAnimation();
    // Stops everything that runs for the object.
    void StopDelayAnimation(bool invokeEndAction);

private:
    static Engine::Routine Animate(Engine::Handle<IDelayAction> action);
    bool _isAnimating = false;
};

}  // namespace TenvoEngine
