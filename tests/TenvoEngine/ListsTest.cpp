/*
 * Exercises the scrolling lists, grids, windows and sections of the engine on a simulated screen,
 * with small cell types that show a title and a line count. A test builds its objects from inline
 * JSON, hands the panel a cell template, calls UpdateData and then steps the world before it reads
 * positions, because layout and gliding take frames. Input goes through Tap, Drag and Pointer, so
 * hit testing, scrolling and selection run together. The cells report to the shared hook onShown
 * when they are filled, which lets a test count fills or change a panel in the middle of one. The
 * hook outlives a single test and is emptied by the fixture's destructor.
 */
#include <algorithm>

#include "Engine/ScreenTest.h"
#include "TenvoEngine/Controller/VirtualPointerController.h"
#include "TenvoEngine/Lists/GenericBasicPartialDataDrivenController.h"
#include "TenvoEngine/Lists/GenericDataDrivenController.h"
#include "TenvoEngine/Lists/GenericGridDataDrivenController.h"
#include "TenvoEngine/Lists/SectionScrollPanelController.h"

namespace TenvoEngine {
namespace {

using namespace Engine;
using Kind = InputEvent::Kind;

// ---- Letters, as every kind of list shows them ----

struct Letter {
    std::string Title;
    int Lines = 1;
};

// Line counts run 1, 2, 3, 1, 2, 3 and so on. Many expected numbers rest on this cycle: measured
// rows are 20, 40 and 60 high, the filter drops each third letter starting with the first, and
// sections are chosen by it.
std::vector<Letter> Letters(int count, std::string_view title = "Letter ") {
    std::vector<Letter> letters;
    for (int i = 0; i < count; ++i) letters.push_back({std::string(title) + std::to_string(i), 1 + i % 3});
    return letters;
}

// What else happens when a cell shows a letter.
std::function<void(const Letter&)> onShown;

class LetterCell : public GenericBasicDataDrivenCellController<Letter> {
public:
    Handle<Label> title;
    void UpdateUi(const Letter& letter, int) override {
        title->SetText(letter.Title);
        // Runs after the title is set, so a hook that reloads or destroys the panel finds this
        // cell already filled. Nothing may touch the cell after this call, since it may be gone.
        if (onShown) onShown(letter);
    }
    COMPONENT
};
DESCRIBE_COMPONENT(LetterCell, GenericBasicDataDrivenCellController<Letter>)
    MEMBER(title)
END

class LetterList : public GenericBasicDataDrivenController<Letter> {
public:
    std::function<void(const Letter&)> Opened;
    // The base handles the click first, so the selection is already updated when Opened runs.
    // Opened comes last because a handler may clear the list or destroy it, and with it this cell.
    void CellClicked(BaseScrollCellController& cell) override {
        GenericBasicDataDrivenController::CellClicked(cell);
        if (Opened) Opened(dynamic_cast<LetterCell&>(cell).Data());
    }
    COMPONENT
};
DESCRIBE_COMPONENT(LetterList, GenericBasicDataDrivenController<Letter>)
END

class LetterRow : public GenericDataDrivenCellController<Letter> {
public:
    Handle<Label> title;
    void UpdateUi(const Letter& letter) override {
        title->SetText(letter.Title);
        // Turns the line count into the height that a measuring list reads, so 3 lines ask for 60
        // units. A template without a LayoutElement simply keeps its own height.
        if (auto* room = Object().Get<Engine::LayoutElement>())
            room->PreferredHeight = static_cast<float>(letter.Lines) * 20;
        if (onShown) onShown(letter);
    }
    COMPONENT
};
DESCRIBE_COMPONENT(LetterRow, GenericDataDrivenCellController<Letter>)
    MEMBER(title)
END

class LetterRows : public GenericDataDrivenController<Letter> {
public:
    // Adds one letter at the end and drops the first "gone" ones in a single step. The letter is
    // joined on before the cut, and AppendRow gets the same count so that the list can shift its
    // rows and selection instead of reloading. With 30 letters and 2 gone, 29 remain and old row
    // 10 becomes row 8.
    void Append(const Letter& letter, int gone) {
        const ItemList all = Join<Letter>(_cellDatas, std::span(&letter, 1));
        AppendRow(_cellDatas = all.Part(gone, all.Count()), gone);
    }
    COMPONENT
};
DESCRIBE_COMPONENT(LetterRows, GenericDataDrivenController<Letter>)
END

class LetterTile : public GenericGridDataDrivenCellController {
public:
    std::string Title;
    void UpdateCell(const Item& item, int index) override {
        // The base takes the item and index first, so that its own state is current before the
        // hook can run.
        GenericGridDataDrivenCellController::UpdateCell(item, index);
        Title = item.As<Letter>().Title;
        if (onShown) onShown(item.As<Letter>());
    }
    COMPONENT
};
DESCRIBE_COMPONENT(LetterTile, GenericGridDataDrivenCellController)
END

class LetterGrid : public GenericGridDataDrivenController<Letter> {
public:
    COMPONENT
};
DESCRIBE_COMPONENT(LetterGrid, GenericGridDataDrivenController<Letter>)
END

class LongTitles : public FilterControllerBase {
public:
    // A plain field: changing it has no effect on a list until TellFiltersChanged is called.
    bool IsOn = true;
    ItemList RunFilter(const ItemList& items) override {
        std::vector<Letter> passing;
        for (const Letter& letter : items.As<Letter>())
            if (!IsOn || letter.Lines > 1) passing.push_back(letter);
        return passing;
    }
    COMPONENT
};
DESCRIBE_COMPONENT(LongTitles, FilterControllerBase)
END

class MoreRow : public LoadMoreCellBase {
public:
    // Only remembers the last state it was given, so that a test can read what the list told its
    // loading row.
    LoadMoreState State = LoadMoreState::None;
    void SetState(LoadMoreState state) override { State = state; }
    COMPONENT
};
DESCRIBE_COMPONENT(MoreRow, LoadMoreCellBase)
END

class ListsTest : public ScreenTest {
protected:
    // Hooks capture locals and panels of one test by reference. This body runs before the base
    // class is torn down, so no stale hook can fire during that or in the next test.
    ~ListsTest() override { onShown = {}; }
    // Keeps the parsed template in the fixture's vector and returns what the new entry points to.
    // The reference therefore stays good when later calls make the vector grow.
    const Template& Parsed(std::string_view text) {
        templates.push_back(Template::Parse(text, "cell"));
        return *templates.back();
    }

