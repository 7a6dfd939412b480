#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

// What a generic list cell keeps of the thing that it shows.
struct GenericUiDrivenDataModel {
    bool Interactable = false;
};

// A paint job for hulls.
struct ShipSkinDesign : DesignBaseModel<ShipSkinDesign> {
    std::optional<int> InteriorAccentTextureAssetId;
    std::optional<int> ExteriorBaseTextureAssetId;
    std::optional<int> ExteriorPanelTextureAssetId;
    std::optional<int> ExteriorDetailTextureAssetId;
    std::optional<int> ExteriorAccentTextureAssetId;
    std::optional<int> InteriorBaseTextureAssetId;
    Text Name = "";
    int Price = 0;  // in korrin
    Rarity SkinRarityType = Rarity::Common;
    Text RequirementString = "";
    Text Tags;
    std::optional<int> IconAssetId;
    std::optional<int> WeaponBaseTextureAssetId;  // of room exteriors too
    bool InteriorWhiteTileableTexture = false;
    double InteriorAccentBlendPercent = 0;

    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD

    // ---- Named, but read by nobody ----
    // Kept for each skin, not in the design.
    GenericUiDrivenDataModel& UIDrivenDataModel() const;
};

}  // namespace SharedModel
