#include "SharedModel/GameLogic/Actions/CrewAIActions.h"
#include "SharedModel/GameLogic/Actions/CrewDamageActions.h"
#include "SharedModel/GameLogic/Actions/DoorActions.h"
#include "SharedModel/GameLogic/TwoShips.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Ship/Lift.h"

namespace SharedModel {
namespace {

// The first ship has two decks, with a shaft in column 8:
//   10 10 10 10 10 10 12 12 11 16 16
//                     15 15 13 14 14
class CrewMovement : public TwoShips {
protected:
    CrewMovement() {
        InstallDesigns<ShipDesign>(R"({"1":{"ShipDesignId":1,"Rows":10,"Columns":30,"Hp":100}})");
        InstallDesigns<RoomDesign>(
            R"({"1":{"RoomDesignId":1,"RoomType":"Weapon","Rows":1,"Columns":6,"MaxSystemPower":8},)"
            R"("2":{"RoomDesignId":2,"RoomType":"Lift","Rows":1,"Columns":1,"Capacity":100},)"
            R"("3":{"RoomDesignId":3,"RoomType":"Bedroom","Rows":1,"Columns":2},)"
            R"("4":{"RoomDesignId":4,"RoomType":"Teleport","Rows":1,"Columns":2,"Level":1,"MaxSystemPower":2},)"
            R"("5":{"RoomDesignId":5,"RoomType":"Wall","Rows":1,"Columns":2}})");
        Build(1, 12, 3, 0, 6);
        Build(1, 11, 2, 0, 8);
        Build(1, 16, 3, 0, 9);
        Build(1, 15, 4, 1, 6);
        Build(1, 13, 2, 1, 8);
        Build(1, 14, 3, 1, 9);
    }

