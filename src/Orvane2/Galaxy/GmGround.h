#pragma once
#include "Engine/Stage/Sprites.h"
#include "Engine/Tween.h"

namespace Orvane2 {

// The ground of the map: sheets of night, cut open around every lamp that burns and along the ways that are lit. What
// stands here is worked out when a lamp changes; the shader "Night" draws it.
class GmGround : public Engine::Component {
public:
    struct Lamp {
        Engine::Vector2 Place;
        Engine::Color Light;
        float Burns = 0;  // from 0 to 1
    };
    struct Way {
        Engine::Vector2 From, To;
    };
    // The sheets slide there in that time.
    void Open(const std::vector<Lamp>& lamps, const std::vector<Way>& ways, double seconds);
    COMPONENT

private:
    void LayOut(const std::vector<Lamp>& lamps);

    struct Sheets {
        std::shared_ptr<Engine::Texture> Holes, Lights;
    };
    Engine::Rectangle _chart;
    Sheets _now, _before;
    std::shared_ptr<Engine::Material> _material;
    Engine::Tween _sliding;
};

}  // namespace Orvane2
