#include "Orvane2/PanelOpener.h"

#include "Orvane2/Openers.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(PanelOpener, Engine::Component)
    ACTION(OpenPanel)
END

void PanelOpener::OpenPanel(const std::string& panel) {
    if (!Engine::FindComponentClass(panel)) return TellComingSoon();
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel({panel, panel.c_str()}, {}, false);
}

}  // namespace Orvane2
