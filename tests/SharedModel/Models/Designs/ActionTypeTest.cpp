/*
 * Checks which actions and conditions are offered for a room or crew member, given the chosen
 * condition and the ship's research. The fixture installs one action of each kind in the global
 * design tables, and the tests compare the ids that survive filtering. The room and crew tests
 * leave the ship without research, so action 8 stays out of their lists. The research test adds a
 * record to the same ship and changes its state between calls.
 */
#include "SharedModel/Models/Designs/ActionType.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

struct ActionTypeTest : testing::Test {
    ActionTypeTest() {
        // SetPower, laser rooms, the own ship, the condition's rooms, SetItem, special power, door, locked by research
        InstallDesigns<ActionType>(R"({
            "1":{"Id":1,"ActionTypeCategory":0},
            "2":{"Id":2,"ActionTypeCategory":1,"ActionTypeKey":"TargetLaserRoom","ConditionTypeCategory":3},
            "3":{"Id":3,"ActionTypeCategory":1,"ActionTypeKey":"TargetRandomRoom","ConditionTypeCategory":0},
            "4":{"Id":4,"ActionTypeCategory":1,"ActionTypeKey":"TargetConditionRoom","ConditionTypeCategory":3},
            "5":{"Id":5,"ActionTypeCategory":2,"RequiredResearchDesignId":0},
            "6":{"Id":6,"ActionTypeCategory":3},
            "7":{"Id":7,"ActionTypeCategory":4},
            "8":{"Id":8,"ActionTypeCategory":0,"RequiredResearchDesignId":50}})");
        // Designs 1 and 2 differ only in RefillUnitCost, 3 has another type and less power, and 4
        // has no power at all, so each difference in the expected lists can be traced to few
        // fields.
        InstallDesigns<RoomDesign>(R"({
            "1":{"Id":1,"RoomType":35,"MaxSystemPower":2},
            "2":{"Id":2,"RoomType":35,"MaxSystemPower":2,"RefillUnitCost":1},
            "3":{"Id":3,"RoomType":18,"MaxSystemPower":1},
            "4":{"Id":4,"RoomType":5}})");
        // Only the first crew design has an ability, which is what brings in the special power
        // action 6.
        InstallDesigns<CharacterDesign>(R"({"1":{"Id":1,"AbilityDesignId":3},"2":{"Id":2}})");
    }
    Ship PlayerShip;
};

TEST_F(ActionTypeTest, AllowsARoomWhatItCanDo) {
    using enum ConditionTypeCategory;
    // With an enemy room condition, design 1 gets actions 1, 2, 4, 5 and 7. Switching to YourShip
    // removes 4, which targets the condition's rooms. The refill cost of design 2 removes 5, and
    // design 4, without power, gets nothing, not even the door action.
    const struct {
        int RoomDesignId;  // 0 for no room
        ConditionTypeCategory Condition;
        std::vector<int> Allowed;
    } cases[] = {
        {1, EnemyRoom, {1, 2, 4, 5, 7}},
        {1, YourShip, {1, 2, 5, 7}},
        {2, EnemyRoom, {1, 2, 4, 7}},
        {3, EnemyRoom, {1, 7}},
        {3, YourRoom, {1, 7}},
        {4, EnemyRoom, {}},
        {0, EnemyRoom, {}},
        {0, TargetRoom, {}},
    };
    ConditionType condition;
    for (const auto& [design, category, allowed] : cases) {
        Room room;
        room.RoomDesignId = design;
        condition.ConditionTypeCategory = category;
        EXPECT_EQ(Ids(ActionType::ListAllowedRoomActionTypes(design ? &room : nullptr, &condition, PlayerShip)),
                  allowed)
            << design << " " << Core::EnumName(category);
        // Without a condition nothing is offered, whatever the room.
        EXPECT_TRUE(ActionType::ListAllowedRoomActionTypes(&room, nullptr, PlayerShip).empty());
    }
}

TEST_F(ActionTypeTest, AllowsCrewWhatItCanDo) {
    using enum ConditionTypeCategory;
    // Action 4 depends on both inputs: with YourRoom it is offered to a crew member but not when
    // there is none, while with EnemyRoom it is offered either way.
    const struct {
        int CharacterDesignId;  // 0 for no crew member
        ConditionTypeCategory Condition;
        std::vector<int> Allowed;
    } cases[] = {{1, EnemyRoom, {2, 4, 6}}, {2, YourRoom, {2, 4}}, {0, YourRoom, {2}}, {0, EnemyRoom, {2, 4}}};
    ConditionType condition;
    for (const auto& [design, category, allowed] : cases) {
        Character character;
        character.CharacterDesignId = design;
        condition.ConditionTypeCategory = category;
        EXPECT_EQ(
            Ids(ActionType::ListAllowedCharacterActionTypes(design ? &character : nullptr, &condition, PlayerShip)),
            allowed)
            << design << " " << Core::EnumName(category);
    }
}

TEST_F(ActionTypeTest, WaitsForTheEndOfAResearch) {
    // Condition 1 is listed in neither state and condition 2 in both, while condition 3 follows
    // research 50 just as action 8 does.
    InstallDesigns<ConditionType>(R"({
        "1":{"Id":1,"ConditionTypeAvailability":1}, "2":{"Id":2,"ConditionTypeAvailability":2},
        "3":{"Id":3,"ConditionTypeAvailability":3,"RequiredResearchDesignId":50}})");
    PlayerShip.Researches = MakeList<Research>();
    PlayerShip.Researches->push_back(std::make_shared<Research>());
    // A reference into the ship's own list, so the later change of state is seen by the next calls
    // without adding the record again.
    Research& research = *PlayerShip.Researches->front();
    research.ResearchDesignId = 50, research.ResearchState = ResearchState::Researching;
    EXPECT_FALSE(ActionType::FindById(8)->IsAvailable(PlayerShip));
    EXPECT_EQ(Ids(ConditionType::ListAllowedConditionTypes(PlayerShip)), std::vector{2});
    research.ResearchState = ResearchState::Completed;
    EXPECT_TRUE(ActionType::FindById(8)->IsAvailable(PlayerShip));
    EXPECT_EQ(Ids(ConditionType::ListAllowedConditionTypes(PlayerShip)), (std::vector{2, 3}));
}

TEST(ActionType, ReadsMovesFromTheirKeys) {
    EXPECT_EQ(ActionType::GetChangePositionTypeFromActionKey("GBMoveBackward"), GBChangePositionType::Backward);
    // Keys are matched by case, and one that is not recognised gives None instead of an error.
    EXPECT_EQ(ActionType::GetChangePositionTypeFromActionKey("gbmoveforward"), GBChangePositionType::None);
}

}  // namespace SharedModel
