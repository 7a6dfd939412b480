#include "SharedModel/Models/Designs/Background.h"

namespace SharedModel {

DESCRIBE(Background, DesignRecord)
    MEMBERS(FarObjectSpriteIds, MediumObjectSpriteIds, CloseObjectSpriteIds, BackgroundEffectType, BackgroundType)
    MEMBER(BackgroundName, NoJson)
    MEMBERS(EnvironmentType, EnvironmentIntArgument, EnvironmentFloatArgument, IsActive, HazardType, HazardArgument,
            MinHazardInterval, MaxHazardInterval, HazardChance, HazardCategory, OrbitAnchorAlignment, OrbitAnimationId)
    MEMBER(ApprovalFlags, NoJson)
END

}  // namespace SharedModel
