#pragma once
#include <algorithm>

#include "SharedModel/Models/Character/Character.h"

namespace Orvane2 {

// The part of the way to their next level; all of it for whoever knows everything.
inline float ExperienceOf(const SharedModel::Character& character) {
    const int now = character.ScaledCurrentXp(), all = character.ScaledXpToNextLevel();
    return all > 0 ? std::clamp(static_cast<float>(now) / static_cast<float>(all), 0.0f, 1.0f) : 1;
}

}  // namespace Orvane2
