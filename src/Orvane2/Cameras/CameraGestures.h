#pragma once
#include <optional>
#include <vector>

#include "Engine/Stage/Camera.h"
#include "Orvane2/Cameras/DzInputManagerEx.h"

namespace Orvane2 {

// What the player wants of a camera, in pixels of the screen.
struct CameraWish {
    Engine::Vector2 Way{0}, Turn{0};  // of what is seen, in either mode
    float Zoom = 1;                   // the new distance, as a part of the present one
    std::optional<Engine::Vector2> Tap;
};

// Reads the hands of a player, whether they hold a mouse, a pad or the screen itself. What begins on a widget is none
// of the camera's business.
class CameraGestures {
public:
    CameraWish Read(const Engine::Camera& camera);  // of this frame
    void Forget() { _held.clear(); }                // the fingers that are down now

private:
    void Hold(const std::vector<DzInputManagerEx::Finger>& fingers, CameraWish& wish) const;

    std::vector<int> _held;  // the fingers that went down on this camera's picture
    bool _isTap = false, _isPinch = false;
};

}  // namespace Orvane2
