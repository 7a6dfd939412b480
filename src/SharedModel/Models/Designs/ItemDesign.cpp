#include "SharedModel/Models/Designs/ItemDesign.h"

namespace SharedModel {

DESCRIBE(ItemDesign, DesignRecord)
    MEMBER(ItemDesignName) MEMBER(ItemDesignKey) MEMBER(ItemDesignDescription) MEMBER(ItemSpace) MEMBER(ItemType)
    MEMBER(GasCost) MEMBER(MineralCost) MEMBER(Rank) MEMBER(RaceId) MEMBER(MinRoomLevel) MEMBER(MissileDesignId)
    MEMBER(BuildTime) MEMBER(RequiredResearchDesignId) MEMBER(ParentItemDesignId) MEMBER(RootItemDesignId)
    MEMBER(CraftDesignId) MEMBER(ItemSubType) MEMBER(EnhancementType) MEMBER(EnhancementValue) MEMBER(MarketPrice)
    MEMBER(DropChance) MEMBER(Rarity) MEMBER(ActiveAnimationId) MEMBER(AnimationId) MEMBER(ModuleType)
    MEMBER(ModuleArgument) MEMBER(Flags) MEMBER(CharacterDesignId) MEMBER(BuildPrice) MEMBER(FairPrice)
    MEMBER(MinShipLevel) MEMBER(TrainingDesignId) MEMBER(Circulation) MEMBER(TransactionVolume) MEMBER(ManufactureCost)
    MEMBER(Content) MEMBER(RoomDesignId) MEMBER(OurPrice) MEMBER(Metadata) MEMBER(Priority) MEMBER(RequirementString)
    MEMBER(DesignNotes, NoJson) MEMBER(MaxCount) MEMBER(SituationDesignId) MEMBER(ImageAssetId) MEMBER(EquipmentTags)
    MEMBER(CharacterTraitDesignId) MEMBER(ItemCategoryDesignId) MEMBER(EnhancementPoint)
    MEMBER(PhysicalDamageMultiplier) MEMBER(FireDamageMultiplier) MEMBER(FreezeDamageMultiplier)
    MEMBER(BioDamageMultiplier) MEMBER(EmpDamageMultiplier) MEMBER(Volley) MEMBER(VolleyDelay) MEMBER(Reload)
    MEMBER(WeaponDamageRangeType) MEMBER(WeaponTargetPreferenceType) MEMBER(WeaponAttackDistanceType) MEMBER(CostString)
    MEMBER(FactionDesignId) MEMBER(Level) MEMBER(ModelAssetId) MEMBER(Tags)
END

}  // namespace SharedModel
