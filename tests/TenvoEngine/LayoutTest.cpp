#include <algorithm>

#include "Engine/Platform/ScreenKeyboard.h"
#include "Engine/Render/Pictures.h"
#include "Engine/ScreenTest.h"
#include "Engine/Stage/Camera.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Layout/CanvasExtension.h"
#include "TenvoEngine/Layout/CollapsiblePanel.h"
#include "TenvoEngine/Layout/ElementSizing.h"
#include "TenvoEngine/Layout/Followers.h"
#include "TenvoEngine/Layout/GridSizing.h"
#include "TenvoEngine/Layout/InputAdjust.h"
#include "TenvoEngine/Layout/LayoutRebuilds.h"
#include "TenvoEngine/Layout/ListSizing.h"
#include "TenvoEngine/Layout/Pages.h"
#include "TenvoEngine/Layout/RectangleListeners.h"
#include "TenvoEngine/Layout/ScreenFit.h"

namespace TenvoEngine {

using Engine::Button, Engine::Canvas, Engine::GridLayout, Engine::Handle, Engine::Object, Engine::Padding,
    Engine::Rectangle, Engine::ScreenKeyboard, Engine::Template, Engine::Vector2, Engine::Vector3;

// A scene whose two canvases are the one of the test. Its camera sees ten units in each direction.
struct SampleStage : Engine::Component, SceneControllerInterface {
    void OnWake() override {
        Camera = &Object().Add<Engine::Camera>();
        Camera->IsOrthographic = true;
        Camera->OrthographicSize = 10;
        Camera->Warp[0][0] = Canvas::Screen().x / Canvas::Screen().y;
    }
    Engine::Object* GetUICanvas(CanvasType) override { return Overlay.TryGet(); }
    Engine::Camera* GetCamera(CameraType) override { return Camera.TryGet(); }
    void LoadNextScene(std::string_view) override {}
    void ReloadGame() override {}
    float CanvasScaleFactor() override { return 1; }
    Handle<Engine::Camera> Camera;
    Handle<Engine::Object> Overlay;
    COMPONENT
};
DESCRIBE_COMPONENT(SampleStage, Engine::Component)
END

struct LayoutTest : Engine::ScreenTest {
    LayoutTest() {
        auto& stage = Object::Create("Stage").Add<SampleStage>();
        stage.Overlay = &CanvasObject();
        GameSceneController::RegisterSceneController(&stage);
    }
    ~LayoutTest() {
        Canvas::SetUnsafeMargins({0, 0, 0, 0});
        ScreenKeyboard::SetHeight(0);
    }
    template <class T>
    T& Get(std::string_view name) {
        return *canvas->Find(name)->Get<T>();
    }
    Vector2 SizeOf(std::string_view name) { return canvas->Find(name)->Rectangle().Size(); }
    Vector3 PositionOf(std::string_view name) { return canvas->Find(name)->Placement().Position; }
};

// ---- The screen ----

TEST_F(LayoutTest, SafeAreasFollowTheNotchAndTheScale) {
    Canvas::SetScreen({2000, 1000});
    Canvas::SetUnsafeMargins({90, 30, 0, 0});
    Canvas::Of(*canvas)->SetScaleFactor(2);
    Show(R"({"Name":"Safe","At":"Fill","SafeArea":{"ConformBottom":false},"Children":[
        {"Name":"Ground","At":"Fill","InvertedSafeArea":{"InverseLeft":true,"InverseBottom":true,"InverseTop":true}},
        {"Name":"List","At":"Fill","StackLayout":{"Padding":{"Top":7}},
         "SafeAreaPadding":{"layoutGroup":"List","ConformTop":false,"extraPadding":{"Left":8}}}]})");
    EXPECT_EQ(canvas->Find("Safe")->Placement().AnchorMin, Vector2(0.045f, 0));
    EXPECT_EQ(canvas->Find("Safe")->Placement().AnchorMax, Vector2(1, 1));
    EXPECT_EQ(EdgesOf(*canvas->Find("Ground")).Min, Vector2(-45, -15));
    EXPECT_EQ(EdgesOf(*canvas->Find("Ground")).Max, Vector2(0));
    EXPECT_EQ(Get<Engine::StackLayout>("List").Padding, (Padding{53, 0, 7, 15}));

    Canvas::Of(*canvas)->SetScaleFactor(1);  // tells alone
    world.Steps(1);
    EXPECT_EQ(Get<Engine::StackLayout>("List").Padding, (Padding{98, 0, 7, 30}));
    canvas->Find("Ground")->SetAnchors({0, 0}, {0.5f, 0.5f});
    world.Steps(1);  // nothing is set anew
    EXPECT_EQ(EdgesOf(*canvas->Find("Ground")).Min, Vector2(-90, -30));
    Canvas::SetUnsafeMargins({0, 0, 90, 0});  // the phone was turned
    world.Steps(1);
    EXPECT_EQ(EdgesOf(*canvas->Find("Ground")).Min, Vector2(0));
    Canvas::SetUnsafeMargins({0, 0, 0, 0});
    world.Steps(1);
    EXPECT_EQ(EdgesOf(*canvas->Find("Ground")).Min, Vector2(0));

    Canvas::SetScreen({1125, 2436});
    Canvas::SetUnsafeMargins({0, 0, 0, 132});
    Canvas::Of(*canvas)->SetScaleFactor(3);
    world.Steps(1);
    EXPECT_EQ(EdgesOf(*canvas->Find("Ground")).Max, Vector2(0, 44));
}

