#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Whether the ship meets the requirement texts of designs.
struct ShipRequirements {
    // An empty requirement is met. An unreadable one throws.
    bool CheckRequirementString(std::string_view requirementString) const;
    bool IsMeetRequirement(std::string_view requirementString) const {
        return CheckRequirementString(requirementString);
    }
};

}  // namespace SharedModel
