#include "Orvane2/Ships/Rooms/RoomAmmoRefillUiController.h"

#include "TenvoEngine/Widgets/Costs.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(RoomAmmoRefillUiController, Engine::Component)
    MEMBERS(button, actionTitle, resourcesCost)
    ACTION(RearmClicked)
END

void RoomAmmoRefillUiController::UpdateState(RoomButtonDisplayState state) {
    button->SetActive(state != RoomButtonDisplayState::None);
}

void RoomAmmoRefillUiController::UpdateUi(const std::string& title, const SharedModel::ICostReward& cost) {
    actionTitle->SetText(title);
    resourcesCost->UpdateUINonFree(&cost, &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
}

}  // namespace Orvane2
