#include "Engine/Animator.h"
#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/RowList.h"
#include "Engine/Canvas/Sides.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Platform/InputMethod.h"
#include "Engine/ScreenTest.h"
#include "Engine/Text/Direction.h"
#include "Engine/Text/InterfaceText.h"

namespace Engine {
namespace {

// A screen whose looks nobody has drawn yet.
class Galley : public Component {
public:
    Handle<Label> Menu;
    Handle<Button> Kettle;
    int Soups = 0;
    void Cook() { ++Soups; }
    COMPONENT
};

DESCRIBE_COMPONENT(Galley, Component)
    MEMBERS(Menu, Kettle, Soups)
    ACTION(Cook)
END

// Counts how often a layout asks for its size.
class Weight : public Component, public ILayoutItem {
public:
    mutable int Asked = 0;
    Room RoomFor(Axis) const override { return ++Asked, Room{0, 10, 0}; }
    COMPONENT
};

DESCRIBE_COMPONENT(Weight, Component)
END

// Counts how often it is drawn.
class Paper : public Graphic {
public:
    mutable int Painted = 0;
    void Paint(Painter&) const override { ++Painted; }
    COMPONENT
};

DESCRIBE_COMPONENT(Paper, Graphic)
END

// A card with a lamp on it.
class LitCard : public Graphic {
public:
    std::shared_ptr<Engine::Material> Lamp =
        std::make_shared<Engine::Material>(Engine::Material{.Blend = Blend::Light});
    void Paint(Painter& painter) const override {
        painter.Fill(Object().Rectangle(), {});
        painter.Material = Lamp;
        painter.Fill(Object().Rectangle(), {});
    }
    COMPONENT
};

DESCRIBE_COMPONENT(LitCard, Graphic)
END

using CanvasTest = ScreenTest;

TEST_F(CanvasTest, WhatOneTouchesIsNeverSmallerThanAThumb) {
    Show(R"({"Name":"Ok","Size":[44,44]})");
    struct {
        const char* Device;
        Vector2 Screen;
        float Density, Pixels;
    } devices[] = {{"monitor", {1920, 1080}, 92, 44},
                   {"large monitor", {3840, 2160}, 163, 88},
                   {"phone", {2400, 1080}, 420, 115.5f},
                   {"tablet", {2048, 1536}, 264, 88},
                   {"phone too small for a screen", {1136, 640}, 326, 44 * 1136 / 667.0f},
                   {"high window", {600, 1400}, 96, 30},
                   {"unknown", {1280, 720}, 0, 44 * 720 / 1080.0f}};
    for (const auto& [device, screen, density, pixels] : devices) {
        Canvas::SetScreen(screen);
        Canvas::SetDensity(density);
        EXPECT_NEAR(ScreenBounds(*canvas->Find("Ok")).Width, pixels, 0.1) << device;
    }
}

TEST_F(CanvasTest, OnlyWhatATemplateSaysIsTranslated) {
    const auto before = std::exchange(InterfaceText, [](const Core::Text&) { return Core::Text("Mannschaft"); });
    Show(R"({"Name":"Crew","Label":{"Text":"Crew"}})");
    Label& label = *canvas->Find("Crew")->Get<Label>();
    const float translated = label.RoomFor(Axis::X).Preferred;
    EXPECT_EQ(label.Text(), "Crew");
    label.SetText("Crew");  // as a player may be called
    EXPECT_LT(label.RoomFor(Axis::X).Preferred, translated * 0.7f);
    InterfaceText = before;
}

TEST_F(CanvasTest, StacksShareTheRoom) {
    Object& row = Show(
        R"({"Name":"Row","Size":[300,50],"StackLayout":{"Spacing":10,"Padding":{"Left":20,"Right":20},"Alignment":"MiddleLeft"},
        "Children":[{"Name":"A","Size":[0,0],"LayoutElement":{"PreferredWidth":50,"PreferredHeight":30}},
                    {"Name":"Gone","Active":false,"Size":[0,0],"LayoutElement":{"PreferredWidth":500}},
                    {"Name":"B","Size":[0,0],"LayoutElement":{"MinWidth":20,"FlexibleWidth":1,"FlexibleHeight":1}}]})");
    EXPECT_EQ(ScreenBounds(*row.Find("A")), (Rectangle{830, 525, 50, 30}));
    EXPECT_EQ(ScreenBounds(*row.Find("B")), (Rectangle{890, 515, 200, 50}));
    row.SetSize({110, 50});
    world.Steps(1);
    EXPECT_NEAR(ScreenBounds(*row.Find("A")).Width + ScreenBounds(*row.Find("B")).Width, 60, 0.1);
}

TEST_F(CanvasTest, ATextWithoutRoomInItsRowIsNotDrawnOverTheOthers) {
    Object& row = Show(
        R"({"Name":"Row","Size":[300,50],"StackLayout":{},"Children":[{"Name":"Fleet","Size":[0,0],"Label":{"Text":"Lost Umbrellas"}},
        {"Name":"Join","Size":[0,0],"LayoutElement":{"MinWidth":100}}]})");
    const auto isDrawn = [&] {
        DrawList list;
        Painter painter(list, {-300, -300, 600, 600});  // around the row
        row.Find("Fleet")->Get<Label>()->Paint(painter);
        return !list.Vertices.empty();
    };
    EXPECT_TRUE(isDrawn());
    row.SetSize({100, 50});
    world.Steps(1);
    EXPECT_FALSE(isDrawn());
}

