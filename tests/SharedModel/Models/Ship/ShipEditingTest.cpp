#include <gmock/gmock.h>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAction.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

using testing::ElementsAre;
using testing::IsEmpty;

class ShipEditing : public testing::Test {
protected:
    static constexpr int Small = 1, Hall = 2, Lift = 3, Mine = 4, Bedroom = 5, Oxygen = 6;

    ShipEditing() {
        InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"Rows":4,"Columns":6,"Mask":"111112111112111111111110"}})");
        InstallDesigns<RoomDesign>(R"({
            "1":{"Id":1,"Rows":1,"Columns":1,"SupportedGridTypes":1},
            "2":{"Id":2,"Rows":2,"Columns":2,"SupportedGridTypes":1,"ConstructionTime":60,"Capacity":10},
            "3":{"Id":3,"Rows":1,"Columns":1,"RoomType":4},
            "4":{"Id":4,"Rows":1,"Columns":1,"SupportedGridTypes":2,"ManufactureRate":1,"ManufactureCapacity":99},
            "5":{"Id":5,"Rows":1,"Columns":2,"RoomType":5,"SupportedGridTypes":1},
            "6":{"Id":6,"Rows":1,"Columns":1,"RoomType":33}})");
        InstallDesigns<RoomDesignAction>(R"({
            "1":{"Id":1,"RoomDesignId":1,"RoomDesignActionIndex":2,"ConditionTypeId":3,"ActionTypeId":4},
            "2":{"Id":2,"RoomDesignId":1,"RoomDesignActionIndex":1,"ConditionTypeId":1,"ActionTypeId":2}})");
    }

    // "fitted", "stored", "moved" or "refused".
    std::string Move(int roomId, int column, int row) {
        bool intoShip, intoInventory;
        const bool done = Ship->MoveAndValidateRoomLayout(roomId, column, row, intoShip, intoInventory);
        return intoShip ? "fitted" : intoInventory ? "stored" : done ? "moved" : "refused";
    }
    std::string PlaceOf(int roomId) const {
        const RoomLayout* place = Ship->FindRoomLayout(roomId);
        return place ? std::to_string(place->Row) + "," + std::to_string(place->Column) : "inventory";
    }
    Character& AddCrew(int id) {
        if (!Ship->Characters) Ship->Characters = MakeList<Character>();
        Ship->Characters->push_back(std::make_shared<Character>());
        Ship->Characters->back()->Id = id;
        return *Ship->Characters->back();
    }
    std::vector<int> CrewIn(int roomId) const {
        std::vector<int> ids;
        for (const auto& [id, layout] : Ship->FindRoomLayout(roomId)->CharacterLayouts) ids.push_back(id);
        return ids;
    }
    // "action(index)" for each command.
    static std::string Commands(const std::vector<AILayout>& commands) {
        std::string text;
        for (const AILayout& command : commands)
            text += std::to_string(command.ActionTypeId) + "(" + std::to_string(command.ActionIndex) + ")";
        return text;
    }

    std::shared_ptr<SharedModel::Ship> Ship = MakeShip();
};

TEST_F(ShipEditing, ABedroomIsStoredUnlessSomebodyNeedsIt) {
    InstallDesigns<RoomDesign>(R"({"5":{"Id":5,"Rows":1,"Columns":2,"RoomType":5,"Capacity":1}})");
    PlaceRoom(*Ship, 10, Bedroom, 0, 0);
    EXPECT_TRUE(Ship->WhyNotStored(*Ship->GetRoom(10))) << "there is no other";
    PlaceRoom(*Ship, 20, Bedroom, 1, 0);
    for (const int id : {1, 2}) {
        AddCrew(id);
        Ship->FindRoomLayout(10)->CharacterLayouts.Set(id, std::make_shared<CharacterLayout>());
    }
    Ship->Characters->back()->OwnerShipId = 4711;
    EXPECT_TRUE(Ship->WhyNotStored(*Ship->GetRoom(20))) << "guests count, too";
    Ship->FindRoomLayout(10)->CharacterLayouts.Erase(2);
    EXPECT_FALSE(Ship->WhyNotStored(*Ship->GetRoom(20)));
}

