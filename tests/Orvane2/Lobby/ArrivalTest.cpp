#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Lobby/LobbyScene.h"

namespace Orvane2 {
namespace {

struct ArrivalTest : HomeTest {};

TEST_F(ArrivalTest, Look) {
    ComeHome("newcomer");
    LoadGameScene("LobbyScene");
    ASSERT_TRUE(Becomes([] { return LobbySceneController::Instance(); }));
    world.Steps(3);
    SavePicture("hall-0", 1920, 1080);
    world.Steps(100, 0.03);
    SavePicture("hall-1", 1920, 1080);
    LobbySceneUIController::Current()->tutorialPanelController->SetOnboardingPhase(OnBoardingPhase::CharacterCustomisation);
    LobbySceneUIController::Current()->UpdateUIBasedOnBoardingPhase(true);
    world.Steps(100, 0.03);
    SavePicture("hall-2", 1920, 1080);
    for (const auto& line : world.Log) std::cout << line << "\n";
}

}  // namespace
}  // namespace Orvane2
