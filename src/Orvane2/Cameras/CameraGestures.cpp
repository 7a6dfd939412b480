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
using Engine::InputEvent;
using Engine::Key;
using Engine::Vector2;

// On the world as the camera shows it, on its part of the screen or on a picture.
static bool IsSeenThrough(const Engine::Camera& camera, Vector2 place) {
    const Engine::Object* const touched = Engine::Pointers::At(place);
    if (!touched || !Engine::Canvas::Of(*touched))
        return camera.IsOnScreen() && camera.PixelRectangle().Contains(place);
    const auto* const picture = touched->Get<Engine::CameraView>();
    return picture && picture->Camera == &camera;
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
    const Vector2 screen = Engine::Canvas::Screen();
    wish.From = screen / 2.0f;
    wish.To = wish.From - way * (ScreensPerSecond * screen.y * seconds);
    wish.Zoom *= std::pow(ZoomPerSecond, away * seconds);
}

CameraWish CameraGestures::Read(const Engine::Camera& camera) {
    CameraWish wish;
    for (const InputEvent& event : Input::Events()) Take(event, camera, wish);
    if (!_fingers.empty()) Hold(wish);
    else if (!camera.IsOnScreen() || camera.PixelRectangle().Contains(Input::PointerPlace())) Steer(wish);
    return wish;
}

void CameraGestures::Take(const InputEvent& event, const Engine::Camera& camera, CameraWish& wish) {
    constexpr float ZoomOfNotch = 0.9f;
    using Kind = InputEvent::Kind;
    if (event.What == Kind::Wheel && IsSeenThrough(camera, event.Place)) {
        wish.Zoom *= std::pow(ZoomOfNotch, event.Amount.y);
        wish.From = wish.To = event.Place;
    }
    if (event.What > Kind::PointerCancel || event.Button != 0) return;
    const auto finger = std::ranges::find(_fingers, event.Pointer, &Finger::Pointer);
    const bool isHeld = finger != _fingers.end();
    if (event.What == Kind::PointerDown && !isHeld && IsSeenThrough(camera, event.Place)) {
        _isTap = _fingers.empty();
        _start = event.Place;
        _fingers.push_back({event.Pointer, event.Place, event.Place});
    } else if (event.What == Kind::PointerMove && isHeld) {
        finger->Now = event.Place;
    } else if (event.What >= Kind::PointerUp && isHeld) {
        if (_isTap && event.What == Kind::PointerUp) wish.Tap = event.Place;
        _fingers.erase(finger);
    }
}

// One finger moves what lies beneath it; two also bring it nearer when they part.
void CameraGestures::Hold(CameraWish& wish) {
    if (_isTap && glm::distance(_fingers.front().Now, _start) >= Engine::Pointers::DragThreshold()) _isTap = false;
    Vector2 before(0), now(0);
    for (const Finger& finger : _fingers) before += finger.Before, now += finger.Now;
    const auto count = static_cast<float>(_fingers.size());
    const float spreadBefore = glm::distance(_fingers.front().Before, _fingers.back().Before),
                spread = glm::distance(_fingers.front().Now, _fingers.back().Now);
    for (Finger& finger : _fingers) finger.Before = finger.Now;
    if (_isTap) return;
    wish.From = before / count, wish.To = now / count;
    if (spreadBefore > 0 && spread > 0) wish.Zoom *= spreadBefore / spread;
}

}  // namespace Orvane2
