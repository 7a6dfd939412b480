#include <gmock/gmock.h>

#include "Core/Format.h"
#include "Core/Random.h"
#include "SharedModel/Apis/ApiBase.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"

namespace SharedModel {

using testing::ElementsAre;

struct RecordingNotifier : Notifier {
    std::vector<std::pair<std::string, const void*>> Sent;
    void Send(std::string_view notification, std::shared_ptr<const void> payload) override {
        Sent.emplace_back(notification, payload.get());
    }
};

class ShipMerges : public testing::Test {
protected:
    ShipMerges() { Services().Notifier = Notes; }
    ~ShipMerges() override { Services().Notifier = std::make_shared<Notifier>(); }

    // Merges a text as a response carries it, and tells by how much the ship's version rose.
    int64_t Merge(std::string_view json) {
        const int64_t before = Ship->ModelVersion();
        Last = std::make_shared<ApiResponseBase>();
        Core::ReadJson(json, *Last);
        Ship->UserImpactComesIn(*Last);
        return Ship->ModelVersion() - before;
    }

    std::shared_ptr<RecordingNotifier> Notes = std::make_shared<RecordingNotifier>();
    std::shared_ptr<SharedModel::Ship> Ship = MakeShip();
    std::shared_ptr<ApiResponseBase> Last;
};

TEST_F(ShipMerges, KeepsTheRecordsThatViewsWatch) {
    Item& gas = AddItem(*Ship, 1, 2, 100);
    Room& room = AddRoom(*Ship, 5, 1);
    EXPECT_EQ(Merge(R"({"ImpactedUserData":{"UpdatedItems":{"1":{"Id":1,"Quantity":7},"2":{"Id":2,"Quantity":3}},
                        "UpdatedRooms":{"5":{"Id":5,"Manufactured":9},"6":{"Id":6}}}})"),
              2);
    EXPECT_EQ(Ship->Items->front().get(), &gas);
    EXPECT_EQ(gas.Quantity, 7);
    EXPECT_EQ(gas.ModelVersion(), 1);
    EXPECT_EQ(Ship->GetRoom(5), &room);
    EXPECT_EQ(room.Manufactured, 9);
    EXPECT_EQ(room.ModelVersion(), 2);
    EXPECT_EQ(Ship->GetRoom(6)->ModelVersion(), 1);
    const auto& sent = Last->ImpactedUserData->UpdatedItems;
    EXPECT_THAT(Notes->Sent, ElementsAre(std::pair<std::string, const void*>("CurrentItemUpdated", sent->At(1).get()),
                                         std::pair<std::string, const void*>("NewItemAdded", Ship->GetItem(2))));

    Notes->Sent.clear();
    const std::shared_ptr<Item> removed = Ship->Items->front();
    EXPECT_EQ(Merge(R"({"ImpactedUserData":{"UpdatedItems":{"1":{"ipat":1},"77":{"ipat":1},"3":null}}})"), 1);
    EXPECT_EQ(Ship->Items->size(), 1);
    EXPECT_THAT(Notes->Sent, ElementsAre(std::pair<std::string, const void*>("ItemRemoved", removed.get())));
}

TEST_F(ShipMerges, NobodyWearsWhatIsGone) {
    const auto member = std::make_shared<Character>();
    member->Items = {&AddItem(*Ship, 1, 2, 1), &AddItem(*Ship, 2, 2, 1)};
    Ship->Characters = MakeList<Character>();
    Ship->Characters->push_back(member);
    Merge(R"({"ImpactedUserData":{"UpdatedItems":{"1":{"ipat":1}}}})");
    EXPECT_THAT(member->Items, ElementsAre(Ship->GetItem(2)));
}

TEST_F(ShipMerges, IgnoresWhatItIsToldToIgnore) {
    EXPECT_EQ(Merge(R"({"iuid":true,"ImpactedUserData":{"UpdatedRooms":{"6":{"Id":6}}}})"), 0);
    EXPECT_TRUE(Ship->Rooms->empty());
    EXPECT_EQ(Merge(R"({"iuid":false,"ImpactedUserData":{"UpdatedRooms":{}}})"), 1);
    EXPECT_EQ(Merge(R"({"ImpactedUserData":null})"), 0);
    EXPECT_EQ(Merge("{}"), 0);
}

TEST_F(ShipMerges, PlacesRoomsAndPutsThemAway) {
    PlaceRoom(*Ship, 5, 1, 2, 2);
    AddItem(*Ship, 9, 1, 1);
    const auto kept = Ship->FindRoomLayout(5);
    EXPECT_EQ(Merge(R"({"ImpactedUserData":{"UpdatedRoomLayouts":{
        "5":{"Id":5,"Row":4,"Column":1,"ItemLayouts":[{"Id":9,"DesignId":1},{"Id":10}]},
        "6":{"Id":6,"Row":0,"Column":3}, "7":{"Id":7,"Row":-1,"Column":-1}}}})"),
              1);
    EXPECT_EQ(Ship->FindRoomLayout(5), kept);
    EXPECT_EQ(kept->Row, 4);
    EXPECT_EQ(Ship->FindRoomLayout(6)->Column, 3);
    EXPECT_EQ(Ship->FindRoomLayout(7), nullptr);
    EXPECT_THAT(Notes->Sent, ElementsAre(std::pair<std::string, const void*>("CurrentItemUpdated", Ship->GetItem(9))));
    Merge(R"({"ImpactedUserData":{"UpdatedRoomLayouts":{"5":{"Id":5,"Column":-1},"6":{"ImpactActionType":1}}}})");
    EXPECT_TRUE(Ship->ActiveLayout()->RoomLayouts().empty());
}

