#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

class Expression;

ENUM(RequirementConditionType, Unknown = 0, Set = 1, Mixed = 2, Room = 3, Korrin = 4, Item = 5, Doves = 6, Faction = 7,
     Division = 8, Membership = 9, ShipLevel = 10, Capacity = 11, Mission = 12, Event = 13, SystemExploration = 14,
     Research = 15, Marker = 16, Character = 17, Promotion = 18, Situation = 19, LastPurchase = 20, AllRooms = 21,
     PvPWins = 22)
ENUM(RequirementSetOperator, None = 0, Or = 1, And = 2)
ENUM(RequirementOperator, None = 0, Equals = 1, Greater = 2, Less = 3, GreaterOrEquals = 4, LessOrEquals = 5,
     NotEquals = 6)

// A requirement text taken apart, so that a screen can tell which part of it is missing. Its entries are single
// requirements (OVRequirement) and further sets.
struct OVRequirementSet {
    virtual ~OVRequirementSet() = default;

    RequirementConditionType type = RequirementConditionType::Set;
    RequirementSetOperator requirementOperator = RequirementSetOperator::None;
    std::vector<std::shared_ptr<const OVRequirementSet>> requirements;

    // All of the sets must be met. An unreadable text fails.
    static std::vector<OVRequirementSet> ParseRequirementSets(std::string_view requirement);
    // Whether a requirement of that kind about that design stands anywhere below.
    bool ContainsRequirementArgument(RequirementConditionType kind, int id) const;
};

struct OVRequirement : OVRequirementSet {
    OVRequirement() { type = RequirementConditionType::Unknown; }

    RequirementOperator requirementOperator = RequirementOperator::None;
    std::string argument = "0";                // mostly the id of a design
    int goal = 0;                              // of a yes or no, 0 where it must be a no
    std::shared_ptr<const Expression> clause;  // by which it is decided

    // What it asks for, in the player's language: a whole sentence, or only what it is about.
    std::string GetTranslatedString() const;
    std::string GetSubject() const;
};

}  // namespace SharedModel
