/*
 * Shows what an ammunition room holds and builds, and a panel with the details of one kind. The
 * room id is the armory panel's key: the opener or the dropdown sets it through
 * InitialiseArmoryData, and UpdateUI then reads the ship afresh at every step of a loop. Cells are
 * made once for each kind and reused until another room is chosen. The orders to rush and rearm go
 * to Home, and their results appear when the ship is next read.
 */
#include "Orvane2/Menus/ArmoryPanels.h"

#include <fmt/format.h>

#include <algorithm>

#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Home/AmmoActions.h"
#include "Orvane2/Home/Openers.h"
#include "Orvane2/Menus/RearmModels.h"
#include "Orvane2/Menus/RoomUI.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/DesignManagers/ItemManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using SharedModel::ItemDesign;
using SharedModel::ItemManager;
using SharedModel::Room;
using SharedModel::RoomDesign;
using SharedModel::Translate;
using TenvoEngine::GameSceneController;
using TenvoEngine::ResourcesCostUIConfig;

DESCRIBE_COMPONENT(ArmoryMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(dropdownEntityController, roomImage, roomText, capacityText, timeText, capacity, gridScrollViewContainer,
            building, armoryCellViewPref, rushCostUIController, rearmCost, rearmButton)
    ACTION(OnRushAmmoClicked)
    ACTION(RearmClicked)
END

DESCRIBE_COMPONENT(ArmoryInfoPanel, TenvoEngine::MenuPanel)
    MEMBERS(armoryItemProfileImage, ammoTitleTxt, ammoLevelTxt, ammoDescTxt, ammoAttributeUIController, upgradeState)
    ACTION(UpgradeClicked)
END

static SharedModel::Ship& PlayersShip() { return *DataController::Instance()->Ship(); }

void Home::OpenArmoryMenuPanel(int roomId) {
    GameSceneController::CurrentUIController()->OpenMenuPanel<ArmoryMenuPanel>(
        [roomId](ArmoryMenuPanel& panel) { panel.InitialiseArmoryData(roomId); }, true);
}

// ---- ArmoryMenuPanel ----

void ArmoryMenuPanel::OnWake() {
    MenuPanelFullScreen::OnWake();
    dropdownEntityController->TargetDelegate = this;
}

void ArmoryMenuPanel::OnStart() { FollowTheWork(); }

// Draws at once and then after each wait, so the remaining time and finished pieces show without a
// tap.
Engine::Routine ArmoryMenuPanel::FollowTheWork() {
    for (;; co_await Engine::Wait(1)) UpdateUI();
}

// The room must be on the ship, since ShowRoom uses it unchecked. _slots holds plain pointers to
// the cells in the container, so both have to be emptied together; a pointer left behind would be
// used by the next ShowSlots.
void ArmoryMenuPanel::InitialiseArmoryData(int roomId) {
    _roomId = roomId;
    _slots.clear();
    gridScrollViewContainer->DestroyChildren();  // each sends what was tapped last
    dropdownEntityController->UpdateSelectionEntity(roomId, true);
    ShowRoom();
}

std::vector<DropdownDataModel> ArmoryMenuPanel::GetDropdownDataModel() {
    std::vector<DropdownDataModel> choices;
    for (const auto& place : PlayersShip().ActiveLayout()->DeployedRooms()) {
        const Room* const room = PlayersShip().GetRoom(place->Id);
        // A place without a room gets the blank design. The use of *room below relies on that
        // design being unable to manufacture ammo.
        const RoomDesign& design = SharedModel::OrBlank(room ? room->RoomDesign() : nullptr);
        if (!design.CanManufactureAmmo() || design.IsCarryingSingleAmmo()) continue;
        DropdownDataModel choice = GetRoomDropdownDataModel(*room);
        choice.TargetName = design.RoomNameOnly();
        choices.push_back(std::move(choice));
    }
    return choices;
}

// The cells have just been destroyed, so they are filled again here instead of at the next turn of
// the loop.
void ArmoryMenuPanel::UpdateSelectionItem(const DropdownDataModel& chosen) {
    InitialiseArmoryData(chosen.TargetId);
    UpdateUI();
}

void ArmoryMenuPanel::UpdateUI() {
    // ShowSlots and ShowWork use the layout and its ammo without a check of their own, so this
    // test has to come before both.
    const SharedModel::RoomLayout* const place = PlayersShip().FindRoomLayout(_roomId);
    if (!place || !place->AmmoLayout) return CloseMenu();  // the room has left the ship
    ShowSlots();
    ShowWork();
}

void ArmoryMenuPanel::ShowRoom() {
    const RoomDesign& design = PlayersShip().GetRoom(_roomId)->Design();
    Orvane2::ShowRoom(*roomImage, design);
    roomText->SetText(design.RoomDescription);
}

void ArmoryMenuPanel::ShowSlots() {
    // Searched for in Rooms because each cell keeps a shared pointer to its room, which it needs
    // to send its last taps while being destroyed.
    const std::shared_ptr<Room> room = *std::ranges::find(*PlayersShip().Rooms, _roomId, &Room::Id);
    auto models =
        AmmoDataModel::ParseFullAmmoLayout(room->Design(), *PlayersShip().FindRoomLayout(_roomId)->AmmoLayout);
    // Sorted by id, so that the first filling makes the cells in a steady order.
    std::ranges::sort(models, {}, [](const auto& entry) { return entry.first; });
    for (const auto& [id, model] : models) {
        if (!model.ItemDesign) continue;
        auto& slot = _slots[id];
        if (!slot) {
            slot = &armoryCellViewPref->Instantiate<ArmorySlotViewController>(gridScrollViewContainer.TryGet());
            slot->Initialise(room);
        }
        slot->UpdateUI(model);
    }
    // A kind that has run out is no longer among the models, though its cell remains. It gets a
    // model with only the design and Available set, so old quantities do not linger.
    for (const auto& [id, slot] : _slots)  // the last piece of an older kind is gone
        if (!models.Contains(id)) slot->UpdateUI({.ItemDesign = ItemDesign::FindById(id), .Available = true});
}

void ArmoryMenuPanel::ShowWork() {
    const SharedModel::AmmoLayout& ammo = *PlayersShip().FindRoomLayout(_roomId)->AmmoLayout;
    const int most = PlayersShip().GetRoom(_roomId)->Design().Capacity, used = ammo.CapacityUsed();
    // A copy without its queue tells how much room the finished pieces take; the ship's own layout
    // keeps its work. With 8 used of 10 and 5 of them finished, the bar gets 5 ready and 3 coming,
    // and the text reads 8/10.
    SharedModel::AmmoLayout ready = ammo;
    ready.AmmoManufacture = {};
    capacityText->SetText(fmt::format("{}<color=Fog>/{}</color>", used, most));
    capacity->Set({}, ready.CapacityUsed(), used - ready.CapacityUsed(), most);

    const double seconds = Home::AmmoTimeRemaining(_roomId);
    building->SetActive(seconds > 0);
    // The cast drops fractions: with 0.4 seconds left the time is given as 0, while the building
    // sign is still on.
    timeText->SetText(SharedModel::SharedManager::ConvertTimeToString(static_cast<int>(seconds),
                                                                      SharedModel::TimeFormat::NoSuffix, true));
    rushCostUIController->UpdateUI(SharedModel::ParseObject().AddKorrin(Home::AmmoRushCost(_roomId)),
                                   &ResourcesCostUIConfig::FreeLabelTextConfig);

    const auto row = RearmDataModel::GetRearmDataModelForRoomId(PlayersShip(), _roomId);
    // A full room can still have a row, so the missing quantity decides. The cost is read only
    // when there is a row.
    const bool isDue = row && row->MissingQuantity() > 0;
    rearmButton->Object().SetActive(isDue);
    if (isDue) rearmCost->UpdateUI(row->RearmCostObject, &ResourcesCostUIConfig::ResoucesCheck);
}

void ArmoryMenuPanel::OnRushAmmoClicked() { Home::RushAmmoQueue(_roomId); }
void ArmoryMenuPanel::RearmClicked() { Home::RearmRoom(_roomId); }

// ---- ArmoryInfoPanel ----

void ShowAmmoAttributes(AttributeUIController& list, const ItemDesign& item) {
    list.Clean();
    if (item.ItemType == SharedModel::ItemType::Android) return;
    for (const auto& [stat, row] : SharedModel::AmmoAttributeModels(item)) list.AddAttributeG0(row);
}

// Only the address is kept, and OnStart reads through it, so the design must live at least until
// then and the callback must run before OnStart.
void ArmoryInfoPanel::Open(const ItemDesign& design) {
    GameSceneController::CurrentUIController()->OpenMenuPanel<ArmoryInfoPanel>(
        [&design](ArmoryInfoPanel& panel) { panel._itemDesign = &design; }, true);
}

void ArmoryInfoPanel::OnStart() {
    const ItemDesign& design = *_itemDesign;
    LoadAsset(*armoryItemProfileImage, design.ProfileImageAssetDesign());
    ammoTitleTxt->SetText(design.ItemDesignName);
    ammoLevelTxt->SetText(fmt::format("Lv{}", design.LevelByParentLoop()));
    ammoDescTxt->SetText(design.ItemDesignDescription);
    ShowAmmoAttributes(*ammoAttributeUIController, design);
    // Compared by address, so the design has to be the very object that the manager hands out, not
    // a copy.
    const bool isBest = ItemManager::GetTopLevelItemDesign(design.RootItemDesignId) == &design;
    const bool isOpen = ItemManager::IsAmmoSatisfyRequirement(design);
    // An unmet requirement goes before the top level: a locked design that is also the best gets
    // state 1, not 2. State 0 is left for an open design with a level above it.
    upgradeState->UpdateUIState(!isOpen ? 1 : isBest ? 2 : 0, true);
}

void ArmoryInfoPanel::UpgradeClicked() {
    if (PlayersShip().HasRoomOfType(SharedModel::RoomType::Research)) return Home::OpenResearchMenuPanel();
    TenvoEngine::AlertController::ShowBasicAlert(Translate("Lab Room Required"),
                                                 Translate("You need to have a lab room to upgrade your ammo."));
}

}  // namespace Orvane2
