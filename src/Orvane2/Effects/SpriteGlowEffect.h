#pragma once
#include "Engine/Canvas/Graphic.h"

namespace Orvane2 {

// Lets the image on its object glow softly. All that glow so share one material.
class SpriteGlowEffect : public Engine::Component {
public:
    Engine::Handle<Engine::Image> ImageComponent;  // its own, which it finds; one that was set before stays as it is

    static const std::shared_ptr<Engine::Material>& DefaultGlowMaterial();
    void OnEnable() override;
    COMPONENT
};

}  // namespace Orvane2
