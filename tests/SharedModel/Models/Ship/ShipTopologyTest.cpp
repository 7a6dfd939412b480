#include <gmock/gmock.h>

#include "SharedModel/BLLs/WalkingBLL.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/PathFinding.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Ship/Lift.h"
#include "SharedModel/Models/Ship/TestShip.h"

namespace SharedModel {

using testing::ElementsAre;

class ShipGrid : public testing::Test {
protected:
    static constexpr int Corridor = 1, Lift = 2, Wall = 3, Cabin = 4, Oxygen = 5, Hall = 6, Teleport = 7;

    ShipGrid() {
        InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"Rows":10,"Columns":13}})");
        InstallDesigns<RoomDesign>(R"({
            "1":{"RoomType":25,"Rows":1,"Columns":2}, "2":{"RoomType":4,"Rows":1,"Columns":1},
            "3":{"RoomType":15,"Rows":1,"Columns":2}, "4":{"RoomType":5,"Rows":1,"Columns":2},
            "5":{"RoomType":33,"Rows":1,"Columns":2}, "6":{"RoomType":5,"Rows":2,"Columns":3},
            "7":{"RoomType":10,"Rows":1,"Columns":2,"Level":3}})");
    }

    Room& Place(int id, int designId, int row, int column) { return PlaceRoom(*Ship, id, designId, row, column); }

    std::vector<std::vector<int>> Groups() const {
        std::vector<std::vector<int>> groups;
        for (const auto& group : Ship->PhysicalLinkedRooms) groups.push_back(Ids(group));
        return groups;
    }
    std::vector<std::string> DoorIds() const {
        std::vector<std::string> ids;
        for (const auto& [id, door] : Ship->Doors) ids.push_back(id);
        return ids;
    }
    static std::vector<int> Ids(const auto& rooms) {
        std::vector<int> ids;
        for (const auto& room : rooms) ids.push_back(room->Id);
        return ids;
    }

    std::shared_ptr<SharedModel::Ship> Ship = MakeShip();
};

TEST_F(ShipGrid, RoomsTouchAlongTheirSidesOnly) {
    const struct {
        int Row, Column;
        bool Touches;
    } cases[] = {{0, 2, true}, {0, 3, false}, {1, 1, true}, {1, 2, false}, {1, 0, true}, {2, 0, false}};
    Room& first = Place(1, Cabin, 0, 0);
    Room& second = Place(2, Cabin, 0, 0);
    for (const auto& [row, column, touches] : cases) {
        second.RoomLayout->Row = row, second.RoomLayout->Column = column;
        EXPECT_EQ(first.IsPhysicalAdjacentTo(second), touches) << row << ", " << column;
        EXPECT_EQ(second.IsPhysicalAdjacentTo(first), touches) << row << ", " << column;
        EXPECT_EQ(second.IsPhysicalBottomOrRightTo(first), touches) << row << ", " << column;
    }
}

TEST_F(ShipGrid, GroupsKeepTheOrderOfTheLayoutAndOfTheirMerges) {
    Place(5, Cabin, 0, 0);
    Place(3, Cabin, 0, 4);
    Place(9, Cabin, 0, 2);
    Place(1, Cabin, 5, 5);
    Ship->GeneratePhysicalLinkedRoomList();
    EXPECT_THAT(Groups(), ElementsAre(ElementsAre(3, 5, 9), ElementsAre(1)));
}

