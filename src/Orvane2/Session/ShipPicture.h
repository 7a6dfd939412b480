#pragma once
#include "Engine/Canvas/Graphic.h"

namespace SharedModel {
struct Ship;
}

namespace Orvane2 {

// A ship with its rooms as flat pictures on a canvas, as wide as its object.
class ShipPicture : public Engine::Component {
public:
    void Show(const SharedModel::Ship& ship);
    COMPONENT

private:
    // In units of the drawings: 25 to a cell of the ship, Y runs down.
    Engine::Image& Place(const Engine::Rectangle& area);
    Engine::Rectangle _hull;  // what the hull's drawing covers
};

}  // namespace Orvane2
