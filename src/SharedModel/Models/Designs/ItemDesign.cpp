#include "SharedModel/Models/Designs/ItemDesign.h"

#include <algorithm>

#include "Core/Bits.h"
#include "Core/Strings.h"
#include "SharedModel/Constant.h"
#include "SharedModel/DesignIndex.h"
#include "SharedModel/DesignManagers/AssetManager.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Helpers/StringExtension.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

DESCRIBE(ItemDesign, DesignRecord)
    MEMBERS(ItemDesignName, ItemDesignKey, ItemDesignDescription, ItemSpace, ItemType, GasCost, MineralCost, Rank,
            RaceId, MinRoomLevel, MissileDesignId, BuildTime, RequiredResearchDesignId, ParentItemDesignId,
            RootItemDesignId, CraftDesignId, ItemSubType, EnhancementType, EnhancementValue, MarketPrice, DropChance,
            Rarity, ActiveAnimationId, AnimationId, ModuleType, ModuleArgument)
    BITS(Flags, ItemDesignFlagType)
    MEMBERS(CharacterDesignId, BuildPrice, FairPrice, MinShipLevel, TrainingDesignId, Circulation, TransactionVolume,
            ManufactureCost, Content, RoomDesignId, OurPrice, Metadata, Priority, RequirementString)
    MEMBER(DesignNotes, NoJson)
    MEMBERS(MaxCount, SituationDesignId, ImageAssetId, EquipmentTags, CharacterTraitDesignId, ItemCategoryDesignId,
            EnhancementPoint, PhysicalDamageMultiplier, FireDamageMultiplier, FreezeDamageMultiplier,
            BioDamageMultiplier, EmpDamageMultiplier, Volley, VolleyDelay, Reload, WeaponDamageRangeType,
            WeaponTargetPreferenceType, WeaponAttackDistanceType, CostString, FactionDesignId, Level, ModelAssetId,
            Tags)
END

const SharedModel::MissileDesign* ItemDesign::MissileDesign() const {
    return SharedModel::MissileDesign::FindById(MissileDesignId);
}

const SharedModel::CraftDesign* ItemDesign::CraftDesign() const {
    return SharedModel::CraftDesign::FindById(CraftDesignId);
}

const SharedModel::MissileDesign* ItemDesign::CraftMissileDesign() const {
    const SharedModel::CraftDesign* craft = CraftDesign();
    return craft ? craft->MissileDesign() : nullptr;
}

const SharedModel::CharacterTraitDesign* ItemDesign::CharacterTraitDesign() const {
    return SharedModel::CharacterTraitDesign::FindById(CharacterTraitDesignId);
}

const ItemDesign* ItemDesign::GetByCraftDesignId(int craftDesignId) {
    static DesignIndex byCraft(&ItemDesign::CraftDesignId);
    return byCraft.First(craftDesignId);
}

const std::vector<const ItemDesign*>& ItemDesign::ListByMissileDesignId(std::optional<int> missileDesignId) {
    static DesignIndex byMissile(&ItemDesign::MissileDesignId);
    return byMissile.All(missileDesignId);
}

const ItemDesign* ItemDesign::ParentDesign() const { return FindById(ParentItemDesignId); }

// The design and its parents up to the root. Parents that run in a circle end where they would repeat.
static std::vector<const ItemDesign*> WithParents(const ItemDesign* design) {
    std::vector<const ItemDesign*> chain;
    for (; design && std::ranges::find(chain, design) == chain.end(); design = design->ParentDesign())
        chain.push_back(design);
    return chain;
}

const ItemDesign* ItemDesign::RootParentDesign() const { return WithParents(this).back(); }
int ItemDesign::LevelByParentLoop() const { return static_cast<int>(WithParents(this).size()); }

const ItemDesign* ItemDesign::DestroyedItemDesign() const {
    static DesignIndex byParent(&ItemDesign::ParentItemDesignId);
    return byParent.First(Id);
}

bool ItemDesign::IsDestroyed() const { return Flags & static_cast<int>(ItemDesignFlagType::UsedItem); }

ParseObject ItemDesign::ManufactureCostObject() const { return ParseObject::Parse(ManufactureCost); }
ParseObject ItemDesign::GetCostStringObject() const { return ParseObject::Parse(CostString); }