TEST_F(CanvasTest, RowsBeginWhereOneReadsFromButNotThoseOfAPicture) {
    ReadsFromRight = true;
    const std::string row = R"("Size": [400, 40], "StackLayout": {"Padding": {"Left": 10}}, "Children": [
        {"Name": "Sign", "Size": [0, 0], "LayoutElement": {"PreferredWidth": 50}},
        {"Name": "Text", "Size": [0, 0], "LayoutElement": {"FlexibleWidth": 1}, "Label": {"Text": "12"}}]})";
    Show(R"({"Name": "Row", )" + row);
    Show(R"({"Name": "Picture", "KeepsSides": {}, )" + row);
    Show(R"({"Name": "Screen", "Size": [400, 100], "ChangesSides": {}, "Children": [
        {"Name": "Half", "AnchorMin": [0, 0], "AnchorMax": [0.25, 1], "Size": [0, 0]}]})");
    Show(R"({"Name": "Unseen", "Active": false, "ChangesSides": {}, "Children": [{"Name": "Half"}]})");
    Show(
        R"({"Name": "Slider", "Size": [400, 40], "Image": {}, "Slider": {"Fill": "Fill"}, "Children": [{"Name": "Fill"}]})");
    canvas->Find("Slider")->Get<Slider>()->SetValue(0.25f);
    world.Steps(1);
    const auto place = [&](std::string_view name) { return ScreenBounds(*canvas->Find(name)); };
    const auto start = [&](std::string_view text) { return canvas->Find(text)->Get<Label>()->Layout().PlaceOf(0).x; };
    const float left = place("Row").X;
    EXPECT_EQ(place("Row/Sign").X, left + 340);
    EXPECT_EQ(place("Row/Text").X, left);
    EXPECT_GT(start("Row/Text"), 300);
    EXPECT_EQ(place("Picture/Sign").X, left + 10);
    EXPECT_EQ(start("Picture/Text"), 0);
    EXPECT_EQ(place("Half").X, left + 300);
    EXPECT_TRUE(HasChangedSides(*canvas->Find("Screen/Half")));
    EXPECT_FALSE(HasChangedSides(*canvas->Find("Unseen/Half"))) << "it does once somebody sees it";
    EXPECT_EQ(place("Slider/Fill").X, left + 300);
    Pointer(InputEvent::Kind::PointerDown, PlaceOf("Slider", {0.25f, 0.5f}));
    EXPECT_NEAR(canvas->Find("Slider")->Get<Slider>()->Value(), 0.75f, 0.01f);
    ReadsFromRight = false;
}