TEST_F(ShipEditing, ARoomFitsOnFreeCellsOfItsKind) {
    PlaceRoom(*Ship, 1, Hall, 0, 0);
    PlaceRoom(*Ship, 2, Lift, 2, 2);
    const struct {
        int Design, Row, Column;
        bool Fits;
    } cases[] = {{Small, 1, 1, false}, {Small, 2, 1, true}, {Small, 0, 6, false}, {Small, -1, 0, false},
                 {Small, 0, 5, false}, {Mine, 0, 5, true},  {Mine, 3, 5, false},  {Hall, 0, 1, false},
                 {Hall, 0, 2, true},   {Hall, 2, 3, true},  {Hall, 2, 4, false},  {Hall, 3, 0, false},
                 {Lift, 2, 1, false},  {Lift, 2, 3, false}, {Lift, 3, 2, true},   {Lift, 3, 1, true},
                 {Small, 2, 3, true},  {99, 2, 0, false}};
    for (const auto& [design, row, column, fits] : cases)
        EXPECT_EQ(Ship->CanPlaceIntoShip(design, column, row), fits) << design << " " << row << ", " << column;
    EXPECT_TRUE(Ship->CanPlaceIntoShip(Hall, 1, 0, 1));
}

TEST_F(ShipEditing, RoomsMoveBetweenCellsAndTheInventory) {
    PlaceRoom(*Ship, 1, Hall, 0, 0);
    AddRoom(*Ship, 2, Small);
    EXPECT_EQ(Move(1, 0, 0), "moved");
    EXPECT_EQ(Move(1, 1, 0), "moved");
    EXPECT_EQ(Move(2, 1, 0), "refused");
    EXPECT_EQ(Move(2, 2, 1), "refused");
    EXPECT_EQ(Move(2, 0, 0), "fitted");
    EXPECT_EQ(Commands(Ship->FindRoomLayout(2)->AILayouts), "2(0)4(1)");
    EXPECT_EQ(Move(9, 0, 0), "refused");
    PlaceRoom(*Ship, 8, Small, 3, 0);
    Ship->Rooms->pop_back();
    EXPECT_EQ(Move(2, 0, 3), "refused") << "a place without its room";
    Ship->RemoveRoomLayout(8);

    // What the room was told and who stood in it outlives the time in the inventory.
    Ship->AddRoomLayoutAction(2, 8, 9);
    Character& character = AddCrew(5);
    EXPECT_TRUE(Ship->MoveCharacterLayout(0, 2, 5));
    Ship->AddCharacterLayoutAction(2, 5, 6, 7);
    EXPECT_EQ(Move(2, -1, -1), "stored");
    EXPECT_EQ(Move(2, -1, -1), "stored");
    EXPECT_EQ(PlaceOf(2), "inventory");
    EXPECT_EQ(Commands(character.PreviousCharacterLayoutJson->AILayouts), "7(0)");
    EXPECT_EQ(Move(2, 0, 3), "fitted");
    EXPECT_EQ(Commands(Ship->FindRoomLayout(2)->AILayouts), "2(0)4(1)9(2)");
    EXPECT_THAT(CrewIn(2), IsEmpty());
}

TEST_F(ShipEditing, AStoredRoomKeepsWhatItMadeByTheClockOfTheServer) {
    const Core::ManualClock clock(DateTime::Of(2026, 1, 10));
    TestPlayer player;
    player.TimeDifference = 3600;  // the device is late
    Room& mine = PlaceRoom(*Ship, 1, Mine, 0, 5);
    mine.ManufactureStartDate = clock.Now.AddSeconds(3600 - 40);
    EXPECT_EQ(Move(1, -1, -1), "stored");
    EXPECT_EQ(mine.Manufactured, 40);
}