    // 200 units high, with cells of 50.
    LetterList& ShowList() {
        Object& shown = Show(R"({"Name":"List","Size":[300,200],"Image":{},"Mask":{},"ScrollView":{"Content":"Content"},
            "LetterList":{"contentContainer":"Content","emptyUi":"Nothing"},"Children":[
            {"Name":"Content","At":"TopBar","StackLayout":{"IsVertical":true},"ContentFitter":{"Vertical":"Preferred"}},
            {"Name":"Nothing","Active":false}]})");
        return WithCells(*shown.Get<LetterList>());
    }
    // Separate from ShowList so that lists built inside other layouts get the same cells. The
    // template must be set before UpdateData, which creates cells from it.
    LetterList& WithCells(LetterList& list) {
        list.cellTemplate =
            Parsed(R"({"Name":"Cell","Size":[0,0],"LayoutElement":{"PreferredHeight":50,"FlexibleWidth":1},
            "Image":{},"ScrollableObject":{},"LetterCell":{"title":"Title"},"Children":[{"Name":"Title","At":"Fill","Label":{}}]})");
        return list;
    }
    // 200 units high, with rows of 50 unless they are measured.
    LetterRows& ShowRows(std::string_view settings = "") {
        // The settings are pasted straight after the cellSize value, so a non-empty string has to
        // begin with a comma, as in ,"dynamicHeight":true.
        Object& shown = Show(
            R"({"Name":"List","Size":[300,200],"Image":{},"Mask":{},"ScrollView":{"Content":"Content"},"RowList":{},
            "LetterRows":{"scrollList":"List","cellSize":50)" +
            std::string(settings) + R"(},"Children":[{"Name":"Content","At":"TopBar"}]})");
        LetterRows& rows = *shown.Get<LetterRows>();
        rows.cellTemplate = Parsed(R"({"Name":"Row","Size":[0,50],"Image":{},"ScrollableObject":{},"LayoutElement":{},
            "ContentFitter":{"Vertical":"Preferred"},"LetterRow":{"title":"Title"},"Children":[{"Name":"Title","At":"Fill","Label":{}}]})");
        rows.loadMoreCellTemplate = Parsed(R"({"Name":"More","Size":[0,50],"Image":{},"MoreRow":{}})");
        return rows;
    }
    // Goes through the data indices and keeps those that have a LetterRow in sight, in order from
    // top to bottom. The cast also skips a null view and a loading row, which is a MoreRow.
    std::vector<std::string> TitlesInSight(const LetterRows& rows) {
        std::vector<std::string> titles;
        for (int i = 0; i < static_cast<int>(rows.CellDatas().size()); ++i)
            if (const auto* row = dynamic_cast<LetterRow*>(rows.scrollList->ViewInSight(i)))
                titles.emplace_back(row->CurData().Title);
        return titles;
    }
    // Cells of 100 by 100 with gaps of 10, three in a line, 400 units in sight.
    LetterGrid& ShowGrid(bool isVertical = true) {
        // For a sideways grid the first inserted piece closes the value with false and adds
        // IsHorizontal behind it, and the content hangs on the left edge instead of the top.
        // Columns and Rows are both 3, so a line has three cells in either direction.
        Object& shown = Show(
            R"({"Name":"Grid","Size":[400,400],"Image":{},"Mask":{},"ScrollView":{"Content":"Content","IsVertical":)" +
            std::string(isVertical ? "true" : "false,\"IsHorizontal\":true") +
            R"(},"LetterGrid":{"scrollRect":"Grid","gridLayoutGroup":"Content"},"Children":[{"Name":"Content",)" +
            (isVertical ? R"("At":"TopBar")" : R"("At":"LeftBar","Pivot":[0,0.5])") +
            R"(,"GridLayout":{"CellSize":[100,100],"Spacing":[10,10],"Columns":3,"Rows":3}}]})");
        LetterGrid& grid = *shown.Get<LetterGrid>();
        grid.defaultCellTemplate =
            Parsed(R"({"Name":"Tile","Size":[0,0],"Image":{},"ScrollableObject":{},"LetterTile":{}})");
        return grid;
    }
    // Returns the first index in use and the length of the unbroken run from there. The cap ends
    // the search when no cell is in use, which then gives {10000, 0}.
    static std::pair<int, int> IndicesInUse(const LetterGrid& grid) {
        int first = 0, count = 0;
        while (first < 10000 && !grid.CellInUse(first)) ++first;
        while (grid.CellInUse(first + count)) ++count;
        return {first, count};
    }
    // Half a second of frames at 60 a second, enough here for layout and for the glide after a
    // drag to die down before places are read.
    void Settle() { world.Steps(30, 1.0 / 60); }
};

// ---- Lists with a cell for each item ----

TEST_F(ListsTest, CellsAreKeptForTheirPositions) {
    LetterList& list = ShowList();
    EXPECT_TRUE(canvas->Find("Nothing")->IsActive());
    list.UpdateData(Letters(10));
    EXPECT_FALSE(canvas->Find("Nothing")->IsActive());
    list.UpdateData(Letters(3));
    list.UpdateData(Letters(6, "New "));
    // The largest load so far had 10 letters. Shrinking to 3 and growing to 6 reuses those cells,
    // so the count stays 10 while 6 are active.
    ASSERT_EQ(list.allCells.size(), 10u);
    for (int i = 0; i < 10; ++i) EXPECT_EQ(list.GetCellAtDataIndex(i)->IsActive(), i < 6) << i;
    EXPECT_EQ(list.GetCellAtDataIndex(5)->Get<LetterCell>()->Data().Title, "New 5");

    // More cells than the source knows: the last hidden one first.
    EXPECT_EQ(list.AddCell({"Extra"}, false, true), list.GetCellAtDataIndex(9));
    // Clearing spares a cell with this tag, which is why exactly one child is left afterwards.
    list.Object().Find("Content")->Children()[0]->Tag = "DoNotDestroy";
    list.ClearAllCells();
    EXPECT_EQ(list.contentContainer->Children().size(), 1u);
}

TEST_F(ListsTest, FiltersDecideWhatIsShownAndMayChangeAtAnyTime) {
    LetterList& list = ShowList();
    auto& filter = Object::Create("Filter").Add<LongTitles>();
    list.filterController = &filter;
    list.UpdateData(Letters(9));
    const auto shown = [&] {
        return std::ranges::count_if(list.allCells, [](const auto& cell) { return cell->IsActive(); });
    };
    // Of nine letters, 0, 3 and 6 have one line and are filtered out, which leaves 6.
    EXPECT_EQ(shown(), 6);
    // With the filter on, an item of one line gets no cell, and the caller gets null instead.
    EXPECT_EQ(list.AddCell({"Short", 1}, true, false), nullptr);
    filter.IsOn = false;
    filter.TellFiltersChanged();
    EXPECT_EQ(shown(), 9);
}

TEST_F(ListsTest, ATapSelectsACellAndADragOrAFlingDoesNot) {
    LetterList& list = ShowList();
    list.UpdateData(Letters(40));
    Settle();
    std::vector<std::string> opened;
    list.Opened = [&](const Letter& letter) { opened.push_back(letter.Title); };
    // The list is 200 high with cells of 50. A height of 0.9 lies 20 below the top, in cell 0, and
    // 0.6 lies 80 below it, in cell 1.
    Tap(PlaceOf("List", {0.5f, 0.9f}));
    Tap(PlaceOf("List", {0.5f, 0.6f}));
    EXPECT_EQ(opened, (std::vector<std::string>{"Letter 0", "Letter 1"}));
    EXPECT_FALSE(list.GetCellAtDataIndex(0)->Get<LetterCell>()->IsSelected());
    EXPECT_TRUE(list.GetCellAtDataIndex(1)->Get<LetterCell>()->IsSelected());

    Drag(PlaceOf("List", {0.5f, 0.1f}), {0, 100}, 1);  // a flick of one event
    EXPECT_GE(list.contentContainer->Placement().Position.y, 99);
    // The drag had a single move event, so a glide after it shows that one event is enough to give
    // the content speed.
    const float released = list.contentContainer->Placement().Position.y;
    world.Steps(5, 1.0 / 60);
    EXPECT_GT(list.contentContainer->Placement().Position.y, released);
    EXPECT_EQ(opened.size(), 2u);
    Pointer(Kind::PointerDown, PlaceOf("List"));  // stops the glide
    const float stopped = list.contentContainer->Placement().Position.y;
    world.Steps(10, 1.0 / 60);
    EXPECT_EQ(list.contentContainer->Placement().Position.y, stopped);
    // The press that stops a glide still counts as a tap when it is let go without moving, so a
    // third letter opens.
    Pointer(Kind::PointerUp, PlaceOf("List"));
    EXPECT_EQ(opened.size(), 3u);

    Pointer(Kind::PointerDown, PlaceOf("List"));
    // The pointer ends where it began. Comparing only the places of press and release would take
    // this for a tap, so the way between them has to count.
    for (const float up : {50.0f, 0.0f}) Pointer(Kind::PointerMove, PlaceOf("List") + Vector2(0, up));
    Pointer(Kind::PointerUp, PlaceOf("List"));
    EXPECT_EQ(opened.size(), 3u) << "it scrolled there and back";
    world.Steps(60, 1.0 / 60);  // it glides on
    // After the glide a cell may lie anywhere, so the object under the pointer is looked up and
    // its centre used. A move of 12 from there stays inside a cell 50 high, which reaches 25 from
    // its centre.
    Drag(ScreenBounds(*Engine::Pointers::At(PlaceOf("List"))).Center(), {0, 12}, 1);
    EXPECT_EQ(opened.size(), 4u) << "a hand that trembles";

    list.UpdateData(Letters(5, "New "));
    // The selected letter may have been beyond the five that remain. Either the index lies outside
    // the new data, or its reused cell must still show as selected.
    EXPECT_TRUE(list.CurSelectedIndex >= 5 ||
                list.GetCellAtDataIndex(list.CurSelectedIndex)->Get<LetterCell>()->IsSelected());
}

