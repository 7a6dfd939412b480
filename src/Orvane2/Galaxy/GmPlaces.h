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
    float RotationInDegre() const { return _rotationInDegre; }  // of the direction, from the right, seen from the front
    void UpdatePosition();
    COMPONENT

private:
    Engine::Vector3 _direction{1, 0, 0};
    float _rotationInDegre = 0;
};

ENUM(GmLengthUnit, Metre = 0, Kilometre = 1, AU = 2, LightYear = 3, Parsec = 4, Gigaparsec = 5)

struct GmMeasureHelper {
    // How many units that many metres are; 0 for an unknown one.
    static double ToScaleValue(double metres, GmLengthUnit unit);
};

}  // namespace Orvane2
