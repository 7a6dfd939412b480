#include "Orvane2/Items/ItemPanels.h"

#include <algorithm>

#include "Core/Format.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/ItemOperations.h"
#include "Orvane2/Api/MarketOperations.h"
#include "Orvane2/Crew/ProfilePanel.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Items/CraftingPanel.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/CraftRecipeDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using ColorHelper::Highlighted;
using Engine::Routine;
using SharedModel::Item, SharedModel::ItemDesign, SharedModel::Translate;
using TenvoEngine::AlertController, TenvoEngine::AlertType, TenvoEngine::GameSceneController;

DESCRIBE_COMPONENT(ItemBasicMenuPanel, TenvoEngine::MenuPanel)
    MEMBERS(itemBasicView)
END

DESCRIBE_COMPONENT(ItemOptionMenuPanel, ItemBasicMenuPanel)
    MEMBERS(equipButton, upgradeButton, sellButton, recycleButton, repairButton, useButton, repairQuantityController,
            repairCostUiController)
    ACTION(EquipItem)
    ACTION(UpgradeItem)
    ACTION(UseItem)
    ACTION(SellItem)
    ACTION(RecycleItem)
    ACTION(RepairItem)
END

DESCRIBE_COMPONENT(ItemOptionSellMenuPanel, TenvoEngine::MenuPanel)
    MEMBERS(itemView, quantityValueAdjustController, priceValueAdjustController)
    ACTION(OnConfirmClicked)
END

// Those that nobody wears and no room holds; of a thing in use the server says so itself.
static int SpareOf(const Item& item) { return std::max(item.QuantityAvailable(), 1); }

// ---- What it is ----

void ItemBasicMenuPanel::InitItemOptionMenuPanel(const ItemDesign& design) {
    itemBasicView->UpdateItemBasicInfo(&design);
}

// ---- What can be done ----

// What something better can be made of is there for that.
static int OptionsOf(const ItemDesign& design) {
    using enum ItemOptionFlag;
    if (design.IsDestroyed()) return static_cast<int>(Repair);
    using enum SharedModel::ItemType;
    const bool isIngredient = !SharedModel::CraftRecipeDesign::ListByIngredient(design.Id).empty();
    const std::pair<ItemOptionFlag, bool> options[] = {
        {Sell, !isIngredient},
        {Equip, !isIngredient && (design.ItemType == Equipment || design.ItemType == Module)},
        {Upgrade, isIngredient},
        {Recycle, SharedModel::Recycled(design).Quantity() > 0},
        {Use, design.Flags & static_cast<int>(SharedModel::ItemDesignFlagType::Consumable)}};
    int flags = 0;
    for (const auto& [option, isPossible] : options) flags |= isPossible ? static_cast<int>(option) : 0;
    return flags;
}

void ItemOptionMenuPanel::InitItemOptionPanel(const std::shared_ptr<Item>& item) {
    InitItemOptionPanel(item, OptionsOf(SharedModel::OrBlank(item->ItemDesign())));
}

void ItemOptionMenuPanel::InitItemOptionPanel(const std::shared_ptr<Item>& item, int optionFlags) {
    _curItemModel = item;
    itemBasicView->UpdateItemViewWithQuantityString(item->ItemDesign(),
                                                    Core::FormatText(Translate("{0} on board"), item->Quantity));
    const std::pair<ItemOptionFlag, Engine::Button*> options[] = {
        {ItemOptionFlag::Equip, equipButton.TryGet()},   {ItemOptionFlag::Upgrade, upgradeButton.TryGet()},
        {ItemOptionFlag::Sell, sellButton.TryGet()},     {ItemOptionFlag::Recycle, recycleButton.TryGet()},
        {ItemOptionFlag::Repair, repairButton.TryGet()}, {ItemOptionFlag::Use, useButton.TryGet()}};
    for (const auto& [flag, button] : options)
        if (button) button->Object().SetActive(optionFlags & static_cast<int>(flag));
    const bool isRepaired = optionFlags & static_cast<int>(ItemOptionFlag::Repair);
    repairQuantityController->Object().SetActive(isRepaired);
    repairCostUiController->Object().SetActive(isRepaired);
    if (!isRepaired) return;
    repairQuantityController->OnSliderValueChanged.Add([this](int quantity) {
        TenvoEngine::Theme::PlaySound("Rooms_removed");
        ShowRepairCost(quantity);
    });
    repairQuantityController->UpdateUi(SpareOf(*item), SpareOf(*item), 0, false);
}