TEST_F(ListsTest, WhereNothingScrollsATapMayMoveOnItsCell) {
    Object& shown = Show(R"({"Name":"List","Size":[300,200],"StackLayout":{"IsVertical":true,"ExpandsWidth":true},
        "LetterList":{"contentContainer":"List"}})");
    LetterList& list = WithCells(*shown.Get<LetterList>());
    list.UpdateData(Letters(2));
    Settle();
    // There is no ScrollView here to claim the drag. The cells are about 300 wide, so 40 sideways
    // from the centre is still inside and counts as a tap, while 300 upwards in the next drag is
    // not.
    Drag(ScreenBounds(*list.GetCellAtDataIndex(1)).Center(), {40, 0});
    EXPECT_EQ(list.CurSelectedIndex, 1);
    Drag(ScreenBounds(*list.GetCellAtDataIndex(0)).Center(), {0, 300});
    EXPECT_EQ(list.CurSelectedIndex, 1) << "it left the cell";
}

TEST_F(ListsTest, SeveralListsScrollTogetherInTheViewAroundThem) {
    Object& shown =
        Show(R"({"Name":"View","Size":[300,200],"Image":{},"Mask":{},"ScrollView":{"Content":"List"},"Children":[
        {"Name":"List","At":"TopBar","StackLayout":{"IsVertical":true},"ContentFitter":{"Vertical":"Preferred"},
            "LetterList":{"contentContainer":"List"}}]})");
    WithCells(*shown.Find("List")->Get<LetterList>()).UpdateData(Letters(10));
    Settle();
    // Ten cells of 50 in a view of 200 leave 300 to scroll. A drag of 100 moves the position from
    // 1 to about 0.67, below the limit of 0.8, and it has to reach the outer view through the
    // inner list's cells.
    Drag(PlaceOf("View", {0.5f, 0.1f}), {0, 100});
    EXPECT_LT(shown.Get<ScrollView>()->NormalizedPosition().y, 0.8f);
}

TEST_F(ListsTest, ARowInAListMovesAsideAndTakesTheListAlong) {
    const auto& list =
        *Show(R"({"Name":"List","Size":[300,200],"Image":{},"Mask":{},"ScrollView":{"Content":"Content"},"Children":[
        {"Name":"Content","At":"TopBar","Size":[0,900],"Children":[
          {"Name":"Row","At":"TopBar","Size":[0,100],"Image":{},"RowScrollView":{"Content":"Things"},"Children":[
            {"Name":"Things","At":"LeftBar","Size":[900,0]}]}]}]})")
             .Get<ScrollView>();
    const auto& row = *canvas->Find("Row")->Get<ScrollView>();
    // The direction of the drag decides who takes it. Sideways it belongs to the row and the list
    // must stay at 1; upwards the row passes it on, and 60 of the 700 units to scroll give about
    // 0.91.
    Drag(PlaceOf("Row"), {-60, 0});
    EXPECT_GT(row.NormalizedPosition().x, 0);
    EXPECT_NEAR(list.NormalizedPosition().y, 1, 0.001f);
    Drag(PlaceOf("Row"), {0, 60});
    EXPECT_LT(list.NormalizedPosition().y, 0.95f);
}

TEST_F(ListsTest, AClickMayClearTheListOrDestroyIt) {
    LetterList& list = ShowList();
    list.UpdateData(Letters(4));
    Settle();
    // The handler removes the very cell whose click is being handled, so the click code may not
    // use the cell once the handler has returned.
    list.Opened = [&](const Letter&) { list.ClearAllCells(); };
    Tap("List");
    EXPECT_TRUE(list.allCells.empty());
    list.UpdateData(Letters(4));
    Settle();
    list.Opened = [&](const Letter&) { canvas->Find("List")->Destroy(); };
    Tap("List");
    EXPECT_EQ(canvas->Find("List"), nullptr);
    // Errors met during a step end up in the world's log, so an empty log is part of the result.
    // The message is streamed only if the check fails, when front() has an entry to show.
    EXPECT_TRUE(world.Log().empty()) << world.Log().front();
}

TEST_F(ListsTest, JumpsPutACellAtTheStartOfTheView) {
    LetterList& list = ShowList();
    list.UpdateData(Letters(40));
    list.JumpToDataIndex(10);
    world.Steps(2);
    EXPECT_NEAR(ScreenBounds(*list.GetCellAtDataIndex(10)).Max().y, ScreenBounds(list.Object()).Max().y, 0.1);
    // Cell 39 starts at 1950, but 40 cells of 50 in a view of 200 scroll only to 1800. The jump
    // stops at the end, where the normalized position is 0.
    list.JumpToDataIndex(39);
    EXPECT_NEAR(list.ScrollRect()->NormalizedPosition().y, 0, 1e-4);
    // One past the last index. The jump after it must still reach the top.
    list.JumpToDataIndex(40);
    list.JumpToDataIndex(0);
    EXPECT_NEAR(list.ScrollRect()->NormalizedPosition().y, 1, 1e-4);
}

// ---- Grids ----

TEST_F(ListsTest, GridsHaveCellsOnlyNearTheView) {
    LetterGrid& grid = ShowGrid();
    grid.UpdateData(Letters(100));
    Settle();
    ScrollView& view = *grid.scrollRect;
    const struct {
        float Scrolled;
        int First, Count;
        float Below;
    } cases[] = {{0, 0, 27, 2750}, {0.5f, 39, 27, 1320}, {0.535f, 42, 27, 1210}, {1, 75, 25, 0}};
    for (const auto& expected : cases) {
        view.SetNormalizedPosition({0, 1 - expected.Scrolled});
        // Read before the world steps: the cells in use have to follow the scroll position at
        // once.
        EXPECT_EQ(IndicesInUse(grid), std::pair(expected.First, expected.Count)) << expected.Scrolled;
        EXPECT_FLOAT_EQ(grid.gridLayoutGroup->Padding.Bottom, expected.Below) << expected.Scrolled;
        world.Steps(1);
        const auto& first = dynamic_cast<LetterTile&>(*grid.CellInUse(expected.First));
        EXPECT_EQ(first.Title, "Letter " + std::to_string(expected.First));
        // Where the cell would be if the grid held all its cells. Cell 39 belongs 13 * 110 = 1430
        // below the content's top, so the space for missing lines must be neither lost nor counted
        // twice.
        const float top = static_cast<float>(expected.First / 3) * 110;
        EXPECT_NEAR(ScreenBounds(first.Object()).Max().y, PlaceOf("Content", {0, 1}).y - top, 0.1) << expected.Scrolled;
    }
    EXPECT_FLOAT_EQ(view.ContentSize().y, 34 * 110 - 10);
    // Nine lines of three cells make 27, and one more child keeps the idle ones. More than 28
    // would mean that cells pile up while scrolling.
    EXPECT_LE(grid.gridLayoutGroup->Object().Children().size(), 28u);  // with the home of the idle ones
}

