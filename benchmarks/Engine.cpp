#include "Engine/Routine.h"
#include "Engine/Template.h"
#include "Engine/World.h"
#include "Promise.h"

using namespace Engine;

namespace {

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

static Routine WaitLong() { co_await Wait(1e6); }

PROMISE("1,000 objects from a template of 10 components", "ms", 10) {
    World world;
    const auto made = Template::Parse(R"({"Name":"a"})", "bench");
    for (int i = 0; i < 10; ++i) const_cast<Object&>(made->Root()).Add<Widget>();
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
