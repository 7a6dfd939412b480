#pragma once
#include "TenvoEngine/Controller/GameSceneController.h"

namespace TenvoEngine {

// Carries something from a menu under the pointer, tells where in the scene the pointer is, and puts it back when it is
// let go. Meanwhile the camera keeps still.
class CanvasObjectTargetController : public Engine::Component, public IInputOrder {
public:
    using StopDelegate = std::function<void(Engine::Vector3 scenePosition)>;
    using MoveDelegate = std::function<void(Engine::Object& target, Engine::Vector3 scenePosition)>;

    void StartWithTarget(Engine::Object* target, StopDelegate onStop, MoveDelegate onMove);
    void Stop();

    bool IsInputOrderActive() const override { return _isMoving && _currentTarget; }
    int InputOrderPriority() const override { return 1; }
    void OnWake() override;
    void Update() override;
    void OnDestroy() override;
    COMPONENT

private:
    void HoldCamera();
    void FreeCamera();
    void Follow();

    Engine::Handle<Engine::Object> _currentTarget, _originalParent;
    Engine::Placement _originalPlacement;
    int _originalSiblingIndex = 0;  // layouts place by it
    bool _originalRayCastState = false;
    Engine::Handle<CameraControllerBase> _heldCamera;
    Engine::Handle<IMultipleScreen> _heldScreens;
    bool _originalTouchCamState = false;
    Engine::Vector3 _curTargetPos{0};
    bool _isMoving = false;
    StopDelegate OnStopDelegate;
    MoveDelegate OnObjectMoveDelegate;
};

}  // namespace TenvoEngine
