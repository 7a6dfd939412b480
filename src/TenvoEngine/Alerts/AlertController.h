#pragma once
#include <functional>
#include "Engine/Component.h"
#include "Engine/Routine.h"

// What is put in front of the player that is not a menu panel. An alert that asks something is awaited:
//
//     if (co_await AlertController::ShowConfirmedAlert("Leave the fleet", "Are you sure?")) …
//
// An alert that is hidden without an answer, as when the game starts anew, ends those who wait for one.
namespace TenvoEngine {

class Alert;
class SimpleAlert;

ENUM(AlertType, Normal = 1, Error = 2)

class AlertController {
public:
    // Takes a hidden alert of the template from the pool, or makes one; `configure` fills it before it shows.
    template <class T>
    static T* ShowAlert(std::string_view templateName, const std::function<void(T&)>& configure) {
        return static_cast<T*>(ShowAlert(templateName, Engine::ComponentClassOf<T>, [&](Alert& alert) {
            if (configure) configure(static_cast<T&>(alert));
        }));
    }
    static bool IsAlertShown() { return FocusedAlert(); }
    static bool IsFocusedAlertUserDismissible();
    static void DismissFocusedAlert();
    static void DismissAllAlerts();
    static void HideAllAlerts();  // nobody is told

    // ---- Telling ----
    static Engine::Pending<bool> ShowBasicAlert(std::string_view title, std::string_view content,
                                                AlertType type = AlertType::Normal);
    static Engine::Pending<bool> ShowErrorAlert(std::string_view title, std::string_view content);
    static Engine::Pending<bool> ShowCollapsibleAlert(std::string_view title, std::string_view shortContent,
                                                      std::string_view label, std::string_view fullContent,
                                                      AlertType type);
    static Engine::Pending<bool> ShowCollapsibleErrorAlert(std::string_view title, std::string_view shortContent,
                                                           std::string_view fullContent);

    // ---- Asking ----
    static SimpleAlert* ShowOptionAlert(const std::function<void(SimpleAlert&)>& configure);
    static Engine::Pending<bool> ShowConfirmedAlert(std::string_view title, std::string_view description);

    // Told of every error that a player is shown.
    inline static Core::Event<std::string_view> ErrorShown;

private:
    static Alert* ShowAlert(std::string_view templateName, const Engine::ComponentClass& alertClass,
                            const std::function<void(Alert&)>& configure);
    static Alert* FocusedAlert();
};

}  // namespace TenvoEngine
