#pragma once
#include "Engine/Layers.h"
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
    Engine::LayerMask LayerMask;     // what it sees
    Engine::LayerMask TouchMask;     // of that, whose colliders pointers reach through it
    int Order = 0;                   // higher ones draw over lower ones
    Handle<Camera> Base;             // it lies over that one: in the same part of the screen, and only with it
    Matrix4 Warp{1};                 // comes before the lens: a scale of (-1, 1, 1) mirrors what is seen
    // Draws into a picture instead of the screen, which sprites can show.
    std::shared_ptr<Texture> Target;
    Color Background{0, 0, 0, 0};  // of that picture
    Core::Event<> Drawn;           // after each time that it drew

    Vector3 Forward() const;
    Matrix4 ViewMatrix() const;  // from the world to the camera, without its object's scale
    Matrix4 ProjectionMatrix() const;
    // In pixels of the screen.
    Rectangle PixelRectangle() const;
    Engine::View View() const;
    // Whether it draws at all, and not into a picture.
    bool IsDrawn() const;
    bool IsOnScreen() const { return IsDrawn() && !Picture(); }

    Vector3 WorldToViewportPoint(Vector3 world) const;
    Vector3 ViewportToWorldPoint(Vector3 point) const;
    Vector3 WorldToScreenPoint(Vector3 world) const;
    Vector3 ScreenToWorldPoint(Vector3 point) const;
    Ray ViewportPointToRay(Vector2 point) const;
    Ray ScreenPointToRay(Vector2 point) const;

    // Those that are active, from the lowest to the highest.
    static const std::vector<Camera*>& All();
    static void TellDrawn();  // after all of them drew
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    friend class StagePainter;
    const std::shared_ptr<Texture>& Picture() const { return Base ? Base->Picture() : Target; }
    mutable std::shared_ptr<class StagePainter> _painter;  // holds what was seen last
};

}  // namespace Engine
