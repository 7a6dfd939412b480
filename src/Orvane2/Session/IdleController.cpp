#include "Orvane2/Session/IdleController.h"

#include <algorithm>
#include <cmath>

#include "Engine/Platform/Input.h"
#include "Engine/World.h"
#include "Orvane2/Services/Guide.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(IdleController, Engine::Component)
END

// A mouse that is only moved does nothing, and the sticks of a pad are never quite still.
static bool IsAction(const Engine::InputEvent& event) {
    constexpr float Rest = 0.2f;
    if (event.What == Engine::InputEvent::Kind::PointerMove) return Engine::Input::IsPointerDown();
    return event.What != Engine::InputEvent::Kind::Axis || std::abs(event.Amount.x) > Rest;
}

void IdleController::Update() {
    constexpr double IdleTime = 5;
    if (std::ranges::any_of(Engine::Input::Events(), IsAction) || Others().Guide->GuideShowing()) {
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
