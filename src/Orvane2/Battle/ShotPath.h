#pragma once
#include "Engine/Math.h"
#include "SharedModel/Models/Point.h"

namespace Orvane2 {

// The way of a shot or a craft: the battle counts its position between the centres of two rooms, the screen shows it
// between two points of the world.
struct ShotPath {
    Engine::Vector3 Start{0}, End{0};
    SharedModel::Point FireCenter, TargetCenter;
    SharedModel::Point Origin{};  // that of the battle, or another one

    // From 0 to 1, by the distances from the origin.
    float Progress(const SharedModel::Point& position) const;
    Engine::Vector3 At(float part) const { return Start + (End - Start) * part; }
};

// A turn that lets things drawn towards the right look along a way.
Engine::Quaternion Facing(Engine::Vector3 way);

}  // namespace Orvane2
