/*
 * Opens menus, scenes and alerts by name for templates and other code.
 */
#include "Orvane2/Menus/Openers.h"

#include "Orvane2/Alerts/GameAlerts.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

void TellComingSoon() { TenvoEngine::AlertController::ShowBasicAlert("Oops", "This feature is coming soon!"); }

void OpenCharacterDraw() {
    TenvoEngine::GameSceneController::CurrentSceneController()->LoadNextScene("CharacterDrawScene");
}

DESCRIBE_COMPONENT(PanelOpener, Engine::Component)
    ACTION(OpenPanel)
    ACTION(OpenCharacterDraw)
    ACTION(OpenSettings)
END

void PanelOpener::OpenPanel(const std::string& panel) {
    // The name comes from a template as plain text, so it is checked before use; an unknown one
    // leads to the alert instead of a panel.
    if (!Engine::FindComponentClass(panel)) return TellComingSoon();
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel({panel, panel.c_str()}, {}, false);
}

// The qualified name reaches the free function; without it this method would call itself
// endlessly.
void PanelOpener::OpenCharacterDraw() { Orvane2::OpenCharacterDraw(); }
void PanelOpener::OpenSettings() { ShowSettingsPanel(); }

}  // namespace Orvane2
