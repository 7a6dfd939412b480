#pragma once
#include "TenvoEngine/Controller/SceneInterfaces.h"

namespace TenvoEngine {

struct IPlayerManager;
class PostProcessingVolume;

// Knows what drives the scene on the screen. Controllers register when they wake; the last one counts, and one that was
// destroyed counts as absent.
class GameSceneController {
public:
    static void RegisterSceneController(Engine::Handle<SceneControllerInterface> controller) { _scene = controller; }
    static void RegisterUIController(Engine::Handle<UIControllerInterface> controller) { _ui = controller; }
    static void RegisterInputController(Engine::Handle<IInputControllerInterface> controller) { _input = controller; }
    static SceneControllerInterface* CurrentSceneController() { return _scene.TryGet(); }
    static UIControllerInterface* CurrentUIController() { return _ui.TryGet(); }
    static IInputControllerInterface* CurrentInputController() { return _input.TryGet(); }
    // False where there is no scene that could.
    static bool ReloadGame() {
        SceneControllerInterface* const scene = CurrentSceneController();
        if (scene) scene->ReloadGame();
        return scene;
    }

private:
    inline static Engine::Handle<SceneControllerInterface> _scene;
    inline static Engine::Handle<UIControllerInterface> _ui;
    inline static Engine::Handle<IInputControllerInterface> _input;
};

// What only this game has.
class GameSceneControllerExtension : public GameSceneController {
public:
    static void RegisterCameraController(Engine::Handle<CameraControllerBase> controller) { _camera = controller; }
    static CameraControllerBase* CurrentCameraController() { return _camera.TryGet(); }
    static void RegisterPlayerManager(Engine::Handle<IPlayerManager> manager) { _playerManager = manager; }
    static IPlayerManager* CurrentPlayerManager() { return _playerManager.TryGet(); }
    static void RegisterPostProcessingVolume(Engine::Handle<PostProcessingVolume> volume) {
        CurrentPostProcessingVolume = volume;
    }
    inline static Engine::Handle<PostProcessingVolume> CurrentPostProcessingVolume;

    static void RegisterMultipleScreenController(Engine::Handle<IMultipleScreen> controller) { _screens = controller; }
    static void UnRegisterMultipleScreenController() { _screens = nullptr; }
    static IMultipleScreen* GetMultipleScreenController() { return _screens.TryGet(); }
    // The controller when the battle shows two views now, else null.
    static IMultipleScreen* IsInSplitScreenMode() {
        IMultipleScreen* const screens = GetMultipleScreenController();
        return screens && screens->IsOn() ? screens : nullptr;
    }

private:
    inline static Engine::Handle<CameraControllerBase> _camera;
    inline static Engine::Handle<IPlayerManager> _playerManager;
    inline static Engine::Handle<IMultipleScreen> _screens;
};

}  // namespace TenvoEngine
