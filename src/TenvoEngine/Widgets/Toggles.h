#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Engine/Tween.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace TenvoEngine {

// The looks of toggles that stand for others: none of them is on, some, or all.
ENUM(GraphicsToggleEnabled, Disabled = 0, Partial = 1, Enabled = 2)

// A toggle with looks of its own.
class ToggleController : public Engine::Component {
public:
    Engine::Handle<MultiUIStateControllerEx> toggleUIStateController;
    Engine::Handle<Engine::Toggle> engineToggle;
    Engine::Signal<bool> OnToggleUpdate;

    bool IsEnabled() const { return engineToggle && engineToggle->IsOn(); }
    virtual void ToggleSettingEnabled();  // the player used the toggle
    virtual void SetToggleEnabled(bool enable, bool notify);
    COMPONENT

protected:
    void Show(GraphicsToggleEnabled look);
};

// A toggle for several others at once.
class ToggleMultiController : public ToggleController {
public:
    std::vector<Engine::Handle<ToggleController>> subToggles;

    // Whether all are alike; `enabled` tells how, and is false where they differ.
    bool CheckSubTogglesSame(bool& enabled) const;
    bool CheckSubTogglesSame() const;
    void UpdateToggleState(bool same, bool enable);
    void UpdateSubGraphicsOptionEnabled(bool enable);
    void UpdateEnableWithSubToggles();
    void SetToggleEnabled(bool enable, bool notify) override;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    std::vector<std::pair<Engine::Handle<ToggleController>, int>> _subscriptions;
};

ENUM(ToggleMode, None = 0, SpriteSwap = 1, SpriteFlip = 2, SpriteColor = 3)

// An image with two looks.
class SpriteToggle : public Engine::Component {
public:
    ToggleMode toggleMode = ToggleMode::None;
    Core::Text onSprite, offSprite;
    Engine::Color onColor, offColor;
    bool flipX = false, flipY = false;
    Engine::Vector3 initScale{1};
    bool shouldAnimate = false;
    float animationDuration = 0;

    bool IsOn() const { return isOn; }
    void SetIsOn(bool on);
    void OnStart() override { Redraw(); }
    COMPONENT

private:
    void Redraw();
    bool isOn = false;
    Engine::Tween _fade;
};

// The images with two looks below its object.
class SpriteToggleGroup : public Engine::Component {
public:
    void ToggleAll(bool on);
    void ToggleAtIndex(int index, bool on, bool allOff);  // the others stay, or go off
    COMPONENT
};

}  // namespace TenvoEngine
