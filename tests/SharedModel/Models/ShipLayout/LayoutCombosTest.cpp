#include <gmock/gmock.h>

#include "SharedModel/GameLogic/BattleShipRoomComboHelper.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Ship/TestShip.h"

namespace SharedModel {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

static std::vector<std::pair<BonusType, double>> Entries(const OrderedMap<BonusType, double>& totals) {
    return {totals.begin(), totals.end()};
}

class RoomCombos : public testing::Test {
protected:
    static constexpr int Laser = 1, Engine = 2, Small = 3, Armor = 4, Both = 5;

    RoomCombos() {
        // Two rows of the hull end earlier than the others.
        InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"Rows":6,"Columns":8,"Mask":")"
                                   "111111111111111111111111111111001111110011111111"
                                   R"("}})");
        InstallDesigns<RoomDesign>(R"({
            "1":{"Id":1,"Rows":2,"Columns":2,"Tags":"laser,weapon"}, "2":{"Id":2,"Rows":2,"Columns":2,"Tags":"engine"},
            "3":{"Id":3,"Rows":1,"Columns":1,"Tags":"small"},
            "4":{"Id":4,"Rows":2,"Columns":2,"Tags":"armor","Capacity":7},
            "5":{"Id":5,"Rows":2,"Columns":2,"Tags":"laser,engine"}})");
    }

    static void Install(const char* tag1, const char* tag2, DirectionType direction, int activation,
                        BonusType type = BonusType::DEFENSE, double value = 10) {
        auto designs = MakeDesigns<RoomComboDesign>();
        auto combo = std::make_shared<RoomComboDesign>();
        combo->RoomTag1 = tag1, combo->RoomTag2 = tag2;
        combo->DirectionType = direction;
        combo->ActivationType = static_cast<ActivationType>(activation);
        combo->BonusType = type, combo->BonusValue = value;
        designs->Add(1, combo);
        RoomComboDesign::PopulateDesigns(designs);
    }
    double Total(int roomId) const { return Ship->GetActiveRoomComboTotal(roomId).Get(BonusType::DEFENSE); }

    std::shared_ptr<SharedModel::Ship> Ship = MakeShip();
};

TEST_F(RoomCombos, ARoomGainsWhereItsTriggerStandsOnTheRightSide) {
    Ship->ActiveLayout()->ShipDesignId = 1;
    PlaceRoom(*Ship, 20, Engine, 2, 2);
    Room& laser = PlaceRoom(*Ship, 10, Laser, 0, 0);
    using enum DirectionType;
    const struct {
        SharedModel::DirectionType Direction;
        int Row, Column;
        bool Gains;
    } cases[] = {{LEFT, 2, 4, true},           {LEFT, 2, 0, false},          {LEFT, 3, 4, false},
                 {RIGHT, 2, 0, true},          {LEFT_AND_RIGHT, 2, 4, true}, {TOP, 4, 2, true},
                 {TOP, 0, 2, false},           {BOTTOM, 0, 2, true},         {TOP_AND_BOTTOM, 4, 2, true},
                 {PLUS, 2, 0, true},           {PLUS, 0, 0, false},          {EDGE_OR_CROSS, 0, 0, true},
                 {EDGE_OR_CROSS, 2, 0, false}, {ALL_DIRECTION, 4, 0, true},  {NONE, 2, 4, false}};
    for (const auto& [direction, row, column, gains] : cases) {
        Install("laser", "engine", direction, 0);
        laser.RoomLayout->Row = row, laser.RoomLayout->Column = column;
        EXPECT_EQ(Total(10), gains ? 10 : 0) << Core::EnumName(direction) << " " << row << ", " << column;
        EXPECT_EQ(Total(20), 0);
        // The same place seen from the inventory, and from the side of the trigger.
        Ship->ActiveLayout()->RoomLayouts().Erase(10);
        EXPECT_EQ(Ship->GetTotalRoomComboAffected(row, column, laser).Contains(10), gains);
        Ship->ActiveLayout()->RoomLayouts().Set(10, laser.RoomLayout);
    }
}

TEST_F(RoomCombos, AnyMeansOneTouchingCell) {
    Ship->ActiveLayout()->ShipDesignId = 1;
    PlaceRoom(*Ship, 20, Engine, 2, 2);
    Room& laser = PlaceRoom(*Ship, 10, Laser, 3, 4);
    Install("laser", "engine", DirectionType::LEFT, 1);
    EXPECT_EQ(Total(10), 10);
    laser.RoomLayout->Column = 5;
    EXPECT_EQ(Total(10), 0);
}

