#pragma once
#include "Engine/Component.h"

// What goes where its target goes.
namespace TenvoEngine {

// Stands where its target stands.
class FollowObject : public Engine::Component {
public:
    Engine::Handle<Engine::Object> target;
    bool ShouldResize = false;  // also frames it closely
    void Update() override;
    COMPONENT

private:
    Engine::Vector2 _lastSize{0};
};

// Stays one unit behind its target.
class FollowTargetZ : public Engine::Component {
public:
    Engine::Handle<Engine::Object> target;
    void Update() override;
    COMPONENT
};

// Turns so that a text in the world can be read from the camera.
class TextFaceCamera : public Engine::Component {
public:
    bool isFrozenX = false, isFrozenY = false;  // it does not turn to the side, or up and down
    void LateUpdate() override;
    COMPONENT
};

}  // namespace TenvoEngine
