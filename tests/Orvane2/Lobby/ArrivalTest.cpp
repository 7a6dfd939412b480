#include "Orvane2/Characters/DialogueController.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Lobby/LobbyCameras.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Ships/ShipKinds.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {
namespace {

struct ArrivalTest : HomeTest {
    LobbySceneUIController& Screen() { return *LobbySceneUIController::Current(); }
    TutorialPanelController& Narrator() { return *Screen().tutorialPanelController; }

    void ComeAshore() {
        const auto isThere = [] {
            const auto* const scene = LobbySceneController::Instance();
            return scene && scene->LocalPlayerEntity();
        };
        ASSERT_TRUE(Becomes(isThere));
        canvas = &Screen().Object();
    }
    // Taps as long as the narrator has something to say.
    void HearOut() {
        const auto speaks = [&] {
            return Narrator().Object().IsActive() && Narrator().tutorialDialogueController->IsShowingMsg();
        };
        ASSERT_TRUE(Becomes(speaks));
        for (int taps = 0; taps < 20 && speaks(); ++taps) {
            Tap(Engine::Vector2(960, 200));
            world.Steps(5, 0.1);
        }
        EXPECT_FALSE(speaks());
    }
    void Type(const std::string& text) {
        Engine::InputEvent event;
        event.What = Engine::InputEvent::Kind::Text;
        event.Text = text;
        Engine::Input::Feed(event);
        world.Steps(5, 0.1);
    }
    void WalkTo(Engine::Vector3 point) {
        const Engine::Camera& camera = *LobbySceneController::Instance()->mainCamera;
        Tap(Engine::Vector2(camera.WorldToScreenPoint(point)));
    }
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

TEST_F(ArrivalTest, LeadsFromTheBookToAShip) {
    StartGame("");
    ComeAshore();
    Look("lobby-arrival");
    HearOut();
    Look("lobby-book");
    EXPECT_TRUE(Screen().userNamePanel->IsActive());
    Type("Pim");
    Tap("Sign");
    ASSERT_TRUE(Becomes([&] { return !Screen().userNamePanel->IsActive(); }));
    HearOut();
    Look("lobby-hall");
    WalkTo({115, 0, 60});
    HearOut();
    Look("lobby-gates");
    WalkTo({-18.5f, 0, 52});
    WaitForHome();
    EXPECT_EQ(Record().ShipDesignId, static_cast<int>(DefaultShipEnum::Federation));
    EXPECT_EQ(DataController::Instance()->User()->UserNameOnly(), "Pim");
}

}  // namespace
}  // namespace Orvane2
