#include <fmt/format.h>

#include "Engine/Rotation.h"
#include "Engine/Template.h"
#include "Orvane2/Cameras/BattleCameras.h"
#include "Orvane2/Cameras/CameraControllerTarget.h"
#include "Orvane2/Cameras/CameraEffects.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Session/IdleController.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace Orvane2 {
namespace {

using Engine::InputEvent;
using Engine::Vector2;
using Engine::Vector3;
using Kind = InputEvent::Kind;

struct CamerasTest : HomeTest {
    void ComeHome(const std::string& account) {
        HomeTest::ComeHome(account);
        WaitForLatecomers();
    }
    CameraControllerMain& Camera() { return *world.FindFirst<CameraControllerMain>(); }
    Engine::Rectangle HullOnScreen() {
        const Engine::Rectangle& hull = Ship().HullFrame();
        const Vector2 low = PlaceOf(Ship().Object().ToWorld(Vector3(hull.Min(), 0))),
                      high = PlaceOf(Ship().Object().ToWorld(Vector3(hull.Max(), 0)));
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }
    void Wheel(Vector2 place, float notches) {
        InputEvent event;
        event.What = Kind::Wheel, event.Place = place, event.Amount = {0, notches};
        Engine::Input::Feed(event);
        Settle();
    }
    void Finger(int finger, Kind what, Vector2 place) {
        InputEvent event;
        event.What = what, event.Pointer = finger, event.Place = place;
        Engine::Input::Feed(event);
    }
    void Push(const char* axis, float amount, int frames) {
        InputEvent event;
        event.What = Kind::Axis, event.Text = axis, event.Amount.x = amount;
        Engine::Input::Feed(event);
        world.Steps(frames, 1.0 / 60);
    }
    void Settle() { world.Steps(20, 0.1); }
};

struct WholeShipTest : CamerasTest, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Accounts, WholeShipTest, testing::Values("newcomer", "captain", "admiral"));

TEST_P(WholeShipTest, IsSeenOnEveryScreen) {
    ComeHome(GetParam());
    for (const Vector2 screen : {Vector2(1280, 720), Vector2(844, 390), Vector2(1024, 768), Vector2(1680, 720)}) {
        SavePicture(fmt::format("home-{}-{}x{}", GetParam(), screen.x, screen.y), static_cast<int>(screen.x),
                    static_cast<int>(screen.y));
        const Engine::Rectangle hull = HullOnScreen();
        EXPECT_GE(hull.Min().x, 0) << screen.x;
        EXPECT_GE(hull.Min().y, 0) << screen.x;
        EXPECT_LE(hull.Max().x, screen.x) << screen.x;
        EXPECT_LE(hull.Max().y, screen.y) << screen.x;
        EXPECT_GT(std::max(hull.Width / screen.x, hull.Height / screen.y), 0.6f) << screen.x;
    }
}

TEST_F(CamerasTest, ZoomingNearsTheMiddleAndADragTakesTheShipAlong) {
    ComeHome("captain");
    const RoomEntity& room = Room("Greenhouse");
    const Vector2 middle = HullOnScreen().Center();
    const float width = HullOnScreen().Width;
    Wheel(PlaceOf(room), 5);
    EXPECT_GT(HullOnScreen().Width, width * 1.5f);
    EXPECT_LT(glm::distance(HullOnScreen().Center(), middle), 2);
    // Though it begins on a room.
    const Vector2 before = PlaceOf(room);
    Drag(before, {60, -40}, 10);
    Settle();
    EXPECT_LT(glm::distance(PlaceOf(room), before + Vector2(60, -40)), 15);  // the first few pixels may be a tap
    EXPECT_EQ(Selection::Picked(), nullptr);
    // Two fingers that part by half, on their way to the side.
    const Vector2 now = PlaceOf(room), side(50, 0);
    const float near = HullOnScreen().Width;
    Finger(1, Kind::PointerDown, now - Vector2(100, 0)), Finger(2, Kind::PointerDown, now + Vector2(100, 0));
    world.Steps(1, 1.0 / 60);
    Finger(1, Kind::PointerMove, now - Vector2(125, 0) + side);
    Finger(2, Kind::PointerMove, now + Vector2(125, 0) + side);
    world.Steps(1, 1.0 / 60);
    EXPECT_GT(HullOnScreen().Width, near);  // seen in the same frame
    Finger(2, Kind::PointerUp, now + Vector2(125, 0) + side);
    world.Steps(1, 1.0 / 60);
    Finger(1, Kind::PointerMove, now);
    world.Steps(1, 1.0 / 60);
    Finger(1, Kind::PointerUp, now);
    Settle();
    EXPECT_NEAR(HullOnScreen().Width / near, 1.25f, 0.02f);
    EXPECT_LT(glm::distance(PlaceOf(room), middle + (now - middle) * 1.25f), 3)
        << "neither they nor the last one move it";
    EXPECT_EQ(Selection::Picked(), nullptr);
    SavePicture("home-near", 1280, 720);
}