TEST_F(CanvasTest, TheLargestGivesWayFirstWhereThereIsTooLittleRoom) {
    Object& row = Show(R"({"Name":"Row","Size":[200,50],"StackLayout":{"Spacing":10},"Children":[
        {"Name":"Short","Size":[0,0],"LayoutElement":{"PreferredWidth":50}},
        {"Name":"Long","Size":[0,0],"LayoutElement":{"PreferredWidth":500}},
        {"Name":"Fixed","Size":[0,0],"LayoutElement":{"MinWidth":60,"PreferredWidth":60}}]})");
    EXPECT_NEAR(row.Find("Short")->Rectangle().Width, 50, 0.01);
    EXPECT_NEAR(row.Find("Long")->Rectangle().Width, 70, 0.01);
    EXPECT_NEAR(row.Find("Fixed")->Rectangle().Width, 60, 0.01);
}

TEST_F(CanvasTest, GridsAndFittersFollowTheirContent) {
    Object& grid = Show(
        R"({"Name":"Grid","Size":[230,10],"GridLayout":{"CellSize":[100,40],"Spacing":[10,10]},"ContentFitter":{"Vertical":"Preferred"},
        "Children":[{"Name":"A","Size":[0,0]},{"Name":"B","Size":[0,0]},{"Name":"C","Size":[0,0]}]})");
    world.Steps(1);
    EXPECT_EQ(grid.Rectangle().Height, 90);
    EXPECT_EQ(ScreenBounds(*grid.Find("C")).Min().x, ScreenBounds(*grid.Find("A")).Min().x);
    grid.Find("C")->Destroy();
    world.Steps(2);
    EXPECT_EQ(grid.Rectangle().Height, 40);
    const Object& panel = Show(R"({"Name":"Panel","At":"Center","ParentFitter":{"Margin":[20,30],"Most":[1200,0]}})");
    EXPECT_EQ(panel.Rectangle().Size(), Vector2(1200, 1020));
    Canvas::SetScreen({1080, 1080});
    world.Steps(1);
    EXPECT_EQ(panel.Rectangle().Size(), Vector2(1040, 1020));
}

TEST_F(CanvasTest, TapsReachTheNearestHandlerOnTop) {
    Show(R"({"Name":"Back","Size":[400,400],"Image":{},"Button":{},"Children":[
        {"Name":"Ok","Size":[100,50],"Image":{},"Button":{},"Children":[{"Name":"Text","At":"Fill","Label":{"Text":"Ok"}}]},
        {"Name":"Locked","Position":[0,100],"Size":[100,50],"CanvasGroup":{"IsInteractable":false},"Image":{},"Button":{}}]})");
    int ok = 0, back = 0, locked = 0;
    canvas->Find("Ok")->Get<Button>()->Clicked.Add([&] { ++ok; });
    canvas->Find("Back")->Get<Button>()->Clicked.Add([&] { ++back; });
    canvas->Find("Locked")->Get<Button>()->Clicked.Add([&] { ++locked; });
    Tap("Text");
    Tap("Locked");
    Pointer(InputEvent::Kind::PointerDown, PlaceOf("Ok"));
    EXPECT_EQ(canvas->Find("Ok")->Get<Button>()->Look(), Control::State::Pressed);
    Pointer(InputEvent::Kind::PointerUp, PlaceOf("Back", {0.05f, 0.05f}));  // let go elsewhere
    EXPECT_EQ(std::tuple(ok, back, locked), std::tuple(1, 0, 0));
    canvas->Find("Ok")->Get<Button>()->Clicked.Add([&] { canvas->Find("Back")->Destroy(); });
    Tap("Ok");
    EXPECT_EQ(canvas->Find("Ok"), nullptr);
}

