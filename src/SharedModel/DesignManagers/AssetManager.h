#pragma once
#include "SharedModel/AssetIdSet.h"

namespace SharedModel {

struct Asset;

struct AssetManager {
    // Models that are loaded by name.
    static constexpr std::string_view SupplyModel = "SupplyModel", BridgeItemModel = "BridgeItemModel";

    // What the signed-in player's ship and the interface need before the home ship is shown.
    static std::vector<const Asset*> GetPreloadAssets();
    static const Asset* GetAssetByAssetDesignName(std::string_view assetDesignName);

    // Whether a preload set holds exactly the assets that the design's members name. Checked, and logged, only where
    // the client shows debug information; true elsewhere.
    template <class T>
    static bool ValidatePreloadAssetsForDesign(const T& design, const AssetIdSet& preloadAssets) {
        return ValidatePreloadAssets(T::Type(), &design, preloadAssets);
    }

    // ---- Named, but read by nobody ----
    static constexpr std::string_view MineralModel = "collectable_mineral", GasModel = "collectable_gas";

private:
    static bool ValidatePreloadAssets(const Core::RecordType& type, const void* design,
                                      const AssetIdSet& preloadAssets);
};

}  // namespace SharedModel
