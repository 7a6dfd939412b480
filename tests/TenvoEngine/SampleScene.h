#pragma once
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Widgets/UIActions.h"

namespace TenvoEngine {

// The scene of a test: it opens panels on its own object and notes what it is told of them and of alerts.
class SampleScene : public Engine::Component, public UIControllerInterface {
public:
    std::vector<std::string> Told;
    bool Fails = false;
    UIActionGroup Actions;

    MenuPanelContainer* GetMenuPanelContainer() override { return &Object().GetOrAdd<MenuPanelContainer>(); }
    void OpenMenuPanel(const MenuPanelClass& panel, const std::function<void(MenuPanel&)>& configure,
                       bool allowDuplicates) override {
        MenuPanel* opened = MenuPanelController::OpenMenuPanel(panel, *GetMenuPanelContainer(), allowDuplicates);
        if (opened) configure(*opened);
    }
    using UIControllerInterface::OpenMenuPanel;
    void UIMenuVisible(bool isVisible, UIEvent, MenuPanel* panel) override {
        if (Fails) throw std::runtime_error("the scene fails");
        Told.push_back((isVisible ? "+" : "-") + (panel ? panel->Object().Name : ""));
    }
    void UIAlertVisible(bool isVisible, UIEvent event, Alert*) override {
        Told.push_back((isVisible ? "+" : "-") + std::string(Core::EnumName(event)));
    }
    Engine::Object* SceneObjectRef() override { return &Object(); }
    UIActionGroup* GetUIActionGroup() override { return &Actions; }
    void OnWake() override { GameSceneController::RegisterUIController(this); }
    COMPONENT
};

}  // namespace TenvoEngine
