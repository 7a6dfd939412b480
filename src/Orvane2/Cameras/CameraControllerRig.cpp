#include "Orvane2/Cameras/CameraControllerRig.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Rotation.h"
#include "Engine/World.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Session/InputController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "Orvane2/Ships/ShipGrid.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using Engine::Rectangle;
using Engine::Vector2;
using Engine::Vector3;
using TenvoEngine::GameSceneControllerExtension;

DESCRIBE_COMPONENT(CameraControllerRig, Engine::Component)
    MEMBERS(mainCamera, mainVirtualCamera, displayEdges, rotateLimits, rotateSpeed, minZoomDistance, tweenTime)
END

void CameraControllerRig::LockShipTarget(ShipBaseEntity& ship) {
    _targetShip = &ship;
    mainVirtualCamera->Follow = ship.shipCameraFollowTransform;
    _point = FramedPart().Center();
    ShowSide(_panMode ? 0 : 1);
    Arrive();
}

// ---- How large the ship is on the screen ----

Rectangle CameraControllerRig::FreeScreen() const {
    const Rectangle picture = mainCamera->PixelRectangle(), safe = Engine::Canvas::SafeArea();
    if (mainCamera->Target) return picture;  // which stands anywhere
    auto* const scene = GameSceneControllerExtension::CurrentSceneController();
    const Engine::Vector4 edges = CoveredEdges() * (scene ? scene->CanvasScaleFactor() : 1);
    const Vector2 low = glm::max(picture.Min(), safe.Min() + Vector2(edges.x, edges.y)),
                  high = glm::min(picture.Max(), safe.Max() - Vector2(edges.z, edges.w));
    const Vector2 size = glm::max(high - low, 1.0f);
    return {low.x, low.y, size.x, size.y};
}

Rectangle CameraControllerRig::FramedPart() const {
    const ShipBaseEntity& ship = *_targetShip;
    if (!_showsRoomsAlone) return ship.HullFrame();
    const float half = ShipGridCell::GridHalfWidth;  // cells lie around a point beside the middle
    return {half - ship.Width() / 2, -half - ship.Height() / 2, ship.Width(), ship.Height()};
}

void CameraControllerRig::ShowRoomsAlone(bool alone) {
    if (std::exchange(_showsRoomsAlone, alone) != alone && _targetShip) _point = FramedPart().Center();
}

// Of something at the distance 1.
static float UnitsPerPixelNearby(const Engine::Camera& camera, const Engine::VirtualCamera& eye) {
    return 2 * std::tan(glm::radians(eye.Lens.FieldOfView) / 2) / std::max(camera.PixelRectangle().Height, 1.0f);
}

// By which the camera measures how far it may go: the hull, or where the host wants it, twice the cells, less what the
// hull has around them.
static Vector2 SizeOf(const ShipBaseEntity& ship) {
    const Vector2 hull = ship.HullFrame().Size(), cells(ship.Width(), ship.Height());
    return FeatureManager::Flags.EnableAlternateCameraZoom ? glm::max(cells * 2.0f - (hull - cells), 0.0f) : hull;
}

float CameraControllerRig::DistanceOfWholeShip() const {
    const Vector2 parts = FramedPart().Size() / FreeScreen().Size(), hull = _targetShip->HullFrame().Size(),
                  size = SizeOf(*_targetShip);
    // A hull that this game does not know has no size.
    const float times = std::max(size.x, size.y) / std::max({hull.x, hull.y, 1.0f}),
                distance = std::max(parts.x, parts.y) / UnitsPerPixelNearby(*mainCamera, *mainVirtualCamera);
    return std::max(distance * times, minZoomDistance);
}

float CameraControllerRig::UnitsPerPixel(float zoom) const {
    return zoom * DistanceOfWholeShip() * UnitsPerPixelNearby(*mainCamera, *mainVirtualCamera);
}

Rectangle CameraControllerRig::WholeShipOnScreen() const {
    const Rectangle& hull = _targetShip->HullFrame();
    const float units = UnitsPerPixel(WholeShip);
    const Vector2 size = hull.Size() / units,
                  corner = FreeScreen().Center() + (hull.Min() - FramedPart().Center()) / units;
    return {corner.x, corner.y, size.x, size.y};
}

Vector2 CameraControllerRig::OnShip(Vector2 pixels, float zoom) const {
    const float side = std::copysign(1.0f, _targetShip->ShipForward().x);  // one ship of a battle is mirrored
    return Vector2(pixels.x * side, pixels.y) * UnitsPerPixel(zoom);
}

// ---- The two modes ----

