#include "Orvane2/Session/IdleController.h"

#include <algorithm>

#include "Engine/Platform/Input.h"
#include "Engine/World.h"
#include "Orvane2/Session/Outside.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(IdleController, Engine::Component)
END

// A mouse that is only moved does nothing.
static bool IsAction(const Engine::InputEvent& event) { return event.What != Engine::InputEvent::Kind::PointerMove; }

void IdleController::Update() {
    constexpr double IdleTime = 5;
    if (std::ranges::any_of(Engine::Input::Events(), IsAction) || Others().Guide->IsRunning()) {
        _quietTime = 0;
        return SetIdle(false);
    }
    _quietTime += Engine::World::Current().FrameTime();
    if (_quietTime >= IdleTime) SetIdle(true);
}

void IdleController::SetIdle(bool isIdle) {
    if (std::exchange(_isIdle, isIdle) != isIdle) Changed(isIdle);
}

}  // namespace Orvane2
