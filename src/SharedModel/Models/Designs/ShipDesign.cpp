#include "SharedModel/Models/Designs/ShipDesign.h"

namespace SharedModel {

DESCRIBE(ShipDesign, DesignRecord)
    MEMBERS(ShipDesignName, ShipDescription, ShipLevel, RequiredShipDesignId, Rows, Columns, Mask, Hp, MineralCost,
            RepairTime, UpgradeTime, RaceId, UpgradeOffsetRows, UpgradeOffsetColumns, KorrinCost, EngineX, EngineY,
            ThrustLineAnimationId, MineralCapacity, GasCapacity, ThrustScale, FlagX, FlagY, RequiredResearchDesignId,
            AllowInteracial, EquipmentCapacity, ShipType, UpgradeCost, UnlockCost, UnlockFromShipDesignId,
            RequirementString, VisibilityFlags)
    MEMBER(DesignNotes, NoJson)
    MEMBERS(AssetId, RoomFrameAssetId, DefaultShipSkinDesignId, FactionDesignId)
END

DESCRIBE(ShipDesignAsset, DesignRecord)
    MEMBERS(AssetId, ShipDesignId, ShipAssetType)
END

DESCRIBE(ShipDesignLayout, DesignRecord)
    MEMBERS(ShipDesignId, RoomDesignId, X, Y)
END

}  // namespace SharedModel
