#include "Orvane2/Cameras/DzInputManagerEx.h"

#include "Engine/ScreenTest.h"
#include "Orvane2/Cameras/CameraGestures.h"

namespace Orvane2 {
namespace {

using Engine::InputEvent;
using Engine::Key;
using Engine::Vector2;
using Kind = InputEvent::Kind;
using Hands = DzInputManagerEx;

struct DzInputManagerExTest : Engine::ScreenTest {
    void Feed(int pointer, Kind what, Vector2 place, int button = 0) {
        InputEvent event;
        event.What = what, event.Pointer = pointer, event.Place = place, event.Button = button;
        Engine::Input::Feed(event);
    }
    void Frame() {
        world.Steps(1, 0.1);
        Hands::Fingers();
    }
};

TEST_F(DzInputManagerExTest, AnAxisAnswersToAsManyFingersAsItWants) {
    const Hands::Axis drag{.FingerCount = 1, .FingerSensitivity = 2, .KeyNegative = Key::F, .KeyPositive = Key::R};
    const Hands::Axis zoom{.FingerCount = 2, .FingerGesture = Hands::AxisGesture::Zoom};
    Frame();
    Feed(1, Kind::PointerDown, {100, 100});
    Frame();
    Feed(1, Kind::PointerMove, {107, 100});
    Frame();
    EXPECT_EQ(drag.GetValue(0.1f), 14);
    EXPECT_EQ(zoom.GetValue(0.1f), 0);
    Feed(2, Kind::PointerDown, {207, 100});
    Frame();
    Feed(1, Kind::PointerMove, {97, 100}), Feed(2, Kind::PointerMove, {217, 100});
    Hold(Key::F);
    Frame();
    EXPECT_EQ(drag.GetValue(0.1f), -10);  // by the key alone
    EXPECT_EQ(zoom.GetValue(0.1f), 20);
    Feed(2, Kind::PointerUp, {217, 100});
    Frame();
    EXPECT_EQ(Hands::GetFingers(true, true).size(), 2u);  // it is told of once
    Frame();
    EXPECT_EQ(Hands::GetFingers(true, true).size(), 1u);
}

TEST_F(DzInputManagerExTest, TheMouseDragsUntilItsLastButtonIsLetGo) {
    const Hands::Axis drag;
    Frame();
    Feed(0, Kind::PointerDown, {0, 0});
    Frame();
    Feed(0, Kind::PointerDown, {0, 0}, 1);
    Frame();
    for (const float place : {10.0f, 20.0f}) {
        Feed(0, Kind::PointerMove, {place, 0});
        Frame();
        EXPECT_EQ(drag.GetValue(0.1f), 10);
        Feed(0, Kind::PointerUp, {place, 0});
        Frame();
    }
    Feed(1, Kind::PointerDown, {50, 50});
    Frame();
    Feed(1, Kind::PointerMove, {55, 50});
    Frame();
    EXPECT_EQ(drag.GetValue(0.1f), 5) << "a touched screen leaves the mouse out";
}

TEST_F(DzInputManagerExTest, ATriggerTellsTheMouseFromFingersAndKeys) {
    const Hands::Trigger mouse{.UseFinger = false}, key{.UseFinger = false, .UseMouse = false, .UseKey = Key::Space};
    const auto any = [](auto does) { return std::ranges::any_of(Hands::Fingers(), does); };
    Frame();
    Feed(0, Kind::PointerDown, {5, 5}), Feed(0, Kind::PointerUp, {5, 5});  // between two frames
    Frame();
    EXPECT_TRUE(any([&](const auto& finger) { return mouse.WentDown(finger) && mouse.WentUp(finger); }));
    EXPECT_FALSE(any([&](const auto& finger) { return mouse.IsDown(finger) || key.WentDown(finger); }));
    Hold(Key::Space);
    Frame();
    EXPECT_TRUE(any([&](const auto& finger) { return key.WentDown(finger) && key.IsDown(finger); }));
    Hold(Key::Space, false), Feed(1, Kind::PointerDown, {9, 9});
    Frame();
    EXPECT_FALSE(any([&](const auto& finger) { return mouse.IsDown(finger) || key.IsDown(finger); }));
    EXPECT_TRUE(any([&](const auto& finger) { return key.WentUp(finger); }));
}

TEST_F(DzInputManagerExTest, WhoDragsAListQuicklyLeavesTheWorldWhereItIs) {
    const auto& camera = Engine::Object::Create("Eye").Add<Engine::Camera>();
    Show(R"({"Name":"List","Size":[200,200],"ScrollView":{"Content":"Rows"},"Children":[
        {"Name":"Rows","At":"TopBar","Size":[0,1000],"Children":[{"Name":"Row","At":"TopBar","Size":[0,50],"Image":{}}]}]})");
    CameraGestures gestures;
    gestures.Read(camera);
    const Vector2 start = PlaceOf("Row");
    Feed(0, Kind::PointerDown, start), Feed(0, Kind::PointerMove, start + Vector2(0, 100));  // between two frames
    for (int frame = 1; frame <= 3; ++frame) {
        Frame();
        const CameraWish wish = gestures.Read(camera);
        EXPECT_EQ(wish.Way, Vector2(0));
        Feed(0, Kind::PointerMove, start + Vector2(0, 100 + 20 * frame));
    }
}

TEST_F(DzInputManagerExTest, ASmoothWayLeadsThroughTheMiddlePoints) {
    const Vector2 a(0, 0), b(10, 0), c(20, 10), d(20, 20);
    EXPECT_EQ(Hands::Hermite(a, b, c, d, 0), b);
    EXPECT_EQ(Hands::Hermite(a, b, c, d, 1), c);
    EXPECT_EQ(Hands::Hermite(a, b, c, d, 0.5f), Vector2(15.625f, 4.375f));
}

}  // namespace
}  // namespace Orvane2