TEST_F(LayoutTest, ScreensHoldOnEveryShape) {
    std::string cells;
    for (int i = 0; i < 9; ++i)
        cells += std::string(i ? "," : "") + R"({"Name":"C)" + std::to_string(i) +
                 R"(","Size":[1,1],"Image":{"Color":"Rail","Radius":8}})";
    Show(R"({"Name":"Safe","At":"Fill","SafeArea":{"ConformTop":false,"ConformBottom":false},"Children":[
        {"Name":"Ground","At":"Fill","Image":{"Color":"Hull"},"InvertedSafeArea":{"InverseLeft":true,"InverseRight":true}},
        {"Name":"Title","At":"TopBar","Size":[-96,120],"Label":{"Text":"Galley","Color":"Paper","Style":{"Size":40}}},
        {"Name":"Grid","At":"Fill","Position":[0,-60],"Size":[0,-120],"GridLayout":{"CellSize":[400,240],"Spacing":[24,24]},
         "GridLayoutAligner":{"gridLayoutGroup":"Grid","referenceRectTransform":"Grid","maxColumnCount":4},"Children":[)" +
         cells + "]}]}");
    SavePicture("LayoutTablet", 800, 600);
    SavePicture("LayoutWide", 1260, 540);
    Canvas::SetUnsafeMargins({60, 0, 0, 0});
    SavePicture("LayoutNotch", 844, 390);
    const Rectangle ground = ScreenBounds(*canvas->Find("Ground"));
    EXPECT_NEAR(ground.X, 0, 0.1f);
    EXPECT_NEAR(ground.Max().x, 844, 0.1f);
    EXPECT_GE(ScreenBounds(*canvas->Find("C0")).X, 60);
}

TEST_F(LayoutTest, ASafeAreaNeedsARectangle) {
    const Handle<Object> ship = &Object::Create("Ship");
    ship->Add<SafeArea>();
    world.Steps(1);
    EXPECT_FALSE(ship);
    EXPECT_EQ(world.Log().back(), "Cannot apply safe area - no RectTransform found on Ship");
}

TEST_F(LayoutTest, CanvasesScaleInSteps) {
    auto& setting = canvas->Add<CanvasResolutionSetting>();
    const auto scaleAt = [&](Vector2 screen) {
        Canvas::SetScreen(screen);
        world.Steps(1);
        return Canvas::Of(*canvas)->ScaleFactor();
    };
    setting.editorMode = false;
    const std::pair<Vector2, float> cases[] = {{{1920, 1080}, 2}, {{800, 480}, 1.5f},   {{480, 320}, 1},
                                               {{192, 400}, 1},   {{1080, 1920}, 1.5f}, {{1920, 1281}, 3}};
    for (const auto& [screen, scale] : cases) EXPECT_FLOAT_EQ(scaleAt(screen), scale) << screen.x;
    setting.defaultModifier = 1;
    EXPECT_FLOAT_EQ(scaleAt({160, 400}), 0.5f);
    setting.editorMode = true;
    setting.refOrientation = Orientation::Landscape;
    EXPECT_FLOAT_EQ(scaleAt({960, 100}), 2);
}

TEST_F(LayoutTest, MarkersStandOverThingsOfTheWorld) {
    Show(R"({"Name":"Box","At":"BottomLeft","Position":[960,270],"Size":[10,10]})");
    EXPECT_LT(glm::distance(CanvasExtension::ToCanvasWorldPoint(Vector3(5, 0, 3), {0.5f, 0.5f}), {480, 0, 0}), 0.01f);
    EXPECT_LT(glm::length(CanvasExtension::ToCanvasWorldPoint(*canvas->Find("Box")) - Vector3(960, 270, 0)), 0.01f);
    Object& sign = Object::Create("Sign");  // a canvas in the world
    sign.SetPosition({1, 1, 7});
    EXPECT_EQ(CanvasExtension::ConvertScreenToCanvasPosition({1440, 540}, sign), Vector3(5, 0, 7));
    EXPECT_EQ(CanvasExtension::ConvertScreenToCanvasPosition({1440, 540}, *canvas), Vector3(1440, 540, 0));
    GameSceneController::RegisterSceneController(nullptr);
    EXPECT_EQ(CanvasExtension::ToCanvasWorldPoint(*canvas->Find("Box")), Vector3(0));
}

TEST_F(LayoutTest, TextsOfTheWorldTurnToTheCamera) {
    Object::Create("Eye").Add<Engine::Camera>();
    Object& sign = Object::Create("Sign");
    auto& text = sign.Add<TextFaceCamera>();
    sign.SetPosition({10, 0, 10});
    world.Steps(1);
    const auto faces = [&] { return sign.Placement().Rotation * Vector3(0, 0, 1); };
    EXPECT_LT(glm::length(faces() - Vector3(std::sqrt(0.5f), 0, std::sqrt(0.5f))), 1e-5f);
    text.isFrozenX = true;
    world.Steps(1);
    EXPECT_LT(glm::length(faces() - Vector3(0, 0, 1)), 1e-5f);
}

TEST_F(LayoutTest, FollowersLetAStillPictureRest) {
    Show(R"({"Name":"Sheet","At":"Fill","Children":[
        {"Name":"Star","Position":[333.3,77.7],"Size":[40,20]},{"Name":"Ring","Size":[1,1],"FollowObject":{"target":"Star","ShouldResize":true}},
        {"Name":"Shade","Position":[7,8],"Size":[1,1],"FollowTargetZ":{"target":"Star"}},
        {"Name":"Corner","Position":[100,-20],"ScreenSpaceAnchor":{"anchorX":true,"anchorXInset":12}}]})");
    world.Steps(1);
    EXPECT_EQ(SizeOf("Ring"), Vector2(45, 25));
    EXPECT_LT(glm::length(canvas->Find("Ring")->WorldPosition() - canvas->Find("Star")->WorldPosition()), 0.01f);
    EXPECT_EQ(PositionOf("Shade"), Vector3(7, 8, 1));
    EXPECT_NEAR(canvas->Find("Corner")->WorldPosition().x, 12, 0.01f);
    EXPECT_NEAR(canvas->Find("Corner")->WorldPosition().y, 520, 0.01f);
    const int64_t changes = Object::Changes();
    world.Steps(3);
    EXPECT_EQ(Object::Changes(), changes);
}

// ---- Grids ----

