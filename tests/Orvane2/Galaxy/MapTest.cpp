#include <fmt/format.h>

#include <algorithm>

#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Galaxy/GalaxyTest.h"
#include "Orvane2/Galaxy/GmFlights.h"
#include "Orvane2/Galaxy/GmMarkers.h"
#include "Orvane2/Galaxy/GmPanels.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/TestDesigns.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {
namespace {

using Engine::Vector2;

struct GalaxyMap : GalaxyTest {
    void ExploreSome() {
        const std::pair<int, int> explored[]{{1, 100}, {2, 100}, {3, 100}, {5, 100}, {6, 100}, {7, 35}, {4, 60}};
        for (const auto& [id, part] : explored) Explore(id, part);
        Map().gmUiController->ShowExplored();
    }
    void Explore(int starSystemId, int part) {
        Record().UserStarSystems->push_back(SharedModel::UserStarSystem::CreateUserStarSystem(1, starSystemId));
        Record().UserStarSystems->back()->IncreaseExplorationPercentage(part);
    }
    // Each view on each screen, as one comes to it.
    void SeeAllViews(const std::string& when) {
        for (const Vector2 screen : {Vector2(1920, 1080), Vector2(2520, 1080), Vector2(844, 390)}) {
            Restart();
            WaitForLatecomers();
            ExploreSome();
            const auto look = [&](const char* view, auto fly) {
                UseScreen(screen);
                world.Steps(2);
                fly();
                Arrive();
                const bool isOnMap = Map().curGmViewState != GalaxyViewState::Ship;
                EXPECT_EQ(canvas->Find("Markers/Ship/Way")->IsActive(), isOnMap && Record().IsTravelling())
                    << "how long it still sails: " << view << " " << screen.x;
                See(fmt::format("map-{}-{}-{}", when, view, screen.x), screen);
            };
            look("galaxy", [&] { Map().WarpToGalaxyView(); });
            look("system", [&] { Map().WarpToCurrentUserStarSystemView(); });
            look("planet", [&] { Map().WarpToShipsPlanet(); });
            look("ship", [&] { Map().OnButtonShipClicked(); });
        }
    }
};

TEST_F(GalaxyMap, IsOneWorldFromFarAndNear) {
    ComeHome("admiral");
    SeeAllViews("moored");
    // The button of a planet: can go, on the way here, on the way elsewhere; pictures with "moored" show that it is
    // here.
    LookAt(21), See("travel-button-0");
    Map().TravelToPlanet(21, false), Arrive();
    LookAt(21), See("travel-button-1");
    EXPECT_TRUE(canvas->Find("Way/Coming")->IsActive());
    LookAt(12), See("travel-button-2");
    EXPECT_TRUE(canvas->Find("Way/Travel")->IsActive());
    SeeAllViews("under-way");
}

TEST_F(GalaxyMap, TheGalaxyOpensToWhoeverWaitsForItsResearch) {
    constexpr int StarCharts = 193;
    ComeHome("captain");
    SharedModel::Research& research = *SharedModel::ResearchManager::GetResearch(StarCharts);
    research.ResearchState = SharedModel::ResearchState::Researching;
    research.ResearchStartDate = Core::Clock::UtcNow();
    TenvoEngine::NotificationController::Instance()->SendNotification(TenvoEngine::NotificationType::ResearchAdd);
    Map().WarpToCurrentUserStarSystemView(), Arrive();
    const auto& button = *canvas->Find("Spyglass")->Find("Galaxy")->Get<TenvoEngine::DisabledReason>();
    EXPECT_EQ(button.Reason(), "Requires Star Charts");
    PassTime(3600);
    EXPECT_TRUE(Becomes([&] { return button.Reason().empty(); }));
}

// Where a lamp is lit, one sees it for a second.
TEST_F(GalaxyMap, ALampThatIsLitOpensTheNight) {
    constexpr int LongPier = 2;
    ComeHome("admiral");
    Explore(LongPier, 99);
    Record().StarSystemId = LongPier;
    Record().StarSystemArrivalDate = Core::Clock::UtcNow();
    Map().gmUiController->ShowExplored();
    Map().WarpToGalaxyView(), Arrive();
    EXPECT_LT(Map().GetSystemNodeById(LongPier)->Explored(), 1);
    PassTime(60);
    EXPECT_TRUE(Becomes([&] { return Map().GetSystemNodeById(LongPier)->Explored() == 1; }));
    for (int moment = 0; moment < 4; ++moment) {
        SavePicture(fmt::format("map-lit-{}", moment), 1920, 1080);
        world.Steps(15, 1.0 / 60);
    }
}

// As hosts may have them; ours have one for each direction.
TEST_F(GalaxyMap, AWayForBothDirectionsLiesThereOnce) {
    ComeHome("admiral");
    SharedModel::InstallDesigns<SharedModel::StarSystemLink>(R"({
        "1":{"Id":1,"FromStarSystemId":1,"ToStarSystemId":2,"IsTwoWay":true,"TravelTime":540},
        "2":{"Id":2,"FromStarSystemId":3,"ToStarSystemId":2,"IsTwoWay":true,"TravelTime":520}})");
    const Engine::Handle<GmController> before = &Map();
    LoadGameScene("MainScene");
    ASSERT_TRUE(Becomes([&] { return !before && GmController::Instance(); }));
    WaitForHome();
    EXPECT_EQ(Map().GetSystemNodeById(1)->systemLinksList.size(), 1);
    EXPECT_EQ(Map().GetSystemNodeById(2)->systemLinksList.size(), 2);
}

