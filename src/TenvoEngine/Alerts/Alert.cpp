#include "TenvoEngine/Alerts/Alert.h"

#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Widgets.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(Alert, Engine::Component)
    MEMBERS(contentContainer, actionsContainer, UserDismissible)
    ACTION(DismissAlert)
    ACTION(HideAlert)
END

DESCRIBE_COMPONENT(SimpleAlert, Alert)
    MEMBERS(alertTitle, errorSign)
END

DESCRIBE_COMPONENT(AlertEx, Alert)
    MEMBERS(shouldAutoResize)
END

void Alert::ShowAlert() {
    _isShown = true, _isDismissed = false;
    ++_showing;
    Object().SetActive(true);
}

void Alert::DismissAlert() {
    if (!UserDismissible || !_isShown || std::exchange(_isDismissed, true)) return;
    const int showing = _showing;
    TryInvoke(std::exchange(DismissAction, {}));
    // The action may have hidden this alert, and even shown it again with something else.
    if (showing == _showing) Hide(false);
}

// It is ready for its next use before anybody hears that it has gone: they may show the next alert at once.
void Alert::Hide(std::optional<bool> answer) {
    if (!std::exchange(_isShown, false)) return;
    const Engine::Pending<bool> question = std::exchange(_answer, {});
    const std::function<void()> closeAction = std::exchange(CloseAction, {});
    Object().SetActive(false);
    Cleanup();
    AlertController::AlertHidden(*this);
    TryInvoke(closeAction);
    if (answer) question.Complete(*answer);
    else question.GiveUp();
}

void Alert::Cleanup() {
    DismissAction = {};
    UserDismissible = true;
    for (const Engine::Handle<Engine::Object>& element : std::exchange(_elements, {}))
        if (element) element->Destroy();
    if (auto* const view = contentContainer ? contentContainer->GetInParents<Engine::ScrollView>() : nullptr) {
        view->StopMovement();
        view->SetNormalizedPosition({0, 1});
    }
}

void SimpleAlert::SetDefaultAlertType(AlertType type) {
    _alertType = type;
    errorSign->SetActive(type == AlertType::Error);
}

void SimpleAlert::Cleanup() {
    Alert::Cleanup();
    alertTitle->SetText("");
    SetDefaultAlertType(AlertType::Normal);
}

void AlertEx::OnStart() {
    auto* const fitter = Object().Get<Engine::AspectFitter>();
    if (!shouldAutoResize || !fitter || !Object().Parent()) return;
    const Engine::Rectangle parent = Object().Parent()->Rectangle();
    fitter->Mode = Engine::AspectMode::WidthControlsHeight;
    fitter->Ratio = parent.Width / parent.Height;
    fitter->Fit();
}

}  // namespace TenvoEngine
