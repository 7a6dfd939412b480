#pragma once
#include "Core/Event.h"
#include "Engine/Stage/VirtualCamera.h"
#include "Orvane2/Cameras/CameraGestures.h"
#include "TenvoEngine/Controller/SceneInterfaces.h"

namespace Orvane2 {

class ShipBaseEntity;

// Looks at one ship. From near by the ship is open, and the player moves along it: the pan mode. From farther away its
// hull is closed, and the player turns it: the rotate mode. Zooming leads from one to the other.
//
// The last one that was registered for the scene is moved by the player; by itself this one only shows its ship.
//
// How far away it is counts from where the whole ship is seen between the edges of the display: that is 1 on every
// screen.
class CameraControllerRig : public Engine::Component, public TenvoEngine::CameraControllerBase {
public:
    static constexpr float WholeShip = 1, FarthestPan = 1.2f, Farthest = 1.8f;

    // ---- Of the scene ----
    Engine::Handle<Engine::Camera> mainCamera;
    Engine::Handle<Engine::VirtualCamera> mainVirtualCamera;  // with a FramingBody
    Engine::Vector4 displayEdges{0};       // what the display covers, in units of the canvas: left, bottom, right, top
    Engine::Vector2 rotateLimits{10, 30};  // degrees up and down, and to both sides
    float rotateSpeed = 60;                // degrees for a drag of the mouse as long as the screen is high
    float minZoomDistance = 107;           // in units of the ship
    float tweenTime = 0.5f;

    // From now on it shows this ship, at once.
    virtual void LockShipTarget(ShipBaseEntity& ship);
    ShipBaseEntity* CurrentTargetShip() const { return _targetShip.TryGet(); }

    bool PanMode() const { return _panMode; }
    float SideAtRest() const { return _panMode || ExcludeOptimiseHandler ? 0 : 1; }  // how far the hull is closed
    // Opens or closes the ship; with zoom, the camera also goes where the mode belongs.
    void EnterPanMode(bool withZoom = true);
    void EnterRotateMode(bool withZoom = true);
    // How far the hull is closed, and whether the camera is in rotate mode: whenever one of them changes.
    Core::Event<float, bool> OnAlphaBaseDistanceChanged;
    bool ExcludeOptimiseHandler = false;  // the ship stays open from any distance

    // Where there is little room: tail, fin and shield may leave the screen.
    void ShowRoomsAlone(bool alone);

    // What the display leaves to the ship, in pixels.
    Engine::Rectangle FreeScreen() const;
    Engine::Rectangle WholeShipOnScreen() const;  // its hull, as it is seen at rest
    float Zoom() const { return _zoom; }
    // The mode follows. Meanwhile the player cannot move the camera.
    Engine::Tween ZoomCamera(float zoom);
    void SetZoom(float zoom);  // without a way
    void ShowWholeShip();
    void LookAtMiddle();                                    // of the ship, from as near as now
    Engine::Tween GoTo(Engine::Vector2 point, float zoom);  // of the ship
    // To what is seen at a place of the screen, where a finger could not tell the cells apart. Gives whether it went.
    bool ComeNearerToTouch(Engine::Vector2 place);

    // Degrees by which it looks down and to the right.
    void SetCameraRotation(Engine::Vector2 degrees);
    // To a point of the ship.
    void SetCameraPosition(Engine::Vector2 point);
    // Stands still as long as somebody wishes so.
    void EnableCameraMove(bool enable, Engine::Object& requester);

    bool TouchEnabled() const override { return _isTouchEnabled; }
    void SetTouchEnabled(bool enabled) override { _isTouchEnabled = enabled; }

    void Update() override;
    COMPONENT

protected:
    virtual bool Validation() const;  // true while the hands of the player have other things to do
    virtual void OnTap(Engine::Vector2) {}
    virtual void OnModeChanged() {}
    virtual float NearestZoom() const;
    virtual Engine::Vector4 CoveredEdges() const { return displayEdges; }  // at present
    virtual void ShowSide(float alpha);                                    // of the hull: 0 is open
    void FadeSide(float from, float to, double time, double delay = 0);
    void Arrive();  // where the camera shall be, at once
    void MoveAtTheEdge();

private:
    Engine::Rectangle FramedPart() const;  // of the ship, which fills the free screen
    float DistanceOfWholeShip() const;
    float UnitsPerPixel(float zoom) const;
    Engine::Vector2 OnShip(Engine::Vector2 pixels, float zoom) const;  // a way on the screen
    void SetMode(bool panMode);
    bool Stands() const { return !_moveHaltRequesters.empty() || _zoomTween.IsRunning(); }
    void Move(const CameraWish& wish);
    void Rotate(Engine::Vector2 pixels);
    void Place();

    Engine::Handle<ShipBaseEntity> _targetShip;
    CameraGestures _gestures;
    Engine::Rectangle _freeScreen;
    Engine::Vector2 _point{0};  // of the ship, in the middle of the free screen
    Engine::Vector2 _targetRotation{0};
    Engine::Quaternion _rotation{1, 0, 0, 0};
    Engine::Vector4 _rotationVelocity{0};
    std::vector<Engine::Handle<Engine::Object>> _moveHaltRequesters;
    Engine::Tween _zoomTween, _sideTween;
    float _zoom = WholeShip;
    bool _panMode = true, _isTouchEnabled = true, _showsRoomsAlone = false;
};

}  // namespace Orvane2
