/*
 * Keeps toggles, their looks and their listeners in agreement. A ToggleController sets its look
 * and engineToggle, then raises OnToggleUpdate; a ToggleMultiController listens to that signal on
 * its sub-toggles and works out whether it is on, off or partial. Separately, SpriteToggle redraws
 * an image from its own flag, and SpriteToggleGroup sets those flags on the images below it.
 */
#include "TenvoEngine/Widgets/Toggles.h"

#include <algorithm>

#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(ToggleController, Engine::Component)
    MEMBERS(toggleUIStateController, engineToggle, OnToggleUpdate)
    ACTION(ToggleSettingEnabled)
END

DESCRIBE_COMPONENT(ToggleMultiController, ToggleController)
    MEMBERS(subToggles)
END

DESCRIBE_COMPONENT(SpriteToggleGroup, Engine::Component)
    ACTION(ToggleAll)
END

DESCRIBE_COMPONENT(SpriteToggle, Engine::Component)
    MEMBERS(isOn, toggleMode, onSprite, offSprite, onColor, offColor, flipX, flipY, initScale, shouldAnimate,
            animationDuration)
END

// ---- Toggles ----

void ToggleController::Show(GraphicsToggleEnabled look) {
    if (toggleUIStateController) toggleUIStateController->UpdateUIState(static_cast<int>(look));
}

// Takes the state that engineToggle already has and passes it on to the look and the listeners.
// Without an engineToggle that state is off.
void ToggleController::ToggleSettingEnabled() { SetToggleEnabled(IsEnabled(), true); }

void ToggleController::SetToggleEnabled(bool enable, bool notify) {
    Show(enable ? GraphicsToggleEnabled::Enabled : GraphicsToggleEnabled::Disabled);
    if (engineToggle) engineToggle->SetOn(enable, false);
    // Comes last, since listeners such as ToggleMultiController read IsEnabled and must find the
    // new state.
    if (notify) OnToggleUpdate(enable);
}

void ToggleMultiController::OnEnable() {
    for (const auto& toggle : subToggles)
        if (toggle)
            _subscriptions.emplace_back(
                toggle, toggle->OnToggleUpdate.Add([this](bool enable) { UpdateSubGraphicsOptionEnabled(enable); }));
}

void ToggleMultiController::OnDisable() {
    for (const auto& [toggle, token] : std::exchange(_subscriptions, {}))
        if (toggle) toggle->OnToggleUpdate.Remove(token);
}

bool ToggleMultiController::CheckSubTogglesSame(bool& enabled) const {
    // This is the first toggle's state whatever the result: for on and off, enabled is true and
    // the return value false. Callers must therefore look at the result first. An empty list or an
    // empty handle counts as not alike.
    enabled = !subToggles.empty() && subToggles.front() && subToggles.front()->IsEnabled();
    return !subToggles.empty() && subToggles.front() && std::ranges::all_of(subToggles, [&](const auto& toggle) {
        return toggle && toggle->IsEnabled() == enabled;
    });
}

bool ToggleMultiController::CheckSubTogglesSame() const {
    bool ignored;
    return CheckSubTogglesSame(ignored);
}

void ToggleMultiController::UpdateToggleState(bool same, bool enable) {
    Show(!same    ? GraphicsToggleEnabled::Partial
         : enable ? GraphicsToggleEnabled::Enabled
                  : GraphicsToggleEnabled::Disabled);
    // A partial state leaves the engine toggle off, whatever enable says.
    if (engineToggle) engineToggle->SetOn(same && enable, false);
}

void ToggleMultiController::UpdateSubGraphicsOptionEnabled(bool enable) {
    // enable is the state of the toggle that has just changed. If all are alike, it is the state
    // of all.
    UpdateToggleState(CheckSubTogglesSame(), enable);
}

// Reads the sub-toggles directly, for when they were set without notifying.
void ToggleMultiController::UpdateEnableWithSubToggles() {
    bool enable;
    const bool same = CheckSubTogglesSame(enable);
    UpdateToggleState(same, enable);
}

void ToggleMultiController::SetToggleEnabled(bool enable, bool notify) {
    ToggleController::SetToggleEnabled(enable, notify);
    for (const auto& toggle : subToggles)
        if (toggle) toggle->SetToggleEnabled(enable, true);
}

// ---- An image with two looks ----

void SpriteToggle::SetIsOn(bool on) {
    isOn = on;
    Redraw();
}

void SpriteToggle::Redraw() {
    auto* const image = Object().Get<Engine::Image>();
    if (!image) return;
    const Engine::Color color = isOn ? onColor : offColor;
    switch (toggleMode) {
        case ToggleMode::SpriteSwap: image->SetPicture(isOn ? onSprite : offSprite); break;
        case ToggleMode::SpriteFlip:
            // Starts from initScale and not from the present scale, so repeated calls do not flip
            // it back. With (2, 2, 1) and flipX, on gives (-2, 2, 1).
            Object().SetScale(initScale * Engine::Vector3(isOn && flipX ? -1 : 1, isOn && flipY ? -1 : 1, 1));
            break;
        case ToggleMode::SpriteColor:
            // A fade still running would go on writing its own colour over the new one.
            _fade.Stop();
            if (shouldAnimate) _fade = FadeColor(*image, color, animationDuration);
            else image->SetColor(color);
            break;
        default: break;
    }
}

void SpriteToggleGroup::ToggleAll(bool on) {
    for (const auto& toggle : Object().GetAllInChildren<SpriteToggle>(true)) toggle->SetIsOn(on);
}

void SpriteToggleGroup::ToggleAtIndex(int index, bool on, bool allOff) {
    // Clearing comes first, so the chosen image can be set on again below. With an index out of
    // range, they all stay off.
    if (allOff) ToggleAll(false);
    const auto toggles = Object().GetAllInChildren<SpriteToggle>(true);
    if (index >= 0 && index < static_cast<int>(toggles.size())) toggles[static_cast<size_t>(index)]->SetIsOn(on);
}

}  // namespace TenvoEngine