TEST_F(ShipEditing, RoomsSwapOnlyWhereBothFit) {
    Room& hall = PlaceRoom(*Ship, 1, Hall, 0, 0);
    Room& small = PlaceRoom(*Ship, 2, Small, 2, 0);
    Room& other = PlaceRoom(*Ship, 3, Small, 3, 3);
    Room& stored = AddRoom(*Ship, 4, Small);
    Room& storedHall = AddRoom(*Ship, 5, Hall);
    EXPECT_FALSE(Ship->SwapRoomLayout(hall, small));
    EXPECT_FALSE(Ship->SwapRoomLayout(stored, storedHall));
    EXPECT_TRUE(Ship->SwapRoomLayout(small, other));
    EXPECT_EQ(PlaceOf(2) + " " + PlaceOf(3), "3,3 2,0");
    EXPECT_FALSE(Ship->SwapRoomLayout(PlaceRoom(*Ship, 6, Mine, 0, 5), small)) << "only a mine may stand there";
    EXPECT_EQ(PlaceOf(6) + " " + PlaceOf(2), "0,5 3,3");
    EXPECT_TRUE(Ship->SwapRoomLayout(stored, hall));
    EXPECT_EQ(PlaceOf(4) + " " + PlaceOf(1), "0,0 inventory");
    EXPECT_FALSE(Ship->SwapRoomLayout(small, storedHall)) << "it does not fit into the last row";
    EXPECT_EQ(PlaceOf(2) + " " + PlaceOf(5), "3,3 inventory");
}

TEST_F(ShipEditing, ConstructionTakesItsTime) {
    const Core::ManualClock clock(DateTime::Of(2026, 1, 10));
    Room& hall = AddRoom(*Ship, 1, Hall);
    Room& bedroom = AddRoom(*Ship, 2, Bedroom);
    EXPECT_FALSE(Ship->UpgradeAndValidateRoomLayout(hall));
    EXPECT_TRUE(Ship->BuildAndValidateRoomLayout(hall, 0, 0));
    EXPECT_FALSE(Ship->BuildAndValidateRoomLayout(hall, 2, 0));
    EXPECT_EQ(Ship->FindRoomLayout(1)->RoomLayoutStatus, RoomStatus::Building);
    EXPECT_EQ(Ship->FindRoomLayout(1)->ConstructionEndDate, clock.Now.AddSeconds(60));
    EXPECT_TRUE(Ship->BuildAndValidateRoomLayout(bedroom, 2, 0));
    EXPECT_EQ(Ship->FindRoomLayout(2)->RoomLayoutStatus, RoomStatus::Normal);
    EXPECT_FALSE(Ship->FindRoomLayout(2)->ConstructionEndDate);

    EXPECT_TRUE(Ship->UpgradeAndValidateRoomLayout(bedroom));
    EXPECT_TRUE(Ship->HasRoomOfType(RoomType::Bedroom));
    EXPECT_EQ(Ship->TotalDroneInUse(), 2);
    EXPECT_TRUE(Ship->SetRoomLayoutStatus(2, RoomStatus::Building, {}));
    EXPECT_FALSE(Ship->HasRoomOfType(RoomType::Bedroom));
}

TEST_F(ShipEditing, TheWayToOxygenIsTheShortest) {
    for (int column = 0; column < 3; ++column) PlaceRoom(*Ship, 10 + column, column ? Small : Oxygen, 0, column);
    for (int column = 0; column < 3; ++column) PlaceRoom(*Ship, 20 + column, Small, 1, column);
    Room& alone = PlaceRoom(*Ship, 30, Small, 3, 0);
    Ship->GenerateConnectedRooms(true);
    std::vector<int> path;
    for (Room* room : Ship->GetListConnectedRoomToOxygenFromTargetRoomLayout(*Ship->FindRoomLayout(21)))
        path.push_back(room->Id);
    EXPECT_THAT(path, testing::AnyOf(ElementsAre(10, 11, 21), ElementsAre(10, 20, 21)));
    EXPECT_THAT(Ship->GetListConnectedRoomToOxygenFromTargetRoomLayout(*alone.RoomLayout), IsEmpty());
}

