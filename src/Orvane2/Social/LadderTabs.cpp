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
    MEMBERS(nestedTabIdentifier, nestedTabPanelController)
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
    }
}

void LadderNestedTabController::OnStart() {
    nestedTabPanelController->TabPressed(SaveManager::Saves().GetInt(nestedTabIdentifier));
    nestedTabPanelController->OnTabPressed.Add(
        [this](int index) { SaveManager::Saves().SetInt(nestedTabIdentifier, index); });
}

}  // namespace Orvane2
