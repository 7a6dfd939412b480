/*
 * Measures how long loaded assets take to be handed out again, and how long the client takes to
 * reach its main scene. For the launch, a local test server, a folder for saves and pictures and
 * the client services are set up first; then the client starts twice in one process and the second
 * start counts. That start yields both the wall time and the main thread's processor time, which
 * the last two promises report. As Main.cpp forks for each promise, each of these two goes through
 * both starts itself.
 */
#include <sys/resource.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "Engine/Assets/AssetFiles.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Platform/Game.h"
#include "Engine/Render/Drawing.h"
#include "Engine/World.h"
#include "LocalServer/TestServer.h"
#include "Orvane2/Api/DeviceLogin.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Session/ClientServices.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/GameScene.h"
#include "Promise.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Theme.h"

using namespace Orvane2;

PROMISE("2,000 assets asked for again from the cache", "ms", 1) {
    Engine::World world;
    std::vector<std::string> keys;
    std::vector<std::shared_ptr<Model>> held;
    for (const Engine::AssetFile& file : Engine::AssetFiles::Catalog()->Files())
        if (file.Path.starts_with("art/Room")) keys.emplace_back(file.Key());
    // Holds a pointer to each model, so that they stay alive while the timed work asks for them.
    // The index below wraps round the keys, so at least one must have been found.
    for (const std::string& key : keys) held.push_back(GetAssetByAssetKey<Model>(key));
    return Benchmarks::Microseconds([&] {
               for (size_t i = 0; i < 2000; ++i) LoadAssetByAssetKey<Model>(keys[i % keys.size()]);
               world.Step(0.01);
               world.Step(0.01);
           }) /
           1000;
}

namespace {

double OwnSeconds() {
    // Counts the calling thread alone, so sleeping and the work of other threads leave no trace.
    // User and system time are added: 1 s and 250,000 µs give 1.25.
    rusage usage{};
    getrusage(RUSAGE_THREAD, &usage);
    const auto seconds = [](const timeval& time) {
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_usec) / 1e6;
    };
    return seconds(usage.ru_utime) + seconds(usage.ru_stime);
}

struct Launch {
    double Seconds = 0, OwnSeconds = 0;  // all of it, and what the main thread did besides drawing
};

// The client as `orvane2 play` starts it, until its first scene has been drawn.
Launch Start() {
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    Launch launch;
    Engine::Window window({"Orvane 2", 1280, 720, false});
    Engine::World world;
    Engine::Canvas::SetScreen(window.PixelSize());
    LoadGameScene("LoadingScene");
    // The first step is given all the time since the start, window and loading included. The
    // search comes after drawing, so the step that brings the main scene has been drawn, too.
    for (auto last = start; !world.FindFirst<MainSceneUIController>();) {
        const auto now = Clock::now();
        const double before = OwnSeconds();
        world.Step(std::chrono::duration<double>(now - last).count());
        launch.OwnSeconds += OwnSeconds() - before;
        last = now;
        Engine::DrawScreen(window, {});
        std::this_thread::sleep_until(now + std::chrono::milliseconds(16));
    }
    launch.Seconds = std::chrono::duration<double>(Clock::now() - start).count();
    return launch;
}

// The first start fills the caches.
const Launch& SecondStart() {
    static const Launch launch = [] {
        const std::string folder = std::filesystem::temp_directory_path() / ("launch" + std::to_string(getpid()));
        const LocalServer::TestServer server;
        Configuration::SetCommandLineUrl("http://127.0.0.1:" + std::to_string(server.Port()));
        TenvoEngine::SaveManager::Open(folder);
        PlayAs("newcomer");
        Engine::Drawing::SetCacheFolder(folder + "/pictures");
        TenvoEngine::Theme::Load();
        ProvideClientServices();
        Start();
        const Launch second = Start();
        // Pictures still in work must be finished before the cache folder changes and the old one
        // is removed below.
        Engine::Drawing::WaitForAll();
        PlayAs("");
        Engine::AssetFiles::UseFolder("content");  // the server ends here, and other measurements come after this one
        Engine::Drawing::SetCacheFolder("build/cache/pictures");
        std::filesystem::remove_all(folder);
        return second;
    }();
    return launch;
}

}  // namespace

PROMISE("launch to the first scene, warm", "s", 1.5) { return SecondStart().Seconds; }
PROMISE("launch to the first scene: our own work of it", "s", 0.3) { return SecondStart().OwnSeconds; }
