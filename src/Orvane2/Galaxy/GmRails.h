#pragma once
#include "Engine/Stage/Sprites.h"

namespace Orvane2 {

// The circles on which planets stand around a star, let into the ground. The outermost one shows from afar how far the
// star is explored. Drawn by the shader "Rails".
class GmRails : public Engine::Component {
public:
    void SetOrbits(std::vector<float> radii);
    void SetThickness(float thickness);  // 1 is the usual one
    void SetExplored(float part, Engine::Color light);
    void SetGoal(bool isGoal);  // the ship is on its way there
    COMPONENT

private:
    void Set(const char* property, Engine::Vector4 value);
    std::vector<std::shared_ptr<Engine::Material>> _materials;  // one for each four circles
};

// The planets of a star as one sees them from afar: small balls that are lit from the middle, and gates.
class GmSmallWorlds : public Engine::StageGraphic {
public:
    struct World {
        Engine::Vector3 Place;  // below the object, whose own place is that of the star
        float Radius = 0;
        Engine::Color Color;
        bool IsGate = false;
    };
    void SetWorlds(std::vector<World> worlds) { _worlds = std::move(worlds), Changed(); }

    void Paint(Engine::StagePainter& stage) const override;
    Engine::Box LocalBounds() const override;
    COMPONENT

private:
    std::vector<World> _worlds;
    mutable std::shared_ptr<Engine::Drawing> _ball, _gate;
};

// Nothing on the map hides anything by depth: what stands nearer to the viewer has a higher layer.
// What lies on the ground is below all of it.
inline constexpr int GroundLayer = -20000;
inline constexpr int BeforeStar = 300, BeforePlanets = 400;  // the planet that one looks at, and ships
inline int SortingLayerAt(Engine::Vector3 place) { return static_cast<int>(-place.z); }

}  // namespace Orvane2
