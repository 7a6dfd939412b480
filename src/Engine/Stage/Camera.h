#pragma once
#include "Engine/Object.h"
#include "Engine/Render/Painter.h"

namespace Engine {

// An eye in the world, which looks along its object's Z. The world is left-handed: X to the right, Y up, Z away from a
// camera that was not turned. Viewport points run from 0 to 1 and screen points are in pixels, both from the lower left
// corner; their third number is the distance from the camera.
class Camera : public Component {
public:
    bool IsOrthographic = false;
    float FieldOfView = 60;      // from bottom to top, in degrees
    float OrthographicSize = 5;  // half the height that it shows
    float NearClip = 0.3f, FarClip = 1000;
    Rectangle Viewport{0, 0, 1, 1};  // its part of the screen
    int LayerMask = ~0;              // a bit for each layer that it sees
    int Order = 0;                   // higher ones draw over lower ones
    Matrix4 Warp{1};                 // comes before the lens: a scale of (-1, 1, 1) mirrors what is seen

    Vector3 Forward() const;
    Matrix4 ViewMatrix() const;  // from the world to the camera, without its object's scale
    Matrix4 ProjectionMatrix() const;
    // In pixels of the screen.
    Rectangle PixelRectangle() const;
    Engine::View View() const;

    Vector3 WorldToViewportPoint(Vector3 world) const;
    Vector3 ViewportToWorldPoint(Vector3 point) const;
    Vector3 WorldToScreenPoint(Vector3 world) const;
    Vector3 ScreenToWorldPoint(Vector3 point) const;
    Ray ScreenPointToRay(Vector2 point) const;

    // Those that are active, from the lowest to the highest.
    static const std::vector<Camera*>& All();
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    friend class StagePainter;
    mutable std::shared_ptr<class StagePainter> _painter;  // holds what was seen last
};

}  // namespace Engine
