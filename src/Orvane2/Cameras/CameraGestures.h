#pragma once
#include <optional>
#include <vector>

#include "Engine/Platform/Input.h"
#include "Engine/Stage/Camera.h"

namespace Orvane2 {

// What the player wants of a camera, in pixels of the screen.
struct CameraWish {
    Engine::Vector2 From{0}, To{0};  // what is seen at the first place shall come to the second
    float Zoom = 1;                  // the new distance, as a part of the present one
    std::optional<Engine::Vector2> Tap;
};

// Reads the hands of a player, whether they hold a mouse, a pad or the screen itself. What begins on a widget is none
// of the camera's business.
class CameraGestures {
public:
    CameraWish Read(const Engine::Camera& camera);  // of this frame
    void Forget() { _fingers.clear(); }             // those that are down now

private:
    struct Finger {
        int Pointer;
        Engine::Vector2 Before, Now;
    };
    void Take(const Engine::InputEvent& event, const Engine::Camera& camera, CameraWish& wish);
    void Hold(CameraWish& wish);

    std::vector<Finger> _fingers;  // the mouse is one, too
    Engine::Vector2 _start{0};
    bool _isTap = false;
};

}  // namespace Orvane2
