/*
 * Builds objects from JSON templates in a TestWorld and checks the copies, the error messages, the
 * changes of scene and the lines in the log. Latch offers a member of each kind that the tests
 * fill in: a number, a signal, a list of handles and a single handle. Stage notes during its own
 * wake how many roots the world has. Tests that instantiate or load make their world first, while
 * the parsing errors need none, as they come before anything is instantiated.
 */
#include <gtest/gtest.h>

#include "Core/Files.h"
#include "Engine/TestWorld.h"

namespace Engine {
namespace {

class Latch : public Component {
public:
    int Turns = 1;
    Signal<> Opened;
    std::vector<Handle<Latch>> Others;
    Handle<Engine::Object> Sign;
    // The count goes up before the signal, so whoever listens sees the new number.
    void Open() { ++Turns, Opened(); }
    void Set(int turns) { Turns = turns; }
    COMPONENT
};

DESCRIBE_COMPONENT(Latch, Component)
    MEMBERS(Turns, Opened, Others, Sign)
    ACTION(Open)
    ACTION(Set)
    FORMER_NAME(Turns, _turnCount)
    FORMER_NAME(Sign, Plate)
END

TEST(Template, MakesCopiesWhoseReferencesStayInside) {
    TestWorld world;
    // References are names, either alone as in Chain or as a path that begins with the root, as in
    // Door/Sign. Each copy must resolve them to its own children.
    const auto door = Template::Parse(R"({"Name": "Door", "At": "Fill", "Size": [-10, -20],
        "Latch": {"Turns": 3, "Others": ["Chain"], "Sign": "Door/Sign"},
        "Children": [
            {"Name": "Sign", "Active": false, "Latch": {"Opened": ["Open", {"Do": "Set", "On": "Chain", "With": 7}]}},
            {"Name": "Chain", "Latch": {}}]})",
                                      "door");
    Latch& first = door->Instantiate<Latch>();
    Latch& second = door->Instantiate<Latch>();
    EXPECT_EQ(first.Turns, 3);
    EXPECT_EQ(first.Others[0]->Object().Parent(), &first.Object());
    EXPECT_EQ(second.Sign->Parent(), &second.Object());
    EXPECT_FALSE(first.Sign->IsActive());
    EXPECT_EQ(first.Object().Placement().Size, Vector2(-10, -20));
    // Takes out the binding to Open, so that Set on Chain with 7 is what remains. Raising the
    // signal then turns the second door's chain from 1 to 7, and the first door's chain keeps its
    // 1.
    second.Sign->Get<Latch>()->Opened.Bindings.erase(second.Sign->Get<Latch>()->Opened.Bindings.begin());
    CallAction(*second.Sign->Get<Latch>(), "Open");
    EXPECT_EQ(second.Others[0]->Turns, 7);
    EXPECT_EQ(first.Others[0]->Turns, 1);
    EXPECT_TRUE(world.Log().empty());
}

TEST(Template, ReadsFieldsByTheirFormerNames) {
    TestWorld world;
    // Both keys and the named child go through FORMER_NAME: _turnCount fills Turns, and Plate
    // fills Sign with the object Brass.
    const auto door = Template::Parse(R"({"Name": "Door", "Latch": {"_turnCount": 4, "Plate": "Brass"},
        "Children": [{"Name": "Brass"}]})",
                                      "door");
    Latch& latch = door->Instantiate<Latch>();
    EXPECT_EQ(latch.Turns, 4);
    ASSERT_TRUE(latch.Sign);
    EXPECT_EQ(latch.Sign->Parent(), &latch.Object());
    EXPECT_EQ(latch.ToJson().find("_turnCount"), std::string::npos);
}

