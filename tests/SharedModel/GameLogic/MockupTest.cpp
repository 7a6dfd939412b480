#include "SharedModel/GameLogic/Mockup.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "Core/Files.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/StoredBattle.h"
#include "SharedModel/GameLogic/StoredCourse.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {
namespace {

TEST(Mockup, MakesASideOfAnId) {
    const std::shared_ptr<GamePlayer> side = Mockup::MockupGamePlayer(7, ShipGroupType::Defending);
    const Ship& ship = *side->Ship();
    EXPECT_EQ(ship.Id, 7);
    EXPECT_EQ(ship.ShipName(), "Ship7");
    EXPECT_EQ(ship.Hp, 10);
    EXPECT_EQ(ship.User->Id, 7);
    EXPECT_FALSE(ship.UserId);
    EXPECT_TRUE(ship.Rooms->empty());
    EXPECT_EQ(side->BattleShipDetail->BattleShip->ShipId, 7);
    EXPECT_EQ(side->UserName(), "User7");
    EXPECT_EQ(side->GroupType, ShipGroupType::Defending);
    EXPECT_EQ(side->BattleShipDetail->BattleShip->GroupIndex, 2);
    EXPECT_EQ(Mockup::MockupBattle(12)->Id, 12);
}

// A battle put together by hand, in a folder of its own.
class BattleFolder : public testing::Test {
protected:
    BattleFolder() {
        std::filesystem::remove_all(Folder);
        std::filesystem::copy(CONTENT_DIR "/battles/first", Folder);
    }
    ~BattleFolder() override { std::filesystem::remove_all(Folder); }

    const std::filesystem::path Folder = testing::TempDir() + "/battle-folder";
};

TEST_F(BattleFolder, NeedsItsSixFiles) {
    Core::WriteFile(Folder / "notes.txt", "");
    EXPECT_TRUE(Mockup::AreAllJsonFilesExist(Folder));
    std::filesystem::remove(Folder / "battle.json");
    EXPECT_FALSE(Mockup::AreAllJsonFilesExist(Folder));
    EXPECT_THROW(StoredBattle::Load(Folder), Core::FormatError);
    EXPECT_THROW(Mockup::AreAllJsonFilesExist(Folder / "none"), std::filesystem::filesystem_error);
}

TEST_F(BattleFolder, TellsWhichFileIsWrong) {
    for (const char* const name : Mockup::FixtureFiles) {
        const std::string text = Core::ReadFile(Folder / name);
        Core::WriteFile(Folder / name, text.substr(0, text.size() / 2));
        try {
            StoredBattle::Load(Folder);
            ADD_FAILURE() << name;
        } catch (const Core::FormatError& error) {
            EXPECT_TRUE(std::string_view(error.what()).starts_with(name)) << error.what();
        }
        Core::WriteFile(Folder / name, text);
    }
}

TEST_F(BattleFolder, ObeysItsCommands) {
    Core::WriteFile(Folder / "userCommands.json", R"({"1": [{"ct": "Escape", "f": 40}]})");
    const auto battle = StoredBattle::Load(Folder)->Begin();
    battle->Run();  // who cannot jump gives up
    EXPECT_EQ(battle->State().Winners(), &battle->State().DefendingPlayers);
    EXPECT_EQ(battle->State().FrameNumber, 40);

    Core::WriteFile(Folder / "userCommands.json", R"({"1": [{"ct": "Escape", "frame": 40}]})");
    EXPECT_THROW(StoredBattle::Load(Folder), Core::FormatError);
}

TEST_F(BattleFolder, TakesItsAttackerAsXml) {
    std::filesystem::remove(Folder / "attacking-ship.json");
    const std::string xml = R"(<Ship Id="1" ShipDesignId="2" Hp="460">
        <Rooms><Room Id="5" RoomDesignId="102"/><Room Id="6" RoomDesignId="202"/></Rooms>
        <ShipLayouts><ShipLayout Id="1"><Json><RoomLayouts>
            <RoomLayout Id="5" Row="2" Column="0"/><RoomLayout Id="6" Row="2" Column="3"/>
        </RoomLayouts></Json></ShipLayout></ShipLayouts></Ship>)";
    Core::WriteFile(Folder / "attacking-ship.xml", xml);
    const auto battle = StoredBattle::Load(Folder)->Begin();
    const Ship& ship = *battle->State().AttackingPlayers.front()->Ship();
    EXPECT_EQ(ship.ShipName(), "Marigold");
    ASSERT_EQ(ship.Rooms->size(), 2u);
    EXPECT_EQ(ship.FindRoomLayout(6)->Column, 3);
    EXPECT_TRUE(std::filesystem::exists(Folder / "attacking-ship.json"));
    EXPECT_EQ(Core::ReadFile(Folder / "attacking-ship.xml"), xml);
}

}  // namespace
}  // namespace SharedModel
