#pragma once
#include "Orvane2/Battle/RoomCells.h"
#include "Orvane2/Widgets/AssetViews.h"

// What the picked room can fire.
namespace Orvane2 {

// One kind. A tap loads it.
class BattleItemCellController : public Engine::Component {
public:
    Engine::Handle<UiSelection> slot;
    Engine::Handle<Engine::Object> chosen;

    void Show(const SharedModel::Room& room, const SharedModel::ParseEntity& ammo);
    void CellClicked();
    void Update() override;
    COMPONENT

private:
    const SharedModel::Room* _room = nullptr;
    int _itemDesignId = 0;
};

// All kinds that are aboard, above the room's cell. The one that was ordered last is chosen, also while the order is on
// its way.
class BattleItemGridPanelController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> shelf, content, emptyTxt;
    Engine::TemplateLink cellTemplate;
    float freeEdge = 0;  // at the right side of the screen, for others

    void Choose(const SharedModel::Room& room, int itemDesignId);
    int ChosenFor(const SharedModel::Room& room) const;  // 0 where nothing is loaded

    void Update() override;
    void LateUpdate() override;
    COMPONENT

private:
    struct Order {
        const SharedModel::Room* Room;
        int ItemDesignId, LastFrame;
    };
    std::vector<Order> _orders;      // one for each room
    Engine::Handle<RoomCell> _cell;  // whose kinds it shows
};

}  // namespace Orvane2