TEST(Template, TellsWhereAFileIsWrong) {
    // Each message is sought inside the error's text. Lines count from 1 and children from 0, so a
    // Hinge in the first child on the third line gives x:3 and Children.0.Hinge.
    const struct {
        const char *Text, *Message;
    } cases[] = {
        {"{\"Name\": \"a\",\n \"Latch\": {\"Turn\": 1}}", "x:2: Latch: has no member Turn"},
        {"{\"Name\": \"a\",\n\n \"Children\": [{\"Hinge\": {}}]}",
         "x:3: Children.0.Hinge: neither a setting nor a component"},
        {"{\"At\": \"Upstairs\"}", "x:1: At: unknown place Upstairs"},
        {"{\"Name\": \"a\",\n \"Latch\": {\"Sign\": \"Bell\"\n}}", "x:2: a, Latch.Sign: there is no object Bell"},
        {"{\n\"Latch\": {\"Opened\": \"Fly\"}}", "x:2: Latch, Latch.Opened: there is no action Fly"}};
    for (const auto& [text, message] : cases) {
        try {
            Template::Parse(text, "x");
            // Reports without leaving the test, so the other cases still run.
            ADD_FAILURE() << text << " was read";
        } catch (const Core::FormatError& error) {
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
        }
    }
}

class Stage : public Component {
public:
    size_t RootsAtWake = 0;
    // Counted while the scene is being loaded, which shows whether the old roots had gone by then.
    void OnWake() override { RootsAtWake = World::Current().Roots().size(); }
    COMPONENT
};

DESCRIBE_COMPONENT(Stage, Component)
END

static Routine Travel(std::string path, std::vector<Handle<Object>>& arrivals) {
    // The path is a parameter by value because the coroutine needs it after the caller has gone
    // on. A failed load still resumes here, with an empty handle.
    arrivals.push_back(co_await LoadSceneLater(path));
}

TEST(Scene, ReplacesWhatIsNotKeptAtOnceOrInTheNextFrame) {
    TestWorld world;
    Core::WriteFile(testing::TempDir() + "stage.json", R"({"Name": "Stage", "Stage": {}})");
    Template::SetFolder(testing::TempDir());
    std::vector<Object*> told;
    world.SceneLoaded.Add([&](Object& scene) { told.push_back(&scene); });
    // Handles, not references, since the test asks them later whether their objects still exist.
    const Handle<Object> kept = &Object::Create("kept"), old = &Object::Create("old");
    world.Keep(*kept);

    const Handle<Object> first = &LoadScene("stage");
    EXPECT_EQ(first->Get<Stage>()->RootsAtWake, 2u);  // itself and what is kept
    EXPECT_TRUE(kept);
    EXPECT_FALSE(old);
    EXPECT_EQ(world.Scene.TryGet(), first.TryGet());
    EXPECT_EQ(told, std::vector{first.TryGet()});

    std::vector<Handle<Object>> arrivals;
    Travel("stage", arrivals);
    // The call alone replaces nothing; the old scene lives until the next step.
    EXPECT_TRUE(first);
    world.Steps(1);
    EXPECT_FALSE(first);
    ASSERT_EQ(arrivals.size(), 1u);
    EXPECT_EQ(arrivals[0].TryGet(), world.Scene.TryGet());
    EXPECT_EQ(told.size(), 2u);
    EXPECT_TRUE(world.Log().empty());

    // A scene that cannot be found leaves the present one in place and costs one line in the log.
    Travel("nowhere", arrivals);
    world.Steps(1);
    ASSERT_EQ(arrivals.size(), 2u);
    EXPECT_FALSE(arrivals[1]);
    EXPECT_TRUE(arrivals[0]);
    EXPECT_EQ(world.Log().size(), 1u);
    // The folder is shared by all tests of the process and would otherwise stay the temporary one.
    Template::SetFolder("content/templates");
}

TEST(Template, MissingOnesCostOneLineInTheLog) {
    TestWorld world;
    EXPECT_EQ(Template::Load("no/such"), nullptr);
    EXPECT_EQ(Template::Load("no/such"), nullptr);
    EXPECT_EQ(world.Log().size(), 1u);
}

}  // namespace
}  // namespace Engine
