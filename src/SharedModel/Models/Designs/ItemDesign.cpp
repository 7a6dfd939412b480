#include "SharedModel/Models/Designs/ItemDesign.h"

namespace SharedModel {

DESCRIBE(ItemDesign, DesignRecord)
    MEMBERS(ItemDesignName, ItemDesignKey, ItemDesignDescription, ItemSpace, ItemType, GasCost, MineralCost, Rank,
            RaceId, MinRoomLevel, MissileDesignId, BuildTime, RequiredResearchDesignId, ParentItemDesignId,
            RootItemDesignId, CraftDesignId, ItemSubType, EnhancementType, EnhancementValue, MarketPrice, DropChance,
            Rarity, ActiveAnimationId, AnimationId, ModuleType, ModuleArgument, Flags, CharacterDesignId, BuildPrice,
            FairPrice, MinShipLevel, TrainingDesignId, Circulation, TransactionVolume, ManufactureCost, Content,
            RoomDesignId, OurPrice, Metadata, Priority, RequirementString)
    MEMBER(DesignNotes, NoJson)
    MEMBERS(MaxCount, SituationDesignId, ImageAssetId, EquipmentTags, CharacterTraitDesignId, ItemCategoryDesignId,
            EnhancementPoint, PhysicalDamageMultiplier, FireDamageMultiplier, FreezeDamageMultiplier,
            BioDamageMultiplier, EmpDamageMultiplier, Volley, VolleyDelay, Reload, WeaponDamageRangeType,
            WeaponTargetPreferenceType, WeaponAttackDistanceType, CostString, FactionDesignId, Level, ModelAssetId,
            Tags)
END

}  // namespace SharedModel
