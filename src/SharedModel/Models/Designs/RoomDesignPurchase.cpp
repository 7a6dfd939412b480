#include "SharedModel/Models/Designs/RoomDesignPurchase.h"

#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/OVRequirementSet.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

DESCRIBE(RoomDesignPurchase, DesignRecord)
    MEMBERS(RoomDesignId, Level, Quantity, AvailabilityMask, RequirementString)
END

const SharedModel::RoomDesign* RoomDesignPurchase::RoomDesign() const {
    return SharedModel::RoomDesign::FindById(RoomDesignId);
}

int RoomDesignPurchase::TotalQuantity() const {
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    const bool fleet = user && user->UserType == UserType::UserTypeAlliance;
    const AvailabilityUserType kind = fleet ? AvailabilityUserType::AllianceUser : AvailabilityUserType::NormalUser;
    int quantity = 0;
    for (const RoomDesignPurchase* entry : AllDesignsList())
        if (entry->RoomDesignId == RoomDesignId && entry->Level <= Level &&
            (entry->AvailabilityMask & static_cast<int>(kind)))
            quantity += entry->Quantity;
    return quantity;
}

std::vector<OVRequirementSet> RoomDesignPurchase::RequirementSets() const {
    return OVRequirementSet::ParseRequirementSets(RequirementString);
}

}  // namespace SharedModel
