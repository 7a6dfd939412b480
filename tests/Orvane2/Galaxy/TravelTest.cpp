#include <random>

#include "Engine/Canvas/Graphic.h"
#include "Engine/Stage/Sprites.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Deeds/ShipActions.h"
#include "Orvane2/Galaxy/GalaxyTest.h"
#include "Orvane2/Galaxy/GmLinks.h"
#include "Orvane2/Galaxy/GmMarkers.h"
#include "Orvane2/Galaxy/GmMissionFlags.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Galaxy/GmPanels.h"
#include "Orvane2/Galaxy/GmTasks.h"
#include "Orvane2/Galaxy/GmWarpPin.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {
namespace {

// The courses that a captain sails, against the real server.
struct TravelTest : GalaxyTest {
    // In the panel of the planet.
    std::string Shown(std::string_view name) {
        Engine::Object* const found = canvas->Find("Display")->Find(name);
        return found && found->IsActive() ? found->GetInChildren<Engine::Label>()->Text().Value() : "";
    }
    void Travel() {
        Tap("Travel");
        Answer("Travel");
        ASSERT_TRUE(Record().IsTravelling());
        Arrive();
    }
    // This device takes the lamp over Long Pier for lit, so it orders what the server refuses.
    Engine::Operation<bool> SailInTheDark() {
        const auto longPier = std::make_shared<SharedModel::UserStarSystem>();
        longPier->StarSystemId = SharedModel::Planet::FindById(21)->StarSystemId;
        longPier->ExplorationPercentage = 100;
        Record().UserStarSystems =
            std::make_shared<std::vector<std::shared_ptr<SharedModel::UserStarSystem>>>(1, longPier);
        return Map().TravelToPlanet(31, false);
    }
};

TEST_F(TravelTest, ANewcomerSailsToTheNextPlanetAndTheServerAgrees) {
    ComeHome("newcomer");
    Map().GalaxyClicked();
    Arrive();
    EXPECT_EQ(Map().curGmViewState, GalaxyViewState::StarSystem);  // there are no charts yet
    EXPECT_FALSE(canvas->Find("Spyglass")->Find("Galaxy")->Get<Engine::Button>()->CanBeUsed());
    LookAt(12);
    EXPECT_EQ(Shown("Jumps"), "x0");
    Travel();
    EXPECT_EQ(Map().curGmViewState, GalaxyViewState::StarSystem);
    const auto showsWays = [&] { return Map().Object().GetInChildren<GmPlanetConnectionLink>() != nullptr; };
    EXPECT_TRUE(showsWays());
    Map().PlanetClicked(*Map().GetPlanetNodeById(12));
    EXPECT_FALSE(showsWays()) << "before a planet they would lie across the picture";
    Arrive();
    EXPECT_EQ(Shown("Coming/Left").substr(0, 6), "00:00:");
    Tap("Way/Coming");
    EXPECT_NE(Alert().find("You are currently travelling to this planet"), std::string::npos);
    Answer("Ok");
    SavePicture("travel-on-the-way", 1920, 1080);
    Map().OnButtonShipClicked(), Arrive();
    EXPECT_EQ(canvas->GetInChildren<GmFloatingWarpPin>(true)->Alpha(), 0) << "it would hang over the ship";
    Map().WarpToShipsPlanet(), Arrive();
    PassTime(40);
    EXPECT_TRUE(Becomes([&] { return !Shown("Here").empty(); }));
    Restart();
    EXPECT_EQ(Record().CurrentPlanetId, 12);
    EXPECT_FALSE(Record().IsTravelling());
}

TEST_F(TravelTest, AnAdmiralJumpsAndIsUnderWayAfterARestart) {
    ComeHome("admiral");
    LookAt(21);
    EXPECT_EQ(Shown("Jumps"), "x1");
    Travel();
    EXPECT_EQ(Map().curGmViewState, GalaxyViewState::Galaxy);
    SavePicture("travel-chart", 1920, 1080);
    for (const auto& row : canvas->GetAllInChildren<GmTaskGalaxyCellView>()) {
        const SharedModel::Planet& planet = *row->Data()->PlanetModel();
        if (planet.Id == 21) EXPECT_NE(row->taskDuration->Text(), "") << "it is not there yet";
        else if (planet.StarSystemId != 1) EXPECT_EQ(row->taskDuration->Text(), "") << "it lies at another star";
    }
    Map().OnButtonShipClicked();
    for (const char* moment : {"travel-flight-1", "travel-flight-2", "travel-flight-3"}) {
        world.Steps(6, 0.05);
        SavePicture(moment, 1920, 1080);
    }
    Arrive();
    SavePicture("travel-home", 1920, 1080);
    const auto seesOthers = [&] { return Map().floatingObjectContainer->IsActive(); };
    for (const bool looksAtAnOpponent : {true, false}) {
        Map().EnableNearbyShipVisual(!looksAtAnOpponent);
        EXPECT_FALSE(seesOthers()) << "they were left behind";
    }
    PassTime(300);
    Restart();
    EXPECT_TRUE(Record().IsTravelling());
    EXPECT_NEAR(Record().GetRemainingTimeToArrive(), 540 + 30 - 300, 30);
    const auto wayShines = [&] {
        const auto* const way = Map().GetSystemNodeById(1)->GetGmStarConnectionLinkByFromToId(1, 2);
        const auto& look = *way->Object().Get<Engine::MeshRenderer>()->Material();
        return look.Values.Get(Engine::ShaderProperty("_Runs")).x != 0;
    };
    EXPECT_TRUE(Becomes(wayShines));
    PassTime((Record().StarSystemArrivalDate - SharedModel::DateTimeHelper::UtcNow()).TotalSeconds() + 1);
    EXPECT_TRUE(Becomes([&] { return !wayShines(); })) << "it has reached its star";
    EXPECT_TRUE(Record().IsTravelling()) << "and sails on to its planet";
    Map().EnableNearbyShipVisual(false);
    PassTime(400);
    EXPECT_TRUE(Becomes([&] { return !Record().IsTravelling(); }));
    Arrive();
    EXPECT_FALSE(seesOthers()) << "an opponent is looked at alone";
    EXPECT_EQ(Map().GetCurrentDepartPlanetNode()->Planet().Id, 21);
}

// Whoever believes the panel gets what it says, in whatever moment of a trip the order comes.
TEST_F(TravelTest, ThePanelTellsBeforehandWhatAnOrderBrings) {
    ComeHome("admiral");
    LookAt(12);
    auto& panel = *canvas->GetInChildren<GmPlanetUI>();
    LocalServer::TestPlayer other(server, GetDeviceKey());
    const auto& planets = SharedModel::Planet::AllDesignsList();
    std::mt19937 random(5);
    int sailed = 0, refused = 0;
    for (int i = 0; i < 40; ++i) {
        constexpr double moments[] = {1, 15, 60, 300, 900, 4000};
        PassTime(moments[random() % std::size(moments)]);
        const SharedModel::Planet& goal = *planets[random() % planets.size()];
        if (goal.Id == Record().CurrentPlanetId) continue;
        panel.UpdatePlanetUi(goal);
        const std::string jumps = Shown("Jumps"), time = Shown("Estimate"), refusal = Shown("Refusal");
        const SharedModel::DateTime now = SharedModel::DateTimeHelper::UtcNow();
        const int charge = Record().HyperspaceRoom()->FtlChargeForJumps(now);

        SharedModel::GoToRequest order;
        order.TargetPlanetId = goal.Id;
        const auto answer = other.Ask(order);
        ASSERT_EQ(answer.IsSuccess(), refusal.empty()) << goal.PlanetName.Value() << ": " << refusal;
        if (!answer.IsSuccess()) {
            ++refused;
            continue;
        }
        ++sailed;
        const double seconds = (answer.Ship->CurrentPlanetArrivalDate - now).TotalSeconds();
        const auto reads = [](double seconds) { return SharedModel::DateTimeHelper::ToReadableDateString(seconds); };
        EXPECT_TRUE(time == reads(seconds) || time == reads(seconds + 1) || time == reads(seconds - 1))
            << goal.PlanetName.Value() << " in " << time << ", but it takes " << reads(seconds);
        ASSERT_TRUE(Becomes([&] { return Record().CurrentPlanetId == goal.Id; }));
        const int taken = charge - Record().HyperspaceRoom()->FtlChargeForJumps(now);
        EXPECT_EQ(jumps, "x" + std::to_string(taken)) << goal.PlanetName.Value();
    }
    EXPECT_GT(sailed, 5);
    EXPECT_GT(refused, 5);
}

TEST_F(TravelTest, WhatMayNotBeEnteredYetSaysWhy) {
    ComeHome("newcomer");
    Map().WarpToGalaxyView(), Arrive();
    See("travel-chart-of-a-newcomer");
    LookAt(112);
    EXPECT_EQ(Shown("Refusal"), "Needs a ship of level 3.");
    SavePicture("travel-refused", 1920, 1080);
    Tap("Travel"), Answer("Travel");
    EXPECT_NE(Alert().find("No way to"), std::string::npos);
    Answer("Ok");
    LookAt(21);
    EXPECT_EQ(Shown("Refusal"), "Needs a Wind Organ.");
    EXPECT_EQ(Shown("Jumps"), "x1") << "it is as far as with one";
}

TEST_F(TravelTest, AnOrganOutOfBreathSaysWhenItHasSomeAgain) {
    ComeHome("admiral");
    LookAt(21);
    const auto question = Map().TravelToPlanet(21, true);
    EXPECT_NE(Alert().find("Travel to Harbour House?"), std::string::npos);
    SavePicture("travel-question", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080}), world.Steps(2);
    Answer("Cancel");
    SharedModel::Room& organ = *Record().HyperspaceRoom();
    organ.Manufactured = 0;
    organ.ManufactureStartDate = Core::Clock::UtcNow();
    world.Steps(30, 0.05);
    EXPECT_EQ(Shown("Refusal"), "The Wind Organ has breath again in 33m.");
    EXPECT_NE(Shown("Estimate"), "");
    SavePicture("travel-out-of-breath", 1280, 720);
    const auto order = Map().TravelToPlanet(21, false);
    EXPECT_NE(Alert().find("too little breath"), std::string::npos);
}

