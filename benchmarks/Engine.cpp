/*
 * Measures the engine's basics without a window: making objects from templates, waiting routines,
 * and frames with many widgets or long lists. Most benchmarks create a world, fill a canvas
 * through Widgets and pass a change to Frame, which times that change together with the step and
 * the gathering of draw lists. A world has to exist before anything is created in it, so it comes
 * first in each benchmark and in LongList.
 */
#include <algorithm>
#include <chrono>
#include <cmath>
#include <numeric>

#include "Engine/Canvas/Widgets.h"
#include "Engine/Routine.h"
#include "Engine/Template.h"
#include "Engine/World.h"
#include "Promise.h"
#include "TenvoEngine/Lists/GenericDataDrivenController.h"

using namespace Engine;

namespace {

// Has members of several kinds, among them numbers, a text, a handle and a signal, so that an
// instance has something of each to take over from its template.
class Widget : public Component {
public:
    int Width = 1, Height = 2;
    Core::Text Title = "Lamp";
    Color Tint;
    Handle<Widget> Next;
    Signal<> Clicked;
    COMPONENT
};
DESCRIBE_COMPONENT(Widget, Component)
    MEMBERS(Width, Height, Title, Tint, Next, Clicked)
END

}  // namespace

// A million seconds, so that no routine wakes up during the steps that are measured.
static Routine WaitLong() { co_await Wait(1e6); }

PROMISE("1,000 objects from a template of 10 components", "ms", 10) {
    World world;
    const auto made = Template::Parse(R"({"Name":"a"})", "bench");
    for (int i = 0; i < 10; ++i) const_cast<Object&>(made->Root()).Add<Widget>();
    // Clearing the world and the step after it are timed as well, so the result covers an object's
    // whole life.
    return Benchmarks::Microseconds([&] {
               for (int i = 0; i < 1000; ++i) made->Instantiate();
               world.Clear();
               world.Step(0.01);
           }) /
           1000;
}

PROMISE("a frame with 100,000 waiting routines", "ms", 0.1) {
    World world;
    for (int i = 0; i < 100'000; ++i) WaitLong();
    return Benchmarks::Microseconds([&] { world.Step(0.01); }) / 1000;
}

// Each instance is two objects, the widget and its label, hence half the count. Thirty columns of
// 62 and 48 rows of 22 take 1860 by 1056, which fits the screen, so all of them are visible.
// Number 31 lands in the second column and second row, at 62, -22. A count of 0 gives an empty
// canvas.
static Object& Widgets(int count) {
    Canvas::SetScreen({1920, 1080});
    Object& canvas = Object::Create("Canvas").Add<Canvas>().Object();
    const auto widget = Template::Parse(R"({"Name":"W","At":"TopLeft","Size":[60,20],"Image":{"Radius":4},"Button":{},
        "Children":[{"Name":"T","At":"Fill","Label":{"Text":"Lamp"}}]})",
                                        "bench");
    for (int i = 0; i < count / 2; ++i) widget->Instantiate(&canvas).SetPosition({i % 30 * 62, -(i / 30 % 48) * 22, 0});
    return canvas;
}

static double Frame(World& world, const std::function<void()>& change) {
    return Benchmarks::Microseconds([&] {
               change();
               world.Step(1.0 / 60);
               std::vector<const DrawList*> lists;
               Canvas::DrawAll(lists);
               Benchmarks::Keep(lists.size());
           }) /
           1000;
}

PROMISE("a frame of 2,000 visible widgets in which nothing changes", "ms", 0.3) {
    World world;
    Widgets(2000);
    return Frame(world, [] {});
}