TEST_F(LayoutTest, GridsFitTheirRoom) {
    struct Case {
        std::string Size, Grid, Resizer;
        Vector2 Cell;
        Padding Around;
        int Columns;
    };
    const Case cases[] = {
        {"[500,90]",
         R"("CellSize":[100,40],"Spacing":[10,10])",
         R"("GridLayoutAligner":{"maxColumnCount":3,)",
         {100, 40},
         {90, 90},
         0},
        {"[80,90]",
         R"("CellSize":[100,40],"Spacing":[10,10])",
         R"("GridLayoutAligner":{"maxColumnCount":3,)",
         {100, 40},
         {},
         0},
        {"[300,90]", R"("Columns":3)", R"("GridColResize":{)", {100, 90}, {}, 3},
        {"[300,10]",
         R"("CellSize":[50,50])",
         R"("GridCellResizer":{"resizeGridCellWidth":true,"resizeGridCellHeight":true,"padding":[10,10],"shouldClampHeight":true,"shouldClampWidth":true,"sizeClamp":[200,200],)",
         {200, 0},
         {},
         0},
        {"[10,10]",
         R"("CellSize":[50,50])",
         R"("GridCellResizer":{"resizeGridCellWidth":true,"padding":[10,0],)",
         {-10, 50},
         {},
         0},
        {"[320,210]",
         "",
         R"("GridFixedNumberCellResizer":{"cellPaddingX":10,"cellPaddingY":10,"fixedCellInRow":3,"fixedCellInColumn":2,"originalSize":[100,100],)",
         {100, 100},
         {},
         0},
        {"[320,210]",
         "",
         R"("GridFixedNumberCellResizer":{"cellPaddingX":10,"cellPaddingY":10,"fixedCellInRow":3,"fixedCellInColumn":2,"originalSize":[100,50],)",
         {100, 50},
         {0, 0, 50, 50},
         0},
        {"[320,210]",
         "",
         R"("GridFixedNumberCellResizer":{"cellPaddingX":10,"cellPaddingY":10,"fixedCellInRow":3,"fixedCellInColumn":2,"originalSize":[100,200],)",
         {50, 100},
         {75, 75, 0, 0},
         0},
        {"[320,210]",
         "",
         R"("GridFixedNumberCellResizer":{"cellPaddingX":10,"cellPaddingY":10,"fixedCellInRow":3,"fixedCellInColumn":2,"originalSize":[100,40],"keepNativeHeight":true,"ignorePaddingY":true,)",
         {100, 40},
         {},
         0}};
    for (const Case& each : cases) {
        Object& shown = Show(R"({"Name":"Grid","Size":)" + each.Size + R"(,"GridLayout":{)" + each.Grid + "}," +
                             each.Resizer + R"("gridLayoutGroup":"Grid","referenceRectTransform":"Grid"}})");
        const auto& grid = *shown.Get<GridLayout>();
        EXPECT_EQ(grid.CellSize, each.Cell) << each.Resizer;
        EXPECT_EQ(grid.Padding, each.Around) << each.Resizer;
        EXPECT_EQ(grid.Columns, each.Columns) << each.Resizer;
        shown.Destroy();
    }
}

TEST_F(LayoutTest, AResizerThatWasTurnedOffLeavesTheGridToOthers) {
    Object& shown = Show(R"({"Name":"Grid","Size":[320,210],"GridLayout":{},"GridFixedNumberCellResizer":{
        "gridLayoutGroup":"Grid","referenceRectTransform":"Grid","fixedCellInRow":3,"fixedCellInColumn":2,"originalSize":[100,100]}})");
    auto& resizer = *shown.Get<GridFixedNumberCellResizer>();
    resizer.SetEnabled(false);
    resizer.SetEnabled(true);
    resizer.SetEnabled(false);
    shown.Get<GridLayout>()->CellSize = {70, 70};
    world.Steps(3);
    EXPECT_EQ(shown.Get<GridLayout>()->CellSize, Vector2(70));
}

TEST_F(LayoutTest, GridsTakeAsManyColumnsOrRowsAsFit) {
    Show(R"({"Name":"Sheet","At":"Fill","Children":[
        {"Name":"Wide","Size":[350,10],"GridLayout":{"Columns":1,"CellSize":[100,30],"Spacing":[10,10],"Padding":{"Left":10,"Right":10}},"GridLayoutDynamicConstraints":{}},
        {"Name":"High","Size":[350,100],"GridLayout":{"Rows":1,"CellSize":[50,30],"Spacing":[10,10]},"GridLayoutDynamicConstraints":{},
         "Children":[{"Name":"1","Size":[1,1]},{"Name":"2","Size":[1,1]},{"Name":"3","Size":[1,1]},{"Name":"4","Size":[1,1]},{"Name":"Last","Size":[1,1]}]}]})");
    EXPECT_EQ(Get<GridLayout>("Wide").Columns, 3);
    EXPECT_EQ(Get<GridLayout>("High").Rows, 2);
    EXPECT_EQ(Get<GridLayout>("High").CellsInLine(), 3);
    EXPECT_EQ(PositionOf("Last"), Vector3(85, -55, 0));
    canvas->Find("Wide")->SetSize({100, 10});
    world.Steps(1);
    EXPECT_EQ(Get<GridLayout>("Wide").Columns, 1);
}

struct PaddingTaker : Engine::Component {
    Padding Taken;
    void Take(Padding padding) { Taken = padding; }
    COMPONENT
};
DESCRIBE_COMPONENT(PaddingTaker, Engine::Component)
    ACTION(Take)
END

TEST_F(LayoutTest, AlignersHandTheirPaddingOn) {
    Show(R"({"Name":"Grid","Size":[500,90],"GridLayout":{"Padding":{"Top":8}},"PaddingTaker":{},
        "GridLayoutAligner":{"gridLayoutGroup":"Grid","referenceRectTransform":"Grid","maxColumnCount":3,"paddingUpdated":"Grid.Take"}})");
    EXPECT_EQ(Get<PaddingTaker>("Grid").Taken, (Padding{100, 100, 8, 0}));
}

