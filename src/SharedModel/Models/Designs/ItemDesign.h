#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct Asset;
struct CharacterTraitDesign;
struct CraftDesign;
struct MissileDesign;
struct ParseObject;
struct Research;
enum class ItemType : int;

ENUM(ItemSubType, None = 0, EquipmentHead = 1, EquipmentBody = 2, EquipmentLeg = 4, EquipmentWeapon = 8,
     EquipmentDrone = 16, EquipmentPet = 32, GasPack = 64, MineralPack = 65, Immunity = 66, Artifact = 67, Revive = 68,
     Scratchy = 69, Consumable = 70, InstantPrize = 71, Module = 72, Rename = 73, Sticker = 74, Skin = 75,
     InstantTraining = 76, ReduceFatigue = 77, ReducePrestige = 78, ResetTraining = 79, AIBook = 80,
     FillMineralStorage = 81, FillGasStorage = 82, BoostMineralPercentage = 83, BoostGasPercentage = 84,
     SpeedUpConstruction = 85, IncreaseXPReward = 86, IncreaseMineralReward = 87, IncreaseGasReward = 88,
     IncreaseLootReward = 89, Rearm = 90, Situation = 91, BlueprintShip = 92, BlueprintRoom = 93, SpeedUpResearch = 94,
     EquipmentAccessory = 95)
ENUM(Rarity, None = -1, Common = 0, Elite = 1, Unique = 2, Epic = 3, Hero = 4, Special = 5, Legendary = 6)
ENUM(StatsEnhancementType, None = 0, Health = 1, Damage = 2, Pilot = 3, Engineering = 4, Weapon = 5, Science = 6,
     Stamina = 7, Ability = 8, FireResistance = 9, BiologicalDamageResistance = 11, EMPResistance = 12,
     ColdResistance = 13)
ENUM(ModuleType, None = 0, Trap = 1, Armor = 2, Enhancement = 3, Sandbag = 4, WaterSprinkler = 5, Turret = 6, Bomb = 7)
ENUM(WeaponDamageRangeType, Single = 0, AOE = 1)
ENUM(WeaponTargetPreferenceType, Forward = 0, Midfield = 1, Rear = 2)
ENUM(WeaponAttackDistanceType, Melee = 0, Remote = 1)
ENUM(WeaponHandedness, None = 0, OneHandedRanged = 1, OneHandedMelee = 2, DoubleHanded = 3, Rifle = 4)
// The bits of ItemDesign::Flags.
ENUM(ItemDesignFlagType, None = 0, AllowTrading = 1, DropshipReward = 2, ChallengeReward = 4, PvpReward = 8,
     InstantReward = 16, MissionReward = 32, Consumable = 64, AlignToTop = 128, AllowDonation = 256, Giftable = 512,
     UseOnCrew = 1024, RecyclingBuild = 2048, UsedItem = 4096, AllowManufacture = 8192, TaskPrize = 16384,
     UniqueContentReward = 32768, UseOnRoom = 65536)

