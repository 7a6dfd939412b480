#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Menus/Openers.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

struct HarbourTest : HomeTest {
    void Look(const std::string& name, int width = 1920, int height = 1080) {
        world.Steps(20, 0.1);
        TenvoEngine::AlertController::HideAllAlerts();
        world.Steps(10, 0.1);
        SavePicture(name, width, height);
    }
};

TEST_F(HarbourTest, EveryHouseOfTheQuayOpens) {
    ComeHome("admiral");
    Look("harbour-strip");
    Tap("LastWords");
    Look("harbour-strip-open");
    for (const auto tab : Core::EnumValues<SocialTabEnum>()) {
        OpenSpecificSocialPanel(tab);
        Look("harbour-" + Core::EnumName(tab));
        TenvoEngine::MenuPanelController::CloseAllMenuPanels();
        world.Steps(10, 0.1);
    }
    Tap("LogButton");
    Look("harbour-ladder");
}

}  // namespace Orvane2
