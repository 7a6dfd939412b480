#include "SharedModel/Models/Designs/RoomDesignPurchase.h"

#include "Core/Bits.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/OVRequirementSet.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

DESCRIBE(RoomDesignPurchase, DesignRecord)
    MEMBERS(RoomDesignId, Level, Quantity)
    BITS(AvailabilityMask, AvailabilityUserType)
    MEMBER(RequirementString)
END

const SharedModel::RoomDesign* RoomDesignPurchase::RoomDesign() const {
    return SharedModel::RoomDesign::FindById(RoomDesignId);
}

bool RoomDesignPurchase::IsFor(const ORVUser* user) const {
    const bool isFleet = user && user->UserType == UserType::UserTypeAlliance;
    const AvailabilityUserType kind = isFleet ? AvailabilityUserType::AllianceUser : AvailabilityUserType::NormalUser;
    return AvailabilityMask & static_cast<int>(kind);
}

const RoomDesignPurchase* RoomDesignPurchase::FindValid(int rootRoomDesignId) {
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    const RoomDesignPurchase* best = nullptr;
    for (const RoomDesignPurchase* const entry : AllDesignsList())
        if (entry->RoomDesignId == rootRoomDesignId && entry->IsFor(user.get()) && entry->Level <= ship->ShipLevel() &&
            (!best || entry->Level > best->Level) && ship->IsMeetRequirement(entry->RequirementString))
            best = entry;
    return best;
}

int RoomDesignPurchase::TotalQuantity(int rootRoomDesignId, int level) {
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    int quantity = 0;
    for (const RoomDesignPurchase* entry : AllDesignsList())
        if (entry->RoomDesignId == rootRoomDesignId && entry->Level <= level && entry->IsFor(user.get()))
            quantity += entry->Quantity;
    return quantity;
}

bool RoomDesignPurchase::IsReachedBy(const Ship& ship) const {
    return ship.CountRoomsByRootRoomDesignAndLevel(RoomDesignId, 0, true) >= TotalQuantity();
}

// ---- Named, but read by nobody ----

std::vector<OVRequirementSet> RoomDesignPurchase::RequirementSets() const {
    return OVRequirementSet::ParseRequirementSets(RequirementString);
}

}  // namespace SharedModel
