#include "SharedModel/Models/Designs/ShipSkinDesign.h"

namespace SharedModel {

DESCRIBE(ShipSkinDesign, DesignRecord)
    MEMBERS(InteriorAccentTextureAssetId, ExteriorBaseTextureAssetId, ExteriorPanelTextureAssetId,
            ExteriorDetailTextureAssetId, ExteriorAccentTextureAssetId, InteriorBaseTextureAssetId, Name, Price,
            SkinRarityType, RequirementString, Tags, IconAssetId, WeaponBaseTextureAssetId,
            InteriorWhiteTileableTexture, InteriorAccentBlendPercent)
END

}  // namespace SharedModel
