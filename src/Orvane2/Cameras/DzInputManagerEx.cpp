#include "Orvane2/Cameras/DzInputManagerEx.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Layers.h"
#include "Engine/World.h"

namespace Orvane2 {

using Engine::Input, Engine::InputEvent, Engine::Vector2;
using Finger = DzInputManagerEx::Finger;

// ---- Who is there ----

static bool IsGui(const Engine::Object* touched) {
    static const auto guiLayers = Engine::LayerMask::Of({"Default"});
    return touched && Engine::Canvas::Of(*touched) && guiLayers.Has(touched->Layer());
}

static bool IsInList(const Engine::Object* touched) { return touched && touched->GetInParents<Engine::ScrollView>(); }

static Finger NewFinger(int index, Vector2 place, Engine::Object* touched = nullptr) {
    Finger finger{.Index = index,
                  .Down = true,
                  .StartedOverGui = IsGui(touched),
                  .StartedOverList = IsInList(touched),
                  .StartedOn = touched};
    finger.StartScreenPosition = finger.ScreenPosition = place;
    finger.ScreenPositionOld = finger.ScreenPositionOldOld = finger.ScreenPositionOldOldOld = place;
    return finger;
}

static void Take(const InputEvent& event, std::vector<Finger>& fingers) {
    using Kind = InputEvent::Kind;
    if (event.What > Kind::PointerCancel) return;
    const int index = event.Pointer > 0 ? event.Pointer : DzInputManagerEx::MOUSE_FINGER_INDEX;
    const bool isPress = event.What == Kind::PointerDown || event.What == Kind::PointerUp;
    bool isKnown = false;
    for (Finger& finger : fingers) {
        if (finger.Index != index || finger.Up) continue;
        finger.ScreenPosition = event.Place;
        if (isPress && event.Button != finger.Button) continue;
        isKnown = true;
        finger.Up = event.What == Kind::PointerUp || event.What == Kind::PointerCancel;
        finger.Cancelled = event.What == Kind::PointerCancel;
    }
    if (isKnown || event.What != Kind::PointerDown) return;
    fingers.push_back(NewFinger(index, event.Place, Engine::Pointers::PressedBy(event.Pointer)));
    fingers.back().Button = event.Button;
}

static void FollowHover(std::vector<Finger>& fingers) {
    constexpr int Index = DzInputManagerEx::HOVER_FINGER_INDEX;
    const auto hover = std::ranges::find(fingers, Index, &Finger::Index);
    if (hover == fingers.end()) {
        if (Input::Touches().empty()) fingers.push_back(NewFinger(Index, Input::PointerPlace()));
        return;
    }
    hover->ScreenPosition = Input::PointerPlace();
    hover->Up = !Input::Touches().empty();
}

const std::vector<Finger>& DzInputManagerEx::Fingers() {
    static std::vector<Finger> fingers;
    static int64_t frame = -1;
    const Engine::World& world = Engine::World::Current();
    const int64_t before = std::exchange(frame, world.FrameNumber());
    if (frame == before) return fingers;
    // What went down while nobody looked was meant for something else.
    if (frame != before + 1) fingers.clear();
    std::erase_if(fingers, &Finger::Up);
    for (Finger& finger : fingers) {
        finger.Down = false;
        finger.Age += static_cast<float>(world.FrameTime());
        finger.ScreenPositionOldOldOld = finger.ScreenPositionOldOld;
        finger.ScreenPositionOldOld = finger.ScreenPositionOld;
        finger.ScreenPositionOld = finger.ScreenPosition;
    }
    for (const InputEvent& event : Input::Events()) Take(event, fingers);
    FollowHover(fingers);
    return fingers;
}

std::vector<Finger> DzInputManagerEx::GetFingers(bool ignoreStartedOverGui, bool ignoreHover, bool ignoreOtherButtons) {
    std::vector<Finger> fingers = Fingers();
    std::erase_if(fingers, [&](const Finger& finger) {
        return (ignoreStartedOverGui && finger.StartedOverGui) || (ignoreHover && finger.Index == HOVER_FINGER_INDEX) ||
               (ignoreOtherButtons && finger.Button != 0);
    });
    return fingers;
}

bool DzInputManagerEx::PointOverGui(Vector2 place) { return IsGui(Engine::Pointers::At(place)); }

bool DzInputManagerEx::PointOverList(Vector2 place) { return IsInList(Engine::Pointers::At(place)); }

bool DzInputManagerEx::IsListHeld() { return std::ranges::any_of(Fingers(), &Finger::StartedOverList); }

// ---- Together ----

float DzInputManagerEx::ScaleFactor() {
    const float density = Engine::Canvas::Density();
    return density > 0 ? 200 / density : 1;
}

static Vector2 Average(std::span<const Finger> fingers, auto what) {
    Vector2 sum(0);
    for (const Finger& finger : fingers) sum += what(finger);
    return fingers.empty() ? sum : sum / static_cast<float>(fingers.size());
}

Vector2 DzInputManagerEx::GetAveragePosition(std::span<const Finger> fingers) {
    return Average(fingers, [](const Finger& finger) { return finger.ScreenPosition; });
}
Vector2 DzInputManagerEx::GetAverageOldPosition(std::span<const Finger> fingers) {
    return Average(fingers, [](const Finger& finger) { return finger.ScreenPositionOld; });
}
Vector2 DzInputManagerEx::GetAveragePullScaled(std::span<const Finger> fingers) {
    const auto pull = [](const Finger& finger) { return finger.ScreenPosition - finger.StartScreenPosition; };
    return Average(fingers, pull) * ScaleFactor();
}
Vector2 DzInputManagerEx::GetAverageDeltaScaled(std::span<const Finger> fingers) {
    return (GetAveragePosition(fingers) - GetAverageOldPosition(fingers)) * ScaleFactor();
}

float DzInputManagerEx::GetAverageZoomValue(std::span<const Finger> fingers) {
    float parted = 0;
    int pairs = 0;
    for (size_t i = 0; i < fingers.size(); ++i)
        for (size_t j = i + 1; j < fingers.size(); ++j, ++pairs)
            parted += glm::distance(fingers[i].ScreenPosition, fingers[j].ScreenPosition) -
                      glm::distance(fingers[i].ScreenPositionOld, fingers[j].ScreenPositionOld);
    return pairs ? parted / static_cast<float>(pairs) : 0;
}

float DzInputManagerEx::GetAverageTwistRadians(std::span<const Finger> fingers) {
    const Vector2 middle = GetAveragePosition(fingers), before = GetAverageOldPosition(fingers);
    const auto turned = [&](const Finger& finger) {
        const Vector2 now = finger.ScreenPosition - middle, then = finger.ScreenPositionOld - before;
        const float radians = std::atan2(then.x, then.y) - std::atan2(now.x, now.y);
        return Vector2(std::remainder(radians, glm::two_pi<float>()), 0);
    };
    return Average(fingers, turned).x;
}

// It is one finger until the last of its buttons is let go, and none while the screen is touched.
static std::vector<Finger> WithOneMouse(std::vector<Finger> fingers) {
    const auto isMouse = [](const Finger& finger) { return finger.Index == DzInputManagerEx::MOUSE_FINGER_INDEX; };
    if (!std::ranges::all_of(fingers, isMouse)) std::erase_if(fingers, isMouse);
    else if (fingers.size() > 1) fingers.resize(1);
    return fingers;
}

float DzInputManagerEx::Axis::GetValue(float seconds) const {
    const auto push = [&](Engine::Key key) { return key != Engine::Key::None && Input::IsHeld(key) ? 1.0f : 0.0f; };
    const float keys = push(KeyPositive) - push(KeyNegative) + push(KeyPositiveAlt) - push(KeyNegativeAlt);
    const float value = keys * KeySensitivity * seconds;
    const std::vector<Finger> fingers = WithOneMouse(GetFingers(false, true, false));
    if (FingerCount < 1 || std::ssize(fingers) != FingerCount) return value;
    const float side = FingerInvert && fingers.front().Index >= 0 ? -1 : 1;
    switch (FingerGesture) {
        case AxisGesture::HorizontalDrag: return value + side * GetAverageDeltaScaled(fingers).x * FingerSensitivity;
        case AxisGesture::VerticalDrag: return value + side * GetAverageDeltaScaled(fingers).y * FingerSensitivity;
        case AxisGesture::Twist: return value + GetAverageTwistRadians(fingers) * FingerSensitivity;
        case AxisGesture::HorizontalPull:
            return value + side * GetAveragePullScaled(fingers).x * FingerSensitivity * seconds;
        case AxisGesture::VerticalPull:
            return value + side * GetAveragePullScaled(fingers).y * FingerSensitivity * seconds;
        case AxisGesture::Zoom: return value + side * GetAverageZoomValue(fingers) * FingerSensitivity;
    }
    return value;
}

// ---- Triggers ----

static bool Belongs(Engine::Key key, const Finger& finger) {
    return key != Engine::Key::None && finger.Index == DzInputManagerEx::HOVER_FINGER_INDEX;
}

bool DzInputManagerEx::Trigger::Uses(const Finger& finger) const {
    return (UseFinger && finger.Index >= 0) || (UseMouse && finger.Index == MOUSE_FINGER_INDEX);
}
bool DzInputManagerEx::Trigger::IsDown(const Finger& finger) const {
    return (Uses(finger) && !finger.Up) || (Belongs(UseKey, finger) && Input::IsHeld(UseKey));
}

// ---- Named, but read by nobody ----

bool DzInputManagerEx::Trigger::WentDown(const Finger& finger) const {
    return (Uses(finger) && finger.Down) || (Belongs(UseKey, finger) && Input::IsPressed(UseKey));
}

bool DzInputManagerEx::Trigger::WentUp(const Finger& finger, bool useAnyFinger) const {
    if ((useAnyFinger || Uses(finger)) && finger.Up) return true;
    const auto isRelease = [&](const InputEvent& event) {
        return event.What == InputEvent::Kind::KeyUp && event.Key == UseKey;
    };
    return Belongs(UseKey, finger) && std::ranges::any_of(Input::Events(), isRelease);
}

Vector2 DzInputManagerEx::Hermite(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float part) {
    const float square = part * part, cube = square * part;
    const Vector2 atStart = (c - a) / 2.0f, atEnd = (d - b) / 2.0f;
    return b * (2 * cube - 3 * square + 1) + atStart * (cube - 2 * square + part) + c * (3 * square - 2 * cube) +
           atEnd * (cube - square);
}

Vector2 Finger::GetSmoothScreenPosition(float part) const {
    if (Up) return glm::mix(ScreenPositionOldOld, ScreenPosition, part);
    return Hermite(ScreenPositionOldOldOld, ScreenPositionOldOld, ScreenPositionOld, ScreenPosition, part);
}

float Finger::SmoothScreenPositionDelta() const {
    return glm::distance(ScreenPositionOldOld, Up ? ScreenPosition : ScreenPositionOld);
}

}  // namespace Orvane2
