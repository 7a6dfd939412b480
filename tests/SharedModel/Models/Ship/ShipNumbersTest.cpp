#include <gmock/gmock.h>

#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ConditionType.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

using testing::ElementsAre;

class ShipNumbers : public testing::Test {
protected:
    static constexpr int Shield3 = 1, Shield4 = 2, Engine = 3, Bridge = 4, Reactor = 5, Cabin = 6, MineralStore = 7,
                         MineralMine = 8, MineralStoreOfRank2 = 9, Council = 10, Command = 11, ItemStore = 12;

    ShipNumbers() {
        InstallDesigns<ShipDesign>(
            R"({"1":{"Id":1,"MineralCapacity":10,"GasCapacity":20,"EquipmentCapacity":5,"ShipType":1},
                "2":{"Id":2,"ShipType":2}})");
        InstallDesigns<RoomDesign>(R"({
            "1":{"RoomType":6,"Capacity":3,"MaxSystemPower":1}, "2":{"RoomType":6,"Capacity":4,"MaxSystemPower":1},
            "3":{"RoomType":3,"Capacity":15,"MaxSystemPower":4}, "4":{"RoomType":2,"Capacity":20},
            "5":{"RoomType":8,"MaxPowerGenerated":5,"MaxSystemPower":1},
            "6":{"RoomType":5,"Capacity":2,"Columns":2,"CategoryType":2},
            "7":{"RoomType":7,"Capacity":100,"ManufactureType":1,"ItemRank":1,"CategoryType":3},
            "8":{"RoomType":11,"Capacity":30,"ManufactureType":1,"ItemRank":1,"CategoryType":3},
            "9":{"RoomType":7,"Capacity":50,"ManufactureType":1,"ItemRank":2,"CategoryType":3},
            "10":{"RoomType":16,"Capacity":7}, "11":{"RoomType":13,"Capacity":4},
            "12":{"RoomType":7,"Capacity":40,"ManufactureType":5,"ItemRank":1,"CategoryType":3}})");
        InstallDesigns<ItemDesign>(R"({"3":{"Id":3,"ItemType":1,"ItemSpace":1,"Rank":1},
                                       "50":{"Id":50,"ItemType":5,"ItemSpace":3,"Rank":1}})");
    }

    Room& Place(int designId, RoomStatus status = RoomStatus::Normal) {
        const int id = static_cast<int>(Ship->Rooms->size()) + 1;
        return PlaceRoom(*Ship, id, designId, 0, 0, status);
    }

    std::shared_ptr<SharedModel::Ship> Ship = MakeShip();
};

TEST_F(ShipNumbers, PowerLosesItsFractionsAtEveryRoom) {
    EXPECT_EQ(Ship->PowerLeft(), 0);
    for (double assigned : {0.5, 0.5, 1.7}) {
        Room& room = Place(Reactor);
        room.AssignedPower = assigned;
        room.PowerGenerated = 3.9;
    }
    Ship->RoomsWithHp = Ship->Rooms;
    EXPECT_EQ(Ship->AvailablePower(), 9);
    EXPECT_EQ(Ship->UsedPower(), 1);
    EXPECT_EQ(Ship->PowerLeft(), 8);
    EXPECT_EQ(Ship->OriginalTotalPower(), 15);
    Ship->RoomsWithHp = MakeList<Room>();
    EXPECT_EQ(Ship->OriginalTotalPower(), 15) << "as it was at first";
    Place(Reactor, RoomStatus::Upgrading);
    Place(Reactor, RoomStatus::Building);
    EXPECT_EQ(Ship->MaxPower(), 4 * 6);
}

TEST_F(ShipNumbers, ShieldsCountWhileTheyWork) {
    Room& first = Place(Shield3);
    Room& second = Place(Shield4);
    first.BattleSystemPower = 100;
    Place(Shield4, RoomStatus::Upgrading);
    EXPECT_EQ(Ship->MaxShield(), 0) << "no battle yet";
    EXPECT_EQ(Ship->MaxShieldPure(), 700);
    Ship->RoomsWithHp = Ship->Rooms;
    EXPECT_EQ(Ship->MaxShield(), 700);
    EXPECT_EQ(Ship->TotalCurrentShield(), 300);
    Ship->FindRoomLayout(second.Id)->RoomLayoutStatus = RoomStatus::Upgrading;
    EXPECT_EQ(Ship->MaxShield(), 700);
}

TEST_F(ShipNumbers, EnginesEvade) {
    Room& engine = Place(Engine);
    engine.AssignedPower = 2;
    Place(Engine).AssignedPower = 2;
    Ship->Rooms->back()->EMP = 0.25;
    Place(Engine, RoomStatus::Building).AssignedPower = 2;
    Ship->RoomsWithHp = Ship->Rooms;
    BattleShipDetail detail{.Ship = Ship};
    GamePlayer player;
    player.BattleShipDetail = std::make_shared<BattleShipDetail>(detail);
    for (const auto& room : *Ship->Rooms) room->GamePlayer = &player;
    EXPECT_EQ(Ship->TotalEvadePercentage(), 7);
    player.BattleShipDetail->Ship = nullptr;
}