TEST_F(ShipMerges, TasksAndMissionsGoByTheirOwnIds) {
    ORVUser user;
    Ship->User = &user;
    EXPECT_EQ(Merge(R"({"ImpactedUserData":{"UpdatedUserTasks":{"5":{"Id":7}}}})"), 1);
    EXPECT_EQ(Ship->UserTasks.size(), 1);
    EXPECT_TRUE(Ship->UserTasks.Contains(7));
    const char* finished =
        R"({"ImpactedUserData":{"UpdatedUserMissions":{"1":{"Id":1,"MissionDesignId":40,"IsFinished":true}}}})";
    Merge(finished);
    EXPECT_EQ(user.ModelVersion(), 1);
    EXPECT_EQ(Notes->Sent.back().first, "UserMissionDataUpdate");
    Merge(finished);
    EXPECT_EQ(user.ModelVersion(), 1) << "the mission was finished already";
    Merge(R"({"ImpactedUserData":{"UpdatedUserMissions":{"1":{"Id":1,"ipat":1},"2":{"Id":9,"ipat":1}}}})");
    EXPECT_TRUE(Ship->UserMissions.empty());
}

TEST_F(ShipMerges, OnlyTheOwnersShipAndAccountChange) {
    EXPECT_EQ(Merge(R"({"ImpactedUserData":{"UpdatedShips":{"70":{"Id":70}},"UpdatedUsers":{"4":{"Id":4}}}})"), 0);
    ORVUser user;
    user.Id = 4;
    user.Ship = Ship;
    Ship->User = &user;
    EXPECT_EQ(Merge(R"({"ImpactedUserData":{"UpdatedShips":{"71":{"Id":71}},"UpdatedUsers":{"5":{"Id":5}}}})"), 0);
    Merge(R"({"ImpactedUserData":{"UpdatedShips":{"70":{"Id":70,"StandardCharacterDraws":3}},
                                  "UpdatedUsers":{"4":{"Id":4,"UserName":"Ada"}}}})");
    EXPECT_EQ(Ship->StandardCharacterDraws, 3);
    EXPECT_EQ(user.UserName, "Ada");
    EXPECT_EQ(user.Ship, Ship);
    user.Ship = nullptr;
}

// Whoever watches the ship may drop records while a merge runs.
TEST_F(ShipMerges, WatchersMayChangeTheLists) {
    for (int id : {1, 2, 3}) AddRoom(*Ship, id, 1);
    Ship->Rooms->front()->ModelChanged.Add([&] { Ship->Rooms->clear(); });
    Merge(R"({"ImpactedUserData":{"UpdatedRooms":{"1":{"Id":1},"2":{"Id":2},"3":{"Id":3,"ipat":1}}}})");
    EXPECT_EQ(Ship->Rooms->size(), 1);
}

// Rooms and their places come and go in any order, some of them twice or never. The doors always fit what is there.
TEST_F(ShipMerges, SurvivesChangesInAnyOrder) {
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"Rows":4,"Columns":4}})");
    InstallDesigns<RoomDesign>(R"({"1":{"RoomType":5,"Rows":1,"Columns":2},"2":{"RoomType":4,"Rows":1,"Columns":1}})");
    Core::Random chance(7);
    size_t doors = 0;
    for (int round = 0; round < 2000; ++round) {
        const auto records = [&](std::string_view pattern) {
            std::string text;
            for (int i = chance.Next(4); i > 0; --i)
                text += Core::FormatText(pattern, text.empty() ? "" : ",", chance.Next(8), chance.Next(4) == 0 ? 1 : 0,
                                         chance.Next(3), chance.Next(6) - 1, chance.Next(6) - 1);
            return "{" + text + "}";
        };
        Merge(R"({"ImpactedUserData":{"UpdatedRooms":)" +
              records(R"({0}"{1}":{{"Id":{1},"ipat":{2},"RoomDesignId":{3}}})") + R"(,"UpdatedRoomLayouts":)" +
              records(R"({0}"{1}":{{"Id":{1},"ImpactActionType":{2},"Row":{4},"Column":{5}}})") + "}}");
        if (chance.Next(3) == 0) Ship->GenerateAStarMap();
        Ship->GenerateConnectedRooms(chance.Next(2) == 0);
        std::set<int> ids;
        for (const auto& room : *Ship->Rooms) EXPECT_TRUE(ids.insert(room->Id).second);
        Ship->GenerateConnectedRooms(true);
        doors += Ship->Doors.size();
        for (const auto& [id, door] : Ship->Doors)
            EXPECT_EQ(Ship->GetRoom(door->TopOrLeftRoom->Id), door->TopOrLeftRoom);
    }
    EXPECT_GT(doors, 100);
}

}  // namespace SharedModel
