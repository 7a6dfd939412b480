/*
 * Runs a menu panel from opening to destruction. ShowMenu fits it to its parent, tells the scene
 * and starts the animation, or finishes at once without an Animator. The ways to close meet in
 * CloseMenuWithGoBack, which takes the panel off the stack, lets it disappear and calls
 * CloseAction last. The flags for shown and closing keep these steps from running twice.
 */
#include "TenvoEngine/Panels/MenuPanel.h"

#include "Core/Log.h"
#include "Engine/Animator.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Layout.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace TenvoEngine {

using Engine::Handle;

DESCRIBE_COMPONENT(MenuPanelContainer, Engine::Component)
    MEMBERS(safeAreaContainer)
END

DESCRIBE_COMPONENT(MenuPanel, Engine::Component)
    MEMBERS(shouldRespectSafeArea, shouldAutoResize, shouldUseEngineAnimator, shouldTriggerCull, SubMenuPanel,
            animationMode, shouldMoveButtons, shouldShowBlocker, ShouldHideResourcePanel, ShouldStopCameraMovement,
            IsFullScreen, ShouldEscClose)
    ACTION(OpenAnimationFinished)
    ACTION(HandleClose)
    ACTION(CloseMenu)
    ACTION(OnGoBackClick)
END

DESCRIBE_COMPONENT(MenuPanelFullScreen, MenuPanel)
END

static constexpr double CloseTime = 0.5;
static constexpr std::string_view Open = "PanelOpen", OpenInstant = "PanelOpenInstant",
                                  OpenScaled = "PanelOpen-ScaleMiddle";

static void TellScene(bool isVisible, UIEvent event, MenuPanel* panel) {
    auto* const scene = GameSceneController::CurrentUIController();
    if (scene)
        Engine::World::Guard("telling the scene of a panel", [&] { scene->UIMenuVisible(isVisible, event, panel); });
}

void MenuPanel::OnWake() {
    // A missing component is just logged: the later code checks for it again, and the panel then
    // opens without animation or keeps its size.
    const auto require = [&](bool wanted, const void* component, const char* name) {
        if (wanted && !component) Core::LogError(Object().Path() + " needs a component " + name + ".");
    };
    require(shouldUseEngineAnimator, Object().Get<Engine::Animator>(), "Animator");
    require(shouldAutoResize, Object().Get<Engine::AspectFitter>(), "AspectFitter");
}

void MenuPanel::SetIsFocused(bool focused) {
    _isFocused = focused;
    OnMenuPanelFocus(focused);
}

void MenuPanel::Refit(bool always) {
    const Engine::Object* const parent = Object().Parent();
    if (!shouldAutoResize || !parent) return;
    const Engine::Vector2 size = parent->Rectangle().Size();
    const float ratio = size.y > 0 ? size.x / size.y : 0;
    // Update comes here every frame, so the fitter is refreshed just when the ratio changes: from
    // 1200 by 800 to 600 by 400 it stays 1.5 and nothing happens. The new ratio is stored even
    // when the refit is forced.
    if (std::exchange(lastParentAspectRatio, ratio) == ratio && !always) return;
    if (auto* fitter = Object().Get<Engine::AspectFitter>()) {
        fitter->Mode = Engine::AspectMode::WidthControlsHeight, fitter->Ratio = ratio;
        fitter->Refresh();
    }
}

// ---- Opening ----

void MenuPanel::ShowMenu() {
    Refit(true);
    _isShown = true;
    TellScene(true, UIEvent::Opened, this);
    auto* const animator = shouldUseEngineAnimator ? Object().Get<Engine::Animator>() : nullptr;
    if (!animator) return OpenAnimationFinished();
    // SlideUp and Custom both use the plain Open state.
    animator->Set(animationMode == AnimationMode::ScaleMiddle ? OpenScaled
                  : animationMode == AnimationMode::Instant   ? OpenInstant
                                                              : Open,
                  true);
}

