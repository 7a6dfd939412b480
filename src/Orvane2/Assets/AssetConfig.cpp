#include "Orvane2/Assets/AssetConfig.h"

#include "SharedModel/Models/Designs/CollectionDesign.h"

namespace Orvane2 {

using namespace SharedModel;

DESCRIBE(AssetConfig)
    MEMBERS(MineralSpriteAsset, GasSpriteAsset, KorrinSpriteAsset, DoveSpriteAsset, TrophySpriteAsset, Mineral3dAsset,
            Gas3dAsset, TrainingSpriteAsset)
    MEMBERS(DamageSpriteAsset, AccuracySpriteAsset, DodgeSpriteAsset, StaminaSpriteAsset, HpSpriteAsset,
            LuckSpriteAsset, ResearchSpriteAsset, WeaponSpriteAsset, EngineeringSpriteAsset, PilotSpriteAsset,
            ScienceSpriteAsset, FireResistanceSpriteAsset, BioResistanceSpriteAsset, EMPResistanceSpriteAsset,
            ColdResistanceSpriteAsset, AbilitySpriteAsset, BaseStatBonusIconAsset, LevelUpStatBonusIconAsset,
            EquipmentStatBonusIconAsset, EquipmentHeadIcon, EquipmentBodyIcon, EquipmentLegIcon, EquipmentWeaponIcon,
            EquipmentDroneIcon, EquipmentPetIcon, EquipmentAccessoryIcon)
    MEMBERS(PlaceholderItemIconAsset, PlaceholderEquipmentIconAsset, DefaultItemProfileImageAsset,
            DefaultProfileIconAssetId, DefaultRoomIconAsset, DefaultDroidProfileIconAsset, DefaultCraftAssetId,
            CraftDefaultAsset, DefaultMissileIconAsset, DefaultMissileModelAssetId, DefaultMissileImpactAssetId)
    MEMBERS(DroneIconAsset, TemplateShieldEntity, ComboDefenseAsset, ComboDmgAsset, ComboEfficencyAsset,
            WarningBuildAmmoIcon, WarningResearchIcon, WarningHintIcon, RushIcon, ResearchAvailableIcon)
    MEMBERS(WeaponSingleIcon, WeaponAOEIcon, WeaponForwardIcon, WeaponMidfieldIcon, WeaponRearIcon, WeaponMeleeIcon,
            WeaponRemoteIcon, GroundBattleEnvironmentAsset)
    MEMBERS(PirateIconAsset, ZelvariIconAsset, FederationIconAsset, GrayIconAsset, GlobalChatIcon, PublicChatIcon,
            AllianceFlagAtlasAsset)
    MEMBERS(LobbySceneAsset, CharacterDrawSceneAsset, GmDefaultPlanetModel)
    // ---- Named, but read by nobody ----
    MEMBERS(MineralStrokeSpriteAsset, GasStrokeSpriteAsset, KorrinStrokeSpriteAsset, MineralGlowSpriteAsset,
            GasGlowSpriteAsset, XPSpriteAsset, RarityGemSpriteAsset, EmptyRarityStarSpriteAsset,
            FilledRarityStarSpriteAsset, ResearchResourceIconAsset, ResearchResourceStrokeIconAsset,
            TrainingSpriteStrokeAsset, TrainingStatBonusIconAsset, CharacterProjectileAsset, Scaffold_A_Asset,
            Scaffold_B_Asset, LiftRoomAsset, ConstructionRobotAsset, BlockerAsset, ShipUpgradeEffectAsset,
            AmmoRefillIcon, AiHpIconAsset, AiPowerIconAsset, AiShieldIconAsset, WinStreakDiamondEmptyAsset,
            WinStreakDiamondFilledAsset, FleetDefaultIcon, FTLIcon, FTLIconStroke, TickConfirmIconAsset,
            CrossErrorIconAsset, InputGuidePressedSpriteAsset, InputGuideReleasedSpriteAsset, GalaxySkyboxAsset,
            GmPlanetPrefAsset, GmTrueSizePlanetPrefAsset, GmGeosphere2Asset, GmGeosphere5Asset, GmGeosphere50Asset,
            GmGeosphere100Asset)
END

const AssetLink* AssetConfig::Find(std::string_view role) const {
    const Core::Member* const member = Type().FindName(role);
    return member ? static_cast<const AssetLink*>(member->In(this)) : nullptr;
}

const Asset* AssetConfig::GetItemStatSprite(StatsEnhancementType type) const {
    switch (type) {
        case StatsEnhancementType::Health: return HpSpriteAsset;
        case StatsEnhancementType::Damage: return DamageSpriteAsset;
        case StatsEnhancementType::Pilot: return PilotSpriteAsset;
        case StatsEnhancementType::Engineering: return EngineeringSpriteAsset;
        case StatsEnhancementType::Weapon: return WeaponSpriteAsset;
        case StatsEnhancementType::Science: return ScienceSpriteAsset;
        case StatsEnhancementType::Stamina: return StaminaSpriteAsset;
        case StatsEnhancementType::Ability: return AbilitySpriteAsset;
        case StatsEnhancementType::FireResistance: return FireResistanceSpriteAsset;
        case StatsEnhancementType::BiologicalDamageResistance: return BioResistanceSpriteAsset;
        case StatsEnhancementType::EMPResistance: return EMPResistanceSpriteAsset;
        case StatsEnhancementType::ColdResistance: return ColdResistanceSpriteAsset;
        default: return nullptr;
    }
}

const Asset* AssetConfig::GetStatusSprite(CharacterStatType type) const {
    switch (type) {
        case CharacterStatType::ACCURACY: return AccuracySpriteAsset;
        case CharacterStatType::DODGE: return DodgeSpriteAsset;
        case CharacterStatType::HEALTH: return HpSpriteAsset;
        case CharacterStatType::STAMINA: return StaminaSpriteAsset;
        case CharacterStatType::LUCK: return LuckSpriteAsset;
        case CharacterStatType::FIRE_RESISTANCE: return FireResistanceSpriteAsset;
        case CharacterStatType::BIOLOGICAL_DAMAGE_RESISTANCE: return BioResistanceSpriteAsset;
        case CharacterStatType::EMP_RESISTANCE: return EMPResistanceSpriteAsset;
        case CharacterStatType::COLD_RESISTANCE: return ColdResistanceSpriteAsset;
        case CharacterStatType::ENGINEERING: return EngineeringSpriteAsset;
        case CharacterStatType::WEAPON: return WeaponSpriteAsset;
        case CharacterStatType::PILOT: return PilotSpriteAsset;
        case CharacterStatType::SCIENCE: return ScienceSpriteAsset;
        case CharacterStatType::DAMAGE:
        case CharacterStatType::FireDamage:
        case CharacterStatType::FreezeDamage:
        case CharacterStatType::EmpDamage:
        case CharacterStatType::BioDamage:
        case CharacterStatType::PhysicalDamage: return DamageSpriteAsset;
        default: return AbilitySpriteAsset;
    }
}

const Asset* AssetConfig::GetPointSpriteAsset(int characterStatDesignId) const {
    constexpr int researchPoints = 20, trainingPoints = 21;
    if (characterStatDesignId == trainingPoints) return TrainingSpriteAsset;
    return characterStatDesignId == researchPoints ? static_cast<const Asset*>(ResearchSpriteAsset) : nullptr;
}

const Asset* AssetConfig::GetEquipmentIconSprite(ItemSubType type) const {
    const AssetLink* const icon = Find(Core::EnumName(type) + "Icon");
    return icon ? static_cast<const Asset*>(*icon) : nullptr;
}

const Asset* AssetConfig::GetItemWeaponAttachDistanceTypeIcon(WeaponAttackDistanceType type) const {
    switch (type) {
        case WeaponAttackDistanceType::Melee: return WeaponMeleeIcon;
        case WeaponAttackDistanceType::Remote: return WeaponRemoteIcon;
    }
    return nullptr;
}

const Asset* AssetConfig::GetItemWeaponTargetPreferenceTypeIcon(WeaponTargetPreferenceType type) const {
    switch (type) {
        case WeaponTargetPreferenceType::Forward: return WeaponForwardIcon;
        case WeaponTargetPreferenceType::Midfield: return WeaponMidfieldIcon;
        case WeaponTargetPreferenceType::Rear: return WeaponRearIcon;
    }
    return nullptr;
}

const Asset* AssetConfig::GetItemWeaponDamageRangeTypeIcon(WeaponDamageRangeType type) const {
    switch (type) {
        case WeaponDamageRangeType::Single: return WeaponSingleIcon;
        case WeaponDamageRangeType::AOE: return WeaponAOEIcon;
    }
    return nullptr;
}

const Asset* AssetConfig::GetRoomWarningSpriteIcon(RoomWarningType type) const {
    switch (type) {
        case RoomWarningType::RecommendBuildAmmo: return WarningHintIcon;
        case RoomWarningType::BuildingAmmoInProgress: return WarningBuildAmmoIcon;
        case RoomWarningType::Researching: return WarningResearchIcon;
        case RoomWarningType::RushingAmmo: return RushIcon;
        case RoomWarningType::ResearchAvailable: return ResearchAvailableIcon;
        default: return nullptr;
    }
}

const Asset* AssetConfig::GetAssetDesignByRoomCoboDesign(const RoomComboDesign& combo) const {
    switch (combo.BonusType) {
        case BonusType::NONE:
        case BonusType::DEFENSE: return ComboDefenseAsset;
        case BonusType::DAMAGE: return ComboDmgAsset;
        default: return ComboEfficencyAsset;
    }
}

AssetIdSet AssetConfig::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    for (const AssetLink& asset :
         {DefaultCraftAssetId, DefaultProfileIconAssetId, DefaultItemProfileImageAsset, DefaultMissileImpactAssetId})
        assets.Add(asset.Id);
    return assets;
}

// ---- Named, but read by nobody ----

const Asset* AssetConfig::GetCollectionSpriteIcon(std::optional<int> collectionId) {
    const CollectionDesign* const collection = CollectionDesign::FindById(collectionId);
    return collection ? Asset::FindById(collection->IconAssetId) : nullptr;
}

const Asset* AssetConfig::GetGmGeosphereAsset(GmLodLevel level) const {
    switch (level) {
        case GmLodLevel::Low: return GmGeosphere2Asset;
        case GmLodLevel::Normal: return GmGeosphere5Asset;
        case GmLodLevel::Med: return GmGeosphere50Asset;
        case GmLodLevel::High: return GmGeosphere100Asset;
    }
    return nullptr;
}

}  // namespace Orvane2