TEST_F(ListsTest, GridsFollowTheCellsAndThePaddingThatTheirWindowGivesThem) {
    LetterGrid& grid = ShowGrid();
    grid.UpdateData(Letters(100));
    Settle();
    grid.scrollRect->SetNormalizedPosition({0, 0});
    Engine::GridLayout& layout = *grid.gridLayoutGroup;
    // The grid writes the padding at the top and bottom itself to stand for missing lines. Padding
    // given from outside has to survive next to that, which the checks below look at for the left
    // and then for the top.
    layout.Padding.Left = 30;  // a notch beside the list
    layout.CellSize = {80, 50};
    layout.Refresh();
    Settle(), Settle();
    EXPECT_EQ(layout.Padding.Left, 30);
    // Cells 50 high with a gap of 10 make a line of 60, so 34 lines without the last gap are 2030.
    EXPECT_FLOAT_EQ(grid.scrollRect->ContentSize().y, 34 * 60 - 10);
    ASSERT_TRUE(grid.CellInUse(99));
    EXPECT_NEAR(ScreenBounds(grid.CellInUse(99)->Object()).Y, ScreenBounds(grid.Object()).Y, 0.5);
    EXPECT_NEAR(ScreenBounds(grid.CellInUse(99)->Object()).X, ScreenBounds(grid.Object()).X + 30, 0.5);
    layout.Padding.Top = 40;  // and one above it
    layout.Refresh();
    grid.scrollRect->SetNormalizedPosition({0, 1});
    Settle();
    EXPECT_NEAR(ScreenBounds(grid.CellInUse(0)->Object()).Max().y, ScreenBounds(grid.Object()).Max().y - 40, 0.5);
}

TEST_F(ListsTest, GridsAlsoScrollSideways) {
    LetterGrid& grid = ShowGrid(false);
    grid.UpdateData(Letters(100));
    Settle();
    EXPECT_FLOAT_EQ(grid.scrollRect->ContentSize().x, 34 * 110 - 10);
    const Rectangle first = ScreenBounds(grid.CellInUse(0)->Object());
    // Sideways, a line is a column: cells 0, 1 and 2 stand below each other and cell 3 begins the
    // next column, 110 further on.
    EXPECT_EQ(ScreenBounds(grid.CellInUse(1)->Object()).X, first.X);
    EXPECT_NEAR(ScreenBounds(grid.CellInUse(3)->Object()).X, first.X + 110, 0.1);
    grid.scrollRect->SetNormalizedPosition({1, 0});
    EXPECT_EQ(IndicesInUse(grid), std::pair(75, 25));
}

TEST_F(ListsTest, ASelectionStaysWithItsItemWhileCellsAreUsedAgain) {
    LetterGrid& grid = ShowGrid();
    std::vector<std::string> selected;
    grid.OnCellSelectedEvent.Add([&](const Letter& letter) { selected.push_back(letter.Title); });
    grid.UpdateData(Letters(100));
    Settle();
    Tap(PlaceOf("Grid", {0.1f, 0.9f}));
    EXPECT_EQ(selected, std::vector<std::string>{"Letter 0"});
    for (float place : {0.5f, 0.0f, 1.0f}) {
        grid.scrollRect->SetNormalizedPosition({0, place});
        // Cells move between indices while scrolling. A selected mark that stuck to the cell
        // rather than to index 0 would show up on another letter here.
        for (int i = 0; i < 100; ++i)
            if (const auto* cell = dynamic_cast<LetterTile*>(grid.CellInUse(i))) EXPECT_EQ(cell->IsSelected(), i == 0);
    }
    grid.UpdateData(Letters(100, "New "));
    // A reload with a selection raises the selected event again, now with the new letter at that
    // index.
    EXPECT_EQ(selected.back(), "New 0");
    grid.ClearSelection();
    // The outcome depends on where the view is. At the top, where cell 0 is in use, the index
    // stays 0; at the far end, where cell 0 has been put away, the same call makes it -1.
    EXPECT_EQ(grid.CurSelectedIndex, 0);
    grid.scrollRect->SetNormalizedPosition({0, 0});
    grid.ClearSelection();
    EXPECT_EQ(grid.CurSelectedIndex, -1);
}

TEST_F(ListsTest, AFingerScrollsOnWhenItsCellIsPutAway) {
    LetterGrid& grid = ShowGrid();
    grid.UpdateData(Letters(300));
    Settle();

    const Vector2 start = PlaceOf("Grid", {0.1f, 0.9f});
    // A handle rather than a pointer, because the cell is destroyed with the grid below and the
    // handle then reads as empty.
    const Handle<GridScrollCellController> pressed = grid.CellInUse(0);
    Pointer(Kind::PointerDown, start);
    // Twenty moves of 100 scroll 2000 units, more than 18 lines, so the pressed cell is put away
    // during the drag. The 300 letters make 100 lines, so the end of the content is far off.
    for (int i = 1; i <= 20; ++i) Pointer(Kind::PointerMove, start + Vector2(0, i * 100));
    EXPECT_FALSE(grid.CellInUse(0));
    EXPECT_NEAR(grid.scrollRect->Content->Placement().Position.y, 2000, 5);
    // Destroyed while the pointer is still down, so the release that follows must cope with a
    // target that no longer exists.
    grid.Object().Destroy();
    Pointer(Kind::PointerUp, start, 3);
    EXPECT_FALSE(pressed);
}

// ---- Long lists ----

TEST_F(ListsTest, RowsAreMeasuredAndReloadedUnderTheFinger) {
    LetterRows& rows = ShowRows(R"(,"dynamicHeight":true)");
    rows.UpdateData(Letters(1000));
    EXPECT_FLOAT_EQ(rows.scrollList->PositionOf(3), 120);  // 20, 40 and 60
    world.Steps(10);
    std::vector<std::string> opened;
    rows.OnCellSelectedEvent.Add([&](const Letter& letter) { opened.push_back(letter.Title); });

    // A list that changes between press and release still takes the tap.
    const Vector2 second = PlaceOf("List", {0.5f, 0.8f});
    Pointer(Kind::PointerDown, second);
    rows.UpdateData(Letters(1000, "New "));
    Pointer(Kind::PointerUp, second);
    EXPECT_EQ(opened, std::vector<std::string>{"New 1"});
    EXPECT_TRUE(dynamic_cast<LetterRow*>(rows.scrollList->ViewInSight(1))->IsSelected());

    rows.JumpToLastDataIndex();
    EXPECT_EQ(TitlesInSight(rows).back(), "New 999");
    rows.ClearSelection();
    EXPECT_EQ(rows.CurSelectedIndex, -1);
    EXPECT_TRUE(world.Log().empty()) << world.Log().front();
}

