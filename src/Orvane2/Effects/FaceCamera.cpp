#include "Orvane2/Effects/FaceCamera.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>

#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(FaceCamera, Engine::Component)
END

DESCRIBE_COMPONENT(FaceCameraController, TenvoEngine::SingletonBase)
END

void FaceCamera::OnEnable() {
    if (auto* const controller = FaceCameraController::Instance()) controller->AddFaceCameraTransform(Object());
}
void FaceCamera::OnDisable() {
    if (auto* const controller = FaceCameraController::Instance()) controller->RemoveFaceCameraTransform(Object());
}

void FaceCameraController::AddFaceCameraTransform(Engine::Object& object) {
    _faceCameraTransforms.emplace_back(&object);
    if (!_faceCameraUpdateRoutine.IsRunning()) _faceCameraUpdateRoutine = TurnWhileNeeded();
}

void FaceCameraController::RemoveFaceCameraTransform(const Engine::Object& object) {
    const auto found = std::ranges::find(_faceCameraTransforms, &object, &Engine::Handle<Engine::Object>::TryGet);
    if (found != _faceCameraTransforms.end()) _faceCameraTransforms.erase(found);
}

Engine::Routine FaceCameraController::TurnWhileNeeded() {
    for (; !_faceCameraTransforms.empty(); co_await Engine::NextFrame()) {
        auto* const scene = TenvoEngine::GameSceneController::CurrentSceneController();
        if (!_mainCamera && scene) _mainCamera = scene->GetCamera(TenvoEngine::CameraType::Main);
        if (!_mainCamera) continue;
        const Engine::Quaternion turned = _mainCamera->Object().WorldRotation();
        for (const Engine::Handle<Engine::Object>& object : _faceCameraTransforms)
            // What faces it already is not touched, so that nothing is drawn anew.
            if (object && std::abs(glm::dot(object->WorldRotation(), turned)) < 1 - 1e-6f)
                object->SetWorldRotation(turned);
    }
}

}  // namespace Orvane2
