#include "Engine/Canvas/Widgets.h"
#include "Engine/ScreenTest.h"
#include "TenvoEngine/SampleScene.h"
#include "TenvoEngine/Widgets/Bars.h"
#include "TenvoEngine/Widgets/Buttons.h"
#include "TenvoEngine/Widgets/DivisionBars.h"
#include "TenvoEngine/Widgets/ImageEffects.h"
#include "TenvoEngine/Widgets/Tabs.h"
#include "TenvoEngine/Widgets/Toggles.h"
#include "TenvoEngine/Widgets/UIActions.h"

namespace TenvoEngine {

using Engine::Button, Engine::Color, Engine::Handle, Engine::Image, Engine::Object, Engine::Vector2, Engine::Vector4;

struct WidgetsTest : Engine::ScreenTest {
    template <class T>
    T& Get(std::string_view name) {
        return *canvas->Find(name)->Get<T>();
    }
};

TEST_F(WidgetsTest, DelayedButtonsTakeOneTapAndWakeUpAgain) {
    Show(R"({"Name":"Buy","Size":[100,50],"Image":{},"Button":{},"ButtonDelayController":{"maximumDelay":1}})");
    int bought = 0;
    Get<Button>("Buy").Clicked.Add([&] { ++bought; });
    Tap("Buy"), Tap("Buy");
    EXPECT_EQ(bought, 1);
    world.Steps(11);
    Tap("Buy");
    EXPECT_EQ(bought, 2);
    canvas->Find("Buy")->SetActive(false);  // hidden while it waits
    canvas->Find("Buy")->SetActive(true);
    Tap("Buy");
    EXPECT_EQ(bought, 3);
    world.Steps(11);
    Get<Button>("Buy").Clicked.RemoveAll();
    Get<Button>("Buy").Clicked.Add([&] { canvas->Find("Buy")->Destroy(); });
    canvas->Find("Buy")->Add<ButtonDelayController>();
    world.Steps(1);
    Tap("Buy");  // the click closes its own panel
    EXPECT_EQ(world.Log(), std::vector<std::string>{});
}

TEST_F(WidgetsTest, MultiGraphicButtonsTintWhatIsBelow) {
    const auto button = [&](std::string name, int x, const char* isInteractable) {
        Show(R"({"Name":")" + name + R"(","Position":[)" + std::to_string(x) + R"(,0],"Size":[200,64],
            "Image":{"Color":"Lamp","Radius":8},"MultiGraphicButton":{"IsInteractable":)" +
             isInteractable + R"(,"Colors":{"Disabled":"#808080"}},"Children":[
            {"Name":"Icon","At":"LeftCenter","Position":[20,0],"Size":[24,24],"Image":{"Radius":12}},
            {"Name":"Text","At":"Fill","Label":{"Text":"Launch","Color":"Ink","Style":{"Size":20,"Alignment":"Center"}}},
            {"Name":"Price","Tag":"IgnoreMultiGraphicButton","At":"RightCenter","Position":[-20,0],"Size":[24,24],"Image":{"Radius":12}}]})");
    };
    button("Normal", -360, "true");
    button("Pressed", -120, "true");
    button("Hovered", 120, "true");
    button("Ok", 360, "false");  // from the start
    Pointer(Engine::InputEvent::Kind::PointerDown, PlaceOf("Pressed"), 20);
    Pointer(Engine::InputEvent::Kind::PointerMove, PlaceOf("Pressed", {0.4f, 0.5f}), 20);
    EXPECT_EQ(Get<Button>("Pressed").Look(), Engine::Control::State::Pressed);
    SavePicture("MultiGraphicButton", 1280, 720);
    Engine::DrawList list;
    const auto colorOf = [&](std::string_view name) {
        list.Clear();
        Engine::Painter painter(list, {0, 0, 1920, 1080});
        canvas->Find("Ok")->Find(name)->Get<Image>()->Paint(painter);
        return list.Vertices[0].Color & 0xFF;
    };
    EXPECT_EQ(colorOf("Icon"), 0x80u);
    EXPECT_EQ(colorOf("Price"), 0xFFu);
}

