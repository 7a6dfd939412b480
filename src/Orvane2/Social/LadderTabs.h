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

// A button with a second row of tabs, which shows while its own tab is the present one. The last choice is kept on this
// device where it has a name.
class LadderNestedTabController : public Engine::Component {
public:
    std::string nestedTabIdentifier;
    Engine::Handle<TenvoEngine::HighlightTabPanelController> nestedTabPanelController;
    Engine::Handle<Engine::Object> nestedButtonContainer;

    void EnableNestedTab(bool enable);
    void SelectDefaultNestedTab();
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
