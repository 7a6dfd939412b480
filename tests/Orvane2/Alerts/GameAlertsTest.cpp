#include "Orvane2/Alerts/GameAlerts.h"

#include "Engine/ScreenTest.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/TestPlayer.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {
namespace {

using SharedModel::ParseObject;
using TenvoEngine::AlertController;

struct GameAlertsTest : Engine::ScreenTest {
    GameAlertsTest() {
        for (const auto& [design, quantity] : {std::pair{SharedModel::Constant::MINERAL_ITEM_DESIGN_ID, 200},
                                               {SharedModel::Constant::KORRIN_ITEM_DESIGN_ID, 5}}) {
            const auto item = std::make_shared<SharedModel::Item>();
            item->ItemDesignId = design, item->Quantity = quantity;
            player.PlayerShip->Items->push_back(item);
        }
    }
    void Picture(const std::string& name) {
        canvas = &world.FindFirst<TenvoEngine::AlertCanvas>(true)->Object();
        canvas->Get<Engine::Canvas>()->ReferenceHeight = 640;
        SavePicture(name, 960, 640);
    }
    SharedModel::TestPlayer player;
};

TEST_F(GameAlertsTest, Pictures) {
    ShowNotEnoughResourcesAlert(ParseObject::Parse("mineral:500"), "", {3, 2});
    Picture("alert-convert");
    AlertController::HideAllAlerts();
    ShowNotEnoughResourcesAlert(ParseObject::Parse("mineral:50000|gas:700|item:9x2"));
    Picture("alert-missing");
    AlertController::HideAllAlerts();
    ShowConfirmedResources(ParseObject::Parse("mineral:100|korrin:12"), "Light the beacon",
                           "It burns for three days and calls everybody who can see it.");
    Picture("alert-price");
    AlertController::HideAllAlerts();
    ShowRewardDisplayAlert("Beacon lit", ParseObject::Parse("mineral:500|korrin:12|item:9x2"));
    Picture("alert-reward");
    EXPECT_TRUE(world.Log.empty()) << world.Log.front();
}

}  // namespace
}  // namespace Orvane2
