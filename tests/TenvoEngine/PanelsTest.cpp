#include "Core/Files.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/ScreenTest.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Panels/CanvasObjectTargetController.h"
#include "TenvoEngine/Panels/HudButtons.h"
#include "TenvoEngine/Panels/MenuPanelBlocker.h"
#include "TenvoEngine/SampleScene.h"

namespace TenvoEngine {

using Engine::CanvasGroup, Engine::Handle, Engine::InputEvent, Engine::Object, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(SampleScene, Engine::Component)
END

struct Bunk : MenuPanel {
    static constexpr const char* TemplatePath = "Bunk";
    COMPONENT
};
DESCRIBE_COMPONENT(Bunk, MenuPanel)
END
struct Locker : MenuPanel {
    static constexpr const char* TemplatePath = "Locker";
    COMPONENT
};
DESCRIBE_COMPONENT(Locker, MenuPanel)
END
struct Chart : MenuPanelFullScreen {
    static constexpr const char* TemplatePath = "Chart";
    COMPONENT
};
DESCRIBE_COMPONENT(Chart, MenuPanelFullScreen)
END
struct Nameless : MenuPanel {
    COMPONENT
};
DESCRIBE_COMPONENT(Nameless, MenuPanel)
END

struct PanelsTest : Engine::ScreenTest {
    PanelsTest() {
        const auto write = [&](const std::string& name, std::string_view text) {
            Core::WriteFile(Folder + name + ".json", text);
        };
        write("Safe", R"({"Name":"Safe","At":"Fill"})");
        write("MenuPanelPrefabs/Bunk", R"({"Name":"Bunk","Size":[400,300],"Image":{"Color":"Hull"},
            "Bunk":{"shouldUseEngineAnimator":true},"Animator":{"States":{"PanelOpen":{"Moves":[{"What":"Alpha"}]}}},
            "Children":[{"Name":"Close","Position":[0,100],"Size":[50,50],"Image":{},"Button":{"Clicked":"HandleClose"}}]})");
        write("MenuPanelPrefabs/Locker", R"({"Name":"Locker","Size":[200,200],"Image":{},"Locker":{"SubMenuPanel":true},
            "Children":[{"Name":"Back","Size":[50,50],"Image":{},"Button":{"Clicked":"OnGoBackClick"}}]})");
        write("MenuPanelPrefabs/Chart", R"({"Name":"Chart","At":"Fill","Image":{},"Chart":{"IsFullScreen":true,
            "shouldTriggerCull":true,"shouldUseEngineAnimator":true},
            "Animator":{"States":{"PanelOpen":{"Moves":[{"What":"Scale","Off":0.9}],"Entered":"OpenAnimationFinished"}}}})");
        Engine::Template::SetFolder(Folder);
        scene = &CanvasObject().Add<SampleScene>();
        scene->GetMenuPanelContainer()->safeAreaContainer = Engine::TemplateLink("Safe");
    }
    ~PanelsTest() override { Engine::Template::SetFolder("content/templates"); }
    template <class T>
    Handle<T> Open(bool allowDuplicates = false) {
        Handle<T> opened;
        scene->OpenMenuPanel<T>([&](T& panel) { opened = &panel; }, allowDuplicates);
        return opened;
    }
    std::vector<std::string> TakeTold() { return std::exchange(scene->Told, {}); }
    using Lines = std::vector<std::string>;

    const std::string Folder = testing::TempDir();
    Handle<SampleScene> scene;
};