TEST_F(ListsTest, RowsThatCameWhileNobodyLookedAreMeasuredOnceTheyAreSeen) {
    LetterRows& rows = ShowRows(R"(,"dynamicHeight":true)");
    // An inactive list cannot have its rows laid out, so the measuring has to wait. With the
    // fallback of 50 a row the position of row 3 would be 150 instead of 120.
    rows.Object().SetActive(false);
    rows.UpdateData(Letters(10));
    world.Steps(2);
    rows.Object().SetActive(true);
    world.Steps(1);
    EXPECT_FLOAT_EQ(rows.scrollList->PositionOf(3), 120);
}

TEST_F(ListsTest, AListThatOpensAtItsEndIsThereOnceItHasItsHeight) {
    LetterRows& rows = ShowRows();
    // With no height yet there is no view to place the last row in. The wish to be at the end has
    // to be kept until the list gets its size.
    rows.Object().SetSize({300, 0});
    rows.UpdateData(Letters(20));
    rows.JumpToLastDataIndex();
    world.Steps(1);
    rows.Object().SetSize({300, 40});  // less than its last row
    world.Steps(1);
    EXPECT_TRUE(rows.scrollList->IsAtEnd());
}

TEST_F(ListsTest, ANewRowLeavesThoseInSightAsTheyAre) {
    LetterRows& rows = ShowRows(R"(,"dynamicHeight":true)");
    rows.UpdateData(Letters(30));
    // Rows 0 to 9 take 3 * 120 + 20 = 380, so the view starts at 385, 5 units into row 10. After
    // two rows are dropped that row is index 8, and its top must still be 5 above the list's top.
    rows.scrollList->SetScrollPosition(rows.scrollList->PositionOf(10) + 5);
    rows.CurSelectedIndex = 11;
    world.Steps(2);
    const std::vector<std::string> before = TitlesInSight(rows);
    std::vector<std::string> filled;
    // Set after the first load, so that only fills caused by the append are recorded. The rows in
    // sight keep their content, and just the new one is filled to learn its height.
    onShown = [&](const Letter& letter) { filled.push_back(letter.Title); };
    rows.Append({"New", 2}, 2);
    EXPECT_EQ(TitlesInSight(rows), before);
    EXPECT_EQ(filled, std::vector<std::string>{"New"}) << "which is measured";
    // The selection follows its letter: 11 less the two dropped rows is 9.
    EXPECT_EQ(rows.CurSelectedIndex, 9);
    EXPECT_FLOAT_EQ(rows.scrollList->PositionOf(1), 60);  // the height of the third letter
    EXPECT_NEAR(ScreenBounds(rows.scrollList->ViewInSight(8)->Object()).Max().y, PlaceOf("List", {0, 1}).y + 5, 0.1);
    rows.JumpToLastDataIndex();
    EXPECT_EQ(TitlesInSight(rows).back(), "New");
}

