#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Tween.h"

namespace TenvoEngine {

// Shows with a colour whether the things below can be used, but for graphics with the tag "IgnoreInteractableUI".
class InteractableUI : public Engine::Component {
public:
    Engine::Color interactableColor, nonInteractableColor{0.5f, 0.5f, 0.5f, 1};

    bool Interactable() const { return interactable; }
    void SetInteractable(bool value);
    void Refresh();  // also those below, which follow this one
    void OnStart() override { Refresh(); }
    COMPONENT

private:
    void Tint();
    bool interactable = true;
};

// The views in which a part of the interface belongs.
ENUM(UiTag, MainSceneView = 0, GalaxyOverlayView = 1, GalaxyView = 2, StarSystemView = 3, PlanetView = 4, ShipView = 5,
     ShipInteriorView = 6, ShipExteriorView = 7, StarNodeUi = 8)

// Something that fades with the view.
struct IUIAction {
    virtual ~IUIAction() = default;
    virtual bool IsTagMatch(UiTag tag) const = 0;
    virtual void DoFadeIn(float duration) = 0;
    virtual void DoFadeOut(float duration) = 0;
};

// Fades its object, which needs a CanvasGroup, and locks it while it is gone. One that is inactive changes at once, and
// fades again when it becomes active.
class UIActionController : public Engine::Component, public IUIAction {
public:
    std::vector<UiTag> uiTags;

    bool IsTagMatch(UiTag tag) const override;
    void DoFadeIn(float duration) override { Fade(true, duration); }
    void DoFadeOut(float duration) override { Fade(false, duration); }
    void OnStart() override;
    void OnEnable() override;
    COMPONENT

private:
    void Fade(bool in, float duration);
    void SetShown(bool shown);
    std::function<void()> _awaitAction;
    Engine::Tween _fade;
};

// All of them, as a scene knows them.
class UIActionGroup : public IUIAction {
public:
    void RegisterUIAction(Engine::Handle<IUIAction> action);
    void DoFadeInForUiTag(float duration, UiTag tag);
    void DoFadeOutForUiTag(float duration, UiTag tag);
    void DoFadeIn(float duration) override;
    void DoFadeOut(float duration) override;
    bool IsTagMatch(UiTag) const override { return false; }

private:
    template <class Call>
    void ForEach(Call call) const;
    std::vector<Engine::Handle<IUIAction>> uiActions;
};

}  // namespace TenvoEngine
