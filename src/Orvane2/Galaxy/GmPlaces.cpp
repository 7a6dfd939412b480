#include "Orvane2/Galaxy/GmPlaces.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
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

Engine::Vector3 GmPositionUpdater::Place() const {
    return TargetFloatingObject ? TargetFloatingObject->WorldPosition() + _direction * Distance
                                : Object().WorldPosition();
}

void GmPositionUpdater::UpdatePosition() { Object().SetWorldPosition(Place()); }

Engine::Vector3 OnCircle(float radius, float degrees) {
    const float turn = glm::radians(degrees);
    return {radius * std::sin(turn), 0, radius * std::cos(turn)};
}

constexpr float Slack = 0.01f;  // of two ways of equal length a ship takes the one to larger angles

GmOrbitWay::GmOrbitWay(Engine::Vector3 star, Engine::Vector3 from, Engine::Vector3 to, float sailed)
    : Sailed(std::clamp(sailed, 0.0f, 1.0f)),
      _star(star),
      _distance(glm::length(from)),
      _degrees(glm::degrees(std::atan2(from.x, from.z))),
      _farther(glm::length(to) - _distance),
      _turn(std::remainder(glm::degrees(std::atan2(to.x, to.z)) - _degrees - Slack, 360.0f) + Slack) {}

Engine::Vector3 GmOrbitWay::At(float part) const {
    return _star + OnCircle(_distance + _farther * part, _degrees + _turn * part);
}

// ---- Named, but read by nobody ----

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