TEST_F(ListsTest, TheFarEndOfALongListComesToRest) {
    LetterRows& rows = ShowRows();
    rows.UpdateData(Letters(100'000));
    Settle();
    rows.JumpToLastDataIndex();
    Drag(PlaceOf("List", {0.5f, 0.2f}), {0, 100});  // beyond the end, and back
    world.Steps(120, 1.0 / 60);
    // A counter of object changes. If it stands still over three frames the list is truly at rest
    // and is not correcting its position by tiny amounts forever.
    const int64_t changes = Object::Changes();
    world.Steps(3, 1.0 / 60);
    EXPECT_EQ(Object::Changes(), changes);
    EXPECT_EQ(TitlesInSight(rows).back(), "Letter 99999");
    // 100,000 rows of 50 end at 5,000,000, where neighbouring floats are 0.5 apart, so a tolerance
    // of 0.1 would ask too much. The last row fills the lowest 50 of 200 units, which puts its top
    // at 0.25.
    EXPECT_NEAR(ScreenBounds(rows.scrollList->ViewInSight(99'999)->Object()).Max().y, PlaceOf("List", {0, 0.25f}).y,
                1.1);
}

TEST_F(ListsTest, AListThatClosesRightAfterAReloadMovesWhenItOpensAgain) {
    LetterRows& rows = ShowRows();
    rows.UpdateData(Letters(100));
    // No step comes between the reload and this, so whatever a reload leaves for the next frame
    // has not happened yet. The ScrollView must still be enabled, or the list could not be dragged
    // when it opens again.
    rows.SetEnabled(false);
    EXPECT_TRUE(rows.Object().Get<ScrollView>()->IsEnabled());
}

TEST_F(ListsTest, PagesAreLoadedWhenTheEndIsReached) {
    LetterRows& rows = ShowRows(R"(,"loadMoreEnabled":true)");
    int asked = 0;
    rows.loadMoreEvent.Add([&] { ++asked; });
    EXPECT_EQ(rows.scrollList->ViewInSight(0), nullptr);  // an empty list has no row for loading
    rows.UpdateData(Letters(20));
    Settle();
    const auto loading = [&](int index) {
        const auto* row = dynamic_cast<MoreRow*>(rows.scrollList->ViewInSight(index));
        // None also stands for a row that is out of sight or shows a letter, so the checks for a
        // state need the loading row in view.
        return row ? row->State : LoadMoreState::None;
    };
    // Twenty letters and the loading row are 1050 high in a view of 200. Eight drags of 180 go
    // well past the end, yet the page may be asked for only once while it is on its way.
    for (int i = 0; i < 8; ++i) Drag(PlaceOf("List", {0.5f, 0.1f}), {0, 180}), Settle();
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(loading(20), LoadMoreState::Loading);

    const float position = rows.scrollList->ScrollPosition();
    rows.LoadMoreDataReceived(Letters(10, "Old "));
    EXPECT_EQ(rows.CellDatas().size(), 30u);
    EXPECT_NEAR(rows.scrollList->ScrollPosition(), position, 0.1);
    rows.JumpToLastDataIndex();
    EXPECT_EQ(asked, 2);
    // An empty page means that there are no more. The loading row says so, and coming back to the
    // end does not ask again.
    rows.LoadMoreDataReceived({});
    EXPECT_EQ(loading(30), LoadMoreState::NoMoreToLoad);
    rows.SnapToDataIndex(0);
    rows.JumpToLastDataIndex();
    EXPECT_EQ(asked, 2);

    rows.UpdateData(Letters(20, "Other "));  // another list has pages again
    rows.JumpToLastDataIndex();
    EXPECT_EQ(asked, 3);
    rows.dataFetchCount = 25;  // a first page that is not full is the only one
    // Twenty letters are fewer than the 25 of a full page, so the list concludes that nothing
    // follows and does not ask at all.
    rows.UpdateData(Letters(20));
    rows.JumpToLastDataIndex();
    EXPECT_EQ(asked, 3);
    EXPECT_EQ(loading(20), LoadMoreState::NoMoreToLoad);
}

TEST_F(ListsTest, PagesAtTheTopLeaveTheOldRowsInSight) {
    LetterRows& rows = ShowRows(R"(,"loadMoreEnabled":true,"loadMoreDirection":"Top")");
    rows.UpdateData(Letters(20));
    rows.SnapToDataIndex(10);
    EXPECT_EQ(TitlesInSight(rows).front(), "Letter 9");
    std::string selected;
    rows.OnCellSelectedEvent.Add([&](const Letter& letter) { selected = letter.Title; });
    rows.LoadMoreDataReceived(Letters(10, "New "));
    // The page goes in front of the old letters, so New 9 borders on Letter 0. Four rows of 50
    // fill the 200 units: one new row and three old ones.
    EXPECT_EQ(TitlesInSight(rows), (std::vector<std::string>{"New 9", "Letter 0", "Letter 1", "Letter 2"}));
    Settle();
    Tap(PlaceOf("List", {0.5f, 0.9f}));
    EXPECT_EQ(selected, "New 9");

    // The selection stays with its item. Of a page, only what passes the filter moves the rows.
    auto& filter = Object::Create("Filter").Add<LongTitles>();
    rows.filterController = &filter;
    rows.UpdateData(Letters(20));
    rows.CurSelectedIndex = 3;
    // All thirty have one line and fail the filter, so no row is added and the selection stays at
    // 3. The next ten pass, which moves it to 3 + 10 = 13.
    rows.LoadMoreDataReceived(std::vector<Letter>(30, {"Short", 1}));
    EXPECT_EQ(rows.CurSelectedIndex, 3);
    rows.LoadMoreDataReceived(std::vector<Letter>(10, {"Long", 2}));
    EXPECT_EQ(rows.CurSelectedIndex, 13);
    EXPECT_TRUE(world.Log().empty()) << world.Log().front();
}

TEST_F(ListsTest, ACellMayReloadItsListWhileItIsFilled) {
    LetterRows& rows = ShowRows();
    LetterList& list = ShowList();
    const auto answer = [](auto& panel) {
        // The reload starts from inside the fill of the third letter. The titles of the second
        // load begin with "New ", so they do not match and the reload happens once. The outer load
        // must then stop and not write its old letters over the new ones.
        onShown = [&panel](const Letter& letter) {
            if (letter.Title == "Letter 2") panel.UpdateData(Letters(20, "New "));
        };
        panel.UpdateData(Letters(20));
    };
    answer(list);
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(list.GetCellAtDataIndex(i)->Get<LetterCell>()->Data().Title, "New " + std::to_string(i));
    answer(rows);
    world.Steps(2);
    EXPECT_EQ(TitlesInSight(rows), (std::vector<std::string>{"New 0", "New 1", "New 2", "New 3"}));

    LetterGrid& grid = ShowGrid();
    answer(grid);
    // Twenty letters take seven lines, fewer than the nine that a grid keeps around its view, so
    // each has a cell.
    EXPECT_EQ(IndicesInUse(grid), std::pair(0, 20));
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(dynamic_cast<LetterTile&>(*grid.CellInUse(i)).Title, "New " + std::to_string(i));

    // Goes further than a reload: the panel disappears while it is filling its cells, first the
    // list at its first fill, then a grid at its third. Neither load may go on with the destroyed
    // panel.
    onShown = [&](const Letter&) { list.Object().Destroy(); };
    list.UpdateData(Letters(20));
    LetterGrid& closing = ShowGrid();
    onShown = [&](const Letter& letter) {
        if (letter.Title == "Letter 2") closing.Object().Destroy();
    };
    closing.UpdateData(Letters(20));
    world.Steps(2);
    EXPECT_TRUE(world.Log().empty()) << world.Log().front();
}

// ---- Windows on a long list ----

class League : public GenericBasicPartialDataDrivenController<Letter>, public IBasicPartialDataDriven {
public:
    ItemList Source = Letters(100);
    // Hands out the whole source; cutting the window from it is the panel's work.
    ItemList GetPartialSourceData() override { return Source; }
    COMPONENT
};
DESCRIBE_COMPONENT(League, GenericBasicPartialDataDrivenController<Letter>)
END

TEST_F(ListsTest, WindowsKeepTheirLengthAtTheEnds) {
    using Range = PartialDataDrivenPanel::Range;
    const struct {
        int Center, Count;
        float Shift;
        Range Expected;
    } cases[] = {{40, 100, 0.25f, {38, 45}}, {0, 100, 0.25f, {0, 7}}, {98, 100, 0.25f, {93, 100}},
                 {0, 5, 0.25f, {0, 5}},      {0, 0, 0.25f, {0, 0}},   {40, 100, 0, {40, 46}},
                 {40, 100, 1, {34, 40}}};
    for (const auto& [center, count, shift, expected] : cases)
        EXPECT_EQ(PartialDataDrivenPanel::CalculateRange(center, count, 6, shift), expected) << center << " " << count;
}

TEST_F(ListsTest, AWindowGrowsOnlyWhereThereIsMore) {
    Show(
        R"({"Name":"Frame","Size":[300,400],"Children":[{"Name":"List","At":"Fill","Image":{},"Mask":{},"ScrollView":{"Content":"Content"},
        "RectTransformStretchSize":{},"League":{"contentContainer":"Content","cellSize":50,"loadMoreCount":10},"Children":[
        {"Name":"Content","At":"TopBar","StackLayout":{"IsVertical":true},"ContentFitter":{"Vertical":"Preferred"}}]}]})");
    League& league = *canvas->Find("List")->Get<League>();
    league.cellTemplate = Parsed(
        R"({"Name":"Cell","Size":[0,0],"LayoutElement":{"PreferredHeight":50},"LetterCell":{"title":"Cell"},"Label":{}})");
    league.loadMoreTemplate = Parsed(
        R"({"Name":"More","Size":[0,0],"LayoutElement":{"PreferredHeight":50,"FlexibleWidth":1},"Image":{},"Button":{}})");
    // Without a registered source there is nothing to cut a window from, so the call throws and
    // the state stays readable as Error. Registering a source afterwards is enough to recover.
    EXPECT_THROW(league.UpdatePartialData(0), Core::InvalidOperationError);
    EXPECT_EQ(league.State(), PartialDataState::Error);
    league.RegisterPartialDataHandler(&league);

    // The first and last rows, "+" for a button.
    const auto shown = [&] {
        world.Steps(2);
        std::vector<std::string> rows;
        for (const auto& child : league.contentContainer->Children())
            if (child->IsActive()) rows.push_back(child->Name == "More" ? "+" : child->Get<LetterCell>()->Data().Title);
        std::string text;
        // Takes the first two and the last two active rows, so at least two must be shown. The
        // text up to the first space is cut off: "Letter 38" becomes "38". A "+" has no space, and
        // npos + 1 wraps to 0, which leaves it whole.
        for (size_t i : {size_t(0), size_t(1), rows.size() - 2, rows.size() - 1})
            text += rows[i].substr(rows[i].find(' ') + 1) + " ";
        return text;
    };
    league.UpdatePartialData(0);
    league.UpdatePartialData(40);
    // Window 38 to 45 of 100 letters: rows 38 to 44 with a button at each end, because there is
    // more on both sides.
    EXPECT_EQ(shown(), "+ 38 44 + ");
    EXPECT_EQ(league.State(), PartialDataState::Loaded);
    // A plain UpdateData does not move the window: the rows found after the next tap are 28 to 44
    // of the source, not these three letters.
    league.UpdateData(Letters(3));
    // What comes above is seen at once, and leaves the selection with its item.
    league.CurSelectedIndex = 2;
    league.ScrollRect()->SetNormalizedPosition({0, 1});
    const float place = ScreenBounds(*league.GetCellAtDataIndex(0)).Y;
    Tap(PlaceOf("More"));
    EXPECT_EQ(shown(), "+ 28 44 + ");
    // Ten rows came in above, so the letter at index 2 is now at 12. The view stays at the top, so
    // the new first row stands where the old first row stood.
    EXPECT_EQ(league.CurSelectedIndex, 12);
    EXPECT_NEAR(ScreenBounds(*league.GetCellAtDataIndex(0)).Y, place, 0.1);
    league.OnForwardLoadMore();
    EXPECT_EQ(shown(), "+ 28 54 + ");
    league.UpdatePartialData(98);
    // The window touches the end of the source, so there is no button below. At 0 the upper button
    // is missing in the same way.
    EXPECT_EQ(shown(), "+ 93 98 99 ");
    league.UpdatePartialData(0);
    EXPECT_EQ(shown(), "0 1 6 + ");
    // The window ends at 7 here. Nine loads of ten bring it to 97, and the tenth finds only three
    // more letters, so it must stop at 100.
    for (int i = 0; i < 10; ++i) league.OnForwardLoadMore();
    EXPECT_EQ(shown(), "0 1 98 99 ");
}

// ---- Sections ----

class LetterSections : public SectionScrollPanelController<Letter>, public IScrollPanelDataSource {
public:
    ItemList Items = Letters(7);
    ItemList GetData(ScrollPanel&) override { return Items; }
    // The panel is its own data source. It is set on waking, so it is in place before a test asks
    // for a reload.
    void OnWake() override { dataSource = this; }
    int NumberOfSections() override { return 3; }
    // Line counts 1 to 3 become sections 0 to 2. Seven letters split into 3, 2 and 2.
    int SectionIndexForModel(const Letter& letter) override { return letter.Lines - 1; }
    COMPONENT
};
DESCRIBE_COMPONENT(LetterSections, SectionScrollPanelController<Letter>)
END

TEST_F(ListsTest, SectionsHoldTheCellsOfTheirItems) {
    Show(R"({"Name":"List","Size":[300,200],"LetterSections":{"contentContainer":"List","space":[5,7]}})");
    LetterSections& list = *canvas->Find("List")->Get<LetterSections>();
    list.cellTemplate = Parsed(R"({"Name":"Cell","Size":[9,9],"LetterCell":{"title":"Cell"},"Label":{}})");
    list.sectionContainerTemplate = Parsed(R"({"Name":"Section","Size":[0,0],"GridLayout":{"Padding":{"Left":3}}})");
    // The second round shows that a reload replaces sections and cells instead of adding to them,
    // since the counts must stay the same.
    for (int round = 0; round < 2; ++round) {
        EXPECT_TRUE(list.SafeReloadData());
        ASSERT_EQ(list.Object().Children().size(), 3u);
        // Used here to look up the container of a section: the counts are those of the letters
        // alone. An index past the last section gives null.
        EXPECT_EQ(list.AddExtraCellForSectionContainer(0)->Children().size(), 3u);
        EXPECT_EQ(list.AddExtraCellForSectionContainer(2)->Children().size(), 2u);
        EXPECT_EQ(list.AddExtraCellForSectionContainer(3), nullptr);
    }
    onShown = [&](const Letter& letter) {
        if (letter.Title != "Letter 4") return;
        onShown = {};
        list.SafeReloadData();  // while a cell is filled
    };
    list.SafeReloadData();
    // One cell for each letter, although the outer reload had already made some when the inner one
    // began.
    EXPECT_EQ(list.allCells.size(), 7u);
    EXPECT_EQ(list.AddExtraCellForSectionContainer(1)->Children().size(), 2u);

    const GridLayout& section = *list.sectionContainers[0]->Get<GridLayout>();
    // The spacing comes from the panel's "space" setting, while the left padding of 3 is kept from
    // the section's template. The cell size is the section's too, not the 9 by 9 of the cell
    // template.
    EXPECT_EQ(std::tuple(section.CellSize, section.Spacing, section.Padding.Left),
              std::tuple(Vector2(92, 132.5f), Vector2(5, 7), 3.0f));
}

// ---- Every window ----

// A screen's cells, on the pieces that all screens share.
class MailRow : public GenericDataDrivenCellController<Letter> {
public:
    Handle<Label> title;
    Handle<Engine::Object> frame;
    void UpdateUi(const Letter& letter) override { title->SetText(letter.Title); }
    // The frame is the only sign of selection, and it is switched as a whole object, so the
    // template must bind "frame" for this to work.
    void EnableSelectionUi(bool selected) override { frame->SetActive(selected); }
    COMPONENT
};
DESCRIBE_COMPONENT(MailRow, GenericDataDrivenCellController<Letter>)
    MEMBERS(title, frame)
END

class Crate : public GenericGridDataDrivenCellController {
public:
    Handle<Label> title;
    Handle<Engine::Object> frame;
    void UpdateCell(const Item& item, int index) override {
        GenericGridDataDrivenCellController::UpdateCell(item, index);
        title->SetText(item.As<Letter>().Title);
    }
    void EnableSelectionUi(bool selected) override { frame->SetActive(selected); }
    COMPONENT
};
DESCRIBE_COMPONENT(Crate, GenericGridDataDrivenCellController)
    MEMBERS(title, frame)
END

class CommonListsTest : public ListsTest {
protected:
    // A long list beside a grid, on a panel.
    CommonListsTest() {
        Show(R"({"Use":"Common/Panel","Name":"Hold","Title":"Hold","Children":[{"Name":"Body",
            "StackLayout":{"IsVertical":false,"Spacing":"$SectionGap"},"Children":[
            {"Use":"Common/LongList","Name":"Mail","LetterRows":{"scrollList":"Mail","cellSize":"$RowHeight"}},
            {"Use":"Common/LongGrid","Name":"Crates","LetterGrid":{"scrollRect":"Crates","gridLayoutGroup":"Crates/Content"}}]}]})");
        rows = canvas->Find("Mail")->Get<LetterRows>();
        rows->cellTemplate = Parsed(
            R"({"Use":"Common/Row","Name":"Row","Icon":"icons/lamp","MailRow":{"title":"Text","frame":"Frame"}})");
        grid = canvas->Find("Crates")->Get<LetterGrid>();
        grid->defaultCellTemplate = Parsed(
            R"({"Use":"Common/Cell","Name":"Crate","Picture":"icons/star","Crate":{"title":"Text","frame":"Frame"}})");
    }
    Handle<LetterRows> rows;
    Handle<LetterGrid> grid;
};