TEST_F(ShipGrid, DoorsStandBetweenNeighboursButNotBetweenLifts) {
    Room& wall = Place(1, Wall, 4, 0);
    Room& cabin = Place(2, Cabin, 4, 2);
    Room& upperLift = Place(3, Lift, 3, 4);
    Room& lowerLift = Place(4, Lift, 4, 4);
    Room& secondWall = Place(5, Wall, 3, 0);
    Ship->GenerateConnectedRooms(true);
    EXPECT_THAT(DoorIds(), ElementsAre("1-2", "2-4"));
    EXPECT_EQ(cabin.LeftDoor, Ship->Doors.At("1-2"));
    EXPECT_EQ(cabin.RightDoor->BottomOrRightRoom, &lowerLift);
    EXPECT_EQ(cabin.LeftDoor->CurrentPhysicalDoorState, DoorState::Auto);
    EXPECT_THAT(lowerLift.PhysicalAdjacentRooms, ElementsAre(&cabin, &upperLift));
    EXPECT_THAT(wall.PhysicalAdjacentRooms, ElementsAre(&cabin)) << "walls are not linked with each other";
    EXPECT_TRUE(secondWall.PhysicalAdjacentRooms.empty());
    EXPECT_EQ(Ship->GetDoorBetweenRoom(4, 2), cabin.RightDoor.get());
    EXPECT_EQ(Ship->GetDoorBetweenRoom(3, 4), nullptr);

    const std::shared_ptr<Door> door = cabin.LeftDoor;
    Ship->GenerateConnectedRooms(false);
    EXPECT_EQ(cabin.LeftDoor, door);
    EXPECT_EQ(cabin.PhysicalAdjacentRooms.size(), 2);
    Ship->GenerateConnectedRooms(true);
    EXPECT_NE(cabin.LeftDoor, door);
    EXPECT_EQ(cabin.PhysicalAdjacentRooms.size(), 2);
}

TEST_F(ShipGrid, AirPassesThroughCorridorsAndOpenDoors) {
    Room& left = Place(1, Corridor, 4, 0);
    Room& lift = Place(2, Lift, 4, 2);
    Room& right = Place(3, Corridor, 4, 3);
    Room& cabin = Place(4, Cabin, 4, 5);
    Ship->GenerateConnectedRooms(true);
    RoomList visited;
    EXPECT_THAT(left.GetRuntimeAdjacentRoom(visited), ElementsAre(&left, &lift, &right));
    EXPECT_TRUE(left.GetRuntimeAdjacentRoom(visited).empty());
    cabin.LeftDoor->CurrentPhysicalDoorState = DoorState::Open;
    visited.clear();
    EXPECT_THAT(left.GetRuntimeAdjacentRoom(visited), ElementsAre(&left, &lift, &right, &cabin));
}

TEST_F(ShipGrid, KnowsWhichRoomsHaveOxygen) {
    EXPECT_TRUE(Ship->IsRoomConnectedToOxygen({}, true));
    Place(1, Cabin, 0, 0);
    Room& oxygen = Place(2, Oxygen, 0, 2);
    Place(3, Cabin, 5, 0);
    EXPECT_TRUE(Ship->IsRoomConnectedToOxygen(1, true));
    EXPECT_FALSE(Ship->IsRoomConnectedToOxygen(3, false));
    EXPECT_FALSE(Ship->IsRoomConnectedToOxygen(99, false));
    Room* found;
    ShipTopology::RoomGroup linked;
    EXPECT_TRUE(Ship->IsRoomConnectedToOxygenRoom(*Ship->FindRoomLayout(1), found, linked));
    EXPECT_EQ(found, &oxygen);
    EXPECT_THAT(Ids(linked), ElementsAre(1, 2));
    EXPECT_FALSE(Ship->IsRoomConnectedToOxygenRoom(*Ship->FindRoomLayout(3), found, linked));
}

// A room that was deleted may still have its place in the layout for a moment.
TEST_F(ShipGrid, EntriesWithoutARoomAreDroppedInBattlesOnly) {
    Place(1, Cabin, 0, 0);
    Place(2, Cabin, 0, 2);
    Ship->Rooms->pop_back();
    Ship->GenerateConnectedRooms(true);
    EXPECT_THAT(Groups(), ElementsAre(ElementsAre(1)));
    Ship->GenerateAStarMap();
    EXPECT_EQ(Ship->ActiveLayout()->RoomLayouts().size(), 2);
    GamePlayer player;
    Ship->GamePlayer = &player;
    Ship->GenerateAStarMap();
    EXPECT_EQ(Ship->ActiveLayout()->RoomLayouts().size(), 1);
}

