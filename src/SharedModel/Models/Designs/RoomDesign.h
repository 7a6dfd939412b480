#pragma once
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Designs/ItemDesign.h"

namespace SharedModel {

struct GetMaximumAmmoToBuildResult;
struct OVRequirementSet;
struct OVResourceGroup;
struct RoomComboDesign;

ENUM(RoomType, None = 0, Bridge = 2, Engine = 3, Lift = 4, Bedroom = 5, Shield = 6, Storage = 7, Reactor = 8,
     Teleport = 10, Mineral = 11, Gas = 12, Command = 13, Research = 14, Wall = 15, Council = 16, Carrier = 17,
     AntiCraft = 18, Medical = 19, Trap = 20, Radar = 21, Stealth = 22, Training = 23, Corridor = 25,
     StationMissile = 26, Android = 27, Printer = 28, Supply = 29, Recycling = 31, Hull = 32, Oxygen = 33, Weapon = 35,
     Hyperspace = 36)
ENUM(CategoryType, Weapon = 0, Defence = 1, Support = 2, Resources = 3, Any = 4)
ENUM(TargetType, None = 0, SingleRoom = 1, RandomRoom = 2, Craft = 3)
// The crew skill that a room enhances.
ENUM(EnhancementType, None = 0, Health = 1, Damage = 2, Pilot = 3, Repair = 4, Weapon = 5, Science = 6, Engine = 7,
     Stamina = 8, Ability = 9, FireResistance = 10, SharpShooterSkill = 11, InstantKillSkill = 12, ResurrectSkill = 13,
     FreezeAttackSkill = 14, EmpSkill = 15, BloodThirstSkill = 16, MedicalSkill = 17)
// The bits of RoomDesign::Flags.
ENUM(RoomFlags, None = 0, RequirePower = 1, RequireTarget = 2, RequireItem = 4, AllowDesignSwitch = 8,
     DisplayWhenMissingRequirements = 16, DontAllowUpgrade = 32)
// The rows of a room's weapon panel and of its info panel.
ENUM(RoomWeaponStat, HullDamage = 0, PhysicalDamage = 1, ShieldDamage = 2, APDamage = 3, HullPercentageDamage = 4,
     Volley = 5, VolleyDelay = 6, EmpDamage = 7, FireDamage = 8, FreezeDamage = 9, BreachChance = 10,
     ExplosionRadius = 11, Speed = 12)
ENUM(RoomInfoStat, Defence = 1, UnitPrice = 2, Capacity = 3, Range = 4, ManCapacity = 5, ManRate = 6, PowerOutput = 7,
     MaxPower = 8, ReloadTime = 9, CooldownTime = 10, EnhancementType = 11)

// The tags that rules ask for by name.
namespace RoomTags {
inline constexpr std::string_view Laser = "laser", Missile = "missile", Cannon = "cannon", SuperWeapon = "superweapon",
                                  Turret = "turret", Armor = "armor", Engine = "engine", Bedroom = "bedroom",
                                  Shield = "shield", Hangar = "hangar", AllRoom = "allroom";
}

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
    int CooldownTime = 0;  // frames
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
    // Letter case does not count; a blank after the comma belongs to its tag.
    bool CanBeTargeted() const { return RoomType != RoomType::Lift && RoomType != RoomType::Wall; }
    bool HasTag(std::string_view tag) const;
    // True when any of the bits is set.
    bool HasFlag(RoomFlags flag) const { return (Flags & static_cast<int>(flag)) > 0; }

    // The chain of upgrades. Where a design has several, the chain follows the first of the table.
    static const std::vector<const RoomDesign*>& GetNextLevelRoomDesigns(int roomDesignId);
    const std::vector<const RoomDesign*>& UpgradedRoomDesigns() const { return GetNextLevelRoomDesigns(Id); }
    const RoomDesign* NextUpgradeRoomDesign() const;
    const RoomDesign* CurrentMaxLevelRoomDesign() const;
    // False when any design of the same root has a higher level, on the way up from here or not.
    bool IsRoomDesignMaxLevel() const;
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
    std::vector<OVResourceGroup> RewardItems() const;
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
};

}  // namespace SharedModel