TEST_F(WidgetsTest, AToggleForOthersShowsWhetherTheyAreAlike) {
    const auto toggle = [](std::string name, int x, std::string controller) {
        return R"({"Name":")" + name + R"(","Position":[)" + std::to_string(x) + R"(,0],"Size":[44,44],
            "Image":{"Color":"Rail","Radius":8},"Toggle":{"Changed":"ToggleSettingEnabled"},)" +
               controller + R"(,"MultiUIStateControllerEx":{"UIStates":[
                {"graphicElements":[{"graphic":")" +
               name + R"(","graphicColor":"Rail"}]},
                {"graphicElements":[{"graphic":")" +
               name + R"(","graphicColor":"Fog"}]},
                {"graphicElements":[{"graphic":")" +
               name + R"(","graphicColor":"Glass"}]}]}})";
    };
    const auto single = [&](std::string name, int x) {
        return toggle(
            name, x,
            R"("ToggleController":{"engineToggle":")" + name + R"(","toggleUIStateController":")" + name + R"("})");
    };
    Show(R"({"Name":"Options","Size":[400,60],"Children":[)" +
         toggle("All", -80, R"("ToggleMultiController":{"engineToggle":"All","toggleUIStateController":"All",
            "subToggles":["A","B"]})") +
         "," + single("A", 0) + "," + single("B", 60) + "]}");
    const auto state = [&] {
        return std::pair(Get<MultiUIStateControllerEx>("All").CurrentStateIndex(), Get<Engine::Toggle>("All").IsOn());
    };
    Tap("A");
    EXPECT_EQ(state(), std::pair(1, false));
    SavePicture("Toggles", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    Tap("B");
    EXPECT_EQ(state(), std::pair(2, true));
    Tap("All");
    EXPECT_EQ(state(), std::pair(0, false));
    Get<ToggleMultiController>("All").subToggles.pop_back();  // while it listens to both
    canvas->Find("All")->SetActive(false);
    Get<ToggleController>("B").SetToggleEnabled(true, true);
    EXPECT_EQ(state(), std::pair(0, false));
    Get<ToggleController>("B").SetToggleEnabled(false, true);
    EXPECT_FALSE(Get<Engine::Toggle>("A").IsOn() || Get<Engine::Toggle>("B").IsOn());
}

TEST_F(WidgetsTest, PartsFollowWhetherTheWholeCanBeUsed) {
    Show(R"({"Name":"Card","Size":[100,50],"Image":{},"InteractableUI":{},"Children":[
        {"Name":"Hidden","Active":false,"Size":[20,20],"Image":{},"InteractableUI":{}}]})");
    Get<InteractableUI>("Card").SetInteractable(false);
    canvas->Find("Hidden")->SetActive(true);
    EXPECT_FALSE(Get<InteractableUI>("Hidden").Interactable());
}

TEST_F(WidgetsTest, SpriteTogglesFlip) {
    Show(
        R"({"Name":"Arrow","Size":[10,10],"Image":{},"SpriteToggle":{"toggleMode":"SpriteFlip","flipX":true,"initScale":[2,3,1]}})");
    Get<SpriteToggle>("Arrow").SetIsOn(true);
    EXPECT_EQ(canvas->Find("Arrow")->Placement().Scale, Engine::Vector3(-2, 3, 1));
    Get<SpriteToggle>("Arrow").SetIsOn(false);
    EXPECT_EQ(canvas->Find("Arrow")->Placement().Scale, Engine::Vector3(2, 3, 1));
}

TEST_F(WidgetsTest, SpriteTogglesOfAGroupGoTogetherOrAlone) {
    const auto toggle = [](std::string name) {
        return R"({"Name":")" + name + R"(","Size":[9,9],"Image":{},"SpriteToggle":{}})";
    };
    Show(R"({"Name":"Dots","Size":[99,9],"SpriteToggleGroup":{},"Children":[)" + toggle("A") + "," + toggle("B") + "," +
         toggle("C") + "]}");
    auto& group = Get<SpriteToggleGroup>("Dots");
    const auto shown = [&] {
        std::string dots;
        for (const auto& dot : canvas->Find("Dots")->Children()) dots += dot->Get<SpriteToggle>()->IsOn() ? '#' : '.';
        return dots;
    };
    group.ToggleAtIndex(1, true, false), group.ToggleAtIndex(2, true, false), group.ToggleAtIndex(5, true, false);
    EXPECT_EQ(shown(), ".##");
    group.ToggleAtIndex(0, true, true);
    EXPECT_EQ(shown(), "#..");
    group.ToggleAtIndex(5, true, true);
    EXPECT_EQ(shown(), "...");
}

