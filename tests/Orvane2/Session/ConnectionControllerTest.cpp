#include "Orvane2/Session/ConnectionController.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "Core/Files.h"
#include "Engine/TestWorld.h"
#include "LocalServer/TestServer.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/DeviceLogin.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/WebSocketTransport.h"
#include "Orvane2/Assets/AssetPackConfig.h"
#include "Orvane2/Assets/AssetRepair.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Services/Analytics.h"
#include "Orvane2/Session/ClientServices.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Session/LoadingScene.h"
#include "Orvane2/Settings/SettingsPanels.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using TenvoEngine::AlertController;

// The whole client without a window, as it starts on a machine of its own, and a server beside it.
struct Launch : testing::Test {
    Launch() {
        PlayAs("newcomer");
        TenvoEngine::SaveManager::Open(testing::TempDir());
        ProvideClientServices();
        FeatureManager::IsFetched = false;
    }
    ~Launch() override {
        World = nullptr;
        PlayAs("");
        Configuration::SetCommandLineUrl("");
        Engine::AssetFiles::UseFolder("content");
        SharedModel::Services() = _before;
    }
    void Start() {
        World = nullptr;
        World = std::make_unique<Engine::TestWorld>();
        Configuration::SetCommandLineUrl("http://127.0.0.1:" + std::to_string(Server.Port()));
        LoadGameScene("LoadingScene");
        World->Steps(1);
    }
    MainSceneUIController* Home() const { return World->FindFirst<MainSceneUIController>(); }
    bool ComesHome() {
        return World->StepUntil([this] { return Home() != nullptr; });
    }
    // With nothing on its way, or else the game would begin anew.
    void LoseServer() {
        const WebSocketTransport& connection = *World->FindFirst<WebSocketTransport>();
        ASSERT_TRUE(World->StepUntil([&] { return connection.IsIdle(); }));
        Server.Kill();
    }

    LocalServer::TestServer Server;
    std::unique_ptr<Engine::TestWorld> World;

private:
    SharedModel::ModelServices _before = SharedModel::Services();
};

TEST_F(Launch, LeadsToTheFirstSceneOfTheSamePlayer) {
    Start();
    EXPECT_EQ(World->FindFirst<LoadingSceneUIController>()->apiDebugText->Text(), "API: Dev");
    std::vector<float> progress;
    Core::Subscription told(ConnectionController::Instance()->LoadProgressedDelegate,
                            [&](float part) { progress.push_back(part); });
    ASSERT_TRUE(ComesHome());
    EXPECT_TRUE(std::ranges::is_sorted(progress));
    for (const float step : {0.2f, 0.3f, 0.4f, 0.5f, 0.8f, 1.0f}) EXPECT_THAT(progress, testing::Contains(step));
    const SharedModel::ORVUser& user = *DataController::Instance()->User();
    World->Steps(1);
    EXPECT_EQ(ConnectionController::Instance()->CurrentState, ConnectionState::Ready);
    const int id = user.Id;

    told = {};
    Start();
    ASSERT_TRUE(ComesHome());
    EXPECT_EQ(DataController::Instance()->User()->Id, id);
}

TEST_F(Launch, KnowsWhatHappensWhileItsFilesAreOnTheirWay) {
    Start();
    SharedModel::BuyRoomRequest build;
    build.RoomDesignId = 6, build.Row = 4, build.Column = 2;
    int roomId = 0;
    const Core::Subscription told(ConnectionController::Instance()->LoadProgressedDelegate, [&](float part) {
        if (part >= 0.5f && !roomId) roomId = LocalServer::TestPlayer(Server, GetDeviceKey()).Ask(build).Room->Id;
    });
    ASSERT_TRUE(ComesHome());
    EXPECT_TRUE(DataController::Instance()->Ship()->FindRoomLayout(roomId));
}

