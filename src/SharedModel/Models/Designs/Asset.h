#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(AssetType, None = 0, EngineMaterial = 1, EngineModel = 2, Sprite = 3, Sound = 4, Texture = 5, RiggedAtlas = 6)
ENUM(DownloadType, Download = 0, Stream = 1)

// A picture, model, material or sound. Everything else refers to art by the id of its Asset.
struct Asset : DesignBaseModel<Asset> {
    Text AssetDesignName = "";
    SharedModel::AssetType AssetType = SharedModel::AssetType::None;
    Text AssetLabel = "";
    SharedModel::DownloadType DownloadType = SharedModel::DownloadType::Download;
    Text SpriteAtlasKey;  // the name of the atlas that holds the sprite

    // Art that screens load by name.
    static constexpr std::string_view KorrinIcon = "korrinIcon", TourPointIcon = "tourPointIcon";

    RECORD

    // ---- Named, but read by nobody ----
    static constexpr std::string_view TickIcon = "tickIcon", CrossIcon = "crossIcon";
    bool SingleSprite() const { return SpriteAtlasKey.IsNullOrEmpty() && AssetType == SharedModel::AssetType::Sprite; }
    const Asset* SpriteAtlasAsset() const;
};

}  // namespace SharedModel
