#pragma once
#include "Engine/Canvas/Widgets.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Costs.h"

// The buttons around a room, a crew member or a module that the player has picked.
namespace Orvane2 {

ENUM(EntitySelectionEnum, None = 0, RoomRemove = 1, RoomUpgradeRed = 2, RoomRush = 3, RoomRushAd = 4, RoomRushFree = 5,
     RoomAI = 6, RoomBuild = 7, RoomResearch = 8, RoomAlliance = 9, RoomRequest = 10, RoomRecycle = 12, RoomCancel = 13,
     CharacterCancel = 14, CharacterRemove = 15, CharacterProfile = 16, CharacterAI = 17, CharacterTrain = 18,
     CharacterRush = 19, ModuleRemove = 20, ModuleProfile = 21, ModuleRepair = 22, RoomDeploy = 23,
     RoomRefillSupplyRed = 24, RoomRefillSupplyWhite = 24, RoomRefillFuelRed = 25, RoomRefillFuelWhite = 26,
     RoomRefillFull = 27, RoomProfile = 28, RoomUpgradeWhite = 29, CharacterLevelUp = 30, RoomDroidBuild = 31,
     CharacterTrainActive = 32, CharacterTrainFinish = 33, RoomAllianceCommand = 34)

ENUM(EntitySelectionOptionDirectionEnum, Left = 0, Right = 1, Top = 2, Bottom = 3)

// Also the numbers of the item's states.
ENUM(EntitySelectionLook, Plain = 0, Ready = 1, Missing = 2)

// How the button of an action looks, and on which side it stands.
struct EntitySelectionConfigElement {
    int orderIndex = 0;
    Core::Text title = "", icon;
    EntitySelectionOptionDirectionEnum direction = EntitySelectionOptionDirectionEnum::Left;
    EntitySelectionLook uiConfig = EntitySelectionLook::Plain;
    bool interactable = true, activeEffect = false;
    RECORD
};
struct EntitySelectionConfig {
    Core::OrderedMap<EntitySelectionEnum, EntitySelectionConfigElement> elements;
    const EntitySelectionConfigElement* GetRelatedConfig(EntitySelectionEnum action) const;  // null for none
    RECORD
};

class SelectionMenuItem : public Engine::Component {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> uiStateController;
    Engine::Handle<Engine::Image> iconImage;
    Engine::Handle<Engine::Label> titleText;
    Engine::Handle<Engine::Button> button;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> costUIController;
    Engine::Handle<Engine::Object> activeEffect;  // draws the eye to what is ready
    Engine::Handle<Engine::Object> frame;         // around the present one
    Core::Event<EntitySelectionEnum> OnClickAction;

    int OrderIndex() const { return _orderIndex; }
    void UpdateItem(EntitySelectionEnum action, const EntitySelectionConfigElement& config);
    void Activate(bool isCurrent) { frame->SetActive(isCurrent); }
    void OnClick() { OnClickAction(_action); }
    COMPONENT

private:
    EntitySelectionEnum _action = EntitySelectionEnum::None;
    int _orderIndex = 0;
};

// One side of the menu.
class SelectionMenuContainerDir : public Engine::Component {
public:
    EntitySelectionOptionDirectionEnum direction = EntitySelectionOptionDirectionEnum::Left;
    Engine::TemplateLink selectionMenuItemPref;
    Core::Event<EntitySelectionEnum> OnSelectionMenuItemClickedDelegate;

    // Shows those of the actions that belong on this side.
    void UpdateMenuItems(std::span<const EntitySelectionEnum> actions);
    void UpdateCostUiForMenuItem(EntitySelectionEnum action, const SharedModel::ParseObject& cost,
                                 const TenvoEngine::ResourcesCostUIConfig* config);
    COMPONENT

private:
    SelectionMenuItem& ItemAt(size_t place);
    std::vector<Engine::Handle<SelectionMenuItem>> _menuItems;  // used again
    Core::OrderedMap<EntitySelectionEnum, SelectionMenuItem*> _activeMenuItems;
};

// ---- Named, but read by nobody ----

// What happens when something is picked or let go.
struct SelectionConfig {
    bool ResetPosition = false, DestroyOnDeselect = false, RoomAnimation = true;
    static const SelectionConfig DefaultConfig, NoResetNoDestroy, RoomDestroyConfig, DiscardConfig;
};

}  // namespace Orvane2
