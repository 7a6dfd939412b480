/*
 * Components that look at the input on each update, and one that sets the frame rate. TapDetector
 * counts taps until the hidden interface is to return, UIButtonDeselector clears the selection of
 * buttons, and KeyActionController runs the actions of pressed keys. FPSLimiter works on waking
 * and when SetFPS is called.
 */
#include "TenvoEngine/Helpers/InputHelpers.h"

#include <algorithm>

#include "Engine/Canvas/Widgets.h"
#include "Engine/Platform/Game.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace TenvoEngine {

using Engine::InputEvent;

DESCRIBE_COMPONENT(TapDetector, Engine::Component)
    MEMBERS(tapCooldown)
END

DESCRIBE_COMPONENT(UIButtonDeselector, SingletonBase)
END

DESCRIBE(KeyAction)
    MEMBERS(key, action)
END

DESCRIBE_COMPONENT(KeyActionController, Engine::Component)
    MEMBERS(keyActions)
END

DESCRIBE_COMPONENT(FPSLimiter, Engine::Component)
    MEMBERS(availableFPS, currentFPSIndex)
END

void TapDetector::Update() {
    const bool isTap = std::ranges::any_of(Engine::Input::Events(), [](const InputEvent& event) {
        return event.What == InputEvent::Kind::PointerDown && Engine::Input::IsMainPointer(event);
    });
    if (!isTap) return;
    const double now = Engine::World::Current().Time();
    // Taps at 0, 0.2 and 0.4 s count 1, 2 and 3 with a cooldown of 0.3; one at 0.8 s starts again
    // at 1.
    tapCount = now - std::exchange(lastTapTime, now) <= tapCooldown ? tapCount + 1 : 1;
    // Exactly 3, so a fourth quick tap does not fire again.
    if (tapCount != 3 || IsCanvasShown) return;
    if (auto* scene = GameSceneController::CurrentUIController()) scene->EnableUiCanvas(true);
    OnTripleTap();
}

void UIButtonDeselector::Update() {
    const Engine::Object* const selected = Engine::Pointers::Selected();
    // Other selected things, such as text fields, keep their selection.
    if (selected && selected->Get<Engine::Button>()) Engine::Pointers::Select(nullptr);
}

void KeyActionController::Update() {
    std::vector<KeyAction> pressed;  // an action may change the list
    std::ranges::copy_if(keyActions, std::back_inserter(pressed), Engine::Input::IsPressed, &KeyAction::key);
    for (const KeyAction& binding : pressed) binding.action();
}

void FPSLimiter::OnWake() {
    _instance = this;
    SetFPS(currentFPSIndex);
}

void FPSLimiter::SetFPS(int index) {
    currentFPSIndex = index;
    // at() throws for an index outside the list, a negative one included, as it becomes a huge
    // size_t.
    Engine::FrameRate = availableFPS.at(static_cast<size_t>(index));
}

}  // namespace TenvoEngine