TEST_F(CamerasTest, TheHostChoosesWhatTheShipIsMeasuredBy) {
    ComeHome("captain");
    const float width = HullOnScreen().Width;
    FeatureManager::Flags.EnableAlternateCameraZoom = true;
    Settle();
    const float byCells = HullOnScreen().Width;
    FeatureManager::Flags = {};
    const float hull = Ship().HullFrame().Width;
    EXPECT_NEAR(byCells / width, hull / (3 * Ship().Width() - hull), 0.01f);
}

TEST_F(CamerasTest, AHullThatThisGameDoesNotKnowHidesNothingAfterwards) {
    ComeHome("captain");
    const float width = HullOnScreen().Width;
    const int known = Record().ShipDesignId;
    for (const int hull : {987654, known}) {
        Record().ShipDesignId = hull;
        Record().RaiseVersion();
        Settle();
    }
    EXPECT_NEAR(HullOnScreen().Width, width, 1);
}

TEST_F(CamerasTest, FromFarAwayTheShipIsClosedAndTurns) {
    ComeHome("captain");
    const Vector2 middle(960, 540);
    Wheel(middle, -4);
    EXPECT_FALSE(Camera().PanMode());
    EXPECT_EQ(Ship().SideAlpha(), 1);
    SavePicture("home-closed", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    const auto yaw = [&] {
        Settle();
        return Engine::AnglesOf(world.FindFirst<Engine::Camera>()->Object().WorldRotation()).y;
    };
    for (const auto& [what, part] :
         {std::pair(Kind::PointerDown, 0.0f), {Kind::PointerMove, 0.1f}, {Kind::PointerUp, 0.1f}}) {
        Finger(1, what, middle + Vector2(part * 1920, 0));
        world.Steps(1, 1.0 / 60);
    }
    EXPECT_NEAR(yaw(), 4.5f, 0.2f) << "for a tenth of the screen";
    Push("Right Joystick Horizontal", 1, 6);
    Push("Right Joystick Horizontal", 0, 1);
    EXPECT_GT(yaw(), 8) << "a stick turns it as a hand does";
    Drag(middle, {2000, 300}, 10);
    EXPECT_NEAR(yaw(), Camera().rotateLimits.y, 0.1f);
    SavePicture("home-turned", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    // Nobody inside can be touched; the ship opens instead.
    world.Steps(2);
    Tap(PlaceOf(Room("Greenhouse")));
    EXPECT_EQ(Selection::Picked(), nullptr);
    Settle();
    EXPECT_TRUE(Camera().PanMode());
    EXPECT_EQ(Ship().SideAlpha(), 0);
    EXPECT_FLOAT_EQ(Camera().Zoom(), CameraControllerRig::WholeShip);
}

TEST_F(CamerasTest, APadMovesAndZooms) {
    ComeHome("captain");
    const float width = HullOnScreen().Width;
    Push("Joystick Right Trigger", 1, 30);
    Push("Joystick Right Trigger", 0, 60);
    EXPECT_GT(HullOnScreen().Width, width * 1.5f);
    const float left = HullOnScreen().X;
    Push("Right Joystick Horizontal", 1, 12);
    Push("Right Joystick Horizontal", 0, 60);
    EXPECT_NEAR(HullOnScreen().X, left - 0.2f * 0.9f * 1080, 25);
}

// The left stick leads a hand over the screen, which presses what lies beneath.
TEST_F(CamerasTest, APadPicksWhatItPointsAt) {
    world.OnPhase(Engine::Phase::Input, TenvoEngine::InputModeController::UpdateInputMode);
    ComeHome("newcomer");
    const auto press = [&](bool isDown) {
        InputEvent event;
        event.What = Kind::PadButton, event.Text = "JoystickSubmitButton", event.IsDown = isDown;
        Engine::Input::Feed(event);
        world.Steps(2, 1.0 / 60);
    };
    const RoomEntity& room = Room("Boiler");
    Push("JoystickLeftHorizontal", 1, 1);  // the hand appears in the middle
    const auto& hand = *TenvoEngine::VirtualPointerController::Instance();
    EXPECT_TRUE(hand.Enable());
    const auto lead = [&](const char* axis, int part) {
        for (int i = 0; i < 300; ++i) {
            const float way = PlaceOf(room)[part] - hand.VirtualCursorCameraPoint()[part];
            Push(axis, std::clamp(way / 20, -1.0f, 1.0f), 1);
        }
        Push(axis, 0, 1);
    };
    lead("JoystickLeftHorizontal", 0), lead("JoystickLeftVertical", 1);
    press(true), press(false);
    EXPECT_EQ(Selection::Picked(), &room);
    SavePicture("home-pad", 1280, 720);  // asks for the picture of the hand
    ASSERT_TRUE(Becomes([] { return Engine::AssetFiles::IsHere("content/art/icons/finger.svg"); }));
    SavePicture("home-pad", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    Finger(1, Kind::PointerDown, {960, 1060});  // a finger takes over at its first touch
    world.Steps(1);
    Finger(1, Kind::PointerUp, {960, 1060});
    world.Steps(1);
    EXPECT_FALSE(hand.Enable());
    EXPECT_EQ(Selection::Picked(), nullptr);
}

TEST_F(CamerasTest, AnotherCameraTakesTheShipAndGivesItBack) {
    ComeHome("newcomer");
    const Engine::Rectangle before = HullOnScreen();
    auto& other = Engine::Template::Load("Cameras/OneShip")->Instantiate<CameraControllerTarget>();
    other.LockShipTarget(Ship());
    other.AllowZoomAction(false);
    Settle();
    EXPECT_EQ(Ship().SideAlpha(), 1);
    Wheel({960, 540}, 20);  // not inside
    EXPECT_FALSE(other.PanMode());
    EXPECT_EQ(Ship().SideAlpha(), 1);
    other.Object().Destroy();
    Settle();
    EXPECT_EQ(Ship().SideAlpha(), 0);
    EXPECT_NEAR(HullOnScreen().X, before.X, 1);
    Drag({960, 540}, {100, 0}, 10);
    Settle();
    EXPECT_GT(HullOnScreen().X, before.X + 50);
}

TEST_F(CamerasTest, BothShipsOfABattleAreSeenAtOnce) {
    ComeHome("captain");
    TenvoEngine::GameSceneControllerExtension::CurrentCameraController()->SetTouchEnabled(false);
    MainSceneController::Instance()->Object().SetActive(false);
    Engine::Object& scene = Engine::Object::Create("BattleScene");
    ShipBaseEntity* ships[2];
    for (int side = 0; side < 2; ++side) {
        Engine::Object& container = Engine::Object::Create("Side", &scene);
        container.SetPosition({static_cast<float>(side) * 3000, 0, 0});
        ships[side] = &CreateShipByType(ShipEntityType::Battle, DataController::Instance()->Ship(), container);
    }
    Engine::Object& cameras = Engine::Template::Load("Cameras/Battle")->Instantiate(&scene);
    auto& both = *cameras.Get<BattleSplitScreenController>();
    both.userCamControllerBattle->LockShipTarget(*ships[0]);
    both.opponentCamControllerBattle->LockShipTarget(*ships[1]);
    Settle();
    SavePicture("battle-camera", 1280, 720);
    both.ToggleSplitScreen();
    Engine::Canvas::SetScreen({1280, 720});
    Settle();
    SavePicture("battle-split", 1280, 720);
    EXPECT_EQ(both.GetCameraForGivenInputPosition({1000, 300, 0}), both.opponentCamControllerBattle->mainCamera);
    const auto place = [&](int side) {
        const auto& half = side ? both.opponentCamControllerBattle : both.userCamControllerBattle;
        return half->mainCamera->WorldToScreenPoint(ships[side]->Object().WorldPosition()).x;
    };
    const float own = place(0), other = place(1);
    EXPECT_LT(own, 640);
    EXPECT_GT(other, 640);
    Drag({1000, 300}, {40, 0}, 10);  // on the right half
    Settle();
    EXPECT_NEAR(place(0), own, 0.5f);
    EXPECT_GT(place(1), other + 15);
    const float before = place(1);
    Finger(1, Kind::PointerDown, {300, 300}), Finger(2, Kind::PointerDown, {1000, 300});
    world.Steps(1, 1.0 / 60);
    Finger(2, Kind::PointerMove, {1100, 300});
    world.Steps(1, 1.0 / 60);
    Finger(1, Kind::PointerUp, {300, 300}), Finger(2, Kind::PointerUp, {1100, 300});
    Settle();
    EXPECT_NEAR(place(1), before, 0.5f) << "the second finger belongs to the half of the first";
    both.ToggleSplitScreen();
    Settle();
    EXPECT_EQ(both.userCamControllerBattle->mainCamera->PixelRectangle().Width, 1280);
}

TEST(CameraShakeTest, GoesToAndFroAndEndsWhereItBegan) {
    Engine::TestWorld world;
    auto& body = Engine::Object::Create("View").Add<Engine::FramingBody>();
    body.MinDistance = body.Distance = 100, body.MaxDistance = 400;
    CameraShake(&body, 60);
    std::vector<float> way;
    for (int i = 0; i < 13; ++i) way.push_back(body.Shake.x), world.Steps(1);
    EXPECT_NEAR(way[0], -7.2f, 1e-4f);
    EXPECT_NEAR(way[1], 6.6f, 1e-4f);
    EXPECT_NEAR(way[11], 0.6f, 1e-4f);
    EXPECT_NEAR(way[12], 0, 1e-4f);
}

TEST_F(CamerasTest, ItStandsStillForThoseWhoAskAndFollowsWhatIsCarried) {
    ComeHome("captain");
    Wheel({960, 540}, 8);
    const float left = HullOnScreen().X;
    Engine::Object& story = Engine::Object::Create("Story");
    Camera().EnableCameraMove(false, story);
    Drag({960, 540}, {200, 0}, 10);
    Settle();
    EXPECT_NEAR(HullOnScreen().X, left, 0.5f);
    story.Destroy();  // forgot to give it back

    Pointer(Kind::PointerMove, {1915, 540});
    {
        const PointerTaken taken;
        world.Steps(60, 1.0 / 60);
        EXPECT_LT(HullOnScreen().X, left - 100);
        world.Steps(600, 1.0 / 60);
        EXPECT_GT(HullOnScreen().Max().x, 1800);  // no farther than the ship goes
    }
    const float there = HullOnScreen().X;
    Settle();
    EXPECT_NEAR(HullOnScreen().X, there, 1);

    Wheel({960, 540}, -20);
    EXPECT_FALSE(Camera().PanMode());
    const PointerTaken taken;
    Settle();
    EXPECT_TRUE(Camera().PanMode()) << "what is carried goes into an open ship";
}

TEST_F(CamerasTest, APlayerWhoTouchesNothingIsIdle) {
    ComeHome("newcomer");
    Tap({960, 1060});
    std::vector<bool> told;
    const Core::Subscription listener(IdleController::Changed, [&](bool isIdle) { told.push_back(isIdle); });
    world.Steps(49, 0.1);
    EXPECT_FALSE(IdleController::IsPlayerIdle());
    world.Steps(20, 0.1);
    EXPECT_TRUE(IdleController::IsPlayerIdle());
    Tap({960, 1060});
    EXPECT_EQ(told, (std::vector{true, false}));
}

}  // namespace
}  // namespace Orvane2