// A thing that a player can own or spend: equipment, ammunition, modules, packs, blueprints, and the currencies.
struct ItemDesign : DesignBaseModel<ItemDesign> {
    Text ItemDesignName = "";
    Text ItemDesignKey = "";
    Text ItemDesignDescription = "";
    int ItemSpace = 0;  // what one unit takes of a room's capacity
    SharedModel::ItemType ItemType{};
    int GasCost = 0;
    int MineralCost = 0;
    int Rank = 0;
    std::optional<int> RaceId;
    int MinRoomLevel = 0;
    std::optional<int> MissileDesignId;
    int BuildTime = 0;  // seconds for one unit
    std::optional<int> RequiredResearchDesignId;
    std::optional<int> ParentItemDesignId;  // the level below
    int RootItemDesignId = 0;
    std::optional<int> CraftDesignId;
    SharedModel::ItemSubType ItemSubType = SharedModel::ItemSubType::None;
    StatsEnhancementType EnhancementType = StatsEnhancementType::None;
    double EnhancementValue = 0;
    int MarketPrice = 0;
    int DropChance = 0;
    SharedModel::Rarity Rarity = SharedModel::Rarity::Common;
    std::optional<int> ActiveAnimationId;
    std::optional<int> AnimationId;
    SharedModel::ModuleType ModuleType = SharedModel::ModuleType::None;
    int ModuleArgument = 0;  // a turret's damage; the seconds until a bomb goes off
    int Flags = 0;           // bits of ItemDesignFlagType
    std::optional<int> CharacterDesignId;
    int BuildPrice = 0;
    int FairPrice = 0;  // in korrin
    int MinShipLevel = 0;
    std::optional<int> TrainingDesignId;
    int64_t Circulation = 0;
    int TransactionVolume = 0;
    Text ManufactureCost = "";  // of one unit, also to rearm or repair it
    Text Content = "";
    std::optional<int> RoomDesignId;
    int OurPrice = 0;
    Text Metadata = "";
    int Priority = 0;
    Text RequirementString = "";
    Text DesignNotes = "";
    int MaxCount = 0;
    std::optional<int> SituationDesignId;
    std::optional<int> ImageAssetId;
    Text EquipmentTags;
    std::optional<int> CharacterTraitDesignId;
    int ItemCategoryDesignId = 35;
    int EnhancementPoint = 0;  // also the hit points of a bomb
    double PhysicalDamageMultiplier = 0;
    double FireDamageMultiplier = 0;
    double FreezeDamageMultiplier = 0;
    double BioDamageMultiplier = 0;
    double EmpDamageMultiplier = 0;
    int Volley = 0;       // shots of one attack
    int VolleyDelay = 0;  // frames between them
    int Reload = 0;       // frames between attacks
    SharedModel::WeaponDamageRangeType WeaponDamageRangeType = SharedModel::WeaponDamageRangeType::Single;
    SharedModel::WeaponTargetPreferenceType WeaponTargetPreferenceType =
        SharedModel::WeaponTargetPreferenceType::Forward;
    SharedModel::WeaponAttackDistanceType WeaponAttackDistanceType = SharedModel::WeaponAttackDistanceType::Melee;
    Text CostString;
    std::optional<int> FactionDesignId;
    int Level = 0;
    std::optional<int> ModelAssetId;
    Text Tags;

    const SharedModel::MissileDesign* MissileDesign() const;
    const SharedModel::CraftDesign* CraftDesign() const;
    // What the craft of this item fires.
    const SharedModel::MissileDesign* CraftMissileDesign() const;
    const SharedModel::CharacterTraitDesign* CharacterTraitDesign() const;
    // The first item that carries the craft.
    static const ItemDesign* GetByCraftDesignId(int craftDesignId);
    // The items that carry the missile, in the order of the table.
    static const std::vector<const ItemDesign*>& ListByMissileDesignId(std::optional<int> missileDesignId);

    // The chain of upgrades by its parent links. The first design of a chain is its own root and stands at level 1.
    const ItemDesign* ParentDesign() const;
    const ItemDesign* RootParentDesign() const;
    int LevelByParentLoop() const;

    // What a module becomes when it is destroyed: the first design that names this one as its parent.
    const ItemDesign* DestroyedItemDesign() const;
    bool IsDestroyed() const;

    ParseObject ManufactureCostObject() const;
    ParseObject GetCostStringObject() const;
    ParseObject FairPriceParseObject() const;
    // The player's own record of the research that the item needs.
    std::shared_ptr<Research> RequiredResearch() const;

    bool GetEquippable() const;
    WeaponHandedness GetWeaponHandedness() const;
    // "Fire DMG"; empty for an item without damage.
    std::string GetItemDamageTypeDisplay() const;
    // "Equipment Weapon".
    std::string ItemSubClassTextDisplay() const;

    const Asset* ProfileImageAssetDesign() const;
    const Asset* DefaultAssetForItemType() const;
    const Asset* EngineModelAssetDesign() const;
    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD
};

}  // namespace SharedModel
