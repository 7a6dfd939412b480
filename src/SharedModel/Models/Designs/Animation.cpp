#include "SharedModel/Models/Designs/Animation.h"

namespace SharedModel {

DESCRIBE(Animation, DesignRecord)
    MEMBERS(Key, AnimationSprites, Duration, AnimationEffectType)
END

}  // namespace SharedModel
