/*
 * Reads three example accounts from JSON and holds each against the rules of the game itself:
 * where rooms stand, how many there are, whether the crew has beds and a way to a lift, and
 * whether something can be paid for next. The designs are loaded once for the suite, while each
 * test starts from an account read afresh. The last test sends the account's own ship into battles
 * and compares the account's text from before and after.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "Core/Files.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/StoredBattle.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/TestPlayer.h"
#include "SharedModel/World.h"

// The example accounts are ones that a player could have.
namespace SharedModel {
namespace {

class Accounts : public testing::TestWithParam<const char*> {
protected:
    static void SetUpTestSuite() { LoadWorld(CONTENT_DIR "/designs"); }
    static std::shared_ptr<ORVUser> Read(const std::string& name) {
        return Core::FromJson<ORVUser>(Core::ReadFile(CONTENT_DIR "/accounts/" + name + ".json"));
    }
    Accounts() {
        player.Player = Read(GetParam());
        player.PlayerShip = player.Player->Ship;
        // The ship is given a plain pointer back to its user, so player.Player has to stay alive
        // as long as the ship is used.
        ship().User = player.Player.get();
    }
    Ship& ship() { return *player.PlayerShip; }

    TestPlayer player;
};

TEST_P(Accounts, HoldOnlyWhatTheRulesAllow) {
    // Counts rooms by root design, so that all levels of one room count together. The count goes
    // up before it is compared: the third room of a kind is checked as 3.
    OrderedMap<int, int> rooms;
    for (const std::shared_ptr<Room>& room : *ship().Rooms) {
        const RoomDesign& design = room->Design();
        SCOPED_TRACE(design.RoomName.Value());
        const RoomLayout* place = ship().FindRoomLayout(room->Id);
        // Has to be fatal, as the checks below follow this pointer.
        ASSERT_TRUE(place);
        EXPECT_TRUE(ship().CanPlaceIntoShip(design.Id, place->Column, place->Row, room->Id));
        EXPECT_LE(design.MinShipLevel, ship().ShipLevel());
        EXPECT_TRUE(ship().IsMeetRequirement(design.RequirementString));
        EXPECT_LE(++rooms[design.RootRoomDesignId],
                  RoomDesignPurchase::TotalQuantity(design.RootRoomDesignId, ship().ShipLevel()));
        EXPECT_LE(place->CharacterLayouts.size(), static_cast<size_t>(design.Columns));
        // A design with capacity 0 may still hold one: the limit is 1 for capacity 0, and 5 for
        // capacity 5.
        EXPECT_LE(place->AmmoLayout->CapacityUsed(), std::max(design.Capacity, 1));
    }
    EXPECT_GT(ship().TotalCrewInShip(), 0);
    EXPECT_LE(ship().TotalCrewInShip(), ship().TotalBedroomCapacity());
    for (const std::shared_ptr<Character>& character : *ship().Characters)
        EXPECT_TRUE(ship().GetCharacterRoomLayout(character->Id)) << character->CharacterName.Value();
    EXPECT_GE(ship().AvailableMineralStorage(), 0);
    EXPECT_GE(ship().AvailableGasStorage(), 0);
    EXPECT_GE(ship().AvailableEquipmentStorage(), 0);
    for (const std::shared_ptr<Item>& item : *ship().Items)
        EXPECT_GE(item->GetAvailableQuantity(*ship().ActiveLayout()), 0);
    // Something can be paid for next, unless everything is as good as it gets.
    bool hasNext = false, canPay = false;
    for (const std::shared_ptr<Room>& room : *ship().Rooms)
        if (const RoomDesign* next = room->Design().NextUpgradeRoomDesign()) {
            hasNext = true;
            canPay |= ship().HasEnoughItems(next->UpgradeCostParseObject());
        }
    // One affordable upgrade among all rooms is enough, and a ship without further upgrades passes
    // with false on both sides.
    EXPECT_EQ(canPay, hasNext);
}

// Who stands on no lift's deck can neither leave nor get help.
TEST_P(Accounts, LetEverybodyWalkToALift) {
    ship().GenerateAStarMap();
    // Goes cell by cell along one floor until it meets a lift, or a cell without a room, which
    // ends the search. From column 4 with step -1 it looks at 4, 3, 2 and so on; a wide room is
    // just met several times.
    const auto leadsToALift = [&](int column, int floor, int step) {
        const Room* room = ship().GetRoom(column, floor);
        while (room && room->RoomType() != RoomType::Lift) room = ship().GetRoom(column += step, floor);
        return room != nullptr;
    };
    for (const auto& [id, place] : ship().ActiveLayout()->RoomLayouts()) {
        const RoomDesign& design = ship().GetRoom(id)->Design();
        // The last row that the room covers: a room at row 3 with 2 rows has its floor at 4.
        const int floor = place->Row + design.Rows - 1;
        EXPECT_TRUE(place->CharacterLayouts.empty() || leadsToALift(place->Column, floor, 1) ||
                    leadsToALift(place->Column, floor, -1))
            << design.RoomName.Value() << " " << id;
    }
}

TEST_P(Accounts, StayAsTheyAreHoweverOftenTheyFight) {
    StoredBattle stored{std::make_shared<Battle>(), MakeList<Ship>()};
    stored.Ships->push_back(player.PlayerShip);
    stored.Battle->FrameLimit = 40;
    stored.Battle->BattleShips = MakeList<BattleShip>();
    stored.Battle->BattleShips->push_back(std::make_shared<BattleShip>(ship(), ShipGroupType::Attacking));
    // Making a std::string compares the text and not the pointers. The captain meets the newcomer
    // and the others meet the captain, so no account fights itself.
    const std::shared_ptr<ORVUser> enemy = Read(GetParam() == std::string("captain") ? "newcomer" : "captain");
    stored.Ships->push_back(enemy->Ship);
    stored.Battle->BattleShips->push_back(std::make_shared<BattleShip>(*enemy->Ship, ShipGroupType::Defending));
    // Taken after the battle is set up, so that only what the fights change can make a difference.
    const std::string before = player.Player->ToJson();
    // Each round begins a new battle from the same stored one, so anything written into the
    // player's ship would show in the comparison at the end.
    for (int i = 0; i < 100; ++i) {
        const std::unique_ptr<GameLogic> battle = stored.Begin();
        battle->Run();
        EXPECT_EQ(battle->State().FrameNumber, 40);
    }
    EXPECT_EQ(player.Player->ToJson(), before);
}

INSTANTIATE_TEST_SUITE_P(All, Accounts, testing::Values("newcomer", "captain", "admiral"));

}  // namespace
}  // namespace SharedModel
