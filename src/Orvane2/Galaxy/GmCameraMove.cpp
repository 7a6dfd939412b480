/*
 * Moves the galaxy camera by touch, keys, pad and wheel. Each Update reads the input as a vector
 * of sideways, nearer and away, which AddToDelta scales by distance, limits and applies at once;
 * the same movement is stored in _remainingDelta, from which DampenDelta lets the camera glide on.
 * GmCameraController, on the same object, measures the distance along the view that sets the
 * speed.
 */
#include "Orvane2/Galaxy/GmCameraMove.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "Engine/Canvas/Canvas.h"
#include "Engine/World.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Story/MissionManager.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using Engine::Input, Engine::Key, Engine::Vector3;
using Gesture = DzInputManagerEx::AxisGesture;

DESCRIBE_COMPONENT(GmCameraMove, Engine::Component)
    MEMBERS(gmTouchInputSensitiveConfig, gmKeyInputSensitiveConfig, minimumDistanceToShip, damping, speedMin, speedMax,
            speedRange)
END

DESCRIBE_COMPONENT(GmMarkerDrag, Engine::Component)
END

DESCRIBE_COMPONENT(GmCameraController, Engine::Component)
END

static constexpr Vector3 Ahead(0, 0, 1);

// Exponential, so the frame rate does not matter: two frames of a sixtieth leave as much as one of
// a thirtieth.
static float DampingFactor(float damping, float seconds) { return 1 - std::exp(-damping * seconds); }

// ---- What the hands want ----

static constexpr float Stick = 100;

// Nearer, by the triggers of a pad and the wheel.
static float GetZoom(float speedWheel, float seconds) {
    float zoom = (Input::Axis("Joystick Left Trigger") - Input::Axis("Joystick Right Trigger")) * Stick * seconds;
    for (const Engine::InputEvent& event : Input::Events())
        if (event.What == Engine::InputEvent::Kind::Wheel && !DzInputManagerEx::PointOverList(event.Place))
            zoom += event.Amount.y * speedWheel;
    return zoom;
}

void GmCameraMove::Update() {
    if (!listen || !ValidateInput()) {
        // Without this, an old glide would go on once input is allowed again.
        _remainingDelta = Vector3(0);
        return;
    }
    const auto seconds = static_cast<float>(Engine::World::Current().FrameTime());
    UpdateSensitivity(GmController::Instance()->curGmViewState);
    // Wheel and triggers are added apart from the rest, so that a zoom stopped at its limit does
    // not also cancel the drag of this frame.
    for (const Vector3 input : {GetDelta(seconds), Vector3(0, GetZoom(_speedWheel, seconds), 0)})
        if (input != Vector3(0)) AddToDelta(input, seconds);
    DampenDelta(seconds);
}

bool GmCameraMove::ValidateInput() const {
    return MissionManager::Instance()->CurrentState() == MissionState::Idle && !Others().Guide->GuideShowing() &&
           !TenvoEngine::MenuPanelController::IsMenuPanelOpen() && !Engine::Pointers::Selected() &&
           !GmController::Instance()->floatingWarpSmoothstep->IsInTransitionState() && !DzInputManagerEx::IsListHeld();
}

// In the shape that the screen has now.
void GmCameraMove::UpdateSensitivity(GalaxyViewState view) {
    const auto& touch = gmTouchInputSensitiveConfig;
    const auto& keys = gmKeyInputSensitiveConfig;
    const float points = Engine::Canvas::Screen().y * DzInputManagerEx::ScaleFactor();
    const float fieldOfView = Object().Get<Engine::Camera>()->FieldOfView;
    // Half of what a point covers, since AddToDelta moves at once and the glide repeats it.
    // speedRange cancels against GetSpeedMultiplier while that is not clamped: at 90 degrees,
    // distance 50 and 1000 points, 0.05 now and 0.05 later make 0.1, as 100 units of height fill
    // 1000 points.
    const float follow = speedRange * std::tan(glm::radians(fieldOfView) / 2) / points;
    // The ground is seen from the side: it goes farther back than the finger goes up.
    const float side = -(Object().WorldRotation() * Ahead).y;
    const auto drag = -follow * static_cast<float>(touch.GetSensitiveValue(view));
    const auto pinch = static_cast<float>(touch.GetZoomSensitiveValue(view)) * speedRange / Engine::Canvas::Screen().y;
    const auto push = static_cast<float>(keys.GetSensitiveValue(view)),
               pushNearer = static_cast<float>(keys.GetZoomSensitiveValue(view));
    _horizontalControls = {1, false, Gesture::HorizontalDrag, drag, Key::A, Key::D, Key::Left, Key::Right, push};
    // Looking 30 degrees down, side is 0.5 and the same drag goes twice as far. This needs a
    // camera that looks downwards: a level view would make the divisor zero.
    _depthControls = {1, false, Gesture::VerticalDrag, drag / side, Key::S, Key::W, Key::Down, Key::Up, push};
    _verticalControls = {2, false, Gesture::Zoom, pinch, Key::F, Key::R, Key::None, Key::None, pushNearer};
    _speedWheel = static_cast<float>(keys.GetMouseWheelZoomSensitiveValue(view));
}

