#pragma once
#include "Orvane2/Items/ItemCards.h"
#include "Orvane2/Session/DataController.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Lists/GenericGridDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

// The shops of the harbour: the way to each of them, what is cheap today, and the one that sells things.
namespace Orvane2 {

// ---- The hub: a door to each shop, and what is cheap today ----

class DailySaleCellController : public TenvoEngine::GenericBasicDataDrivenCellController<DailySaleItemModel> {
public:
    Engine::Handle<ItemBasicView> saleView;
    Engine::Handle<TenvoEngine::ResourcesCostUI> cost;  // beside the usual price
    Engine::Routine OnPurchaseClicked();
    COMPONENT

protected:
    void UpdateUi(const DailySaleItemModel& offer, int) override;
};

class DailySaleScrollController : public TenvoEngine::GenericBasicDataDrivenController<DailySaleItemModel> {
public:
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    void OnStart() override;
    void Refresh();
    COMPONENT

private:
    Engine::Routine Fetch();
    Engine::Routine _fetching;
};

class ShopMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "ShopMenuPanel";
    COMPONENT
};

// ---- The item shop ----

class ShopItemCellController : public TenvoEngine::GenericGridDataDrivenCellController {
public:
    Engine::Handle<ItemBasicView> itemView;
    Engine::Handle<TenvoEngine::ResourcesCostUI> cost;
    void ItemProfileImageClicked();  // tells more about it
    void UpdateCell(const TenvoEngine::Item& item, int index) override;
    COMPONENT
};

// A tap on something buys it.
class ShopItemViewController : public TenvoEngine::GenericGridDataDrivenController<const SharedModel::ItemDesign*> {
public:
    ShopItemViewController() { _cellDatas = {}; }  // nobody knows yet whether the shelves are empty
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

ENUM(BrightstallMenuType, Weapon = 0, Gears = 1, Modules = 2, PetAndOther = 3)

// A door to the things of each kind.
class ShopBrightstallMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "ShopBrightstallMenuPanel";
    void OnSpecificShopClicked(int type);  // a BrightstallMenuType
    COMPONENT
};

class ShopItemMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "ShopItemMenuPanel";
    Engine::Handle<Engine::Label> shopTitle;
    Engine::Handle<ShopItemViewController> shopItemGridViewController;

    void InitPanel(BrightstallMenuType type) { _type = type; }
    void OnStart() override;
    COMPONENT

private:
    Engine::Routine Fetch();
    BrightstallMenuType _type = BrightstallMenuType::Weapon;
};

}  // namespace Orvane2