TEST_F(WidgetsTest, LayersFadeWithTheView) {
    auto& scene = Object::Create("Scene").Add<SampleScene>();
    Show(R"({"Name":"Hud","Size":[10,10],"CanvasGroup":{},"UIActionController":{"uiTags":["ShipView"]}})");
    const auto& group = Get<Engine::CanvasGroup>("Hud");
    scene.Actions.DoFadeOutForUiTag(0.5f, UiTag::GalaxyView);
    world.Steps(6);
    EXPECT_EQ(group.Alpha(), 1);
    scene.Actions.DoFadeOutForUiTag(0.5f, UiTag::ShipView);
    world.Steps(2);
    EXPECT_TRUE(group.Alpha() > 0 && group.Alpha() < 1 && group.IsInteractable);
    world.Steps(6);
    EXPECT_EQ(group.Alpha(), 0);
    EXPECT_FALSE(group.IsInteractable);

    canvas->Find("Hud")->SetActive(false);
    scene.Actions.DoFadeIn(0.5f);
    EXPECT_EQ(group.Alpha(), 1);  // nobody sees it
    canvas->Find("Hud")->SetActive(true);
    world.Steps(1);
    EXPECT_TRUE(group.IsInteractable);
}

TEST_F(WidgetsTest, BarsFillWithinTheirPadding) {
    Show(R"({"Name":"Bar","Size":[200,20],"Image":{"Color":"Rail"},
        "BarFillWithText":{"barFillRectTransform":"Fill","barFillPadding":{"Left":4,"Right":4,"Top":2,"Bottom":2},"barFillText":"Text"},
        "Children":[{"Name":"Fill","Size":[0,0],"Image":{"Color":"Glass"}},{"Name":"Text","At":"Fill","Label":{}}]})");
    auto& bar = Get<BarFillWithText>("Bar");
    bar.SetFillPercentage(0.5f);
    world.Steps(1);
    EXPECT_EQ(ScreenBounds(*canvas->Find("Fill")), (Engine::Rectangle{864, 532, 96, 16}));
    EXPECT_EQ(Get<Engine::Label>("Text").Text(), "50%");
    bar.direction = BarDirection::RightToLeft;
    bar.SetFillPercentage(0.999f);
    world.Steps(1);
    EXPECT_NEAR(ScreenBounds(*canvas->Find("Fill")).Max().x, 1056, 0.1);
    EXPECT_EQ(Get<Engine::Label>("Text").Text(), "99%");
    bar.shouldAnimate = true;
    bar.SetFillPercentage(-3);
    EXPECT_EQ(bar.FillPercentage(), 0);
    world.Steps(2);
    EXPECT_TRUE(canvas->Find("Fill")->Rectangle().Width > 10 && canvas->Find("Fill")->Rectangle().Width < 190);
    world.Steps(3);
    EXPECT_EQ(canvas->Find("Fill")->Rectangle().Width, 0);
}

TEST_F(WidgetsTest, SlidersOfWholeNumbersStepWithinTheirEnds) {
    Show(
        R"({"Name":"Amount","Size":[300,50],"UiSliderBarController":{"slider":"Slider","quantityTxt":"Now","maxSliderTxt":"Max",
        "sliderDecreaseBtn":"Less","sliderIncreaseBtn":"More"},"Children":[
        {"Name":"Slider","Size":[100,20],"Image":{},"Slider":{"IsWhole":true}},
        {"Name":"Now","Size":[50,20],"Label":{}},{"Name":"Max","Size":[50,20],"Label":{}},
        {"Name":"Less","Position":[-100,0],"Size":[20,20],"Image":{},"Button":{}},
        {"Name":"More","Position":[100,0],"Size":[20,20],"Image":{},"Button":{}}]})");
    auto& amount = Get<UiSliderBarController>("Amount");
    std::vector<int> told;
    amount.OnSliderValueChanged.Add([&](int value) { told.push_back(value); });
    amount.UpdateUi(9, 10, 2, false);
    Tap("More"), Tap("More");
    EXPECT_EQ(Get<Engine::Label>("Now").Text(), "10");
    EXPECT_EQ(Get<Engine::Label>("Max").Text(), "10");
    amount.UpdateUi(12, 10, 2, false);
    EXPECT_EQ(Get<Engine::Label>("Now").Text(), "10");  // what the slider can show
    amount.UpdateUi(2, 3000, 2, true);
    Tap("Less");
    EXPECT_EQ(amount.CurrentValue(), 2);
    EXPECT_EQ(Get<Engine::Label>("Max").Text(), "3k");
    EXPECT_EQ(told, (std::vector{9, 10, 2}));
}

