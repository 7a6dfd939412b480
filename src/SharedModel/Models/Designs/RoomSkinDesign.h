#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// The textures of a room in a skin. The design response carries them; no table holds them.
struct RoomSkinDesign : DesignRecord {
    int RoomDesignId = 0;
    int InteriorTextureAssetId = 0;
    int ExteriorTextureAssetId = 0;
    std::optional<int> InteriorDestroyedTextureAssetId;
    std::optional<int> ExteriorDestroyedTextureAssetId;
    int SkinDesignId = 0;
    RECORD
};

}  // namespace SharedModel
