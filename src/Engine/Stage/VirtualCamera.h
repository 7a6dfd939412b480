#pragma once
#include "Engine/Stage/Camera.h"
#include "Engine/Tween.h"

// Where a camera should be. Any number of virtual cameras stand in a scene; the brain on a real camera shows the most
// important one that is active, and glides over when another one takes its place.
namespace Engine {

struct Lens {
    float FieldOfView = 60;
    float OrthographicSize = 5;
    float NearClip = 0.3f, FarClip = 1000;
    RECORD
};

// Looks from the place of its object along its Z. With a FramingBody beside it, it follows something; with a DollyBody,
// it runs on rails.
class VirtualCamera : public Component {
public:
    int Priority = 10;  // of equal ones, the last to be switched on is shown
    Engine::Lens Lens;
    Handle<Engine::Object> Follow;

    // Stands there at once, without damping.
    void ForcePlace(Vector3 position, Quaternion rotation);
    // Brings its place up to date, once in a frame.
    void Settle();

    void LateUpdate() override { Settle(); }
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    // Where the point that it follows was, in the world and as the camera sees it.
    Vector3 _tracked{0}, _seen{0};
    bool _isSettled = false;
    int64_t _settledAt = -1;
};

// Keeps what its virtual camera follows in the middle of the view, at a distance. Turning the camera's object turns it
// about that point.
class FramingBody : public Component {
public:
    float Distance = 10;
    float MinDistance = 0, MaxDistance = 1e10f;       // for those who change the distance; any distance is shown
    Vector3 TrackedOffset{0};                         // in the space of what is followed
    Vector3 Shake{0};                                 // added to it for a moment
    Vector2 ScreenPlace{0.5f};                        // where it is seen, as parts of the screen
    Box Area{Vector3(-INFINITY), Vector3(INFINITY)};  // of the world, beyond which it is not followed
    Vector3 Damping{0};  // for each axis of the camera, the seconds after which a hundredth of a move is left
    COMPONENT
};

// Carries its virtual camera over a smooth path through points below its parent.
class DollyBody : public Component {
public:
    std::vector<Vector3> Path;
    float Position = 0;  // of the way: 0 is the first point, 1 the last one
    Vector3 Place() const;
    COMPONENT
};

// How one virtual camera gives way to another. No time is a cut.
struct CameraBlend {
    Engine::Easing Easing = Engine::Easing::InOut;
    float Time = 1;
    RECORD
};

// Moves the camera on its object. It shows virtual cameras on the layers that the camera sees, so that each half of a
// split screen has its own.
class CameraBrain : public Component {
public:
    CameraBlend Blend;

    VirtualCamera* Shown() const;
    bool IsBlending() const;

    void LateUpdate() override;
    void OnDisable() override;
    COMPONENT

private:
    struct {
        Vector3 Position;
        Quaternion Rotation;
        Engine::Lens Lens;
    } _from;          // where the blend began
    float _part = 1;  // of the way from there
    Tween _blend;
    Handle<VirtualCamera> _last;
    bool _hasBegun = false;
};

}  // namespace Engine
