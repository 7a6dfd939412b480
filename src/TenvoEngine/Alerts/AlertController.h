#pragma once
#include "TenvoEngine/Alerts/Alert.h"

// What is put in front of the player that is not a menu panel. An alert that asks something is awaited:
//
//     if (co_await AlertController::ShowConfirmedAlert("Leave the fleet", "Are you sure?")) …
//
// Turning a question away answers it with no. An alert that is hidden without an answer, as when the game starts anew,
// ends those who wait for one. Titles, texts and answers are given in English and translated here; what an alert is
// filled with (AlertElements.h) is shown as it is.
namespace TenvoEngine {

class AlertController {
public:
    // Takes a hidden alert of the template below "AlertPrefabs/", or makes one; `configure` fills it before it shows,
    // over all others. Null when there is no such template.
    template <class T>
    static T* ShowAlert(std::string_view templateName, const std::function<void(T&)>& configure = {}) {
        T* const alert = dynamic_cast<T*>(HiddenAlert(templateName));
        if (alert) Show(*alert, configure ? [&] { configure(*alert); } : std::function<void()>());
        return alert;
    }
    static bool IsAlertShown() { return FocusedAlert(); }
    static bool IsFocusedAlertUserDismissible();  // also true when there is none
    static void DismissFocusedAlert();
    static void DismissAllAlerts();
    static void HideAllAlerts();  // nobody is told

    // ---- Telling: the answer comes when the player has seen it ----
    static Engine::Pending<bool> Tell(const std::function<void(SimpleAlert&)>& configure);  // with nothing to choose
    static Engine::Pending<bool> ShowBasicAlert(std::string_view title, std::string_view content,
                                                AlertType type = AlertType::Normal);
    static Engine::Pending<bool> ShowErrorAlert(std::string_view title, std::string_view content);
    static Engine::Pending<bool> ShowCollapsibleAlert(std::string_view title, std::string_view shortContent,
                                                      std::string_view label, std::string_view fullContent,
                                                      AlertType type);
    static Engine::Pending<bool> ShowCollapsibleErrorAlert(std::string_view title, std::string_view shortContent,
                                                           std::string_view fullContent);

    // Begins the game anew once the player has seen an alert.
    static Engine::Routine ReloadGameAfter(Engine::Pending<bool> seen);

    // ---- Asking ----
    static Engine::Pending<bool> AnswerOf(const Alert* alert);  // of none, nobody hears anything
    static SimpleAlert* ShowOptionAlert(const std::function<void(SimpleAlert&)>& configure);
    static Engine::Pending<bool> Ask(const std::function<void(SimpleAlert&)>& configure);  // an option alert's answer
    static Engine::Pending<bool> ShowConfirmedAlert(std::string_view title, std::string_view description);
    // A button for no and one for yes below what `configure` adds.
    static Engine::Pending<bool> ShowBinaryDismissOptionAlert(const std::function<void(SimpleAlert&)>& configure,
                                                              AlertType type, std::string_view confirmText,
                                                              std::string_view declineText,
                                                              bool highlightConfirm = true);

    // Told of every error that a player is shown.
    inline static Core::Event<std::string_view> ErrorShown;

private:
    friend class Alert;
    static Alert* HiddenAlert(std::string_view templateName);
    static void Show(Alert& alert, const std::function<void()>& configure);
    static Alert* FocusedAlert();
    static void PutOnTop(Alert& alert);
    static void AlertHidden(Alert& alert);
};

// Lies over every scene and holds all alerts. Below them is a grey screen; a tap on it turns away all that may be
// turned away.
class AlertCanvas : public Engine::Component {
public:
    Engine::Handle<Engine::Object> greyScreen, container;
    void ShowScreenBlocker() { Block(true); }
    void HideScreenBlocker() { Block(false); }
    void ScreenBlockerClicked() { AlertController::DismissAllAlerts(); }
    COMPONENT

private:
    void Block(bool on);
};

}  // namespace TenvoEngine
