/*
 * Computes points on a quadratic Bezier curve whose control point lies beside its end.
 */
#include "Orvane2/Galaxy/BezierMove.h"

#include <glm/geometric.hpp>

namespace Orvane2 {

using Engine::Vector3;

BezierMove::BezierMove(Vector3 from, Vector3 to, float distance, float radius) : From(from), To(to) {
    const float length = glm::distance(from, to);
    const Vector3 ahead = length > 1e-5f ? (to - from) / length : Vector3(0);
    // From 0 to (0, 0, 10) with distance 4 and radius 3 this is (-3, 0, 8).
    Control = to - ahead * (distance / 2) + glm::cross(ahead, Vector3(0, 1, 0)) * radius;
}

Vector3 BezierMove::At(float part) const {
    const float left = 1 - part;
    return From * (left * left) + Control * (2 * part * left) + To * (part * part);
}

}  // namespace Orvane2
