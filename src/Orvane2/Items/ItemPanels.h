#pragma once
#include "Orvane2/Items/ItemCards.h"
#include "SharedModel/Models/Item.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/Bars.h"
#include "TenvoEngine/Widgets/ValueAdjust.h"

// What one thing is, and what its owner can do with it.
namespace Orvane2 {

class ItemBasicMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "ItemBasicMenuPanel";
    Engine::Handle<ItemBasicView> itemBasicView;
    void InitItemOptionMenuPanel(const SharedModel::ItemDesign& design);
    COMPONENT
};

// Bits: a thing has several of them.
ENUM(ItemOptionFlag, Equip = 1, Upgrade = 2, Sell = 4, Recycle = 8, Repair = 16, Use = 32)

class ItemOptionMenuPanel : public ItemBasicMenuPanel {
public:
    static constexpr const char* TemplatePath = "ItemDetailsPanel";
    Engine::Handle<Engine::Button> equipButton, upgradeButton, sellButton, recycleButton, repairButton, useButton;
    Engine::Handle<TenvoEngine::UiSliderBarController> repairQuantityController;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> repairCostUiController;

    void InitItemOptionPanel(const std::shared_ptr<SharedModel::Item>& item);
    void InitItemOptionPanel(const std::shared_ptr<SharedModel::Item>& item, int optionFlags);

    void EquipItem();
    void UpgradeItem();
    void UseItem();
    Engine::Routine SellItem();
    Engine::Routine RecycleItem();
    Engine::Routine RepairItem();
    COMPONENT

private:
    static Engine::Routine Use(Engine::Handle<ItemOptionMenuPanel> panel, std::shared_ptr<SharedModel::Item> item);
    void ShowRepairCost(int quantity);
    std::shared_ptr<SharedModel::Item> _curItemModel;
};

// How many to put on the market, and for how much each.
class ItemOptionSellMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "ItemOptionSellMenuPanel";
    Engine::Handle<ItemBasicView> itemView;
    Engine::Handle<TenvoEngine::ValueAdjustController> quantityValueAdjustController, priceValueAdjustController;
    Core::Event<bool> OnSellItemComplete;  // with whether the server agreed

    void InitItemModel(const std::shared_ptr<SharedModel::Item>& item);
    Engine::Routine OnConfirmClicked();
    COMPONENT

private:
    std::shared_ptr<SharedModel::Item> _curItemModel;
};

}  // namespace Orvane2