TEST_F(CanvasTest, EveryHandlerOfAnObjectIsToldAndAReusedButtonLooksFresh) {
    Show(R"({"Name":"Ok","Size":[100,50],"Image":{},"Button":{},"EventTrigger":{}})");
    Object& ok = *canvas->Find("Ok");
    int told = 0;
    ok.Get<EventTrigger>()->Add(PointerAction::Click, [&](PointerEvent&) { ++told; });
    ok.Get<Button>()->Clicked.Add([&] { ++told, ok.SetActive(false), ok.SetActive(true); });
    Tap("Ok");
    EXPECT_EQ(told, 2);
    EXPECT_EQ(ok.Get<Button>()->Look(), Control::State::Normal);
}

TEST_F(CanvasTest, APressIsSeenInItsFirstFrameAlsoOnTheText) {
    Show(R"({"Name":"Ok","Size":[100,50],"Image":{},"Button":{"TintsAll":true},"Children":[
        {"Name":"Icon","Size":[9,9],"Image":{}}]})");
    const auto colors = [] {
        std::vector<const DrawList*> lists;
        Canvas::DrawAll(lists);
        return std::pair(lists[0]->Vertices.front().Color, lists[0]->Vertices.back().Color);
    };
    EXPECT_EQ(colors(), std::pair(~0u, ~0u));
    Pointer(InputEvent::Kind::PointerDown, PlaceOf("Ok"));
    const uint32_t pressed = Pack(StateColors().Pressed);
    EXPECT_EQ(colors(), std::pair(pressed, pressed));
}

TEST_F(CanvasTest, ScrollViewsFollowTheFingerGlideAndStopAtTheirEnds) {
    Show(R"({"Name":"List","Size":[200,200],"Image":{},"Mask":{},"ScrollView":{"Content":"Content"},"Children":[
        {"Name":"Content","At":"TopBar","Size":[0,1000],"Children":[{"Name":"Row","At":"Fill","Image":{},"Button":{}}]}]})");
    ScrollView& list = *canvas->Find("List")->Get<ScrollView>();
    int clicks = 0;
    canvas->Find("Row")->Get<Button>()->Clicked.Add([&] { ++clicks; });
    EXPECT_NEAR(list.NormalizedPosition().y, 1, 1e-4);
    const Vector2 start = PlaceOf("List", {0.5f, 0.1f});
    Pointer(InputEvent::Kind::PointerDown, start);
    for (int i = 1; i <= 5; ++i) Pointer(InputEvent::Kind::PointerMove, start + Vector2(0, i * 20));
    EXPECT_NEAR(list.Content->Placement().Position.y, 100, 1);
    Pointer(InputEvent::Kind::PointerUp, start + Vector2(0, 100));
    EXPECT_EQ(clicks, 0);  // a drag is no click
    const float released = list.NormalizedPosition().y;
    world.Steps(30, 1.0 / 60);
    const float rolling = list.NormalizedPosition().y;
    EXPECT_LT(rolling, released);
    Tap("List");
    EXPECT_EQ(list.NormalizedPosition().y, rolling) << "a finger stops it, also on a button";
    list.SetNormalizedPosition({0, -0.2f});
    world.Steps(120, 1.0 / 60);
    EXPECT_NEAR(list.NormalizedPosition().y, 0, 1e-3);
}

class NumberRow : public RowView {
public:
    COMPONENT
};
DESCRIBE_COMPONENT(NumberRow, RowView)
END

// A thousand rows, every tenth twice as high.
class Numbers : public Component, public IRowSource {
public:
    int CountRows(RowList&) override { return 1000; }
    float HeightOfRow(RowList&, int index) override { return index % 10 ? 20 : 40; }
    RowView* ViewOfRow(RowList& list, int index) override { return &list.Take(*Row); }
    std::unique_ptr<Template> Row = Template::Parse(R"({"Name":"Row","Image":{},"NumberRow":{}})", "row");
    COMPONENT
};
DESCRIBE_COMPONENT(Numbers, Component)
END

