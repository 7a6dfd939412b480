#include "Orvane2/Shops/ShopPanels.h"

#include "Core/Strings.h"
#include "Orvane2/Deeds/Purchases.h"
#include "Orvane2/Menus/Openers.h"
#include "SharedModel/BLLs/ShopBLL.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ItemCategoryDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using Engine::Routine;
using SharedModel::ItemDesign, SharedModel::ParseObject;
using TenvoEngine::GameSceneController, TenvoEngine::ResourcesCostUIConfig;

DESCRIBE_COMPONENT(DailySaleCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(saleView, cost)
    ACTION(OnPurchaseClicked)
END

DESCRIBE_COMPONENT(DailySaleScrollController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(ShopMenuPanel, TenvoEngine::MenuPanelFullScreen)
END

DESCRIBE_COMPONENT(ShopItemCellController, TenvoEngine::GenericGridDataDrivenCellController)
    MEMBERS(itemView, cost)
    ACTION(ItemProfileImageClicked)
END

DESCRIBE_COMPONENT(ShopItemViewController, TenvoEngine::GridDataDrivenPanel)
END

DESCRIBE_COMPONENT(ShopBrightstallMenuPanel, TenvoEngine::MenuPanelFullScreen)
    ACTION(OnSpecificShopClicked)
END

DESCRIBE_COMPONENT(ShopItemMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(shopTitle, shopItemGridViewController)
END

// ---- The hub ----

void DailySaleCellController::UpdateUi(const DailySaleItemModel& offer, int) {
    saleView->UpdateBasicSaleView(offer);
    const ResourcesCostUIConfig besideUsualPrice{.UserResourceSufficentCheck = true,
                                                 .OriginalQuantity = std::to_string(offer.SaleItemDesign->OurPrice)};
    cost->UpdateUI(offer.SaleItemCost, &besideUsualPrice);
}

Routine DailySaleCellController::OnPurchaseClicked() {
    const Engine::Handle<DailySaleScrollController> list = Object().GetInParents<DailySaleScrollController>();
    if (!co_await Deeds::BuyFromDailySale(Data()) && list) list->Refresh();
}

void DailySaleScrollController::OnStart() {
    GenericBasicDataDrivenController::OnStart();
    Refresh();
}

void DailySaleScrollController::Refresh() {
    _fetching.Stop();
    _fetching = Fetch();
}

// Offers change when the server's day ends, also where the device sleeps until then. In a game that is left open for
// days, the clocks drift apart: a minute later they are asked for once more.
Routine DailySaleScrollController::Fetch() {
    using SharedModel::SharedManager;
    constexpr double Minute = 60;
    for (;;) {
        const SharedModel::DateTime now = SharedManager::CurrentTime(), settled = now.Date().AddSeconds(Minute);
        const SharedModel::DateTime next = now < settled ? settled : now.Date().AddDays(1).AddSeconds(1);
        const auto offers = co_await DataController::Instance()->FetchDailySaleItems(true);
        if (offers) UpdateData(*offers);
        co_await Engine::Until([next] { return SharedManager::CurrentTime() >= next; });
    }
}

void DailySaleScrollController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    GenericBasicDataDrivenController::CellClicked(cell);
    OpenItemDetails(*dynamic_cast<DailySaleCellController&>(cell).Data().SaleItemDesign);
}

// ---- The item shop ----

void ShopItemCellController::UpdateCell(const TenvoEngine::Item& item, int index) {
    GenericGridDataDrivenCellController::UpdateCell(item, index);
    const ItemDesign& design = *item.As<const ItemDesign*>();
    itemView->UpdateItemBasicInfo(&design);
    cost->UpdateUI(SharedModel::ShopBLL::Price(design), &ResourcesCostUIConfig::ResoucesCheck);
}

void ShopItemCellController::ItemProfileImageClicked() { OpenItemDetails(*itemView->CurItemDesign()); }

void ShopItemViewController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    GenericGridDataDrivenController::CellClicked(cell);
    Deeds::BuyItem(*dynamic_cast<ShopItemCellController&>(cell).itemView->CurItemDesign());
}

void ShopBrightstallMenuPanel::OnSpecificShopClicked(int type) {
    GameSceneController::CurrentUIController()->OpenMenuPanel<ShopItemMenuPanel>(
        [type](ShopItemMenuPanel& panel) { panel.InitPanel(static_cast<BrightstallMenuType>(type)); }, true);
}

void ShopItemMenuPanel::OnStart() { Fetch(); }

Routine ShopItemMenuPanel::Fetch() {
    using enum SharedModel::ItemCategoryDesignType;
    static const std::pair<const char*, std::vector<SharedModel::ItemCategoryDesignType>> kinds[] = {
        {"Weapon", {Weapon}}, {"Gears", {Gears}}, {"Modules", {Module}}, {"Pet & Other", {Pet, Other}}};
    const auto& [title, categories] = kinds[static_cast<size_t>(_type)];
    shopTitle->SetText(Core::Upper(SharedModel::Translate(title)));
    std::vector<const ItemDesign*> shopItems;
    for (const auto category : categories) {
        const auto found = co_await DataController::Instance()->FetchShopItems(category);
        if (!found) continue;
        for (const auto& offered : *found)  // the answer may be replaced while the player thinks
            if (const ItemDesign* const item = ItemDesign::FindById(offered->Id)) shopItems.push_back(item);
        shopItemGridViewController->UpdateData(shopItems);
    }
}

// ---- The ways in ----

void OpenShops() { GameSceneController::CurrentUIController()->OpenMenuPanel<ShopMenuPanel>(); }

}  // namespace Orvane2
