#pragma once
#include <chrono>

#include "Core/Clock.h"
#include "Core/Files.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/ScreenTest.h"
#include "Engine/Workers.h"
#include "LocalServer/OtherWorlds.h"
#include "LocalServer/TestServer.h"
#include "Orvane2/Api/ConnectionOperations.h"
#include "Orvane2/Api/DeviceLogin.h"
#include "Orvane2/Helpers/ORVNewsManager.h"
#include "Orvane2/Helpers/ReviewHelper.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/ClientServices.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Social/ChatWindow.h"
#include "SharedModel/DesignManagers/LeagueManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/VirtualPointerController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

// A player at home, with the real server in a process of its own: what is tapped on this screen happens there.
class HomeTest : public Engine::ScreenTest {
protected:
    // In one of the other worlds.
    explicit HomeTest(std::string worldName = "") : server("--examples", std::move(worldName)) {
        TenvoEngine::InputModeController::SetInputMode(TenvoEngine::InputModeController::MouseInputMode);
    }
    // One of content/accounts.
    void ComeHome(const std::string& account) {
        StartGame(account);
        WaitForHome();
    }
    // Nobody whom the server knows is "".
    void StartGame(const std::string& account, std::string_view scene = "LoadingScene") {
        PlayAs(account);
        TenvoEngine::SaveManager::Open(testing::TempDir());
        if (server.HasResidents())
            Core::WritePrivateFile(
                testing::TempDir() + "/device.key",
                "secret\nhttp://localhost:" + std::to_string(server.Port()) + " " + LocalServer::KeyOfResidents + "\n");
        ProvideClientServices();
        ORVNewsManager::KeepAsRead();
        // Before the first game of a process there are no news yet.
        TenvoEngine::SaveManager::SetString("LastNewsDate", Core::Clock::UtcNow().ToIso());
        FeatureManager::IsFetched = false;
        Configuration::SetCommandLineUrl("http://127.0.0.1:" + std::to_string(server.Port()));
        LoadGameScene(scene);
    }
    // Again, as after a restart of the game.
    void Restart() {
        ConnectionController::Instance()->Restart();
        world.StepUntil([] { return !MainSceneController::Instance(); });
        WaitForHome();
    }
    ~HomeTest() override {
        Engine::Workers::WaitForAll();
        Core::Clock::Set(nullptr);
        if (HasFailure())
            for (const std::string& line : world.Log()) std::cout << line << "\n";  // what went wrong meanwhile
        PlayAs("");
        Configuration::SetCommandLineUrl("");
        Engine::AssetFiles::UseFolder("content");
        SharedModel::Services() = _before;
    }

    SharedModel::Ship& Record() { return *DataController::Instance()->Ship(); }
    ShipMainEntity& Ship() { return *ShipMainEntity::OnStage(); }
    // The first room whose name begins so.
    RoomEntity& Room(std::string_view name) {
        for (RoomEntity* const room : Ship().RoomEntities())
            if (room->Room->RoomName().Value().starts_with(name)) return *room;
        throw std::runtime_error("There is no " + std::string(name));
    }
    // For the game and its server at once.
    void PassTime(double seconds) {
        Engine::Workers::WaitForAll();  // they look at the clock as well
        _later += seconds;
        server.PassTime(seconds);
        Core::Clock::Set(
            [](void* later) {
                const auto now = std::chrono::system_clock::now().time_since_epoch();
                return Core::DateTime::FromUnixMilliseconds(
                           std::chrono::duration_cast<std::chrono::milliseconds>(now).count())
                    .AddSeconds(*static_cast<double*>(later));
            },
            &_later);
    }
    // The server goes, and the game has noticed: what the player does from now on waits for it. A request that was on
    // its way would have the game begin anew.
    void LoseServer() {
        Wait(SendHeartBeat(Core::Clock::UtcNow()));  // everything before it is answered
        world.Log().clear();
        server.Kill();
        ASSERT_TRUE(
            Becomes([&] { return std::ranges::count(world.Log(), "The connection ended. Opening it again ..."); }));
    }
    // Of something in the world, in pixels.
    Engine::Vector2 PlaceOf(Engine::Vector3 point) {
        return Engine::Vector2(MainSceneController::Instance()->mainCamera->WorldToScreenPoint(point));
    }
    // Above whoever stands in it.
    Engine::Vector2 PlaceOf(const RoomEntity& room) {
        return PlaceOf(room.Object().WorldPosition() + Engine::Vector3(0, room.Height() / 3, 0));
    }
    Engine::Vector2 PlaceOfCell(int column, int row) {
        const Engine::Vector2 cell = Ship().gridEntity->GetGridCell(column, row)->LocalPosition;
        return PlaceOf(Ship().Object().ToWorld({cell, 0}));
    }
    using ScreenTest::PlaceOf;

    // What the server has been asked is answered and shown.
    template <class Condition>
    bool Becomes(Condition condition) {
        return world.StepUntil(condition);
    }
    template <class T>
    T Wait(Engine::Operation<T> asked) {
        EXPECT_TRUE(Becomes([&] { return asked.IsComplete(); }));
        return asked.await_resume();
    }

    // Until all has come that home shows a little later.
    void WaitForLatecomers() {
        world.Steps(30, 0.1);
        TenvoEngine::AlertController::HideAllAlerts();
        world.Steps(10, 0.1);
    }

    LocalServer::TestServer server;
    bool meetsTheGuide = false;  // who comes to newcomers by himself

    void WaitForHome() {
        ASSERT_TRUE(world.StepUntil([] {
            HaveSeenTheLeague();
            return MainSceneController::Instance() != nullptr;
        }));
        canvas = &MainSceneUIController::Instance()->Object();
        // It would ask in a few seconds, wherever the player is by then.
        if (auto* const reviews = ReviewHelper::Instance()) reviews->reviewConfigs.clear();
        world.Steps(40, 0.1);
        if (!meetsTheGuide) Others().Guide->EndGuide();
        canvas->GetInChildren<ChatDisplayToggle>(true)->Close();  // it would lie over the ship for a while
        TenvoEngine::AlertController::HideAllAlerts();
        world.Steps(10, 0.1);
    }

private:
    // Its announcement would come whenever the server has answered.
    static void HaveSeenTheLeague() {
        const auto league = DataController::Instance() ? DataController::Instance()->UserLeague() : nullptr;
        if (league) SharedModel::LeagueManager::SetLastOrLatestUserSeasonId(league->LeagueSeasonId);
    }

    SharedModel::ModelServices _before = SharedModel::Services();
    double _later = 0;
};

}  // namespace Orvane2
