#include "SharedModel/Models/Designs/ShipDesign.h"

#include <algorithm>
#include <functional>

#include "SharedModel/Constant.h"
#include "SharedModel/DesignIndex.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/Race.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/OVRequirementSet.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

DESCRIBE(ShipDesign, DesignRecord)
    MEMBERS(ShipDesignName, ShipDescription, ShipLevel, RequiredShipDesignId, Rows, Columns, Mask, Hp, MineralCost,
            RepairTime, UpgradeTime, RaceId, UpgradeOffsetRows, UpgradeOffsetColumns, KorrinCost, EngineX, EngineY,
            ThrustLineAnimationId, MineralCapacity, GasCapacity, ThrustScale, FlagX, FlagY, RequiredResearchDesignId,
            AllowInteracial, EquipmentCapacity, ShipType, UpgradeCost, UnlockCost, UnlockFromShipDesignId,
            RequirementString, VisibilityFlags)
    MEMBER(DesignNotes, NoJson)
    MEMBERS(AssetId, RoomFrameAssetId, DefaultShipSkinDesignId, FactionDesignId)
END

DESCRIBE(ShipDesignAsset, DesignRecord)
    MEMBERS(AssetId, ShipDesignId, ShipAssetType)
END

DESCRIBE(ShipDesignLayout, DesignRecord)
    MEMBERS(ShipDesignId, RoomDesignId, X, Y)
END

static constexpr char NormalCell = '1', ResourceCell = '2';

std::vector<GridCell> ShipDesign::LayoutCoordinates() const {
    std::vector<GridCell> cells;
    const std::string& mask = Mask.Value();
    for (int i = 0; i < static_cast<int>(mask.size()); ++i) {
        const int row = Columns ? i / Columns : 0;
        if (mask[i] == NormalCell) cells.push_back({row, i - row * Columns});
    }
    return cells;
}

int ShipDesign::TotalType1Grids() const { return static_cast<int>(std::ranges::count(Mask.Value(), NormalCell)); }
int ShipDesign::TotalType2Grids() const { return static_cast<int>(std::ranges::count(Mask.Value(), ResourceCell)); }
float ShipDesign::GridWidth() const { return static_cast<float>(Columns * Constant::WIDTH_PIXELS); }

const Race* ShipDesign::CurrentRace() const { return Race::FindById(RaceId); }
const ShipDesign* ShipDesign::RequiredShipDesign() const { return FindById(RequiredShipDesignId); }
const Asset* ShipDesign::AssetDesign() const { return Asset::FindById(AssetId); }
std::vector<OVRequirementSet> ShipDesign::RequirementSets() const {
    return OVRequirementSet::ParseRequirementSets(RequirementString);
}
ParseObject ShipDesign::OVUnlockCost() const { return ParseObject::Parse(UnlockCost); }
ParseObject ShipDesign::OVUpgradeCost() const { return ParseObject::Parse(UpgradeCost); }

int ShipDesign::GetResourceShipDesignCapacity(ResourceType resourceType) const {
    switch (resourceType) {
        case ResourceType::Gas: return GasCapacity;
        case ResourceType::Mineral: return MineralCapacity;
        default: throw Core::ArgumentError("resourceType");
    }
}

AssetIdSet ShipDesign::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    assets.Add(AssetDesign());
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    const std::shared_ptr<ShipLayout> layout = ship ? ship->ActiveLayout() : nullptr;
    if (!layout) return assets;
    if (const ShipSkinDesign* skin = ShipSkinDesign::FindById(layout->CurrentShipSkinDesignId))
        assets.Add(skin->GetPreloadAssetIdSet());
    return assets;
}

const ShipDesign* ShipDesign::GetUpgradeShipDesignFromShipDesignId(int shipDesignId) {
    static DesignIndex byRequiredShip(&ShipDesign::RequiredShipDesignId);
    return byRequiredShip.First(shipDesignId);
}
const ShipDesign* ShipDesign::GetUnlockFromShipDesignFromShipDesignId(int shipDesignId) {
    static DesignIndex byUnlockingShip(&ShipDesign::UnlockFromShipDesignId);
    return byUnlockingShip.First(shipDesignId);
}

// The largest value in the table, at least 0.
template <class Value>
static auto Highest(Value value) {
    decltype(std::invoke(value, ShipDesign{}) + 0) highest = 0;
    for (const ShipDesign* design : ShipDesign::AllDesignsList())
        highest = std::max(highest, std::invoke(value, *design));
    return highest;
}
int ShipDesign::HighestLevelForShipDesigns() { return Highest(&ShipDesign::ShipLevel); }

// ---- Named, but read by nobody ----

bool ShipDesign::IsLayoutValid(const std::vector<GridCell>& coordinates) const {
    const std::string& mask = Mask.Value();
    return std::ranges::all_of(coordinates, [&](GridCell cell) {
        if (cell.Row < 0 || cell.Column < 0 || (Columns ? cell.Column >= Columns : cell.Row > 0)) return false;
        const size_t at = static_cast<size_t>(cell.Row) * Columns + cell.Column;
        return at < mask.size() && mask[at] == NormalCell;
    });
}

float ShipDesign::GridHeight() const { return static_cast<float>(Rows * Constant::WIDTH_PIXELS); }

const ShipDesign* ShipDesign::UnlockFromShipDesign() const { return FindById(UnlockFromShipDesignId); }

int ShipDesign::GetHighestShipDesignMineralCapacity() { return Highest(&ShipDesign::MineralCapacity); }

int ShipDesign::GetHighestShipDesignGasCapacity() { return Highest(&ShipDesign::GasCapacity); }

int ShipDesign::GetHighestShipDesignGrids() {
    return Highest([](const ShipDesign& design) { return design.TotalType1Grids() + design.TotalType2Grids(); });
}

int ShipDesign::GetHighestShipDesignType1Grids() { return Highest(&ShipDesign::TotalType1Grids); }

int ShipDesign::GetHighestShipDesignType2Grids() { return Highest(&ShipDesign::TotalType2Grids); }

double ShipDesign::GetHighestShipDesignHp() { return Highest(&ShipDesign::Hp); }

}  // namespace SharedModel
