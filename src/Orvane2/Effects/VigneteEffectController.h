#pragma once
#include "Engine/Canvas/Graphic.h"

namespace Orvane2 {

// Darkens the edge of the picture while the player is near, so that the eye stays on the rooms. An image below the
// display does it: a lens would draw the whole picture twice.
class VigneteEffectController : public Engine::Component {
public:
    Engine::Handle<Engine::Image> vigneteImage;
    Engine::Vector2 vigneteRange{0};  // how far the dark reaches in from farthest away, and from nearest by

    void UpdateVignete(float distance, float nearest, float farthest);
    void OnWake() override;
    COMPONENT

private:
    std::shared_ptr<Engine::Material> _material;
};

}  // namespace Orvane2
