#include "SharedModel/Helpers/ExpressionHelper.h"

#include <gtest/gtest.h>

#include "SharedModel/Helpers/CostRewardRequirementMethodHelper.h"
#include "SharedModel/Models/BattleReport.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

TEST(ExpressionHelper, EvaluatesWithTheValuesGiven) {
    const OrderedMap<std::string, bool> flags{{"a", true}, {"b", false}};
    EXPECT_TRUE(ExpressionHelper::EvaluateExpression("A && !b", flags));
    EXPECT_TRUE(ExpressionHelper::EvaluateExpression(" ", flags));
    EXPECT_FALSE(ExpressionHelper::EvaluateExpression("a == b == c", flags));

    const OrderedMap<std::string, double> values{{"battletime", 49}};
    const std::pair<const char*, double> cases[] = {
        {"", 0}, {"2 + 3", 5}, {"battletime * 2", 98}, {"battletime < 60", 1}, {"battletime < 60 && 0", 0}, {"(", 0}};
    for (const auto& [text, value] : cases)
        EXPECT_EQ(ExpressionHelper::EvaluateExpression(text, values), value) << text;
}

TEST(ExpressionHelper, ReadsConditionsOnBattles) {
    BattleReport report;
    report.lastFrame = 1999;
    report.winItems.Set("stormlens", 3);
    report.attackingShipReport = std::make_shared<BattleReport::ShipReport>();
    report.defendingShipReport = std::make_shared<BattleReport::ShipReport>();
    report.attackingShipReport->currentShipHp = 5050;
    report.attackingShipReport->maxShipHp = 10000;
    BattleReport::RoomReport room;
    for (const int type : {3, 3, 4}) {
        room.roomType = type;
        room.isDestroyed = type == 4;
        report.defendingShipReport->roomReports.Set(static_cast<int>(report.defendingShipReport->roomReports.size()),
                                                    room);
    }
    const std::pair<const char*, double> cases[] = {
        {"battletime", 49},
        {"friendlyBattleTime < 60", 1},
        {"friendlyshiphppercentage", 51},
        {"count(roomsoftype:3)", 2},
        {"count(EnemyRoomsOfType:3) + count(roomsoftype:4) >= 3", 1},
        {"count(friendlyroomsoftype:3)", 0},
        {"count(enemydestroyedroomsoftype:4) >= 1 && battletime < 60", 1},
        {"count(winitems:stormlens)", 3},
        {"count(friendlyfoo:1) > 0", 0},
        {"count(battletime)", 0},
    };
    for (const auto& [text, value] : cases)
        EXPECT_EQ(ExpressionHelper::EvaluateBattleReport(text, report), value) << text;
}

TEST(ExpressionHelper, ReadsSingleClauses) {
    using enum CurrencyType;
    const struct {
        const char* Text;
        std::optional<RequirementAmount> Amount;
    } amounts[] = {
        {"item:123x5", {{Item, 5, 123}}},
        {"room:45>=2", {{Room, 2, 45}}},
        {"mission:7", {{Mission, 1, 7}}},
        {"korrin:250", {{Korrin, 250, 0}}},
        {"foo:5", {}},
        {"", {}},
    };
    for (const auto& [text, amount] : amounts) EXPECT_EQ(ExpressionHelper::GetCurrencyFromString(text), amount) << text;

    using Type = RequirementConditionType;
    using Operator = RequirementOperator;
    const struct {
        const char* Text;
        RequirementConditionType Type;
        const char* Argument;
        RequirementOperator Operator;
        int Goal;
    } clauses[] = {
        {"gascapacity>=1000", Type::Capacity, "2", Operator::GreaterOrEquals, 1000},
        {"gas > 1000", Type::Item, "2", Operator::Greater, 1000},
        {"item:123x5", Type::Item, "123", Operator::GreaterOrEquals, 5},
        {"mission:12", Type::Mission, "12", Operator::Equals, 12},
        {"promotion:12", Type::Promotion, "12", Operator::Equals, 12},
        {"shiplevel==5", Type::ShipLevel, "5", Operator::Equals, 5},
        {"isvip", Type::Membership, "1", Operator::Equals, 1},
        {"secondssincelastpurchase<60", Type::LastPurchase, "60", Operator::Less, 60},
        {"(gas+mineral)>=500", Type::Mixed, "gas+mineral", Operator::GreaterOrEquals, 500},
        {"rnd > 5", Type::Unknown, "0", Operator::Greater, 0},
    };
    for (const auto& [text, type, argument, comparison, goal] : clauses) {
        const OVRequirement requirement = ExpressionHelper::ParseRequirementData(text);
        EXPECT_EQ(requirement.type, type) << text;
        EXPECT_EQ(requirement.argument, argument) << text;
        EXPECT_EQ(requirement.requirementOperator, comparison) << text;
        EXPECT_EQ(requirement.goal, goal) << text;
    }
}

TEST(ExpressionHelper, TellsSumsInWords) {
    InstallDesigns<ItemDesign>(R"({"2":{"ItemDesignName":"Gas"},"3":{"ItemDesignName":"Minerals"}})");
    EXPECT_EQ(ExpressionHelper::GetMixedConditionFromString("gas+mineral"), "Combined Gas and Minerals");
    EXPECT_EQ(ExpressionHelper::GetMixedConditionFromString("gas+mineral*(korrin-shiplevel)"),
              "Combined Gas, Minerals, Korrin, and Ship Level");
}

TEST(CostRewardRequirementMethodHelper, BringsRequirementsIntoOneForm) {
    const auto standard = [](const char* text) {
        return CostRewardRequirementMethodHelper::StandarlizeRequirementString(text);
    };
    EXPECT_EQ(standard("Korrin >= 100 AND Gas => 5"), "korrin>=100&&gas>=5");
    EXPECT_EQ(standard("Shiplevel = 5 and Item:3x1"), "shiplevel==5&&item:3x1");
    EXPECT_EQ(standard("a=1 or b != 2 || c =< 3 && d==4"), "a==1||b!=2||c<=3&&d==4");
}

TEST(CostRewardRequirementMethodHelper, CutsATextIntoClausesAndConnectors) {
    using Texts = std::vector<std::string>;
    const auto [clauses, connectors] = CostRewardRequirementMethodHelper::ParseLogicalExpression("(a&&b)||c");
    EXPECT_EQ(clauses, (Texts{" ", "a", "b", " ", "c"}));
    EXPECT_EQ(connectors, (Texts{"(", "&&", ")", "||"}));
    const auto [others, between] = CostRewardRequirementMethodHelper::ParseLogicalExpression("a&&(b||c)");
    EXPECT_EQ(others, (Texts{"a", " ", "b", "c"}));
    EXPECT_EQ(between, (Texts{"&&", "(", "||", ")"}));
}

}  // namespace SharedModel
