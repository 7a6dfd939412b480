#pragma once
#include "Engine/Stage/LayeredPicture.h"

namespace Orvane2 {

// Tears the picture on its object into pieces of card, which drift apart and turn. They keep their paint, and both
// sides of a tear are the same line.
class OrvFractureExplosion : public Engine::StageGraphic {
public:
    int fragmentCountMax = 15;

    // Finds where it will tear, so that the moment itself has nothing left to do. False while nothing is drawn.
    bool Prepare();
    void StartFractureExplosion();
    Engine::Vector2 PickPlace() const;  // somewhere on the card, once it is prepared

    void Update() override;
    void Paint(Engine::StagePainter& stage) const override;
    Engine::Box LocalBounds() const override { return _picture ? _picture->LocalBounds() : Engine::Box{}; }
    COMPONENT

private:
    struct Corner {
        Engine::Vector2 Place;
        float Tear;  // how far away the next one is
    };
    struct Piece {
        Engine::Vector2 Middle, Drift;  // the whole way that the blast sends it
        float Turn, Moment;
        std::vector<Corner> Corners;
        std::vector<uint32_t> Indices;
        Engine::Box Bounds;
    };
    Piece CutOut(const std::vector<Engine::Vector2>& middles, size_t which, const Engine::Rectangle& paper) const;

    Engine::Handle<Engine::LayeredPicture> _picture;
    std::vector<Engine::Vector2> _card;  // points that lie on it
    std::vector<Piece> _pieces;
    float _time = -1;  // since it tore
};

}  // namespace Orvane2
