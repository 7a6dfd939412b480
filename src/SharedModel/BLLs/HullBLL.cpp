#include "SharedModel/BLLs/HullBLL.h"

#include "SharedModel/Constant.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

bool HullBLL::HasShip(const ORVUser& user) {
    return user.CurrentShipDesignId != Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID;
}

bool HullBLL::IsOfItsKind(const Ship& ship, const ShipDesign& next) {
    return next.ShipType == OrBlank(ship.ShipDesign()).ShipType &&
           (next.AllowInteracial || next.RaceId == ship.OriginalRaceId);
}

bool HullBLL::IsLinked(const ORVUser& user, const Ship& ship, const ShipDesign& next) {
    const ShipDesign& present = OrBlank(ship.ShipDesign());
    const int required = next.RequiredShipDesignId.value_or(0), origin = next.UnlockFromShipDesignId.value_or(0);
    const auto has = [&](int id) { return !id || id == present.Id || user.HasUnlockedShipDesign(id); };
    const bool isOpen = next.ShipLevel == present.ShipLevel
                            ? has(origin)
                            : required == present.Id || (origin == present.Id && has(required));
    return IsOfItsKind(ship, next) && (isOpen || user.HasUnlockedShipDesign(next.Id));
}

bool HullBLL::HasResearchFor(const Ship& ship, const ShipDesign& next) {
    const int research = next.RequiredResearchDesignId.value_or(0);
    return !research || RoomDesign::IsResearchFinished(ship.Researches, research);
}

bool HullBLL::IsOpen(const ORVUser& user, const Ship& ship, const ShipDesign& next) {
    return next.Id != ship.ShipDesignId && next.ShipLevel >= ship.ShipLevel() &&
           next.ShipLevel <= Services().Client->CurrentSettings()->MaximumShipLevel && IsLinked(user, ship, next) &&
           HasResearchFor(ship, next) && ship.IsMeetRequirement(next.RequirementString);
}

ParseObject HullBLL::Cost(const ORVUser& user, const Ship& ship, const ShipDesign& next) {
    if (user.HasUnlockedShipDesign(next.Id)) return {};
    const bool isOpened =
        next.RequiredShipDesignId.value_or(0) && user.HasUnlockedShipDesign(*next.RequiredShipDesignId);
    return next.ShipLevel == ship.ShipLevel() && !isOpened ? next.OVUnlockCost() : next.OVUpgradeCost();
}

int HullBLL::UpgradeTime(const ORVUser& user, const Ship& ship, const ShipDesign& next) {
    constexpr int knownHull = 3600, factorWithinLevel = 10;
    if (next.ShipLevel != ship.ShipLevel()) return next.UpgradeTime;
    return user.HasUnlockedShipDesign(next.Id) ? knownHull : next.UpgradeTime / factorWithinLevel;
}

}  // namespace SharedModel