Vector3 GmCameraMove::GetDelta(float seconds) const {
    const Vector3 stick(Input::Axis("Right Joystick Horizontal"), 0, Input::Axis("Right Joystick Vertical"));
    return Vector3(_horizontalControls.GetValue(seconds), _verticalControls.GetValue(seconds),
                   _depthControls.GetValue(seconds)) +
           stick * (Stick * seconds);
}

// ---- Where the camera goes ----

float GmCameraMove::GetSpeedMultiplier() const {
    return std::clamp(Object().Get<GmCameraController>()->DistanceToTarget() / speedRange, speedMin, speedMax);
}

void GmCameraMove::AddToDelta(Vector3 input, float seconds) {
    constexpr float EdgeDamping = 13;  // a fifth of the way in each sixtieth of a second
    const Vector3 place = Object().WorldPosition(), ahead = Object().WorldRotation() * Ahead;
    // The way ahead is laid flat, so a drag keeps the height. Straight down there would be nothing
    // left to normalize.
    const Vector3 away = glm::normalize(Vector3(ahead.x, 0, ahead.z)), right = glm::cross(Vector3(0, 1, 0), away);
    input *= GetSpeedMultiplier();
    Vector3 nearer = ahead * input.y;
    const float aboveShip = place.y - GmController::Instance()->CurShipNode()->Object().WorldPosition().y;
    // Coming nearer is dropped whole, not shortened: with a minimum of 10, at 12 above the ship, a
    // step of 3 down is refused. Going back out stays possible.
    const bool isTooLow = input.y > 0 && aboveShip + nearer.y < minimumDistanceToShip;
    const Vector3 then = place + _remainingDelta + nearer * 2.0f;  // it glides as far again
    // Below the box the excess is negative while coming nearer is positive, and the reverse above
    // it, so only a zoom that leads farther out is stopped.
    const bool isAtLimit = BeyondBoundary(then).y * input.y < 0;
    if (isTooLow || isAtLimit) nearer = Vector3(0);
    if (isAtLimit) input.z = 0;  // who asks for both goes neither way
    // Nothing stops whoever leaves the chart to a side, but the way back is shorter.
    Vector3 goal = place + right * input.x + away * input.z + nearer;
    const Vector3 outside = BeyondBoundary(goal) * DampingFactor(EdgeDamping, seconds);
    if (outside.x * input.x < 0) goal.x -= outside.x;
    if (outside.z * input.z < 0) goal.z -= outside.z;
    _remainingDelta += goal - place;
    Object().SetWorldPosition(goal);
}

void GmCameraMove::DampenDelta(float seconds) {
    constexpr float Still = 0.01f;
    const Vector3 step = _remainingDelta * DampingFactor(damping, seconds);
    // The rest shrinks even when the step is too small to be made, so a glide comes to an end.
    _remainingDelta -= step;
    if (glm::length(step) > Still * seconds) Object().SetWorldPosition(Object().WorldPosition() + step);
}

Vector3 GmCameraMove::BeyondBoundary(Vector3 place) const {
    const GmController& map = *GmController::Instance();
    const GmGeneralConfig& config = map.gmGeneralConfig;
    const auto beyond = [&](const GmStarNode* middle, Vector3 min, Vector3 max) {
        // The excess keeps its sign: with limits of -50 and 50, an offset of 70 gives 20, one of
        // -60 gives -10, and one inside gives 0. Without a middle there is no limit.
        const Vector3 offset = middle ? place - middle->Object().WorldPosition() : Vector3(0);
        return middle ? offset - glm::clamp(offset, min, max) : Vector3(0);
    };
    switch (map.curGmViewState) {
        case GalaxyViewState::Galaxy:
            return beyond(map.GetClosestStarNodeAtCenter(), config.galaxyBoundaryMin, config.galaxyBoundaryMax);
        case GalaxyViewState::StarSystem:
            return beyond(map.CurSelectedGmStarNode(), config.starSystemBoundaryMin, config.starSystemBoundaryMax);
        default: return Vector3(0);
    }
}

void GmCameraController::LateUpdate() {
    constexpr float Farthest = 10000;  // where it looks over the horizon
    // Height over slope gives the length of the view ray down to height 0: 30 and 0.6 give 50. The
    // floor keeps a level or rising view from dividing by zero or turning the distance negative.
    const float down = std::max(-(Object().WorldRotation() * Ahead).y, 1e-4f);
    const float distance = std::min(Object().WorldPosition().y / down, Farthest);
    if (std::abs(distance - _distanceToTarget) < 1e-4f) return;
    OnDistanceToTarget(_distanceToTarget = distance);
}

}  // namespace Orvane2