TEST_F(PanelsTest, OpenOnceAndCloseOnceHoweverOftenOneTaps) {
    const Handle<Bunk> bunk = Open<Bunk>();
    EXPECT_FALSE(Open<Bunk>());
    EXPECT_TRUE(bunk->IsShown() && bunk->IsFocused());
    EXPECT_EQ(bunk->Object().Path(), "Canvas/Safe/Bunk");
    EXPECT_EQ(HierarchyController::GetTopHierarchyName(), "Bunk");
    EXPECT_EQ(TakeTold(), (Lines{"+Bunk"}));
    int closed = 0;
    bunk->CloseAction = [&] { ++closed; };
    world.Steps(1);
    Tap("Close"), Tap("Close");
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(MenuPanelController::IsMenuPanelOpen());
    EXPECT_EQ(TakeTold(), (Lines{"-Bunk", "-Bunk"}));
    EXPECT_TRUE(Open<Bunk>());  // the next one opens while this one still fades
    world.Steps(4);
    EXPECT_TRUE(bunk);
    world.Steps(2);
    EXPECT_FALSE(bunk);
    EXPECT_EQ(canvas->Children().size(), 1u);  // its safe area is gone, too
}

TEST_F(PanelsTest, WithoutATemplateNothingOpens) {
    EXPECT_FALSE(Open<Nameless>());
    EXPECT_EQ(world.Log(), (Lines{"Tried to present MenuPanel:Nameless without a MenuPanelAttribute defined."}));
    Core::WriteFile(Folder + "MenuPanelPrefabs/Bunk.json", "{broken");
    EXPECT_FALSE(Open<Bunk>());
    MenuPanelController::AllowMenuPanelOpening = false;
    EXPECT_FALSE(Open<Locker>());
    MenuPanelController::AllowMenuPanelOpening = true;
    EXPECT_TRUE(TakeTold().empty());
}

TEST_F(PanelsTest, APanelThatNobodyDrewYetLooksPlain) {
    Engine::Template::SetFolder("content/templates");
    const Handle<Locker> locker = Open<Locker>();
    ASSERT_TRUE(locker);
    world.Steps(1);
    Tap("CloseMenu");  // each action has a button
    EXPECT_FALSE(locker);
}

TEST_F(PanelsTest, GoingBackBringsTheParentAgainAndClosingEndsAll) {
    const Handle<Bunk> bunk = Open<Bunk>();
    const auto alpha = [&] { return bunk->Object().Get<CanvasGroup>()->Alpha(); };
    world.Steps(5);
    Handle<Locker> locker = Open<Locker>();
    EXPECT_EQ(alpha(), 0);
    EXPECT_TRUE(MenuPanelController::IsChildMenuPanel(*locker) && !MenuPanelController::IsChildMenuPanel(*bunk));
    TakeTold();
    world.Steps(1);
    Tap("Back");
    EXPECT_FALSE(locker);
    EXPECT_EQ(alpha(), 1);
    EXPECT_TRUE(bunk->IsShown() && bunk->IsFocused());
    EXPECT_EQ(TakeTold(), (Lines{"+Bunk", "+Bunk"}));

    locker = Open<Locker>();
    TakeTold();
    locker->HandleClose();
    EXPECT_FALSE(locker || bunk);
    EXPECT_EQ(TakeTold(), (Lines{"+Bunk", "-Bunk", "-Bunk"}));
    MenuPanelController::GoBack();
    EXPECT_EQ(TakeTold(), (Lines{"-"}));
}

TEST_F(PanelsTest, APanelThatCoversEverythingHidesTheOthersOnceItIsOpen) {
    auto& bus = Object::Create("Bus").Add<NotificationController>();
    struct Listener : Engine::Entity, INotification {
        NotificationType Types[2] = {NotificationType::FullScreenPanelOpen, NotificationType::FullScreenPanelClose};
        std::vector<NotificationType> Heard;
        std::span<const NotificationType> ListenNotificationTypes() const override { return Types; }
        void OnNotificationReceived(NotificationType type, const std::any&) override { Heard.push_back(type); }
    } listener;
    bus.RegisterNotification(listener);
    const Handle<Bunk> bunk = Open<Bunk>();
    world.Steps(4);
    const auto alpha = [&] { return bunk->Object().Get<CanvasGroup>()->Alpha(); };
    const Handle<Chart> first = Open<Chart>(), second = Open<Chart>(true);
    EXPECT_EQ(alpha(), 1);
    world.Steps(4);
    EXPECT_EQ(alpha(), 0);
    second->CloseMenu(), second->CloseMenu();
    EXPECT_EQ(alpha(), 0);
    first->CloseMenu();
    EXPECT_EQ(alpha(), 1);
    EXPECT_EQ(listener.Heard,
              (std::vector{NotificationType::FullScreenPanelOpen, NotificationType::FullScreenPanelClose}));
}

