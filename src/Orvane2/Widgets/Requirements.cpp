#include "Orvane2/Widgets/Requirements.h"

#include <fmt/format.h>

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Orvane2/Assets/Assets.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/Helpers/RequirementsHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace Orvane2 {

using namespace SharedModel;

DESCRIBE_COMPONENT(RequirementsConditionElement, Engine::Component)
    MEMBERS(icon, text, stateController)
END

DESCRIBE_COMPONENT(RequirementsListItem, Engine::Component)
    MEMBERS(conditionTemplate, operatorTemplate, listTemplate, conditionsPanel)
END

DESCRIBE_COMPONENT(RequirementsPanel, Engine::Component)
    MEMBERS(requirementsContainer, requirementSetTemplate)
END

std::vector<OVRequirementSet> NeedsOf(int shipLevel, std::vector<OVRequirementSet> others) {
    std::vector<OVRequirementSet> needs =
        OVRequirementSet::ParseRequirementSets(fmt::format("shiplevel>={}", shipLevel));
    others.insert(others.begin(), needs.begin(), needs.end());
    return others;
}

// ---- One thing ----

static std::string_view GetOperatorSymbol(RequirementOperator comparison) {
    switch (comparison) {
        case RequirementOperator::Greater: return ">";
        case RequirementOperator::Less: return "<";
        case RequirementOperator::GreaterOrEquals: return ">=";
        case RequirementOperator::LessOrEquals: return "≤";
        case RequirementOperator::NotEquals: return "≠";
        default: return "==";
    }
}

// "5+" for more than 4, "3-" for less than 4, "4x" for exactly 4.
static std::string GetCombinedGoalString(int goal, RequirementOperator comparison) {
    switch (comparison) {
        case RequirementOperator::Greater: return fmt::format("{}+", goal + 1);
        case RequirementOperator::Less: return fmt::format("{}-", goal - 1);
        case RequirementOperator::GreaterOrEquals: return fmt::format("{}+", goal);
        case RequirementOperator::LessOrEquals: return fmt::format("{}-", goal);
        case RequirementOperator::NotEquals: return fmt::format("≠ {}", goal);
        default: return fmt::format("{}x", goal);
    }
}

static std::string LineOf(const OVRequirement& requirement) {
    const int id = Core::TryParseInt(requirement.argument).value_or(0), goal = requirement.goal;
    const std::string amount = GetCombinedGoalString(goal, requirement.requirementOperator);
    const std::string comparison = fmt::format(" {} {}", GetOperatorSymbol(requirement.requirementOperator), goal);
    const bool isExact = requirement.requirementOperator == RequirementOperator::Equals;
    using enum RequirementConditionType;
    switch (requirement.type) {
        case Mixed: return ExpressionHelper::GetMixedConditionFromString(requirement.argument) + comparison;
        case Room:
        case AllRooms: {
            const std::string name = OrBlank(RoomDesign::FindById(id)).RoomFullNameWithLevel();
            const bool isStored = requirement.type == AllRooms;  // these count as well
            return (isStored ? name : Core::FormatText(Translate("{0} On Ship"), name)) + " " + amount;
        }
        case Korrin:
        case Doves: return amount;
        case ShipLevel: return Translate("Ship Level") + " " + (isExact ? std::to_string(goal) : amount);
        case Capacity: return amount + " " + requirement.GetSubject();
        case Item:
            if (!ItemDesign::FindById(id)) break;
            [[fallthrough]];
        case Character: return requirement.GetSubject() + " " + amount;
        case Membership:
        case Mission:
        case Research:
        case Promotion:
        case Situation: return (goal == 0 ? Translate("Not") + " " : "") + requirement.GetSubject();
        case LastPurchase:
            return fmt::format("{} {} {}", Translate("Last Bank Purchase Time"),
                               GetOperatorSymbol(requirement.requirementOperator),
                               SharedManager::ConvertTimeToString(goal, TimeFormat::Suffix, true));
        case PvPWins: return Translate("PVP Wins") + comparison;
        default: break;
    }
    return Translate("Unknown Requirements");
}

static std::string PictureFor(const OVRequirement& requirement) {
    if (requirement.type == RequirementConditionType::Korrin) return PictureOf(Asset::KorrinIcon);
    if (requirement.type == RequirementConditionType::Doves) return PictureOf(Asset::TourPointIcon);
    const ItemDesign* const item = requirement.type == RequirementConditionType::Item
                                       ? ItemDesign::FindById(Core::TryParseInt(requirement.argument))
                                       : nullptr;
    return item ? PictureOf(item->ProfileImageAssetDesign()) : "";
}

bool RequirementsConditionElement::SetConditionDisplay(const OVRequirement& requirement) {
    text->SetText(LineOf(requirement));
    const std::string picture = PictureFor(requirement);
    icon->Object().SetActive(!picture.empty());
    icon->SetPicture(picture);
    // One that nobody understands must not pass for met.
    const bool isMet = requirement.requirementOperator != RequirementOperator::None &&
                       RequirementsHelper::CheckRequirementSatisfied(requirement);
    stateController->UpdateUIState(isMet ? 0 : 1, true);
    return isMet;
}

// ---- Several ----

bool RequirementsListItem::UpdateRequirementSet(const OVRequirementSet& set) {
    const bool isAlternative = set.requirementOperator == RequirementSetOperator::Or;
    conditionsPanel->DestroyChildren();
    int met = 0;
    for (size_t i = 0; i < set.requirements.size(); ++i) {
        const OVRequirementSet& entry = *set.requirements[i];
        if (i > 0)
            operatorTemplate->Instantiate<Engine::Label>(conditionsPanel.TryGet())
                .SetText(Translate(isAlternative ? "Or" : "And"));
        if (const auto* const requirement = dynamic_cast<const OVRequirement*>(&entry))
            met += conditionTemplate->Instantiate<RequirementsConditionElement>(conditionsPanel.TryGet())
                       .SetConditionDisplay(*requirement);
        else
            met +=
                listTemplate->Instantiate<RequirementsListItem>(conditionsPanel.TryGet()).UpdateRequirementSet(entry);
    }
    return met > 0 && (isAlternative || met == static_cast<int>(set.requirements.size()));
}

int RequirementsPanel::InitializeRequirementsDisplay(const std::vector<OVRequirementSet>& sets) {
    requirementsContainer->DestroyChildren();
    int met = 0;
    for (const OVRequirementSet& set : sets)
        met += requirementSetTemplate->Instantiate<RequirementsListItem>(requirementsContainer.TryGet())
                   .UpdateRequirementSet(set);
    return met;
}

}  // namespace Orvane2
