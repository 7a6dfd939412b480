/*
 * Measures the admiral's ship as the player sees it: putting it up, fetching its pictures,
 * stepping and drawing it, and breaking its hull apart. HomeScene sets up designs, theme,
 * services, account and camera in that order; ShowShip then creates the ship from the account's
 * data and runs a first frame. LostShip builds on that with a single picture for the hull.
 * Pictures may arrive later than the frame that asks for them, so WaitForAll marks the point at
 * which they are there.
 */
#include <chrono>

#include "Core/Files.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Stage/Camera.h"
#include "Orvane2/Effects/OrvFractureExplosion.h"
#include "Orvane2/Session/ClientServices.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/ReserveManager.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "Promise.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/World.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {
namespace {

// The largest ship of the example accounts, in the player's own scene.
struct HomeScene {
    HomeScene() {
        static const auto designs = SharedModel::LoadWorld("content/designs");
        TenvoEngine::Theme::Load();
        Engine::Canvas::SetScreen({1920, 1080});
        Engine::Object& services = Engine::Object::Create("Services");
        services.Add<TenvoEngine::NotificationController>();
        services.Add<DataController>();
        services.Add<ReserveManager>();
        ProvideClientServices();
        DataController::Instance()->PopulateUser(
            Core::FromJson<SharedModel::ORVUser>(Core::ReadFile("content/accounts/admiral.json")));
        Engine::Object& eye = Engine::Object::Create("Camera");
        eye.SetPosition({0, 0, -500});
        Eye = &eye.Add<Engine::Camera>();
    }
    ShipBaseEntity& ShowShip() {
        // The ship gets a parent of its own, so destroying that parent removes the ship with all
        // that belongs to it.
        ShipBaseEntity& ship =
            CreateShipByType(ShipEntityType::Main, DataController::Instance()->Ship(), Engine::Object::Create("Home"));
        Frame();
        return ship;
    }
    void Frame() {
        World.Step(1.0 / 60);
        Benchmarks::Keep(Engine::StagePainter::Draw(*Eye).Batches.size());
    }

    Engine::World World;
    Engine::Camera* Eye;
};

}  // namespace

PROMISE("the admiral's ship stands after it was asked for, with its pictures at hand", "ms", 250) {
    HomeScene scene;
    // This first ship fetches the pictures, so the measured ones find them at hand; it stays in
    // the scene meanwhile.
    scene.ShowShip();
    Engine::Drawing::WaitForAll();
    return Benchmarks::Microseconds([&] { scene.ShowShip().Object().Parent()->Destroy(); }) / 1000;
}

PROMISE("the pictures of the admiral's 70 rooms are there, from the second start on", "s", 0.5) {
    const auto start = [] {
        using Clock = std::chrono::steady_clock;
        Engine::Drawing::SetCacheFolder("build/cache/pictures");  // forgets those in the memory
        HomeScene scene;
        const auto begin = Clock::now();
        scene.ShowShip();
        Engine::Drawing::WaitForAll();
        return std::chrono::duration<double>(Clock::now() - begin).count();
    };
    // The first start lets the folder be filled, and its time is dropped; the second is the one
    // that counts.
    start();
    return start();
}

PROMISE("what the admiral's ship does in a frame, without its drawing", "ms", 1) {
    HomeScene scene;
    scene.ShowShip();
    return Benchmarks::Microseconds([&] { scene.World.Step(1.0 / 60); }) / 1000;
}

PROMISE("a changed record of the admiral's ship", "ms", 0.1) {
    HomeScene scene;
    scene.ShowShip();
    const auto step = [&] { scene.World.Step(1.0 / 60); };
    const double quiet = Benchmarks::Microseconds(step);
    const auto change = [&] { DataController::Instance()->Ship()->RaiseVersion(), step(); };
    // The plain step is taken off: 380 µs with the change and 300 without give 0.08 ms.
    return (Benchmarks::Microseconds(change) - quiet) / 1000;
}

PROMISE("draw calls of the admiral's ship behind a full-screen panel", "", 20) {
    HomeScene scene;
    ShipBaseEntity& ship = scene.ShowShip();
    Engine::Drawing::WaitForAll();
    ship.EnableOptimiseSceneObjectVisualOnShip(true);
    // The switch gets one frame to take effect before the draw calls are counted.
    scene.Frame();
    return static_cast<double>(Engine::StagePainter::Draw(*scene.Eye).Batches.size());
}

// The largest hull, closed, in a size that fills the screen.
struct LostShip : HomeScene {
    // The base is complete before Hull is set, so ShowShip can already be called here.
    LostShip() : Hull(ShowShip().model) {
        Hull->SetPicture("ShipBreakwater");
        Hull->SetExterior(1);
        // The second round draws with the pictures that the first one waited for, and waits for
        // what that frame asks for in turn.
        for (int i = 0; i < 2; ++i) Frame(), Engine::Drawing::WaitForAll();
    }
    double FrameTime() {
        return Benchmarks::Microseconds([&] { Frame(); }) / 1000;
    }
    Engine::Handle<Engine::LayeredPicture> Hull;
};

PROMISE("the largest hull torn into its pieces", "ms", 1) {
    LostShip scene;
    auto& torn = scene.Hull->Object().Add<OrvFractureExplosion>();
    return Benchmarks::Microseconds([&] { torn.Prepare(); }) / 1000;
}

PROMISE("a frame in which it breaks up, more than one before", "ms", 1) {
    LostShip scene;
    auto& torn = scene.Hull->Object().Add<OrvFractureExplosion>();
    torn.Prepare();
    // Measured after Prepare and before the start, so the tearing doesn't count, just what the
    // breaking up adds to a frame.
    const double before = scene.FrameTime();
    torn.StartFractureExplosion();
    return scene.FrameTime() - before;
}

}  // namespace Orvane2
