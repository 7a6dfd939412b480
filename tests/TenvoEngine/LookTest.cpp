/*
 * Builds screens from JSON, brings their controls into different states, saves pictures for the
 * eye and expects FaultsOf to return nothing. The fixture sets the window size and feeds pointer
 * events; the tests show a screen, let the world step so that input and layout take effect, and
 * then judge it. One large panel serves two tests: once in English through several windows and
 * tabs, and once in each of three languages. Its clicks end in a small component whose counters
 * prove that they arrived.
 */
#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/ScreenTest.h"

// The common pieces of all screens, as players of every size of window and every language see them. The pictures are in
// build/pictures/; what a machine can judge is checked.
namespace TenvoEngine {
namespace {

using Engine::Label, Engine::Object;

// A screen as later ones are written: common pieces, their texts, and what happens on a click.
class Workshop : public Engine::Component {
public:
    // Counters rather than flags, so a click that arrives twice is noticed as well as one that
    // never does.
    int Left = 0, Built = 0;
    void Leave() { ++Left; }
    void Build() { ++Built; }
    COMPONENT
};
// The action names are the ones the JSON below uses: "Back" and "Close" both name Leave, while the
// footer button and two of the rows name Build.
DESCRIBE_COMPONENT(Workshop, Engine::Component)
    MEMBERS(Left, Built)
    ACTION(Leave)
    ACTION(Build)
END

constexpr std::string_view Screen = R"({
  "Use": "Common/Panel", "Name": "Workshop", "Title": "@Workshop", "Back": "Leave", "Close": "Leave", "Workshop": {},
  "TabPanelController": {"tabButtons": ["Shelf", "Crew", "Orders"], "tabContent": ["Things", "People", "Nothing"]},
  "Children": [
    {"Name": "Body", "Children": [
      {"Use": "Common/TabBar", "Name": "Tabs", "Children": [
        {"Use": "Common/Tab", "Name": "Shelf", "Text": "@On the shelf", "Clicked": {"Do": "TabPressed", "With": 0}},
        {"Use": "Common/Tab", "Name": "Crew", "Text": "@Crew", "Clicked": {"Do": "TabPressed", "With": 1}},
        {"Use": "Common/Tab", "Name": "Orders", "Text": "@Orders", "Clicked": {"Do": "TabPressed", "With": 2}}]},
      {"Use": "Common/List", "Name": "Things", "Children": [{"Name": "Content", "Children": [
        {"Use": "Common/Row", "Name": "Lens", "Icon": "icons/star", "Text": "@Storm Lens", "Note": "@Sees a storm an hour before it sees you.", "Value": "1,250", "Clicked": "Build"},
        {"Use": "Common/Row", "Name": "Whistle", "Icon": "icons/lamp", "Text": "@Tin Whistle", "Note": "@Calls the crew, and every dog on the quay.", "Value": "80", "Clicked": "Build"},
        {"Use": "Common/Row", "Name": "Boiler", "Icon": "icons/lock", "Text": "@Boiler", "Note": "@Needs a larger galley.", "Value": "9,400", "Disabled": "Needs a larger galley."},
        {"Use": "Common/Row", "Name": "Kettle", "Icon": "icons/lamp", "Text": "@Second kettle", "Value": "12"},
        {"Use": "Common/Row", "Name": "Rope", "Icon": "icons/menu", "Text": "@Rope", "Value": "3"},
        {"Use": "Common/Row", "Name": "Bell", "Icon": "icons/gear", "Text": "@Bell", "Value": "45"}]}]},
      {"Use": "Common/Grid", "Name": "People", "Active": false, "Children": [{"Name": "Content", "Children": [
        {"Use": "Common/Cell", "Name": "A", "Picture": "icons/star", "Text": "@Wick", "Count": "3", "Selected": true},
        {"Use": "Common/Cell", "Name": "B", "Picture": "icons/gear", "Text": "@Second kettle"},
        {"Use": "Common/Cell", "Name": "C", "Picture": "icons/lamp", "Text": "@Storm Lens", "Count": "128"},
        {"Use": "Common/Cell", "Name": "D", "Picture": "icons/lock", "Text": "@Boiler", "Disabled": "Asleep."}]}]},
      {"Use": "Common/Empty", "Name": "Nothing", "Active": false, "Title": "@No orders yet", "Text": "@Orders come from the harbour board. Light a beacon to find one.", "Action": "@To the harbour", "Clicked": "Leave"}]},
    {"Name": "Footer", "Children": [
      {"Use": "Common/Bar", "Name": "Oil", "Text": "@Lamp oil", "Value": "340 / 500", "Filled": 0.68, "Color": "Lamp"},
      {"Use": "Common/DangerButton", "Name": "Scrap", "Text": "@Scrap"},
      {"Use": "Common/PrimaryButton", "Name": "Build", "Text": "@Build", "Clicked": "Build"}]}]})";

