#include "SharedModel/Models/OVRequirementSet.h"

#include <algorithm>

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/OVResourceGroup.h"

namespace SharedModel {

using Kind = Expression::Kind;
using Node = Expression::Node;
using Type = RequirementConditionType;

// ---- Taking a text apart ----

static bool IsSet(const Node& node) { return node.Kind == Kind::And || node.Kind == Kind::Or; }

static OVRequirementSet SetOf(const Node& node) {
    OVRequirementSet set;
    set.requirementOperator = node.Kind == Kind::Or ? RequirementSetOperator::Or : RequirementSetOperator::And;
    const auto add = [&](const Node& entry) {
        if (IsSet(entry)) set.requirements.push_back(std::make_shared<OVRequirementSet>(SetOf(entry)));
        else set.requirements.push_back(std::make_shared<OVRequirement>(ExpressionHelper::ParseRequirementData(entry)));
    };
    if (IsSet(node)) std::ranges::for_each(node.Inputs, add);
    else add(node);
    return set;
}

std::vector<OVRequirementSet> OVRequirementSet::ParseRequirementSets(std::string_view requirement) {
    std::vector<OVRequirementSet> sets;
    if (Core::Trim(requirement).empty()) return sets;
    const auto expression = Expression::Parse(requirement);
    if (expression->Root().Kind != Kind::And) return {SetOf(expression->Root())};
    for (const Node& node : expression->Root().Inputs) sets.push_back(SetOf(node));
    return sets;
}

bool OVRequirementSet::ContainsRequirementArgument(RequirementConditionType kind, int id) const {
    if (const auto* requirement = dynamic_cast<const OVRequirement*>(this))
        return type == kind && Core::TryParseInt(requirement->argument) == id;
    return std::ranges::any_of(requirements,
                               [&](const auto& entry) { return entry->ContainsRequirementArgument(kind, id); });
}

// ---- Telling it in words ----

static std::string Marked(std::string_view text) { return "<color=yellow>" + std::string(text) + "</color>"; }

static std::string NameOf(CurrencyType type, int designId) {
    OVResourceGroup group;
    group.resourceType = type;
    group.resourceId = designId;
    return group.GetRewardName();
}
static std::string MarkerName(int kind) {
    static constexpr std::string_view names[] = {"Unknown Markers",          "Mission Objective Markers",
                                                 "Combat Objective Markers", "Mining Markers",
                                                 "NPC Ship Markers",         "Casino Markers"};
    return Translate(names[kind >= 1 && kind <= 5 ? kind : 0]);
}
template <class Design>
static std::string TitleOf(int designId, Text Design::* title) {
    const Design* design = Design::FindById(designId);
    return design ? (design->*title).Value() : Translate("Unknown Requirement");
}

// The thing itself, without what the words around it say.
static std::string NameOf(Type type, int id) {
    switch (type) {
        case Type::Korrin: return Translate("Korrin");
        case Type::Doves: return Translate("Reward Points");
        case Type::Item: return NameOf(CurrencyType::Item, id);
        case Type::Character: return NameOf(CurrencyType::Character, id);
        case Type::Room:
        case Type::AllRooms: return NameOf(CurrencyType::Room, id);
        case Type::Research: return NameOf(CurrencyType::Research, id);
        case Type::Situation: return NameOf(CurrencyType::Situation, id);
        case Type::Mission: return TitleOf(id, &MissionDesign::MissionTitle);
        case Type::Promotion: return TitleOf(id, &PromotionDesign::Title);
        case Type::SystemExploration: return TitleOf(id, &StarSystem::StarSystemTitle);
        case Type::Marker: return MarkerName(id);
        case Type::Capacity: return id == 5 ? Translate("Item") : id == 2 ? Translate("Gas") : Translate("Mineral");
        default: return "Unknown Requirement";
    }
}

std::string OVRequirement::GetSubject() const {
    const std::string name = NameOf(type, Core::TryParseInt(argument).value_or(0));
    switch (type) {
        case Type::Capacity: return Core::FormatText(Translate("{0} Capacity"), name);
        case Type::Membership: return Translate("Membership Subscription");
        case Type::Faction: return Translate("Faction");
        case Type::ShipLevel: return Translate("Ship Level");
        case Type::Mission: return Core::FormatText(Translate("\"{0}\" Mission Completion"), name);
        case Type::Event: return Translate("Mission Event Completion");
        case Type::SystemExploration: return Core::FormatText(Translate("{0} Exploration"), name);
        case Type::Research: return Core::FormatText(Translate("{0} Research"), name);
        default: return name;
    }
}

namespace {
struct Sentences {
    RequirementConditionType Type;
    std::string_view AtLeast, LessThan, Exactly;
};
}  // namespace
static constexpr std::string_view needAtLeast = "You require at least {0} {1}.",
                                  needLess = "You need to have less than {0} {1}.", need = "You require {0} {1}.";
static constexpr Sentences sentences[] = {
    {Type::Room, "Your ship must contain at least {0} {1} {2}.", "Your ship must contain less than {0} {1} {2}.",
     "Your ship must contain {0} {1} {2}."},
    {Type::AllRooms, "You must own at least {0} {1} {2}.", "You must own less than {0} {1} {2}.",
     "You must own {0} {1} {2}."},
    {Type::Korrin, needAtLeast, needLess, need},
    {Type::Item, needAtLeast, needLess, need},
    {Type::Doves, needAtLeast, needLess, need},
    {Type::Capacity, "You require at least {0} {1} storage capacity.",
     "You need to have less than {0} {1} storage capacity.", "You require {0} {1} storage capacity."},
    {Type::SystemExploration, "You must have explored {0} by at least {1}%.",
     "You must have explored {0} by less than {1}%.", "You must have explored {0} by {1}%."},
    {Type::Marker, "Galaxy Map must have at least {0} {1}.", "Galaxy Map must have less than {0} {1}.",
     "Galaxy Map must have {0} {1}."},
    {Type::Character, "You must own at least {0} {1}.", "You must own less than {0} {1}.", "You must own {0} {1}."},
    {Type::LastPurchase, "You must have made a bank purchase at least {0} ago.",
     "You must have made a bank purchase less than {0} ago.", "You must have made a bank purchase {0} ago."},
};

// The amount of a sentence that says "at least", "less than" or just the number.
static std::string AmountSentence(const OVRequirement& requirement, const Sentences& texts, int id) {
    const RequirementOperator comparison = requirement.requirementOperator;
    const bool isAtLeast =
        comparison == RequirementOperator::Greater || comparison == RequirementOperator::GreaterOrEquals;
    const bool isLess = comparison == RequirementOperator::Less || comparison == RequirementOperator::LessOrEquals;
    const bool isNext = comparison == RequirementOperator::Greater || comparison == RequirementOperator::LessOrEquals;
    const int amount = requirement.goal + isNext;
    const std::string text = Translate(isAtLeast ? texts.AtLeast : isLess ? texts.LessThan : texts.Exactly);

    if (requirement.type == Type::LastPurchase)
        return Core::FormatText(text, Marked(SharedManager::ConvertTimeToString(amount, TimeFormat::Suffix, true)));
    std::string name = NameOf(requirement.type, id);
    if (requirement.type == Type::SystemExploration) return Core::FormatText(text, Marked(name), amount);
    const RoomDesign* room = RoomDesign::FindById(id);
    const int level = room ? room->Level : 0;
    // Many rooms have it in their name, too.
    const bool isRoom = requirement.type == Type::Room || requirement.type == Type::AllRooms;
    if (isRoom && room && name.ends_with(std::to_string(level))) name = room->RoomNameOnly();
    return Core::FormatText(text, amount, Marked(name), Marked(Core::FormatText(Translate("(Lv {0})"), level)));
}

static std::string ShipLevelSentence(RequirementOperator comparison, int goal) {
    const auto sentence = [](std::string_view text, int level) {
        return Core::FormatText(Translate(text), Marked(std::to_string(level)));
    };
    static constexpr std::string_view orHigher = "You must command a Level {0} or higher ship.",
                                      orLower = "You must command a Level {0} or lower ship.";
    switch (comparison) {
        case RequirementOperator::Greater: return sentence(orHigher, goal + 1);
        case RequirementOperator::GreaterOrEquals: return sentence(orHigher, goal);
        case RequirementOperator::Less: return sentence(orLower, goal - 1);
        case RequirementOperator::LessOrEquals: return sentence(orLower, goal);
        case RequirementOperator::NotEquals: return sentence("You must not command a Level {0} ship.", goal);
        default: return sentence("You must command a Level {0} ship.", goal);
    }
}

std::string OVRequirement::GetTranslatedString() const {
    const int id = Core::TryParseInt(argument).value_or(0);
    const auto about = [&](std::string_view text) {
        return Core::FormatText(Translate(text), "\"" + Marked(NameOf(type, id)) + "\"");
    };
    const bool isUnknownCapacity = type == Type::Capacity && id != 1 && id != 2 && id != 5;
    for (const Sentences& texts : sentences)
        if (texts.Type == type && !isUnknownCapacity && requirementOperator != RequirementOperator::NotEquals)
            return AmountSentence(*this, texts, id);
    const bool isForbidden = goal == 0 || requirementOperator == RequirementOperator::NotEquals;
    switch (type) {
        case Type::ShipLevel: return ShipLevelSentence(requirementOperator, goal);
        case Type::Membership:
            return Translate(goal ? "You must have a Membership Subscription."
                                  : "You must not have a Membership Subscription.");
        case Type::Mission:
            return about(isForbidden ? "You must not have completed {0}."
                                     : "You must have successfully completed {0}.");
        case Type::Research:
            return about(isForbidden ? "You must not have researched {0}." : "You must have researched {0}.");
        case Type::Promotion:
            return about(isForbidden ? "You must not have purchased {0}." : "You must have purchased {0}.");
        case Type::Situation: return about(isForbidden ? "{0} must not be active." : "{0} must be active.");
        default: return Translate("Special requirements not met to unlock this ship.");
    }
}

}  // namespace SharedModel
