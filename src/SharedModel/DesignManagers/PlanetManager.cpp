#include "SharedModel/DesignManagers/PlanetManager.h"

#include <algorithm>
#include <cmath>

#include "Core/Random.h"

namespace SharedModel {

// ---- Named, but read by nobody ----

float PlanetManager::GetRandomFloat(int seed, float min, float max) {
    return min + (max - min) * static_cast<float>(Core::Random(static_cast<uint64_t>(seed)).NextDouble());
}

PlanetManager::Colour PlanetManager::GetRandomColorFromSeed(int seed, Colour inputColor) {
    const float value = std::max({inputColor.Red, inputColor.Green, inputColor.Blue});
    const float least = std::min({inputColor.Red, inputColor.Green, inputColor.Blue});
    const float hue = GetRandomFloat(seed, 0, 1) * 6;
    // Each channel falls from the value to the least as the hue moves away from it.
    const auto channel = [&](float centre) {
        const float distance = std::fabs(std::remainder(hue - centre, 6.0f));
        return value - (value - least) * std::clamp(distance - 1, 0.0f, 1.0f);
    };
    return {channel(0), channel(2), channel(4), 1};
}

}  // namespace SharedModel
