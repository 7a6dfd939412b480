#include "Orvane2/Battle/RoomCells.h"

#include "Orvane2/Battle/BattleTest.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "SharedModel/Models/Room/Room.h"
#include "TenvoEngine/LookFaults.h"

namespace Orvane2 {
namespace {

struct RoomCellsTest : BattleTest {
    // The first cell whose room is like that.
    template <class Condition>
    RoomCell& CellOf(Condition condition) {
        for (const auto& cell : canvas->GetAllInChildren<RoomCell>())
            if (condition(cell->Room())) return *cell;
        throw std::runtime_error("There is no such cell");
    }
    RoomCell& Weapon() {
        return CellOf([](const SharedModel::Room& room) {
            return room.CategoryType() == SharedModel::CategoryType::Weapon && room.AssignedPower > 0;
        });
    }
    void TapOn(const Engine::Object& object) {
        Tap(Engine::ScreenBounds(object).Center());
        Fight(0.2);
    }
    void Look(const std::string& picture, int width = 1280, int height = 720) {
        constexpr int PhoneHeight = 500;
        for (int i = 0; i < 2; ++i) {
            SavePicture(picture, width, height);
            Engine::Canvas::SetDensity(height < PhoneHeight ? 160 : 0);
        }
        EXPECT_EQ(TenvoEngine::FaultsOf(*canvas->Find("Rooms")), "") << picture;
        Engine::Canvas::SetDensity(0);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2);
    }
};

TEST_F(RoomCellsTest, ATapPicksARoomAndItsKeysMovePower) {
    GoToBattle("captain");
    Look("battle-rooms");
    RoomCell& cell = Weapon();
    const SharedModel::Room& room = cell.Room();
    const int power = static_cast<int>(room.AssignedPower);
    TapOn(cell.window->Object());
    EXPECT_EQ(Selection::Picked(), Scene().GetRoomEntity(room.Id));
    TapOn(*cell.keys->Find("Less"));
    EXPECT_EQ(room.AssignedPower, power - 1);
    Look("battle-rooms-picked");
    TapOn(*cell.keys->Find("More"));
    EXPECT_EQ(room.AssignedPower, power);
    TapOn(*cell.keys->Find("More"));  // it takes no more
    EXPECT_EQ(room.AssignedPower, power);
    Look("battle-rooms-phone", 844, 390);
}

}  // namespace
}  // namespace Orvane2
