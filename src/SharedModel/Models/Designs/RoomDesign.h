#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/Constant.h"
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/RoomTypes.h"

namespace SharedModel {

struct Asset;
struct GetMaximumAmmoToBuildResult;
struct ItemDesign;
struct MissileDesign;
struct OVRequirementSet;
struct OVResourceGroup;
struct ParseObject;
struct Research;
struct RoomComboDesign;

// One level of a kind of room. Levels are linked by UpgradeFromRoomDesignId; the level rises along each link.
struct RoomDesign : DesignBaseModel<RoomDesign> {
    Text RoomName = "";
    Text RoomShortName = "";
    SharedModel::RoomType RoomType = SharedModel::RoomType::None;
    int Level = 0;
    std::optional<int> UpgradeFromRoomDesignId;
    int ConstructionTime = 0;            // seconds
    int Capacity = 0;                    // its meaning depends on the type; GetCapacityTitleText() names it
    int ReloadTime = 0;                  // frames; of a Hyperspace room seconds
    std::optional<int> MissileDesignId;  // the single ammunition of the room
    int MaxSystemPower = 0;
    int MaxPowerGenerated = 0;
    int ManufactureCapacity = 0;
    double ManufactureRate = 0;  // for each second
    ItemType ManufactureType{};
    SharedModel::CategoryType CategoryType = SharedModel::CategoryType::Weapon;
    int MinShipLevel = 0;
    int ItemRank = 0;
    bool Rotate = false;
    int Rows = 0;
    int Columns = 0;
    Text RoomDescription = "";
    bool FlipOnEnemyShip = false;
    int RootRoomDesignId = 0;
    int RefillUnitCost = 0;
    int DefaultDefenceBonus = 0;  // percent
    Text PriceString = "";
    int SortIndex = 0;
    int Flags = 0;  // bits of RoomFlags
    SharedModel::TargetType TargetType = SharedModel::TargetType::None;
    int SupportedGridTypes = 0;  // shares a bit with every cell of the ship's mask that the room may stand on
    SharedModel::EnhancementType EnhancementType = SharedModel::EnhancementType::None;
    int CooldownTime = 0;  // seconds
    Text RequirementString = "";
    int Range = 0;
    Text RefillCostString = "";
    Text DesignNotes = "";
    std::optional<int> ExteriorAssetId;
    std::optional<int> InteriorAssetId;
    Text Metadata = "";
    int MaxCount = 0;
    std::optional<int> LogoAssetId;
    Text Tags;           // joined by ","
    int TargetTags = 0;  // shares a bit with every action that can aim at such a room

    void OnInstall();
    bool CanBeTargeted() const { return RoomType != RoomType::Lift && RoomType != RoomType::Wall; }
    // Letter case does not count; a blank after the comma belongs to its tag.
    bool HasTag(std::string_view tag) const;
    // True when any of the bits is set.
    bool HasFlag(RoomFlags flag) const { return (Flags & static_cast<int>(flag)) > 0; }

    // The chain of upgrades. Where a design has several, the chain follows the first of the table.
    static const std::vector<const RoomDesign*>& GetNextLevelRoomDesigns(int roomDesignId);
    const std::vector<const RoomDesign*>& UpgradedRoomDesigns() const { return GetNextLevelRoomDesigns(Id); }
    const RoomDesign* NextUpgradeRoomDesign() const;
    const RoomDesign* CurrentMaxLevelRoomDesign() const;
    // By an upgrade, or by a switch to another kind of the same level.
    bool CanBecome(const RoomDesign& next) const;
    // What it can become on a ship of that level. Some designs are shown before the player meets their requirements.
    std::vector<const RoomDesign*> NextDesignsOnOffer(int shipLevel) const;

    // Ammunition and the items that the room makes.
    const SharedModel::MissileDesign* MissileDesign() const;
    bool IsCarryingSingleAmmo() const { return MissileDesignId.has_value(); }
    bool CanManufactureAmmo() const;
    bool CanEquipItems() const;
    // The item that the room's missiles are built as; null for a room without its own missile.
    const ItemDesign* CheckAndGetSingleAmmoItemDesign() const;
    int GetSingleAmmoCapacity() const;
    GetMaximumAmmoToBuildResult GetMaximumAmmoToBuild(int capacityUsed) const;
    // What the room can be given: its single ammunition, or the items of its kind and rank that research has opened.
    std::vector<const ItemDesign*> AvailableItemDesigns(const List<Research>& researches) const;
    static bool IsResearchFinished(const List<Research>& researches, int researchDesignId);

    // The combos that the room can take part in; one of a single cell has none.
    std::vector<const RoomComboDesign*> RoomComboDesigns() const;
    bool HasComboDesign() const { return !RoomComboDesigns().empty(); }

    ParseObject UpgradeCostParseObject() const;
    std::vector<OVRequirementSet> RequirementSets() const;
    // By the signed-in player.
    bool RequirementsMet() const;

    bool IsSingleGrid() const { return Rows * Columns < 2; }
    int RoomWidth() const { return Columns * Constant::WIDTH_PIXELS; }
    int RoomHeight() const { return Rows * Constant::WIDTH_PIXELS; }
    double MaxHp() const { return (MaxSystemPower + MaxPowerGenerated) * 100.0; }

    // Without the last word, unless it is the only one.
    std::string RoomNameOnly() const;
    std::string RoomFullNameWithLevel() const;
    std::string RoomLevelDisplayText() const;
    std::string GetCapacityTitleText() const;
    std::string GetManCapacityTitleText() const;
    std::string GetManRateTitleText() const;

    const Asset* AssetDesign() const;       // the interior
    const Asset* ImageAssetDesign() const;  // its captured picture
    AssetIdSet GetPreloadAssetIdSet() const;
    // Tells designs that the player has seen from new ones, from one run of the program to the next.
    int GetModelHash() const;
    RECORD

    // ---- Named, but read by nobody ----
    // False when any design of the same root has a higher level, on the way up from here or not.
    bool IsRoomDesignMaxLevel() const;
    std::vector<OVResourceGroup> RewardItems() const;
};

}  // namespace SharedModel
