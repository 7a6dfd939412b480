#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Lobby/LobbyScene.h"

namespace Orvane2 {
namespace {

struct ArrivalTest : HomeTest {};

TEST_F(ArrivalTest, Look) {
    ComeHome("newcomer");
    LoadGameScene("LobbyScene");
    ASSERT_TRUE(Becomes([] { return LobbySceneController::Instance(); }));
    world.Steps(3, 0.02);
    SavePicture("hall-0", 1920, 1080);
    SavePicture("hall-0b", 1920, 1080);
    world.Steps(100, 0.03);
    SavePicture("hall-1", 1920, 1080);
    auto& screen = *LobbySceneUIController::Current();
    screen.UpdateUIBasedOnBoardingPhase(true);
    world.Steps(30, 0.03);
    SavePicture("hall-book", 1920, 1080);
    SavePicture("hall-book-phone", 1688, 780);
    screen.UserNameConfirmed("Pim");
    world.Steps(50, 0.03);
    screen.UpdateUIBasedOnBoardingPhase(true);
    world.Steps(100, 0.03);
    SavePicture("hall-2", 1920, 1080);
    SavePicture("hall-2-phone", 1688, 780);
    for (const auto& line : world.Log) std::cout << line << "\n";
}

}  // namespace
}  // namespace Orvane2
