/*
 * Tries out three aids for developers in a bare world: a load test that fills a grid with copies
 * of two templates, the start and end of a hosted server, and a counter of calls. The first two
 * are components, which get their fields after Add and before the first step, as that step sets
 * them going. The server reports through the log of the world, so its checks read the last line
 * after each event.
 */
#include "Engine/ScreenTest.h"
#include "Engine/Stage/Stage.h"
#include "Orvane2/Tools/HostedServer.h"
#include "Orvane2/Tools/TVDebugMethodCall.h"
#include "Orvane2/Tools/TemplatePerformanceTesting.h"

namespace Orvane2 {
namespace {

using Engine::Object;

struct DeveloperAids : Engine::ScreenTest {};

TEST_F(DeveloperAids, TheLoadTestShowsTwoTemplatesInTurn) {
    const auto crate = Engine::Template::Parse(R"({"Name": "Crate", "LightSpot": {"Radius": 1}})", "crate"),
               sack = Engine::Template::Parse(R"({"Name": "Sack", "LightSpot": {"Radius": 1}})", "sack");
    Object& matrix = Object::Create("Matrix");
    matrix.SetPosition({100, 0, 7});
    auto& test = matrix.Add<TemplatePerformanceTesting>();
    test.template1 = *crate, test.template2 = *sack;
    test.rows = 3, test.columns = 5, test.gap = 10;
    Engine::Camera& eye = Object::Create("Eye").Add<Engine::Camera>();
    test.MainCamera = &eye;
    world.Steps(1, 0.1);

    const auto copies = test.GetAllGeneratedObjects();
    ASSERT_EQ(copies.size(), 15u);
    // Copies are stored row by row: 11 is 2 * 5 + 1, so row 2 and column 1. Row 2 lies two gaps of
    // 10 up, at y 20. Column 2 lies at x 130, three gaps from the matrix at 100, and z is that of
    // the matrix.
    EXPECT_EQ(copies[11]->Name, "Crate_2_1");
    EXPECT_EQ(copies[12]->Name, "Sack_2_2");
    EXPECT_EQ(copies[12]->WorldPosition(), Engine::Vector3(130, 20, 7));
    EXPECT_NE(copies[0]->Get<Engine::StageGraphic>()->Material(), copies[1]->Get<Engine::StageGraphic>()->Material());

    // The first and the last copy belong to different templates, so one is hidden while the other
    // shows. The 51 steps of 0.1 make 5.1 seconds, enough for the turn to pass on.
    for (const bool isFirst : {true, false, true}) {
        EXPECT_EQ(copies.front()->IsActive(), isFirst);
        EXPECT_EQ(copies.back()->IsActive(), !isFirst);
        world.Steps(51, 0.1);
    }

    test.AdjustCamera();
    world.Steps(6, 0.1);
    for (const auto& copy : copies) {
        // Inside the picture x and y lie between 0 and 1, and a positive z is in front of the
        // camera. Hidden copies count too, so both templates fit without another adjustment.
        const Engine::Vector3 seen = eye.WorldToViewportPoint(copy->WorldPosition());
        EXPECT_TRUE(seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1 && seen.z > 0) << copy->Name;
    }
}

TEST_F(DeveloperAids, AHostedServerTellsHowItsStartWent) {
    const struct {
        const char *InitFailure, *ReadyFailure, *Line;
    } cases[] = {{"", "", "ProcessReady success."},
                 {"no key", "", "InitSDK failure : no key"},
                 {"", "no room", "ProcessReady failure : no room"}};
    for (const auto& [initFailure, readyFailure, line] : cases) {
        // A new service for each case, so that nothing of an earlier start is left in Process.
        const auto service = std::make_shared<HostedServerStandIn>();
        service->InitFailure = initFailure, service->ReadyFailure = readyFailure;
        Object& server = Object::Create("Server");
        server.Add<HostedServerExampleBehavior>().Sdk = service;
        world.Steps(1);
        EXPECT_EQ(world.Log().back(), line);
        // The callbacks are tried only where a port was handed over, as a start that failed early
        // has none to offer.
        if (service->Process.Port) {
            EXPECT_EQ(service->Process.Port, 7777);
            EXPECT_EQ(service->Process.LogPaths, std::vector<std::string>{"/local/game/logs/myserver.log"});
            EXPECT_TRUE(service->Process.OnHealthCheck());
            service->Process.OnStartGameSession();
            EXPECT_EQ(world.Log().back(), "Hosted server: ActivateGameSession");
            service->Process.OnProcessTerminate();
            EXPECT_EQ(world.Log().back(), "Hosted server: ProcessEnding");
        }
        // The farewell is logged at once, without a step, and also after a start that failed.
        server.Destroy();
        EXPECT_EQ(world.Log().back(), "Hosted server: Destroy");
    }
}

TEST_F(DeveloperAids, CallsAreCountedByName) {
    // The counts are static and may hold calls from elsewhere. "Fire" in between shows that each
    // name has its own count.
    TVDebugMethodCall::Clear();
    TVDebugMethodCall::DoMethodCallingCount("Dress");
    TVDebugMethodCall::DoMethodCallingCount("Fire");
    EXPECT_EQ(TVDebugMethodCall::DoMethodCallingCount("Dress"), "TVDebugMethodCall: --Dress: --called: 2");
    TVDebugMethodCall::Clear();
    EXPECT_EQ(TVDebugMethodCall::DoMethodCallingCount("Dress"), "TVDebugMethodCall: --Dress: --called: 1");
}

}  // namespace
}  // namespace Orvane2
