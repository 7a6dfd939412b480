#pragma once
#include "SharedModel/Models/DroneResourceData.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Costs.h"

// The construction drones of the player: what each one builds, and the next one to buy.
namespace Orvane2 {

std::string TimeLeft(const SharedModel::DroneResourceData& work);  // "00:12:05"
float PartDone(const SharedModel::DroneResourceData& work);

class DroneListCell : public TenvoEngine::GenericBasicDataDrivenCellController<SharedModel::DroneResourceData> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> uiStateController;  // by PopupItemCellStatus
    Engine::Handle<Engine::Label> cellTitle, remainingTimeText;
    Engine::Handle<Engine::Image> progressBarFill;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> speedupCostUIController, buyDroneCostUIController;

    int RoomId() const { return _roomId; }  // 0 without work
    void OnCellSpeedupClicked();
    COMPONENT

protected:
    void UpdateUi(const SharedModel::DroneResourceData& drone, int index) override;

private:
    int _roomId = 0;
};

// A tap on a drone at work shows its room; one on the next drone buys it.
class DronePanelListController : public TenvoEngine::GenericBasicDataDrivenController<SharedModel::DroneResourceData> {
public:
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

}  // namespace Orvane2
