#include <gtest/gtest.h>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

using Core::DateTime;

class ShipRecords : public testing::Test {
protected:
    ShipRecords() {
        InstallDesigns<ShipDesign>(
            R"({"1":{"Id":1,"Hp":40,"RepairTime":60,"ShipLevel":8,"ShipDesignName":"Kite","Rows":8,"Columns":10},
                "2":{"Id":2,"Hp":40,"ShipLevel":11}})");
        InstallDesigns<RoomDesign>(R"({"1":{"RoomType":32,"Capacity":10},"2":{"RoomType":5,"Rows":1,"Columns":2}})");
    }

    std::shared_ptr<SharedModel::Ship> Ship = MakeShip();
};

TEST_F(ShipRecords, TheActiveLayoutIsOneOfTheLayouts) {
    PlaceRoom(*Ship, 5, 2, 1, 3);
    Ship->ShipLayouts->push_back(std::make_shared<ShipLayout>());
    Ship->ShipLayouts->back()->ShipLayoutType = ShipLayoutType::TEMPLATE;
    Ship->ShipLayouts->front()->Id = 8;
    const auto read = Core::FromJson<SharedModel::Ship>(Ship->ToJson());
    EXPECT_EQ(read->ActiveLayout(), read->ShipLayouts->front());
    EXPECT_EQ(read->FindRoomLayout(5)->Column, 3);
    EXPECT_EQ(read->ToJson(), Ship->ToJson());

    read->SetActiveLayout(nullptr);
    read->ShipLayouts->erase(read->ShipLayouts->begin());
    EXPECT_EQ(read->ActiveLayout(), nullptr) << "templates are never active";
    EXPECT_EQ(read->GetRoomLayout(5), nullptr);
}

TEST_F(ShipRecords, CopiesValuesButNoLists) {
    SharedModel::Ship other;
    other.Id = 3;
    other.PowerScore = 250;
    other.Rooms = MakeList<Room>();
    other.ImpactActionType = ImpactActionType::Delete;
    int changes = 0;
    Ship->ModelChanged.Add([&] { ++changes; });
    const auto rooms = Ship->Rooms;
    Ship->CopyFrom(&other);
    Ship->CopyFrom(static_cast<const SharedModel::Ship*>(nullptr));
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(Ship->ModelVersion(), 1);
    EXPECT_EQ(Ship->PowerScore, 250);
    EXPECT_EQ(Ship->Rooms, rooms);
    EXPECT_FALSE(Ship->ImpactActionType);
}

TEST_F(ShipRecords, IsNamedAfterItsOwnerOrItsHull) {
    Ship->SetShipName("Wren");
    EXPECT_EQ(Ship->ShipName(), "");
    ORVUser user;
    user.UserName = "Ada";
    Ship->User = &user;
    EXPECT_EQ(Ship->ShipName(), "Wren");
    Ship->SetShipName("");
    EXPECT_EQ(Ship->ShipName(), "Ada");
    user.UserName = "Grace";
    EXPECT_EQ(Ship->ShipName(), "Grace") << "owners take other names";
    user.UserType = UserType::Mission;
    EXPECT_EQ(Ship->ShipName(), "Kite");
}

TEST_F(ShipRecords, MayOutliveItsOwner) {
    auto user = std::make_unique<ORVUser>();
    user->Ship = Ship;
    Ship->User = user.get();
    std::make_unique<ORVUser>(*user).reset();
    EXPECT_EQ(Ship->User, user.get()) << "only a copy went";
    user.reset();
    EXPECT_EQ(Ship->User, nullptr);
}

TEST_F(ShipRecords, TheHullRepairsItself) {
    PlaceRoom(*Ship, 1, 1, 0, 0);
    AddRoom(*Ship, 2, 1);
    EXPECT_EQ(Ship->MaxHp(), 5000);
    const DateTime start = DateTime::Of(2030, 1, 1);
    const struct {
        double Seconds, Hp;
    } cases[] = {{600, 20}, {3600, 50}, {-300, 10}};
    for (const auto& [seconds, hp] : cases) {
        Ship->Hp = 10, Ship->UpdateDate = start;
        EXPECT_EQ(Ship->UpdateShipHp(start.AddSeconds(seconds)), hp);
        EXPECT_EQ(Ship->UpdateDate, start.AddSeconds(std::max(seconds, 0.0)));
    }
    for (int withoutRepair : {2, 99}) {
        Ship->ShipDesignId = withoutRepair;
        Ship->Hp = 10;
        EXPECT_EQ(Ship->UpdateShipHp(start.AddSeconds(900)), 10) << withoutRepair;
    }
    EXPECT_EQ(Ship->ImmunityHours(), 12);
    Ship->ShipDesignId = 1;
    EXPECT_EQ(Ship->ImmunityHours(), 10);
}

TEST_F(ShipRecords, BattlesRunOnACopyOfTheirOwn) {
    PlaceRoom(*Ship, 1, 2, 0, 0);
    AddRoom(*Ship, 2, 2);
    PlaceRoom(*Ship, 3, 1, 0, 2);
    AddItem(*Ship, 9, 3, 70);
    Ship->Characters = MakeList<Character>();
    ORVUser user;
    user.UserName = "Ada";
    user.Email = "ada@example.com";
    Ship->User = &user;
    Ship->SetShipName("Wren");
    const std::string before = Ship->ToJson();

    const std::shared_ptr<SharedModel::Ship> battle = Ship->BattleClone();
    ASSERT_EQ(battle->Rooms->size(), 2);
    EXPECT_EQ((*battle->Rooms)[1]->Id, 3);
    EXPECT_EQ(battle->ShipLayouts, nullptr);
    EXPECT_EQ(battle->User->UserName, "Ada");
    EXPECT_TRUE(battle->User->Email.IsNullOrEmpty());
    for (const auto& room : *battle->Rooms) room->CapacityUsed = 5;
    battle->Items->front()->Quantity = 0;
    battle->FindRoomLayout(1)->Row = 7;
    battle->Rooms->clear();
    EXPECT_EQ(Ship->ToJson(), before);
    EXPECT_EQ(Ship->HideDetail()->ActiveLayout()->RoomLayouts().size(), 0);
}

TEST_F(ShipRecords, StandsOnTheBattleFieldByItsCentre) {
    EXPECT_FALSE(Ship->CenterPoint());
    Ship->SetCenterPoint({625, 275});
    EXPECT_EQ(Ship->TopLeftX(), 500);
    EXPECT_EQ(Ship->TopLeftY(), 375);
    EXPECT_EQ(Ship->CenterY(), 275);
}

}  // namespace SharedModel