TEST_F(CanvasTest, LongListsHaveObjectsOnlyForTheRowsInSight) {
    Object& shown = Show(R"({"Name":"List","Size":[200,100],"Image":{},"ScrollView":{"Content":"Content"},"RowList":{},
        "Numbers":{},"Children":[{"Name":"Content","At":"TopBar"}]})");
    RowList& list = *shown.Get<RowList>();
    list.Source = shown.Get<Numbers>();
    list.Reload();
    const auto& rows = shown.Find("Content")->Children();
    EXPECT_EQ(rows.size(), 4u);  // 40 and three times 20 units
    EXPECT_FLOAT_EQ(list.PositionOf(11), 260);

    bool arrived = false;
    list.JumpTo(500, [&] { arrived = true; });
    EXPECT_TRUE(arrived);
    EXPECT_NEAR(list.ScrollPosition(), 11000, 0.1);
    EXPECT_EQ(list.ViewInSight(0), nullptr);
    ASSERT_TRUE(list.ViewInSight(500));
    EXPECT_NEAR(ScreenBounds(list.ViewInSight(500)->Object()).Max().y, ScreenBounds(shown).Max().y, 0.1);
    for (int i = 0; i < 50; ++i) list.SetScrollPosition(static_cast<float>(i) * 400);
    EXPECT_LE(rows.size(), 7u);

    list.Reload(1);
    EXPECT_TRUE(list.ViewInSight(999));
    EXPECT_FLOAT_EQ(list.ScrolledPart(), 1);
    list.Clear();
    EXPECT_EQ(list.ViewInSight(999), nullptr);
}

TEST_F(CanvasTest, SlidersTogglesAndTextFieldsTakeWhatIsDone) {
    Show(R"({"Name":"Form","Size":[400,400],"Children":[
        {"Name":"Volume","Size":[100,20],"Image":{},"Slider":{"Max":10,"IsWhole":true}},
        {"Name":"Sound","Position":[0,100],"Size":[50,50],"Image":{},"Toggle":{"Mark":"Tick"},"Children":[{"Name":"Tick","Size":[9,9],"Image":{}}]},
        {"Name":"Captain","Position":[0,-100],"Size":[200,40],"Image":{},"TextField":{"Text":"Name","CharacterLimit":5},
         "Children":[{"Name":"Name","At":"Fill","Label":{}}]}]})");
    Pointer(InputEvent::Kind::PointerDown, PlaceOf("Volume", {0.72f, 0.5f}));
    Pointer(InputEvent::Kind::PointerUp, PlaceOf("Volume", {0.72f, 0.5f}));
    EXPECT_EQ(canvas->Find("Volume")->Get<Slider>()->Value(), 7);
    EXPECT_FALSE(canvas->Find("Tick")->IsActive());
    Tap("Sound");
    EXPECT_TRUE(canvas->Find("Tick")->IsActive());

    TextField& field = *canvas->Find("Captain")->Get<TextField>();
    std::string ended;
    field.Ended.Add([&](const std::string& text) { ended = text; });
    Tap("Captain");
    for (const char* text : {"W", "ö", "g", "c", "k", "x"}) Type(text);
    for (Key key : {Key::Left, Key::Left, Key::Backspace, Key::Left, Key::Delete, Key::Enter}) Hold(key);
    world.Steps(1);
    EXPECT_EQ(ended, "Wck");
    EXPECT_EQ(field.EndReason, TextEndReason::Done);
}

TEST_F(CanvasTest, OfWhatIsPastedWholeLettersStayThatFit) {
    Show(R"({"Name":"Field","Size":[100,40],"Image":{},"TextField":{}})");
    TextField& field = *canvas->Find("Field")->Get<TextField>();
    const struct {
        const char *Before, *Pasted, *After;
        int Limit;
    } cases[] = {{"Tea", " and cake", "Tea an", 6},
                 {"Tea", "!", "Tea", 3},
                 {"", "noe\u0308l", "no", 3},                    // e with two dots
                 {"", "\U0001F40B\U0001F40B", "\U0001F40B", 3},  // two units each
                 {"",
                  "a\U0001F468\u200D\U0001F469\u200D\U0001F467"
                  "b",
                  "a", 8},                               // a family is one letter of eight units
                 {"", "a\U0001F44D\U0001F3FD", "a", 4},  // a thumb with its skin
                 {"", "\U0001F1E9\U0001F1EA\U0001F1EF\U0001F1F5", "\U0001F1E9\U0001F1EA", 6}};
    for (const auto& [before, pasted, after, limit] : cases) {
        field.CharacterLimit = limit;
        field.SetValue(before);
        field.OnKey(Key::End);
        field.OnText(pasted);
        EXPECT_EQ(field.Value(), after);
    }
    field.CharacterLimit = 0;
    field.SetValue(
        "a\U0001F468\u200D\U0001F469\u200D\U0001F467"
        "b");
    for (const Key key : {Key::End, Key::Left, Key::Backspace}) field.OnKey(key);
    EXPECT_EQ(field.Value(), "ab");
}