TEST_F(RoomCombos, TheHullsEdgeAndFreeCellsTriggerToo) {
    Ship->ActiveLayout()->ShipDesignId = 1;
    Room& laser = PlaceRoom(*Ship, 10, Laser, 0, 0);
    Room& neighbour = PlaceRoom(*Ship, 20, Engine, 2, 2);
    using enum DirectionType;
    const struct {
        const char* Tag2;
        SharedModel::DirectionType Direction;
        int Row, Column;
        bool Gains;
    } cases[] = {{"space", RIGHT, 0, 6, true}, {"space", RIGHT, 0, 5, false}, {"space", LEFT, 1, 0, true},
                 {"space", TOP, 0, 3, true},   {"space", TOP, 1, 3, false},   {"space", BOTTOM, 4, 0, true},
                 {"space", PLUS, 4, 0, true},  {"space", PLUS, 3, 4, true},   {"none", RIGHT, 2, 0, false},
                 {"none", LEFT, 2, 4, false},  {"none", RIGHT, 0, 4, true},   {"none", RIGHT, 0, 6, false},
                 {"none", BOTTOM, 0, 0, true}, {"none", BOTTOM, 0, 2, false}, {"none", TOP, 4, 4, true},
                 {"none", PLUS, 4, 4, true},   {"space", NONE, 0, 0, false},  {"none", ALL_DIRECTION, 0, 0, false}};
    for (const auto& [tag2, direction, row, column, gains] : cases) {
        Install("laser", tag2, direction, 0);
        laser.RoomLayout->Row = row, laser.RoomLayout->Column = column;
        EXPECT_EQ(Total(10) > 0, gains) << tag2 << " " << Core::EnumName(direction) << " " << row << ", " << column;
    }
    EXPECT_EQ(Total(neighbour.Id), 0);
}

TEST_F(RoomCombos, TellTheEditorEveryFreePlace) {
    Ship->ActiveLayout()->ShipDesignId = 1;
    PlaceRoom(*Ship, 20, Engine, 2, 2);
    Room& small = AddRoom(*Ship, 30, Small);
    Install("small", "engine", DirectionType::LEFT, 0);
    std::vector<GridCell> cells;
    for (const ComboEffectHighlight& highlight : Ship->GetRoomComboLayoutHighlight(small))
        cells.insert(cells.end(), highlight.Coordinates.begin(), highlight.Coordinates.end());
    EXPECT_THAT(cells, ElementsAre(GridCell{2, 4}, GridCell{2, 5}, GridCell{3, 4}, GridCell{3, 5}));

    // A laser that comes to stand beside the engine makes the engine gain.
    Install("engine", "laser", DirectionType::RIGHT, 0, BonusType::DAMAGE, 5);
    const auto affected = Ship->GetTotalRoomComboAffected(2, 4, AddRoom(*Ship, 10, Laser));
    ASSERT_TRUE(affected.Contains(20));
    EXPECT_THAT(Entries(affected.At(20)), ElementsAre(Pair(BonusType::DAMAGE, 5)));
}

TEST_F(RoomCombos, ArmorGivesItsCapacityAndNobodyTriggersItself) {
    Ship->ActiveLayout()->ShipDesignId = 1;
    PlaceRoom(*Ship, 20, Armor, 2, 2);
    PlaceRoom(*Ship, 10, Laser, 2, 4);
    Install("allroom", "armor", DirectionType::LEFT, 1);
    EXPECT_EQ(Total(10), 7);
    EXPECT_EQ(Total(20), 0);
    PlaceRoom(*Ship, 50, Both, 0, 2);
    PlaceRoom(*Ship, 51, Both, 0, 4);
    Install("laser", "engine", DirectionType::ALL_DIRECTION, 0);
    EXPECT_EQ(Total(50), 0);
    EXPECT_EQ(Total(10), 20);
}

TEST_F(RoomCombos, BecomeRoundedModifiers) {
    Ship->ActiveLayout()->ShipDesignId = 1;
    PlaceRoom(*Ship, 20, Engine, 2, 2);
    PlaceRoom(*Ship, 10, Laser, 2, 4);
    Install("laser", "engine", DirectionType::LEFT, 0, BonusType::DAMAGE, 12.5);
    using enum BonusType;
    EXPECT_THAT(
        Entries(Ship->GetTotalRoomComboBonusModifier(10)),
        ElementsAre(Pair(NONE, 1), Pair(DEFENSE, 1), Pair(EFFICIENCY, 1), Pair(DAMAGE, 1.13), Pair(MANUFACTURE, 1)));
    EXPECT_EQ(Ship->GetAllBonusModifier(10).Get(DAMAGE), 1.13);
    EXPECT_EQ(Ship->GetBonusModifier(20, DAMAGE), 1);
    EXPECT_THAT(Entries(Ship->GetTotalRoomCharacterBonusModifier(99)), IsEmpty());
}