    void Recruit(int count) {
        for (int i = 0; i < count; ++i) TwoShips::Recruit(1, R"({"HealthPoint":50})");
    }
    void Send(Character& character, int roomId) { Run<CharacterSetTargetManualCommandAction>(character, roomId); }
    void Pass(int frames) {
        for (int i = 0; i < frames; ++i) Logic().RunFrame();
    }
    void PassUntil(const std::function<bool()>& happens) {
        for (int i = 0; i < 1500 && !happens(); ++i) Logic().RunFrame();
        ASSERT_TRUE(happens());
    }
    // One after the other; they meet at the lift.
    void SendBothDown() {
        Send(Crew(2), 14);
        PassUntil([&] { return Crew(2).CurrentGridRoom->Id == 12; });
        Crew(1).Stamina = 1000;
        Send(Crew(1), 14);
    }
    Lift& Shaft() { return *State().GetShipById(1)->Lifts.at(0); }
    // "room:column,row" and the place in the room, of somebody who has arrived.
    static std::string PlaceOf(const Character& character) {
        return Core::FormatText("{0}:{1},{2} at {3}{4}", character.CurrentGridRoom->Id, character.XInGrid,
                                character.YInGrid, character.X, character.HasNoPath() ? "" : " on its way");
    }
};

TEST_F(CrewMovement, RunsUntilItIsTired) {
    Recruit(1);
    Begin();
    Character& character = Crew(1);
    character.Stamina = 3;
    Send(character, 12);
    Pass(3);
    EXPECT_EQ(character.X, 12.5 + 3 * 2);
    EXPECT_EQ(character.Stamina, 0);
    Pass(5);
    EXPECT_EQ(character.X, 12.5 + 3 * 2 + 5);
    character.Freeze = 1000;
    Pass(1);
    EXPECT_DOUBLE_EQ(character.X, 12.5 + 3 * 2 + 5 + 0.333);
    character.Freeze = 0;
    Pass(200);
    EXPECT_EQ(PlaceOf(character), "12:6,0 at 12.5");
    EXPECT_TRUE(RoomAt(12).YourBothCurrentTargetCharacters.Contains(1));
    EXPECT_TRUE(RoomAt(10).YourCurrentCharacters.empty());
}

TEST_F(CrewMovement, AClosedDoorSendsItBackOrLetsItWait) {
    Recruit(1);
    Begin();
    Character& character = Crew(1);
    const auto sendAndSet = [&](DoorState state) {
        Send(character, 12);
        Pass(20);
        Run<RoomUpdateOriginalDoorStateAction>(RoomAt(10), state);
    };
    sendAndSet(DoorState::Closed);
    Pass(400);
    EXPECT_EQ(character.TargetRoomId(), 10);
    EXPECT_EQ(PlaceOf(character), "10:0,0 at 12.5");
    sendAndSet(DoorState::Auto);
    EXPECT_EQ(character.TargetRoomId(), 10);  // it saw that there is no way

    sendAndSet(DoorState::Closed);
    for (int other = 101; other <= 106; ++other) RoomAt(10).YourTargetCharacters.Set(other, &character);
    Pass(200);
    EXPECT_EQ(character.CharacterMovementStatus, CharacterMovementStatus::WaitingForDoor);
    EXPECT_EQ(PlaceOf(character), "10:5,0 at 149.5 on its way");
    Run<RoomUpdateOriginalDoorStateAction>(RoomAt(10), DoorState::Open);
    Pass(50);
    EXPECT_EQ(PlaceOf(character), "12:6,0 at 12.5");
}

TEST_F(CrewMovement, AShutDoorAlsoStopsWhoMovesUpBehindIt) {
    Recruit(2);
    Begin();
    for (int id : {1, 2}) Send(Crew(id), 12);
    Pass(10);
    Run<RoomUpdateOriginalDoorStateAction>(RoomAt(10), DoorState::Closed);
    Send(Crew(1), 10);
    Pass(400);
    EXPECT_EQ(PlaceOf(Crew(2)), "10:1,0 at 37.5");
}

TEST_F(CrewMovement, ALiftDoesNotWaitForWhoStandsBehindAShutDoor) {
    Recruit(1);
    Begin();
    Character& character = Crew(1);
    Send(character, 15);
    PassUntil([&] { return character.CurrentGridRoom->Id == 15 && character.IsIdle(); });
    Send(character, 16);
    PassUntil([&] { return !Shaft().Characters.empty(); });
    Run<RoomUpdateOriginalDoorStateAction>(RoomAt(15), DoorState::Closed);
    for (int other : {101, 102}) RoomAt(15).YourTargetCharacters.Set(other, &character);
    PassUntil([&] { return character.CharacterMovementStatus == CharacterMovementStatus::WaitingForDoor; });
    EXPECT_TRUE(Shaft().Characters.empty());
    Run<RoomUpdateOriginalDoorStateAction>(RoomAt(15), DoorState::Open);
    Pass(400);
    EXPECT_EQ(PlaceOf(character), "16:9,0 at 12.5");
}

TEST_F(CrewMovement, RidesToTheOtherDeckAndBack) {
    Recruit(2);
    Begin();
    SendBothDown();
    Pass(600);
    EXPECT_EQ(PlaceOf(Crew(2)), "14:9,1 at 12.5");
    EXPECT_EQ(PlaceOf(Crew(1)), "14:10,1 at 37.5");
    EXPECT_TRUE(Shaft().Characters.empty());
    EXPECT_EQ(Shaft().LiftStatus, LiftStatus::Stand);
    for (int id : {1, 2}) Crew(id).Stamina = 1000, Send(Crew(id), 16);
    Pass(400);
    EXPECT_EQ(PlaceOf(Crew(1)), "16:9,0 at 12.5");
    EXPECT_EQ(PlaceOf(Crew(2)), "16:10,0 at 37.5");
}

TEST_F(CrewMovement, AnotherTargetEndsOrChangesTheRide) {
    Recruit(2);
    Begin();
    SendBothDown();
    PassUntil([&] { return Shaft().Characters.size() == 2; });
    Character &served = Crew(2), &waiting = Crew(1);
    Send(waiting, 10);  // needs no lift any more
    EXPECT_EQ(Shaft().Characters, std::vector{&served});
    PassUntil([&] { return served.CharacterMovementStatus == CharacterMovementStatus::MovingByLift; });
    Send(served, 16);  // opposite, on the same deck
    Pass(300);
    EXPECT_EQ(PlaceOf(served), "16:9,0 at 12.5");
    EXPECT_EQ(PlaceOf(waiting), "10:0,0 at 12.5");
    EXPECT_TRUE(Shaft().Characters.empty());
    EXPECT_EQ(Shaft().LiftStatus, LiftStatus::Stand);
}

TEST_F(CrewMovement, TheLiftGoesOnWhenABoarderIsCalledHomeFromIt) {
    Recruit(1);
    const int boarderId = TwoShips::Recruit(2, R"({"HealthPoint":50})");
    Build(2, 21, 4, 0, 6);
    Begin();
    Character &boarder = Crew(boarderId), &waiting = Crew(1);
    boarder.CurrentOnShip = State().GetShipById(1);
    Board(boarder, RoomAt(16));
    boarder.XInGrid = 9;
    Send(waiting, 14);
    PassUntil([&] { return waiting.CurrentGridRoom->Id == 12; });
    Send(boarder, 14);
    PassUntil([&] {
        return Shaft().Characters.size() == 2 &&
               boarder.CharacterMovementStatus == CharacterMovementStatus::MovingByLift;
    });
    Pass(5);
    Send(boarder, 20);
    EXPECT_EQ(boarder.CharacterMovementStatus, CharacterMovementStatus::Stand);  // and fights
    Pass(600);
    EXPECT_EQ(PlaceOf(waiting), "14:9,1 at 12.5");
    Send(boarder, 12);  // after all
    Pass(600);
    EXPECT_EQ(PlaceOf(boarder), "12:7,0 at 37.5");
}

TEST_F(CrewMovement, TheOthersCloseTheGap) {
    Recruit(3);
    Begin();
    EXPECT_EQ(PlaceOf(Crew(3)), "10:2,0 at 62.5");
    Send(Crew(1), 12);
    Pass(300);
    EXPECT_EQ(PlaceOf(Crew(2)), "10:0,0 at 12.5");
    EXPECT_EQ(PlaceOf(Crew(3)), "10:1,0 at 37.5");
}

TEST_F(CrewMovement, InAWallNobodyClosesTheGap) {
    Recruit(2);
    Room& wall = Build(1, 17, 5, 3, 0);
    Begin();
    for (int id : {1, 2}) {
        Crew(id).SetTargetRoomId(wall.Id);
        Run<UpdateCharacterCurrentGridRoomAction>(Crew(id), &RoomAt(wall.Id));
        Crew(id).XInGrid = id - 1, Crew(id).YInGrid = 3;
    }
    Run<UpdateCharacterBattleHpAction>(Crew(1), 0);
    EXPECT_TRUE(Crew(2).IsIdle());
}

// One of them gives up a place for which the other waits behind a shut door.
TEST_F(CrewMovement, WhoWaitsAtADoorTakesAnotherWay) {
    Build(1, 30, 2, 4, 0), Build(1, 31, 3, 4, 1), Build(1, 32, 4, 4, 3), Build(1, 33, 3, 4, 5), Build(1, 34, 2, 4, 7);
    Build(1, 35, 2, 5, 0), Build(1, 36, 1, 5, 1), Build(1, 37, 2, 5, 7);
    Recruit(2);
    Begin();
    for (int id : {1, 2}) {
        Crew(id).SetTargetRoomId(31);
        Run<UpdateCharacterCurrentGridRoomAction>(Crew(id), &RoomAt(31));
        Crew(id).XInGrid = 1, Crew(id).YInGrid = 4;
    }
    for (int id : {1, 2}) Send(Crew(id), 33);
    Run<RoomUpdateOriginalDoorStateAction>(RoomAt(32), DoorState::Closed);
    for (int other : {101, 102}) RoomAt(31).YourTargetCharacters.Set(other, &Crew(1));
    PassUntil([&] { return Crew(2).CharacterMovementStatus == CharacterMovementStatus::WaitingForDoor; });
    Send(Crew(1), 36);
    Pass(1000);
    EXPECT_EQ(Crew(2).CurrentGridRoom->Id, 33);
}

TEST_F(CrewMovement, TwoSentTogetherBothArrive) {
    Recruit(2);
    Begin();
    for (int id : {1, 2}) Send(Crew(id), 14);
    Pass(800);
    EXPECT_EQ(PlaceOf(Crew(1)), "14:9,1 at 12.5");
    EXPECT_EQ(PlaceOf(Crew(2)), "14:10,1 at 37.5");
}

TEST_F(CrewMovement, NobodyIsSentIntoAFullRoom) {
    Recruit(3);
    Begin();
    for (int id : {1, 2, 3}) Send(Crew(id), 12);
    EXPECT_EQ(Crew(2).Path.back(), (PathFinding::Position{7, 0}));
    EXPECT_NE(Crew(3).TargetRoomId(), 12);
    EXPECT_TRUE(Crew(3).IsTargetAIActive);
    EXPECT_FALSE(Crew(2).IsTargetAIActive);
    for (int boarder : {101, 102}) RoomAt(16).EnemyTargetCharacters.Set(boarder, &Crew(1));
    Send(Crew(3), 16);
    EXPECT_NE(Crew(3).TargetRoomId(), 16);
}

TEST_F(CrewMovement, NobodyIsSentIntoALift) {
    Recruit(1);
    Begin();
    Send(Crew(1), 13);
    EXPECT_EQ(Crew(1).TargetRoomId(), 10);
    EXPECT_TRUE(Crew(1).IsTargetAIActive);
}

TEST_F(CrewMovement, TheFrozenFollowTheirOrderLater) {
    Recruit(1);
    Begin();
    Character& character = Crew(1);
    character.FreezeFrame = 5;
    Command command;
    command.CommandType = BattleCommandType::SetTarget;
    command.CharacterId = character.Id;
    command.TargetRoomId = 12;
    character.GamePlayer->AddCommand(command);
    Pass(3);
    EXPECT_EQ(character.TargetRoomId(), 10);
    Pass(3);
    EXPECT_EQ(character.TargetRoomId(), 12);
}

TEST_F(CrewMovement, TheNearestRoomIsChosen) {
    Recruit(1);
    Begin();
    Character& character = Crew(1);
    Run<PickNearestRoomFromCandidateRoomsAction>(character, RoomList{&RoomAt(14), &RoomAt(12), &RoomAt(16)});
    EXPECT_EQ(character.Path.back(), (PathFinding::Position{6, 0}));
    EXPECT_EQ(character.TargetRoomId(), 12);
    EXPECT_TRUE(RoomAt(16).YourTargetCharacters.empty());
}

TEST_F(CrewMovement, WhoIsCalledHomeWaitsForTheTeleport) {
    Recruit(1);
    Begin();
    Character& character = Crew(1);
    character.CurrentOnShip = State().GetShipById(2);
    Board(character, RoomAt(20));
    Send(character, 14);
    EXPECT_EQ(character.CharacterMovementStatus, CharacterMovementStatus::Stand);
    EXPECT_TRUE(character.HasNoPath());
    EXPECT_TRUE(RoomAt(20).EnemyTargetCharacters.empty());
    EXPECT_EQ(RoomAt(15).BackUsingTeleportCharacters, std::vector{&character});
    ASSERT_FALSE(character.PathAfterTeleport.empty());
    EXPECT_EQ(character.PathAfterTeleport.front(), (PathFinding::Position{7, 1}));
    EXPECT_EQ(character.PathAfterTeleport.back(), (PathFinding::Position{9, 1}));
}

}  // namespace
}  // namespace SharedModel