TEST_F(TravelTest, WhatTheServerRefusesIsTakenBack) {
    ComeHome("admiral");
    const int planet = Record().CurrentPlanetId, charge = Record().HyperspaceRoom()->Manufactured;
    const auto order = SailInTheDark();
    EXPECT_EQ(Record().CurrentPlanetId, 31);
    EXPECT_TRUE(Becomes([&] { return Record().CurrentPlanetId == planet; }));
    EXPECT_FALSE(Record().IsTravelling());
    EXPECT_EQ(Record().HyperspaceRoom()->Manufactured, charge);
}

TEST_F(TravelTest, WhoSailsFromHomeFindsAllStarsOnTheChart) {
    ComeHome("admiral");
    Arrive();
    Map().TravelToPlanet(21, false);  // as a mission at home asks for
    Arrive();
    LookAt(12);
    const GmStarNode& left = *Map().CurSelectedGmStarNode();
    EXPECT_TRUE(left.star->Object().IsActive());
    EXPECT_TRUE(Map().GetPlanetNodeById(12)->Object().IsActive());
    EXPECT_FALSE(Map().GetPlanetNodeById(12)->body->Children().empty()) << "it has a drawing";
    EXPECT_TRUE(Map().GetPlanetNodeById(12)->gmPlanetNodeUi->Object().IsActive())
        << "it has a name, and can be touched";
}