TEST_F(RoomCombos, AreJoinedByTheSkillsOfTheCrew) {
    InstallDesigns<CharacterStatDesign>(R"({"12":{"Id":12,"ValuePerPoint":0.001,"MaximumRange":9},
                                            "13":{"Id":13,"ValuePerPoint":0.001,"MaximumRange":9}})");
    InstallDesigns<RoomDesign>(R"({"1":{"Id":1,"Rows":1,"Columns":1,"EnhancementType":3},
                                   "2":{"Id":2,"Rows":1,"Columns":1,"EnhancementType":5}})");
    Ship->Characters = MakeList<Character>();
    for (int points : {1004, 2003}) {
        Ship->Characters->push_back(std::make_shared<Character>());
        Ship->Characters->back()->Id = points;
        Ship->Characters->back()->PilotPoint = Ship->Characters->back()->WeaponPoint = points;
    }
    PlaceRoom(*Ship, 10, 1, 0, 0);
    PlaceRoom(*Ship, 20, 2, 0, 1);
    for (int room : {10, 20}) {
        for (int id : {1004, 2003})
            Ship->FindRoomLayout(room)->CharacterLayouts.Set(id, std::make_shared<CharacterLayout>());
        using enum BonusType;
        EXPECT_EQ(Ship->GetBonusModifier(room, EFFICIENCY), room == 10 ? 4.01 : 1);
        EXPECT_EQ(Ship->GetBonusModifier(room, DAMAGE), 4.01);
        EXPECT_EQ(Ship->GetTotalRoomCharacterBonusModifier(room).Get(DEFENSE), 1);
        Ship->Characters->back()->DeploymentDate = Core::Clock::UtcNow();
        EXPECT_EQ(Ship->GetBonusModifier(room, DAMAGE), 2) << "whoever is lent works elsewhere";
        Ship->Characters->back()->DeploymentDate = {};
        Ship->ActiveLayout()->RoomLayouts().Erase(room);
    }
    // Who stands nowhere ends the sum, and it stays unrounded.
    Ship->Characters->at(0)->CurrentGridRoom = Ship->GetRoom(10);
    EXPECT_EQ(Ship->ActiveLayout()->GetBonusModifierFromCharacters(
                  BonusType::EFFICIENCY, *Ship, {Ship->Characters->at(0).get(), Ship->Characters->at(1).get()}),
              1.004);
}

TEST_F(RoomCombos, EndInBattleWithTheRoomThatTriggersThem) {
    Ship->ActiveLayout()->ShipDesignId = 1;
    InstallDesigns<RoomDesign>(R"({
        "1":{"Id":1,"Rows":2,"Columns":2,"Tags":"laser","MaxSystemPower":2},
        "2":{"Id":2,"Rows":2,"Columns":2,"Tags":"engine","MaxSystemPower":2}})");
    Room& engine = PlaceRoom(*Ship, 20, Engine, 2, 2);
    Room& laser = PlaceRoom(*Ship, 10, Laser, 2, 4);
    Install("laser", "engine", DirectionType::LEFT, 0, BonusType::DAMAGE, 25);
    const BattleShipRoomComboHelper helper(*Ship);
    engine.BattleSystemPower = 100;
    EXPECT_EQ(helper.GetBonusModifier(laser, BonusType::DAMAGE), 1.25);
    EXPECT_THAT(helper.GetAffectedRooms(engine), ElementsAre(&laser));
    EXPECT_THAT(helper.GetAffectedRooms(laser), IsEmpty());
    engine.BattleSystemPower = 0;
    EXPECT_EQ(helper.GetBonusModifier(laser, BonusType::DAMAGE), 1.25);
    EXPECT_EQ(BattleShipRoomComboHelper::ToLog(helper.RecalculateRoomComboOf(laser)),
              "DEFENSE=0;EFFICIENCY=0;DAMAGE=0;MANUFACTURE=0");
    EXPECT_EQ(helper.GetBonusModifier(laser, BonusType::DAMAGE), 1);
}

}  // namespace SharedModel
