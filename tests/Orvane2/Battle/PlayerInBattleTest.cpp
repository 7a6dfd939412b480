#include "Orvane2/Battle/BattleTest.h"
#include "SharedModel/Models/Room/Room.h"

namespace Orvane2 {
namespace {

// The server fights the battle again with the orders that it was given.
TEST_F(BattleTest, AnOrderHoldsHereAndOnTheServer) {
    GoToBattle("captain");
    ASSERT_GT(Scene().BattleFrameHandler().CurrentFrame(), 0);
    const SharedModel::GamePlayer& own = Scene().CurrentUserPlayer();
    const auto powered =
        std::ranges::find_if(*own.Ship()->Rooms, [](const auto& room) { return room->AssignedPower > 0; });
    ASSERT_NE(powered, own.Ship()->Rooms->end());
    Scene().SetRoomPowerAction((*powered)->Id, 0);
    Fight(0.5);
    EXPECT_EQ((*powered)->AssignedPower, 0);

    std::optional<BattleSceneController::Finalised> end;
    Scene().BattleFinalised.Add([&](const BattleSceneController::Finalised& finalised) { end = finalised; });
    for (int i = 0; i < 400 && !end; ++i) Fight(1);
    ASSERT_TRUE(end);
    EXPECT_TRUE(end->Response);
    Scene().GoBackMainScene();
    EXPECT_TRUE(Becomes([] { return MainSceneController::Instance() != nullptr; }));
}

}  // namespace
}  // namespace Orvane2