TEST_F(Launch, WaitsForWhoeverIsInTheSettings) {
    Start();
    World->FindFirst<LoadingSceneUIController>()->Object().Find("Progress/Settings")->Get<Engine::Button>()->Click();
    World->Steps(2);
    OptionMenuPanel* const settings = World->FindFirst<OptionMenuPanel>();
    ASSERT_TRUE(settings);
    EXPECT_FALSE(settings->accountTab->IsActive());
    ASSERT_TRUE(World->StepUntil([this] { return World->FindFirst<WebSocketTransport>() != nullptr; }));
    ASSERT_TRUE(World->StepUntil([this] { return World->FindFirst<WebSocketTransport>()->IsIdle(); }));
    World->Steps(30, 0.1);
    EXPECT_FALSE(Home());
    settings->DismissAlert();
    EXPECT_TRUE(ComesHome());
}

TEST_F(Launch, ARestartBeginsAllAnew) {
    Start();
    ConnectionController::Instance()->Restart();  // waits for the next step of the load
    ASSERT_TRUE(ComesHome());
    size_t objects = 0;
    for (int i = 0; i < 50; ++i) {
        const Core::Text before = DataController::Instance()->JWT;
        ConnectionController::Instance()->Restart();
        ConnectionController::Instance()->OnDisconnectToServer("again at the same time");
        ASSERT_TRUE(World->StepUntil([this] { return World->FindFirst<LoadingSceneUIController>() != nullptr; }));
        ASSERT_TRUE(ComesHome());
        EXPECT_NE(DataController::Instance()->JWT, before);
        EXPECT_FALSE(AlertController::IsAlertShown()) << "answers to the last session";
        if (i == 0) objects = World->Roots().size();
        EXPECT_EQ(World->Roots().size(), objects);
    }
}

TEST_F(Launch, ARepairFetchesAllFilesAnew) {
    Start();
    ASSERT_TRUE(ComesHome());
    const std::string files = AssetPackConfig::FilesFolder();
    ASSERT_FALSE(std::filesystem::is_empty(files));
    Core::WriteFile(files + "/rubbish", "");

    FixBundleCorruption();
    AlertController::DismissFocusedAlert();  // not today
    World->Steps(3);
    ASSERT_TRUE(Home());
    FixBundleCorruption();
    World->FindFirst<TenvoEngine::SimpleAlert>()->HideWithAnswer(true);
    ASSERT_TRUE(World->StepUntil([this] { return World->FindFirst<AssetCorruptionFixSceneController>() != nullptr; }));
    ASSERT_TRUE(ComesHome());
    EXPECT_FALSE(std::filesystem::exists(files + "/rubbish"));
    EXPECT_FALSE(std::filesystem::is_empty(files));
}

TEST_F(Launch, AMomentWithoutTheServerThrowsNobodyOut) {
    Start();
    ASSERT_TRUE(ComesHome());
    const std::shared_ptr<SharedModel::Ship> ship = DataController::Instance()->Ship();
    const Engine::Handle<MainSceneUIController> home = Home();
    World->Step(30);  // a heartbeat
    const int explored = ship->UserStarSystems->front()->ExplorationPercentage;
    ship->UserStarSystems->front()->ExplorationPercentage = explored + 1;
    LoseServer();
    Server.Start();
    bool isBack = false;
    const Core::Subscription back(ConnectionController::Instance()->Reconnected, [&] { isBack = true; });
    ASSERT_TRUE(World->StepUntil([&] { return isBack; }));
    World->TellFocus(true);
    World->Steps(3);
    ASSERT_TRUE(home);
    EXPECT_EQ(ship->UserStarSystems->front()->ExplorationPercentage, explored) << "the stars as the server knows them";
    const auto bought = BuyRoom(-1, 6, 2, 4, {});
    ASSERT_TRUE(World->StepUntil([&] { return bought.IsComplete(); }));
    EXPECT_TRUE(ship->FindRoomLayout(bought.await_resume().Response->Room->Id));
}

