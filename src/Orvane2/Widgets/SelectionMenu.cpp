#include "Orvane2/Widgets/SelectionMenu.h"

#include <algorithm>

#include "Core/Log.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

using Action = EntitySelectionEnum;

DESCRIBE(EntitySelectionConfigElement)
    MEMBERS(orderIndex, title, icon, direction, uiConfig, interactable, activeEffect)
END

DESCRIBE(EntitySelectionConfig)
    MEMBERS(elements)
END

DESCRIBE_COMPONENT(SelectionMenuItem, Engine::Component)
    MEMBERS(uiStateController, iconImage, titleText, button, costUIController, activeEffect, frame)
    ACTION(OnClick)
END

DESCRIBE_COMPONENT(SelectionMenuContainerDir, Engine::Component)
    MEMBERS(direction, selectionMenuItemPref)
END

const SelectionConfig SelectionConfig::DefaultConfig{.ResetPosition = true};
const SelectionConfig SelectionConfig::NoResetNoDestroy{};
const SelectionConfig SelectionConfig::RoomDestroyConfig{.DestroyOnDeselect = true};
const SelectionConfig SelectionConfig::DiscardConfig{.ResetPosition = true, .RoomAnimation = false};

const EntitySelectionConfigElement* EntitySelectionConfig::GetRelatedConfig(Action action) const {
    return elements.Find(action == Action::RoomDroidBuild ? Action::RoomBuild : action);
}

// ---- SelectionMenuItem ----

void SelectionMenuItem::UpdateItem(Action action, const EntitySelectionConfigElement& config) {
    _action = action;
    _orderIndex = config.orderIndex;
    Object().Name = "SelectionMenuItem - " + config.title.Value();
    Object().SetActive(true);
    iconImage->Object().SetActive(!config.icon.IsNullOrEmpty());
    iconImage->SetPicture(config.icon);
    titleText->SetText(SharedModel::Translate(config.title.Value()));
    uiStateController->UpdateUIState(static_cast<int>(config.uiConfig), true);
    button->SetInteractable(config.interactable);
    activeEffect->SetActive(config.activeEffect);
    costUIController->Object().SetActive(false);
    Activate(false);

    if (auto* const marker = Object().Get<GuideRequireObject>()) marker->Destroy();  // of its last action
    const auto guide = [&](TutorialGuideActionType step) {
        AddGuideRequireObject(Object(), step, TargetPosition::Left,
                              {.OnUI = false, .CameraMoveToFocus = true, .IndicatorFollowObject = true});
    };
    if (action == Action::RoomUpgradeWhite) guide(TutorialGuideActionType::OpenRoomPanel);
    if (action == Action::CharacterLevelUp) guide(TutorialGuideActionType::SelectLevelUp);
}

// ---- SelectionMenuContainerDir ----

SelectionMenuItem& SelectionMenuContainerDir::ItemAt(size_t place) {
    if (place < _menuItems.size()) return *_menuItems[place];
    SelectionMenuItem& item = selectionMenuItemPref->Instantiate<SelectionMenuItem>(&Object());
    item.OnClickAction.Add([self = Engine::Handle<SelectionMenuContainerDir>(this)](Action action) {
        if (self) self->OnSelectionMenuItemClickedDelegate(action);
    });
    _menuItems.push_back(&item);
    return item;
}

void SelectionMenuContainerDir::UpdateMenuItems(std::span<const Action> actions) {
    _activeMenuItems.clear();
    for (const auto& item : _menuItems) item->Object().SetActive(false);
    std::vector<SelectionMenuItem*> shown;
    for (const Action action : actions) {
        const EntitySelectionConfigElement* const config =
            ConfigAsset<EntitySelectionConfig>().GetRelatedConfig(action);
        if (!config)
            return Core::LogError("No related config for selection type: " + std::string(Core::EnumName(action)));
        if (config->direction != direction) continue;
        SelectionMenuItem& item = ItemAt(shown.size());
        item.UpdateItem(action, *config);
        _activeMenuItems.TryAdd(action, &item);
        shown.push_back(&item);
    }
    std::ranges::stable_sort(shown, {}, &SelectionMenuItem::OrderIndex);
    for (SelectionMenuItem* const item : shown) item->Object().SetSiblingIndex(INT32_MAX);
}

void SelectionMenuContainerDir::UpdateCostUiForMenuItem(Action action, const SharedModel::ParseObject& cost,
                                                        const TenvoEngine::ResourcesCostUIConfig* config) {
    SelectionMenuItem* const* const item = _activeMenuItems.Find(action);
    if (!item) return;
    (*item)->costUIController->Object().SetActive(true);
    (*item)->costUIController->UpdateUI(cost, config);
}

}  // namespace Orvane2