// A module waits for the room where it shall stand.
void ItemOptionMenuPanel::EquipItem() {
    const std::shared_ptr<Item> item = _curItemModel;
    CloseMenu();
    if (item->ItemDesign()->ItemType == SharedModel::ItemType::Module) Deeds::CarryModule(item, Deeds::Inventory);
    else OpenEquipmentFor(*item);
}

void ItemOptionMenuPanel::UpgradeItem() {
    CloseMenu();
    OpenCrafting(_curItemModel->ItemDesign());
}

// Where several rooms are being built, the player says which one it is for. None once they think better of it.
static Engine::Operation<std::optional<int>> ChooseConstruction() {
    std::vector<SharedModel::Room*> building, upgrading;
    PlayersShip().GetRoomsUnderConstruction(building, upgrading);
    building.insert(building.end(), upgrading.begin(), upgrading.end());
    if (building.size() < 2) co_return 0;
    const auto chosen = std::make_shared<int>();
    const bool isSure = co_await AlertController::Ask([&](TenvoEngine::SimpleAlert& alert) {
        AddTitleElement(alert, Translate("Which room shall be ready sooner?"));
        for (const SharedModel::Room* const room : building)
            AddOptionActionElement(alert, room->Design().RoomNameOnly(), [&alert, chosen, id = room->Id] {
                *chosen = id;
                alert.HideWithAnswer(true);
            });
    });
    co_return isSure ? std::optional(*chosen) : std::nullopt;
}

void ItemOptionMenuPanel::UseItem() { Use(this, _curItemModel); }

// The server says what it did, also to whoever has closed the panel meanwhile.
Routine ItemOptionMenuPanel::Use(Engine::Handle<ItemOptionMenuPanel> panel, std::shared_ptr<Item> item) {
    const AskingButton asking(*panel->useButton);  // one at a time
    const bool isForRoom = item->ItemDesign()->ItemSubType == SharedModel::ItemSubType::SpeedUpConstruction;
    const std::optional<int> target = isForRoom ? co_await ChooseConstruction() : 0;
    if (!target) co_return;
    const auto answer = co_await ActivateItem(item->Id, *target);
    if (!answer.IsSuccess) co_return;
    AlertController::ShowBasicAlert(Translate(item->ItemDesign()->ItemDesignName), Translate(answer.Response->Result));
    if (panel) panel->CloseMenu();
}

// ---- Repairs ----

