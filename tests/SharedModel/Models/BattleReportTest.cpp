#include "SharedModel/Models/BattleReport.h"

#include <gtest/gtest.h>

namespace SharedModel {

using enum BattleReport::ReportContext;

// Both ships in the report's own letters.
static std::shared_ptr<BattleReport> Sample() {
    return Core::FromJson<BattleReport>(R"({
        "a":{"shipId":1,"h":5050,"i":10000,"l":4,
             "a":{"10":{"a":7,"b":2,"c":150,"e":true,"f":30,"j":2},"11":{"a":7,"b":2,"c":51,"f":20,"j":3},
                  "12":{"a":0,"g":6}},
             "b":{"1":{"e":4,"f":true,"b":2,"g":5,"h":true},"2":{"e":4,"f":true,"a":true},
                  "3":{"e":7,"f":true,"i":true,"b":9,"a":true},"4":{"e":8}}},
        "b":{"shipId":2,"g":1,"h":300,"i":200,"a":{"10":{"a":7}}},
        "e":1,"f":79,"c":{"gas":12}})");
}

TEST(BattleReport, AnswersQueries) {
    const std::shared_ptr<BattleReport> report = Sample();
    const struct {
        const char* Query;
        int64_t Value, Expected;
    } cases[] = {
        {"rooms of a type", report->RoomsOfType("7", AttackingShip), 2},
        {"a word is type 0", report->RoomsOfType("seven", AttackingShip), 1},
        {"no id", report->RoomsOfType(nullptr, AttackingShip), 0},
        {"no context is the defender", report->RoomsOfType("7", None), 1},
        {"destroyed rooms", report->DestroyedRoomsOfType("7", AttackingShip), 1},
        {"destroyed rooms of a category", report->DestroyedRoomsOfCategory("2", AttackingShip), 1},
        {"activations", report->RoomActivationsOfType("7", AttackingShip), 5},
        {"system damage", report->SystemDamage(AttackingShip), 3},
        {"EMP seconds", report->EMPDuration(AttackingShip), 2},
        {"missiles", report->MissilesUsed(AttackingShip), 6},
        {"collections", report->ActiveCrewCollection("0", AttackingShip), 2},
        {"one collection", report->ActiveCrewCollection("7", AttackingShip), 1},
        {"an inactive collection", report->ActiveCrewCollection("8", AttackingShip), 0},
        {"teleports of the crew", report->TeleportedCrew(AttackingShip, false), 2},
        {"teleports of androids", report->TeleportedCrew(AttackingShip, true), 9},
        {"deaths", report->CrewDeaths(AttackingShip, false), 1},
        {"abilities", report->CrewActivationsOfAbilityType("5", AttackingShip, false), 1},
        {"a hull half full", report->ShipHPPercentage(AttackingShip), 51},
        {"a hull more than full", report->ShipHPPercentage(DefendingShip), 100},
        {"a scratch", report->HullDamage(DefendingShip), 1},
        {"seconds", report->BattleTime(), 1},
        {"commands", report->ManualCommandCount(), 4},
        {"items won", report->GetItemsWonOfItemDesign("gas"), 12},
        {"items lost", report->GetItemsLostOfItemDesign("gas"), 0},
        {"an empty report", BattleReport().ShipHPPercentage(AttackingShip), 0},
    };
    for (const auto& [query, value, expected] : cases) EXPECT_EQ(value, expected) << query;
}

TEST(BattleReport, AnswersObjectives) {
    const std::shared_ptr<BattleReport> report = Sample();
    EXPECT_EQ(report->EvalInt("count(FriendlyDestroyedRoomsOfType:7) >= 1 && enemyShipHpPercentage > 50"), 1);
    EXPECT_EQ(report->EvalInt("count(winitems:gas) / 5"), 3) << "rounded up";
}

TEST(BattleReport, FindsTheReportOfARoom) {
    const std::shared_ptr<BattleReport> report = Sample();
    EXPECT_EQ(report->GetRoomReport(1, 10), report->attackingShipReport->roomReports.Find(10));
    EXPECT_EQ(report->GetRoomReport(99, 10), report->defendingShipReport->roomReports.Find(10));
    EXPECT_EQ(report->GetRoomReport(1, 99), nullptr);
    EXPECT_EQ(report->GetShipReport(99), nullptr);
}

}  // namespace SharedModel
