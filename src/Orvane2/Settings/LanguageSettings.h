#pragma once
#include "TenvoEngine/Data/LocalisationController.h"
#include "TenvoEngine/Lists/GridScrollPanelController.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace Orvane2 {

class LanguageSelectionScrollCell : public TenvoEngine::GridScrollCellController {
public:
    Engine::Handle<Engine::Label> languageNameLabel;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> selectStateController;

    TenvoEngine::SystemLanguage LanguageData() const { return _currentLanguage; }
    void UpdateCell(const TenvoEngine::Item& data, int index) override;
    void SetSelected(bool selected);
    COMPONENT

private:
    TenvoEngine::SystemLanguage _currentLanguage = TenvoEngine::SystemLanguage::Unknown;
};

// The languages, with a mark at the present one. What the game speaks is said when it starts.
class LanguageSelectionScrollController : public TenvoEngine::GridScrollPanelController<TenvoEngine::SystemLanguage>,
                                          public TenvoEngine::IScrollPanelDataSource {
public:
    TenvoEngine::ItemList GetData(TenvoEngine::ScrollPanel& panel) override;
    void InitialiseLanguageSelectionList() { SafeReloadData(); }
    void OnStart() override;
    COMPONENT

protected:
    TenvoEngine::GridScrollCellController& GetCell(int index) override;
};

class LanguageSettingsController : public Engine::Component {
public:
    Engine::Handle<LanguageSelectionScrollController> languageSelectScroll;
    void OnEnable() override;
    COMPONENT
};

}  // namespace Orvane2