// ---- Sizes ----

TEST_F(LayoutTest, ElementsTakeTheirPartOfTheParent) {
    Show(R"({"Name":"Column","Size":[200,800],"StackLayout":{"IsVertical":true},"Children":[
        {"Name":"Half","Size":[0,0],"LayoutElement":{},"LayoutElementExtended":{"usePercentageHeight":true,"m_PercentageHeight":0.5}}]})");
    EXPECT_EQ(SizeOf("Half").y, 400);
    canvas->Find("Column")->SetSize({200, 600});
    world.Steps(2);
    EXPECT_EQ(SizeOf("Half").y, 300);
    Get<LayoutElementExtended>("Half").SetPercentageHeight(0.25f);
    world.Steps(1);
    EXPECT_EQ(SizeOf("Half").y, 150);
}

TEST_F(LayoutTest, PaddingFillsWhatIsLeftOver) {
    Show(R"({"Name":"Sheet","At":"Fill","Children":[
        {"Name":"Room","Size":[300,200],"StackLayout":{"IsVertical":true,"ControlsHeight":false},"Children":[{"Name":"Row","Size":[100,99]}]},
        {"Name":"Lock","Size":[300,200],"StackLayout":{"Alignment":"MiddleCenter","Padding":{"Left":4}},
         "LayoutFillUpSizeHelper":{"targetFillUpRect":"Room","targetFillUpRectLayoutGroup":"Room","targetLayoutGroup":"Lock","direction":"Bot"}}]})");
    auto& helper = Get<LayoutFillUpSizeHelper>("Lock");
    const auto padding = [&](std::string_view name) { return Get<Engine::StackLayout>(name).Padding; };
    helper.Refresh(), helper.Refresh();
    world.Steps(2);
    EXPECT_EQ(padding("Lock"), (Padding{0, 0, 50, 50}));
    canvas->Find("Row")->SetSize({100, 230});  // more than there is
    helper.direction = LayoutFillUpSizeDirection::Top;
    helper.offset = 5;
    helper.Refresh();
    world.Steps(2);
    EXPECT_EQ(padding("Lock"), Padding{});
    EXPECT_EQ(padding("Room"), (Padding{0, 0, 25, 0}));
}

TEST_F(LayoutTest, ViewportsTellOnceForEachFrame) {
    Show(
        R"({"Name":"View","Size":[100,100],"ScrollerViewport":{},"ScreenSpaceChecker":{"checkWidth":true,"minScreenWidth":1000}})");
    world.Steps(1);
    int told = 0;
    Get<ScrollerViewport>("View").rectDimensionsChanged.Add([&] { ++told; });
    for (const float width : {200.0f, 300.0f}) {
        canvas->Find("View")->SetSize({width, 100});
        world.TellRectangleChanges();
    }
    world.Steps(3);
    EXPECT_EQ(told, 1);
    canvas->Find("View")->SetActive(false);
    Canvas::SetScreen({1000, 500});
    canvas->Find("View")->SetActive(true);
    EXPECT_FALSE(canvas->Find("View")->IsActive());
}

TEST_F(LayoutTest, WhatHadAnotherSizeWhileItWasHiddenIsTold) {
    Show(R"({"Name":"View","Size":[100,100],"RectTransformTracker":{}})");
    int told = 0;
    Get<RectTransformTracker>("View").OnRectTransformChanged.Add([&] { ++told; });
    const auto comeBack = [&](const std::function<void()>& meanwhile) {
        canvas->Find("View")->SetActive(false);
        world.Steps(1);
        meanwhile();
        canvas->Find("View")->SetSize({100, 100});
        canvas->Find("View")->SetActive(true);
        world.Steps(2);
        return std::exchange(told, 0);
    };
    EXPECT_EQ(comeBack([] {}), 0);
    EXPECT_EQ(comeBack([&] {
                  canvas->Find("View")->SetSize({50, 100});
                  EXPECT_EQ(SizeOf("View").x, 50);  // as whoever fills it does
              }),
              1);
}

TEST_F(LayoutTest, AFingerOnTheListPullsItsPanelUpFirst) {
    Show(R"({"Name":"Window","At":"Fill","Children":[
        {"Name":"Panel","At":"BottomBar","Size":[0,10],"Image":{"Color":"Hull"},
         "ScrollerInsetResizer":{"referenceScrollRects":["List"],"referenceRect":"Window","minSize":200,"maxSize":600,"startingPosition":0.25},
         "Children":[{"Name":"List","At":"Fill","Image":{"Color":"Rail"},"ScrollView":{"Content":"Rows"},
           "Children":[{"Name":"Rows","At":"TopBar","Size":[0,3000]}]}]}]})");
    EXPECT_EQ(SizeOf("Panel").y, 880);
    EXPECT_EQ(PositionOf("Panel").y, -100);
    Drag({900, 400}, {0, -1000}, 20);
    EXPECT_EQ(PositionOf("Panel").y, -400);
    Drag({900, 100}, {0, 300}, 10);
    EXPECT_NEAR(PositionOf("Panel").y, -100, 31);
    Drag({900, 100}, {0, 900}, 20);
    EXPECT_EQ(PositionOf("Panel").y, 0);
    const float above = PositionOf("Panel").y;
    world.Steps(30);  // the list glides on, the panel does not
    EXPECT_EQ(PositionOf("Panel").y, above);
}

TEST_F(LayoutTest, ListsHaveASmallAndALargeView) {
    Show(R"({"Name":"Column","Size":[200,800],"StackLayout":{"IsVertical":true},"Children":[
        {"Name":"List","Size":[0,0],"ScrollView":{"Content":"Rows"},"ScrollRectDynamicResizer":{"minSize":[0,100],"maxSize":[0,300]},
         "Children":[{"Name":"Rows","At":"TopBar","Size":[0,50]}]}]})");
    EXPECT_EQ(SizeOf("List").y, 100);
    canvas->Find("Rows")->SetSize({0, 101});
    world.Steps(1);
    EXPECT_EQ(SizeOf("List").y, 300);
}

