#pragma once
#include "Orvane2/Ships/Rooms/RoomUI.h"
#include "Orvane2/Widgets/AttributeUIController.h"
#include "TenvoEngine/Widgets/Tabs.h"

// What there is to know of a room: its card, its stats, what it fires, and which neighbours do it good.
namespace SharedModel {
struct RoomComboDesign;
}

namespace Orvane2 {

class RoomAttributeUIController : public AttributeUIController {
public:
    void UpdateInfoUI(const SharedModel::RoomDesign& design);
    void UpdateAmmoUI(const SharedModel::RoomDesign& design);
    // What the other one would have stands beside.
    void UpdateComparitionInfoUI(const SharedModel::RoomDesign& design, const SharedModel::RoomDesign& other);
    void UpdateComparitionAmmoUI(const SharedModel::RoomDesign& design, const SharedModel::RoomDesign& other);
    // What the other one would change of the room itself.
    void UpdateOnlyDifferenceInfoUI(const SharedModel::RoomDesign& design, const SharedModel::RoomDesign& other);
    COMPONENT
};

// A neighbour that does good.
class ComboAttributeUiView : public Engine::Component {
public:
    Engine::Handle<Engine::Image> comboIconImg;
    Engine::Handle<Engine::Label> comboName, comboDesc;

    void UpdateUi(const SharedModel::RoomComboDesign& combo);
    void OnInfoClicked();
    COMPONENT
};

ENUM(RoomProfileTabEnum, RoomStat = 0, Ammo = 1, Combo = 2)

class RoomInfoUiController : public Engine::Component {
public:
    Engine::Handle<RoomUI> roomUI;
    Engine::Handle<RoomAttributeUIController> roomStatController, ammoStatController;
    Engine::Handle<Engine::Object> combos;
    Engine::TemplateLink comboTemplate;
    Engine::Handle<TenvoEngine::TabPanelController> tabs;  // by RoomProfileTabEnum

    void UpdateInfoUi(const SharedModel::RoomDesign& design);
    void UpdateUpgradeInfoUi(const SharedModel::RoomDesign& from, const SharedModel::RoomDesign& to);
    void OnTabPressed(int tab);
    COMPONENT

private:
    void ShowCard(const SharedModel::RoomDesign& design);
    const SharedModel::RoomDesign* _shown = nullptr;
};

}  // namespace Orvane2
