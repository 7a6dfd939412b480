/*
 * Runs the whole client in one process against a local server, so that a benchmark can measure the
 * game itself. The base fixture sets account, address and save folder, loads the first scene and
 * offers ways to step, draw and touch. The derived one waits for the main scene and lets it settle
 * before a benchmark begins. Game time passes in the steps that these methods give to World, so it
 * can run faster or slower than the clock on the wall.
 */
#pragma once
#include <filesystem>
#include <thread>

#include "Engine/Assets/AssetFiles.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Platform/Game.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Stage/Stage.h"
#include "Engine/World.h"
#include "LocalServer/TestServer.h"
#include "Memory.h"
#include "Orvane2/Api/DeviceLogin.h"
#include "Orvane2/Helpers/ORVNewsManager.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Session/ClientServices.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/GameScene.h"
#include "Promise.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

// Somebody who plays, with a window in front.
struct AtTheWindow {
    explicit AtTheWindow(const std::string& account, int width = 64, int height = 36)
        : Window({"bench", width, height, false}) {
        PlayAs(account);
        Configuration::SetCommandLineUrl("http://127.0.0.1:" + std::to_string(Server.Port()));
        TenvoEngine::SaveManager::Open(Folder);
        TenvoEngine::Theme::Load();
        ProvideClientServices();
        ORVNewsManager::KeepAsRead();
        // Before the first game of a process there are no news yet.
        TenvoEngine::SaveManager::SetString("LastNewsDate", Core::Clock::UtcNow().ToIso());
        Engine::Canvas::SetScreen(Window.PixelSize());
        LoadGameScene("LoadingScene");
    }
    // The body runs before the members are destroyed, so server, window and world are still there.
    // Account and address outlive this object and are therefore emptied for whoever comes next.
    ~AtTheWindow() {
        PlayAs("");
        Configuration::SetCommandLineUrl("");
        Engine::AssetFiles::UseFolder("content");  // the server ends here
        Engine::Drawing::WaitForAll();             // some are being kept there
        std::filesystem::remove_all(Folder);
    }
    // Steps game time by 0.01 s a round and sleeps 2 ms, since the server answers in real time.
    // After 10,000 rounds, 100 s of game time, it throws instead of hanging. The condition is a
    // plain function pointer, so a lambda given here cannot capture.
    void StepUntil(bool (*isSo)()) {
        for (int i = 0; !isSo(); ++i) {
            if (i == 10000) throw std::runtime_error("What is to be measured does not begin.");
            World.Step(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    }
    void Frame(double seconds) {
        World.Step(seconds);
        Engine::DrawScreen(Window, {});
        Window.ReadPixels();  // without a display the driver keeps all that was drawn until somebody looks
    }
    // Our own work for a frame, without what the driver does with it.
    void Work() {
        World.Step(1.0 / 60);
        for (const Engine::Camera* const eye : Engine::Camera::All())
            if (eye->IsDrawn()) Benchmarks::Keep(Engine::StagePainter::Draw(*eye).Batches.size());
    }
    // Every event gets a frame of its own, so a touch and its release do not fall into the same
    // step.
    void Point(Engine::InputEvent::Kind what, Engine::Vector2 place) {
        Engine::InputEvent event;
        event.What = what, event.Place = place;
        Engine::Input::Feed(event);
        Frame(1.0 / 60);
    }
    void Tap(Engine::Vector2 place) {
        Point(Engine::InputEvent::Kind::PointerDown, place), Point(Engine::InputEvent::Kind::PointerUp, place);
    }

    // The process number keeps apart the folders of benchmarks that run side by side.
    const std::string Folder = std::filesystem::temp_directory_path() / ("home" + std::to_string(getpid()));
    LocalServer::TestServer Server;
    Engine::Window Window;
    Engine::World World;
};

struct AdmiralAtHome : AtTheWindow {
    AdmiralAtHome() : AtTheWindow("admiral") {
        StepUntil([] { return MainSceneController::Instance() != nullptr; });
        // Ten seconds of game time for what the scene still loads, then the alerts go, the
        // drawings are waited for, and one more frame shows them.
        for (int i = 0; i < 100; ++i) Frame(0.1);
        TenvoEngine::AlertController::HideAllAlerts();
        Engine::Drawing::WaitForAll();
        Frame(0.1);
    }
    void Restart() {
        ConnectionController::Instance()->Restart();
        // The old controller must be gone first, otherwise the second wait would end at once by
        // finding it.
        StepUntil([] { return !MainSceneController::Instance(); });
        StepUntil([] { return MainSceneController::Instance() != nullptr; });
    }
    // Looks about, and touches what is there.
    void Play() {
        using Kind = Engine::InputEvent::Kind;
        Point(Kind::PointerDown, {30, 20}), Point(Kind::PointerMove, {44, 26}), Point(Kind::PointerUp, {44, 26});
        Tap({32, 18}), Tap({1, 35});
    }
};

}  // namespace Orvane2
