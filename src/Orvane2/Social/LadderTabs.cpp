#include "Orvane2/Social/LadderTabs.h"

#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/States/UIStateController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using TenvoEngine::SaveManager, TenvoEngine::UIStateType;

DESCRIBE_COMPONENT(LadderTabController, TenvoEngine::TabPanelController)
    MEMBERS(tabTemplates, contentContainer, OnTabIndexPressedAction)
END

DESCRIBE_COMPONENT(LadderNestedTabController, Engine::Component)
    MEMBERS(nestedTabIdentifier, nestedTabPanelController, nestedButtonContainer)
END

void LadderTabController::TabPressed(int index) {
    TenvoEngine::Theme::PlaySound("RoomSelection");
    TabPanelController::TabPressed(index);
    OnTabIndexPressedAction(index);
}

void LadderTabController::ChangeTab(int index) {
    const auto at = static_cast<size_t>(index);
    tabContent.resize(tabButtons.size());
    if (at < tabTemplates.size() && !tabContent.at(at))
        tabContent[at] = &tabTemplates[at]->Instantiate(contentContainer.TryGet());
    TabPanelController::ChangeTab(index);
    for (const auto& button : tabButtons) {
        const bool isLit = button.TryGet() == SelectedButton();
        if (isLit) button->SetInteractable(true);
        if (auto* const looks = button->Object().Get<TenvoEngine::UIStateController>())
            looks->UpdateUIState(isLit ? UIStateType::Highlight : UIStateType::Normal);
        if (auto* const nested = button->Object().Get<LadderNestedTabController>()) nested->EnableNestedTab(isLit);
    }
}

// ---- Tabs of a tab ----

void LadderNestedTabController::OnStart() {
    if (nestedTabPanelController)
        nestedTabPanelController->OnTabPressed.Add([this](int index) {
            if (!nestedTabIdentifier.empty()) SaveManager::Saves().SetInt(nestedTabIdentifier, index);
        });
}

void LadderNestedTabController::EnableNestedTab(bool enable) {
    if (enable) SelectDefaultNestedTab();
    if (nestedButtonContainer && !nestedButtonContainer->Children().empty()) nestedButtonContainer->SetActive(enable);
}

void LadderNestedTabController::SelectDefaultNestedTab() {
    if (!nestedTabIdentifier.empty() && nestedTabPanelController)
        nestedTabPanelController->TabPressed(SaveManager::Saves().GetInt(nestedTabIdentifier));
}

}  // namespace Orvane2
