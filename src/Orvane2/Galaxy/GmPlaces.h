#pragma once
#include "Engine/Component.h"
#include "Engine/Math.h"

namespace Orvane2 {

// Keeps its object beside another one.
class GmPositionUpdater : public Engine::Component {
public:
    Engine::Handle<Engine::Object> TargetFloatingObject;
    float Distance = 0;

    Engine::Vector3 Direction() const { return _direction; }
    void SetDirection(Engine::Vector3 direction);
    Engine::Vector3 Place() const;  // where it belongs
    void UpdatePosition();
    COMPONENT

    // ---- Named, but read by nobody ----
    float RotationInDegre() const { return _rotationInDegre; }  // of the direction, from the right, seen from the front

private:
    Engine::Vector3 _direction{1, 0, 0};
    float _rotationInDegre = 0;
};

// From the middle of a circle on the ground; 0 degrees point away from the viewer, 90 to the right.
Engine::Vector3 OnCircle(float radius, float degrees);

// A way within a star system, which leads around its star.
class GmOrbitWay {
public:
    // The ends are places beside the star.
    GmOrbitWay(Engine::Vector3 star, Engine::Vector3 from, Engine::Vector3 to, float sailed);
    Engine::Vector3 At(float part) const;
    float Sailed;  // the part that lies behind the ship

private:
    Engine::Vector3 _star;
    float _distance, _degrees, _farther, _turn;  // at the first end, and how much they change
};

ENUM(GmLengthUnit, Metre = 0, Kilometre = 1, AU = 2, LightYear = 3, Parsec = 4, Gigaparsec = 5)

struct GmMeasureHelper {
    // ---- Named, but read by nobody ----
    // How many units that many metres are; 0 for an unknown one.
    static double ToScaleValue(double metres, GmLengthUnit unit);
};

}  // namespace Orvane2
