#include "SharedModel/Models/Designs/RoomDesignAsset.h"

#include "Core/Log.h"
#include "SharedModel/DesignIndex.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace SharedModel {

DESCRIBE(RoomDesignAsset, DesignRecord)
    MEMBERS(AssetId, RoomDesignId, RaceId, RoomAssetType, FactionDesignId)
END

const std::vector<const RoomDesignAsset*>& RoomDesignAsset::GetRoomDesignAssetWithRoomDesignId(int roomDesignId) {
    static DesignIndex byRoom(&RoomDesignAsset::RoomDesignId);
    return byRoom.All(roomDesignId);
}

std::string RoomDesignAsset::RoomModelAssetKey(bool constructing) const {
    const RoomDesign* room = RoomDesign::FindById(RoomDesignId);
    if (constructing) {
        const std::string size = room ? std::to_string(room->Columns) + "x" + std::to_string(room->Rows) : "x";
        return std::string(RoomConstructionKey) + size;
    }
    if (const Asset* interior = room ? room->AssetDesign() : nullptr) return interior->AssetDesignName.Value();
    Core::LogWarning("RoomController: CreateRoom with assetKey == null -roomDesign: " +
                     (room ? room->RoomName.Value() : ""));
    return "";
}

AssetIdSet RoomDesignAsset::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    assets.Add(AssetId);
    return assets;
}

}  // namespace SharedModel
