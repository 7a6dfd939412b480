#include "Orvane2/Battle/ShotPath.h"

#include <algorithm>
#include <cmath>

namespace Orvane2 {

float ShotPath::Progress(const SharedModel::Point& position) const {
    const auto distance = [this](const SharedModel::Point& point) {
        return std::hypot(point.X - Origin.X, point.Y - Origin.Y);
    };
    const double whole = distance(TargetCenter) - distance(FireCenter);
    if (whole == 0) return 1;
    return static_cast<float>(std::clamp((distance(position) - distance(FireCenter)) / whole, 0.0, 1.0));
}

Engine::Quaternion Facing(Engine::Vector3 way) {
    return Engine::Quaternion(Engine::Vector3(0, 0, std::atan2(way.y, way.x)));
}

}  // namespace Orvane2