// The texts of the screen in a language; what is missing stays.
using Words = std::vector<std::pair<std::string, std::string>>;
// Each key has to equal the text after the @ in Screen, letter for letter. A key that matches
// nothing is passed over without an error, and the English text stays. The words here are long,
// which strains the width of tabs, rows and buttons.
const Words German{{"Workshop", "Instandhaltungswerkstatt"},
                   {"On the shelf", "Ersatzteillagerbestand"},
                   {"Crew", "Schiffsbesatzung"},
                   {"Orders", "Auftragsbestätigungen"},
                   {"Storm Lens", "Sturmvorhersagelinse mit Messingfassung"},
                   {"Sees a storm an hour before it sees you.",
                    "Erkennt jeden heraufziehenden Sturm eine gute Stunde, bevor der Sturm das Schiff erkennt."},
                   {"Lamp oil", "Lampenölvorrat"},
                   {"Scrap", "Unwiderruflich verschrotten"},
                   {"Build", "Kostenpflichtig anfertigen"}};
// These texts have no spaces between words, so a line can't be broken at a space as in German or
// English.
const Words Japanese{{"Workshop", "工房"},
                     {"On the shelf", "棚の品"},
                     {"Crew", "乗組員"},
                     {"Orders", "注文"},
                     {"Storm Lens", "嵐のレンズ"},
                     {"Sees a storm an hour before it sees you.", "嵐があなたを見つける一時間前に、嵐を見つけます。"},
                     {"Lamp oil", "灯油"},
                     {"Scrap", "解体する"},
                     {"Build", "作る"}};
// Arabic runs from right to left and joins its letters, so this table exercises shaping and
// direction more than length.
const Words Arabic{{"Workshop", "الورشة"},
                   {"On the shelf", "على الرف"},
                   {"Crew", "الطاقم"},
                   {"Orders", "الطلبات"},
                   {"Storm Lens", "عدسة العاصفة"},
                   {"Sees a storm an hour before it sees you.", "ترى العاصفة قبل أن تراك بساعة."},
                   {"Lamp oil", "زيت المصباح"},
                   {"Scrap", "تفكيك"},
                   {"Build", "اصنع"}};

// Searches for the text with its quotes and its @, so an object's "Name" of "Crew" is left alone
// while "@Crew" changes. The 3 added to the length covers both quotes and the @: for Crew, 7
// characters are replaced. The loop ends because the new text has no @ in front and can't match
// again. Words go into the JSON unescaped, so they must not contain quotes or backslashes, and an
// @ in them would be erased at the end. With an empty list the result is the English screen.
std::string In(const Words& words) {
    std::string text(Screen);
    for (const auto& [english, other] : words)
        for (size_t at; (at = text.find("\"@" + english + "\"")) != std::string::npos;)
            text.replace(at, english.size() + 3, "\"" + other + "\"");
    std::erase(text, '@');
    return text;
}

class LookTest : public Engine::ScreenTest {
protected:
    // One pixel for each unit.
    void Picture(const std::string& name, int width, int height) {
        // The reference height equals the height of the picture, which keeps the scale at one
        // whatever the size.
        CanvasObject().Get<Engine::Canvas>()->ReferenceHeight = static_cast<float>(height);
        SavePicture(name, width, height);
    }
    // Changes the window without saving a picture. The two steps let the layout follow, so that
    // places read afterwards, such as those for a tap, belong to the new size.
    void Resize(int width, int height) {
        CanvasObject().Get<Engine::Canvas>()->ReferenceHeight = static_cast<float>(height);
        Engine::Canvas::SetScreen({width, height});
        world.Steps(2);
    }
    // A finger that stays, so that many controls can be pressed or hovered at once.
    void Finger(Engine::InputEvent::Kind what, const Object& object) {
        Engine::InputEvent event;
        event.What = what;
        // A new number for each call makes every event come from another pointer. With a shared
        // number, the next move or press would take the pointer away from the control before it.
        event.Pointer = ++_fingers;
        event.Place = ScreenBounds(object).Center();
        Engine::Input::Feed(event);
        world.Steps(1);
    }

private:
    // Counts up and is never reset within a test; the first finger gets number 1.
    int _fingers = 0;
};