TEST_F(LayoutTest, PicturesKeepTheirShape) {
    Show(R"({"Name":"Flag","Size":[50,40],"Image":{},"LayoutElement":{},"SpriteAspectRatioController":{}})");
    const uint8_t pixels[12] = {};
    Get<Engine::Image>("Flag").SetSprite(Engine::Pictures::FromPixels("flag", 3, 1, pixels));
    auto& shape = Get<SpriteAspectRatioController>("Flag");
    shape.Refresh();
    EXPECT_EQ(SizeOf("Flag"), Vector2(120, 40));
    shape.aspectRatioBase = AspectRatioBase::Width;
    canvas->Find("Flag")->SetSize({60, 60});
    shape.Refresh();
    EXPECT_EQ(SizeOf("Flag"), Vector2(60, 20));
    EXPECT_EQ(Get<Engine::LayoutElement>("Flag").MinHeight, 20);

    canvas->Find("Flag")->Add<LayoutElementExtended>().useSpriteWidth = true;
    world.Steps(1);
    EXPECT_EQ(Get<Engine::LayoutElement>("Flag").MinWidth, 3);
    EXPECT_EQ(Get<Engine::LayoutElement>("Flag").MinHeight, 20);
}

TEST_F(LayoutTest, LayoutsAreRebuiltAtOnce) {
    Show(
        R"({"Name":"Row","Size":[300,50],"StackLayout":{"ControlsWidth":false},"UILayoutForceRebuild":{"layouts":["Row"]},"Children":[
        {"Name":"A","Size":[40,40]},{"Name":"B","Size":[40,40]}]})");
    canvas->Find("A")->SetSize({100, 40});
    Get<UILayoutForceRebuild>("Row").UpdateUI();
    EXPECT_EQ(PositionOf("B").x, 120);
}

TEST_F(LayoutTest, LateContentIsLaidOutALittleLater) {
    Show(
        R"({"Name":"Row","Size":[300,50],"StackLayout":{"ControlsWidth":false},"ULayoutLazyUpdate":{"layoutGroup":"Row","delay":0.5},
        "Children":[{"Name":"A","Size":[40,40]}]})");
    Get<Engine::StackLayout>("Row").Padding.Left = 60;
    world.Steps(2, 0.1);
    EXPECT_EQ(PositionOf("A").x, 20);
    world.Steps(5, 0.1);
    EXPECT_EQ(PositionOf("A").x, 80);
}

// ---- Pages ----

TEST_F(LayoutTest, PagedListsSnap) {
    Show(
        R"({"Name":"Pages","Size":[300,200],"Image":{"Color":"Hull"},"PageViewScript":{"Content":"Row","IsHorizontal":true,"IsVertical":false},"Children":[
        {"Name":"Row","At":"TopLeft","Size":[930,200],"GridLayout":{"Columns":3,"CellSize":[300,200],"Spacing":[15,0]},"Children":[
          {"Name":"A","Size":[1,1]},{"Name":"B","Size":[1,1]},{"Name":"C","Size":[1,1]}]}]})");
    auto& pages = Get<PageViewScript>("Pages");
    std::vector<std::string> told;
    pages.onPageViewChangedDelegate.Add([&](int page) { told.push_back("view " + std::to_string(page)); });
    pages.onPagePosStartChangeDelegate.Add([&](int page) { told.push_back("to " + std::to_string(page)); });
    pages.OnEndDragDelegate.Add([&] { told.push_back("rest"); });
    Drag({960, 540}, {-60, 0});
    world.Steps(20, 1.0 / 60);
    EXPECT_NEAR(PositionOf("Row").x, 0, 0.01f);
    EXPECT_EQ(told, (std::vector<std::string>{"to 0", "rest"}));
    told.clear();
    Drag({960, 540}, {-140, 0});
    Drag({960, 540}, {-260, 0});  // while it glides
    world.Steps(20, 1.0 / 60);
    EXPECT_NEAR(PositionOf("Row").x, -630, 0.01f);
    EXPECT_EQ(told.back(), "rest");
    EXPECT_EQ(std::ranges::count(told, "rest"), 1);
    EXPECT_EQ(pages.ComputeCurrentPageNumber(), 3);
    told.clear();
    pages.ScrollToPage(1, false, 0);
    EXPECT_NEAR(PositionOf("Row").x, 0, 0.01f);
    EXPECT_EQ(told, (std::vector<std::string>{"to 0", "rest", "view 0"}));
}

