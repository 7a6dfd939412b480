#include "SharedModel/Models/Designs/Asset.h"

namespace SharedModel {

DESCRIBE(Asset, DesignRecord)
    MEMBERS(AssetDesignName, AssetType, AssetLabel, DownloadType, SpriteAtlasKey)
END

// ---- Named, but read by nobody ----

const Asset* Asset::SpriteAtlasAsset() const {
    if (SpriteAtlasKey.IsNull()) return nullptr;
    for (const Asset* asset : AllDesignsList())
        if (asset->AssetDesignName == SpriteAtlasKey) return asset;
    return nullptr;
}

}  // namespace SharedModel