using Kind = Engine::InputEvent::Kind;

// Each kind in a row: at rest, hovered, pressed, locked, with an icon, and with a text that is far too long.
TEST_F(LookTest, ControlsShowTheirStates) {
    // The sheet is assembled as JSON text: one row for each kind, one cell for each state, both
    // named after what they show, so that a path such as "Button/Hover" finds a cell later.
    std::string rows;
    for (const std::string kind : {"Button", "PrimaryButton", "DangerButton", "IconButton"}) {
        std::string cells;
        for (const std::string state : {"Rest", "Hover", "Press", "Locked", "Icon", "Long"}) {
            // An icon button gets an icon in place of a text in each state, so "Long" and "Icon"
            // look like "Rest" for this kind.
            const bool isIcon = kind == "IconButton";
            const std::string text = state == "Long" ? "Donaudampfschiffahrtsgesellschaft verlassen" : "Light it";
            cells += (cells.empty() ? "" : ",") + (R"({"Use":"Common/)" + kind + R"(","Name":")" + state + "\"") +
                     (isIcon ? R"(,"Icon":"icons/close")" : R"(,"Text":")" + text + "\"") +
                     (state == "Icon" && !isIcon ? R"(,"Icon":"icons/lamp")" : "") +
                     (state == "Locked" ? R"(,"Disabled":"No oil is left.")" : "") + "}";
        }
        // The comma at the end is needed even after the last row, because the toggles and fields
        // follow in the same list of children.
        rows += R"({"Name":")" + kind + R"(","Size":[0,0],"StackLayout":{"Spacing":"$WideGap"},"Children":[)" + cells +
                "]},";
    }
    Resize(960, 640);
    Object& sheet = Show(R"({"Use":"Common/Box","Name":"Sheet","Size":[900,0],"StackLayout":{"Spacing":"$WideGap"},
        "Children":[)" + rows +
                         R"(
        {"Name":"Toggles","Size":[0,0],"StackLayout":{"Spacing":"$SectionGap"},"Children":[
            {"Use":"Common/Toggle","Name":"Off","Text":"Lamps"},{"Use":"Common/Toggle","Name":"On","Text":"Lamps","On":true},
            {"Use":"Common/Toggle","Name":"LockedToggle","On":true,"Disabled":"The storm is too close."},
            {"Use":"Common/Slider","Name":"Volume","Max":10,"Value":7},
            {"Use":"Common/Slider","Name":"Quiet","Value":0}]},
        {"Name":"Fields","Size":[0,0],"StackLayout":{"Spacing":"$SectionGap"},"Children":[
            {"Use":"Common/TextField","Name":"Empty","Hint":"Name of the ship"},
            {"Use":"Common/TextField","Name":"Full"},{"Use":"Common/TextField","Name":"Typing"}]}]})");
    // Hover and press come after Show, since a finger is aimed at the centre of the object's
    // bounds on the screen. No finger is lifted, so all eight controls keep their state until the
    // picture.
    for (const char* kind : {"Button", "PrimaryButton", "DangerButton", "IconButton"}) {
        Finger(Kind::PointerMove, *sheet.Find(kind + std::string("/Hover")));
        Finger(Kind::PointerDown, *sheet.Find(kind + std::string("/Press")));
    }
    sheet.Find("Full")->Get<Engine::TextField>()->SetValue("Old Tern");
    Engine::TextField& typing = *sheet.Find("Typing")->Get<Engine::TextField>();
    // The value is longer than a short field shows at once; FaultsOf lets a text inside a text
    // field be larger than its room.
    typing.SetValue("The lighthouse keeper's second best kettle");
    typing.Select();
    world.Steps(20);
    Picture("controls", 960, 640);
    // Comparing with the empty string, rather than asking whether it is empty, makes a failure
    // print the list of faults.
    EXPECT_EQ(FaultsOf(sheet), "");
}