TEST_F(LayoutTest, RowsOfCellsBecomePages) {
    const auto page = Template::Parse(R"({"Name":"Page","At":"Fill","StackLayout":{"Spacing":10}})", "page");
    const auto cell = [](std::string name, int width = 100) {
        return R"({"Name":")" + name + R"(","LayoutElement":{"MinWidth":)" + std::to_string(width) +
               R"(},"UIPageMeasureController":{}})";
    };
    Show(
        R"({"Name":"Bar","Size":[400,50],"UIPageExpandable":{"parentTransform":"Bar","parentTransformRect":"Bar","mainPageContent":"Main","upButton":"Up","downButton":"Down"},"Children":[
        {"Name":"Up","Position":[0,100],"Size":[50,50],"Image":{},"Button":{}},{"Name":"Down","Position":[0,-100],"Size":[50,50],"Image":{},"Button":{}},
        {"Name":"Main","At":"Fill","StackLayout":{"Spacing":10,"Padding":{"Left":20,"Right":20}},"Children":[)" +
        cell("A") + "," + cell("B") + "," + cell("C") + "," + cell("D") + "," + cell("E") + "]}]}");
    auto& pages = Get<UIPageExpandable>("Bar");
    pages.expandPagePref = *page;
    pages.Refresh();
    EXPECT_EQ(world.Log().back(), "UIPageExpandable not initialized. Call StartPage() first.");
    const auto split = [&] {
        std::string numbers;
        for (const char* name : {"A", "B", "C", "D", "E"})
            numbers += std::to_string(pages.GetCurrentPageIndex(*canvas->Find(name)));
        return numbers;
    };
    pages.StartPage();
    EXPECT_EQ(split(), "00011");
    Get<UIPageMeasureController>("C").staysWithNext = true;
    pages.Refresh();
    EXPECT_EQ(split(), "00111") << "a heading stands before what it heads";
    Get<UIPageMeasureController>("C").staysWithNext = false;
    pages.Refresh();
    EXPECT_FALSE(Get<Button>("Up").IsInteractable());
    Tap("Down"), Tap("Down");
    EXPECT_TRUE(canvas->Find("D")->IsActive());
    EXPECT_FALSE(canvas->Find("A")->IsActive());
    EXPECT_FALSE(Get<Button>("Down").IsInteractable());

    canvas->Find("Bar")->SetSize({250, 50});
    Get<Engine::LayoutElement>("A").MinWidth = 300;  // wider than any page
    pages.Refresh();
    EXPECT_EQ(split(), "01122");
    EXPECT_TRUE(canvas->Find("B")->IsActive());  // the same page is shown
    canvas->Find("Bar")->SetSize({900, 50});
    pages.StartPage();
    EXPECT_EQ(split(), "00000");
    EXPECT_EQ(canvas->Find("Bar")->Children().size(), 3u);
    EXPECT_EQ(canvas->Find("Main")->Children()[3]->Name, "D");
}

TEST_F(LayoutTest, ArrowsLeadFromPageToPage) {
    Show(
        R"({"Name":"Steps","Size":[300,50],"UINavigateLR":{"leftNavigateButton":"Left","rightNavigateButton":"Right"},"Children":[
        {"Name":"Left","Position":[-100,0],"Size":[50,50],"Image":{},"Button":{}},{"Name":"Right","Position":[100,0],"Size":[50,50],"Image":{},"Button":{}}]})");
    auto& steps = Get<UINavigateLR>("Steps");
    std::vector<int> told;
    steps.OnNavigateUpdate.Add([&](int page) { told.push_back(page); });
    steps.Initialize(2, 3);
    steps.Refresh();
    EXPECT_FALSE(canvas->Find("Right")->IsActive());
    Tap("Left");
    EXPECT_TRUE(canvas->Find("Right")->IsActive());
    Tap("Left");
    EXPECT_FALSE(canvas->Find("Left")->IsActive());
    steps.OnNavigateUpdate.Add([&](int) { canvas->Find("Steps")->Destroy(); });
    Tap("Right");
    EXPECT_EQ(told, (std::vector{1, 0, 1}));
}

