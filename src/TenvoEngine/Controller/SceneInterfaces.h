#pragma once
#include <functional>
#include <span>

#include "Engine/Object.h"

// What the objects that drive a scene offer to everyone. GameSceneController knows the present ones.
namespace Engine {
class Camera;
}
namespace SharedModel {
struct Asset;
}  // namespace SharedModel

namespace TenvoEngine {

class Alert;
class DownloadCompletionHandler;
class MenuPanel;
class MenuPanelContainer;
class ResourcePanel;
class UIActionGroup;

ENUM(CanvasType, Overlay = 0, Camera = 1)
ENUM(CameraType, UI = 0, Main = 1, Scene = 2, Background = 3)
ENUM(UIEvent, None = 0, Opened = 1, Closed = 2)
ENUM(MultipleScreenMode, Horizontal = 0, Vertical = 1)

// A camera that the player moves.
struct CameraControllerBase {
    virtual ~CameraControllerBase() = default;
    virtual bool TouchEnabled() const = 0;
    virtual void SetTouchEnabled(bool enabled) = 0;
};

struct SceneControllerInterface {
    virtual ~SceneControllerInterface() = default;
    // Null for a canvas or a camera that the scene lacks.
    virtual Engine::Object* GetUICanvas(CanvasType type) = 0;
    virtual Engine::Camera* GetCamera(CameraType type) = 0;
    virtual void LoadNextScene(std::string_view scene) = 0;
    virtual void ReloadGame() = 0;  // a full restart of the client
    virtual float CanvasScaleFactor() = 0;
};

// The class of a menu panel, for those who open one without knowing it: its name and the path of its template.
struct MenuPanelClass {
    std::string_view Name;
    const char* TemplatePath;  // null when the class declares none
};

// Scenes answer only for what they have.
struct UIControllerInterface {
    virtual ~UIControllerInterface() = default;
    virtual bool HasMenuPanelOpen() const { return false; }
    virtual MenuPanelContainer* GetMenuPanelContainer() = 0;
    virtual Engine::Object* GetAlertContainer() { return nullptr; }
    virtual void UpdateUI() {}
    // Opens the panel with the scene's own container and hands it to `configure`, if it opened.
    virtual void OpenMenuPanel(const MenuPanelClass& panel, const std::function<void(MenuPanel&)>& configure,
                               bool allowDuplicates) = 0;
    template <class T>
    void OpenMenuPanel(std::function<void(T&)> configure = {}, bool allowDuplicates = false) {
        OpenMenuPanel(
            {Engine::ComponentClassOf<T>.Name(), T::TemplatePath},
            [configure = std::move(configure)](MenuPanel& panel) {
                if (configure) configure(dynamic_cast<T&>(panel));
            },
            allowDuplicates);
    }
    // Told whenever a panel shows, becomes the visible top again or closes.
    virtual void UIMenuVisible(bool isVisible, UIEvent event, MenuPanel* panel) {}
    // Told when an alert shows and when the last one hides.
    virtual void UIAlertVisible(bool isVisible, UIEvent event, Alert* alert) {}
    virtual Engine::Object* SceneObjectRef() = 0;
    virtual ResourcePanel* GetResourcePanel() { return nullptr; }
    virtual Engine::Object* WordObjectContainer() { return nullptr; }    // for what follows things in the world
    virtual Engine::Object* CanvasObjectContainer() { return nullptr; }  // for free things on the canvas
    virtual UIActionGroup* GetUIActionGroup() { return nullptr; }
    virtual void SetUIBlockRaycastState(bool enable) {}  // a layer over the whole screen that takes all touches
    virtual void EnableUiCanvas(bool enable) {}
    virtual void PreloadAsset(std::span<const SharedModel::Asset* const> assets, DownloadCompletionHandler& handler) {}
};

// Someone who wants the pointer. Of those that are active, the one with the highest priority gets it.
struct IInputOrder {
    virtual ~IInputOrder() = default;
    virtual bool IsInputOrderActive() const = 0;
    virtual int InputOrderPriority() const = 0;
};

struct IInputControllerInterface {
    virtual ~IInputControllerInterface() = default;
    virtual Engine::Object* MouseTracker() = 0;  // follows the pointer in the world
    virtual Engine::Vector3 MousePositionInWorld() = 0;
    virtual Engine::Vector3 GetTouchPositionInCurrentScene(Engine::Vector3 screenPosition) = 0;
    // Where the pointer last met the ship's grid, as the grid sees it.
    virtual Engine::Vector3 GetGridRayCastPositionInCurrentScene() = 0;
    // In the local space of the canvas; zero when there is no camera or canvas.
    virtual Engine::Vector2 GetCanvasPositionFromCurrentTrackedWorldPos(Engine::Camera* camera,
                                                                        Engine::Object* canvas) = 0;
    virtual Engine::Vector2 GetCanvasPositionFromCurrentTouchPos(Engine::Vector3 touchPosition, Engine::Camera* camera,
                                                                 Engine::Object* canvas) = 0;
    virtual void RegisterInputOrder(Engine::Handle<IInputOrder> order) = 0;
    virtual void UnregisterInputOrder(const IInputOrder& order) = 0;
    virtual bool ValidateInputOrderPriority(const IInputOrder& order) = 0;
    virtual Engine::Vector2 GetScreenPosition() = 0;
};

// The battle's two views side by side.
struct IMultipleScreen {
    virtual ~IMultipleScreen() = default;
    virtual TenvoEngine::MultipleScreenMode MultipleScreenMode() const = 0;
    virtual bool IsOn() const = 0;
    virtual void ToggleSplitScreen() = 0;
    virtual void ToggleTouchInput(bool enable) = 0;
    virtual Engine::Camera* GetCameraForCurrentInputPosition() = 0;
    virtual Engine::Camera* GetCameraForGivenInputPosition(Engine::Vector3 position) = 0;
    virtual Engine::Camera* GetCameraForNearestWorldPostion(Engine::Vector3 position) = 0;
};

}  // namespace TenvoEngine