TEST_F(WidgetsTest, DivisionBarsLightNewCellsAndForgetNoUpdate) {
    const auto cell = Engine::Template::Parse(R"({"Name":"Cell","Size":[20,20],"Image":{}})", "cell");
    Show(
        R"({"Name":"Power","Size":[200,20],"DivisionBarUIController":{"barUIContainer":"Cells","powerColor":"Lamp","noPowerColor":"Rail"},
        "Children":[{"Name":"Cells","At":"Fill","StackLayout":{"Spacing":4}}]})");
    auto& bar = Get<DivisionBarUIController>("Power");
    bar.barUICell = *cell;
    const auto shown = [&] {
        std::string cells;
        for (const auto& one : canvas->Find("Cells")->Children())
            cells += !one->IsActive() ? ' ' : one->Get<Image>()->Color() == Color::Parse("Lamp") ? '#' : '.';
        return cells;
    };
    bar.UpdatePowerBar(2.5f, 6, true);
    EXPECT_EQ(shown(), "###...");
    bar.UpdatePowerBar(2, 4, true);
    EXPECT_EQ(shown(), "##..  ");
    bar.UpdatePowerBar(4, 4, true);  // full: a pulse
    world.Steps(2);
    EXPECT_GT(canvas->Find("Power")->Placement().Scale.x, 1.2f);
    bar.UpdatePowerBar(1, 4, true), bar.UpdatePowerBar(3, 4, true);
    EXPECT_EQ(shown(), "####  ");
    world.Steps(12);
    EXPECT_EQ(canvas->Find("Power")->Placement().Scale.x, 1);
    EXPECT_EQ(shown(), "###.  ");
}

TEST_F(WidgetsTest, CellsThatFadeShowTheLastCount) {
    const auto cell = Engine::Template::Parse(
        R"({"Name":"Cell","Size":[40,40],"Image":{"Radius":6},"LayoutElement":{"PreferredWidth":40,"PreferredHeight":40}})",
        "cell");
    const auto bar = [&](std::string name, int y, const char* isPartial) -> DivisionBarSpriteController& {
        Show(R"({"Name":")" + name + R"(","Position":[0,)" + std::to_string(y) + R"(],"Size":[300,40],
            "DivisionBarSpriteController":{"barUIContainer":")" +
             name + R"(","powerColor":"Lamp","noPowerColor":"Rail","usePartialBar":)" + isPartial +
             R"(},"StackLayout":{"Spacing":4}})");
        auto& shown = Get<DivisionBarSpriteController>(name);
        shown.barUICell = *cell;
        return shown;
    };
    auto& blended = bar("Blended", 60, "false");
    blended.UpdatePowerBar(2, 5, false), blended.UpdatePowerBar(5, 5, false), blended.UpdatePowerBar(1.5f, 5, false);
    world.Steps(10);  // the fades of the full bar would be over by now
    const auto& cells = canvas->Find("Blended")->Children();
    EXPECT_EQ(cells[0]->Get<Image>()->Color(), Color::Parse("Lamp"));
    EXPECT_EQ(cells[1]->Get<Image>()->Color(), Lerp(*Color::Parse("Rail"), *Color::Parse("Lamp"), 0.5f));
    EXPECT_EQ(cells[4]->Get<Image>()->Color(), Color::Parse("Rail"));

    auto& cut = bar("Cut", 0, "true");
    cut.UpdatePowerBar(1.5f, 5, false), cut.UpdatePowerBar(2.25f, 5, false);
    const Object& partial = *canvas->Find("Cut")->Children()[2]->Children().at(0);
    EXPECT_FLOAT_EQ(partial.Get<Image>()->Material()->Values.Get(Engine::ShaderProperty("_DirectionalAlphaFadeFade")).x,
                    -2.775f);

    Show(
        R"({"Name":"Hull","Position":[0,-60],"Size":[300,40],"Image":{"Radius":6},"DivisionBarUI":{"image":"Hull","mainColor":"Glass","maxPoints":10}})");
    auto& hull = Get<DivisionBarUI>("Hull");
    hull.SetPoint(6), hull.SetDamages(2);
    SavePicture("DivisionBars", 1280, 720);
    hull.SetPoint(-1);
    EXPECT_EQ(hull.Damages(), 0);
}

