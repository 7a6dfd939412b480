#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Template.h"
#include "Engine/Tween.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Panels/MenuPanelBlocker.h"

// What every scene of the client has: a controller that knows its canvas and can begin the game anew, and a screen that
// opens menu panels.
namespace SharedModel {
enum class ResourceType : int;
}

namespace Orvane2 {

// By the name of its file in content/scenes.
Engine::Pending<Engine::Handle<Engine::Object>> LoadGameScene(std::string_view name);

class GameScene : public Engine::Component, public TenvoEngine::SceneControllerInterface {
public:
    static GameScene* Current();  // null between two scenes
    virtual bool IsHome() const { return false; }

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

// Something on the screen that shows the player's records.
struct IMainSceneUIElement {
    virtual ~IMainSceneUIElement() = default;
    virtual void UpdateUI() = 0;  // when one of them has changed
};

class GameScreen : public Engine::Component, public TenvoEngine::UIControllerInterface {
public:
    Engine::Handle<Engine::Object> alertContainer;
    Engine::Handle<TenvoEngine::MenuPanelContainer> menuPanelContainer;
    Engine::Handle<TenvoEngine::MenuPanelBlocker> menuPanelBlocker;  // with a CanvasGroup, which fades it

    bool shipGrows = false;  // into the place of the display while that is hidden for what is carried

    static GameScreen* Current();  // null between two scenes
    // A part of the present scene, also an inactive one: the inventory, the pop-ups, the camera. Null where there is
    // none.
    template <class T>
    static T* Part() {
        GameScreen* const screen = Current();
        return screen ? screen->Object().Parent()->GetInChildren<T>(true) : nullptr;
    }

    bool HasMenuPanelOpen() const override { return _isMenuPanelOpen; }
    TenvoEngine::MenuPanelContainer* GetMenuPanelContainer() override { return menuPanelContainer.TryGet(); }
    Engine::Object* GetAlertContainer() override { return alertContainer.TryGet(); }
    Engine::Object* SceneObjectRef() override { return &Object(); }
    void OpenMenuPanel(const TenvoEngine::MenuPanelClass& panel,
                       const std::function<void(TenvoEngine::MenuPanel&)>& configure, bool allowDuplicates) override;
    using UIControllerInterface::OpenMenuPanel;
    void UIMenuVisible(bool isVisible, TenvoEngine::UIEvent event, TenvoEngine::MenuPanel* panel) override;
    // Whoever hides the display holds it, at most as long as they live: it shows when nobody does.
    virtual void EnableGalaxyHideElements(bool show, Engine::Object& source) {}
    virtual float PartCovered() const { return 1; }  // of the edges, by the display
    // Where the player sees how much they have of it; null where that does not show.
    virtual Engine::Image* IconOf(SharedModel::ResourceType resource) { return nullptr; }
    void OnWake() override { TenvoEngine::GameSceneController::RegisterUIController(this); }
    COMPONENT

private:
    bool _isMenuPanelOpen = false;
    Engine::Tween _fade;
};

}  // namespace Orvane2
