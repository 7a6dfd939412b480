#pragma once
#include "Engine/Stage/Sprites.h"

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
    void Open(const std::vector<Lamp>& lamps, const std::vector<Way>& ways);
    COMPONENT

private:
    void LayOut(const std::vector<Lamp>& lamps);

    Engine::Rectangle _chart;
    std::shared_ptr<Engine::Texture> _holes, _lights;
};

}  // namespace Orvane2
