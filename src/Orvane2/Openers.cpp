#include "Orvane2/Openers.h"

#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2::Home {

void TellComingSoon() { TenvoEngine::AlertController::ShowBasicAlert("Oops", "This feature is coming soon!"); }

void OpenGymMenuPanel(int) { TellComingSoon(); }
void OpenFleetCreateOrJoinPanel() { TellComingSoon(); }
void OpenFleetCommandMenuPanel() { TellComingSoon(); }
void OpenFleetCharacterDisplayPanel(FleetPopupViewType) { TellComingSoon(); }
void OpenCharacterDraw() { TellComingSoon(); }

}  // namespace Orvane2::Home