TEST_F(CommonListsTest, ListsAndGridsFillWindowsOfEveryShape) {
    // Selected before there is any data, so the index has to be kept until the load brings the
    // letter it belongs to.
    rows->CurSelectedIndex = 2;
    rows->UpdateData(Letters(200, "Letter from the old beacon "));
    grid->CurSelectedIndex = 1;
    grid->UpdateData(Letters(100, "Crate "));
    const struct {
        const char* Name;
        int Width, Height;
        float Scale;  // small screens are held closer
    } windows[] = {{"ListsTablet", 1024, 768, 1}, {"ListsWide", 1260, 540, 0.75f}, {"ListsPhone", 844, 390, 0.75f}};
    for (const auto& window : windows) {
        // The canvas is given the window's height divided by its scale, so the phone's 390 at 0.75
        // becomes 520 units. A smaller scale thus leaves more units and draws things smaller than
        // a scale of 1 would need for the same height.
        Canvas::Of(*canvas)->ReferenceHeight = static_cast<float>(window.Height) / window.Scale;
        grid->scrollRect->SetNormalizedPosition({0, 1});
        SavePicture(window.Name, window.Width, window.Height);
        grid->scrollRect->SetNormalizedPosition({0, 0});
        world.Steps(2);
        ASSERT_TRUE(grid->CellInUse(99)) << window.Name;
        // The last crate must end exactly at the grid's lower edge in each window, although the
        // number and size of cells may differ with the shape.
        EXPECT_NEAR(ScreenBounds(grid->CellInUse(99)->Object()).Y, ScreenBounds(grid->Object()).Y, 0.5) << window.Name;
    }
}

