#include "SharedModel/Models/Designs/CollectionDesign.h"

#include "SharedModel/Models/Designs/RoomDesign.h"

namespace SharedModel {

DESCRIBE(CollectionDesign, DesignRecord)
    MEMBERS(CollectionName, MinCombo, MaxCombo, EnhancementType, HaloAnimationId, Flags, CollectionType,
            CollectionDescription, ColorString, BaseEnhancementValue, StepEnhancementValue, ThemeAssetId, IconAssetId,
            EffectAssetId, EffectName)
END

}  // namespace SharedModel
