#include "SharedModel/Helpers/RequirementsHelper.h"

#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Ship/ShipAnswers.h"

namespace SharedModel {

std::string RequirementsHelper::GetUnsatisfiedRequirementsString(const std::vector<OVRequirementSet>& sets) {
    const OVRequirement* requirement = GetFirstUnsatisfiedRequirement(sets);
    return requirement ? requirement->GetTranslatedString() : "";
}

const OVRequirement* RequirementsHelper::GetFirstUnsatisfiedRequirement(const std::vector<OVRequirementSet>& sets) {
    for (const OVRequirementSet& set : sets)
        if (const OVRequirement* requirement = GetFirstUnsatisfiedRequirementFromSet(set)) return requirement;
    return nullptr;
}

const OVRequirement* RequirementsHelper::GetFirstUnsatisfiedRequirementFromSet(const OVRequirementSet& set) {
    const OVRequirement* first = nullptr;
    for (const auto& entry : set.requirements) {
        const auto* requirement = dynamic_cast<const OVRequirement*>(entry.get());
        const OVRequirement* unmet = !requirement ? GetFirstUnsatisfiedRequirementFromSet(*entry)
                                     : CheckRequirementSatisfied(*requirement) ? nullptr
                                                                               : requirement;
        const bool isAlternative = set.requirementOperator == RequirementSetOperator::Or;
        if (isAlternative && !unmet) return nullptr;
        if (!isAlternative && unmet) return unmet;
        if (!first) first = unmet;
    }
    return first;
}

// By the very rule that decides. What no ship can answer is not met.
bool RequirementsHelper::CheckRequirementSatisfied(const OVRequirement& requirement) {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship || !requirement.clause) return false;
    try {
        return requirement.clause->GetResult([&](const Expression::Word& word) { return AnswerOf(*ship, word); });
    } catch (const Core::NotImplementedError&) {
        return false;
    }
}

}  // namespace SharedModel
