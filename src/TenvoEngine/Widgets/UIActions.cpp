#include "TenvoEngine/Widgets/UIActions.h"

#include <algorithm>

#include "TenvoEngine/Controller/GameSceneController.h"

namespace TenvoEngine {

using Engine::Handle;

DESCRIBE_COMPONENT(InteractableUI, Engine::Component)
    MEMBERS(interactable, interactableColor, nonInteractableColor)
END

DESCRIBE_COMPONENT(UIActionController, Engine::Component)
    MEMBERS(uiTags)
END

// ---- InteractableUI ----

void InteractableUI::SetInteractable(bool value) {
    interactable = value;
    Refresh();
}

void InteractableUI::Refresh() {
    Tint();
    for (const Handle<InteractableUI>& below : Object().GetAllInChildren<InteractableUI>(true)) {
        if (below == this) continue;
        below->interactable = interactable;
        below->Tint();
    }
}

void InteractableUI::Tint() {
    for (const Handle<Engine::Graphic>& graphic : Object().GetAllInChildren<Engine::Graphic>())
        if (graphic->Object().Tag != "IgnoreInteractableUI")
            graphic->CrossFade(interactable ? interactableColor : nonInteractableColor, 0.2);
}

// ---- UIActionController ----

void UIActionController::OnStart() {
    UIControllerInterface* const scene = GameSceneController::CurrentUIController();
    if (UIActionGroup* group = scene ? scene->GetUIActionGroup() : nullptr) group->RegisterUIAction(this);
}

void UIActionController::OnEnable() {
    if (const std::function<void()> action = std::exchange(_awaitAction, nullptr)) action();
}

bool UIActionController::IsTagMatch(UiTag tag) const { return std::ranges::find(uiTags, tag) != uiTags.end(); }

void UIActionController::Fade(bool in, float duration) {
    _fade.Stop();
    if (!Object().IsActive()) {
        SetShown(in);
        _awaitAction = [this, in, duration] { Fade(in, duration); };
        return;
    }
    auto* const group = Object().Get<Engine::CanvasGroup>();
    if (!group) return;
    const auto step = [group = Handle<Engine::CanvasGroup>(group)](float alpha) { group->SetAlpha(alpha); };
    _fade = Engine::Tween::Value(group->Alpha(), in ? 1 : 0, duration, step, &Object());
    _fade.OnComplete([this, in] { SetShown(in); });
}

void UIActionController::SetShown(bool shown) {
    auto* const group = Object().Get<Engine::CanvasGroup>();
    if (!group) return;
    group->SetAlpha(shown ? 1 : 0);
    group->BlocksTouches = group->IsInteractable = shown;
}

// ---- UIActionGroup ----

void UIActionGroup::RegisterUIAction(Handle<IUIAction> action) {
    if (std::ranges::find(uiActions, action) == uiActions.end()) uiActions.push_back(action);
}

template <class Call>
void UIActionGroup::ForEach(Call call) const {
    for (const Handle<IUIAction>& action : std::vector(uiActions))
        if (action) call(*action);
}

void UIActionGroup::DoFadeInForUiTag(float duration, UiTag tag) {
    ForEach([&](IUIAction& action) {
        if (action.IsTagMatch(tag)) action.DoFadeIn(duration);
    });
}
void UIActionGroup::DoFadeOutForUiTag(float duration, UiTag tag) {
    ForEach([&](IUIAction& action) {
        if (action.IsTagMatch(tag)) action.DoFadeOut(duration);
    });
}
void UIActionGroup::DoFadeIn(float duration) {
    ForEach([&](IUIAction& action) { action.DoFadeIn(duration); });
}
void UIActionGroup::DoFadeOut(float duration) {
    ForEach([&](IUIAction& action) { action.DoFadeOut(duration); });
}

}  // namespace TenvoEngine
