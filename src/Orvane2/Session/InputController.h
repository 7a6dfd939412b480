#pragma once
#include "Engine/Stage/Camera.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

// Where in the scene the pointer is, who may have it, and what the back key closes.
class InputController : public Engine::Component, public TenvoEngine::IInputControllerInterface {
public:
    float ZOffset = 0;           // how deep things of the scene lie that follow the pointer
    bool CameraFlipped = false;  // it looks from the other side

    // By the kind of pointer that the player uses, in pixels.
    static Engine::Vector2 ScreenPosition();
    Engine::Vector2 GetScreenPosition() override { return ScreenPosition(); }

    Engine::Object* MouseTracker() override { return _mouseTracker.TryGet(); }
    Engine::Vector3 MousePositionInWorld() override { return _mouseTracker->WorldPosition(); }
    Engine::Vector3 GetTouchPositionInCurrentScene(Engine::Vector3 screenPosition) override;
    Engine::Vector3 GetGridRayCastPositionInCurrentScene() override { return _gridColliderHitPoint; }
    Engine::Vector2 GetCanvasPositionFromCurrentTrackedWorldPos(Engine::Camera* camera,
                                                                Engine::Object* canvas) override;
    Engine::Vector2 GetCanvasPositionFromCurrentTouchPos(Engine::Vector3 touchPosition, Engine::Camera* camera,
                                                         Engine::Object* canvas) override;

    // Whoever is active keeps out those of lower priority.
    void RegisterInputOrder(Engine::Handle<TenvoEngine::IInputOrder> order) override;
    void UnregisterInputOrder(const TenvoEngine::IInputOrder& order) override;
    bool ValidateInputOrderPriority(const TenvoEngine::IInputOrder& order) override;

    void OnWake() override;
    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    void ChooseCamera();
    void FindGrid(Engine::Vector2 pointer);
    void MoveTracker(Engine::Vector2 pointer);
    static void GoBack();

    Engine::Handle<Engine::Camera> _cachedMainCamera, _currentTargetCam;  // the latter is under the pointer
    Engine::Handle<Engine::Object> _mouseTracker;
    Engine::Vector3 _gridColliderHitPoint{0};
    std::vector<Engine::Handle<TenvoEngine::IInputOrder>> _inputOrders;
};

}  // namespace Orvane2
