#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct ORVUser;
struct OVRequirementSet;
struct RoomDesign;
struct Ship;

// The bits of RoomDesignPurchase::AvailabilityMask: whom an entry is for.
ENUM(AvailabilityUserType, NormalUser = 1, AllianceUser = 2)

// How many more rooms of a design a player may own from a level on.
struct RoomDesignPurchase : DesignBaseModel<RoomDesignPurchase> {
    int RoomDesignId = 0;
    int Level = 0;
    int Quantity = 0;
    int AvailabilityMask = 0;
    Text RequirementString = "";

    // The signed-in player's entry for a kind of room: the highest that is open to them; null where there is none.
    static const RoomDesignPurchase* FindValid(int rootRoomDesignId);
    bool IsFor(const ORVUser* user) const;  // of a fleet's station, or of a player
    const SharedModel::RoomDesign* RoomDesign() const;
    // What the signed-in player may own at this level: the sum of the entries up to here.
    int TotalQuantity() const { return TotalQuantity(RoomDesignId, Level); }
    static int TotalQuantity(int rootRoomDesignId, int level);
    // Whether the ship has as many of these already, those in the inventory included.
    bool IsReachedBy(const Ship& ship) const;
    RECORD

    // ---- Named, but read by nobody ----
    std::vector<OVRequirementSet> RequirementSets() const;
};

}  // namespace SharedModel