// Without a new scene.
TEST_F(GalaxyMap, StarsOpenToANewHull) {
    constexpr int WhistlingDeep = 8;
    ComeHome("newcomer");
    Map().WarpToGalaxyView(), Arrive();
    const GmStarNodeUi& marker = *Map().GetSystemNodeById(WhistlingDeep)->gmStarNodeUi;
    EXPECT_TRUE(marker.lock->IsActive());

    const auto& hulls = SharedModel::ShipDesign::AllDesignsList();
    Record().ShipDesignId = (*std::ranges::find(hulls, 2, &SharedModel::ShipDesign::ShipLevel))->Id;
    EXPECT_TRUE(Becomes([&] { return !marker.lock->IsActive(); }));
}

TEST_F(GalaxyMap, LeadsFromPlanetToPlanetAndLeavesNoGiant) {
    ComeHome("admiral");
    GmPlanetNode& own = *Map().GetCurrentDepartPlanetNode();
    const auto distance = [&] {
        return glm::distance(Map().gmCamera->Object().WorldPosition(), own.body->WorldPosition());
    };
    LookAt(own.Planet().Id);
    const float near = distance();
    for (const int planetId : {12, 21}) {  // beside it, and at another star
        LookAt(planetId);
        const GmPlanetNode& left = *Map().GetPlanetNodeById(planetId);
        EXPECT_GT(left.Scale(), left.OriginalScaler());
        Map().WarpToShipsPlanet(), Arrive();
        EXPECT_EQ(left.Scale(), left.OriginalScaler());
        EXPECT_NEAR(distance(), near, 1);
        EXPECT_GT(own.Scale(), own.OriginalScaler());
    }
}

struct PlanetAtHome : GalaxyMap, testing::WithParamInterface<const char*> {};

TEST_P(PlanetAtHome, LooksOutAboveTheBow) {
    constexpr int Gate = 10, BrokenCrown = 11, Ladle = 13, Volcano = 51, Teapot = 52;
    ComeHome(GetParam());
    const float least = Map().GetPlanetNodeById(BrokenCrown)->OriginalScaler();
    for (const int planetId : {Ladle, Teapot, Gate, Volcano, BrokenCrown}) {
        Map().WarpToCurrentUserStarSystemView(), Arrive();
        const GmPlanetNode& planet = *Map().GetPlanetNodeById(planetId);
        const Engine::Vector3 place = planet.body->Placement().Position;
        Record().StarSystemId = planet.Planet().StarSystemId, Record().CurrentPlanetId = planetId;
        Map().OnButtonShipClicked(), Arrive();
        EXPECT_GE(planet.Scale(), least);
        const Vector2 seen(Map().gmCamera->WorldToViewportPoint(planet.body->WorldPosition()));
        EXPECT_GT(std::min(seen.x, seen.y), 0.55f);
        const Engine::Rectangle own = GameScreen::Part<CameraControllerMain>()->WholeShipOnScreen();
        for (const auto& hull : Map().floatingObjectContainer->GetAllInChildren<Engine::LayeredPicture>()) {
            const float place = Map().gmCamera->WorldToScreenPoint(hull->Object().Parent()->WorldPosition()).x;
            EXPECT_TRUE(place < own.X || place > own.Max().x) << "a neighbour lies behind the ship";
        }
        See(fmt::format("map-home-{}-{}", GetParam(), planetId), {1280, 720});
        See(fmt::format("map-home-{}-{}-phone", GetParam(), planetId), {844, 390});
        Map().WarpToCurrentUserStarSystemView(), Arrive();
        EXPECT_EQ(planet.Scale(), planet.OriginalScaler());
        EXPECT_EQ(planet.body->Placement().Position, place);
    }
}
INSTANTIATE_TEST_SUITE_P(Ships, PlanetAtHome, testing::Values("newcomer", "captain", "admiral"));

