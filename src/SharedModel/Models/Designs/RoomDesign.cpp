#include "SharedModel/Models/Designs/RoomDesign.h"

#include <algorithm>

#include "Core/Bits.h"
#include "Core/Format.h"
#include "Core/Strings.h"
#include "SharedModel/DesignIndex.h"
#include "SharedModel/DesignManagers/AssetManager.h"
#include "SharedModel/DesignManagers/ItemManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/ModelHash.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAsset.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/OVRequirementSet.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Tags.h"

namespace SharedModel {

DESCRIBE(RoomDesign, DesignRecord)
    MEMBERS(RoomName, RoomShortName, RoomType, Level, UpgradeFromRoomDesignId, ConstructionTime, Capacity, ReloadTime,
            MissileDesignId, MaxSystemPower, MaxPowerGenerated, ManufactureCapacity, ManufactureRate, ManufactureType,
            CategoryType, MinShipLevel, ItemRank, Rotate, Rows, Columns, RoomDescription, FlipOnEnemyShip,
            RootRoomDesignId, RefillUnitCost, DefaultDefenceBonus, PriceString, SortIndex)
    BITS(Flags, RoomFlags)
    MEMBER(TargetType)
    BITS(SupportedGridTypes, GridType)
    MEMBERS(EnhancementType, CooldownTime, RequirementString, Range, RefillCostString)
    MEMBER(DesignNotes, NoJson)
    MEMBERS(ExteriorAssetId, InteriorAssetId, Metadata, MaxCount, LogoAssetId, Tags)
    // Unlisted: TargetTags
END

void RoomDesign::OnInstall() {
    TargetTags = 0;
    for (size_t i = 0; CanBeTargeted() && i < std::size(ActionTypeKeys::ByTag); ++i)
        if (const std::string_view tag = ActionTypeKeys::ByTag[i].second; tag.empty() || HasTag(tag))
            TargetTags |= 1 << i;
}

bool RoomDesign::HasTag(std::string_view tag) const {
    return !Tags.IsNullOrEmpty() && Tags::ContainsIgnoreCase(Tags, tag);
}

const std::vector<const RoomDesign*>& RoomDesign::GetNextLevelRoomDesigns(int roomDesignId) {
    static DesignIndex upgrades(&RoomDesign::UpgradeFromRoomDesignId);
    return upgrades.All(roomDesignId);
}

const RoomDesign* RoomDesign::NextUpgradeRoomDesign() const {
    return UpgradedRoomDesigns().empty() ? nullptr : UpgradedRoomDesigns().front();
}

const RoomDesign* RoomDesign::CurrentMaxLevelRoomDesign() const {
    const RoomDesign* top = this;
    while (true) {
        const auto& upgrades = top->UpgradedRoomDesigns();
        const auto next = std::ranges::find_if(upgrades, [&](const RoomDesign* upgrade) {
            return upgrade->RootRoomDesignId == top->RootRoomDesignId && upgrade->Level > top->Level;
        });
        if (next == upgrades.end()) return top;
        top = *next;
    }
}

bool RoomDesign::CanBecome(const RoomDesign& next) const {
    if (next.Id == Id) return false;
    return (next.UpgradeFromRoomDesignId == Id && !next.HasFlag(RoomFlags::DontAllowUpgrade)) ||
           (next.RootRoomDesignId == RootRoomDesignId && next.Level == Level &&
            next.HasFlag(RoomFlags::AllowDesignSwitch));
}

std::vector<const RoomDesign*> RoomDesign::NextDesignsOnOffer(int shipLevel) const {
    std::vector<const RoomDesign*> designs;
    std::ranges::copy_if(AllDesignsList(), std::back_inserter(designs), [&](const RoomDesign* next) {
        return CanBecome(*next) && next->MinShipLevel <= shipLevel &&
               (next->HasFlag(RoomFlags::DisplayWhenMissingRequirements) || next->RequirementsMet());
    });
    return designs;
}

const SharedModel::MissileDesign* RoomDesign::MissileDesign() const {
    return SharedModel::MissileDesign::FindById(MissileDesignId);
}

bool RoomDesign::CanManufactureAmmo() const {
    return ManufactureType == ItemType::Android || ManufactureType == ItemType::Ammunition ||
           ManufactureType == ItemType::Craft || IsCarryingSingleAmmo();
}

bool RoomDesign::CanEquipItems() const {
    using enum SharedModel::RoomType;
    return (RoomType == Weapon || RoomType == Android || RoomType == Carrier) && !IsCarryingSingleAmmo();
}

const ItemDesign* RoomDesign::CheckAndGetSingleAmmoItemDesign() const {
    return ItemManager::GetAmmoDesignByMissileDesignId(MissileDesignId);
}

int RoomDesign::GetSingleAmmoCapacity() const {
    const ItemDesign* ammo = CheckAndGetSingleAmmoItemDesign();
    return ammo && ammo->ItemSpace ? Capacity / ammo->ItemSpace : 0;
}

GetMaximumAmmoToBuildResult RoomDesign::GetMaximumAmmoToBuild(int capacityUsed) const {
    GetMaximumAmmoToBuildResult result;
    const std::vector<const ItemDesign*>& items = ItemDesign::ListByMissileDesignId(MissileDesignId);
    const ItemDesign* ammo = items.empty() ? nullptr : items.front();
    const int quantity = ammo && ammo->ItemSpace > 0 ? (Capacity - capacityUsed) / ammo->ItemSpace : 0;
    if (!ammo) result.ErrorMessage = "Item Design for ammo is not found.";
    else if (quantity < 1) result.ErrorMessage = "Insufficient Ammo Space";
    else result.AmmoItemDesignId = ammo->Id, result.Quantity = quantity;
    return result;
}

bool RoomDesign::IsResearchFinished(const List<Research>& researches, int researchDesignId) {
    return std::ranges::any_of(Each(researches), [&](const std::shared_ptr<Research>& research) {
        return research->ResearchDesignId == researchDesignId && research->ResearchState == ResearchState::Completed;
    });
}

std::vector<const ItemDesign*> RoomDesign::AvailableItemDesigns(const List<Research>& researches) const {
    if (MissileDesignId) return ItemDesign::ListByMissileDesignId(MissileDesignId);
    std::vector<const ItemDesign*> available, locked;
    for (const ItemDesign* item : ItemDesign::AllDesignsList()) {
        if (item->ItemType != ManufactureType || item->Rank != ItemRank) continue;
        const bool open =
            !item->RequiredResearchDesignId || IsResearchFinished(researches, *item->RequiredResearchDesignId);
        (open ? available : locked).push_back(item);
    }
    // A better item brings the lower levels of its chain with it.
    for (const ItemDesign* item : locked)
        if (std::ranges::any_of(available, [&](const ItemDesign* better) {
                return better->RootItemDesignId == item->RootItemDesignId && better->Level > item->Level;
            }))
            available.push_back(item);
    return available;
}

std::vector<const RoomComboDesign*> RoomDesign::RoomComboDesigns() const {
    std::vector<const RoomComboDesign*> combos;
    if (IsSingleGrid()) return combos;
    const Text tags = Tags.IsNull() ? Text(RoomTags::AllRoom) : Tags;
    std::vector<std::string_view> ownTags = Core::SplitKeepEmpty(tags, ',');
    ownTags.push_back(RoomTags::AllRoom);
    for (const RoomComboDesign* combo : RoomComboDesign::AllDesignsList()) {
        const auto isNamed = [&](std::string_view tag) { return Core::Contains(combo->RoomTag1, tag); };
        if (!combo->RoomTag1.IsNull() && std::ranges::any_of(ownTags, isNamed)) combos.push_back(combo);
    }
    return combos;
}

ParseObject RoomDesign::UpgradeCostParseObject() const { return ParseObject::Parse(PriceString); }
std::vector<OVRequirementSet> RoomDesign::RequirementSets() const {
    return OVRequirementSet::ParseRequirementSets(RequirementString);
}
bool RoomDesign::RequirementsMet() const {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    return ship && ship->IsMeetRequirement(RequirementString);
}

std::string RoomDesign::RoomNameOnly() const {
    std::vector<std::string_view> words = Core::SplitKeepEmpty(RoomName, ' ');
    std::erase(words, "");
    if (words.size() < 2) return RoomName.Value();
    words.pop_back();
    return Core::Join(words, " ");
}

std::string RoomDesign::RoomLevelDisplayText() const { return " " + Core::FormatText(Translate("Lv{0}"), Level); }
std::string RoomDesign::RoomFullNameWithLevel() const { return RoomNameOnly() + RoomLevelDisplayText(); }

// What the capacity and manufacture rows of a kind of room are called.
struct CapacityTitles {
    RoomType Type = RoomType::None;
    const char* Capacity = "Capacity";
    const char* ManCapacity = "Man. Capacity";
    const char* ManRate = "Man. Rate";
};

static const CapacityTitles& TitlesOf(RoomType type) {
    static constexpr CapacityTitles titles[] = {{RoomType::Bridge, "Escape"},
                                                {RoomType::Engine, "Evasion"},
                                                {RoomType::Lift, "Speed"},
                                                {RoomType::Shield, "Shield", "Restore"},
                                                {RoomType::Mineral, "Salvage"},
                                                {RoomType::Gas, "Salvage"},
                                                {RoomType::Command, "Max AI"},
                                                {RoomType::Wall, "Defense"},
                                                {RoomType::Council, "Garrison", "Max Donations"},
                                                {RoomType::Medical, "Healing"},
                                                {RoomType::Trap, "Crew Dmg"},
                                                {RoomType::Radar, "Detection"},
                                                {RoomType::Stealth, "Cloak"},
                                                {RoomType::Training, "Training Lvl"},
                                                {RoomType::Recycling, "DNA Capacity", "Max Blend", "Harvest"}};
    static constexpr CapacityTitles others;
    const auto found = std::ranges::find(titles, type, &CapacityTitles::Type);
    return found == std::end(titles) ? others : *found;
}

std::string RoomDesign::GetCapacityTitleText() const { return Translate(TitlesOf(RoomType).Capacity); }
std::string RoomDesign::GetManCapacityTitleText() const { return Translate(TitlesOf(RoomType).ManCapacity); }
std::string RoomDesign::GetManRateTitleText() const { return Translate(TitlesOf(RoomType).ManRate); }

const Asset* RoomDesign::AssetDesign() const {
    for (const RoomDesignAsset* art : RoomDesignAsset::GetRoomDesignAssetWithRoomDesignId(Id))
        if (art->RoomAssetType == RoomAssetType::Interior) return Asset::FindById(art->AssetId);
    return nullptr;
}

const Asset* RoomDesign::ImageAssetDesign() const {
    const Asset* interior = AssetDesign();
    if (!interior) return nullptr;
    return AssetManager::GetAssetByAssetDesignName(interior->AssetDesignName.Value() +
                                                   Services().Assets->CaptureSuffix("Room"));
}

AssetIdSet RoomDesign::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    for (const RoomDesignAsset* art : RoomDesignAsset::GetRoomDesignAssetWithRoomDesignId(Id)) {
        assets.Add(art->AssetId);
        assets.Add(ImageAssetDesign());
    }
    assets.Add(LogoAssetId);
    return assets;
}

int RoomDesign::GetModelHash() const { return Id ^ ModelHash(RoomName); }

// ---- Named, but read by nobody ----

bool RoomDesign::IsRoomDesignMaxLevel() const {
    return std::ranges::none_of(AllDesignsList(), [this](const RoomDesign* other) {
        return other->RootRoomDesignId == RootRoomDesignId && other->Level > Level;
    });
}

std::vector<OVResourceGroup> RoomDesign::RewardItems() const { return SharedManager::ParseRewardStrings(PriceString); }

}  // namespace SharedModel
