/*
 * Measures the research tree of 500 made-up designs, first as plain data and then as a menu panel
 * on a canvas. InstallResearch fills the design table that both kinds of measurement depend on, so
 * it runs before the clock starts. For the panel, ResearchScreen first puts up designs, services
 * and account; Open then instantiates the panel and draws it once, and Frame steps the world and
 * collects the draw lists. Microseconds answers in µs, so the two promises in milliseconds divide
 * by 1000.
 */
#include <cmath>

#include "Core/Files.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Template.h"
#include "Engine/World.h"
#include "Orvane2/Session/ClientServices.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/ReserveManager.h"
#include "Promise.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/World.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Theme.h"

namespace SharedModel {

// Chains of five steps that begin at any level of the laboratory and climb with every second step.
static void InstallResearch(int count) {
    auto designs = std::make_shared<OrderedMap<int, std::shared_ptr<ResearchDesign>>>();
    for (int id = 1; id <= count; ++id) {
        // Id 8 lies in chain 1 at step 2: it needs laboratory level 1 + 1 + 1 = 3, its root is 6
        // and it requires 7.
        const int chain = (id - 1) / 5, step = (id - 1) % 5;
        auto design = std::make_shared<ResearchDesign>();
        design->Id = id, design->AvailabilityMask = 1;
        design->RequiredLabLevel = 1 + chain % 10 + step / 2;
        design->RootResearchDesignId = id - step;
        design->ResearchName = "Harpoon Rack Lv" + std::to_string(step + 1);
        design->CostString = "mineral:800|gas:400";
        design->IconAssetId = 5020 + chain % 20;  // the sign of a room
        // The first step of a chain keeps the default, as nothing comes before it.
        if (step) design->RequiredResearchDesignId = id - 1;
        designs->Add(id, design);
    }
    ResearchDesign::PopulateDesigns(designs);
}

PROMISE("research tree of 500 designs, without its lines", "µs", 1000) {
    auto hull = std::make_shared<ShipDesign>();
    hull->Id = 1, hull->ShipLevel = 12;
    ShipDesign::PopulateDesigns(std::make_shared<OrderedMap<int, std::shared_ptr<ShipDesign>>>(
        std::initializer_list<std::pair<int, std::shared_ptr<ShipDesign>>>{{1, hull}}));
    InstallResearch(500);
    return Benchmarks::Microseconds([] {
        DesignTables::NextGeneration();  // what is kept from before does not count
        Benchmarks::Keep(ResearchManager::GetResearchDesignTreeCollection());
    });
}

// ---- On the screen ----

namespace {

struct ResearchScreen {
    ResearchScreen() {
        // Loaded once for the process, though two promises build a screen; the 500 designs are put
        // in after it each time.
        static const auto designs = LoadWorld("content/designs");
        InstallResearch(500);
        DesignTables::NextGeneration();
        TenvoEngine::Theme::Load();
        Engine::Canvas::SetScreen({1920, 1080});
        Engine::Object& services = Engine::Object::Create("Services");
        services.Add<TenvoEngine::NotificationController>();
        services.Add<Orvane2::DataController>();
        services.Add<Orvane2::ReserveManager>();
        Orvane2::ProvideClientServices();
        Orvane2::DataController::Instance()->PopulateUser(
            Core::FromJson<ORVUser>(Core::ReadFile("content/accounts/admiral.json")));
        Canvas = &Engine::Object::Create("Canvas").Add<Engine::Canvas>().Object();
    }
    Engine::Object& Open() {
        Engine::Object& panel = Engine::Template::Load("MenuPanelPrefabs/ResearchMenuPanel")->Instantiate(Canvas);
        Frame();
        return panel;
    }
    void Frame() {
        World.Step(1.0 / 60);
        std::vector<const Engine::DrawList*> lists;
        Engine::Canvas::DrawAll(lists);
        Benchmarks::Keep(lists.size());
    }
    // A member, so that it stands before the constructor's body creates the first object.
    Engine::World World;
    Engine::Object* Canvas;
};

}  // namespace

PROMISE("the tree of 500 researches opens", "ms", 30) {
    ResearchScreen screen;
    // Each call destroys the panel it opened, so panels don't pile up and slow the later calls;
    // the destroying is part of the figure.
    return Benchmarks::Microseconds([&] { screen.Open().Destroy(); }) / 1000;
}

PROMISE("a frame in which that tree is dragged", "ms", 2) {
    ResearchScreen screen;
    Engine::ScrollView& view = *screen.Open().GetInChildren<Engine::ScrollView>();
    float way = 0;
    return Benchmarks::Microseconds([&] {
               way += 0.003f;  // 10 units, to and fro
               // Runs from 1 down to 0 and up again: way 0.5 gives 0.5, 1 gives 0 and 1.5 gives
               // 0.5.
               const float place = std::fabs(1 - std::fmod(way, 2.0f));
               view.SetNormalizedPosition({place, place});
               screen.Frame();
           }) /
           1000;
}

}  // namespace SharedModel
