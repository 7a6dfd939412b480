#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Engine/Tween.h"
#include "TenvoEngine/States/UIStateController.h"

namespace TenvoEngine {

// Buttons that show one of several contents. The button of the present tab cannot be pressed.
class TabPanelController : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::Button>> tabButtons;
    std::vector<Engine::Handle<Engine::Object>> tabContent;  // in the same order

    int SelectedTab() const { return _selectedTab; }
    Engine::Button* SelectedButton() const { return _selectedButton.TryGet(); }
    Engine::Object* SelectedContent() const { return _selectedContent.TryGet(); }

    virtual void TabPressed(int index) { ChangeTab(index); }
    virtual void ChangeTab(int index);
    void DeselectAllTabs(int index);  // the content of this one stays as it is; -1 hides all
    void EnableTab(int index);
    void DisableTab(int index);
    void DisableAllTabs();
    void OnStart() override;
    COMPONENT

private:
    bool IsTab(int index, const char* what) const;
    int _selectedTab = 0;
    Engine::Handle<Engine::Button> _selectedButton;
    Engine::Handle<Engine::Object> _selectedContent;
    bool _overrideDefault = false;  // a tab was chosen before the start
};

// Tabs that are highlighted by their looks, and that may all be closed, along with the panel around their contents.
class HighlightTabPanelController : public TabPanelController {
public:
    Engine::Handle<Engine::Object> panel;
    bool canDeselectAllTabs = true;
    Engine::Signal<int> OnTabPressed;

    void TabPressed(int index) override;
    void ChangeTab(int index) override;
    using TabPanelController::DeselectAllTabs;
    void DeselectAllTabs();
    void SetTabButtonState(UIStateType type);
    void OnStart() override;
    COMPONENT

private:
    int _currentTab = -1;
};

// Slides below the button of the present tab. It stands beside the buttons, below the controller.
class TabMark : public Engine::Component {
public:
    double SlideTime = 0.22;
    void LateUpdate() override;
    COMPONENT

private:
    Engine::Handle<Engine::Button> _button;
    Engine::Tween _slide;
    float _part = 1;  // of the way from where it stood
    Engine::Vector2 _from{0};
};

// Shows or hides a tab's button together with its counterpart.
class UIReverseTabController : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::Object>> tabBtnReferences, tabBbtn;
    void EnableTabBtnAtIndex(int index, bool show);
    COMPONENT
};

}  // namespace TenvoEngine