// The names join state and kind, as in "HoverRow" and "PressCell", because the loop below finds
// them from the sheet by name. The bars cover both ends and a sliver: 0, 2 / 80 = 0.025, and 1.
TEST_F(LookTest, RowsCellsTabsAndBarsShowTheirStates) {
    Resize(960, 640);
    Object& sheet = Show(R"({"Use":"Common/Box","Name":"Sheet","Size":[900,0],"Children":[
        {"Use":"Common/Row","Name":"Rest","Icon":"icons/lamp","Text":"At rest","Note":"A lamp on the quay","Value":"12"},
        {"Use":"Common/Row","Name":"HoverRow","Icon":"icons/lamp","Text":"Under the pointer","Value":"1,250"},
        {"Use":"Common/Row","Name":"PressRow","Icon":"icons/lamp","Text":"Pressed","Value":"7"},
        {"Use":"Common/Row","Name":"Locked","Icon":"icons/lock","Text":"Locked","Note":"Says why when it is touched","Disabled":"The tide is out."},
        {"Name":"Cells","Size":[0,0],"GridLayout":{"CellSize":"$CellSize","Spacing":"$Gap"},"LayoutElement":{"FlexibleWidth":1},"Children":[
            {"Use":"Common/Cell","Name":"RestCell","Picture":"icons/star","Text":"Rest","Count":"3"},
            {"Use":"Common/Cell","Name":"HoverCell","Picture":"icons/star","Text":"Hover"},
            {"Use":"Common/Cell","Name":"PressCell","Picture":"icons/star","Text":"Press"},
            {"Use":"Common/Cell","Name":"LockedCell","Picture":"icons/lock","Text":"Locked","Disabled":"Asleep."},
            {"Use":"Common/Cell","Name":"SelectedCell","Picture":"icons/star","Text":"Sturmvorhersage Linse","Count":"1,024","Selected":true}]},
        {"Name":"Bars","Size":[0,0],"StackLayout":{"Spacing":"$SectionGap"},"Children":[
            {"Use":"Common/Bar","Name":"None","Text":"Hull","Value":"0 / 80","Filled":0,"Color":"Coral"},
            {"Use":"Common/Bar","Name":"Some","Text":"Shields","Value":"2 / 80","Filled":0.025},
            {"Use":"Common/Bar","Name":"All","Text":"Power","Value":"80 / 80","Filled":1,"Color":"Lamp"}]}]})");
    for (const char* kind : {"Row", "Cell"}) {
        Finger(Kind::PointerMove, *sheet.Find(std::string("Hover") + kind));
        Finger(Kind::PointerDown, *sheet.Find(std::string("Press") + kind));
    }
    world.Steps(5);
    Picture("rows", 960, 640);
    EXPECT_EQ(FaultsOf(sheet), "");
}

// Runs three tabs in each of three windows on one panel that is never rebuilt, so faults left over
// from an earlier size or tab show up too. The clicks at the end check that the panel still
// answers after all the changes.
TEST_F(LookTest, PanelsAndListsHoldInEveryWindow) {
    const struct {
        const char* Name;
        int Width, Height;
    } windows[] = {{"tablet", 1024, 768}, {"desktop", 1680, 720}, {"phone", 780, 360}};
    Resize(1024, 768);
    // A phone has a notch on one side and a bar below; the panel stands between them.
    Object& safe = Show(R"({"Name":"Safe","At":"Fill","Children":[)" + In({}) + "]}");
    for (const auto& [name, width, height] : windows) {
        for (const char* tab : {"Shelf", "Crew", "Orders"}) {
            // Only the window with a height of 360 falls below the limit.
            const bool isPhone = height < 400;
            // Size and position work together: the panel loses 44 in width and moves by 22, half
            // of that, so the whole gap lies on one side. The same holds for 16 and 8 in height.
            // The other windows set zeros, so the order of the windows doesn't matter.
            safe.SetSize({isPhone ? -44 : 0, isPhone ? -16 : 0});
            safe.SetPosition({isPhone ? 22 : 0, isPhone ? 8 : 0, 0});
            Resize(width, height);
            // The tap comes after Resize, when the tab has its place in the new window.
            Tap(tab);
            world.Steps(10);
            // The Orders tab is pictured for the phone alone, which makes seven pictures from nine
            // runs; the checks below run for all nine.
            if (isPhone || tab != std::string("Orders"))
                Picture(std::string("panel-") + name + "-" + tab, width, height);
            EXPECT_EQ(FaultsOf(safe), "") << name << ", " << tab;
            // After ten steps the panel should be still, so three more must not add a single
            // change. A layout that keeps correcting itself would raise the count here, even if
            // each picture looked right.
            const int64_t changes = Object::Changes();
            world.Steps(3);
            EXPECT_EQ(Object::Changes(), changes) << "the layout does not come to rest";
        }
    }
    // The loop leaves the Orders tab open, and these three lie outside the tabs. Build counts
    // once, while Close and Back both lead to Leave, hence the expected 1 and 2.
    Tap("Build");
    Tap("Close");
    Tap("Back");
    const Workshop& workshop = *canvas->Find("Workshop")->Get<Workshop>();
    // Comparing both counters as one pair shows both values when either is wrong.
    EXPECT_EQ(std::pair(workshop.Built, workshop.Left), std::pair(1, 2));
    EXPECT_TRUE(world.Log().empty());
}