std::shared_ptr<Research> ItemDesign::RequiredResearch() const {
    return ResearchManager::GetResearch(RequiredResearchDesignId);
}

bool ItemDesign::GetEquippable() const {
    using enum SharedModel::ItemSubType;
    switch (ItemSubType) {
        case EquipmentHead:
        case EquipmentBody:
        case EquipmentLeg:
        case EquipmentWeapon:
        case EquipmentPet:
        case EquipmentAccessory: return true;
        default: return false;
    }
}

WeaponHandedness ItemDesign::GetWeaponHandedness() const {
    if (EquipmentTags.IsNull() || ItemSubType != SharedModel::ItemSubType::EquipmentWeapon)
        return WeaponHandedness::None;
    const auto tags = Core::SplitKeepEmpty(EquipmentTags, ',');
    if (std::ranges::count(tags, "rifle")) return WeaponHandedness::Rifle;
    if (std::ranges::count(tags, "pistol")) return WeaponHandedness::OneHandedRanged;
    const bool melee = WeaponAttackDistanceType == SharedModel::WeaponAttackDistanceType::Melee;
    return melee ? WeaponHandedness::OneHandedMelee : WeaponHandedness::None;
}

std::string ItemDesign::GetItemDamageTypeDisplay() const {
    const std::pair<double, const char*> damages[] = {{PhysicalDamageMultiplier, "Physical DMG"},
                                                      {FireDamageMultiplier, "Fire DMG"},
                                                      {FreezeDamageMultiplier, "Freeze DMG"},
                                                      {BioDamageMultiplier, "Bio DMG"},
                                                      {EmpDamageMultiplier, "EMP DMG"}};
    for (const auto& [multiplier, label] : damages)
        if (multiplier > 0) return Translate(label);
    return "";
}

std::string ItemDesign::ItemSubClassTextDisplay() const {
    return StringExtension::SeparateWordsByCapitals(Core::EnumName(ItemSubType));
}

const Asset* ItemDesign::ProfileImageAssetDesign() const {
    const Asset* image = Asset::FindById(ImageAssetId);
    if (image && ItemType == SharedModel::ItemType::Craft) image = &SharedModel::CraftDesign::OfPlayersRace(*image);
    return image ? image : DefaultAssetForItemType();
}

const Asset* ItemDesign::DefaultAssetForItemType() const {
    Assets& assets = *Services().Assets;
    switch (ItemType) {
        case SharedModel::ItemType::Equipment: return Asset::FindById(assets.AssetId("PlaceholderEquipmentIconAsset"));
        case SharedModel::ItemType::Android: return Asset::FindById(assets.AssetId("DefaultDroidProfileIconAsset"));
        case SharedModel::ItemType::Craft: {
            const Asset* craft = Asset::FindById(assets.AssetId("DefaultCraftAssetId"));
            if (!craft) return nullptr;
            return AssetManager::GetAssetByAssetDesignName(craft->AssetDesignName.Value() +
                                                           assets.CaptureSuffix("Craft"));
        }
        default: return Asset::FindById(Constant::DEFAULT_ITEM_PROFILE_IMAGE_ASSET_ID);
    }
}

const Asset* ItemDesign::EngineModelAssetDesign() const {
    const SharedModel::MissileDesign* missile = MissileDesign();
    const SharedModel::CraftDesign* craft = CraftDesign();
    switch (ItemType) {
        case SharedModel::ItemType::Ammunition: return missile ? missile->MissileModelAsset() : nullptr;
        case SharedModel::ItemType::Craft: return craft ? craft->CraftModelAssetBaseRace() : nullptr;
        case SharedModel::ItemType::Module: return Asset::FindById(ModelAssetId);
        default: return nullptr;
    }
}

AssetIdSet ItemDesign::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    assets.Add(EngineModelAssetDesign());
    assets.Add(ProfileImageAssetDesign());
    if (const SharedModel::MissileDesign* missile = MissileDesign()) assets.Add(missile->GetPreloadAssetIdSet());
    if (const SharedModel::CraftDesign* craft = CraftDesign()) assets.Add(craft->GetPreloadAssetIdSet());
    return assets;
}

// ---- Named, but read by nobody ----

ParseObject ItemDesign::FairPriceParseObject() const { return ParseObject().AddKorrin(FairPrice); }

}  // namespace SharedModel
