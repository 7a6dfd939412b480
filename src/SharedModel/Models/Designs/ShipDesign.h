#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct Asset;
struct GridCell;
struct OVRequirementSet;
struct ParseObject;
struct Race;
enum class ResourceType : int;

ENUM(ShipType, None = 0, Player = 1, Alliance = 2, Both = 3, Template = 4)
// How a list shows what the player cannot take yet.
ENUM(VisibilityFlags, None = 0, HideWhenNotSatisfied = 1, ShowWhenNotSatisfied = 2, AlwaysShow = 3, AlwaysHide = 4)
// The digits of a hull's mask.
ENUM(GridType, None = 0, Normal = 1, Resource = 2)

// A hull.
struct ShipDesign : DesignBaseModel<ShipDesign> {
    Text ShipDesignName = "";
    Text ShipDescription = "";
    int ShipLevel = 0;
    std::optional<int> RequiredShipDesignId;  // the hull that upgrades to this one
    int Rows = 0;
    int Columns = 0;
    Text Mask = "";  // a digit of GridType for each cell, row by row
    int Hp = 0;
    int MineralCost = 0;
    int RepairTime = 0;   // seconds for each hit point
    int UpgradeTime = 0;  // seconds
    std::optional<int> RaceId;
    int UpgradeOffsetRows = 0;
    int UpgradeOffsetColumns = 0;
    int KorrinCost = 0;
    int EngineX = 0;
    int EngineY = 0;
    std::optional<int> ThrustLineAnimationId;
    int MineralCapacity = 0;
    int GasCapacity = 0;
    double ThrustScale = 0;
    int FlagX = 0;
    int FlagY = 0;
    std::optional<int> RequiredResearchDesignId;
    bool AllowInteracial = false;  // open to ships of another race
    int EquipmentCapacity = 0;
    SharedModel::ShipType ShipType = SharedModel::ShipType::None;
    Text UpgradeCost = "";
    Text UnlockCost = "";
    std::optional<int> UnlockFromShipDesignId;
    Text RequirementString = "";
    SharedModel::VisibilityFlags VisibilityFlags = SharedModel::VisibilityFlags::None;
    Text DesignNotes = "";
    std::optional<int> AssetId;
    std::optional<int> RoomFrameAssetId;
    std::optional<int> DefaultShipSkinDesignId;
    std::optional<int> FactionDesignId;

    // The normal cells.
    std::vector<GridCell> LayoutCoordinates() const;
    int TotalType1Grids() const;
    int TotalType2Grids() const;
    float GridWidth() const;  // as drawn

    const Race* CurrentRace() const;
    const ShipDesign* RequiredShipDesign() const;
    const Asset* AssetDesign() const;
    std::vector<OVRequirementSet> RequirementSets() const;
    ParseObject OVUnlockCost() const;
    ParseObject OVUpgradeCost() const;
    // What the hull stores of gas or mineral; an ArgumentError for anything else.
    int GetResourceShipDesignCapacity(ResourceType resourceType) const;
    // With the skin that the signed-in player's ship wears.
    AssetIdSet GetPreloadAssetIdSet() const;

    static int HighestLevelForShipDesigns();
    static const ShipDesign* GetUpgradeShipDesignFromShipDesignId(int shipDesignId);
    static const ShipDesign* GetUnlockFromShipDesignFromShipDesignId(int shipDesignId);
    RECORD

    // ---- Named, but read by nobody ----
    // Whether a room may cover these cells: all are normal ones.
    bool IsLayoutValid(const std::vector<GridCell>& coordinates) const;
    float GridHeight() const;
    const ShipDesign* UnlockFromShipDesign() const;
    static int GetHighestShipDesignMineralCapacity();
    static int GetHighestShipDesignGasCapacity();
    static int GetHighestShipDesignGrids();
    static int GetHighestShipDesignType1Grids();
    static int GetHighestShipDesignType2Grids();
    static double GetHighestShipDesignHp();
};

ENUM(ShipAssetType, EXTERIOR_TILEABLE_TEXTURE = 0, INTERIOR_TILEABLE_TEXTURE = 1,
     INTERIOR_TILEABLE_TEXTURE_OPTIONAL = 2, EXTERIOR_TILEABLE_TEXTURE_NORMAL = 3,
     EXTERIOR_TILEABLE_TEXTURE_EMISSION = 4, EXTERIOR_TILEABLE_TEXTURE_METALLIC = 5)

// Art of a hull.
struct ShipDesignAsset : DesignBaseModel<ShipDesignAsset> {
    int AssetId = 0;
    int ShipDesignId = 0;
    SharedModel::ShipAssetType ShipAssetType = SharedModel::ShipAssetType::EXTERIOR_TILEABLE_TEXTURE;
    RECORD
};

// A room that stands on a hull from the start.
struct ShipDesignLayout : DesignBaseModel<ShipDesignLayout> {
    int ShipDesignId = 0;
    int RoomDesignId = 0;
    int X = 0;
    int Y = 0;
    RECORD
};

}  // namespace SharedModel
