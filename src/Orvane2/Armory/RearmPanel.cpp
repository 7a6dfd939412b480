#include "Orvane2/Armory/RearmPanel.h"

#include <algorithm>
#include <utility>

#include "Core/Format.h"
#include "Engine/Canvas/LayeredImage.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Deeds/AmmoActions.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Rooms/RoomUI.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using SharedModel::ParseObject;
using SharedModel::RoomDesign;
using TenvoEngine::ResourcesCostUIConfig;

DESCRIBE_COMPONENT(RearmAmmoCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(slot, ammoStateController)
END

DESCRIBE_COMPONENT(RearmAmmoScrollViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(RearmCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(stateController, ammoScrollViewController, roomImage, roomAmmoTitle, durationTxt, progressBar,
            resourcesCostUI, resourcesRushCostUIController, editBtnGo)
    ACTION(RearmClicked)
    ACTION(RushClicked)
    ACTION(EditClicked)
END

DESCRIBE_COMPONENT(RearmScrollViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(RearmMenuPanel, TenvoEngine::MenuPanel)
    MEMBERS(reamScrollViewController, rearmAllCostUi, rearmAllBtn)
    ACTION(RearmAllClicked)
END

DESCRIBE_COMPONENT(RearmButtonController, Engine::Component)
    MEMBERS(button, notification)
    ACTION(OnClick)
END

static const RoomDesign& DesignOf(int roomId) { return PlayersShip().GetRoom(roomId)->Design(); }

// ---- One kind of ammunition ----

void RearmAmmoCellController::UpdateUi(const RearmAmmoDataModel& ammo, int) {
    const SharedModel::Asset* const picture = SharedModel::OrBlank(ammo.ItemDesign).ProfileImageAssetDesign();
    slot->UpdateUiWithAsset(picture ? std::optional(picture->Id) : std::nullopt);
    slot->UpdateQuantityAndCapacity(ammo.CurrentBuildQuantity, ammo.MaxBuildQuantity);
    ammoStateController->UpdateUIState(ammo.MissingQuantity() > 0 ? 0 : 1);
}

// ---- A room ----

void RearmCellController::UpdateUi(const RearmDataModel& row, int) {
    enum State { RearmDue, Building, Full };
    const RoomDesign& design = DesignOf(row.RoomId);
    ShowRoom(*roomImage, design);
    roomAmmoTitle->SetText(design.RoomNameOnly() +
                           ColorHelper::ColorString(design.RoomLevelDisplayText(), *Engine::Color::Parse("Fog")));
    editBtnGo->SetActive(!design.IsCarryingSingleAmmo());
    ammoScrollViewController->UpdateData(row.RearmAmmoDataModels);

    const double seconds = Deeds::AmmoTimeRemaining(row.RoomId);
    const SharedModel::AmmoLayout& held = *PlayersShip().FindRoomLayout(row.RoomId)->AmmoLayout;
    double ready = 0;
    for (const SharedModel::ParseEntity& kind : held.Ammo.Items)
        ready += static_cast<double>(kind.count) * SharedModel::OrBlank(kind.ItemDesign()).BuildTime;
    // What is done leaves the queue, and would set the bar back. What is called off was never done.
    if (std::exchange(_shownRoomId, row.RoomId) != row.RoomId || seconds <= 0 || ready < _readyBefore)
        _readyBefore = ready;
    const double whole = ready - _readyBefore + held.TotalBuildTime();
    stateController->UpdateUIState(seconds > 0 ? Building : row.MissingQuantity() > 0 ? RearmDue : Full);
    progressBar->SetFillAmount(seconds > 0 && whole > 0 ? static_cast<float>(1 - seconds / whole) : 1);
    durationTxt->SetText(SharedModel::DateTimeHelper::ToReadableDateString(seconds));
    resourcesCostUI->UpdateUI(row.RearmCostObject, &ResourcesCostUIConfig::ResoucesCheck);
    resourcesRushCostUIController->UpdateUI(ParseObject().AddKorrin(Deeds::AmmoRushCost(row.RoomId)),
                                            &ResourcesCostUIConfig::FreeLabelTextConfig);
}

// Ammunition of a room's own kind is there once the server has answered: a second tap would order it again.
Engine::Routine RearmCellController::RearmClicked() {
    const AskingButton asking(*resourcesCostUI->Object().GetInParents<Engine::Button>());
    co_await Deeds::RearmRoom(Data().RoomId);
}

void RearmCellController::RushClicked() {
    const std::string title =
        Core::FormatText(SharedModel::Translate("Speed up rearming {0}?"), roomAmmoTitle->Text().Value());
    Deeds::RushAmmoQueue(Data().RoomId,
                         Deeds::RushQuestion{title, "Are you sure to spend korrin to speed up the progress?"});
}

void RearmCellController::EditClicked() { OpenArmoryMenuPanel(Data().RoomId); }

// ---- All rooms ----

// Those that cost most come first, and of those the ones with more kinds.
void RearmMenuPanel::SortRooms() {
    _order.clear();
    std::vector<RearmDataModel> rows = RearmDataModel::GetAll(PlayersShip());
    std::ranges::stable_sort(rows, std::greater(), [](const RearmDataModel& row) {
        return std::pair(row.RearmCostObject.Quantity(), row.RearmAmmoDataModels.size());
    });
    for (const RearmDataModel& row : rows) _order.push_back(row.RoomId);
}

void RearmMenuPanel::OnStart() {
    SortRooms();
    FollowTheWork();
}

Engine::Routine RearmMenuPanel::FollowTheWork() {
    for (;; co_await Engine::Wait(1)) UpdateUI();
}

void RearmMenuPanel::UpdateUI() {
    std::vector<RearmDataModel> rows;
    ParseObject cost;
    for (const int roomId : _order) {
        auto row = RearmDataModel::GetRearmDataModelForRoomId(PlayersShip(), roomId);
        if (!row) continue;
        cost.Add(row->RearmCostObject);
        rows.push_back(std::move(*row));
    }
    reamScrollViewController->UpdateData(std::move(rows));
    rearmAllBtn->Object().SetActive(cost.Quantity() > 0);
    rearmAllCostUi->UpdateUI(cost, &ResourcesCostUIConfig::ResoucesCheck);
}

Engine::Routine RearmMenuPanel::RearmAllClicked() {
    if (!co_await Deeds::RearmAllRooms()) co_return;
    SortRooms();
    UpdateUI();
}

// ---- The way there ----

void RearmButtonController::UpdateUI() {
    int missing = 0;
    for (const RearmDataModel& row : RearmDataModel::GetAll(PlayersShip())) missing += row.MissingQuantity();
    button->SetActive(missing > 0);
    notification->SetText(std::to_string(missing));
}

void RearmButtonController::OnClick() {
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<RearmMenuPanel>();
}

}  // namespace Orvane2