struct TextFieldTest : CanvasTest {
    TextFieldTest() {
        Show(R"({"Name":"Field","Size":[300,40],"Image":{},"TextField":{"Text":"Value"},"Children":[
            {"Name":"Value","At":"Fill","Label":{"IsTouchable":false}}]})");
        field = canvas->Find("Field")->Get<TextField>();
        field->SetValue("Old Tern");
        field->Select();
    }
    void Press(Key key, Key with = Key::None) {
        if (with != Key::None) Hold(with);
        Hold(key);
        if (with != Key::None) Hold(with, false);
        world.Steps(1);
    }
    void Type(const std::string& text) {
        ScreenTest::Type(text);
        world.Steps(1);
    }
    void Compose(const std::string& text) {
        InputMethod::SetUnfinished(text);
        world.Steps(1);
    }
    std::string Shown() { return canvas->Find("Value")->Get<Label>()->Text().Value(); }

    Handle<TextField> field;
};

TEST_F(TextFieldTest, WhatIsTypedReplacesWhatIsSelected) {
    Press(Key::A, Key::Control);
    Type("Wim");
    EXPECT_EQ(field->Value(), "Wim");

    field->SetValue("Old Tern");
    Press(Key::End);
    for (int i = 0; i < 4; ++i) Press(Key::Left, Key::Shift);
    Press(Key::Left);  // to where the selection began, which is over
    Type("Red ");
    EXPECT_EQ(field->Value(), "Old Red Tern");

    Press(Key::Home, Key::Shift);
    Press(Key::Backspace);
    EXPECT_EQ(field->Value(), "Tern");
    Press(Key::A);  // the letter comes as a text
    Press(Key::Right, Key::Shift);
    Press(Key::X, Key::Control);
    EXPECT_EQ(field->Value(), "ern");
}

TEST_F(TextFieldTest, ADoubleTapSelectsAWord) {
    const Vector2 first = PlaceOf("Field", {0.02f, 0.5f});
    for (int i = 0; i < 2; ++i) Engine::ScreenTest::Tap(first);
    Type("Young");
    EXPECT_EQ(field->Value(), "Young Tern");
}

TEST_F(TextFieldTest, AnUnfinishedTextIsSeenBeforeItIsWritten) {
    Press(Key::A, Key::Control);
    Compose("みな");
    EXPECT_EQ(Shown(), "みな");
    EXPECT_EQ(field->Value(), "");
    InputMethod::SetUnfinished("");
    Type("皆");
    EXPECT_EQ(field->Value(), "皆");
    Compose("と");
    field->Deselect();
    EXPECT_EQ(field->Value(), "皆と") << "it stood in the field";
}

