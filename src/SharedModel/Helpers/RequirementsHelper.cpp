#include "SharedModel/Helpers/RequirementsHelper.h"

#include "Core/Numbers.h"
#include "SharedModel/DesignManagers/PromotionManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/SituationDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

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

// What the player has of what the requirement asks for. A yes is the id itself.
static int ValueOf(const OVRequirement& requirement, const Ship& ship, const ORVUser& user) {
    using enum RequirementConditionType;
    const int id = Core::TryParseInt(requirement.argument).value_or(0);
    switch (requirement.type) {
        case Room: return ship.CountRoomsFromDesignUp(id, false);
        case AllRooms: return ship.CountRoomsFromDesignUp(id, true);
        case Korrin: return ship.TotalKorrin();
        case Doves: return ship.TotalDovePoint();
        case LastPurchase: return Core::ToInt32(ExpressionHelper::SecondsSinceLastPurchase(user));
        case Item: return ship.GetItemCountByItemDesignId(id);
        case Faction: return ship.OriginalRaceId.value_or(0);
        case Division: return user.Alliance ? user.Alliance->DivisionDesignId.value_or(0) : 0;
        case Membership: return user.IsVip();
        case ShipLevel: return ship.ShipLevel();
        case Capacity:
            return id == 5 ? ship.ItemCapacity() : id == 2 ? ship.GasCapacity() : id == 1 ? ship.MineralCapacity() : 0;
        case Mission: return user.IsMissionFinished(id) ? id : 0;
        case Research: return RoomDesign::IsResearchFinished(ship.Researches, id) ? id : 0;
        case Character: return ship.CountCharactersByCharacterDesign(id);
        case Promotion: return PromotionDesign::FindById(id) && !PromotionManager::CheckPromoIsValid(id) ? id : 0;
        case Situation: {
            const SituationDesign* design = SituationDesign::FindById(id);
            const DateTime now = DateTimeHelper::UtcNow();
            return design && design->FromDate < now && now < design->EndDate ? id : 0;
        }
        case PvPWins: return user.PVPAttackWins;
        default: return 0;
    }
}

// A sum or product of several things.
static bool IsMixedMet(const OVRequirement& requirement, const Ship& ship) {
    static constexpr std::string_view comparisons[] = {"", "==", ">", "<", ">=", "<=", "!="};  // as the operators
    const auto comparison = static_cast<size_t>(requirement.requirementOperator);
    return ship.CheckRequirementString(requirement.argument + std::string(comparisons[comparison]) +
                                       std::to_string(requirement.goal));
}

bool RequirementsHelper::CheckRequirementSatisfied(const OVRequirement& requirement) {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    if (ship && requirement.type == RequirementConditionType::Mixed) return IsMixedMet(requirement, *ship);
    const int value = ship && user ? ValueOf(requirement, *ship, *user) : 0, goal = requirement.goal;
    switch (requirement.requirementOperator) {
        case RequirementOperator::Equals: return value == goal;
        case RequirementOperator::NotEquals: return value != goal;
        case RequirementOperator::Greater: return value > goal;
        case RequirementOperator::Less: return value < goal;
        case RequirementOperator::GreaterOrEquals: return value >= goal;
        case RequirementOperator::LessOrEquals: return value <= goal;
        default: return true;
    }
}

}  // namespace SharedModel
