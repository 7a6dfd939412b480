#include "SharedModel/Models/Designs/RoomDesignAsset.h"

namespace SharedModel {

DESCRIBE(RoomDesignAsset, DesignRecord)
    MEMBERS(AssetId, RoomDesignId, RaceId, RoomAssetType, FactionDesignId)
END

}  // namespace SharedModel
