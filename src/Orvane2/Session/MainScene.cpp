#include "Orvane2/Session/MainScene.h"

#include <fmt/format.h>

#include "Core/Numbers.h"
#include "Orvane2/Session/DataController.h"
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
    CreateShipByType(ShipEntityType::Main, own, *ship);
    UpdateUI();
}

void MainSceneUIController::UpdateUI() {
    const SharedModel::Ship& own = *DataController::Instance()->Ship();
    const SharedModel::ShipDesign& design = SharedModel::OrBlank(own.ShipDesign());
    accountName->SetText(DataController::Instance()->User()->UserName);
    shipName->SetText(fmt::format("{}, {}", own.ShipName().Value(), design.ShipDesignName.Value()));
    const auto show = [](Engine::Label& label, int amount) {
        label.SetText(Core::FormatNumber(int64_t{amount}, "#,0"));
    };
    show(*gas, own.TotalGas());
    show(*mineral, own.TotalMinerals());
    show(*korrin, own.TotalKorrin());
}

}  // namespace Orvane2
