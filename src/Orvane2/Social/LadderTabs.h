#pragma once
#include "Engine/Template.h"
#include "TenvoEngine/Widgets/Tabs.h"

namespace Orvane2 {

// The quay: a bar of tabs whose present one is lit and can be pressed again. A content may be named by its template; it
// is made when it is first shown.
class LadderTabController : public TenvoEngine::TabPanelController {
public:
    std::vector<Engine::TemplateLink> tabTemplates;  // in the order of the buttons
    Engine::Handle<Engine::Object> contentContainer;
    Engine::Signal<int> OnTabIndexPressedAction;

    void TabPressed(int index) override;
    void ChangeTab(int index) override;
    void OnStart() override {}  // whoever opens the panel chooses
    COMPONENT
};

// On the content of a tab with a second row of tabs: it begins with the last choice, which is kept on this device under
// that name.
class LadderNestedTabController : public Engine::Component {
public:
    std::string nestedTabIdentifier;
    Engine::Handle<TenvoEngine::HighlightTabPanelController> nestedTabPanelController;
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
