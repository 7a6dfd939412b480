#include <gmock/gmock.h>

#include "SharedModel/AssetIdSet.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/DroneResourceData.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

using testing::ElementsAre;

class ShipQuestions : public testing::Test {
protected:
    ShipQuestions() {
        InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"ShipLevel":3},"2":{"Id":2,"ShipLevel":2}})");
        InstallDesigns<ResearchDesign>(R"({
            "5":{"Id":5,"ResearchDesignType":2,"Argument":2},"6":{"Id":6,"ResearchDesignType":2,"Argument":4}})");
        Ship = *MakeShip();
        Ship.User = Player.Player.get();
        Ship.Characters = MakeList<Character>();
        Ship.Researches = MakeList<Research>();
    }
    void AddResearch(int designId) {
        Ship.Researches->push_back(std::make_shared<Research>());
        Ship.Researches->back()->ResearchDesignId = designId;
        Ship.Researches->back()->ResearchState = ResearchState::Completed;
    }

    Core::ManualClock Clock{DateTime::Of(2026, 1, 10)};
    const TestPlayer Player;
    SharedModel::Ship& Ship = *Player.PlayerShip;
};

TEST_F(ShipQuestions, DronesComeWithResearchAndWorkOnRoomsAndMines) {
    InstallDesigns<TaskDesign>(R"({"1":{"Id":1,"TaskCategory":11},"2":{"Id":2}})");
    InstallDesigns<RoomDesign>(R"({"7":{"Id":7,"RoomShortName":"Gun"},
                                   "8":{"Id":8,"UpgradeFromRoomDesignId":7,"Level":1,"ConstructionTime":90},
                                   "9":{"Id":9,"UpgradeFromRoomDesignId":7,"ConstructionTime":9000}})");
    EXPECT_EQ(Ship.GetTotalDroneCount(), 1);
    AddResearch(5);
    EXPECT_EQ(Ship.GetTotalDroneCount(), 2);
    Ship.ShipDesignId = 2;
    EXPECT_EQ(Ship.GetTotalDroneCount(), 1) << "a small ship has one whatever its research";

    Room& gun = PlaceRoom(Ship, 1, 7, 0, 0, RoomStatus::Upgrading);
    gun.RoomLayout->ConstructionEndDate = Clock.Now.AddSeconds(60);
    gun.UpgradeRoomDesignId = 8;
    PlaceRoom(Ship, 2, 7, 0, 0);
    for (int id : {1, 2}) {
        Ship.UserTasks[id] = std::make_shared<ORVTask>();
        Ship.UserTasks[id]->TaskDesignId = id;
        Ship.UserTasks[id]->TaskStatus = TaskStatus::OnGoing;
    }
    EXPECT_EQ(Ship.TotalDroneInUse(), 2);

    const std::vector<DroneResourceData> rows = ShipQueries::GetDroidResourcesData();
    std::vector<PopupItemCellStatus> states;
    for (const DroneResourceData& row : rows) states.push_back(row.CellStatus);
    using enum PopupItemCellStatus;
    ASSERT_THAT(states, ElementsAre(InProgress, InProgress, VacantBuy, Vacant));
    EXPECT_EQ(rows[0].TitleText, "Gun - Upgrading");
    EXPECT_EQ(rows[0].OperationStartTime, Clock.Now.AddSeconds(-30));
    EXPECT_EQ(rows[1].TitleText, "Digging");
    gun.UpgradeRoomDesignId = 9;
    EXPECT_EQ(ShipQueries::GetDroidResourcesData()[0].OperationStartTime, Clock.Now.AddSeconds(60 - 3600))
        << "a switch takes an hour at most";
    Clock.Now = *rows[1].OperationEndTime;
    EXPECT_EQ(Ship.TotalDroneInUse(), 1) << "it comes home by itself";
}

