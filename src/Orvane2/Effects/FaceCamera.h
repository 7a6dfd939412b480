#pragma once
#include "Engine/Routine.h"
#include "Engine/Stage/Camera.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

// Flat pictures that always show their side to the camera that sees them: stars of a chart, lamps of a hall.
namespace Orvane2 {

// Its object faces the camera while it is enabled.
class FaceCamera : public Engine::Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT
};

// The lowest one that shows it on the screen, if any.
const Engine::Camera* CameraOf(const Engine::Object& object);

// Turns all of them in one go.
class FaceCameraController : public TenvoEngine::SingletonBehaviour<FaceCameraController> {
public:
    void AddFaceCameraTransform(Engine::Object& object);  // one that is added twice must be removed twice
    void RemoveFaceCameraTransform(const Engine::Object& object);
    COMPONENT

private:
    Engine::Routine TurnWhileNeeded();

    std::vector<Engine::Handle<Engine::Object>> _faceCameraTransforms;
    Engine::Routine _faceCameraUpdateRoutine;
};

}  // namespace Orvane2