TEST_F(ShipNumbers, AiChoosesRoomsByTheirHitPoints) {
    InstallDesigns<ConditionType>(R"({"1":{"Id":1,"ConditionTypeCategory":4,"ConditionTypeComparison":4}})");
    const ConditionType& lowerThan = *ConditionType::FindById(1);
    Room& broken = Place(Cabin);
    Room& whole = Place(Cabin);
    broken.OriginalRoomHp = whole.OriginalRoomHp = 4;
    broken.BattleSystemPower = 199, whole.BattleSystemPower = 400;
    Ship->RoomsWithHp = Ship->Rooms;
    EXPECT_TRUE(Ship->CheckRoomHpAgainstAPercentage(lowerThan, 50, RoomType::None));
    EXPECT_FALSE(Ship->CheckRoomHpAgainstAPercentage(lowerThan, 50, RoomType::Bridge));
    EXPECT_THAT(Ship->ListSatisfiedRoomHpForConditionRoomForRoom(lowerThan, 50, RoomType::Bedroom),
                ElementsAre(&broken));

    Character newcomer, chosen;
    chosen.SetTargetRoomId(broken.Id);
    broken.EnemyTargetCharacters = {{1, &chosen}, {2, nullptr}};
    const auto choicesOf = [&](const Character& character) {
        return Ship->ListSatisfiedRoomHpForConditionRoomForCharacter(lowerThan, character, 50, RoomType::None);
    };
    EXPECT_TRUE(choicesOf(newcomer).empty());
    EXPECT_THAT(choicesOf(chosen), ElementsAre(&broken));
    broken.ProtectRoomFrame = 1;
    EXPECT_TRUE(choicesOf(chosen).empty());
}

TEST_F(ShipNumbers, CapacitiesCountDifferentRooms) {
    Place(MineralStore);
    Place(MineralStore, RoomStatus::Upgrading);
    Place(MineralStore, RoomStatus::Building);
    Place(MineralMine);
    Place(MineralStoreOfRank2);
    Place(ItemStore);
    AddRoom(*Ship, 99, MineralStore);
    EXPECT_EQ(Ship->TotalMineralStorage(), 10 + 200);
    EXPECT_EQ(Ship->MineralCapacity(), 10 + 200 + 30 + 50);
    EXPECT_EQ(Ship->TotalItemStorage(ItemType::Mineral, 2), 50);
    EXPECT_EQ(Ship->GetRoomsForMineralCapacity().size(), 2);
    EXPECT_EQ(Ship->GasCapacity(), 20);
    EXPECT_EQ(Ship->ItemCapacity(), 45);
    AddItem(*Ship, 1, 3, 230);
    AddItem(*Ship, 2, 50, 4);
    EXPECT_EQ(Ship->AvailableMineralStorage(), -20);
    EXPECT_EQ(Ship->AvailableItemStorage(ItemType::Mineral, 1), 0);
    EXPECT_EQ(Ship->TotalItemSpaceUsed(), 12);
    EXPECT_EQ(Ship->AvailableEquipmentStorage(), 33);
    EXPECT_EQ(Ship->InventoryRooms().size(), 1);
}

TEST_F(ShipNumbers, CrewNeedsBeds) {
    Place(Cabin);
    Place(Cabin);
    Place(Council);
    Place(Command);
    Ship->Characters = MakeList<Character>();
    for (int id : {5, 6}) {
        Ship->Characters->push_back(std::make_shared<Character>());
        Ship->Characters->back()->Id = id;
    }
    Ship->FindRoomLayout(1)->CharacterLayouts.Set(5, std::make_shared<CharacterLayout>(CharacterLayout{
                                                         .Id = 5, .ItemLayouts = {{.Id = 1}, {.Id = 2}, {.Id = 1}}}));
    EXPECT_EQ(Ship->CrewCapacity(), 4);
    EXPECT_EQ(Ship->AvailableCharacterCapacity(), 3);
    EXPECT_EQ(Ship->InventoryCharacters().size(), 1);
    EXPECT_EQ(Ship->InventoryCharacters()[0]->Id, 6);
    EXPECT_EQ(Ship->GetNumberOfEquippedItem(1, *Ship->ActiveLayout()), 2);
    EXPECT_EQ(Ship->MaximumAICommands(), 4);
    ORVUser user;
    user.UserType = UserType::Mission;
    Ship->User = &user;
    EXPECT_EQ(Ship->MaximumAICommands(), 999);
    Ship->ShipDesignId = 2;
    EXPECT_EQ(Ship->CrewCapacity(), 7);
    EXPECT_EQ(Ship->TotalBedroomCapacity(), 4);
}

TEST_F(ShipNumbers, AGuestTakesABedAndComesAlsoWithoutOne) {
    Place(Cabin);
    Character own, guest;
    guest.OwnerShipId = 4711;
    EXPECT_TRUE(Ship->HasBedFor(own));
    for (const int id : {5, 6}) Ship->FindRoomLayout(1)->CharacterLayouts.Set(id, std::make_shared<CharacterLayout>());
    EXPECT_FALSE(Ship->HasBedFor(own));
    EXPECT_TRUE(Ship->HasBedFor(guest));
}

}  // namespace SharedModel
