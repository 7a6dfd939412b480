#pragma once
#include "Engine/Math.h"

namespace Orvane2 {

// A way that swings out to the side and comes in over its last part, which is that long.
struct BezierMove {
    Engine::Vector3 From, Control, To;

    BezierMove(Engine::Vector3 from, Engine::Vector3 to, float distance, float radius);
    Engine::Vector3 At(float part) const;
};

}  // namespace Orvane2
