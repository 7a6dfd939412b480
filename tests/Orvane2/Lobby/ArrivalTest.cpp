#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Lobby/LobbyScene.h"

namespace Orvane2 {
namespace {

struct ArrivalTest : HomeTest {
    // On a desk, and on a phone, which has two pixels to the unit.
    void Look(const std::string& name) {
        SavePicture(name, 1920, 1080);
        for (int i = 0; i < 2; ++i) {  // a new window has its own density
            SavePicture(name + "-phone", 1688, 780);
            Engine::Canvas::SetDensity(320);
        }
        Engine::Canvas::SetDensity(0);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2);
    }
};

TEST_F(ArrivalTest, Look) {
    ComeHome("newcomer");
    LoadGameScene("LobbyScene");
    ASSERT_TRUE(Becomes([] { return LobbySceneController::Instance(); }));
    world.Steps(3, 0.02);
    SavePicture("hall-0", 1920, 1080);
    world.Steps(2, 0.02);
    SavePicture("hall-0b", 1920, 1080);
    world.Steps(200, 0.03);
    SavePicture("hall-1", 1920, 1080);
    auto& screen = *LobbySceneUIController::Current();
    screen.UpdateUIBasedOnBoardingPhase(true);
    world.Steps(30, 0.03);
    Look("hall-book");
    screen.UserNameConfirmed("Pim");
    world.Steps(50, 0.03);
    screen.UpdateUIBasedOnBoardingPhase(true);
    world.Steps(100, 0.03);
    Look("hall-2");
    for (const auto& line : world.Log) std::cout << line << "\n";
}

}  // namespace
}  // namespace Orvane2
