/*
 * Turns enabled objects to the camera that shows them. Each one signs up with the single
 * controller when enabled and leaves when disabled, and one routine there turns all of them once a
 * frame.
 */
#include "Orvane2/Effects/FaceCamera.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>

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
    // The routine ends by itself when the list is empty, so a later arrival has to start it again.
    if (!_faceCameraUpdateRoutine.IsRunning()) _faceCameraUpdateRoutine = TurnWhileNeeded();
}

void FaceCameraController::RemoveFaceCameraTransform(const Engine::Object& object) {
    const auto found = std::ranges::find(_faceCameraTransforms, &object, &Engine::Handle<Engine::Object>::TryGet);
    if (found != _faceCameraTransforms.end()) _faceCameraTransforms.erase(found);
}

// Goes by the layer of the object and whether the camera is on screen, not by whether the object
// lies within its view.
const Engine::Camera* CameraOf(const Engine::Object& object) {
    const auto shows = [&](const Engine::Camera* camera) {
        return camera->IsOnScreen() && camera->LayerMask.Has(object.Layer());
    };
    const auto found = std::ranges::find_if(Engine::Camera::All(), shows);
    return found == Engine::Camera::All().end() ? nullptr : *found;
}

Engine::Routine FaceCameraController::TurnWhileNeeded() {
    for (; !_faceCameraTransforms.empty(); co_await Engine::NextFrame()) {
        for (const Engine::Handle<Engine::Object>& object : _faceCameraTransforms) {
            // An object that no camera shows keeps its rotation but stays listed, so it is turned
            // once a camera shows it.
            const Engine::Camera* const camera = object ? CameraOf(*object) : nullptr;
            if (!camera) continue;
            // A quaternion and its negative are the same rotation, so it is the absolute value of
            // the dot product that is 1 when both agree.
            const Engine::Quaternion turned = camera->Object().WorldRotation();
            // What faces it already is not touched, so that nothing is drawn anew.
            if (std::abs(glm::dot(object->WorldRotation(), turned)) < 1 - 1e-6f) object->SetWorldRotation(turned);
        }
    }
}

}  // namespace Orvane2
