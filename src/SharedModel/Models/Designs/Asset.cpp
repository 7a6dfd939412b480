#include "SharedModel/Models/Designs/Asset.h"

namespace SharedModel {

DESCRIBE(Asset, DesignRecord)
    MEMBERS(AssetDesignName, AssetType, AssetLabel, DownloadType, SpriteAtlasKey)
END

}  // namespace SharedModel