TEST_F(ShipQuestions, ATaskNeedsItsTimeAndItsRequirement) {
    InstallDesigns<TaskDesign>(R"({
        "1":{"Id":1,"ObjectiveType":4,"AvailableFrom":"2026-01-01T00:00:00Z","AvailableTo":"2026-02-01T00:00:00Z",
             "ProgressableString":"shiplevel>=3"}})");
    ORVTask task;
    task.TaskDesignId = 1;
    EXPECT_TRUE(Ship.CanProgressTask(task, "", ObjectiveType::UpgradeRoomCount));
    EXPECT_FALSE(Ship.CanProgressTask(task, "", ObjectiveType::Scan));
    Ship.ShipDesignId = 2;
    EXPECT_FALSE(Ship.CanProgressTaskBasicCheck(task));
    Ship.ShipDesignId = 1;
    Clock.Now = DateTime::Of(2026, 2, 2);
    EXPECT_FALSE(Ship.CanProgressTaskBasicCheck(task));
}

TEST_F(ShipQuestions, TheCouncilLimitsLentCrew) {
    InstallDesigns<RoomDesign>(R"({"16":{"Id":16,"RoomType":16,"ManufactureCapacity":2}})");
    int donated, most;
    EXPECT_FALSE(Ship.CanDonateCrewToAlliance(donated, most));
    EXPECT_EQ(std::pair(donated, most), std::pair(0, 2));
    AddRoom(Ship, 1, 16);
    Player.Player->VipExpiryDate = Clock.Now.AddDays(1);
    EXPECT_TRUE(Ship.CanDonateCrewToAlliance(donated, most));
    EXPECT_EQ(std::pair(donated, most), std::pair(0, 3));
}

TEST_F(ShipQuestions, WornItemsAreNotAvailable) {
    InstallDesigns<ItemDesign>(R"({"40":{"Id":40,"ItemType":5,"ItemSubType":32}})");
    InstallDesigns<RoomDesign>(R"({"7":{"Id":7,"Columns":2}})");
    AddItem(Ship, 3, 40, 1);
    EXPECT_TRUE(ShipQueries::HasItemsOfTypeAvailable(ItemSubType::EquipmentPet));
    EXPECT_FALSE(ShipQueries::HasItemsOfTypeAvailable(ItemSubType::EquipmentHead));
    Ship.Characters->push_back(std::make_shared<Character>());
    Ship.Characters->back()->Id = 5;
    PlaceRoom(Ship, 1, 7, 0, 0);
    Ship.MoveCharacterLayout(0, 1, 5);
    Ship.GetCharacterLayout(5)->ItemLayouts = {{3, 40}};
    EXPECT_FALSE(ShipQueries::HasItemsOfTypeAvailable(ItemSubType::EquipmentPet));
}

TEST_F(ShipQuestions, OnlyThePlayersShipLoadsWhatCanBeBought) {
    InstallDesigns<StarSystem>(R"({"9":{"Id":9}})");
    InstallDesigns<RoomDesign>(R"({
        "1":{"Id":1,"LogoAssetId":71}, "2":{"Id":2,"LogoAssetId":72,"UpgradeFromRoomDesignId":1,"Level":1},
        "3":{"Id":3,"LogoAssetId":73,"UpgradeFromRoomDesignId":1,"Level":1,"Flags":32},
        "4":{"Id":4,"LogoAssetId":74}})");
    InstallDesigns<RoomDesignPurchase>(R"({"1":{"Id":1,"RoomDesignId":1,"Level":3,"AvailabilityMask":1},
                                           "2":{"Id":2,"RoomDesignId":4,"Level":4,"AvailabilityMask":1}})");
    const auto assets = [](const SharedModel::Ship& ship) {
        std::vector<int> ids;
        for (int id : ship.GetPreloadAssetIdSet())
            if (id > 70 && id < 75) ids.push_back(id);
        return ids;
    };
    EXPECT_THAT(assets(Ship), ElementsAre(71, 72));
    EXPECT_THAT(assets(*MakeShip()), ElementsAre());
}

}  // namespace SharedModel
