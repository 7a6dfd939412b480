#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Character;

// Whether the ship meets the requirement texts of designs: "shiplevel >= 5 && room:12x2 && korrin > 100".
struct ShipRequirements {
    // An empty requirement is met. An unreadable one throws. Experience is a matter of the crew and left out here.
    bool CheckRequirementString(std::string_view requirementString) const;
    bool IsMeetRequirement(std::string_view requirementString) const {
        return CheckRequirementString(requirementString);
    }

    // ---- Named, but read by nobody ----
    // The ship and the crew member must both meet it.
    bool CheckCharacterLevelUpRequirementString(const Character& character, std::string_view requirementString) const;
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