TEST_F(PanelsTest, ADestroyedPanelLeavesTheStackSilently) {
    const Handle<Bunk> bunk = Open<Bunk>();
    const Handle<Locker> locker = Open<Locker>();
    locker->Object().Destroy();
    EXPECT_EQ(MenuPanelController::GetVisibleMenuPanel(), bunk.TryGet());
    HierarchyController::RemoveTopHierarchyElement();  // taken away from outside, it closes itself
    EXPECT_FALSE(bunk->IsShown());
    Open<Bunk>(), Open<Locker>();
    MenuPanelController::CloseAllMenuPanels(AnimationMode::Instant);
    EXPECT_EQ(MenuPanelController::GetRootMenuPanel(), nullptr);
}

TEST_F(PanelsTest, TheDarkLayerLiesBelowThePanelThatWantsIt) {
    Show(
        R"({"Name":"Blocker","At":"Fill","Image":{"Color":"#00000080"},"Button":{},"MenuPanelBlocker":{"blockerObject":"Blocker"}})");
    auto& blocker = *canvas->Find("Blocker")->Get<MenuPanelBlocker>();
    Open<Bunk>();
    const Handle<Locker> locker = Open<Locker>();
    const auto order = [&] {
        std::string names;
        for (const auto& child : canvas->Children())
            names += (child->Children().empty() ? *child : *child->Children()[0]).Name[1];
        return names;
    };
    blocker.SetTrackingObject(locker.TryGet());
    EXPECT_EQ(order(), "ulo");  // bunk, blocker, locker
    locker->shouldShowBlocker = false;
    world.Steps(1);
    EXPECT_EQ(order(), "luo");
    Tap(Vector2(10, 10));
    EXPECT_FALSE(locker);
    world.Steps(1);
    EXPECT_FALSE(blocker.IsTracking());
}

TEST_F(PanelsTest, ButtonsOfTheSceneSlideAwayAndBack) {
    Show(R"({"Name":"Menu","Position":[900,-500],"Size":[80,80]})");
    Object& menu = *canvas->Find("Menu");
    const std::vector<MoveUIElement> elements{{&menu, {1, 0}}};
    SavedPositions saved;
    const Vector3 home = menu.WorldPosition();
    ToggleButtonVisibility(elements, false, saved, true);
    world.Steps(3);
    EXPECT_EQ(menu.WorldPosition(), home + Vector3(1920, 0, 0));
    ToggleButtonVisibility(elements, false, saved, false);
    ToggleButtonVisibility(elements, true, saved, false);
    EXPECT_EQ(menu.WorldPosition(), home);
    EXPECT_TRUE(saved.empty());

    // Another panel opens while they still slide back.
    ToggleButtonVisibility(elements, false, saved, false);
    ToggleButtonVisibility(elements, true, saved, true);
    world.Steps(1);
    ToggleButtonVisibility(elements, false, saved, true);
    world.Steps(3);
    EXPECT_EQ(menu.WorldPosition(), home + Vector3(1920, 0, 0));
    ToggleButtonVisibility(elements, true, saved, true);
    world.Steps(3);
    EXPECT_EQ(menu.WorldPosition(), home);

    // It got another place while a panel was open.
    ToggleButtonVisibility(elements, false, saved, false);
    menu.SetPosition({800, -400, 0});
    const Vector3 other = menu.WorldPosition();
    ToggleButtonVisibility(elements, false, saved, false);
    EXPECT_EQ(menu.WorldPosition(), other + Vector3(1920, 0, 0));
    ToggleButtonVisibility(elements, true, saved, false);
    EXPECT_EQ(menu.WorldPosition(), other);

    // The window was turned while it slid.
    ToggleButtonVisibility(elements, false, saved, true);
    world.Steps(1);
    menu.SetPosition({700, -300, 0});
    const Vector3 turned = menu.WorldPosition();
    world.Steps(3);
    ToggleButtonVisibility(elements, true, saved, true);
    world.Steps(3);
    EXPECT_EQ(menu.WorldPosition(), turned);
}

TEST_F(PanelsTest, BackTappedTwiceGoesBackOnce) {
    const Handle<Bunk> below = Open<Bunk>();
    const Handle<Chart> chart = Open<Chart>();
    world.Steps(4);
    chart->OnGoBackClick(), chart->OnGoBackClick();  // it still fades at the second tap
    EXPECT_FALSE(chart->IsShown());
    EXPECT_TRUE(below->IsShown());
}

TEST_F(PanelsTest, APanelClosesAlsoWhenItsSceneFails) {
    const Handle<Bunk> bunk = Open<Bunk>();
    bool isClosed = false;
    bunk->CloseAction = [&] { isClosed = true; };
    scene->Fails = true;
    bunk->HandleClose();
    EXPECT_TRUE(isClosed);
    world.Steps(6);
    EXPECT_FALSE(bunk);
    EXPECT_EQ(MenuPanelController::GetVisibleMenuPanel(), nullptr);
    world.Log().clear();
}

TEST_F(PanelsTest, ASubPanelOpenedAtOnceHidesItsParentForGood) {
    const Handle<Bunk> bunk = Open<Bunk>();
    Open<Locker>();
    world.Steps(5);
    EXPECT_EQ(bunk->Object().Get<CanvasGroup>()->Alpha(), 0);
}

TEST_F(PanelsTest, AScreenThatOpensWithoutAnAnimationHidesWhatIsBelowToo) {
    const Handle<Bunk> bunk = Open<Bunk>();
    const Handle<Chart> chart = Open<Chart>();
    world.Steps(5);
    chart->shouldUseEngineAnimator = false;
    bunk->Object().Get<CanvasGroup>()->SetAlpha(1);
    chart->ShowMenu();
    EXPECT_EQ(bunk->Object().Get<CanvasGroup>()->Alpha(), 0);
}

TEST_F(PanelsTest, GoingBackToASubPanelLeavesItsParentHidden) {
    const Handle<Bunk> bunk = Open<Bunk>();
    const Handle<Locker> first = Open<Locker>();
    Open<Locker>(true);
    world.Steps(5);
    MenuPanelController::GoBack();
    EXPECT_EQ(first->Object().Get<CanvasGroup>()->Alpha(), 1);
    EXPECT_EQ(bunk->Object().Get<CanvasGroup>()->Alpha(), 0);
    MenuPanelController::GoBack();
    EXPECT_EQ(bunk->Object().Get<CanvasGroup>()->Alpha(), 1);
}

// ---- Dragging from a menu onto the scene ----

struct SampleInput : Engine::Component, IInputControllerInterface {
    Engine::Object* MouseTracker() override { return nullptr; }
    Vector3 MousePositionInWorld() override { return {}; }
    Vector3 GetTouchPositionInCurrentScene(Vector3 screen) override { return screen / 10.0f; }
    Vector3 GetGridRayCastPositionInCurrentScene() override { return {}; }
    Vector2 GetCanvasPositionFromCurrentTrackedWorldPos(Engine::Camera*, Engine::Object*) override { return {}; }
    Vector2 GetCanvasPositionFromCurrentTouchPos(Vector3, Engine::Camera*, Engine::Object*) override { return {}; }
    void RegisterInputOrder(Handle<IInputOrder>) override {}
    void UnregisterInputOrder(const IInputOrder&) override {}
    bool ValidateInputOrderPriority(const IInputOrder& order) override { return order.IsInputOrderActive(); }
    Vector2 GetScreenPosition() override { return Engine::Input::PointerPlace(); }
    COMPONENT
};
DESCRIBE_COMPONENT(SampleInput, Engine::Component)
END

struct SampleCamera : Engine::Component, CameraControllerBase {
    bool Touch = true;
    bool TouchEnabled() const override { return Touch; }
    void SetTouchEnabled(bool enabled) override { Touch = enabled; }
    COMPONENT
};
DESCRIBE_COMPONENT(SampleCamera, Engine::Component)
END

TEST_F(PanelsTest, ThingsAreDraggedFromAMenuOntoTheScene) {
    GameSceneController::RegisterInputController(&Object::Create("Input").Add<SampleInput>());
    auto& camera = Object::Create("Camera").Add<SampleCamera>();
    GameSceneControllerExtension::RegisterCameraController(&camera);
    Show(R"({"Name":"Hand","At":"Fill","CanvasObjectTargetController":{}})");
    Show(
        R"({"Name":"Shelf","Position":[100,0],"Size":[200,200],"Children":[{"Name":"Room","Position":[5,7],"Size":[50,50],"Image":{}}]})");
    auto& hand = *canvas->Find("Hand")->Get<CanvasObjectTargetController>();
    Object& room = *canvas->Find("Room");
    std::vector<Vector3> dropped, moved;
    const auto start = [&](Object& target) {
        hand.StartWithTarget(
            &target, [&](Vector3 place) { dropped.push_back(place); },
            [&](Object&, Vector3 place) { moved.push_back(place); });
    };
    start(room);
    EXPECT_FALSE(camera.Touch);
    Pointer(InputEvent::Kind::PointerDown, {500, 300});
    EXPECT_EQ(Vector2(room.WorldPosition()), Vector2(500, 300));
    Pointer(InputEvent::Kind::PointerUp, {900, 300});
    EXPECT_EQ(moved, (std::vector{Vector3(50, 30, 0)}));
    EXPECT_EQ(dropped, moved);  // where it was before the finger left
    EXPECT_EQ(room.Path(), "Canvas/Shelf/Room");
    EXPECT_EQ(room.Placement().Position, Vector3(5, 7, 0));
    EXPECT_TRUE(camera.Touch);

    // From a corner of a list, with a second finger that comes and goes.
    Show(
        R"({"Name":"Row","Position":[0,300],"Size":[300,50],"StackLayout":{"ControlsWidth":false,"ControlsHeight":false},
        "Children":[{"Name":"First","Size":[50,50],"Image":{}},{"Name":"Second","Size":[50,50],"Image":{}}]})");
    Object& first = *canvas->Find("First");
    const Vector3 home = first.WorldPosition();
    dropped.clear();
    start(first);
    const auto finger = [&](int number, InputEvent::Kind what, Vector2 place) {
        InputEvent event;
        event.What = what, event.Pointer = number, event.Place = place;
        Engine::Input::Feed(event);
        world.Steps(1);
    };
    finger(1, InputEvent::Kind::PointerDown, {500, 300});
    EXPECT_EQ(Vector2(first.WorldPosition()), Vector2(500, 300));
    finger(2, InputEvent::Kind::PointerDown, {700, 300});
    finger(2, InputEvent::Kind::PointerUp, {700, 300});
    EXPECT_TRUE(dropped.empty());
    finger(1, InputEvent::Kind::PointerUp, {500, 300});
    EXPECT_EQ(dropped.size(), 1u);
    world.Steps(1);
    EXPECT_EQ(first.WorldPosition(), home);

    // Whoever is told of a move may drag something else from then on.
    int told = 0;
    hand.StartWithTarget(&first, {}, [&, name = std::string("a name too long to be kept in place")](Object&, Vector3) {
        start(room);
        told += static_cast<int>(name.size());
    });
    world.Steps(1);
    EXPECT_EQ(told, 35);
    hand.Stop();

    start(room);
    room.Destroy();  // bought by someone else meanwhile
    world.Steps(1);
    EXPECT_TRUE(camera.Touch);
}

}  // namespace TenvoEngine