void ItemOptionMenuPanel::ShowRepairCost(int quantity) {
    repairCostUiController->UpdateUI(
        SharedModel::OrBlank(_curItemModel->ItemDesign()).ManufactureCostObject() * quantity,
        &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    repairButton->SetInteractable(quantity > 0);
}

Routine ItemOptionMenuPanel::RepairItem() {
    const std::shared_ptr<Item> item = _curItemModel;
    const int quantity = repairQuantityController->CurrentValue();
    if (!item->IsBrokenModule() || quantity < 1) co_return;
    const std::string question = Core::FormatText(Translate("Are you sure you want to repair {0} {1}?"), quantity,
                                                  Translate(quantity < 2 ? "module" : "modules"));
    const SharedModel::PurchaseResult purchase =
        co_await Deeds::AgreeOnPrice(item->ItemDesign()->ManufactureCostObject() * quantity, "Repair Module", question);
    if (!purchase.IsSuccess) co_return;
    RepairBrokenModules(Deeds::Inventory, item->Id, quantity, Deeds::Reserve(purchase), purchase.UseConversion);
    CloseMenu();
}

// ---- Recycling and sales ----

// Both are learned. Null, with a word about it, until then.
static const SharedModel::ResearchDesign* Learned(SharedModel::ResearchDesignType type, std::string_view purpose) {
    using SharedModel::ResearchManager;
    if (const auto learned = ResearchManager::GetHighestCompletedResearchOfType(type)) return learned->ResearchDesign();
    const auto& first = SharedModel::OrBlank(ResearchManager::GetNextAvailableResearchDesignByType(type));
    AlertController::ShowBasicAlert(
        "Oops", Core::FormatText(Translate("You need to research {0} to {1}!"), Highlighted(first.ResearchName.Value()),
                                 Translate(purpose)));
    return nullptr;
}

Routine ItemOptionMenuPanel::RecycleItem() {
    if (!Learned(SharedModel::ResearchDesignType::ItemRecycling, "recycle items")) co_return;
    const AskingButton asking(*recycleButton);
    const ItemDesign& design = *_curItemModel->ItemDesign();
    if (!co_await ShowCancelWithRefundCost(SharedModel::Recycled(design), design.ItemDesignName.Value(),
                                           "One of them is taken apart."))
        co_return;
    if ((co_await DeleteItem(_curItemModel->Id, _curItemModel->Quantity - 1)).IsSuccess) CloseMenu();
}

// Trading is learned, step by step.
static void TellTradingCapacity(const SharedModel::ResearchDesign& reached) {
    const auto* const next = SharedModel::ResearchManager::GetNextResearchDesign(reached.Id);
    AlertController::ShowBasicAlert(
        "Trading Capacity Reached",
        next ? Core::FormatText(Translate("You need to research {0} to increase your trading capacity to {1}"),
                                Highlighted(next->ResearchName.Value()), Highlighted(std::to_string(next->Argument)))
             : Translate("You have reached the maximum trading capacity!"));
}

Routine ItemOptionMenuPanel::SellItem() {
    const auto* const capacity = Learned(SharedModel::ResearchDesignType::TradeCapacity, "sell items");
    if (!capacity) co_return;
    const auto sales = co_await ListOwnedMarketSales();
    if (!sales.IsSuccess) co_return;
    if (static_cast<int>(sales.Response->ActiveSales.size()) >= capacity->Argument)
        co_return TellTradingCapacity(*capacity);
    OpenSelling(_curItemModel);
    CloseMenu();
}

void ItemOptionSellMenuPanel::InitItemModel(const std::shared_ptr<Item>& item) {
    constexpr int HighestPrice = 99999;
    _curItemModel = item;
    const ItemDesign& design = SharedModel::OrBlank(item->ItemDesign());
    itemView->UpdateItemBasicInfo(&design);
    quantityValueAdjustController->InitValueAdjustController(1, SpareOf(*item), 1, 1, true);
    const int usualPrice = std::clamp(design.MarketPrice, 1, HighestPrice);  // some things have none
    priceValueAdjustController->InitValueAdjustController(1, HighestPrice, 1, usualPrice, false);
}

Routine ItemOptionSellMenuPanel::OnConfirmClicked() {
    const int quantity = quantityValueAdjustController->CurrentValue(),
              price = priceValueAdjustController->CurrentValue();
    const std::string question =
        Core::FormatText(Translate("Confirm sale of {0} items at {1} Korrin each?"),
                         Highlighted(std::to_string(quantity)), Highlighted(std::to_string(price)));
    if (!co_await AlertController::ShowConfirmedAlert("Sell Item", question)) co_return;
    const auto answer = co_await Orvane2::SellItem(_curItemModel->Id, price, quantity);
    if (answer.IsSuccess) {
        TenvoEngine::NotificationController::Instance()->SendNotification(
            TenvoEngine::NotificationType::ItemSoldSuccessfully, _curItemModel);
        AlertController::ShowBasicAlert("Sell Item", "Item has been sold successfully!");
    } else {
        AlertController::ShowBasicAlert("Sell Item Error", answer.Message, AlertType::Error);
    }
    OnSellItemComplete(answer.IsSuccess);
    CloseMenu();
}

// ---- The ways in ----

void OpenItemDetails(const ItemDesign& design) {
    GameSceneController::CurrentUIController()->OpenMenuPanel<ItemBasicMenuPanel>(
        [&](ItemBasicMenuPanel& panel) { panel.InitItemOptionMenuPanel(design); }, true);
}

void OpenItemOptions(const std::shared_ptr<Item>& item) {
    GameSceneController::CurrentUIController()->OpenMenuPanel<ItemOptionMenuPanel>(
        [&](ItemOptionMenuPanel& panel) { panel.InitItemOptionPanel(item); });
}

}  // namespace Orvane2