TEST_F(ShipEditing, CrewStandsInOnePlaceAndNeedsAColumn) {
    PlaceRoom(*Ship, 1, Bedroom, 0, 0);
    PlaceRoom(*Ship, 2, Small, 1, 0);
    for (int id : {5, 6, 7}) AddCrew(id);
    EXPECT_TRUE(Ship->MoveCharacterLayout(0, 1, 5));
    EXPECT_TRUE(Ship->MoveCharacterLayout(0, 1, 6));
    EXPECT_FALSE(Ship->MoveCharacterLayout(0, 1, 7));
    EXPECT_FALSE(Ship->MoveCharacterLayout(0, 2, 8)) << "nobody has this id";
    EXPECT_TRUE(Ship->MoveCharacterLayout(1, 1, 5));
    EXPECT_THAT(CrewIn(1), ElementsAre(5, 6));
    EXPECT_TRUE(Ship->MoveCharacterLayout(0, 2, 5)) << "it leaves the room in which it stands";
    EXPECT_THAT(CrewIn(1), ElementsAre(6));
    EXPECT_FALSE(Ship->MoveCharacterLayout(1, 2, 6));
    EXPECT_TRUE(Ship->MoveCharacterLayout(2, 0, 5));
    EXPECT_TRUE(Ship->MoveCharacterLayout(1, 2, 6));
    EXPECT_THAT(CrewIn(2), ElementsAre(6));
}

TEST_F(ShipEditing, CrewComesBackWithWhatIsStillFree) {
    // A pet and a weapon.
    InstallDesigns<ItemDesign>(
        R"({"40":{"Id":40,"ItemSubType":32,"CharacterTraitDesignId":8},"41":{"Id":41,"ItemSubType":8}})");
    PlaceRoom(*Ship, 1, Bedroom, 0, 0);
    AddItem(*Ship, 3, 41, 1);
    AddItem(*Ship, 4, 40, 1);
    AddCrew(6);
    Character& character = AddCrew(5);
    character.PreviousCharacterLayoutJson->ItemLayouts = {{3, 41}, {4, 40}, {4, 40}, {9, 40}};
    character.CharacterLookJson = std::make_shared<CharacterLookJson>();
    character.CharacterLookJson->WeaponCharacterTraitDesignId = 7;
    Ship->MoveCharacterLayout(0, 1, 6);
    Ship->GetCharacterLayout(6)->ItemLayouts = {{3, 41}};
    Ship->MoveCharacterLayout(0, 1, 5);
    const std::vector<ItemLayout>& worn = Ship->GetCharacterLayout(5)->ItemLayouts;
    ASSERT_EQ(worn.size(), 1u);
    EXPECT_EQ(worn[0].Id, 4);
    EXPECT_EQ(character.CharacterLookJson->PetCharacterTraitDesignId, 8);
    EXPECT_FALSE(character.CharacterLookJson->WeaponCharacterTraitDesignId) << "somebody else has it now";
}

TEST_F(ShipEditing, CommandsKeepTheirOrder) {
    PlaceRoom(*Ship, 1, Small, 0, 0);
    AddCrew(5);
    Ship->MoveCharacterLayout(0, 1, 5);
    std::vector<AILayout>& room = Ship->FindRoomLayout(1)->AILayouts;
    std::vector<AILayout>& crew = Ship->GetCharacterLayout(5)->AILayouts;
    const auto reset = [&] { room = crew = {{0, 1, 1}, {1, 1, 2}, {2, 1, 3}}; };
    const struct {
        std::function<bool()> Change;
        const char *Room, *Crew;
    } cases[] = {
        {[&] { return Ship->RemoveRoomLayoutAction(1, 1) && Ship->RemoveCharacterLayoutAction(1, 5, 1); }, "1(0)3(1)",
         "1(0)3(2)"},
        {[&] { return Ship->SwapRoomLayoutAction(1, 0, 2) && Ship->SwapCharacterLayoutAction(1, 5, 0, 2); },
         "3(2)2(1)1(0)", "3(2)2(1)1(0)"},
        {[&] { return Ship->MoveRoomLayoutAction(1, 0, 2) && Ship->MoveCharacterLayoutAction(1, 5, 2, 0); },
         "2(0)3(1)1(2)", "3(0)1(1)2(2)"},
        {[&] { return Ship->EditRoomLayoutAction(1, 2, 4, 9) && Ship->AddCharacterLayoutAction(1, 5, 4, 9); },
         "1(0)2(1)9(2)", "1(0)2(1)3(2)9(3)"},
    };
    for (const auto& [change, ofRoom, ofCrew] : cases) {
        reset();
        EXPECT_TRUE(change());
        EXPECT_EQ(Commands(room), ofRoom);
        EXPECT_EQ(Commands(crew), ofCrew);
    }
    EXPECT_FALSE(Ship->RemoveRoomLayoutAction(1, 3));
    EXPECT_FALSE(Ship->MoveCharacterLayoutAction(1, 5, -1, 0));
    EXPECT_FALSE(Ship->AddRoomLayoutAction(2, 1, 1));
}

