#pragma once
#include "Engine/Canvas/Widgets.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace TenvoEngine {

// A button that tells when the pointer comes and goes.
class ButtonExtended : public Engine::Button {
public:
    bool m_SelectWhenEnabled = false;
    Engine::Signal<> onEnter, onExit;
    void OnEnable() override;
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    COMPONENT
};

// A button that gives its colours to every graphic below it, but for those with a tag.
class MultiGraphicButton : public Engine::Button {
public:
    static constexpr std::string_view IgnoreTag = "IgnoreMultiGraphicButton";
    static constexpr std::string_view IgnoreEventTag = "IgnoreMultiGraphicButtonEvent";  // on its own object: for all
    MultiGraphicButton() { TintsAll = true; }
    COMPONENT

protected:
    void OnStateChanged(State state, bool atOnce) override;
    bool Tints(const Engine::Graphic& below) const override { return below.Object().Tag != IgnoreTag; }
};

// Locks the button of its object for a while after each click, so that a second tap does nothing.
class ButtonDelayController : public Engine::Component {
public:
    float maximumDelay = 2;
    void OnStart() override;
    void OnEnable() override;
    COMPONENT

private:
    Engine::Routine Wait();
    Engine::Handle<Engine::Button> _button;
    bool _isLocked = false;
};

// Shows the next look at each click on its object's button.
class ButtonUiStateSwitcher : public Engine::Component {
public:
    Engine::Handle<MultiUIStateControllerEx> uiState;
    void OnStart() override;
    void OnDestroy() override;
    COMPONENT
};

ENUM(ButtonType, None = 0, Room = 1, Character = 2, Module = 3, Item = 4)

// Tells those who find an object under the pointer what it stands for.
class ButtonData : public Engine::Component {
public:
    ButtonType buttonType = ButtonType::None;
    int category = 0, index = 0;
    COMPONENT
};

}  // namespace TenvoEngine