void CameraControllerRig::SetMode(bool panMode) {
    if (std::exchange(_panMode, panMode) == panMode) return;
    SetCameraRotation(Vector2(0));
    if (_targetShip) {
        FadeSide(_targetShip->SideAlpha(), SideAtRest(), tweenTime);
        if (!panMode) _point = FramedPart().Center();
    }
    OnModeChanged();
}

void CameraControllerRig::FadeSide(float from, float to, double time, double delay) {
    _sideTween.Stop();
    ShowSide(from);
    _sideTween = Engine::Tween::Value(from, to, time, [this](float alpha) { ShowSide(alpha); }, &Object());
    _sideTween.Ease(Engine::Easing::Linear);
    _sideTween.Delay(delay);
}

void CameraControllerRig::ShowSide(float alpha) {
    if (_targetShip) _targetShip->SetSideAlpha(alpha);
    OnAlphaBaseDistanceChanged(alpha, !_panMode);
}

void CameraControllerRig::EnterPanMode(bool withZoom) {
    SetMode(true);
    // Another camera may have closed it.
    if (_targetShip && _targetShip->SideAlpha() > 0 && !_sideTween.IsRunning())
        FadeSide(_targetShip->SideAlpha(), 0, tweenTime);
    if (withZoom) ZoomCamera(std::min(_zoom, WholeShip));
}

void CameraControllerRig::EnterRotateMode(bool withZoom) {
    SetMode(false);
    if (withZoom) ZoomCamera(std::max(_zoom, (FarthestPan + Farthest) / 2));
}

void CameraControllerRig::SetZoom(float zoom) {
    SetMode(zoom <= FarthestPan);
    _zoomTween.Stop();
    _zoom = zoom;
}

Engine::Tween CameraControllerRig::ZoomCamera(float zoom) {
    SetMode(zoom <= FarthestPan);
    _zoomTween.Stop();
    _zoomTween = Engine::Tween::Value(_zoom, zoom, tweenTime, [this](float now) { _zoom = now; }, &Object());
    return _zoomTween.Ease(Engine::Easing::Linear);
}

// ---- In the player's hands ----

bool CameraControllerRig::Validation() const {
    return PointerTaken::HoldsCamera() || DzInputManagerEx::IsListHeld() ||
           GameSceneControllerExtension::CurrentCameraController() != this;
}

void CameraControllerRig::EnableCameraMove(bool enable, Engine::Object& requester) {
    std::erase(_moveHaltRequesters, &requester);
    if (!enable) _moveHaltRequesters.push_back(&requester);
}

void CameraControllerRig::Update() {
    if (!_targetShip) return;
    const CameraWish wish = _gestures.Read(*mainCamera);
    std::erase_if(_moveHaltRequesters, [](const auto& requester) { return !requester; });
    if (!_isTouchEnabled) _gestures.Forget();
    // Fingers that hold something else are known all the same: another one may join them and zoom.
    if (_isTouchEnabled && !Validation()) {
        if (wish.Tap) OnTap(*wish.Tap);
        else if (!Stands()) Move(wish);
    }
    const Rectangle screen = FreeScreen();
    if (std::exchange(_freeScreen, screen) == screen) Place();
    else Arrive();  // the window has another shape
}

void CameraControllerRig::ShowWholeShip() {
    if (_targetShip) GoTo(FramedPart().Center(), WholeShip);
}

void CameraControllerRig::LookAtMiddle() { _point = FramedPart().Center(); }

Engine::Tween CameraControllerRig::GoTo(Vector2 point, float zoom) {
    const Vector2 from = _point;
    const float before = _zoom;
    SetMode(zoom <= FarthestPan);
    _zoomTween.Stop();
    _zoomTween = Engine::Tween::Value(
        0, 1, tweenTime,
        [=, this](float part) {
            _zoom = glm::mix(before, zoom, part);
            SetCameraPosition(glm::mix(from, point, part));
        },
        &Object());
    return _zoomTween;
}

bool CameraControllerRig::ComeNearerToTouch(Vector2 place) {
    constexpr float Least = 22, Good = 32;  // units of the canvas
    auto* const scene = GameSceneControllerExtension::CurrentSceneController();
    const float units = ShipGridCell::GridWidth / UnitsPerPixel(_zoom) / (scene ? scene->CanvasScaleFactor() : 1);
    if (units >= Least || _zoom <= NearestZoom()) return false;
    GoTo(_point + OnShip(place - FreeScreen().Center(), _zoom), std::max(_zoom * units / Good, NearestZoom()));
    return true;
}

float CameraControllerRig::NearestZoom() const { return minZoomDistance / DistanceOfWholeShip(); }