// ---- Saved layouts ----

class ShipLayouts : public ShipEditing {
protected:
    ShipLayouts() {
        InstallDesigns<ResearchDesign>(
            R"({"1":{"Id":1,"ResearchDesignType":12,"Argument":2},"2":{"Id":2,"ResearchDesignType":2,"Argument":9}})");
        InstallDesigns<ItemDesign>(R"({"40":{"Id":40,"ItemType":11},
            "41":{"Id":41,"ItemType":11,"ParentItemDesignId":40}, "50":{"Id":50,"ItemType":3,"BuildTime":100,"ItemSpace":1}})");
        Ship->Researches = MakeList<Research>();
        for (int id : {1, 2}) {
            Ship->Researches->push_back(std::make_shared<Research>());
            Ship->Researches->back()->ResearchDesignId = id;
            Ship->Researches->back()->ResearchState = ResearchState::Completed;
        }
        Ship->ActiveLayout()->Id = 100;
        Ship->ActiveLayout()->ShipId = Ship->Id;
    }
    ShipLayout& Buy(int id) {
        ShipLayout& bought = *Ship->BuyShipLayout().PurchasedShipLayout;
        bought.Id = id;
        return bought;
    }
};

TEST_F(ShipLayouts, AreBoughtSavedRenamedAndDeleted) {
    PlaceRoom(*Ship, 1, Hall, 0, 0);
    EXPECT_EQ(Buy(101).Name, "Layout_2");
    EXPECT_EQ(Buy(102).Name, "Layout_3");
    EXPECT_EQ(Ship->BuyShipLayout().Message, "Ship Layout reach limit");
    Move(1, 2, 0);
    EXPECT_EQ(Ship->ShipLayouts->at(1)->GetRoomLayout(1)->Column, 0);
    EXPECT_TRUE(Ship->SaveShipLayout(101).IsSuccess);
    EXPECT_EQ(Ship->ShipLayouts->at(1)->GetRoomLayout(1)->Column, 2);
    EXPECT_EQ(Ship->SaveShipLayout(100).Message, "Ship Layout is not found") << "the active layout is no template";
    EXPECT_EQ(Ship->EditShipLayoutName(100, "Home").EditedShipLayout->Name, "Home");
    EXPECT_FALSE(Ship->DeleteShipLayout(100).IsSuccess);
    EXPECT_TRUE(Ship->DeleteShipLayout(101).IsSuccess);
    EXPECT_EQ(Ship->ShipLayouts->size(), 2u);
}

