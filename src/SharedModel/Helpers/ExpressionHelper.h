#pragma once
#include "SharedModel/Helpers/Expression.h"
#include "SharedModel/Models/OVRequirementSet.h"
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

struct BattleReport;
struct ORVUser;
struct Ship;

// One clause of a requirement as an amount: "item:123x5" is 5 of item design 123.
struct RequirementAmount {
    SharedModel::CurrencyType CurrencyType;
    int Amount;
    int DesignId;
    bool operator==(const RequirementAmount&) const = default;
};

// Requirements of the player, conditions on a battle, and texts with calculations in them.
struct ExpressionHelper {
    // Whether the user's ship meets a requirement. An unreadable one fails.
    static bool EvaluateExpression(const ORVUser& user, std::string_view requirement);
    // By the user's own records alone; an unreadable requirement is logged and not met.
    static bool TryEvaluateExpression(const ORVUser& user, std::string_view requirement);

    // By the server's clock; 0 for a player who never bought anything.
    static double SecondsSinceLastPurchase(const ORVUser& user);

    // A condition over the values given. An empty one is met; an unreadable one is logged and is not.
    static bool EvaluateExpression(std::string_view text, const OrderedMap<std::string, bool>& values);
    // A calculation, or a condition as 1 or 0. An empty text gives 0, and so does an unreadable one, which is logged.
    static double EvaluateExpression(std::string_view text, const OrderedMap<std::string, double>& values);

    // What a finished battle gives for "count(enemydestroyedroomsoftype:7) >= 2 && friendlyshiphppercentage > 50".
    // An unreadable text fails.
    static double EvaluateBattleReport(std::string_view text, const BattleReport& report);

    // Absent for a clause of no known kind. An unreadable one fails.
    static std::optional<RequirementAmount> GetCurrencyFromString(std::string_view clause);

    // One clause as a screen shows it: what it is about, the comparison, and the amount to reach.
    static OVRequirement ParseRequirementData(std::string_view clause);
    static OVRequirement ParseRequirementData(const Expression::Node& clause);
    // The sum or product in a requirement in words: "Combined Gas and Minerals".
    static std::string GetMixedConditionFromString(std::string_view argument);

    // ---- Named, but read by nobody ----
    // The same with every condition on the ship level counted as met.
    static bool EvaluateExpressionIgnoreShipLevel(const ORVUser& user, std::string_view requirement);
};

}  // namespace SharedModel
