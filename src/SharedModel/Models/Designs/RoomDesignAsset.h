#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(RoomAssetType, Interior = 0, Exterior = 1, InteriorDestroyed = 2, ExteriorDestroyed = 3, InteriorActivate = 4,
     ExteriorActivate = 5, Loading = 6)

// A piece of art of a room design, for each use and each race or faction.
struct RoomDesignAsset : DesignBaseModel<RoomDesignAsset> {
    static constexpr std::string_view RoomConstructionKey = "prefab_construction";

    int AssetId = 0;
    int RoomDesignId = 0;
    std::optional<int> RaceId;
    SharedModel::RoomAssetType RoomAssetType = SharedModel::RoomAssetType::Interior;
    std::optional<int> FactionDesignId;

    // In the order of the table.
    static const std::vector<const RoomDesignAsset*>& GetRoomDesignAssetWithRoomDesignId(int roomDesignId);
    // The name of the room's model, or of its building site; empty where the room has none.
    std::string RoomModelAssetKey(bool constructing) const;
    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD
};

}  // namespace SharedModel
