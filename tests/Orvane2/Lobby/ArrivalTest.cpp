#include "Engine/Rotation.h"
#include "Orvane2/Accounts/AccountPanels.h"
#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Lobby/CharacterCustomisation.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyShipSelectPanel.h"
#include "Orvane2/Lobby/LobbyTest.h"
#include "Orvane2/Lobby/TraitPanel.h"
#include "Orvane2/Ships/ShipKinds.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace Orvane2 {
namespace {

struct ArrivalTest : LobbyTest {
    void SignAs(const std::string& name) {
        Tap("Book/Page/Line");
        Type(name);
        world.Steps(5, 0.1);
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
    bool IsAlertShown() { return TenvoEngine::AlertController::IsAlertShown(); }
};

TEST_F(ArrivalTest, LeadsFromTheBookToAShip) {
    StartGame("");
    ComeAshore();
    Draw(1920, 1080);
    Look("lobby-arrival");
    HearOut();
    Look("lobby-book");
    SignAs("Pim");
    ASSERT_TRUE(HasSigned());
    HearOut();
    Look("lobby-hall");
    EXPECT_EQ(Task(), "To the washroom");

    WalkTo({57, 0, -26});
    world.Steps(40, 0.05);
    SavePicture("lobby-behind-the-table", 1920, 1080);
    Draw(1920, 1080);
    const auto& table = *LobbySceneController::Instance()->Object().Find("Hall/Table")->Get<Engine::StageGraphic>();
    const auto hole = [&] { return table.Values().Get(Engine::ShaderProperty("_CutoutSize")).x; };
    EXPECT_GT(hole(), 0) << "one sees through it";

    for (const char* const attempt : {"first", "second"}) {
        WalkTo({55.5f, 0, 52});
        ASSERT_TRUE(Becomes([&] { return IsAlertShown(); })) << "nobody leaves unwashed";
        EXPECT_EQ(hole(), 0);
        world.Steps(10, 0.05);
        EXPECT_LT(LobbySceneController::Instance()->LocalPlayerEntity()->Object().WorldPosition().z, 42) << attempt;
        TenvoEngine::AlertController::DismissAllAlerts();
        world.Steps(10, 0.05);
    }

    WalkTo({83, 41.6f, 66.5f});  // the sign over the washroom's door
    ASSERT_TRUE(Becomes([] { return Open<GenderSelectPanel>(); }));
    const auto isWayShown = [&] { return Screen().lobbyBathroomGlyphAnimController->Object().IsActive(); };
    EXPECT_TRUE(isWayShown()) << "nobody has washed yet";
    world.Steps(45, 0.05);
    Tap("Woman");
    ASSERT_TRUE(Becomes([] { return Open<CharacterCustomisationPanel>(); }));
    world.Steps(40, 0.05);
    Tap("Confirm");
    ASSERT_TRUE(Becomes([&] { return Narrator().Object().IsActive(); }));
    EXPECT_FALSE(isWayShown());
    const auto& eye = LobbySceneController::Instance()->mainCamera->Object();
    EXPECT_NEAR(Engine::AnglesOf(eye.WorldRotation()).x, 10, 1) << "as when they came";
    HearOut();
    Look("lobby-gates");
    EXPECT_NEAR(Engine::AnglesOf(eye.WorldRotation()).x, 30, 1);
    EXPECT_EQ(Task(), "Choose your people");
    WalkTo({-5.5f, 18, 30});  // who speaks for the ship
    ASSERT_TRUE(Becomes([] { return Open<LobbyShipSelectPanel>(); }));
    world.Steps(20, 0.05);
    Tap("Confirm");
    WaitForHome();
    EXPECT_EQ(Record().ShipDesignId, static_cast<int>(DefaultShipEnum::Federation));
    EXPECT_EQ(DataController::Instance()->User()->UserNameOnly(), "Pim");
    EXPECT_FALSE(TenvoEngine::MenuPanelController::IsMenuPanelOpen()) << "the first battle comes first";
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
    EXPECT_EQ(Task(), "To the washroom");

    Wait(SetGender(SharedModel::GenderType::Female));
    Wait(SetTutorialStatus(SharedModel::TutorialStatus::SetGender));
    server.Kill();
    server.Start();
    StartAnew();
    ASSERT_TRUE(Becomes([] { return Open<CharacterCustomisationPanel>(); }));
    world.Steps(40, 0.05);
    SavePicture("lobby-rejoined", 1920, 1080);
    Tap("Confirm");
    HearOut();
    EXPECT_EQ(Task(), "Choose your people");
    const auto look = [] {
        return LobbySceneController::Instance()->LocalPlayerEntity()->CharacterAtlasController()->CharacterLook();
    };
    const std::optional<int> hair = look().HairCharacterTraitDesignId;

    StartAnew();
    HearOut();
    EXPECT_EQ(Task(), "Choose your people");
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
    Tap("Before");
    EXPECT_TRUE(Open<AccountRegistrationPanel>());
    SavePicture("lobby-signed-before", 1920, 1080);
    Open<AccountRegistrationPanel>()->CloseMenu();
    world.Steps(10, 0.1);
    DataController::Instance()->User()->TenvoId = "12";
    const std::string address = Configuration::ApiUrl();
    Configuration::SetCommandLineUrl("http://localhost:1");
    Tap("Before");
    EXPECT_TRUE(Becomes([&] { return IsAlertShown(); })) << "their accounts cannot be read";
    Configuration::SetCommandLineUrl(address);
    TenvoEngine::AlertController::DismissAllAlerts();
    world.Steps(10, 0.1);
    Tap("Book/Page/Line");
    Type("Od"), Hold(Engine::Key::Enter), Hold(Engine::Key::Enter, false);
    world.Steps(15, 0.1);
    const auto note = [&] { return canvas->Find("Book/Page/Error")->Get<Engine::Label>()->Text().Value(); };
    EXPECT_EQ(note(), "A little longer, please");
    Type("ile");  // the line still listens
    world.Steps(5, 0.1);
    EXPECT_EQ(note(), "");
    Tap("Sign");
    ASSERT_TRUE(Becomes([&] { return IsAlertShown(); }));
    SavePicture("lobby-refused", 1920, 1080);
    TenvoEngine::AlertController::DismissAllAlerts();
    world.Steps(10, 0.05);
    LoseServer();
    SignAs(" B. ");
    world.Steps(20, 0.05);
    server.Start();
    EXPECT_TRUE(HasSigned());
    const auto user = LobbyPlayerManager::Instance()->CurrentUser();
    EXPECT_EQ(user->UserName, "Odile B.") << "as the server keeps it";
}

}  // namespace
}  // namespace Orvane2