PROMISE("a frame in which a list of 1,000 rows moves", "ms", 2) {
    World world;
    Object& canvas = Widgets(0);
    const auto list = Template::Parse(
        R"({"Name":"List","Size":[600,900],"Mask":{},"Image":{},"ScrollView":{"Content":"Content"},"Children":[
        {"Name":"Content","At":"TopBar","StackLayout":{"IsVertical":true},"ContentFitter":{"Vertical":"Preferred"}}]})",
        "list");
    const auto row = Template::Parse(
        R"({"Name":"Row","Size":[0,0],"LayoutElement":{"PreferredHeight":44,"FlexibleWidth":1},"Image":{},
        "Children":[{"Name":"T","At":"Fill","Label":{"Text":"Old Tern"}}]})",
        "row");
    ScrollView& view = list->Instantiate<ScrollView>(&canvas);
    for (int i = 0; i < 1000; ++i) row->Instantiate(view.Content.TryGet());
    // The first layout of all rows happens here and stays out of the measurement.
    world.Step(0.01);
    float place = 1;
    // Goes from 1 down to about 0.1 in steps of 0.001 and then jumps back to 1, so the list moves
    // in every frame.
    return Frame(world, [&] { view.SetNormalizedPosition({0, place = place > 0.1f ? place - 0.001f : 1}); });
}

// ---- A list of 100,000 rows ----

namespace {

class NumberRow : public TenvoEngine::GenericDataDrivenCellController<int> {
public:
    Handle<Label> Text;
    void UpdateUi(const int& number) override { Text->SetText(std::to_string(number)); }
    COMPONENT
};
DESCRIBE_COMPONENT(NumberRow, TenvoEngine::GenericDataDrivenCellController<int>)
    MEMBER(Text)
END

class NumberList : public TenvoEngine::GenericDataDrivenController<int> {
public:
    COMPONENT
};
DESCRIBE_COMPONENT(NumberList, TenvoEngine::GenericDataDrivenController<int>)
END

// The whole game takes part in the frames, drawing included.
struct LongList {
    LongList() { std::iota(Numbers.begin(), Numbers.end(), 0); }
    // Can be called again and again: the list of the last call is destroyed before a new one is
    // made.
    void Open() {
        if (List) List->Object().Destroy();
        List = &Frame->Instantiate<NumberList>(&Canvas);
        List->cellTemplate = *Row;
        List->UpdateData(Numbers);
    }

    // The order of the members matters, since Canvas creates its object in World. Inside this
    // struct the names Canvas and Frame mean these members, not the engine's class or the function
    // above.
    Engine::World World;
    Object& Canvas = Widgets(0);
    std::unique_ptr<Template> Frame = Template::Parse(
        R"({"Name":"List","Size":[600,900],"Mask":{},"Image":{},"ScrollView":{"Content":"Content"},"RowList":{},
        "NumberList":{"scrollList":"List","cellSize":44},"Children":[{"Name":"Content","At":"TopBar"}]})",
        "list");
    std::unique_ptr<Template> Row = Template::Parse(
        R"({"Name":"Row","Size":[0,44],"Image":{},"ScrollableObject":{},"NumberRow":{"Text":"T"},
        "Children":[{"Name":"T","At":"Fill","Label":{}}]})",
        "row");
    Handle<NumberList> List;
    std::vector<int> Numbers = std::vector<int>(100'000);
};

}  // namespace

PROMISE("a list of 100,000 rows opens", "ms", 5) {
    LongList shown;
    return Frame(shown.World, [&] { shown.Open(); });
}

PROMISE("the longest frame while a list of 100,000 rows is flung", "ms", 4) {
    LongList shown;
    shown.Open();
    shown.World.Step(0.01);
    // Flung five times, at other places of the list. The best time of each step leaves out what the machine does
    // besides.
    std::vector<double> steps(300, INFINITY);
    for (int fling = 0; fling < 5; ++fling)
        for (size_t step = 0; step < steps.size(); ++step) {
            const auto start = std::chrono::steady_clock::now();
            // 440 is ten rows of 44, so every step brings ten new rows. Step 5 of fling 2 goes to
            // 4005 * 440 = 1,762,200, and the furthest one, 8299 * 440, still lies within the
            // 4,400,000 of the list.
            shown.List->scrollList->SetScrollPosition(static_cast<float>(fling * 2000 + static_cast<int>(step)) * 440);
            shown.World.Step(1.0 / 60);
            std::vector<const DrawList*> lists;
            Canvas::DrawAll(lists);
            const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
            steps[step] = std::min(steps[step], time.count());
        }
    // A step that is slow in each fling stays in the result, while a single hiccup is gone by the
    // minimum.
    return *std::ranges::max_element(steps);
}
