#pragma once
#include "SharedModel/Models/OVRequirementSet.h"

namespace SharedModel {

// Finds what the signed-in player still lacks.
struct RequirementsHelper {
    // Empty when every requirement is met.
    static std::string GetUnsatisfiedRequirementsString(const std::vector<OVRequirementSet>& sets);
    // Null when every requirement is met. Of alternatives it is the first.
    static const OVRequirement* GetFirstUnsatisfiedRequirement(const std::vector<OVRequirementSet>& sets);
    static const OVRequirement* GetFirstUnsatisfiedRequirementFromSet(const OVRequirementSet& set);
    static bool CheckRequirementSatisfied(const OVRequirement& requirement);
};

}  // namespace SharedModel