TEST_F(CommonListsTest, OnlyATapPressesACellThatIsAButton) {
    rows->UpdateData(Letters(50));
    grid->UpdateData(Letters(500));
    Settle();
    int taps = 0, selections = 0;
    rows->OnCellSelectedEvent.Add([&](const Letter&) { ++selections; });
    grid->OnCellSelectedEvent.Add([&](const Letter&) { ++selections; });
    for (const char* name : {"Mail", "Crates"}) {
        const Vector2 place = PlaceOf(name, {0.2f, 0.5f});
        // The pointer hits some part of the cell, such as its picture or text, so the button is
        // searched upwards from there.
        Engine::Button& button = *Pointers::At(place)->GetInParents<Engine::Button>();
        button.Clicked.Add([&] { ++taps; });
        Pointer(Kind::PointerDown, place);
        EXPECT_EQ(button.Look(), Control::State::Pressed);
        Pointer(Kind::PointerMove, place + Vector2(0, 20));
        EXPECT_NE(button.Look(), Control::State::Pressed) << "while it scrolls";
        Pointer(Kind::PointerMove, place + Vector2(0, 30));  // further than a hand trembles
        Pointer(Kind::PointerUp, place + Vector2(0, 30));
        EXPECT_EQ(std::pair(taps, selections), std::pair(0, 0)) << name;
        Settle();
        // The drag has moved the cell, so its place is read again after the list has come to rest.
        const Vector2 there = ScreenBounds(button.Object()).Center();
        Tap(there);
        // One tap has to reach both the button and the list that selects the cell; neither may
        // swallow it for the other.
        EXPECT_EQ(std::pair(taps, selections), std::pair(1, 1)) << name;
        // Locking the button also keeps the list from selecting its cell, since neither counter
        // may move.
        button.SetInteractable(false);
        Tap(there);
        EXPECT_EQ(std::pair(taps, selections), std::pair(1, 1)) << name << ", locked";
        taps = selections = 0;
    }
}

TEST_F(CommonListsTest, MeasuredRowsHaveRoomForTheirTexts) {
    rows->dynamicHeight = true;
    std::string words;
    for (int i = 0; i < 40; ++i) words += "lantern ";
    rows->cellTemplate = Parsed(
        R"({"Use":"Common/Row","Name":"Row","MailRow":{"title":"Text","frame":"Frame"},"Children":[
            {"Name":"Texts","Children":[{"Name":"Text","Label":{"Style":{"MaxLines":9}}}]}]})");
    rows->UpdateData({{"Short"}, {words}, {"Short"}});
    world.Steps(2);
    // A row with a short text is 64 high. The second row holds forty words and must be taller than
    // that, so the third starts beyond 128.
    EXPECT_FLOAT_EQ(rows->scrollList->PositionOf(1), 64);
    EXPECT_GT(rows->scrollList->PositionOf(2), 64 + 64);
    const auto& row = dynamic_cast<MailRow&>(*rows->scrollList->ViewInSight(1));
    // Height alone could still be too small, so the text layout itself is asked whether it fits.
    EXPECT_FALSE(row.title->Layout().IsCramped());
}

// ---- Scroll views that move by themselves ----

TEST_F(ListsTest, ViewsSnapToElementsAndOpenAtAnEnd) {
    Show(R"({"Name":"List","Size":[300,200],"ScrollView":{"Content":"Content"},"ScrollRectSnap":{},
        "ScrollToBehaviour":{"scrollToDirection":"Bottom"},"Children":[{"Name":"Content","At":"TopBar","Size":[0,1200]}]})");
    const ScrollView& view = *canvas->Find("List")->Get<ScrollView>();
    // The view opens at the top and goes to its end only once frames have run, when the sizes are
    // known.
    EXPECT_NEAR(view.NormalizedPosition().y, 1, 1e-4);
    world.Steps(2);
    EXPECT_NEAR(view.NormalizedPosition().y, 0, 1e-4);

    ScrollRectSnap& snap = *view.Object().Get<ScrollRectSnap>();
    const auto place = [&](std::initializer_list<int> indices, int frames) {
        for (int index : indices) snap.SelectElement(index);
        world.Steps(frames, 0.1);
        return view.NormalizedPosition().y;
    };
    // The same object five times over, as only the number of elements matters here. Element i of n
    // lies at i / (n - 1), so element 2 of 5 is at 0.5.
    snap.UpdateElements(std::vector<Handle<Object>>(5, &snap.Object()));
    // Element 4 lies at 4 / 4 = 1. The view starts at 0, so one frame of 0.1 s brings it halfway.
    EXPECT_NEAR(place({4}, 1), 0.5, 1e-3);
    // Chosen while the first move is running: that move still ends at 1. Then the view goes to
    // element 2, the last valid choice, as 9 does not exist.
    EXPECT_NEAR(place({1, 3, 2, 9}, 1), 1, 1e-3);
    EXPECT_NEAR(place({}, 4), 0.5, 1e-3);
    snap.UpdateElements({&snap.Object()});
    // With a single element i / (n - 1) would divide by zero; the expected place is 0.
    EXPECT_NEAR(place({0}, 4), 0, 1e-3);
}

// ---- The pad's pointer ----

TEST_F(ListsTest, ThePadsPointerTakesThePlaceOfTheMouse) {
    InputModeController::SetInputMode(InputModeController::ControllerInputMode);
    Show(R"({"Name":"Ok","Position":[50,0],"Size":[40,40],"Image":{},"Button":{}})");
    Show(
        R"({"Name":"Pointer","At":"Fill","VirtualPointerController":{"virtualCursor":"Cursor","cursorContainer":"Pointer","cursorSensitivity":500,"doNotDestroyOnLoad":false},
        "Children":[{"Name":"Cursor","Size":[9,9]}]})");
    int clicks = 0;
    canvas->Find("Ok")->Get<Button>()->Clicked.Add([&] { ++clicks; });
    // While the pad is in charge, the mouse must not click.
    Tap("Ok");
    EXPECT_EQ(clicks, 0);

    const auto feed = [&](Kind what, std::string name, float amount) {
        InputEvent event;
        // An axis at 0 counts as released, so each push or press below is followed by a feed of 0.
        event.What = what, event.Text = std::move(name), event.Amount.x = amount, event.IsDown = amount > 0;
        Input::Feed(event);
        world.Steps(1);
    };
    feed(Kind::Axis, "JoystickLeftHorizontal", 1);
    feed(Kind::Axis, "JoystickLeftHorizontal", 0);
    VirtualPointerController& pointer = *VirtualPointerController::Instance();
    // One step at a sensitivity of 500 moves the cursor by 50, onto the centre of the button at
    // [50,0]. The camera point adds half of a 1920 by 1080 screen: 960 + 50 = 1010 and 540.
    EXPECT_EQ(pointer.VirtualCursorPosition(), Vector2(50, 0));
    EXPECT_LT(glm::distance(pointer.VirtualCursorCameraPoint(), Vector3(1010, 540, 0)), 0.01f);
    feed(Kind::PadButton, "JoystickSubmitButton", 1);
    feed(Kind::PadButton, "JoystickSubmitButton", 0);
    world.Steps(1);
    EXPECT_EQ(clicks, 1);
    feed(Kind::Axis, "JoystickLeftHorizontal", 1);
    world.Steps(50);
    // Fifty steps of 50 would lead to 2550, but the cursor stops at the edge, half of 1920 from
    // the centre.
    EXPECT_EQ(pointer.VirtualCursorPosition(), Vector2(960, 0));

    pointer.SetEnable(false);
    Tap("Ok");
    EXPECT_EQ(clicks, 2);
    // The input mode is shared by the whole program, so it is set back here for the tests that run
    // afterwards.
    InputModeController::SetInputMode(InputModeController::TouchInputMode);
}

}  // namespace
}  // namespace TenvoEngine