TEST_F(WidgetsTest, BarsInAllTheirStates) {
    const auto bar = [&](std::string kind, int y, float part) {
        Object& shown = Show(R"({"Name":"Bar","Position":[-200,)" + std::to_string(y) + R"(],"Size":[300,28],
            "Image":{"Color":"Rail","Radius":6},)" +
                             kind + R"(,
            "Children":[{"Name":"Fill","At":"Fill","Image":{"Color":"Moss","Radius":4}},
                        {"Name":"Text","At":"RightBar","Position":[68,0],"Size":[60,0],"Label":{"Color":"Paper"}}]})");
        shown.Get<IBarFill>()->SetFillPercentage(part);
    };
    const std::string text = R"("BarFillWithText":{"barFillRectTransform":"Fill","barFillText":"Text",
        "barFillPadding":{"Left":4,"Right":4,"Top":4,"Bottom":4},"direction":)";
    bar(text + "0}", 200, 0), bar(text + "0}", 160, 0.35f), bar(text + "1}", 120, 0.35f), bar(text + "0}", 80, 1);
    bar(R"("BarFillSprite":{"barFillSpriteRenderer":"Fill"})", 20, 0.35f);

    const auto cell = Engine::Template::Parse(
        R"({"Name":"Cell","Size":[0,0],"Image":{"Radius":6},"LayoutElement":{"PreferredWidth":40,"PreferredHeight":28},"UiCellBarBase":{"highlightColor":"Glass","disabledColor":"Rail","image":"Cell"}})",
        "cell");
    const auto lit = [&](int y, uint8_t current) {
        Object& row = Show(R"({"Name":"Cells","Position":[200,)" + std::to_string(y) +
                           R"(],"Size":[300,28],"StackLayout":{"Spacing":4},"UiBarController":{}})");
        row.Get<UiBarController>()->uiCellBarBase = *cell;
        row.Get<UiBarController>()->Initialise(current, 5);
        return &row;
    };
    lit(200, 0), lit(160, 3);
    const Object* half = lit(120, 5);
    half->Get<UiBarController>()->UpdateBarProgressPercent(0.5f);
    EXPECT_EQ(half->Children()[1]->Get<Image>()->Color(), Color::Parse("Glass"));
    EXPECT_EQ(half->Children()[2]->Get<Image>()->Color(), Color::Parse("Rail"));

    Object& late = Show(R"({"Name":"Late","Position":[200,20],"Size":[300,28],"Image":{"Color":"Moss","Radius":6}})");
    auto& fill = late.Add<BarFillSprite>();  // from code: it gets its picture after it woke
    fill.barFillSpriteRenderer = late.Get<Image>();
    fill.SetFillPercentage(1.7f);
    world.Steps(1);
    EXPECT_EQ(late.Get<Image>()->Material()->Values.Get(Engine::ShaderProperty("_DirectionalAlphaFadeFade")).x, -1.5f);
    SavePicture("Bars", 1280, 720);
}

TEST_F(WidgetsTest, TabsShowTheirContent) {
    const auto tab = [](std::string name, int x, int index) {
        return R"({"Name":")" + name + R"(","Position":[)" + std::to_string(x) + R"(,120],"Size":[190,48],
            "Image":{"Color":"Rail","Radius":[8,8,0,0]},"Button":{"Clicked":{"Do":"TabPressed","With":)" +
               std::to_string(index) + R"(}},"MultiUIStateControllerEx":{"UIStates":[
                {"graphicElements":[{"graphic":")" +
               name + R"(","graphicColor":"Rail"}]},{"graphicElements":[{"graphic":")" + name +
               R"(","graphicColor":"Hull"}]}]},
            "Children":[{"Name":"Text","At":"Fill","Label":{"Text":"Deck )" +
               name + R"(","Color":"Paper","Style":{"Alignment":"Center"}}}]})";
    };
    Show(
        R"({"Name":"Tabs","Size":[400,300],"HighlightTabPanelController":{"tabButtons":["A","B"],"tabContent":["One","Two"],
        "panel":"Panel"},"Children":[)" +
        tab("A", -100, 0) + "," + tab("B", 100, 1) + R"(,
        {"Name":"Panel","Position":[0,-4],"Size":[390,200],"Image":{"Color":"Hull"},"Children":[
            {"Name":"One","At":"Fill","Label":{"Text":"Galley","Color":"Paper","Style":{"Alignment":"Center"}}},
            {"Name":"Two","At":"Fill","Label":{"Text":"Bridge","Color":"Paper","Style":{"Alignment":"Center"}}}]}]})");
    std::vector<int> pressed;
    Get<HighlightTabPanelController>("Tabs").OnTabPressed.Add([&](int tab) { pressed.push_back(tab); });
    const auto shown = [&] {
        const auto isActive = [&](const char* name) { return canvas->Find(name)->IsActive() ? 1 : 0; };
        return std::vector{isActive("Panel"), isActive("One"), isActive("Two"),
                           Get<MultiUIStateControllerEx>("A").CurrentStateIndex(),
                           Get<MultiUIStateControllerEx>("B").CurrentStateIndex()};
    };
    EXPECT_EQ(shown(), (std::vector{0, 0, 0, 0, 0}));
    Tap("B");
    EXPECT_EQ(shown(), (std::vector{1, 0, 1, 0, 1}));
    SavePicture("Tabs", 1280, 720);
    Engine::Canvas::SetScreen({1920, 1080});
    Tap("A");
    EXPECT_EQ(shown(), (std::vector{1, 1, 0, 1, 0}));
    Tap("A");
    EXPECT_EQ(shown(), (std::vector{0, 0, 0, 0, 0}));
    EXPECT_EQ(pressed, (std::vector{1, 0, 0}));
}

