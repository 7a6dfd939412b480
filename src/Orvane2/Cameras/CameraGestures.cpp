#include "Orvane2/Cameras/CameraGestures.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Stage/CameraView.h"
#include "Engine/World.h"

namespace Orvane2 {

using Engine::Input;
using Engine::Key;
using Engine::Vector2;
using Finger = DzInputManagerEx::Finger;

static bool IsOnWidget(const Finger& finger) {
    return finger.StartedOn && Engine::Canvas::Of(*finger.StartedOn) && !finger.StartedOn->Get<Engine::CameraView>();
}

// On the world as the camera shows it, on its part of the screen or on a picture.
static bool IsSeenThrough(const Engine::Camera& camera, Vector2 place, const Engine::Object* touched) {
    if (!touched || !Engine::Canvas::Of(*touched))
        return camera.IsOnScreen() && camera.PixelRectangle().Contains(place);
    const auto* const picture = touched->Get<Engine::CameraView>();
    return picture && picture->Camera == &camera;
}

// Whoever has the first finger has those that follow, wherever they go down.
static bool IsMeant(const Engine::Camera& camera, const Finger& finger, const std::vector<Finger>& fingers) {
    if (IsOnWidget(finger)) return false;
    const Finger& first = *std::ranges::find_if_not(fingers, IsOnWidget);
    return IsSeenThrough(camera, first.StartScreenPosition, first.StartedOn.TryGet());
}

// The sticks and triggers of a pad, and the arrows of a keyboard unless somebody types.
static void Steer(CameraWish& wish) {
    constexpr float ScreensPerSecond = 0.9f, ZoomPerSecond = 4;
    Vector2 way(Input::Axis("Right Joystick Horizontal"), Input::Axis("Right Joystick Vertical"));
    const auto push = [&](Key arrow, Key letter, Vector2 direction) {
        if (Input::IsHeld(arrow) || Input::IsHeld(letter)) way += direction;
    };
    if (!Engine::Pointers::Selected()) {
        push(Key::Left, Key::A, {-1, 0});
        push(Key::Right, Key::D, {1, 0});
        push(Key::Down, Key::S, {0, -1});
        push(Key::Up, Key::W, {0, 1});
    }
    const float away = Input::Axis("Joystick Left Trigger") - Input::Axis("Joystick Right Trigger");
    if (way == Vector2(0) && away == 0) return;
    const auto seconds = static_cast<float>(Engine::World::Current().FrameTime());
    wish.Turn = way * (ScreensPerSecond * Engine::Canvas::Screen().y * seconds);
    wish.Way = -wish.Turn;
    wish.Zoom *= std::pow(ZoomPerSecond, away * seconds);
}

CameraWish CameraGestures::Read(const Engine::Camera& camera) {
    constexpr float ZoomOfNotch = 0.9f;
    CameraWish wish;
    for (const Engine::InputEvent& event : Input::Events())
        if (event.What == Engine::InputEvent::Kind::Wheel &&
            IsSeenThrough(camera, event.Place, Engine::Pointers::At(event.Place)))
            wish.Zoom *= std::pow(ZoomOfNotch, event.Amount.y);
    std::vector<Finger> fingers = DzInputManagerEx::GetFingers(false, true);
    for (const Finger& finger : fingers) {
        if (finger.Down && IsMeant(camera, finger, fingers)) {
            _isTap = _held.empty();
            _held.push_back(finger.Index);
        }
        const auto held = std::ranges::find(_held, finger.Index);
        if (held == _held.end()) continue;
        const float moved = glm::distance(finger.ScreenPosition, finger.StartScreenPosition);
        if (moved >= Engine::Pointers::DragThreshold()) _isTap = false;
        if (!finger.Up) continue;
        if (_isTap && !finger.Cancelled) wish.Tap = finger.ScreenPosition;
        _held.erase(held);
    }
    std::erase_if(fingers, [&](const auto& finger) { return finger.Up || !std::ranges::count(_held, finger.Index); });
    _isPinch = fingers.size() > 1 || (_isPinch && !fingers.empty());
    if (fingers.empty()) {
        if (!camera.IsOnScreen() || camera.PixelRectangle().Contains(Input::PointerPlace())) Steer(wish);
    } else if (!_isTap) {
        Hold(fingers, wish);
    }
    return wish;
}

// One finger moves what is seen. Two bring it nearer when they part, and the last one of them does nothing more.
void CameraGestures::Hold(const std::vector<Finger>& fingers, CameraWish& wish) const {
    const Finger &first = fingers.front(), &last = fingers.back();
    if (!_isPinch) wish.Way = wish.Turn = first.ScreenPosition - first.ScreenPositionOld;
    const float spread = glm::distance(first.ScreenPosition, last.ScreenPosition);
    const float before = glm::distance(first.ScreenPositionOld, last.ScreenPositionOld);
    if (before > 0 && spread > 0) wish.Zoom *= before / spread;
}

}  // namespace Orvane2
