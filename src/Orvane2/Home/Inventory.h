#pragma once
#include "Orvane2/Home/InventoryCards.h"
#include "Orvane2/Home/MainScene.h"
#include "TenvoEngine/Widgets/Tabs.h"

namespace Orvane2 {

class InventoryRoomScrollPanel : public TenvoEngine::GenericGridDataDrivenController<RoomInventoryData> {
public:
    COMPONENT
};
class InventoryCharacterScrollPanel
    : public TenvoEngine::GenericGridDataDrivenController<std::shared_ptr<SharedModel::Character>> {
public:
    COMPONENT
};
class InventoryItemScrollPanel : public TenvoEngine::GenericGridDataDrivenController<ItemInventoryData> {
public:
    COMPONENT
};

// A shelf at the lower edge with what the player owns and has not placed: rooms, crew and things. It makes way while
// something hangs on the pointer.
class InventoryMenuPanel : public Engine::Component, public IMainSceneUIElement {
public:
    Engine::Handle<Engine::Object> shelf;
    Engine::Handle<TenvoEngine::TabPanelController> tabs;  // in the order below; a second tap closes the shelf
    Engine::Handle<InventoryRoomScrollPanel> roomScrollPanelController;
    Engine::Handle<InventoryCharacterScrollPanel> characterScrollPanelController;
    Engine::Handle<InventoryItemScrollPanel> itemScrollPanel;
    Engine::Handle<Engine::Label> countCapacityText;
    Engine::Handle<Engine::Object> fabricateButton;  // beside things
    Engine::Handle<Engine::Label> waiting;           // on the button's badge: who and what could be on the ship

    void Toggle();
    void ShowThings();
    bool IsOpen() const { return _isOpen; }
    float Height() const { return _height; }  // that it takes from the ship, also while it makes way
    void UpdateUI() override;

    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    bool _isOpen = false;
    float _height = 0;
    Engine::Tween _rising;
};

}  // namespace Orvane2