TEST_F(WidgetsTest, TabsCanBeTakenAway) {
    Show(
        R"({"Name":"Tabs","Size":[300,50],"TabPanelController":{"tabButtons":["A","B"],"tabContent":["One","Two"]},"Children":[
        {"Name":"A","Size":[40,40],"Button":{}},{"Name":"B","Size":[40,40],"Button":{}},
        {"Name":"One","Size":[5,5]},{"Name":"Two","Size":[5,5]}]})");
    auto& tabs = Get<TabPanelController>("Tabs");
    EXPECT_EQ(tabs.SelectedTab(), 0);
    EXPECT_FALSE(Get<Button>("A").IsInteractable());
    tabs.DisableTab(0);
    EXPECT_EQ(tabs.SelectedTab(), 1);
    EXPECT_FALSE(canvas->Find("A")->IsActive());
    tabs.EnableTab(5);
    EXPECT_EQ(world.Log().back(), "TabOutOfBounds: Tried to enable tab at index 5 when TabCount is 2");
    EXPECT_THROW(tabs.ChangeTab(5), std::out_of_range);
    EXPECT_TRUE(canvas->Find("Two")->IsActive());
}

TEST_F(WidgetsTest, ImagesHaveGradientsShadowsAndSingleRoundCorners) {
    Show(R"({"Name":"Sheet","At":"Fill","Children":[
        {"Name":"Round","Position":[-500,0],"Size":[400,200],"Image":{"Color":"Glass"},"SelectedRoundModifier":{"UpperLeft":true,"LowerRight":true}},
        {"Name":"Sky","Size":[400,200],"Image":{"Radius":12},"UIGradientBasic":{"m_color1":"Lamp","m_color2":"Coral"}},
        {"Name":"Card","Position":[500,0],"Size":[400,200],"Image":{"Color":"Hull","Radius":[60,60,0,0]},"ShadowModifier":{"shadowColor":"#F4B74080","falloffDistance":60}}]})");
    EXPECT_EQ(Get<SelectedRoundModifier>("Round").CalculateRadius({0, 0, 200, 60}), Vector4(30, 0, 30, 0));
    Engine::DrawList list;
    Engine::Painter painter(list, {0, 0, 1920, 1080});
    painter.Fill({760, 440, 400, 200}, {});
    Get<UIGradientBasic>("Sky").Apply(list);
    EXPECT_EQ(list.Vertices.back().Color, Engine::Pack(*Color::Parse("Lamp")));    // above
    EXPECT_EQ(list.Vertices.front().Color, Engine::Pack(*Color::Parse("Coral")));  // below
    SavePicture("ImageEffects");
    const auto shapes = [&] {
        list.Clear();
        Get<Image>("Card").Paint(painter);
        return list.Vertices.size();
    };
    const size_t withShadow = shapes();
    Get<ShadowModifier>("Card").SetEnabled(false);
    Get<ShadowModifier>("Card").UpdateShadow();  // it stays away until the modifier is enabled again
    EXPECT_LT(shapes(), withShadow);
}

}  // namespace TenvoEngine
