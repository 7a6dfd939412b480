#include "TenvoEngine/Alerts/AlertController.h"

#include "Core/Log.h"
#include "Engine/Animator.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/World.h"
#include "SharedModel/ModelServices.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Theme.h"

namespace TenvoEngine {

using Engine::Handle, Engine::Object, Engine::Pending;
using SharedModel::Translate;

DESCRIBE_COMPONENT(AlertCanvas, Engine::Component)
    MEMBERS(greyScreen, container)
    ACTION(ScreenBlockerClicked)
END

void AlertCanvas::Block(bool on) {
    greyScreen->Get<Engine::Image>()->SetTouchable(on);
    greyScreen->Get<Engine::Button>()->SetInteractable(on);
    greyScreen->Get<Engine::Animator>()->Set("show", on);
}

// ---- The alerts ----

static Handle<AlertCanvas> canvas;

static AlertCanvas* MakeCanvas() {
    if (canvas) return canvas.TryGet();
    const Engine::Template* const source = Engine::Template::Load("AlertPrefabs/AlertCanvasEx");
    if (!source) return nullptr;
    canvas = &source->Instantiate<AlertCanvas>();
    Engine::World::Current().Keep(canvas->Object());
    return canvas.TryGet();
}

// From the lowest to the top.
static std::vector<Handle<Alert>> ShownAlerts() {
    std::vector<Handle<Alert>> shown;
    if (!canvas) return shown;
    for (const auto& child : canvas->container->Children())
        if (Alert* alert = child->Get<Alert>(); alert && alert->IsShown()) shown.push_back(alert);
    return shown;
}

Alert* AlertController::FocusedAlert() {
    const auto shown = ShownAlerts();
    return shown.empty() ? nullptr : shown.back().TryGet();
}

// Alerts are never destroyed. Their objects bear the names of their templates.
Alert* AlertController::HiddenAlert(std::string_view templateName) {
    AlertCanvas* const place = MakeCanvas();
    if (!place) return nullptr;
    for (const auto& child : place->container->Children())
        if (Alert* alert = child->Get<Alert>(); child->Name == templateName && alert && !alert->IsShown()) return alert;
    const Engine::Template* const source = Engine::Template::Load("AlertPrefabs/" + std::string(templateName));
    if (!source) return nullptr;
    if (!source->Root().Get<Alert>()) {
        Core::LogError("The alert template " + std::string(templateName) + " has no alert component.");
        return nullptr;
    }
    Object& made = source->Instantiate(place->container.TryGet());
    made.Name = templateName;
    made.SetActive(false);
    return made.Get<Alert>();
}

static void TellScene(bool isVisible, UIEvent event, Alert& alert) {
    Engine::World::Guard("telling the scene of an alert", [&] {
        if (auto* scene = GameSceneController::CurrentUIController()) scene->UIAlertVisible(isVisible, event, &alert);
    });
}

void AlertController::Show(Alert& alert, const std::function<void()>& configure) {
    Engine::Pointers::Select(nullptr);  // keys are for the alert
    // One element that fails must not keep the rest from the player.
    if (configure) Engine::World::Guard("filling an alert", configure);
    PutOnTop(alert);
    alert.ShowAlert();
    TellScene(true, UIEvent::Opened, alert);
}

void AlertController::PutOnTop(Alert& alert) {
    Engine::Pointers::ExpectSecondTap(*canvas->greyScreen);
    canvas->ShowScreenBlocker();
    alert.Object().SetSiblingIndex(INT32_MAX);
}

void AlertController::AlertHidden(Alert& alert) {
    if (Alert* const next = FocusedAlert()) return PutOnTop(*next);
    canvas->HideScreenBlocker();
    TellScene(false, UIEvent::Closed, alert);
}

bool AlertController::IsFocusedAlertUserDismissible() {
    const Alert* const focused = FocusedAlert();
    return !focused || focused->UserDismissible;
}

void AlertController::DismissFocusedAlert() {
    if (Alert* focused = FocusedAlert()) focused->DismissAlert();
}

void AlertController::DismissAllAlerts() {
    for (const Handle<Alert>& alert : ShownAlerts())
        if (alert) alert->DismissAlert();
}

void AlertController::HideAllAlerts() {
    for (const Handle<Alert>& alert : ShownAlerts())
        if (alert) alert->HideAlert();
}

// ---- Telling and asking ----

Pending<bool> AlertController::AnswerOf(const Alert* alert) {
    if (alert) return alert->Answer();
    Pending<bool> never;
    never.GiveUp();
    return never;
}

Pending<bool> AlertController::Tell(const std::function<void(SimpleAlert&)>& configure) {
    const auto* const alert = ShowAlert<SimpleAlert>("SimpleAlert", configure);
    Theme::PlaySound("error");
    return AnswerOf(alert);
}

Pending<bool> AlertController::ShowBasicAlert(std::string_view title, std::string_view content, AlertType type) {
    return Tell([&](SimpleAlert& alert) {
        alert.SetDefaultAlertType(type);
        AddTitleElement(alert, Translate(title));
        AddDescriptionElement(alert, Translate(content));
        AddDismissActionElement(alert, Translate("Ok"));
    });
}

Pending<bool> AlertController::ShowErrorAlert(std::string_view title, std::string_view content) {
    const Pending<bool> seen = ShowBasicAlert(title, content, AlertType::Error);
    ErrorShown(content);
    return seen;
}

Pending<bool> AlertController::ShowCollapsibleAlert(std::string_view title, std::string_view shortContent,
                                                    std::string_view label, std::string_view fullContent,
                                                    AlertType type) {
    return AnswerOf(ShowAlert<SimpleAlert>("SimpleAlert", [&](SimpleAlert& alert) {
        alert.SetDefaultAlertType(type);
        AddTitleElement(alert, Translate(title));
        AddDescriptionElement(alert, Translate(shortContent));
        AddCollapsibleTextElement(alert, fullContent, Translate(label), "CollapsibleTextElement");
        AddDismissActionElement(alert, Translate("Ok"));
    }));
}

Pending<bool> AlertController::ShowCollapsibleErrorAlert(std::string_view title, std::string_view shortContent,
                                                         std::string_view fullContent) {
    const Pending<bool> seen =
        ShowCollapsibleAlert(title, shortContent, "Detailed Error", fullContent, AlertType::Error);
    ErrorShown(std::string(shortContent) + "-" + std::string(fullContent));
    return seen;
}

Engine::Routine AlertController::ReloadGameAfter(Pending<bool> seen) {
    co_await seen;
    GameSceneController::ReloadGame();
}

SimpleAlert* AlertController::ShowOptionAlert(const std::function<void(SimpleAlert&)>& configure) {
    SimpleAlert* const alert = ShowAlert<SimpleAlert>("SimpleAlert", configure);
    Theme::PlaySound(alert && alert->DefaultAlertType() == AlertType::Error ? "error" : "menuOpen");
    return alert;
}

Pending<bool> AlertController::Ask(const std::function<void(SimpleAlert&)>& configure) {
    return AnswerOf(ShowOptionAlert(configure));
}

Pending<bool> AlertController::ShowConfirmedAlert(std::string_view title, std::string_view description) {
    return Heard(Ask([&](SimpleAlert& alert) {
        AddTitleElement(alert, Translate(title));
        AddDescriptionElement(alert, Translate(description));
        AddDismissActionElement(alert, Translate("Cancel"));
        AddOptionActionElement(alert, Translate("Confirm"));
    }));
}

Pending<bool> AlertController::ShowBinaryDismissOptionAlert(const std::function<void(SimpleAlert&)>& configure,
                                                            AlertType type, std::string_view confirmText,
                                                            std::string_view declineText, bool highlightConfirm) {
    return Ask([&](SimpleAlert& alert) {
        alert.SetDefaultAlertType(type);
        configure(alert);
        AddDismissActionElement(alert, Translate(declineText));
        const std::string yes = Translate(confirmText);
        if (highlightConfirm) AddOptionActionElement(alert, yes);
        else AddDismissActionElement(alert, yes).AlertAction = [&alert] { alert.HideWithAnswer(true); };
    });
}

}  // namespace TenvoEngine