TEST_F(TravelTest, WhoArrivesWhileOnTheChartMeetsOthers) {
    ComeHome("admiral");
    LookAt(21);
    Travel();
    ASSERT_EQ(Map().curGmViewState, GalaxyViewState::Galaxy);
    PassTime(1000);
    const auto goal = Map().GetPlanetNodeById(21)->Object().WorldPosition();
    EXPECT_TRUE(Becomes([&] {
        const auto& others = Map().floatingObjectContainer->Children();
        return !others.empty() && glm::distance(others[0]->WorldPosition(), goal) < 200;
    }));
}

TEST_F(TravelTest, AfterARefusedChangeOfCourseTheShipStillArrives) {
    ComeHome("admiral");
    LookAt(21);
    Travel();
    const auto order = SailInTheDark();
    EXPECT_EQ(Record().CurrentPlanetId, 31);
    EXPECT_TRUE(Becomes([&] { return Record().CurrentPlanetId == 21; }));
    EXPECT_TRUE(Record().IsTravelling());
    PassTime(120);  // it is between the stars
    Map().OnButtonShipClicked();
    Arrive();
    EXPECT_NE(Ship().Object().Find("WarpDrive"), nullptr);
    PassTime(1000);
    EXPECT_TRUE(Becomes([&] { return !Ship().Object().Find("WarpDrive"); }));
    world.Steps(40, 0.05);
    const GmPlanetNode& goal = *Map().GetPlanetNodeById(21);
    EXPECT_TRUE(goal.Object().IsActive());
    EXPECT_NEAR(Map().gmCamera->WorldToViewportPoint(goal.body->WorldPosition()).x, 0.75f, 0.1f) << "above the bow";
    EXPECT_FALSE(goal.body->Find("Frame")->IsActive()) << "is of a journey";
    TenvoEngine::AlertController::HideAllAlerts();  // they have read that the other order was refused
    world.Steps(10, 0.05);
    for (int i = 0; i < 3; ++i) SavePicture("travel-arrived-at-home", 1280, 720);
}

