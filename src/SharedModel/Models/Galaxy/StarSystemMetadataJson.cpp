#include "SharedModel/Models/Galaxy/StarSystemMetadataJson.h"

namespace SharedModel {

DESCRIBE(StarSystemMetadataJson)
    MEMBERS(EllipticalColor, EllipticalMainTexAssetId, EllipticalSeed, EllipticalBias, EllipticalStarStartColor,
            EllipticalStarEndColor, SpiralArmCount, SpiralTwist, ThicknessPower, SpiralColor, MajorLayerTexAssetId,
            CenterSubLayerAccent, TintColor, SubLayerTintColor, Opacity)
END

}  // namespace SharedModel
