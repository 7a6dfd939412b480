#include "Orvane2/Armory/ArmoryPanels.h"

#include <fmt/format.h>

#include <algorithm>

#include "Orvane2/Api/Asking.h"
#include "Orvane2/Armory/ArmoryOrders.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Deeds/AmmoActions.h"
#include "Orvane2/Deeds/RearmModels.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomUI.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/DesignManagers/ItemManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using SharedModel::AmmoLayout;
using SharedModel::ItemDesign;
using SharedModel::ItemManager;
using SharedModel::Room;
using SharedModel::RoomDesign;
using TenvoEngine::GameSceneController;
using TenvoEngine::ResourcesCostUIConfig;

DESCRIBE_COMPONENT(ArmoryMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(dropdownEntityController, roomImage, roomView, worker, roomText, capacityText, timeText, capacity,
            gridScrollViewContainer, building, armoryCellViewPref, rushCostUIController, rearmCost, rearmButton)
    ACTION(OnRushAmmoClicked)
    ACTION(RearmClicked)
END

DESCRIBE_COMPONENT(ArmoryInfoPanel, TenvoEngine::MenuPanel)
    MEMBERS(armoryItemProfileImage, ammoTitleTxt, ammoLevelTxt, ammoDescTxt, ammoAttributeUIController, upgradeState)
    ACTION(UpgradeClicked)
END

void OpenArmoryMenuPanel(int roomId) {
    GameSceneController::CurrentUIController()->OpenMenuPanel<ArmoryMenuPanel>(
        [roomId](ArmoryMenuPanel& panel) { panel.InitialiseArmoryData(roomId); }, true);
}

// ---- ArmoryMenuPanel ----

void ArmoryMenuPanel::OnWake() {
    MenuPanelFullScreen::OnWake();
    dropdownEntityController->TargetDelegate = this;
}

void ArmoryMenuPanel::OnStart() { FollowTheWork(); }

Engine::Routine ArmoryMenuPanel::FollowTheWork() {
    for (;; co_await Engine::Wait(1)) UpdateUI();
}

void ArmoryMenuPanel::InitialiseArmoryData(int roomId) {
    _room = *std::ranges::find(*PlayersShip().Rooms, roomId, &Room::Id);
    _slots.clear();
    gridScrollViewContainer->DestroyChildren();
    dropdownEntityController->UpdateSelectionEntity(roomId, true);
    const RoomDesign& design = _room->Design();
    ShowRoom(*roomImage, design);
    roomView->PreferredHeight =
        roomView->PreferredWidth * static_cast<float>(design.Rows) / static_cast<float>(design.Columns);
    roomView->Refresh();
    roomText->SetText(design.RoomDescription);
    ShowWorker();
}

void ArmoryMenuPanel::ShowWorker() {
    const SharedModel::RoomLayout* const place = _room->UserRoomLayout();
    const auto& crew = SharedModel::Each(PlayersShip().Characters);
    const auto found = std::ranges::find_if(
        crew, [&](const auto& member) { return place && place->IsCharacterOnRoomLayout(member->Id); });
    worker->Object().SetActive(found != crew.end());
    if (found == crew.end()) return;
    worker->Show(*found);
    worker->UpdateState(CharacterState::Working);
}

std::vector<DropdownDataModel> ArmoryMenuPanel::GetDropdownDataModel() {
    std::vector<DropdownDataModel> choices;
    for (const auto& place : PlayersShip().ActiveLayout()->DeployedRooms()) {
        const Room* const room = PlayersShip().GetRoom(place->Id);
        const RoomDesign& design = SharedModel::OrBlank(room ? room->RoomDesign() : nullptr);
        if (!design.CanManufactureAmmo() || design.IsCarryingSingleAmmo()) continue;
        DropdownDataModel choice = GetRoomDropdownDataModel(*room);
        choice.TargetName = design.RoomNameOnly();
        choices.push_back(std::move(choice));
    }
    return choices;
}

void ArmoryMenuPanel::UpdateSelectionItem(const DropdownDataModel& chosen) {
    if (!PlayersShip().GetRoom(chosen.TargetId)) return;  // another device has just called off its construction
    InitialiseArmoryData(chosen.TargetId);
    UpdateUI();
}

void ArmoryMenuPanel::UpdateUI() {
    if (!_room->IsOwnedByUser()) return CloseMenu();  // it has left the ship
    AmmoLayout ammo = ArmoryOrders::OfScene().AmmoOf(*_room);
    ammo.AmmoUsed.Items = ammo.UsedAmmoThatFits(_room->Design());  // no more of it is built again
    ShowSlots(ammo);
    ShowWork(ammo);
}

void ArmoryMenuPanel::ShowSlots(AmmoLayout& ammo) {
    auto models = AmmoDataModel::ParseFullAmmoLayout(_room->Design(), ammo);
    std::ranges::sort(models, {}, [](const auto& entry) { return entry.first; });
    for (const auto& [id, model] : models) {
        if (!model.ItemDesign) continue;
        auto& slot = _slots[id];
        if (!slot) {
            slot = &armoryCellViewPref->Instantiate<ArmorySlotViewController>(gridScrollViewContainer.TryGet());
            slot->Initialise(_room);
        }
        slot->UpdateUI(model);
    }
    for (const auto& [id, slot] : _slots)  // the last piece of an older kind is gone
        if (!models.Contains(id)) slot->UpdateUI({.ItemDesign = ItemDesign::FindById(id), .Available = true});
}

void ArmoryMenuPanel::ShowWork(const AmmoLayout& ammo) {
    const int most = _room->Design().Capacity, used = ammo.CapacityUsed();
    AmmoLayout ready = ammo;
    ready.AmmoManufacture = {};
    capacityText->SetText(fmt::format("{}<color=Fog>/{}</color>", used, most));
    capacity->Set({}, ready.CapacityUsed(), used - ready.CapacityUsed(), most);

    const double seconds = ammo.TimeRemaining();
    building->SetActive(seconds > 0);
    timeText->SetText(SharedModel::SharedManager::ConvertTimeToString(static_cast<int>(seconds),
                                                                      SharedModel::TimeFormat::NoSuffix, true));
    rushCostUIController->UpdateUI(SharedModel::ParseObject().AddKorrin(Deeds::AmmoRushCost(*_room, seconds)),
                                   &ResourcesCostUIConfig::ResoucesCheck);

    const auto row = RearmDataModel::Of(*_room, ammo);
    const bool isDue = row && row->MissingQuantity() > 0;
    rearmButton->Object().SetActive(isDue);
    if (isDue) rearmCost->UpdateUI(row->RearmCostObject, &ResourcesCostUIConfig::ResoucesCheck);
}

// What was tapped last counts too.
Engine::Routine ArmoryMenuPanel::OnRushAmmoClicked() {
    const AskingButton asking(*rushCostUIController->Object().GetInParents<Engine::Button>());
    co_await ArmoryOrders::OfScene().SendNow();
    Deeds::RushAmmoQueue(_room->Id, std::nullopt);
}

Engine::Routine ArmoryMenuPanel::RearmClicked() {
    co_await ArmoryOrders::OfScene().SendNow();
    Deeds::RearmRoom(_room->Id);
}

// ---- ArmoryInfoPanel ----

void ShowAmmoAttributes(AttributeUIController& list, const ItemDesign& item) {
    list.Clean();
    if (item.ItemType == SharedModel::ItemType::Android) return;
    for (const auto& [stat, row] : SharedModel::AmmoAttributeModels(item)) list.AddAttributeG0(row);
}

void ArmoryInfoPanel::Open(const ItemDesign& design) {
    GameSceneController::CurrentUIController()->OpenMenuPanel<ArmoryInfoPanel>(
        [&design](ArmoryInfoPanel& panel) { panel._itemDesign = &design; }, true);
}

void ArmoryInfoPanel::OnStart() {
    const ItemDesign& design = *_itemDesign;
    LoadAsset(*armoryItemProfileImage, design.ProfileImageAssetDesign());
    ammoTitleTxt->SetText(design.ItemDesignName);
    ammoLevelTxt->SetText(LevelText(design.LevelByParentLoop()));
    ammoDescTxt->SetText(design.ItemDesignDescription);
    ShowAmmoAttributes(*ammoAttributeUIController, design);
    ShowWhatIsLeftToLearn();
}

// Whoever comes back from the laboratory may have found it out.
void ArmoryInfoPanel::OnMenuPanelFocus(bool focused) {
    if (focused && _itemDesign) ShowWhatIsLeftToLearn();
}

void ArmoryInfoPanel::ShowWhatIsLeftToLearn() {
    const ItemDesign& design = *_itemDesign;
    const bool isBest = ItemManager::GetTopLevelItemDesign(design.RootItemDesignId) == &design;
    const bool isOpen = ItemManager::IsAmmoSatisfyRequirement(design);
    upgradeState->UpdateUIState(isBest ? 2 : isOpen ? 0 : 1, true);
}

void ArmoryInfoPanel::UpgradeClicked() {
    using SharedModel::RoomType;
    if (!PlayersShip().HasRoomOfType(RoomType::Research)) {
        TenvoEngine::AlertController::ShowBasicAlert("Lab Room Required",
                                                     "You need to have a lab room to upgrade your ammo.");
        return;
    }
    const auto rooms = ShipMainEntity::OnStage()->RoomEntities();
    const auto lab = std::ranges::find(rooms, RoomType::Research, [](auto* room) { return room->Room->RoomType(); });
    if (lab != rooms.end()) Selection::Pick(*lab);
    OpenResearchMenuPanel();
}

}  // namespace Orvane2
