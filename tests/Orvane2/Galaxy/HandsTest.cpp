#include <fmt/format.h>

#include "Engine/Stage/Camera.h"
#include "Orvane2/Galaxy/GalaxyTest.h"
#include "Orvane2/Galaxy/GmPanels.h"
#include "Orvane2/Galaxy/GmTasks.h"
#include "Orvane2/Missions/MissionsPanel.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace Orvane2 {
namespace {

using Engine::InputEvent;
using Engine::Vector2;
using Engine::Vector3;
using Kind = InputEvent::Kind;

struct GalaxyHandsTest : GalaxyTest {
    void ComeToChart() {
        ComeHome("admiral");
        Map().WarpToGalaxyView();
        Arrive();
    }
    Vector3 Eye() { return Map().gmCamera->Object().WorldPosition(); }
    Vector2 PlaceOf(const char* star) {
        for (const auto& node : Map().gmUiController->StarNodes())
            if (node->StarSystem().StarSystemTitle == star)
                return Map().gmCamera->WorldToScreenPoint(node->Object().WorldPosition());
        throw std::runtime_error("There is no " + std::string(star));
    }
    void Feed(Kind what, Vector2 place, int finger = 0, float notches = 0) {
        InputEvent event;
        event.What = what, event.Place = place, event.Pointer = finger, event.Amount = {0, notches};
        Engine::Input::Feed(event);
    }
};

TEST_F(GalaxyHandsTest, AFlightLeadsToTheChartAndBackToTheShip) {
    ComeHome("admiral");
    const auto fly = [&](const std::string& name) {
        int frames = 0;
        for (; Map().floatingWarpSmoothstep->IsInTransitionState(); ++frames) {
            if (frames % 20 == 10) SavePicture(fmt::format("flight-{}-{}", name, frames / 20), 960, 540);
            world.Steps(1, 1.0 / 60);
        }
        return frames;
    };
    Map().GalaxyClicked();
    EXPECT_NEAR(fly("to-chart"), 60, 10);
    EXPECT_EQ(Map().curGmViewState, GalaxyViewState::Galaxy);
    EXPECT_EQ(Map().gmViewModeAction, ViewModeAction::PostState);
    Map().OnButtonShipClicked();
    EXPECT_NEAR(fly("to-ship"), 60, 10);
    EXPECT_EQ(Map().curGmViewState, GalaxyViewState::Ship);
    world.Steps(20, 1.0 / 60);
    EXPECT_EQ(MainSceneUIController::Instance()->hud->Alpha(), 1) << "its signs go as fast";

    // A world may be set up without flights.
    Map().floatingWarpSmoothstep->UpdateWarpTransitionValue({.WarpTime = 0});
    Map().GalaxyClicked();
    world.Steps(2);
    EXPECT_EQ(Map().gmViewModeAction, ViewModeAction::PostState);
    EXPECT_EQ(Eye(), Map().PoseOf(GalaxyViewState::Galaxy).Position);
}

TEST_F(GalaxyHandsTest, UnderWayTheStarsStreamBy) {
    constexpr int SoupBowl = 12;
    ComeHome("newcomer");
    const GmPlanetNode& left = *Map().GetCurrentDepartPlanetNode();
    Map().TravelToPlanet(SoupBowl, false);
    EXPECT_EQ(Ship().Object().Find("WarpDrive"), nullptr) << "whoever sends it flies to the map";
    Wait(SendHeartBeat(Core::Clock::UtcNow()));  // the server has answered, too
    Record().CurrentPlanetArrivalDate = SharedModel::DateTimeHelper::UtcNow().AddSeconds(3600);
    Arrive();
    SavePicture("galaxy-under-way", 1280, 720);
    EXPECT_EQ(left.body->Placement().Position, left.BodyPlace()) << "it hangs beside the ship no more";
    Map().OnButtonShipClicked();
    Arrive();
    EXPECT_NE(Ship().Object().Find("WarpDrive"), nullptr);
    SavePicture("home-under-way", 1280, 720);
    Record().CurrentPlanetArrivalDate = SharedModel::DateTimeHelper::UtcNow();
    TenvoEngine::NotificationController::Instance()->SendNotification(
        TenvoEngine::NotificationType::ShipFinishTravelling);
    world.Steps(60, 0.1);
    EXPECT_EQ(Ship().Object().Find("WarpDrive"), nullptr);
}

TEST_F(GalaxyHandsTest, TheGroundFollowsTheFinger) {
    ComeToChart();
    const Vector3 eye = Eye();
    const Vector2 before = PlaceOf("Copper Kettle");
    Drag(before + Vector2(0, 20), {150, -80}, 10);  // begins on its marker, and yet opens nothing
    world.Steps(60, 1.0 / 60);
    EXPECT_EQ(Map().curGmViewState, GalaxyViewState::Galaxy);
    EXPECT_LT(glm::distance(PlaceOf("Copper Kettle"), before + Vector2(150, -80)), 20);

    // Also by the right button.
    Vector2 hand(1500, 900);
    for (const Kind what : {Kind::PointerDown, Kind::PointerMove, Kind::PointerUp}) {
        InputEvent event;
        event.What = what, event.Place = hand, event.Button = what == Kind::PointerMove ? 0 : 1;
        Engine::Input::Feed(event);
        world.Steps(2, 1.0 / 60);
        hand = {1350, 980};
    }
    world.Steps(60, 1.0 / 60);
    EXPECT_LT(glm::distance(PlaceOf("Copper Kettle"), before), 20);

    Map().WarpToGalaxyView();
    Arrive();
    EXPECT_LT(glm::distance(Eye(), eye), 1) << "the sign of the galaxy leads back to where one came in";

    const auto follows = [&](const Engine::Object& begin) {
        const Vector3 here = Eye();
        Drag(ScreenBounds(begin).Center(), {-200, 200}, 10);
        world.Steps(60, 1.0 / 60);
        return glm::distance(Eye(), here) > 1;
    };
    EXPECT_FALSE(follows(canvas->GetInChildren<GmTaskGalaxyCellView>()->Object())) << "the list does";
    EXPECT_TRUE(follows(canvas->GetInChildren<GmLeagueUserInfoUi>()->Object()));
}

TEST_F(GalaxyHandsTest, FromBeyondTheEdgeTheWayBackIsShorter) {
    ComeToChart();
    const GmGeneralConfig& config = Map().gmGeneralConfig;
    const Vector3 middle = Map().GetClosestStarNodeAtCenter()->Object().WorldPosition();
    const auto drag = [&](float start, float way) {
        const float before = Eye().x;
        Drag({start, 900}, {way, 0}, 10);
        world.Steps(120, 1.0 / 60);
        return Eye().x - before;
    };
    drag(1500, -1200);
    const float out = drag(1500, -1200);
    EXPECT_GT(Eye().x - middle.x, config.galaxyBoundaryMax.x) << "nobody is held there";
    EXPECT_LT(drag(300, 1200), -out * 2.2f);
    Map().WarpToGalaxyView(), Arrive();
    // However long one turns the wheel, the camera stays above the ground and below the sky.
    for (const float notches : {3.0f, -3.0f})
        for (int i = 0; i < 60; ++i) {
            Feed(Kind::Wheel, {1500, 900}, 0, notches);
            world.Steps(5, 1.0 / 60);
            EXPECT_GT(Eye().y, config.galaxyBoundaryMin.y);
            EXPECT_LT(Eye().y, config.galaxyBoundaryMax.y * 1.1f);
        }
    // Below the sky, whoever still wants higher does not get away either.
    const auto getsAway = [&] {
        const float before = Eye().z;
        Hold(Engine::Key::W);
        world.Steps(30, 1.0 / 60);
        Hold(Engine::Key::W, false);
        world.Steps(60, 1.0 / 60);
        return Eye().z - before > 100;
    };
    Hold(Engine::Key::F);
    world.Steps(120, 1.0 / 60);
    EXPECT_FALSE(getsAway());
    Hold(Engine::Key::F, false);
    EXPECT_TRUE(getsAway());
}

TEST_F(GalaxyHandsTest, NothingMovesWhileAFingerHoldsTheList) {
    ComeToChart();
    const auto dragMoves = [&] {
        const Vector3 before = Eye();
        Vector2 hand(1500, 900);
        for (const Kind what : {Kind::PointerDown, Kind::PointerMove, Kind::PointerUp}) {
            Feed(what, hand, 2);
            world.Steps(2, 1.0 / 60);
            hand = {1300, 900};
        }
        world.Steps(60, 1.0 / 60);
        return Eye() != before;
    };
    const Vector2 row = ScreenBounds(canvas->GetInChildren<GmTaskGalaxyCellView>()->Object()).Center();
    Feed(Kind::PointerDown, row, 1);
    EXPECT_FALSE(dragMoves());
    Feed(Kind::PointerCancel, row, 1);
    EXPECT_TRUE(dragMoves());
}

TEST_F(GalaxyHandsTest, NothingMovesBehindAPanelOrInFlight) {
    ComeToChart();
    const auto moves = [&] {
        const Vector3 before = Eye();
        Hold(Engine::Key::D);
        Feed(Kind::Wheel, {1500, 900}, 0, 1);
        world.Steps(2, 1.0 / 60);
        Hold(Engine::Key::D, false);
        world.Steps(60, 1.0 / 60);
        return Eye() != before;
    };
    EXPECT_TRUE(moves());
    GameScreen::Current()->OpenMenuPanel<MissionMenuPanel>();
    world.Steps(30, 1.0 / 60);
    EXPECT_FALSE(moves());
    TenvoEngine::MenuPanelController::CloseAllMenuPanels();
}

}  // namespace
}  // namespace Orvane2
