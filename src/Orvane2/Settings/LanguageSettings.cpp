#include "Orvane2/Settings/LanguageSettings.h"

#include "SharedModel/ModelServices.h"

namespace Orvane2 {

using TenvoEngine::SystemLanguage;

DESCRIBE_COMPONENT(LanguageSelectionScrollCell, TenvoEngine::GridScrollCellController)
    MEMBERS(languageNameLabel, selectStateController)
END

DESCRIBE_COMPONENT(LanguageSelectionScrollController, TenvoEngine::GridScrollPanel)
END

DESCRIBE_COMPONENT(LanguageSettingsController, Engine::Component)
    MEMBER(languageSelectScroll)
END

void LanguageSelectionScrollCell::UpdateCell(const TenvoEngine::Item& data, int) {
    if (!data.Is<SystemLanguage>()) return;
    _currentLanguage = data.As<SystemLanguage>();
    if (languageNameLabel) languageNameLabel->SetText(SharedModel::Translate(Core::EnumName(_currentLanguage)));
}

void LanguageSelectionScrollCell::SetSelected(bool selected) {
    if (selectStateController) selectStateController->UpdateUIState(selected);
}

void LanguageSelectionScrollController::OnStart() {
    GridScrollPanel::OnStart();
    dataSource = static_cast<TenvoEngine::IScrollPanelDataSource*>(this);
    SafeReloadData();
}

TenvoEngine::ItemList LanguageSelectionScrollController::GetData(TenvoEngine::ScrollPanel&) {
    return std::vector{TenvoEngine::LocalisationController::Instance().CurrentLanguage()};
}

TenvoEngine::GridScrollCellController& LanguageSelectionScrollController::GetCell(int index) {
    TenvoEngine::GridScrollCellController& cell = GridScrollPanel::GetCell(index);
    if (auto* const language = dynamic_cast<LanguageSelectionScrollCell*>(&cell))
        language->SetSelected(language->LanguageData() ==
                              TenvoEngine::LocalisationController::Instance().CurrentLanguage());
    return cell;
}

void LanguageSettingsController::OnEnable() {
    if (languageSelectScroll) languageSelectScroll->InitialiseLanguageSelectionList();
}

}  // namespace Orvane2