TEST_F(LayoutTest, ListsScrollToAnElement) {
    for (const bool isVertical : {true, false}) {
        std::string rows;
        for (int i = 0; i < 20; ++i)
            rows += std::string(i ? "," : "") + R"({"Name":"R)" + std::to_string(i) + R"(","Size":[100,100]})";
        Object& shown = Show(std::string(R"({"Name":"List","Size":[300,300],"ScrollView":{"Content":"Rows")") +
                             (isVertical ? "" : R"(,"IsHorizontal":true,"IsVertical":false)") +
                             R"(},"UIScrollToElement":{"scrollRect":"List","contentPanel":"Rows"},"Children":[
             {"Name":"Rows","At":"TopLeft","Size":[100,100],"ContentFitter":{"Horizontal":"Preferred","Vertical":"Preferred"},
              "StackLayout":{"ControlsWidth":false,"ControlsHeight":false,"IsVertical":)" +
                             (isVertical ? "true" : "false") + R"(},"Children":[)" + rows + "]}]}");
        const auto distance = [&](std::string_view row) {
            return glm::length(Vector2(shown.Find(row)->WorldPosition()) - Vector2(shown.WorldPosition()));
        };
        Get<UIScrollToElement>("List").ScrollToTarget(*shown.Find("R10"));
        EXPECT_NEAR(distance("R10"), 100, 1) << isVertical;  // the rows are narrower than the view
        Get<UIScrollToElement>("List").ScrollToTarget(*shown.Find("R19"));
        EXPECT_NEAR(shown.Find("R19")->WorldPosition()[isVertical],
                    shown.WorldPosition()[isVertical] + (isVertical ? -100 : 100), 1);
        Get<UIScrollToElement>("List").ScrollToTarget(*shown.Find("R1"));  // back from the far end
        EXPECT_NEAR(shown.Find("R1")->WorldPosition()[isVertical], shown.WorldPosition()[isVertical], 1);
        shown.Destroy();
    }
}

// ---- Text fields ----

TEST_F(LayoutTest, FieldsStandOnTheKeyboard) {
    Canvas::Of(*canvas)->SetScaleFactor(2);
    const std::string field = R"("textInputField":"Field","autoAdjustPosition":true)";
    const std::string inside =
        R"("Size":[300,44],"Image":{},"TextField":{"Began":"Chat.OnResizeVerticalBeginEdit","Changed":"Chat.OnInputStringChanged","Ended":"Chat.OnResizeVerticalEndEdit"})";
    Show(
        R"({"Name":"Chat","At":"BottomCenter","Position":[0,100],"Size":[400,60],"AInputAdjustController":{"inputFieldContainerRect":"Chat","resetBtn":"Clear",)" +
        field + R"(},"Children":[{"Name":"Field",)" + inside +
        R"(},{"Name":"Clear","Position":[180,0],"Size":[44,44]}]})");
    auto& chat = Get<AInputAdjustController>("Chat");
    std::vector<std::string> sent;
    chat.OnInputFieldSendClicked.Add([&](const std::string& text) { sent.push_back(text); });
    const auto height = [&] { return PositionOf("Chat").y; };
    const auto press = [&](Engine::Key key, const std::string& next = "") {
        Hold(key);
        Type(next);
        world.Steps(1);
    };
    Pointer(Engine::InputEvent::Kind::PointerDown, PlaceOf("Field"), 0);
    Pointer(Engine::InputEvent::Kind::PointerUp, PlaceOf("Field"));
    EXPECT_TRUE(Get<Engine::TextField>("Field").IsSelected()) << "it was tapped as soon as it stood there";
    Get<Engine::TextField>("Field").Deselect();
    ScreenKeyboard::SetHeight(400);  // for another field
    EXPECT_EQ(height(), 100);
    Tap("Field");
    for (const float keyboard : {600.0f, 700.0f, 150.0f}) {  // it grows while it opens
        ScreenKeyboard::SetHeight(keyboard);
        EXPECT_EQ(height(), keyboard / 2);
    }
    ScreenKeyboard::SetHeight(0);  // put away while the field is still selected
    EXPECT_EQ(height(), 100);
    EXPECT_FALSE(canvas->Find("Clear")->IsActive());
    Get<Engine::TextField>("Field").OnText("Ahoy");
    EXPECT_TRUE(canvas->Find("Clear")->IsActive());
    press(Engine::Key::Enter, "W");
    EXPECT_EQ(sent, std::vector<std::string>{"Ahoy"});
    EXPECT_EQ(chat.InputText(), "W") << "of the next line, in the same frame";
    press(Engine::Key::Backspace);
    EXPECT_FALSE(canvas->Find("Clear")->IsActive());
    EXPECT_EQ(height(), 100);
    ScreenKeyboard::SetHeight(600);  // stays open from the field before
    Tap("Field");
    EXPECT_EQ(height(), 300);
    press(Engine::Key::Enter);  // nothing to send
    EXPECT_EQ(sent.size(), 1u);
    Tap("Field");
    canvas->Find("Chat")->Destroy();
    ScreenKeyboard::SetHeight(500);
}

TEST_F(LayoutTest, FieldsInListsMoveTheListAndKeepTheirPlace) {
    Show(
        R"({"Name":"Form","Size":[400,400],"ScrollView":{"Content":"Rows"},"Children":[{"Name":"Rows","At":"TopBar","Size":[0,900],"Children":[
        {"Name":"Name","At":"TopCenter","Position":[7,-300],"Size":[300,44],"Image":{},
         "TextField":{"Began":"Name.OnResizeVerticalBeginEdit","Ended":"Name.OnResizeVerticalEndEditName"},
         "AInputAdjustScrollRectAdjust":{"textInputField":"Name","inputFieldContainerRect":"Name","scrollRect":"Form","autoAdjustPosition":true}}]}]})");
    world.Steps(2);
    Tap("Name");
    const float before = canvas->Find("Name")->WorldPosition().y;
    ScreenKeyboard::SetHeight(600);
    EXPECT_NEAR(canvas->Find("Name")->WorldPosition().y, 600, 0.01f);
    EXPECT_FALSE(Get<Engine::ScrollView>("Form").IsEnabled());
    Get<Engine::TextField>("Name").Deselect();
    EXPECT_NEAR(canvas->Find("Name")->WorldPosition().y, before, 0.01f);
    EXPECT_EQ(PositionOf("Name"), Vector3(7, -300, 0));
    EXPECT_TRUE(Get<Engine::ScrollView>("Form").IsEnabled());
}

TEST_F(LayoutTest, PanelsRiseUntilTheButtonAfterAFieldIsSeen) {
    Show(R"({"Name":"Panels","At":"Fill","KeyboardLift":{},"Children":[
        {"Name":"Name","At":"BottomCenter","Position":[0,100],"Size":[300,44],"Image":{},"TextField":{}},
        {"Name":"Send","At":"BottomCenter","Position":[0,50],"Size":[300,44],"Image":{},"Button":{}}]})");
    const auto bottom = [&] { return Engine::ScreenBounds(*canvas->Find("Name")).Y; };
    const float before = bottom();
    Tap("Name");
    ScreenKeyboard::SetHeight(400);
    world.Steps(2);
    EXPECT_NEAR(bottom(), 492, 1);
    bool isSent = false;
    Get<Button>("Send").Clicked.Add([&] { isSent = true; });
    const Vector2 finger = PlaceOf("Send");
    Pointer(Engine::InputEvent::Kind::PointerDown, finger);
    ScreenKeyboard::SetHeight(0);  // it goes as soon as nobody types
    world.Steps(3);
    Pointer(Engine::InputEvent::Kind::PointerUp, finger);
    EXPECT_TRUE(isSent) << "the button went away from under the finger";
    ScreenKeyboard::SetHeight(0);
    world.Steps(2);
    EXPECT_NEAR(bottom(), before, 1);
}

// ---- Panels that fold ----

struct CollapsiblePanelTest : LayoutTest {
    CollapsiblePanelTest() { SaveManager::Open(testing::TempDir()); }
    CollapsiblePanel& ShowPanel(const std::string& id = "Stats") {
        std::string lines;
        for (const char* line : {"Hull", "Shield", "Lamps", "Oars", "Crew"})
            lines += std::string(lines.empty() ? "" : ",") + R"({"Name":")" + line +
                     R"(","Size":[0,0],"LayoutElement":{"PreferredHeight":50},
                "Label":{"Text":")" +
                     line + R"(","Color":"Paper","Style":{"Size":20}}})";
        Show(
            R"({"Name":"Info","At":"TopCenter","Position":[0,-48],"Size":[480,0],"StackLayout":{"IsVertical":true,"ExpandsWidth":true,"Spacing":12,"Padding":{"Left":24,"Right":24,"Top":12,"Bottom":12}},
            "ContentFitter":{"Vertical":"Preferred"},"Image":{"Color":"Hull","Radius":12},
            "CollapsiblePanel":{"collapsiblePanelId":")" +
            id +
            R"(","viewport":"View","content":"Rows","toggleContainer":"Head","collapsedMinHeight":50,"hideIfMinHeight":true},
            "Children":[{"Name":"View","Size":[0,0],"LayoutElement":{},"Mask":{},"Children":[{"Name":"Rows","At":"TopBar","Size":[0,0],
              "StackLayout":{"IsVertical":true,"ExpandsWidth":true},"ContentFitter":{"Vertical":"Preferred"},"Children":[)" +
            lines + R"(]}]},
            {"Name":"Head","Size":[0,0],"LayoutElement":{"PreferredHeight":44},"Image":{"Color":"Rail","Radius":8},"Button":{"Clicked":"Head.Toggle"},
             "StatSectionCollapsiblePanelController":{"showing":"Show all","hidden":"Show less","sectionText":"Title","panel":"Info"},
             "Children":[{"Name":"Title","At":"Fill","Label":{"IsTouchable":false,"Color":"Paper","Style":{"Size":20,"Alignment":"Center"}}}]}]})");
        return Get<CollapsiblePanel>("Info");
    }
    float Height() { return SizeOf("View").y; }
};