TEST_F(ShipGrid, CrewWalksOnTheLowestRowOfRooms) {
    Room& hall = Place(1, Hall, 2, 4);
    Room& cabin = Place(2, Cabin, 3, 7);
    Place(3, Wall, 3, 9);
    Place(4, Teleport, 8, 0);
    const auto grid = Ship->GenerateAStarMap();
    for (int x = 0; x < 13; ++x) EXPECT_EQ(Ship->GetRoom(x, 2), nullptr) << x;
    EXPECT_EQ(Ship->GetRoom(3, 3), nullptr);
    EXPECT_EQ(Ship->GetRoom(4, 3), &hall);
    EXPECT_EQ(Ship->GetRoom(6, 3), &hall);
    EXPECT_EQ(Ship->GetRoom(7, 3), &cabin);
    EXPECT_EQ(Ship->GetRoom(9, 3), nullptr);
    EXPECT_EQ(Ship->GetRoom(-1, 3), nullptr);
    EXPECT_EQ(Ship->GetRoom(1), &hall);
    EXPECT_EQ(Ship->GetRoomForWallDamageReduction(5, 2), &hall);
    EXPECT_EQ(Ship->GetRoomForWallDamageReduction(10, 3)->Id, 3);
    std::erase_if(*Ship->Rooms, [](const auto& room) { return room->Id == 2; });
    EXPECT_EQ(Ship->GetRoom(7, 3)->Id, 2) << "the map keeps a deleted room until it is built anew";
    EXPECT_TRUE(Ship->TeleportDictionary.empty());
    EXPECT_EQ(grid->GetPath({4, 3}, {8, 3}, PathFinding::MovementPatterns::BottomRightTopLeft).size(), 5);
    EXPECT_TRUE(grid->GetPath({4, 3}, {0, 8}).empty());
}

TEST_F(ShipGrid, EachShaftHasOneLift) {
    Place(14, Lift, 3, 7);
    Place(11, Lift, 2, 7);
    Place(12, Lift, 1, 7);
    Place(13, Lift, 5, 7);
    Place(20, Corridor, 4, 7);
    const auto grid = Ship->GenerateAStarMap();
    ASSERT_EQ(Ship->Lifts.size(), 2);
    const SharedModel::Lift& lift = *Ship->Lifts[0];
    EXPECT_EQ(lift.LiftId, 11);
    EXPECT_EQ(lift.Tracks.size(), 3);
    EXPECT_EQ(lift.Tracks[0].Y, 1);
    EXPECT_EQ(lift.YInGrid, 3);
    EXPECT_EQ(lift.XInPixels, 187.5);
    EXPECT_EQ(lift.YInPixels, 162.5);
    EXPECT_EQ(Ship->Lifts[1]->YInGrid, 5);
    EXPECT_EQ(grid->GetPath({7, 1}, {7, 3}).size(), 3);
    EXPECT_TRUE(grid->GetPath({7, 3}, {7, 4}).empty()) << "a corridor below a lift";
    Ship->GenerateAStarMap();
    EXPECT_EQ(Ship->Lifts.size(), 4);
}

// Somebody lives in room 1; a lift leads from there to the deck below, where a room stands alone.
TEST_F(ShipGrid, TheCrewEntersAlongFloorsAndLiftsOnly) {
    Place(1, Cabin, 4, 0), Place(2, Lift, 4, 2), Place(3, Lift, 5, 2), Place(4, Wall, 4, 5), Place(5, Cabin, 8, 0);
    const auto member = std::make_shared<Character>();
    member->Id = 1;
    Ship->Characters = MakeList<Character>();
    Ship->Characters->push_back(member);
    Ship->FindRoomLayout(1)->CharacterLayouts.Set(1, std::make_shared<CharacterLayout>());
    Room& moved = AddRoom(*Ship, 9, Hall);  // two cells high: one walks on the lower ones
    const struct {
        int Row, Column;
        bool IsOpen;
    } cases[] = {{3, 3, true}, {4, 3, true}, {5, 3, false}, {2, 0, false}, {3, 7, false}, {7, 2, false}};
    for (const auto& [row, column, isOpen] : cases)
        EXPECT_EQ(WalkingBLL::CanEnter(*Ship, moved, column, row), isOpen) << row << ", " << column;
}

}  // namespace SharedModel
