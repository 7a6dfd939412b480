/*
 * Measures the battle scene with two ships: the time of a settled frame, and the time from loading
 * the scene to its full picture. The fixture stands in for a session and needs no server. It
 * creates the services, builds a stored battle with the ships of two accounts, and leaves battle
 * and player in DataController. All this has to be there before a benchmark loads the scene.
 */
#include <chrono>
#include <filesystem>

#include "Core/Files.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Platform/Game.h"
#include "Engine/Render/Drawing.h"
#include "Engine/World.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Session/ClientServices.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/ReserveManager.h"
#include "Promise.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/GameLogic/StoredBattle.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/World.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {
namespace {

// Reads the account anew at each call, so two calls for one name give two separate ships. The
// ship's number serves as its user's number too. Only the ship is returned, so it is given the
// user to keep.
std::shared_ptr<SharedModel::Ship> ShipOfAccount(const std::string& name, int shipId) {
    const auto user = Core::FromJson<SharedModel::ORVUser>(Core::ReadFile("content/accounts/" + name + ".json"));
    user->Ship->Id = shipId, user->Ship->UserId = shipId;
    user->Ship->KeepUser(user);
    return user->Ship;
}

// The admiral's ship against the captain's, with a window in front.
struct BattleOnScreen {
    explicit BattleOnScreen(Engine::Window::Settings window) : Window(std::move(window)) {
        // Static, so the designs are loaded once in a process and a second fixture does not pay
        // for them again.
        static const auto designs = SharedModel::LoadWorld("content/designs");
        TenvoEngine::SaveManager::Open(Folder);
        TenvoEngine::Theme::Load();
        Engine::Canvas::SetScreen(Window.PixelSize());
        Engine::Object& services = Engine::Object::Create("Services");
        // The controllers have to be added before DataController::Instance() is used further down.
        services.Add<TenvoEngine::NotificationController>();
        services.Add<DataController>();
        services.Add<ReserveManager>();
        ProvideClientServices();
        const auto stored = SharedModel::StoredBattle::Load("content/battles/first");
        const auto prepared = std::make_shared<SharedModel::OfflineMatchMakingResponse>();
        prepared->Battle = stored->Battle;
        prepared->BattleShipDetails = SharedModel::BattleShipDetail::CreateShipBattleDetail(
            *stored->Battle->BattleShips, {ShipOfAccount("admiral", 1), ShipOfAccount("captain", 2)});
        const auto user = std::make_shared<SharedModel::ORVUser>();
        user->Id = 1;
        user->Ship = ShipOfAccount("admiral", 1);
        DataController::Instance()->PopulateUser(user);
        DataController::Instance()->OfflineMatchMakingResponse = prepared;
        SharedModel::BattleManager::CurrentBattleSceneMode = SharedModel::BattleSceneMode::BattleReplay;
    }
    ~BattleOnScreen() { std::filesystem::remove_all(Folder); }
    void Frame() {
        World.Step(1.0 / 60);
        Engine::DrawScreen(Window, {});
    }
    // The first frame asks for the pictures, the wait lets them be finished, and the second frame
    // shows them.
    void DrawEverythingInSight() {
        Frame();
        Engine::Drawing::WaitForAll();
        Frame();
    }

    const std::string Folder = std::filesystem::temp_directory_path() / ("battle" + std::to_string(getpid()));
    Engine::Window Window;
    Engine::World World;
};

}  // namespace

PROMISE("our own work for a frame of a battle with both ships", "ms", 8) {
    BattleOnScreen battle({"bench", 64, 36, false});
    Engine::LoadScene("../scenes/BattleScene");
    // 460 steps of 1/40 s are 11.5 s of battle.
    for (int i = 0; i < 460; ++i) battle.World.Step(1.0 / 40);  // ten seconds after the first shot
    battle.DrawEverythingInSight();
    return Benchmarks::Microseconds([&] { battle.Frame(); }) / 1000;
}

// The ships are known: the player's own one from home, and the other one since it was found.
PROMISE("a battle on the screen after the answer", "s", 1) {
    using Clock = std::chrono::steady_clock;
    Clock::duration passed{};
    // Both rounds write to the same variable, so the second one counts. The first has by then
    // loaded what the process keeps, such as the designs. The clock starts after the fixture is
    // built, which leaves out window and services.
    for (int time = 0; time < 2; ++time) {
        BattleOnScreen battle({"bench", 1280, 720, false});
        const auto start = Clock::now();
        Engine::LoadScene("../scenes/BattleScene");
        battle.DrawEverythingInSight();
        passed = Clock::now() - start;
    }
    return std::chrono::duration<double>(passed).count();
}

}  // namespace Orvane2
