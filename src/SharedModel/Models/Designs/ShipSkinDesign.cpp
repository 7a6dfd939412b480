#include "SharedModel/Models/Designs/ShipSkinDesign.h"

#include <unordered_map>

#include "SharedModel/DesignManagers/AssetManager.h"

namespace SharedModel {

DESCRIBE(ShipSkinDesign, DesignRecord)
    MEMBERS(InteriorAccentTextureAssetId, ExteriorBaseTextureAssetId, ExteriorPanelTextureAssetId,
            ExteriorDetailTextureAssetId, ExteriorAccentTextureAssetId, InteriorBaseTextureAssetId, Name, Price,
            SkinRarityType, RequirementString, Tags, IconAssetId, WeaponBaseTextureAssetId,
            InteriorWhiteTileableTexture, InteriorAccentBlendPercent)
END

AssetIdSet ShipSkinDesign::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    for (std::optional<int> assetId :
         {InteriorAccentTextureAssetId, ExteriorBaseTextureAssetId, ExteriorPanelTextureAssetId,
          ExteriorDetailTextureAssetId, ExteriorAccentTextureAssetId, WeaponBaseTextureAssetId, IconAssetId})
        if (assetId != 0) assets.Add(assetId);
    AssetManager::ValidatePreloadAssetsForDesign(*this, assets);
    return assets;
}

// ---- Named, but read by nobody ----

GenericUiDrivenDataModel& ShipSkinDesign::UIDrivenDataModel() const {
    static std::unordered_map<int, GenericUiDrivenDataModel> models;
    return models[Id];
}

}  // namespace SharedModel
