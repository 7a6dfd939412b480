#pragma once
#include "Orvane2/Assets/ConfigAsset.h"
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/ItemTypes.h"

namespace Orvane2 {

using SharedModel::Asset;

// An asset by its id. It is looked up at each use, since the designs come from the server.
struct AssetLink {
    int Id = 0;
    operator const Asset*() const { return Asset::FindById(Id); }
    bool operator==(const AssetLink&) const = default;
};

ENUM(RoomWarningType, RecommendBuildAmmo = 0, BuildingAmmoInProgress = 1, Researching = 2, RushingAmmo = 3,
     ResearchAvailable = 4, AutomateRegenerateAmmoInProgress = 5)
ENUM(GmLodLevel, Low = 0, Normal = 1, Med = 2, High = 3)

// The art that the game shows by its role. What has no picture is null, which images show as nothing.
struct AssetConfig {
    // ---- What is owned and earned ----
    AssetLink MineralSpriteAsset, GasSpriteAsset, KorrinSpriteAsset, DoveSpriteAsset, TrophySpriteAsset, Mineral3dAsset,
        Gas3dAsset, TrainingSpriteAsset;
    // ---- Crew ----
    AssetLink DamageSpriteAsset, AccuracySpriteAsset, DodgeSpriteAsset, StaminaSpriteAsset, HpSpriteAsset,
        LuckSpriteAsset, ResearchSpriteAsset, WeaponSpriteAsset, EngineeringSpriteAsset, PilotSpriteAsset,
        ScienceSpriteAsset, FireResistanceSpriteAsset, BioResistanceSpriteAsset, EMPResistanceSpriteAsset,
        ColdResistanceSpriteAsset, AbilitySpriteAsset, BaseStatBonusIconAsset, LevelUpStatBonusIconAsset,
        EquipmentStatBonusIconAsset, EquipmentHeadIcon, EquipmentBodyIcon, EquipmentLegIcon, EquipmentWeaponIcon,
        EquipmentDroneIcon, EquipmentPetIcon, EquipmentAccessoryIcon;
    // ---- What stands in where there is nothing else ----
    AssetLink PlaceholderItemIconAsset, PlaceholderEquipmentIconAsset, DefaultItemProfileImageAsset,
        DefaultProfileIconAssetId, DefaultRoomIconAsset, DefaultDroidProfileIconAsset, DefaultCraftAssetId,
        CraftDefaultAsset, DefaultMissileIconAsset, DefaultMissileModelAssetId, DefaultMissileImpactAssetId;
    // ---- Ships and rooms ----
    AssetLink DroneIconAsset, TemplateShieldEntity, ComboDefenseAsset, ComboDmgAsset, ComboEfficencyAsset,
        WarningBuildAmmoIcon, WarningResearchIcon, WarningHintIcon, RushIcon, ResearchAvailableIcon;
    // ---- Battles ----
    AssetLink WeaponSingleIcon, WeaponAOEIcon, WeaponForwardIcon, WeaponMidfieldIcon, WeaponRearIcon, WeaponMeleeIcon,
        WeaponRemoteIcon, GroundBattleEnvironmentAsset;
    // ---- Others ----
    AssetLink PirateIconAsset, ZelvariIconAsset, FederationIconAsset, GrayIconAsset, GlobalChatIcon, PublicChatIcon,
        AllianceFlagAtlasAsset;
    // ---- Scenes and the galaxy ----
    AssetLink LobbySceneAsset, CharacterDrawSceneAsset, GmDefaultPlanetModel;

    const Asset* GetItemStatSprite(SharedModel::StatsEnhancementType type) const;
    const Asset* GetStatusSprite(SharedModel::CharacterStatType type) const;
    const Asset* GetPointSpriteAsset(int characterStatDesignId) const;
    const Asset* GetEquipmentIconSprite(SharedModel::ItemSubType type) const;
    const Asset* GetItemWeaponAttachDistanceTypeIcon(SharedModel::WeaponAttackDistanceType type) const;
    const Asset* GetItemWeaponTargetPreferenceTypeIcon(SharedModel::WeaponTargetPreferenceType type) const;
    const Asset* GetItemWeaponDamageRangeTypeIcon(SharedModel::WeaponDamageRangeType type) const;
    const Asset* GetRoomWarningSpriteIcon(RoomWarningType type) const;
    const Asset* GetAssetDesignByRoomCoboDesign(const SharedModel::RoomComboDesign& combo) const;

    // What the interface always needs.
    SharedModel::AssetIdSet GetPreloadAssetIdSet() const;
    // By the name of a member; none for any other.
    const AssetLink* Find(std::string_view role) const;
    RECORD

    // ---- Named, but read by nobody ----
    AssetLink MineralStrokeSpriteAsset, GasStrokeSpriteAsset, KorrinStrokeSpriteAsset, MineralGlowSpriteAsset,
        GasGlowSpriteAsset, XPSpriteAsset, RarityGemSpriteAsset, EmptyRarityStarSpriteAsset,
        FilledRarityStarSpriteAsset, ResearchResourceIconAsset, ResearchResourceStrokeIconAsset,
        TrainingSpriteStrokeAsset, TrainingStatBonusIconAsset, CharacterProjectileAsset, Scaffold_A_Asset,
        Scaffold_B_Asset, LiftRoomAsset, ConstructionRobotAsset, BlockerAsset, ShipUpgradeEffectAsset, AmmoRefillIcon,
        AiHpIconAsset, AiPowerIconAsset, AiShieldIconAsset, WinStreakDiamondEmptyAsset, WinStreakDiamondFilledAsset,
        FleetDefaultIcon, FTLIcon, FTLIconStroke, TickConfirmIconAsset, CrossErrorIconAsset,
        InputGuidePressedSpriteAsset, InputGuideReleasedSpriteAsset, GalaxySkyboxAsset, GmPlanetPrefAsset,
        GmTrueSizePlanetPrefAsset, GmGeosphere2Asset, GmGeosphere5Asset, GmGeosphere50Asset, GmGeosphere100Asset;
    static const Asset* GetCollectionSpriteIcon(std::optional<int> collectionId);
    const Asset* GetGmGeosphereAsset(GmLodLevel level) const;
};

}  // namespace Orvane2

namespace Core {

template <>
struct ValueOps<Orvane2::AssetLink> {
    static constexpr ValueKind Kind = ValueKind::Int32;
    static void Read(Orvane2::AssetLink& value, JsonReader& reader) { value.Id = reader.ReadInt32(); }
    static void Write(const Orvane2::AssetLink& value, JsonWriter& writer) { writer.Write(value.Id); }
    static bool IsDefault(const Orvane2::AssetLink& value) { return value.Id == 0; }
};

}  // namespace Core
