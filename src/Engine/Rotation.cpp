/*
 * Turns angles into rotations and back, and moves vectors and rotations towards a target step by
 * step. The two conversions rely on one order of turns and must change together. The rotation form
 * of the smoothing runs the vector form on the four numbers of a quaternion.
 */
#include "Engine/Rotation.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/quaternion_trigonometric.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

namespace Engine {

Quaternion FromAngles(Vector3 degrees) {
    const Vector3 turn = glm::radians(degrees);
    return glm::angleAxis(turn.y, Vector3(0, 1, 0)) * glm::angleAxis(turn.x, Vector3(1, 0, 0)) *
           glm::angleAxis(turn.z, Vector3(0, 0, 1));
}

Vector3 AnglesOf(Quaternion rotation) {
    const glm::mat3 axes = glm::mat3_cast(rotation);
    // With this order of turns the turned Z axis has y = -sin(pitch). The clamp keeps a value that
    // rounding took past 1 from giving NaN.
    const float pitch = std::asin(std::clamp(-axes[2].y, -1.0f, 1.0f));
    Vector3 angles(pitch, std::atan2(axes[2].x, axes[2].z), std::atan2(axes[0].y, axes[1].y));
    // Straight up or down, yaw and roll are the same turn.
    if (std::abs(axes[2].y) > 0.99999f) angles.y = std::atan2(-axes[0].z, axes[0].x), angles.z = 0;
    for (int axis = 0; axis < 3; ++axis) {
        angles[axis] = glm::degrees(angles[axis]);
        // A pitch of -10 comes back as 350.
        if (angles[axis] < 0) angles[axis] += 360;
    }
    return angles;
}

// A spring that is damped just enough not to swing.
Vector4 SmoothDamp(Vector4 from, Vector4 to, Vector4& velocity, float time, float seconds) {
    if (seconds <= 0) return from;
    const float stiffness = 2 / std::max(time, 1e-4f), x = stiffness * seconds;
    // At x = 1 this is 1 / 2.715 = 0.368, as is exp(-1).
    const float rest = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);  // close to exp(-x)
    const Vector4 way = from - to;
    const Vector4 pull = (velocity + stiffness * way) * seconds;
    velocity = (velocity - stiffness * pull) * rest;
    return to + (way + pull) * rest;
}

Quaternion SmoothDamp(Quaternion from, Quaternion to, Vector4& velocity, float time, float seconds) {
    if (glm::dot(from, to) < 0) to = -to;  // the short way
    const Vector4 now =
        SmoothDamp(Vector4(from.x, from.y, from.z, from.w), Vector4(to.x, to.y, to.z, to.w), velocity, time, seconds);
    // Blending the four numbers leaves unit length, and the constructor takes w first.
    return glm::normalize(Quaternion(now.w, now.x, now.y, now.z));
}

}  // namespace Engine
