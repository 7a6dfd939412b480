#include "Orvane2/Galaxy/GmPlaces.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "Engine/Object.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(GmPositionUpdater, Engine::Component)
    MEMBERS(TargetFloatingObject, Distance)
END

void GmPositionUpdater::SetDirection(Engine::Vector3 direction) {
    _direction = direction;
    _rotationInDegre = glm::degrees(std::atan2(direction.y, direction.x));
}

void GmPositionUpdater::UpdatePosition() {
    if (TargetFloatingObject) Object().SetWorldPosition(TargetFloatingObject->WorldPosition() + _direction * Distance);
}

double GmMeasureHelper::ToScaleValue(double metres, GmLengthUnit unit) {
    switch (unit) {
        case GmLengthUnit::Metre: return metres;
        case GmLengthUnit::Kilometre: return metres / 1000;
        case GmLengthUnit::AU: return metres / 1.496e11;
        case GmLengthUnit::LightYear: return metres / 9.461e15;
        case GmLengthUnit::Parsec: return metres / 3.085674e16;
        case GmLengthUnit::Gigaparsec:
            return metres / 3.0860903e22;  // the sky of this game is smaller than the real one
    }
    return 0;
}

}  // namespace Orvane2
