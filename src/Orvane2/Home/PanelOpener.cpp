#include "Orvane2/Home/PanelOpener.h"

#include "Orvane2/Home/Openers.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(PanelOpener, Engine::Component)
    ACTION(OpenPanel)
END

void PanelOpener::OpenPanel(const std::string& panel) {
    if (!Engine::FindComponentClass(panel)) return Home::TellComingSoon();
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel({panel, panel.c_str()}, {}, false);
}

}  // namespace Orvane2
