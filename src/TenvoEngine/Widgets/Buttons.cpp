/*
 * Adds behaviour to the engine's buttons, partly by overriding their events and partly through
 * components that listen to Clicked on the same object. The components look their button up in
 * OnStart, so it must be there by then. ButtonDelayController shares one flag between its waiting
 * routine and OnEnable, which undoes a wait that was cut short.
 */
#include "TenvoEngine/Widgets/Buttons.h"

namespace TenvoEngine {

using Engine::Handle, Engine::PointerAction;

DESCRIBE_COMPONENT(ButtonExtended, Engine::Button)
    MEMBERS(m_SelectWhenEnabled, onEnter, onExit)
END

DESCRIBE_COMPONENT(MultiGraphicButton, Engine::Button)
END

DESCRIBE_COMPONENT(ButtonDelayController, Engine::Component)
    MEMBERS(maximumDelay)
END

DESCRIBE_COMPONENT(ButtonUiStateSwitcher, Engine::Component)
    MEMBERS(uiState)
END

DESCRIBE_COMPONENT(ButtonData, Engine::Component)
    MEMBERS(buttonType, category, index)
END

void ButtonExtended::OnEnable() {
    Button::OnEnable();
    if (m_SelectWhenEnabled) Engine::Pointers::Select(&Object());
}

void ButtonExtended::OnPointer(PointerAction action, Engine::PointerEvent& event) {
    // The base handles the event first, so listeners to onEnter and onExit run after the button's
    // own reaction.
    Button::OnPointer(action, event);
    if (action == PointerAction::Enter) onEnter();
    if (action == PointerAction::Exit) onExit();
}

void MultiGraphicButton::OnStateChanged(State state, bool atOnce) {
    if (Object().Tag != IgnoreEventTag) Button::OnStateChanged(state, atOnce);
}

void ButtonDelayController::OnStart() {
    _button = Object().Get<Engine::Button>();
    if (_button) _button->Clicked.Add([this] { Wait(); });
}

// A wait ends with the activity of its object.
void ButtonDelayController::OnEnable() {
    // Unlocks only after a wait that did not finish; a button disabled by other code stays as it
    // is.
    if (std::exchange(_isLocked, false) && _button) _button->SetInteractable(true);
}

Engine::Routine ButtonDelayController::Wait() {
    if (!_button) co_return;  // the click has closed its panel
    _isLocked = true;
    _button->SetInteractable(false);
    // The lock is set before this pause, so the button is already closed to a second click while
    // the routine sleeps.
    co_await Engine::Wait(maximumDelay);
    _isLocked = false;
    _button->SetInteractable(true);
}

void ButtonUiStateSwitcher::OnStart() {
    if (auto* button = Object().Get<MultiGraphicButton>())
        button->Clicked.Add([this] {
            if (uiState) uiState->SwitchState();
        });
}

void ButtonUiStateSwitcher::OnDestroy() {
    if (auto* button = Object().Get<MultiGraphicButton>()) button->Clicked.RemoveAll();
}

}  // namespace TenvoEngine
