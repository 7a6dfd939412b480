#include "SharedModel/Models/Designs/RoomDesign.h"

namespace SharedModel {

DESCRIBE(RoomDesign, DesignRecord)
    MEMBERS(RoomName, RoomShortName, RoomType, Level, UpgradeFromRoomDesignId, ConstructionTime, Capacity, ReloadTime,
            MissileDesignId, MaxSystemPower, MaxPowerGenerated, ManufactureCapacity, ManufactureRate, ManufactureType,
            CategoryType, MinShipLevel, ItemRank, Rotate, Rows, Columns, RoomDescription, FlipOnEnemyShip,
            RootRoomDesignId, RefillUnitCost, DefaultDefenceBonus, PriceString, SortIndex, Flags, TargetType,
            SupportedGridTypes, EnhancementType, CooldownTime, RequirementString, Range, RefillCostString)
    MEMBER(DesignNotes, NoJson)
    MEMBERS(ExteriorAssetId, InteriorAssetId, Metadata, MaxCount, LogoAssetId, Tags)
END

}  // namespace SharedModel