TEST_F(CollapsiblePanelTest, RememberWhatThePlayerWanted) {
    ShowPanel();
    EXPECT_NEAR(Height(), 50, 0.02f);
    EXPECT_EQ(Get<Engine::Label>("Title").Text(), "Show all");
    SavePicture("CollapsiblePanelClosed");
    Canvas::SetScreen({1920, 1080});
    Tap("Head");
    world.Steps(6, 1.0 / 60);
    const float reached = Height();
    EXPECT_GT(reached, 60);
    EXPECT_LT(reached, 250);
    Tap("Head");  // turns back from there
    EXPECT_LE(Height(), reached + 40);
    world.Steps(20, 1.0 / 60);
    EXPECT_NEAR(Height(), 50, 0.02f);
    Tap("Head");
    world.Steps(20, 1.0 / 60);
    EXPECT_NEAR(Height(), 250, 0.02f);
    canvas->Find("Info")->Destroy();

    ShowPanel();
    EXPECT_NEAR(Height(), 250, 0.02f);  // at once
    EXPECT_EQ(Get<Engine::Label>("Title").Text(), "Show less");
    SavePicture("CollapsiblePanelOpen");
    Canvas::SetScreen({1920, 1080});
    canvas->Find("Info")->Destroy();
    EXPECT_FALSE(ShowPanel("").IsOpen());
    Tap("Head");
    EXPECT_FALSE(SaveManager::HasKey("CollapsiblePanelPref_"));
}

TEST_F(CollapsiblePanelTest, TakeNoMoreThanAPartOfTheWindow) {
    CollapsiblePanel& panel = ShowPanel();
    panel.Open();
    Get<Engine::LayoutElement>("Hull").PreferredHeight = 700;
    Object::AskForAllLayouts();
    world.Steps(10);
    EXPECT_FLOAT_EQ(Height(), 432);
    Canvas::Of(*canvas)->SetScaleFactor(2);
    panel.RefreshCollapsiblePanel(false);
    world.Steps(1);
    EXPECT_FLOAT_EQ(Height(), 216);
    Canvas::Of(*canvas)->SetScaleFactor(1);
    panel.RefreshCollapsiblePanel(false);
    world.Steps(1);
    EXPECT_FLOAT_EQ(Height(), 216);
    panel.SetMaxExpandedHeight(100);
    world.Steps(1);
    EXPECT_EQ(Height(), 100);
    for (const char* line : {"Hull", "Shield", "Lamps", "Oars"}) canvas->Find(line)->SetActive(false);
    Get<Engine::LayoutElement>("Crew").PreferredHeight = 30;
    world.Steps(10);
    EXPECT_NEAR(Height(), 50, 0.02f);
    EXPECT_FALSE(canvas->Find("Head")->IsActive());
}

TEST_F(LayoutTest, BottomPanelsOpenAndClose) {
    Show(
        R"({"Name":"Sheet","Size":[300,50],"Animator":{},"BottomExpandablePanelUI":{"expandAnimator":"Sheet","expandArrowAnimator":"Arrow","expandButton":"Arrow"},
        "Children":[{"Name":"Arrow","Size":[40,40],"Image":{},"SpriteToggle":{},"Animator":{}}]})");
    const auto isArrowUp = [&] { return Get<Engine::Animator>("Arrow").Get("expand"); };
    EXPECT_TRUE(isArrowUp());
    Get<BottomExpandablePanelUI>("Sheet").ExpandButtonClick();
    EXPECT_FALSE(isArrowUp());
    EXPECT_TRUE(Get<SpriteToggle>("Arrow").IsOn());
    EXPECT_FALSE(Get<Engine::Animator>("Sheet").Get("Open"));
    Get<BottomExpandablePanelUI>("Sheet").ExpandButtonClick();
    EXPECT_TRUE(Get<Engine::Animator>("Sheet").Get("Open"));
}

TEST_F(LayoutTest, MasksFoldAway) {
    Show(
        R"({"Name":"Fold","At":"Center","CollapseLayout":{"collapseDirection":"Vertical","toggleStateUi":"Fold","mask":"Mask","targetRect":"Target"},
        "MultiUIStateControllerEx":{"UIStates":[{},{}]},"Children":[{"Name":"Mask","Size":[200,120],"Mask":{},"Children":[{"Name":"Target","Size":[200,120]}]}]})");
    auto& fold = Get<CollapseLayout>("Fold");
    std::string told;
    fold.OnCollapseStart.Add([&] { told += "start "; });
    fold.OnCollapseEnd.Add([&] { told += "end "; });
    fold.OnToggle();
    EXPECT_EQ(fold.ToggleState(), CollapseToggleState::Open);
    world.Steps(5);
    EXPECT_EQ(SizeOf("Mask"), Vector2(200, 0));
    EXPECT_EQ(told, "start end ");
    fold.OnToggle();
    world.Steps(5);
    EXPECT_EQ(SizeOf("Mask"), Vector2(200, 120));
}

}  // namespace TenvoEngine