TEST_F(CanvasTest, LongTextsMoveSoThatTheCursorStaysInTheField) {
    Show(R"({"Name":"Field","Size":[100,40],"Image":{},"TextField":{"Text":"Value","Cursor":"Cursor"},"Children":[
        {"Name":"Inside","At":"Fill","Children":[{"Name":"Value","At":"Fill","Label":{"Style":{"Wrap":false}}},
            {"Name":"Cursor","Size":[2,20],"Pivot":[0,0.5],"Image":{}}]}]})");
    TextField& field = *canvas->Find("Field")->Get<TextField>();
    field.SetValue("The second best kettle of the fleet");
    const auto cursor = [&] { return PlaceOf("Cursor").x - PlaceOf("Field", {0, 0}).x; };
    field.Select();
    world.Steps(1);
    EXPECT_NEAR(cursor(), 99, 1.5);
    EXPECT_GT(ScreenBounds(*canvas->Find("Value")).Max().x, ScreenBounds(*canvas->Find("Field")).Center().x)
        << "what lies outside is not drawn";
    field.OnKey(Key::Home);
    world.Steps(1);
    EXPECT_NEAR(cursor(), 1, 1.5);

    field.SetValue("\u0645\u0635\u0628\u0627\u062D");  // a lamp, whose letters run to the left
    field.OnKey(Key::End);
    const float end = cursor();
    field.OnKey(Key::Right);
    EXPECT_GT(cursor(), end);
    field.OnKey(Key::Left);
    EXPECT_EQ(cursor(), end);
    field.Deselect();
    EXPECT_EQ(canvas->Find("Value")->Placement().Position.x, 0);
}

TEST_F(CanvasTest, TheCursorStaysWithItsTextWhenTheWindowChanges) {
    ReadsFromRight = true;
    Object& field =
        Show(R"({"Name":"Field","Size":[200,40],"Image":{},"TextField":{"Text":"Value","Cursor":"Cursor"},"Children":[
        {"Name":"Inside","At":"Fill","Children":[{"Name":"Value","At":"Fill","KeepsSides":{},"Label":{"Style":{"Wrap":false}}},
            {"Name":"Cursor","Size":[2,20],"Pivot":[0,0.5],"Image":{}}]}]})");
    field.Get<TextField>()->Select();
    for (const float width : {200.0f, 400.0f}) {
        field.SetSize({width, 40});
        world.Steps(1);
        EXPECT_NEAR(PlaceOf("Field", {1, 0}).x - PlaceOf("Cursor").x, 1, 1.5) << width;
    }
    ReadsFromRight = false;
}

TEST_F(CanvasTest, AClassWithoutAFileCanBeUsedAtOnce) {
    Show(R"({"Name":"Empty"})");
    templates.push_back(Template::ForClass(ComponentClassOf<Galley>));
    Galley& galley = templates.back()->Instantiate<Galley>(canvas.TryGet());
    world.Steps(1);
    EXPECT_EQ(galley.Menu->Text(), "Menu");
    EXPECT_TRUE(galley.Kettle);
    Tap("Cook");
    EXPECT_EQ(galley.Soups, 1);
}

TEST_F(CanvasTest, AnimatorsMoveBetweenTheirStates) {
    Show(
        R"({"Name":"Panel","Size":[100,100],"Animator":{"States":{"Open":{"Moves":[{"What":"Scale","Off":0.5,"Duration":1},{"What":"Alpha","Off":0,"Duration":0.5}],
        "Entered":"Cook"}}},"Galley":{}})");
    Animator& animator = *canvas->Find("Panel")->Get<Animator>();
    animator.Set("Open", false, true);
    world.Steps(1);
    EXPECT_EQ(animator.Object().Get<CanvasGroup>()->Alpha(), 0);
    animator.Set("Open", true);
    world.Steps(6);
    EXPECT_EQ(animator.Object().Get<CanvasGroup>()->Alpha(), 1);
    EXPECT_EQ(animator.Object().Get<Galley>()->Soups, 0);
    world.Steps(6);
    EXPECT_EQ(animator.Object().Get<Galley>()->Soups, 1);
    EXPECT_NEAR(animator.Object().Placement().Scale.x, 1, 1e-4);

    Show(R"({"Name":"Fresh","Size":[9,9],"Animator":{"States":{"Open":{"Moves":[{"What":"Alpha","Off":0}]}}}})");
    canvas->Find("Fresh")->Get<Animator>()->Set("Open", true);
    EXPECT_EQ(canvas->Find("Fresh")->Get<CanvasGroup>()->Alpha(), 0);  // it comes from there at its first time too
}