TEST_F(GalaxyMap, ATouchOnTheStarBesideTheShipOpensIt) {
    ComeHome("captain");
    const GmStarNode& star = *Map().GetCurrentDepartStarSystemNode();
    for (const float height : {20.0f, 60.0f, 110.0f}) {  // of its picture, on the glass
        Map().WarpToGalaxyView(), Arrive();
        const Vector2 foot(Map().gmCamera->WorldToViewportPoint(star.Object().WorldPosition()));
        Tap(foot * Vector2(1920, 1080) + Vector2(0, height)), Arrive();
        EXPECT_EQ(Map().curGmViewState, GalaxyViewState::StarSystem) << height;
    }
}

TEST_F(GalaxyMap, AShipStaysClosedWhileNobodyLooks) {
    ComeHome("captain");
    auto& camera = *GameScreen::Part<CameraControllerMain>();
    camera.EnterRotateMode();
    Map().WarpToGalaxyView(), Arrive();
    Map().OnButtonShipClicked();
    Hold(Engine::Key::Right);
    world.Steps(10, 0.05);
    Hold(Engine::Key::Right, false);
    Arrive();
    EXPECT_FALSE(camera.PanMode());
    EXPECT_EQ(camera.CurrentTargetShip()->SideAlpha(), 1);
    EXPECT_FLOAT_EQ(std::abs(camera.mainVirtualCamera->Object().WorldRotation().w), 1) << "turned before it was seen";
}

TEST_F(GalaxyMap, TheSeasonGoesOnAfterTheWindowWasSmall) {
    ComeHome("admiral");
    Map().WarpToGalaxyView(), Arrive();
    const auto& sign = *canvas->GetInChildren<GmLeagueUserInfoUi>(true);
    const auto left = [&] { return sign.timeStampView->Text().Value(); };
    for (const Vector2 screen : {Vector2(844, 390), Vector2(1920, 1080)}) UseScreen(screen), world.Steps(5);
    EXPECT_TRUE(Becomes([&] { return !left().empty(); }));
    const std::string before = left();
    constexpr int Day = 24 * 3600;
    PassTime(2 * Day);
    EXPECT_TRUE(Becomes([&] { return left() != before; }));

    const std::string season = sign.leagueNameText->Text().Value();
    PassTime(8 * Day);
    Map().OnButtonShipClicked(), Arrive();
    Map().WarpToGalaxyView(), Arrive();
    EXPECT_TRUE(Becomes([&] { return sign.leagueNameText->Text() != season; })) << "It shows the one that is over.";
    const std::string next = sign.leagueNameText->Text().Value();
    const auto seasons = Wait(DataController::Instance()->FetchActiveLeagueSeasons());
    PassTime((seasons->front()->EndDate - SharedModel::DateTimeHelper::UtcNow()).TotalSeconds());
    EXPECT_TRUE(Becomes([&] { return sign.leagueNameText->Text() != next; })) << "It ends while one looks.";
}

TEST_F(GalaxyMap, TheWayBackLeadsViewByView) {
    ComeHome("admiral");
    LookAt(12);
    const std::pair<const char*, GalaxyViewState> ways[] = {{"Planet/Heading/Back", GalaxyViewState::StarSystem},
                                                            {"Star/Heading/Back", GalaxyViewState::Galaxy},
                                                            {"Galaxy/Heading/Back", GalaxyViewState::Ship}};
    for (const auto& [button, view] : ways) {
        Tap(button), Arrive();
        EXPECT_EQ(Map().curGmViewState, view);
    }
}

TEST_F(GalaxyMap, OpensForATouchOnlyAfterTheFirstSecondAtHome) {
    HomeTest::ComeHome("admiral");
    ConnectionController::Instance()->Restart();
    world.StepUntil([] { return !MainSceneController::Instance(); });
    world.StepUntil([] { return MainSceneController::Instance() && GmController::Instance(); });
    canvas = &MainSceneUIController::Instance()->Object();
    world.StepUntil([&] { return Map().floatingWarpSmoothstep->IsInTransitionState(); });
    Tap("GalaxyButton");
    Arrive();
    EXPECT_EQ(Map().curGmViewState, GalaxyViewState::Ship);
    WaitForHome();
    Tap("GalaxyButton");
    EXPECT_TRUE(Becomes([&] { return Map().curGmViewState == GalaxyViewState::Galaxy; }));
}

}  // namespace
}  // namespace Orvane2