void MenuPanel::OpenAnimationFinished() {
    if (shouldTriggerCull) MenuPanelController::CalculateCulling(*this);
}

// ---- Closing ----

// While it closes, the way back would lead on from the panel below.
void MenuPanel::OnGoBackClick() {
    if (!_isClosing) MenuPanelController::GoBack();
}

void MenuPanel::RemovedFromHierarchy() {
    // Closing clears _isShown before it leaves the stack, so a call from there does not start a
    // second close.
    if (_isShown) HandleClose();
}

// A second tap while it closes changes nothing.
void MenuPanel::CloseMenuWithGoBack(bool byGoBack) {
    if (std::exchange(_isClosing, true)) return;
    _isShown = false;
    // Held in a local, since the panel may be destroyed by the time it is called.
    const std::function<void()> closeAction = std::move(CloseAction);
    if (!IsDestroyed()) {
        // Whatever fails, no panel may stay that ignores every further close.
        Engine::World::Guard("closing a panel", [&] { LeaveTheStack(byGoBack); });
        Engine::World::Guard("closing a panel", [&] { Disappear(); });
    }
    if (closeAction) closeAction();
}

static Engine::Routine DestroyLater(Handle<MenuPanel> panel) {
    // The panel may be destroyed by other means during the wait, hence the handle.
    co_await Engine::WaitRealTime(CloseTime);
    if (panel) panel->DestroyMenu();
}

void MenuPanel::LeaveTheStack(bool byGoBack) {
    // This is asked while the panel is still on the stack; the visible panel below is looked up
    // after the removal, so that it can't be this one.
    if (MenuPanelController::IsLastMenuPanel()) TellScene(false, UIEvent::Closed, this);
    HierarchyController::RemoveFromHierarchy(*this);
    MenuPanelController::CalculateCulling(*this);
    MenuPanel* const visible = MenuPanelController::GetVisibleMenuPanel();
    if (visible) TellScene(true, UIEvent::Opened, visible);
    else TellScene(false, UIEvent::Closed, this);
    // A sub panel that is closed directly takes the other panels with it, while going back leaves
    // the one below open.
    if (SubMenuPanel && !byGoBack) MenuPanelController::CloseAllMenuPanels(AnimationMode::Instant);
}

void MenuPanel::Disappear() {
    auto* const animator = shouldUseEngineAnimator ? Object().Get<Engine::Animator>() : nullptr;
    if (!animator || animationMode == AnimationMode::Instant) return DestroyMenu();
    // The field animationMode can change after ShowMenu, so whichever of the three states is set
    // gets cleared, not the one that the mode names now.
    for (const std::string_view state : {Open, OpenInstant, OpenScaled})
        if (animator->Get(state)) animator->Set(state, false);
    Object().GetOrAdd<Engine::CanvasGroup>().BlocksTouches = false;  // they reach what comes to light
    DestroyLater(this);
}

void MenuPanel::DestroyMenu(const std::function<void()>& endAction) {
    // Cleared first, so that RemovedFromHierarchy does not try to close a panel that is being
    // destroyed.
    _isShown = false;
    Object().Destroy();
    if (parentContainer) parentContainer->Destroy();
    if (endAction) endAction();
}

void MenuPanelFullScreen::CloseMenu() {
    // This must be asked before the base call, which sets the flag; otherwise a second tap would
    // send the notification again.
    if (IsClosing()) return;
    MenuPanel::CloseMenu();
    // The count is taken after this panel has left the stack: one other full-screen panel still
    // gives FullScreenPanelOpen, none gives FullScreenPanelClose.
    if (auto* bus = NotificationController::Instance())
        bus->SendNotification(MenuPanelController::CurrentFullScreenMenuPanelCount() > 0
                                  ? NotificationType::FullScreenPanelOpen
                                  : NotificationType::FullScreenPanelClose);
}

}  // namespace TenvoEngine