TEST_F(CanvasTest, DrawsOnlyWhatChangedAndOnlyWhatIsSeen) {
    Show(
        R"({"Name":"Card","Size":[100,100],"Mask":{},"Image":{},"Children":[{"Name":"Far","Position":[500,0],"Size":[10,10],"Image":{}}]})");
    std::vector<const DrawList*> lists;
    Canvas::DrawAll(lists);
    EXPECT_EQ(lists[0]->Vertices.size(), 4u);
    const int64_t changes = Object::Changes();
    world.Steps(3);
    EXPECT_EQ(Object::Changes(), changes);
}

TEST_F(CanvasTest, ALampShinesAlsoInWhatIsTurnedRound) {
    Show(R"({"Name":"Card","Size":[10,10],"LitCard":{},"Flip":{"Horizontal":true}})");
    std::vector<const DrawList*> lists;
    Canvas::DrawAll(lists);
    ASSERT_EQ(lists[0]->Batches.size(), 2u);
    EXPECT_FALSE(lists[0]->Batches[0].Material);
    EXPECT_EQ(lists[0]->Batches[1].Material, canvas->Find("Card")->Get<LitCard>()->Lamp);
}

TEST_F(CanvasTest, ACanvasIsDrawnAnewForWhatHappensOnItAlone) {
    Show(R"({"Name":"Card","Size":[10,10],"Paper":{}})");
    Object &other = Object::Create("Other"), &drop = Object::Create("Drop", &other);
    other.Add<Canvas>();
    drop.Add<Image>();
    const Paper& paper = *canvas->Find("Card")->Get<Paper>();
    const auto paintedAfter = [&](const std::function<void()>& change) {
        const int before = paper.Painted;
        change();
        world.Steps(1);
        std::vector<const DrawList*> lists;
        Canvas::DrawAll(lists);
        return paper.Painted > before;
    };
    EXPECT_TRUE(paintedAfter([] {}));
    const int64_t seenInTheWorld = Object::WorldChanges();
    EXPECT_FALSE(paintedAfter([&] { drop.SetPosition({5, 5, 0}), drop.Get<Image>()->SetColor({1, 0, 0}); }));
    EXPECT_FALSE(paintedAfter([&] { drop.SetActive(false); }));
    EXPECT_EQ(Object::WorldChanges(), seenInTheWorld);
    EXPECT_TRUE(paintedAfter([&] { canvas->Find("Card")->SetScale(Vector3(2)); }));
    EXPECT_TRUE(paintedAfter([] { Object::MarkAllChanged(); }));
}

TEST_F(CanvasTest, ACanvasIsLaidOutForWhatCanMoveItsRectanglesAlone) {
    Show(R"({"Name":"Row","Size":[100,20],"StackLayout":{},"Children":[
        {"Name":"Item","Size":[0,0],"Weight":{},"Image":{}}]})");
    Object& wall = Template::Parse(R"({"Name":"Wall","Size":[40,20],"Children":[
        {"Name":"Sign","At":"Fill","WorldCanvas":{},"StackLayout":{"ExpandsWidth":true},"Children":[
            {"Name":"Text","Size":[0,0],"Weight":{}}]}]})",
                                   "wall")
                       ->Instantiate(nullptr);
    Object &item = *canvas->Find("Item"), &text = *wall.Find("Text");
    world.Steps(2);
    const int ofRow = item.Get<Weight>()->Asked, ofWall = text.Get<Weight>()->Asked;
    item.Get<Image>()->SetColor({1, 0, 0, 1});
    world.Steps(1);
    EXPECT_EQ(text.Get<Weight>()->Asked, ofWall);
    for (const float width : {60.0f, 80.0f}) {  // nobody looks at the sign in between
        wall.SetPosition({width, 0, 0});
        wall.SetSize({width, 20});
        world.Steps(1);
        EXPECT_EQ(text.Placement().Size.x, width);
    }
    EXPECT_EQ(item.Get<Weight>()->Asked, ofRow);
    item.AskForLayout();
    world.Steps(1);
    EXPECT_GT(item.Get<Weight>()->Asked, ofRow);
}

}  // namespace
}  // namespace Engine