void CameraControllerRig::Move(const CameraWish& wish) {
    if (wish.Zoom != 1) SetZoom(std::clamp(_zoom * wish.Zoom, NearestZoom(), Farthest));
    if (!_panMode) return Rotate(wish.Turn);
    SetCameraPosition(_point - OnShip(wish.Way, _zoom));
}

// Three quarters of the way to each end of the hull, or all the way where the cells count.
void CameraControllerRig::SetCameraPosition(Vector2 point) {
    const Vector2 middle = _targetShip->HullFrame().Center(),
                  reach =
                      SizeOf(*_targetShip) / 2.0f * (FeatureManager::Flags.EnableAlternateCameraZoom ? 1.0f : 0.75f);
    _point = glm::clamp(point, middle - reach, middle + reach);
}

void CameraControllerRig::Rotate(Vector2 pixels) {
    constexpr float AcrossTheScreen = 45;  // for a finger, which goes as far on every screen
    const Vector2 turn = Engine::Input::Touches().empty() ? pixels / mainCamera->PixelRectangle().Height * rotateSpeed
                                                          : pixels / Engine::Canvas::Screen() * AcrossTheScreen;
    SetCameraRotation(_targetRotation + Vector2(-turn.y, turn.x));
}

void CameraControllerRig::SetCameraRotation(Vector2 degrees) {
    _targetRotation = glm::clamp(degrees, -rotateLimits, rotateLimits);
}

// Whoever carries something to the edge of the screen sees more of the ship towards there, as far as it goes.
void CameraControllerRig::MoveAtTheEdge() {
    constexpr float Edge = 0.12f, ScreensPerSecond = 0.9f;
    const Rectangle screen = mainCamera->PixelRectangle();
    const Vector2 place = InputController::ScreenPosition(),
                  way = (place - screen.Center()) / (screen.Size() / 2.0f);  // 1 is the edge
    const bool isAtEdge = glm::any(glm::greaterThan(glm::abs(way), Vector2(1 - Edge)));
    if (!PointerTaken::HoldsCamera() || Engine::Input::Touches().size() > 1 || !_panMode || !isAtEdge || Stands() ||
        !screen.Contains(place))
        return;
    const auto seconds = static_cast<float>(Engine::World::Current().FrameTime());
    const Vector2 step = OnShip(way * ScreensPerSecond * screen.Height * seconds, _zoom);
    const Rectangle& hull = _targetShip->HullFrame();
    const Vector2 hidden = glm::max((hull.Size() - FreeScreen().Size() * UnitsPerPixel(_zoom)) / 2.0f, 0.0f);
    const Vector2 goal = glm::clamp(_point + step, hull.Center() - hidden, hull.Center() + hidden);
    for (int axis = 0; axis < 2; ++axis)
        if ((goal[axis] - _point[axis]) * step[axis] > 0) _point[axis] = goal[axis];
}

// ---- Where the camera is ----

void CameraControllerRig::Place() {
    const float damping = FeatureManager::Flags.CameraDamping;
    const Engine::Quaternion goal = Engine::FromAngles(Vector3(_targetRotation, 0));
    if (std::abs(glm::dot(_rotation, goal)) < 1 - 1e-7f)
        _rotation = Engine::SmoothDamp(_rotation, goal, _rotationVelocity, damping / 4,
                                       static_cast<float>(Engine::World::Current().FrameTime()));
    Engine::Object& follow = *mainVirtualCamera->Follow;
    follow.SetPosition(Vector3(_point, 0));
    mainVirtualCamera->Object().SetWorldRotation(follow.WorldRotation() * _rotation);

    Engine::FramingBody& body = *mainVirtualCamera->Object().Get<Engine::FramingBody>();
    body.Damping = Vector3(damping);
    body.Distance = _zoom * DistanceOfWholeShip();
    body.MinDistance = minZoomDistance, body.MaxDistance = Farthest * DistanceOfWholeShip();
    body.TrackedOffset = Vector3(OnShip(mainCamera->PixelRectangle().Center() - FreeScreen().Center(), _zoom), 0);
}

void CameraControllerRig::Arrive() {
    _rotation = Engine::FromAngles(Vector3(_targetRotation, 0));
    Place();
    const Engine::FramingBody& body = *mainVirtualCamera->Object().Get<Engine::FramingBody>();
    const Engine::Quaternion rotation = mainVirtualCamera->Object().WorldRotation();
    const Vector3 tracked = mainVirtualCamera->Follow->ToWorld(body.TrackedOffset);
    mainVirtualCamera->ForcePlace(tracked - rotation * Vector3(0, 0, body.Distance), rotation);
}

}  // namespace Orvane2