// One window and no tapped tab: the panel is judged as it opens, and only the words differ between
// the runs.
TEST_F(LookTest, ScreensHoldInEveryLanguage) {
    const struct {
        const char* Name;
        const Words& Texts;
    } languages[] = {{"german", German}, {"japanese", Japanese}, {"arabic", Arabic}};
    Resize(1024, 768);
    for (const auto& [name, texts] : languages) {
        Object& screen = Show(In(texts));
        Picture(std::string("panel-") + name, 1024, 768);
        EXPECT_EQ(FaultsOf(screen), "") << name;
        // Each run shows a new panel with the same name, so the old one has to go before the next
        // is added.
        screen.Destroy();
    }
}

// The steps build on each other: the locked button brings up the hint, the hint is judged and then
// has to vanish, and each dialog is destroyed before the next screen appears.
TEST_F(LookTest, DialogsHintsAndWaiting) {
    Resize(960, 640);
    Show(R"({"Use":"Common/Dialog","Name":"Scrap","Title":"Scrap the Old Tern?",
        "Text":"She has carried you for 214 days. You get 1,200 iron back, and nobody will sing about it.","Children":[
        {"Name":"Box","Children":[{"Name":"Buttons","Children":[
            {"Use":"Common/Button","Name":"Keep","Text":"Keep her"},
            {"Use":"Common/DangerButton","Name":"Ok","Text":"Scrap her","Disabled":"Your crew is still on board."}]}]}]})");
    // The button is disabled, so the tap doesn't scrap anything but shows the reason given under
    // "Disabled" as a hint.
    Tap("Ok");
    // Thirty steps of 1/60 make 0.5 in all, short enough for the hint to be still there in the
    // picture and the checks.
    world.Steps(30, 1.0 / 60);
    Picture("dialog", 960, 640);
    // The whole canvas is judged, not just the dialog, so the hint is included.
    EXPECT_EQ(FaultsOf(*canvas), "");
    // An assertion that ends the test, because the next line uses the hint's text without asking
    // whether it exists.
    ASSERT_TRUE(canvas->Find("Hint"));
    EXPECT_EQ(canvas->Find("Hint/Text")->Get<Label>()->Text(), "Your crew is still on board.");
    // These steps have the default length; by their end the hint must have removed itself without
    // another tap.
    world.Steps(40);
    EXPECT_FALSE(canvas->Find("Hint"));
    canvas->Find("Scrap")->Destroy();
    Show(
        R"({"Use":"Common/Dialog","Name":"Long","Title":"Möchtest du die Instandhaltungswerkstatt wirklich unwiderruflich verschrotten?",
        "Text":"Alle Ersatzteillagerbestände gehen dabei verloren, und die Schiffsbesatzung wird mehrere Tage lang kein Wort mit dir sprechen.","Children":[
        {"Name":"Box","Children":[{"Name":"Buttons","Children":[
            {"Use":"Common/Button","Name":"Keep","Text":"Werkstatt vorerst behalten"},
            {"Use":"Common/DangerButton","Name":"Ok","Text":"Unwiderruflich verschrotten"}]}]}]})");
    // Long German words meet a picture 400 wide, less than half the 960 of the first dialog, so
    // title, text and buttons all have to give way.
    Picture("dialog-long", 400, 320);
    EXPECT_EQ(FaultsOf(*canvas), "");
    canvas->Find("Long")->Destroy();
    // This one is only pictured; no check of its faults follows.
    Show(R"({"Use":"Common/Loading","Text":"Looking for the harbour"})");
    Picture("loading", 480, 320);
}

}  // namespace
}  // namespace TenvoEngine
