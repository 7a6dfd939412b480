#include "SharedModel/Models/Designs/RoomSkinDesign.h"

namespace SharedModel {

DESCRIBE(RoomSkinDesign, DesignRecord)
    MEMBERS(RoomDesignId, InteriorTextureAssetId, ExteriorTextureAssetId, InteriorDestroyedTextureAssetId,
            ExteriorDestroyedTextureAssetId, SkinDesignId)
END

}  // namespace SharedModel