TEST_F(Launch, GoesOnWhenTheServerIsBack) {
    Start();
    ASSERT_TRUE(ComesHome());
    LoseServer();
    World->StepUntil([this] { return World->Step(1), !Home(); });  // as long as the game tries to find it
    ASSERT_TRUE(World->StepUntil([this] { return !Home() && AlertController::IsAlertShown(); }));
    Server.Start();
    AlertController::DismissAllAlerts();
    EXPECT_TRUE(ComesHome());
}

struct Heard : Analytics {
    void SetUserProperty(std::string_view name, std::string_view value) override {
        if (name == "shiplevel") Level = value;
    }
    void LogEvent(std::string_view event, const std::vector<EventParameter>&) override {
        Beats += event == "heartbeat";
        if (event == "loaded_loading_scene") LevelAtStart = Level;
    }
    std::string Level, LevelAtStart;
    int Beats = 0;
};

TEST_F(Launch, ARestartIsReportedWithTheShipThatWasPlayed) {
    PlayAs("captain");
    const auto heard = std::make_shared<Heard>();
    const auto before = std::exchange(Others().Analytics, heard);
    Start();
    EXPECT_TRUE(ComesHome());
    const std::string level = std::to_string(DataController::Instance()->Ship()->ShipDesign()->ShipLevel);
    ConnectionController::Instance()->Restart();
    EXPECT_TRUE(World->StepUntil([&] { return heard->LevelAtStart == level; }));
    Others().Analytics = before;
}

// The server's clock counts, wherever that of the device stands. It never goes back.
TEST_F(Launch, AClockThatIsWrongByADayDoesNoHarm) {
    const auto heard = std::make_shared<Heard>();
    const auto before = std::exchange(Others().Analytics, heard);
    for (const int days : {1, -2}) {
        SCOPED_TRACE(days);
        Server.PassTime(days * 86400.0);
        Start();
        ASSERT_TRUE(ComesHome());
        const double ahead = (SharedModel::DateTimeHelper::UtcNow() - Core::Clock::UtcNow()).TotalSeconds();
        EXPECT_NEAR(ahead, 86400, 2);
        const int beats = heard->Beats;
        EXPECT_TRUE(World->StepUntil([&] { return World->Step(0.05), heard->Beats > beats; }));
        World->TellFocus(true);
        World->Steps(3);
        EXPECT_TRUE(Home());
    }
    Others().Analytics = before;
}

TEST_F(Launch, ACrashOfTheServerCostsNothing) {
    const auto wait = [this](const auto& operation) {
        EXPECT_TRUE(World->StepUntil([&] { return operation.IsComplete() || operation.IsGivenUp(); }));
        return operation.IsComplete();
    };
    Start();
    ASSERT_TRUE(ComesHome());
    const auto bought = BuyRoom(-1, 6, 2, 4, {});
    ASSERT_TRUE(wait(bought));
    const int room = bought.await_resume().Response->Room->Id;
    const auto match = MatchMaking({});
    ASSERT_TRUE(wait(match));
    const int battle = match.await_resume().Response->Battle->Id;
    ASSERT_TRUE(wait(AcceptBattle(battle)));

    Server.Kill();
    EXPECT_FALSE(wait(FinaliseBattle(battle, {})));
    ASSERT_TRUE(World->StepUntil([this] { return World->FindFirst<LoadingSceneUIController>() != nullptr; }));
    World->Steps(100);
    EXPECT_FALSE(AlertController::IsAlertShown()) << "it may soon be back";
    Server.Start();
    ASSERT_TRUE(World->StepUntil([] { return BattleSceneController::Instance() != nullptr; }));  // which goes on

    EXPECT_TRUE(DataController::Instance()->Ship()->FindRoomLayout(room));
    Server.PassTime(190);  // until it is decided
    ASSERT_TRUE(wait(FinaliseBattle(battle, {})));
    const auto history = QueryBattleHistory();
    ASSERT_TRUE(wait(history));
    const SharedModel::Battle& fought = *history.await_resume().Response->Battles.at(0);
    EXPECT_EQ(fought.Id, battle);
    EXPECT_GT(fought.BattleEndFrame, 0);
}

}  // namespace Orvane2