TEST_F(TravelTest, WhoArrivesWhileFlyingHomeFindsThePlanetThere) {
    ComeHome("admiral");
    LookAt(21);
    Travel();
    PassTime(400);  // it is between the stars
    Map().OnButtonShipClicked();
    PassTime(1000);
    Arrive();
    const GmPlanetNode& goal = *Map().GetPlanetNodeById(21);
    EXPECT_TRUE(goal.Object().IsActive());
    const auto place = [&] { return Map().gmCamera->WorldToViewportPoint(goal.body->WorldPosition()); };
    EXPECT_NEAR(place().x, 0.75f, 0.1f) << "above the bow";
    Engine::Canvas::SetScreen({600, 960});
    world.Steps(2);
    EXPECT_GT(place().y, 0.55f) << "also in an upright window";
}

TEST_F(TravelTest, AShipThatAnotherDeviceSentIsFollowed) {
    ComeHome("admiral");
    LocalServer::TestPlayer other(server, GetDeviceKey());
    const auto sail = [&](int planetId) {
        SharedModel::GoToRequest trip;
        trip.TargetPlanetId = planetId;
        ASSERT_TRUE(other.Ask(trip).IsSuccess());
    };
    sail(12);
    PassTime(60);  // this device has slept
    EXPECT_TRUE(Becomes([&] { return Map().GetPlanetNodeById(12)->Object().IsActive(); })) << "behind the ship";
    Map().WarpToGalaxyView(), Arrive();
    sail(21);
    EXPECT_TRUE(Becomes([&] { return Map().CurrentPath().size() > 1; }));
    sail(11);
    EXPECT_TRUE(Becomes([&] { return Map().CurrentPath() == std::vector{1, 2, 1}; })) << "it has turned round";
}

TEST_F(TravelTest, NothingIsSailedYetOfTheWaysBehindTheNextStar) {
    ComeHome("admiral");
    GmStarNode& star = *Map().GetSystemNodeById(5);
    for (const auto& way : star.systemLinksList) {
        way->EnableStarLinkAnimation(&star, nullptr, true);
        const Engine::Vector4 runs =
            way->Object().Get<Engine::MeshRenderer>()->Material()->Values.Get(Engine::ShaderProperty("_Runs"));
        EXPECT_EQ(std::abs(runs.x), 1);
        EXPECT_EQ(runs.y, 0);
    }
}

TEST_F(TravelTest, OnTheChartPlanetsStayHiddenWhoeverAsksForThem) {
    ComeHome("admiral");
    Map().WarpToGalaxyView(), Arrive();
    EXPECT_FALSE(Map().GetPlanetNodeById(61)->Object().IsActive());
    LookAt(61);
    EXPECT_TRUE(Map().GetPlanetNodeById(61)->Object().IsActive());
}

