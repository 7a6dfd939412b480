#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(AnimationEffectType, None = 0, Normal = 1, Multiply = 2, Laser = 3, Trail = 4)

// A row of sprites shown one after the other.
struct Animation : DesignBaseModel<Animation> {
    Text Key = "";
    Text AnimationSprites = "";
    int Duration = 0;
    SharedModel::AnimationEffectType AnimationEffectType = SharedModel::AnimationEffectType::None;
    RECORD
};

}  // namespace SharedModel
