#pragma once
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

struct ORVUser;
struct Ship;
struct ShipDesign;

// The way from one hull to another.
struct HullBLL {
    // Who is still ashore has only the buoy of the arrival.
    static bool HasShip(const ORVUser& user);
    // Whether both are for the same people.
    static bool IsOfItsKind(const Ship& ship, const ShipDesign& next);
    // Whether the ship can become the other one: a hull of its own level that comes from none or from any that the
    // player has had, a larger one that comes from the present hull, or one that the player has had before.
    static bool IsLinked(const ORVUser& user, const Ship& ship, const ShipDesign& next);
    static bool HasResearchFor(const Ship& ship, const ShipDesign& next);
    // Whether the player may have it now, if they can pay.
    static bool IsOpen(const ORVUser& user, const Ship& ship, const ShipDesign& next);
    // Nothing for a hull that the player has had.
    static ParseObject Cost(const ORVUser& user, const Ship& ship, const ShipDesign& next);
    // In seconds. Another hull of the same level is quicker, and one that the player has had is always ready in an
    // hour.
    static int UpgradeTime(const ORVUser& user, const Ship& ship, const ShipDesign& next);
};

}  // namespace SharedModel