TEST_F(ShipLayouts, AreStockedWithWhatTheShipHas) {
    Core::ManualClock clock(DateTime::Of(2026, 1, 10));
    RoomLayout& gun = *PlaceRoom(*Ship, 1, Hall, 0, 0).RoomLayout;
    Item& newer = AddItem(*Ship, 3, 41, 2);
    const Item& older = AddItem(*Ship, 4, 40, 1);
    AddCrew(5);
    Ship->MoveCharacterLayout(0, 1, 5);
    gun.AmmoLayout->AddAmmo(50, 10);
    gun.ItemLayouts = {{3, 41}, {3, 41}};
    Buy(101);
    gun.AmmoLayout->Ammo.SetItemCount(50, 6);
    gun.AmmoLayout->AddManufactureAmmo(50, 1);
    newer.Quantity = 1;
    Ship->Characters->clear();

    EXPECT_EQ(Ship->ValidateShipLayoutChange(*Ship->ShipLayouts->at(1)).ApplicablePercentage, 1);
    const LoadShipLayoutResult result = Ship->LoadShipLayout(101);
    EXPECT_EQ(result.Message, "Ship layout successfully loaded");
    EXPECT_EQ(Ship->ActiveLayout(), result.LoadedShipLayout);
    EXPECT_EQ(result.PreviousShipLayout->ShipLayoutType, ShipLayoutType::TEMPLATE);
    clock.Now = clock.Now.AddSeconds(100);  // nobody looks at the room meanwhile
    const RoomLayout& loaded = *Ship->GetRoomLayout(1);
    EXPECT_EQ(loaded.AmmoLayout->Ammo.ItemCount(50), 7) << "with the one that was ordered";
    EXPECT_EQ(loaded.AmmoLayout->AmmoUsed.ItemCount(50), 3) << "rearming pays for the rest";
    ASSERT_EQ(loaded.ItemLayouts.size(), 2u);
    EXPECT_EQ(loaded.ItemLayouts[0].Id, newer.Id);
    EXPECT_EQ(loaded.ItemLayouts[1].Id, older.Id);
    EXPECT_EQ(newer.Quantity + older.Quantity, 2);
    EXPECT_THAT(CrewIn(1), IsEmpty());
}

TEST_F(ShipLayouts, LeaveGuestsAsTheyCame) {
    PlaceRoom(*Ship, 1, Hall, 0, 0);
    AddCrew(5).OwnerShipId = Ship->Id + 1;
    Ship->MoveCharacterLayout(0, 1, 5);
    Ship->GetCharacterLayout(5)->ItemLayouts = {{3, 41}};
    Buy(101);
    Ship->GetCharacterLayout(5)->ItemLayouts = {{4, 40}};  // their owner has dressed them anew
    Ship->LoadShipLayout(101);
    EXPECT_EQ(Ship->GetCharacterLayout(5)->ItemLayouts.front().Id, 4);
}

TEST_F(ShipLayouts, KeepWhatIsUnderConstruction) {
    const Core::ManualClock clock(DateTime::Of(2026, 1, 10));
    Room& hall = PlaceRoom(*Ship, 1, Hall, 0, 0);
    PlaceRoom(*Ship, 2, Small, 2, 0);
    ShipLayout& saved = Buy(101);
    Ship->UpgradeAndValidateRoomLayout(hall);
    const auto valid = Ship->ValidateShipLayoutChange(saved);
    EXPECT_EQ(valid.ValidatedRoomLayouts.size(), 2u);
    EXPECT_EQ(saved.GetRoomLayout(1)->RoomLayoutStatus, RoomStatus::Normal) << "a check changes nothing";

    PlaceRoom(*Ship, 3, Small, 3, 0, RoomStatus::Building);
    const auto conflict = Ship->ValidateShipLayoutChange(saved);
    EXPECT_EQ(conflict.ApplicablePercentage, 0.5);
    EXPECT_EQ(conflict.ConflictingRoomLayouts.at(0)->Id, 3);
    EXPECT_TRUE(conflict.ValidatedRoomLayouts.empty());
    EXPECT_FALSE(Ship->LoadShipLayout(101).IsSuccess);

    Ship->RemoveRoomLayout(3);
    EXPECT_TRUE(Ship->LoadShipLayout(101).IsSuccess);
    EXPECT_EQ(Ship->FindRoomLayout(1)->RoomLayoutStatus, RoomStatus::Upgrading);
    EXPECT_EQ(Ship->FindRoomLayout(1)->ConstructionEndDate, clock.Now.AddSeconds(60));
}

}  // namespace SharedModel
