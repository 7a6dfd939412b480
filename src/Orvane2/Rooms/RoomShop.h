#pragma once
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Rooms/RoomInfo.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Widgets/Requirements.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/Costs.h"

// The rooms that can be built: chosen on the left, seen large on the right. What was bought hangs on the pointer then.
namespace SharedModel {
struct RoomDesignPurchase;
}

namespace Orvane2 {

// A room of the shop on its card.
class RoomShopCard : public RoomUI {
public:
    Engine::Handle<TenvoEngine::ResourcesCostUIController> price;
    Engine::Handle<Engine::Label> neededLevel;  // of the ship
    Engine::Handle<Engine::Object> newMark;

    const SharedModel::RoomDesignPurchase* Offer = nullptr;

    void Show(const SharedModel::RoomDesignPurchase& offer);
    void Refresh();  // what depends on the ship
    COMPONENT
};

class ShopRoomMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "ShopRoomMenuPanel";

    // ---- Of the template ----
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> looks;       // for large screens and for phones;
    std::vector<Engine::TemplateLink> roomGridLists, roomUITemplates;  // there is one of each for both
    Engine::TemplateLink roomGridListDivider;
    Engine::Handle<Engine::Object> content;                      // the grids stand in it
    Engine::Handle<TenvoEngine::TabPanelController> categories;  // by CategoryType
    Engine::Handle<RoomInfoUiController> roomInfo;
    Engine::Handle<Engine::Object> buildTime, count;
    Engine::Handle<Engine::Label> buildTimeText, countText;
    Engine::Handle<RequirementsPanel> requirements;  // while it is locked
    Engine::Handle<Engine::Button> purchaseButton;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> cost;
    Engine::Handle<Engine::Object> limitReached, locked;  // stand where the button would be
    Engine::Handle<Engine::Label> lockedText;

    void RoomCategoryButtonClicked(int category);
    Engine::Routine BuyRoom();
    void GoToResearch();  // that the chosen one needs

    void OnStart() override;
    void OnRectangleChanged() override;
    void OnDestroy() override { _shipChanges.Cleanup(); }
    COMPONENT

private:
    void Refresh();
    void UpdateRoomsList();
    void AddCards(const std::vector<const SharedModel::RoomDesignPurchase*>& offers, bool atOnce);
    void SelectRoomItem(RoomShopCard& card);
    void ShowSelected();

    SharedModel::CategoryType _category = SharedModel::CategoryType::Weapon;
    int _look = 0;  // of the cards
    std::vector<Engine::Handle<RoomShopCard>> _cards;
    Engine::Handle<RoomShopCard> _selected;
    ModelUpdateTracker _shipChanges{*this};
};

}  // namespace Orvane2
