#include "Orvane2/Home/Drones.h"

#include <algorithm>

#include "Core/Format.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Deeds/ShipActions.h"
#include "Orvane2/Helpers/Times.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using SharedModel::DroneResourceData;
using SharedModel::PopupItemCellStatus;

DESCRIBE_COMPONENT(DroneListCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(uiStateController, cellTitle, remainingTimeText, progressBarFill, speedupCostUIController,
            buyDroneCostUIController)
    ACTION(OnCellSpeedupClicked)
END

DESCRIBE_COMPONENT(DronePanelListController, TenvoEngine::BasicDataDrivenPanel)
END

static double SecondsLeft(const DroneResourceData& work) {
    return work.OperationEndTime ? (*work.OperationEndTime - SharedModel::SharedManager::CurrentTime()).TotalSeconds()
                                 : 0;
}

std::string TimeLeft(const DroneResourceData& work) { return AsClock(SecondsLeft(work)); }

float PartDone(const DroneResourceData& work) {
    if (!work.OperationStartTime || !work.OperationEndTime) return 0;
    const double whole = (*work.OperationEndTime - *work.OperationStartTime).TotalSeconds();
    return whole > 0 ? static_cast<float>(std::clamp(1 - SecondsLeft(work) / whole, 0.0, 1.0)) : 1;
}

void DroneListCell::UpdateUi(const DroneResourceData& drone, int) {
    uiStateController->UpdateUIState(static_cast<int>(drone.CellStatus), true);
    _roomId = drone.SourceRoom ? drone.SourceRoom->Id : 0;
    if (drone.CellStatus == PopupItemCellStatus::InProgress) {
        cellTitle->SetText(drone.TitleText);
        remainingTimeText->SetText(TimeLeft(drone));
        progressBarFill->SetFillAmount(PartDone(drone));
        speedupCostUIController->Object().Parent()->SetActive(_roomId);  // nobody hurries who digs
        speedupCostUIController->UpdateUI(drone.SpeedupCost, &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    }
    using SharedModel::ResearchDesign;
    const bool isForSale = drone.CellStatus == PopupItemCellStatus::VacantBuy;
    if (const auto* const next = isForSale ? ResearchDesign::GetNextDroneResearchDesign() : nullptr)
        buyDroneCostUIController->UpdateUI(next->CostParseObject(), &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    const bool isTooSmall = PlayersShip().ShipLevel() < ResearchDesign::ShipLevelForDrones;
    Object().GetOrAdd<TenvoEngine::DisabledReason>().SetReason(
        isForSale && isTooSmall
            ? Core::FormatText(SharedModel::Translate("Available at Lv.{0}"), ResearchDesign::ShipLevelForDrones)
            : "");
}

void DroneListCell::OnCellSpeedupClicked() { Deeds::RushConstruction(_roomId); }

void DronePanelListController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    const auto& drone = dynamic_cast<DroneListCell&>(cell);
    if (drone.Data().CellStatus == PopupItemCellStatus::VacantBuy) Deeds::BuyDrone();
    if (!drone.RoomId()) return;
    const RoomEntity* const room = ShipMainEntity::OnStage()->GetRoomEntity(drone.RoomId());
    auto* const camera = GameScreen::Part<CameraControllerMain>();
    if (room && camera) camera->GoTo(room->LocalPosition(), std::min(camera->Zoom(), CameraControllerRig::WholeShip));
}

}  // namespace Orvane2
