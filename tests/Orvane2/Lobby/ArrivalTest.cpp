#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/DialogueController.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Lobby/CharacterCustomisation.h"
#include "Orvane2/Lobby/LobbyCameras.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Lobby/TraitPanel.h"
#include "Orvane2/Ships/ShipKinds.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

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

    void SignAs(const std::string& name) {
        Tap("Book/Page/Line");
        Type(name);
        Tap("Sign");
    }
    bool HasSigned() {
        return Becomes([&] { return !Screen().userNamePanel->IsActive(); });
    }
    std::string Task() { return Screen().topLobbyIndicator->lobbyIndicatorLabel->Text().Value(); }
    void StartAnew() {
        const Engine::Handle<Engine::Object> before = &LobbySceneController::Instance()->Object();
        ConnectionController::Instance()->Restart();
        ASSERT_TRUE(Becomes([&] { return !before; }));
        ComeAshore();
    }
    template <class Panel>
    static bool IsOpen() {
        return TenvoEngine::MenuPanelController::GetOpenMenuPanelOfType<Panel>();
    }
    bool IsAlertShown() { return TenvoEngine::AlertController::IsAlertShown(); }
};

TEST_F(ArrivalTest, LeadsFromTheBookToAShip) {
    StartGame("");
    ComeAshore();
    SavePicture("lobby-arrival", 1920, 1080);  // brings its drawings
    Look("lobby-arrival");
    HearOut();
    Look("lobby-book");
    SignAs("Pim");
    ASSERT_TRUE(HasSigned());
    HearOut();
    Look("lobby-hall");
    EXPECT_EQ(Task(), "Go to the Bathroom");

    WalkTo({18.5f, 0, 52});
    ASSERT_TRUE(Becomes([&] { return IsAlertShown(); })) << "nobody leaves unwashed";
    const auto here = [] { return LobbySceneController::Instance()->LocalPlayerEntity()->Object().WorldPosition(); };
    const Engine::Vector3 before = here();
    world.Steps(10, 0.05);
    EXPECT_NEAR(glm::distance(here(), before), 0, 2);
    TenvoEngine::AlertController::DismissAllAlerts();
    world.Steps(10, 0.05);

    WalkTo({115, 0, 60});
    ASSERT_TRUE(Becomes([] { return IsOpen<GenderSelectPanel>(); }));
    world.Steps(40, 0.05);
    Tap("Woman");
    ASSERT_TRUE(Becomes([] { return IsOpen<CharacterCustomisationPanel>(); }));
    world.Steps(40, 0.05);
    Tap("Confirm");
    HearOut();
    Look("lobby-gates");
    EXPECT_EQ(Task(), "Select a Faction");
    WalkTo({-18.5f, 0, 52});
    WaitForHome();
    EXPECT_EQ(Record().ShipDesignId, static_cast<int>(DefaultShipEnum::Federation));
    EXPECT_EQ(DataController::Instance()->User()->UserNameOnly(), "Pim");
}

TEST_F(ArrivalTest, WhoStopsHalfWayGoesOnThere) {
    StartGame("");
    ComeAshore();
    HearOut();
    SignAs("Pim");
    ASSERT_TRUE(HasSigned());
    server.Kill();
    server.Start();
    StartAnew();
    HearOut();
    EXPECT_EQ(Task(), "Go to the Bathroom");

    Wait(SetGender(SharedModel::GenderType::Female));
    Wait(SetTutorialStatus(SharedModel::TutorialStatus::SetGender));
    server.Kill();
    server.Start();
    StartAnew();
    ASSERT_TRUE(Becomes([] { return IsOpen<CharacterCustomisationPanel>(); }));
    world.Steps(40, 0.05);
    SavePicture("lobby-rejoined", 1920, 1080);
    Tap("Confirm");
    HearOut();
    EXPECT_EQ(Task(), "Select a Faction");
    const auto look = [] {
        return LobbySceneController::Instance()->LocalPlayerEntity()->CharacterAtlasController()->CharacterLook();
    };
    const std::optional<int> hair = look().HairCharacterTraitDesignId;

    StartAnew();
    HearOut();
    EXPECT_EQ(Task(), "Select a Faction");
    EXPECT_EQ(look().HairCharacterTraitDesignId, hair);
}

TEST_F(ArrivalTest, WhatIsRefusedCanBeTriedAgain) {
    LocalServer::TestPlayer other(server);
    SharedModel::SetStarshipNameRequest sign;
    sign.StarshipName = "Odile";
    other.Ask(sign);

    StartGame("");
    ComeAshore();
    HearOut();
    SignAs("Odile");
    ASSERT_TRUE(Becomes([&] { return IsAlertShown(); }));
    SavePicture("lobby-refused", 1920, 1080);
    TenvoEngine::AlertController::DismissAllAlerts();
    world.Steps(10, 0.05);
    server.Kill();
    SignAs(" B.");
    world.Steps(20, 0.05);
    server.Start();
    EXPECT_TRUE(HasSigned());
}

}  // namespace
}  // namespace Orvane2
