#pragma once
#include "Engine/Template.h"
#include "TenvoEngine/Controller/SceneInterfaces.h"

namespace TenvoEngine {

// Where a scene puts its panels.
class MenuPanelContainer : public Engine::Component {
public:
    // Keeps what is in it away from notches and round corners; each panel gets a copy of its own.
    Engine::TemplateLink safeAreaContainer;
    COMPONENT
};

// How a panel comes and goes.
ENUM(AnimationMode, SlideUp = 0, ScaleMiddle = 1, Instant = 2, Custom = 3)

// A screen over the scene. Its class names a template below "MenuPanelPrefabs/" by TemplatePath, which is also its name
// on the stack of panels (MenuPanelController.h). Once closed, a panel never comes back.
class MenuPanel : public Engine::Component {
public:
    static constexpr const char* TemplatePath = nullptr;

    bool shouldRespectSafeArea = true;
    bool shouldAutoResize = false;         // keeps its parent's shape, and starts below it
    bool shouldUseEngineAnimator = false;  // an Animator opens and closes it
    bool shouldTriggerCull = false;        // once it is open, those below are not seen
    bool SubMenuPanel = false;             // hides the one below, which GoBack brings back
    AnimationMode animationMode = AnimationMode::SlideUp;
    bool IsPanelClosedByGoBackFlag = false;
    std::function<void()> CloseAction;  // called once, when the panel closes

    // What scenes do while it is visible.
    bool shouldMoveButtons = true;  // their buttons slide away
    bool shouldShowBlocker = true;  // a dark layer lies behind it
    bool ShouldHideResourcePanel = false;
    bool ShouldStopCameraMovement = true;  // while it is the only one
    bool IsFullScreen = false;
    bool ShouldEscClose = true;

    bool IsShown() const { return _isShown; }  // and not yet closing
    bool IsFocused() const { return _isFocused; }
    void SetIsFocused(bool focused);
    virtual void OnMenuPanelFocus(bool focused) {}  // it became the top of the stack, or no longer is

    virtual void ShowMenu();
    virtual void OpenAnimationFinished();  // the Animator calls it
    virtual void HandleClose() { CloseMenu(); }
    virtual void CloseMenu() { CloseMenuWithGoBack(IsPanelClosedByGoBackFlag); }
    virtual void CloseMenuWithGoBack(bool byGoBack);
    virtual void DestroyMenu(const std::function<void()>& endAction = {});
    void RemovedFromHierarchy();
    void OnGoBackClick();  // of its back button

    void OnWake() override;
    void Update() override { Refit(false); }
    COMPONENT

protected:
    bool IsClosing() const { return _isClosing; }

private:
    friend class MenuPanelController;
    void Refit(bool always);
    void LeaveTheStack(bool byGoBack);
    void Disappear();
    Engine::Handle<Engine::Object> parentContainer;  // the copy around it that keeps it in the safe area
    float lastParentAspectRatio = 0;
    bool _isShown = false, _isFocused = false, _isClosing = false;
};

// Tells everyone whether panels still cover the whole screen when it closes.
class MenuPanelFullScreen : public MenuPanel {
public:
    void CloseMenu() override;
    COMPONENT
};

}  // namespace TenvoEngine
