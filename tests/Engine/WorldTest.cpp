/*
 * Checks how a world runs objects, components and routines: the order of hooks, what destroying
 * does to handles and coroutines, how failures are contained, and where rectangles end up. Diary
 * and Ember append words to the shared string events as things happen, and the tests compare the
 * whole text, so a missing, doubled or misplaced call shows. The WorldTest fixture clears that
 * string before each test, and Take empties it again, so an expectation covers only what came
 * since the last Take.
 */
#include <gtest/gtest.h>

#include "Engine/Routine.h"
#include "Engine/TestWorld.h"

namespace Engine {
namespace {

std::string events;

// Writes down its hooks.
class Diary : public Component {
public:
    std::string Mark = "d";
    std::function<void()> InUpdate;

    void OnWake() override { events += Mark + ":wake "; }
    void OnEnable() override { events += Mark + ":enable "; }
    void OnStart() override { events += Mark + ":start "; }
    void Update() override {
        events += Mark + ":update ";
        if (InUpdate) InUpdate();
    }
    void OnDisable() override { events += Mark + ":disable "; }
    void OnDestroy() override { events += Mark + ":destroy "; }

    // Writes before it waits, so the call itself already leaves "0 " in the events without any
    // step.
    Routine Count(int times) {
        for (int i = 0; i < times; ++i) {
            events += std::to_string(i) + " ";
            co_await Wait(1);
        }
        events += "end ";
    }
    Routine CountTwice() {
        co_await Count(1);
        co_await Count(1);
        events += "both ";
    }
    Routine StopsItself() {
        // Lives in the coroutine's frame, so its destructor tells the moment when that frame goes.
        struct Bell {
            ~Bell() { events += "bell "; }
        } bell;
        co_await NextFrame();
        // The frame cannot go while its own code is running. It runs on to the next co_await and
        // ends there, which gives "still bell " and not the last word.
        Routine::StopAll(*this);
        events += "still ";
        co_await NextFrame();
        events += "never ";
    }
    COMPONENT
};

DESCRIBE_COMPONENT(Diary, Component)
END

class WorldTest : public testing::Test {
protected:
    WorldTest() { events.clear(); }
    std::string Take() { return std::exchange(events, {}); }
    TestWorld world;
};

TEST_F(WorldTest, CallsTheHooksInTheirOrder) {
    Object& object = Object::Create("lamp");
    Diary& diary = object.Add<Diary>();
    EXPECT_EQ(Take(), "d:wake d:enable ");
    // Adding to an active object wakes and enables at once, but the start waits for the next step
    // and so sees the new mark.
    diary.Mark = "x";  // its maker's set-up comes before its start
    world.Steps(1);
    EXPECT_EQ(Take(), "x:start x:update ");
    object.SetActive(false);
    // A hidden object gets no update, so this step writes nothing, and the start is not repeated
    // afterwards.
    world.Steps(1);
    object.SetActive(true);
    EXPECT_EQ(Take(), "x:disable x:enable ");
    object.Destroy();
    world.Steps(1);
    EXPECT_EQ(Take(), "x:disable x:destroy ");
}

TEST_F(WorldTest, WakesWhatIsHiddenAtItsFirstActivation) {
    Object& parent = Object::Create("panel");
    parent.SetActive(false);
    Object::Create("button", &parent).Add<Diary>();
    EXPECT_EQ(Take(), "");
    parent.SetActive(true);
    EXPECT_EQ(Take(), "d:wake d:enable ");
}

TEST_F(WorldTest, HandlesTellWhenTheirTargetIsGone) {
    Object& parent = Object::Create("panel");
    Handle<Object> child = &Object::Create("button", &parent);
    Handle<Diary> diary = &child->Add<Diary>();
    parent.Destroy();
    // Without any step in between, the handles to the child and to its component are empty as soon
    // as the parent is destroyed.
    EXPECT_FALSE(child);
    EXPECT_FALSE(diary);
    EXPECT_EQ(diary.TryGet(), nullptr);
    try {
        // Using an empty handle throws, and the message names the source file of the use.
        diary->Update();
        FAIL();
    } catch (const DestroyedError& error) {
        const std::string way = error.what();
        EXPECT_NE(way.find("tests/Engine/WorldTest.cpp:"), std::string::npos) << way;
    }
    EXPECT_TRUE(world.Roots().empty());
}

TEST_F(WorldTest, GoesOnWhereOneCallFails) {
    Diary& first = Object::Create("a").Add<Diary>();
    Diary& second = Object::Create("b").Add<Diary>();
    // The failure in a must not keep b from its update in the same step. Two steps leave a single
    // line, so the second failure adds none.
    first.InUpdate = [] { throw std::runtime_error("no oil"); };
    // Destroys its object from inside its own update, which the world has to survive; only a
    // remains as a root.
    second.InUpdate = [&] { second.Object().Destroy(); };
    world.Steps(2);
    ASSERT_EQ(world.Log().size(), 1u);
    EXPECT_EQ(world.Log()[0], "a, Diary.Update: no oil");
    EXPECT_EQ(world.Roots().size(), 1u);
}

TEST_F(WorldTest, RoutinesWaitAndEndWithTheirOwner) {
    Diary& diary = Object::Create("lamp").Add<Diary>();
    Take();
    // The returned routine is dropped, yet it goes on running. It needs two waits of one second
    // and is over within the 25 steps, or 2.5 seconds, while Count(100) is still busy.
    diary.CountTwice();
    EXPECT_EQ(Take(), "0 ");
    const Routine counting = diary.Count(100);
    world.Steps(25);
    EXPECT_NE(Take().find("both"), std::string::npos);
    EXPECT_TRUE(counting.IsRunning());
    diary.Object().SetActive(false);
    EXPECT_FALSE(counting.IsRunning());
}

TEST_F(WorldTest, ARoutineMayStopItself) {
    Diary& diary = Object::Create("lamp").Add<Diary>();
    // A routine may be started on a disabled component; it runs here all the same.
    diary.SetEnabled(false);
    Take();
    diary.StopsItself();
    world.Steps(3);
    EXPECT_EQ(Take(), "still bell ");
}

static Routine Sleep() { co_await NextFrame(); }

class Ember : public Component {
public:
    // Destroys again what may already be on its way out, so that "ash " would come twice if the
    // end were told twice.
    void OnDisable() override { Destroy(); }
    void OnDestroy() override { events += "ash "; }
    Routine Glow() {
        events += "glow ";
        co_await NextFrame();
        events += "late ";
    }
    Routine BurnOut() {
        // After this frame the routine destroys its own object and still runs on. Glow gets as far
        // as its first co_await, and BurnOut does not come back from Sleep although that one has
        // no component to end with, hence "ash glow ".
        co_await NextFrame();
        Object().Destroy();
        Glow();
        co_await Sleep();
        events += "later ";
    }
    COMPONENT
};

DESCRIBE_COMPONENT(Ember, Component)
END

TEST_F(WorldTest, TheEndIsToldOnceAndNoRoutineOutlivesIt) {
    Object::Create("fire").Add<Ember>().BurnOut();
    world.Steps(3);
    EXPECT_EQ(Take(), "ash glow ");
}

static Routine WaitForever(bool& ended) {
    struct Bell {
        bool& Ended;
        ~Bell() { Ended = true; }
    } bell{ended};
    // Nobody completes this, so only the end of the world can destroy the frame and set the flag.
    co_await Pending<int>();
}

TEST(Routine, EndsWithItsWorld) {
    bool ended = false;
    {
        TestWorld world;
        WaitForever(ended);
    }
    EXPECT_TRUE(ended);
}

TEST(World, AtItsEndOneObjectMayTakeAnotherAlong) {
    Handle<Object> kept;
    {
        TestWorld world;
        kept = &Object::Create("kept");
        world.Keep(*kept);
        // A shared_ptr made with a deleter calls it even for a null pointer. The local copy goes
        // before the world does, so the last one is in the Diary's InUpdate and destroys the kept
        // object while the world is being taken down.
        const std::shared_ptr<void> last(nullptr, [kept](void*) { kept->Destroy(); });
        Object::Create("scene").Add<Diary>().InUpdate = [last] {};
    }
    EXPECT_FALSE(kept);
}

static Operation<int> Twice(Pending<int> number) { co_return 2 * co_await number; }
static Routine Tell(Operation<int> number) { events += std::to_string(co_await number) + " "; }

TEST_F(WorldTest, AnOperationGivesItsResultOrEndsThoseWhoWait) {
    const Pending<int> answered, givenUp;
    const Routine told = Tell(Twice(answered)), lost = Tell(Twice(givenUp));
    // The answer passes through Twice to Tell within this call, as 2 * 21, with no step needed.
    // Giving up ends both waiting coroutines in the same way, and also one that begins to wait
    // afterwards.
    answered.Complete(21);
    EXPECT_EQ(Take(), "42 ");
    EXPECT_TRUE(lost.IsRunning());
    givenUp.GiveUp();
    EXPECT_FALSE(lost.IsRunning());
    const Routine late = Tell(Twice(givenUp));
    EXPECT_FALSE(late.IsRunning());
    EXPECT_EQ(Take(), "");
}

TEST_F(WorldTest, ResolvesRectanglesBelowTheirParents) {
    Object& panel = Object::Create("panel");
    panel.SetSize({200, 100});
    Object& bar = Object::Create("bar", &panel);
    bar.SetAnchors({0, 1}, {1, 1});
    bar.SetPivot({0.5f, 1});
    bar.SetSize({-20, 30});
    // The anchors span the panel's upper edge, so the width is 200 - 20 = 180 and the height just
    // 30. The rectangle is measured from the pivot at its top middle, hence -90 and -30, and that
    // pivot lies 50 above the panel's centre.
    EXPECT_EQ(bar.Rectangle(), (Rectangle{-90, -30, 180, 30}));
    EXPECT_TRUE(NearlyEqual(bar.WorldPosition(), Vector3(0, 50, 0)));
    panel.SetSize({400, 200});
    panel.SetPosition({10, 0, 0});
    EXPECT_EQ(bar.Rectangle().Width, 380);
    EXPECT_TRUE(NearlyEqual(bar.WorldPosition(), Vector3(10, 100, 0)));
    Object& other = Object::Create("other");
    other.SetScale(Vector3(2));
    // With true the bar keeps its place in the world, though the new parent scales by 2.
    bar.SetParent(&other, true);
    EXPECT_TRUE(NearlyEqual(bar.WorldPosition(), Vector3(10, 100, 0)));
}

}  // namespace
}  // namespace Engine