TEST_F(TravelTest, ARushEndsTheTrip) {
    ComeHome("admiral");
    LookAt(21);
    Travel();
    const int korrin = std::exchange(Record().KorrinOvItem()->Quantity, 0);
    Tap("Markers/Ship/Way/Rush");
    Answer("Confirm");
    EXPECT_NE(Alert().find("To the bank"), std::string::npos) << "for whoever cannot pay";
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(10, 0.05);
    Record().KorrinOvItem()->Quantity = korrin;
    Tap("Markers/Ship/Way/Rush");
    Alert();  // names the price
    LoseServer();
    Tap(ScreenBounds(*world.FindFirst<TenvoEngine::AlertCanvas>()->Object().Find("CostReward")).Center());
    world.Steps(10, 0.05);
    Tap("Markers/Ship/Way/Rush");
    world.Steps(10, 0.05);
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown()) << "It asks for a second price.";
    server.Start();
    EXPECT_TRUE(Becomes([&] { return !Record().IsTravelling(); }));
    EXPECT_LT(Record().TotalKorrin(), korrin);
    EXPECT_TRUE(Becomes([&] { return !canvas->Find("Markers/Ship/Way")->IsActive(); }));

    LookAt(22);
    Travel();
    PassTime(Record().GetRemainingTimeToArrive() - 10);
    for (int tap = 0; tap < 2; ++tap) canvas->GetInChildren<GmShipNodeUi>()->OnRushBtnClicked();
    EXPECT_TRUE(Becomes([&] { return !Record().IsTravelling(); }));
    Wait(ListActiveLeagueSeasons());  // whatever else was asked is answered now
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown()) << "the end is free, also for a quick hand";
}

TEST_F(TravelTest, ALampThatBurnsOpensTheNextWay) {
    constexpr int HarbourHouse = 21, Nursery = 31, TheRock = 61;
    ComeHome("admiral");
    LookAt(Nursery);
    EXPECT_EQ(Shown("Refusal"), "The way leads through Long Pier. Stay there until its lamp is lit.");
    LookAt(HarbourHouse);
    Travel();
    PassTime(700);
    ASSERT_TRUE(Becomes([&] { return !Record().IsTravelling(); }));
    LookAt(Nursery);
    EXPECT_TRUE(Shown("Refusal").starts_with("Long Pier is lit in ")) << Shown("Refusal");
    PassTime(1900);  // its lamp takes half an hour
    LookAt(TheRock);
    EXPECT_EQ(Shown("Jumps"), "x2");
    Travel();
    PassTime(700);  // on the second jump by now
    Restart();
    WaitForLatecomers();
    EXPECT_TRUE(Record().IsTravelling());
    PassTime(400);
    EXPECT_TRUE(Becomes([&] { return !Record().IsTravelling(); }));
    EXPECT_EQ(Record().CurrentPlanetId, TheRock);

    Deeds::ChargeFtl();
    world.Steps(20, 0.05);
    PassTime(86400);  // it is full before the player has decided
    Answer("Confirm");
    Wait(SendHeartBeat(Core::Clock::UtcNow()));
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown()) << Alert();
}

TEST_F(TravelTest, TwoCaptainsSeeEachOtherComeAndGo) {
    ComeHome("admiral");
    LocalServer::TestPlayer other(server, "admiral:" + Core::NewGuid());
    const int here = Record().CurrentPlanetId, next = here + 1;
    const auto sail = [&](int planetId) {
        SharedModel::GoToRequest trip;
        trip.TargetPlanetId = planetId;
        ASSERT_TRUE(other.Ask(trip).IsSuccess());
    };
    const std::string name = other.Ask(SharedModel::GetCompleteCurrentUserRequest()).User->UserName.Value();
    const auto isHere = [&] { return Map().floatingObjectContainer->Find(name) != nullptr; };
    sail(next);
    PassTime(60);
    sail(here);
    world.Steps(20, 0.05);
    EXPECT_FALSE(isHere()) << "still under way";
    PassTime(60);
    for (int part = 0; part < 6; ++part) {
        world.Steps(10, 1);
        Wait(SendHeartBeat(Core::Clock::UtcNow()));  // time runs fast here, and the server must keep up
    }
    EXPECT_TRUE(Becomes(isHere));
    SavePicture("travel-two-captains", 1280, 720);
    sail(next);
    EXPECT_TRUE(Becomes([&] { return !isHere(); }));
}

}  // namespace
}  // namespace Orvane2
