#include "Engine/Platform/Game.h"
#include "Engine/ScreenTest.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Helpers/InputHelpers.h"
#include "TenvoEngine/Helpers/RectangleHelpers.h"

namespace TenvoEngine {

using Engine::Object, Engine::ScrollView, Engine::Vector2, Engine::Vector3;
using HelpersTest = Engine::ScreenTest;

TEST_F(HelpersTest, AListScrollsOnlyWhenItsContentLeavesTheScreen) {
    Object& list = Show(R"({"Name":"List","Size":[400,400],"ScrollView":{"Content":"Content"},
        "RectTransformChecker":{"targetRectTransform":"Content","delayStart":0},
        "ScrollRectStateChecker":{"rectTransformChecker":"List","scrollRect":"List","shouldCheckHeight":true},
        "Children":[{"Name":"Content","Size":[400,500]}]})");
    int checks = 0;
    list.Get<RectTransformChecker>()->OnRectTransformUpdateEvent.Add([&](bool, bool) { ++checks; });
    world.Steps(12);
    EXPECT_EQ(checks, 1);  // nothing moved since
    EXPECT_FALSE(list.Get<ScrollView>()->IsEnabled());
    list.Find("Content")->SetSize({400, 1100});
    world.Steps(6);
    EXPECT_EQ(checks, 2);
    EXPECT_TRUE(list.Get<ScrollView>()->IsEnabled());

    list.SetActive(false);  // behind another tab for a while
    world.Steps(6);
    list.SetActive(true);
    list.Find("Content")->SetSize({400, 500});
    world.Steps(6);
    EXPECT_FALSE(list.Get<ScrollView>()->IsEnabled());
}

TEST_F(HelpersTest, OneCornerInAListIsEnoughToBeSeen) {
    Object& list =
        Show(R"({"Name":"List","Size":[100,100],"ScrollView":{},"Children":[{"Name":"Row","Size":[40,40]}]})");
    const auto isSeen = [&](Vector2 place) {
        list.Find("Row")->SetPosition(Vector3(place, 0));
        return IsElementInViewport(list.Get<ScrollView>(), list.Find("Row"));
    };
    EXPECT_TRUE(isSeen({69, 69}));
    EXPECT_TRUE(isSeen({70, 0}));  // the edges belong to it
    EXPECT_FALSE(isSeen({71, 0}));
    EXPECT_FALSE(IsElementInViewport(list.Get<ScrollView>(), nullptr));
}

TEST_F(HelpersTest, ARectangleFollowsAnother) {
    Show(R"({"Name":"Lead","Position":[100,50],"Size":[40,30]})");
    Object& follower = Show(R"({"Name":"Follower","At":"Fill","RectTransformFollow":{"mode":"LateUpdate"}})");
    follower.Get<RectTransformFollow>()->target = canvas->Find("Lead");
    world.Steps(1);
    EXPECT_EQ(ScreenBounds(follower), (Engine::Rectangle{1040, 575, 40, 30}));
}

TEST_F(HelpersTest, ThreeQuickTapsBringTheInterfaceBack) {
    SaveManager::Open(testing::TempDir());
    CanvasObject().Add<TapDetector>();
    int tripleTaps = 0;
    const int token = TapDetector::OnTripleTap.Add([&] { ++tripleTaps; });
    const auto tap = [&](int count) {
        for (int i = 0; i < count; ++i) Tap(Vector2(5, 5));
    };
    tap(3);
    EXPECT_EQ(tripleTaps, 0);  // it is there
    SaveManager::Saves().Set("EnableUiCanvas", false);
    world.Steps(5);
    tap(2), world.Steps(5), tap(2);
    EXPECT_EQ(tripleTaps, 0);
    world.Steps(5), tap(4);
    EXPECT_EQ(tripleTaps, 1);
    TapDetector::OnTripleTap.Remove(token);
}

TEST_F(HelpersTest, KeysAreBoundToActions) {
    Show(
        R"({"Name":"Door","Size":[10,10],"Toggle":{},"KeyActionController":{"keyActions":[{"key":"Space","action":"Door.Click"}]},"Button":{}})");
    int clicks = 0;
    canvas->Find("Door")->Get<Engine::Button>()->Clicked.Add([&] { ++clicks; });
    for (const Engine::Key key : {Engine::Key::Enter, Engine::Key::Space}) {
        Hold(key);
        world.Steps(2);
    }
    EXPECT_EQ(clicks, 1);
    CanvasObject().Add<FPSLimiter>().SetFPS(4);
    EXPECT_EQ(std::exchange(Engine::FrameRate, 0), 120);
}

}  // namespace TenvoEngine
