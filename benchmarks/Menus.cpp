/*
 * Measures how long a menu takes from the call that opens it to its finished draw lists.
 * OpeningTime builds a small client without a window: theme, world, screen size, services, a user
 * from an account file and one screen that holds the panels. Only then does it time the opening
 * function it was given, and each promise hands it another one.
 */
#include "Core/Files.h"
#include "Engine/Canvas/Canvas.h"
#include "Orvane2/Items/CraftingPanel.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/ClientServices.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Promise.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/World.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

// From the touch to its first frame, laid out and ready to draw; closing it is part of the time.
static double OpeningTime(void (*open)()) {
    static const auto designs = SharedModel::LoadWorld("content/designs");
    TenvoEngine::Theme::Load();
    Engine::World world;
    Engine::Canvas::SetScreen({1920, 1080});
    Engine::Object& services = Engine::Object::Create("Services");
    services.Add<TenvoEngine::NotificationController>();
    services.Add<DataController>();
    ProvideClientServices();
    DataController::Instance()->PopulateUser(
        Core::FromJson<SharedModel::ORVUser>(Core::ReadFile("content/accounts/admiral.json")));
    // The container is named by its object's name, so "Screen" points back to this very object.
    const auto screen = Engine::Template::Parse(
        R"({"Name":"Screen","Canvas":{},"MenuPanelContainer":{},"GameScreen":{"menuPanelContainer":"Screen"}})",
        "screen");
    screen->Instantiate();
    // Microseconds repeats this work many times, so closing belongs to it: each opening shall find
    // the screen without the panel of the one before.
    return Benchmarks::Microseconds([&] {
               open();
               for (int frame = 0; frame < 2; ++frame) world.Step(1.0 / 60);
               std::vector<const Engine::DrawList*> lists;
               Engine::Canvas::LayOutAll();
               Engine::Canvas::DrawAll(lists);
               Benchmarks::Keep(lists.size());
               TenvoEngine::MenuPanelController::CloseAllMenuPanels(TenvoEngine::AnimationMode::Instant);
               world.Step(1.0 / 60);
           }) /
           1000;
}

PROMISE("the bank is open after the touch", "ms", 100) { return OpeningTime(OpenBankMenuPanel); }
PROMISE("the workbench is open after the touch", "ms", 100) {
    // A lambda without captures turns into the plain function pointer that OpeningTime takes.
    return OpeningTime([] { OpenCrafting(); });
}

}  // namespace Orvane2
