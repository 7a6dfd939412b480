#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Template.h"
#include "Engine/Tween.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Panels/MenuPanelBlocker.h"

// What every scene of the client has: a controller that knows its canvas and can begin the game anew, and a screen that
// opens menu panels.
namespace Orvane2 {

// By the name of its file in content/scenes.
Engine::Pending<Engine::Handle<Engine::Object>> LoadGameScene(std::string_view name);

class GameScene : public Engine::Component, public TenvoEngine::SceneControllerInterface {
public:
    Engine::Handle<Engine::Canvas> canvas;
    Engine::Handle<Engine::Camera> mainCamera;

    Engine::Object* GetUICanvas(TenvoEngine::CanvasType) override { return canvas ? &canvas->Object() : nullptr; }
    Engine::Camera* GetCamera(TenvoEngine::CameraType) override { return mainCamera.TryGet(); }
    void LoadNextScene(std::string_view scene) override { LoadGameScene(scene); }
    void ReloadGame() override;
    float CanvasScaleFactor() override { return canvas ? canvas->ScaleFactor() : 1; }
    void OnWake() override { TenvoEngine::GameSceneController::RegisterSceneController(this); }
    COMPONENT
};

class GameScreen : public Engine::Component, public TenvoEngine::UIControllerInterface {
public:
    Engine::Handle<Engine::Object> alertContainer;
    Engine::Handle<TenvoEngine::MenuPanelContainer> menuPanelContainer;
    Engine::Handle<TenvoEngine::MenuPanelBlocker> menuPanelBlocker;  // with a CanvasGroup, which fades it

    bool HasMenuPanelOpen() const override { return _isMenuPanelOpen; }
    TenvoEngine::MenuPanelContainer* GetMenuPanelContainer() override { return menuPanelContainer.TryGet(); }
    Engine::Object* GetAlertContainer() override { return alertContainer.TryGet(); }
    Engine::Object* SceneObjectRef() override { return &Object(); }
    void OpenMenuPanel(const TenvoEngine::MenuPanelClass& panel,
                       const std::function<void(TenvoEngine::MenuPanel&)>& configure, bool allowDuplicates) override;
    using UIControllerInterface::OpenMenuPanel;
    void UIMenuVisible(bool isVisible, TenvoEngine::UIEvent event, TenvoEngine::MenuPanel* panel) override;
    virtual void GoBack() {}  // closes what is open beside alerts and panels, the last thing first
    void OnWake() override { TenvoEngine::GameSceneController::RegisterUIController(this); }
    COMPONENT

private:
    bool _isMenuPanelOpen = false;
    Engine::Tween _fade;
};

}  // namespace Orvane2
