#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

struct Asset;
struct CharacterTraitDesign;
struct CraftDesign;
struct MissileDesign;
struct ParseObject;
struct Research;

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

    // ---- Named, but read by nobody ----
    ParseObject FairPriceParseObject() const;
};

}  // namespace SharedModel
