/*
 * Fills the home screen from the user and ship records and keeps it current. OnStart sets up the
 * trackers, builds the ship, fits the camera to it and fills the labels once by hand. After that,
 * a change of a tracked record runs UpdateUI, which fetches user and ship from DataController
 * again instead of keeping those of the start. Both must be loaded before this scene starts, as
 * they are used without a check.
 */
#include "Orvane2/Session/MainScene.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "Core/Numbers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/Outside.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(MainSceneUIController, GameScreen)
    MEMBERS(accountName, shipName, gas, mineral, korrin, ship)
END

void MainSceneUIController::OnStart() {
    const std::shared_ptr<SharedModel::Ship> own = DataController::Instance()->Ship();
    const auto update = [this] { UpdateUI(); };
    _shown.AddTracker(DataController::Instance()->User(), update);
    _shown.AddTracker(own, update);
    for (const auto& item : SharedModel::Each(own->Items))  // a cost that is set aside changes only its item
        if (item.get() == own->GasOvItem() || item.get() == own->MineralOvItem() || item.get() == own->KorrinOvItem())
            _shown.AddTracker(item, update);
    ShowWhole(CreateShipByType(ShipEntityType::Main, own, *ship));
    UpdateUI();
    Others().Sounds->LoadSoundManagers({"soundmanager", "mainscene"});
}

// Far enough away that the ship fits between the panels, with what stands around its cells.
void MainSceneUIController::ShowWhole(const ShipBaseEntity& shown) const {
    constexpr float MarginX = 245, MarginY = 165;
    // Width is turned into the height that a 16:9 view needs for it, and the larger need wins. A
    // ship of 600 by 300 needs 465 for its height, but 845 * 9 / 16 = 475.3 for its width, so
    // 475.3 holds.
    const float height = std::max(shown.Height() + MarginY, (shown.Width() + MarginX) * 9 / 16);
    Engine::Camera& camera =
        *TenvoEngine::GameSceneController::CurrentSceneController()->GetCamera(TenvoEngine::CameraType::Main);
    // Half the visible height is the distance times the tangent of half the view angle, solved
    // here for the distance: 475.3 at 60 degrees gives about 412.
    camera.Object().SetPosition({0, 0, -height / 2 / std::tan(glm::radians(camera.FieldOfView / 2))});
}

void MainSceneUIController::UpdateUI() {
    const SharedModel::Ship& own = *DataController::Instance()->Ship();
    const SharedModel::ShipDesign& design = SharedModel::OrBlank(own.ShipDesign());
    const SharedModel::ORVUser& user = *DataController::Instance()->User();
    accountName->SetText(user.UserNameOnly());
    // A ship without a name of its own goes by that of its captain, which stands above.
    const std::string hull = design.ShipDesignName.Value();
    shipName->SetText(own.ShipName() == user.UserName ? hull : fmt::format("{}, {}", own.ShipName().Value(), hull));
    const auto show = [](Engine::Label& label, int amount) {
        label.SetText(Core::FormatNumber(int64_t{amount}, "#,0"));
    };
    show(*gas, own.TotalGas());
    show(*mineral, own.TotalMinerals());
    show(*korrin, own.TotalKorrin());
}

}  // namespace Orvane2
