/*
 * Steps a small world through time and compares particles, lent effects, trails, lines, feedback,
 * sounds and widgets with numbers that follow from their settings. The fixture keeps a camera that
 * faces the plane z = 0, and Make turns JSON text into live objects whose components the tests
 * then reach for. Time is given by hand: a step without a length lasts 0.1 s, so the number of
 * steps before an expectation belongs to the reckoning. The last tests put whole scenes into
 * picture files, and there the fixture still asks for an empty log.
 */
#include <array>
#include <glm/geometric.hpp>

#include "Engine/Audio/AudioSource.h"
#include "Engine/Canvas/ProgressBar.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Effects/EffectPool.h"
#include "Engine/Effects/Feedback.h"
#include "Engine/Effects/Lines.h"
#include "Engine/Effects/Particles.h"
#include "Engine/Figures/SkeletonRenderer.h"
#include "Engine/Platform/Game.h"
#include "Engine/ScreenTest.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Stage/PostEffects.h"
#include "Engine/Stage/Sprites.h"
#include "Engine/Stage/WorldCanvas.h"

namespace Engine {
namespace {

// Gives each test its own camera and, at its end, a look at the log. The world and the list of
// templates come with the base class, so they exist before eye is made and are still there when
// the destructor below runs.
class EffectsTest : public ScreenTest {
protected:
    EffectsTest() {
        eye.Object().SetPosition({0, 0, -100});
        eye.FieldOfView = 52;
    }
    // One message logged during a test is enough to fail it here. It has to be EXPECT: an ASSERT
    // returns from its function with a value, which a destructor does not allow.
    ~EffectsTest() override { EXPECT_EQ(world.Log(), std::vector<std::string>()); }
    // A thing of the world, as a template text tells.
    Object& Make(std::string_view text) {
        // The fixture's list holds the template until the test is over, not just until this call
        // returns.
        templates.push_back(Template::Parse(text, "test"));
        return templates.back()->Instantiate();
    }

    // This initialiser runs before the body of the constructor, which already moves the camera.
    Camera& eye = Object::Create("Camera").Add<Camera>();
};

// ---- Particles ----

TEST_F(EffectsTest, ParticlesComeFlyAndEnd) {
    // The numbers are chosen to be counted by hand: a burst without a time comes at 0 s, the other
    // at 0.5 s, and the rate adds 20 a second for one second. A lifetime of 2 s outlasts the
    // duration, so nothing dies while new ones are still coming.
    ParticleSystem& system = *Make(R"({"Name": "Steam", "ParticleSystem": {
        "Duration": 1, "Rate": 20, "Bursts": [{"Count": 5}, {"Time": 0.5, "Count": 10}], "Lifetime": 2, "Speed": 10}})")
                                  .Get<ParticleSystem>();
    // Two steps are 0.2 s: 5 from the first burst and 20 * 0.2 = 4 from the rate make 9.
    world.Steps(2);
    EXPECT_EQ(system.Count(), 9u);  // 5 at once, 20 in a second
    // At 1 s there are 5 + 20 + 10 = 35. The system has stopped playing by then, although its
    // particles are still in the air.
    world.Steps(8);
    EXPECT_EQ(system.Count(), 35u);
    EXPECT_FALSE(system.IsPlaying());
    EXPECT_NEAR(system.WorldBounds().Max.y, 10, 2) << "the first ones have flown upwards for a second";
    // This brings the clock to 3.1 s. The last particle was born at 1 s and lives for 2 s, so by
    // now it is gone too.
    world.Steps(21);
    EXPECT_EQ(system.Count(), 0u);

    // The same second of play would bring 35 again, but Most caps the living ones at 12.
    system.Most = 12;
    system.Play();
    world.Steps(10);
    EXPECT_EQ(system.Count(), 12u);
    system.Clear();
    EXPECT_EQ(system.Count(), 0u);
}

// Play and Stop reach the systems of the children as well, unless their argument is true; then
// they act on the one system alone. Both systems loop, so neither can end by itself and blur the
// result.
TEST_F(EffectsTest, WhatLiesBelowPlaysAlongUnlessOneActsAlone) {
    Object& fire = Make(R"({"Name": "Fire", "ParticleSystem": {"IsLooped": true, "PlaysAtOnce": false},
        "Children": [{"Name": "Smoke", "ParticleSystem": {"IsLooped": true, "PlaysAtOnce": false}}]})");
    ParticleSystem &flames = *fire.Get<ParticleSystem>(), &smoke = *fire.Find("Smoke")->Get<ParticleSystem>();
    // Both states are compared as one pair, the flames first, so a failure shows them together.
    const auto playing = [&] { return std::pair(flames.IsPlaying(), smoke.IsPlaying()); };
    EXPECT_EQ(playing(), std::pair(false, false));
    // Called by its name, without an argument, Play takes the smoke along.
    CallAction(flames, "Play");
    EXPECT_EQ(playing(), std::pair(true, true));
    flames.Stop(true);
    EXPECT_EQ(playing(), std::pair(false, true));
    flames.Play(true);
    smoke.Stop();
    EXPECT_EQ(playing(), std::pair(true, false));
}

// Compares the bounds of a hundred particles with the area they start in. Size 0 keeps the
// particles' own extent out of the bounds, and the lifetime of 9 s keeps all of them alive through
// both steps.
TEST_F(EffectsTest, ParticlesStartInTheirAreaOrOnAnotherGraphicAndMayStayBehind) {
    Object& room = Make(R"({"Name": "Room", "Position": [100, 0, 0], "ParticleSystem": {
        "Shape": "Box", "Area": [40, 10, 0], "Bursts": [{"Count": 100}], "Lifetime": 9, "Size": 0}})");
    Object& wall = Object::Create("Wall");
    wall.SetPosition({0, 50, 0});
    // One triangle with the corners (0, 0), (0, 8) and (4, 0). With the wall at y = 50, its
    // particles must lie between (0, 50) and (4, 58).
    wall.Add<MeshRenderer>().SetMesh(std::make_shared<Mesh>(Mesh{{{0, 0, 0}, {0, 8, 0}, {4, 0, 0}}, {}, {0, 1, 2}}));
    ParticleSystem& current = Object::Create("Current").Add<ParticleSystem>();
    current.Shape = EmitterShape::Graphic;
    current.Source = wall.Get<MeshRenderer>();
    current.Bursts = {{0, 100}};
    current.Lifetime = Vector2(9), current.Size = Vector2(0);
    // Without this, the cloud would move along with its object, as that of the room does below.
    current.StaysBehind = true;
    world.Steps(1);
    // The starting points are scattered, so the outermost ones only come near the edges; a
    // distance below 3 from each corner is close enough.
    const auto isAround = [](const Box& box, Vector2 min, Vector2 max) {
        return glm::distance(Vector2(box.Min), min) < 3 && glm::distance(Vector2(box.Max), max) < 3;
    };
    // An area 40 wide and 10 high around x = 100 reaches from 80 to 120 and from -5 to 5.
    EXPECT_TRUE(isAround(room.Get<ParticleSystem>()->WorldBounds(), {80, -5}, {120, 5}));
    EXPECT_TRUE(isAround(current.WorldBounds(), {0, 50}, {4, 58}));
    // Both objects move after their particles are out. The room's cloud goes 100 to the left with
    // it, while the other stays on the wall though its object went 30 to the right.
    room.SetPosition({0, 0, 0});
    current.Object().SetPosition({30, 0, 0});
    world.Steps(1);
    EXPECT_TRUE(isAround(room.Get<ParticleSystem>()->WorldBounds(), {-20, -5}, {20, 5}));
    EXPECT_TRUE(isAround(current.WorldBounds(), {0, 50}, {4, 58}));
}

TEST_F(EffectsTest, ParticlesFlyOverACanvasToo) {
    Show(R"({"Name": "Stars", "Size": [0, 0], "ParticleGraphic": {
        "Bursts": [{"Count": 9}], "Duration": 0.1, "Lifetime": 1, "Speed": 50, "Size": 20}})");
    // Lets a step pass, draws the canvases and counts particles by their corners, four to each.
    // Nine particles are 36 vertices.
    const auto shapes = [&] {
        world.Steps(1);
        std::vector<const DrawList*> lists;
        Canvas::DrawAll(lists);
        return lists.front()->Vertices.size() / 4;
    };
    EXPECT_EQ(shapes(), 9u);
    // With the steps inside shapes this makes 1.3 s, more than the lifetime of 1 s after a
    // duration of 0.1 s.
    world.Steps(11);
    EXPECT_EQ(shapes(), 0u);
}

// Follows one effect through the pool: taken, given back, taken again, and destroyed with its
// borrower. An object on loan belongs to one borrower at a time, and it must come out of the pool
// as if it were new.
TEST_F(EffectsTest, APoolLendsOutWhatCameBack) {
    Object &room = Object::Create("Room"), &other = Object::Create("Other");
    // Set before anything is taken, because the effect gets its layer from the object it is lent
    // to.
    room.SetLayer(3);
    Object& fire = EffectPool::Take("Effects/Fire", room, {0, -20, 0}, {2, 1, 1});
    EXPECT_EQ(fire.WorldPosition(), Vector3(0, -20, 0));
    EXPECT_EQ(fire.Layer(), 3);
    EXPECT_TRUE(fire.Get<ParticleSystem>()->IsPlaying());
    // The first one is still on loan, so a second has to be made.
    EXPECT_NE(&EffectPool::Take("Effects/Fire", other), &fire);
    EffectPool::Release(fire);
    EXPECT_FALSE(fire.IsActive());
    // Giving back the same object twice is an error. Otherwise the pool would hold it twice and
    // could lend it to two borrowers.
    EXPECT_THROW(EffectPool::Release(fire), Core::InvalidOperationError);
    EXPECT_EQ(&EffectPool::Take("Effects/Fire", other), &fire);
    // Its first loan had stretched it to (2, 1, 1); nothing of that may be left.
    EXPECT_EQ(fire.Placement().Scale, Vector3(1));
    // Both effects were lent to this object and go down with it. The pool must notice that and
    // hand out a living one.
    other.Destroy();
    EXPECT_FALSE(EffectPool::Take("Effects/Fire", room).IsDestroyed());
    const Object& burst = EffectPool::PlayOnce("Effects/Explosion", room);
    EXPECT_TRUE(burst.IsActive());
    // PlayOnce gives the effect back by itself, here within 7 * 0.5 = 3.5 s.
    world.Steps(7, 0.5);
    EXPECT_FALSE(burst.IsActive());

    Object& early = EffectPool::PlayOnce("Effects/Explosion", room);
    world.Steps(4, 0.5);
    // Given back by hand after 2 s, before its time is up, and lent again at once. The second loan
    // comes from Take, which sets no end to it.
    EffectPool::Release(early);
    EXPECT_EQ(&EffectPool::Take("Effects/Explosion", room), &early);
    // Now 4 s have passed since PlayOnce, more than the 3.5 s after which the burst above was
    // back. If the old timer still counted, it would switch off the new loan.
    world.Steps(4, 0.5);
    EXPECT_TRUE(early.IsActive()) << "the time of an earlier loan is over, not that of this one";
}

// ---- Trails ----

TEST_F(EffectsTest, ATrailFollowsAndFadesAway) {
    // The missile flies 10 units in each step of 0.1 s, so a trail of 0.5 s is 50 units long: from
    // 90, where it ends up, back to 40.
    Object& missile = Make(R"({"Name": "Missile", "Trail": {"Time": 0.5, "Style": {"Widths": [2, 0]}}})");
    const Trail& trail = *missile.Get<Trail>();
    for (int i = 0; i < 10; ++i) {
        missile.SetPosition({static_cast<float>(i) * 10, 0, 0});
        world.Step(0.1);
    }
    EXPECT_NEAR(trail.WorldBounds().Min.x, 40, 1) << "where it was half a second ago";
    EXPECT_NEAR(trail.WorldBounds().Max.x, 90, 1);
    // After 0.6 s at rest even the youngest stretch is older than 0.5 s. What is left may be
    // nothing at all or a mere point.
    world.Steps(6);
    EXPECT_TRUE(trail.LocalBounds().IsEmpty() || trail.LocalBounds().Size().x < 1);
}

// The second and third points are the same, so the piece between them has no direction of its own
// from which to reckon the width.
TEST_F(EffectsTest, ALineKeepsItsWidthWhereAPointStandsTwice) {
    Make(R"({"Name": "Rope", "LineRenderer": {"Points": [[-9, 0, 0], [0, 0, 0], [0, 0, 0], [9, 0, 0]]}})");
    const std::vector<Vertex>& corners = StagePainter::Draw(eye).Vertices;
    // Two corners for each of the four points. It is an ASSERT because the loop below needs a
    // first corner to compare with. The line runs along x at height 0, so the absolute y of a
    // corner stands for half the width.
    ASSERT_EQ(corners.size(), 8u);
    for (const Vertex& corner : corners)
        EXPECT_NEAR(std::abs(corner.Position.y), std::abs(corners.front().Position.y), 1e-4f);
}

// ---- Feedback ----

TEST_F(EffectsTest, FeedbackMovesThingsAndGivesThemBack) {
    // Three steps run side by side for one second. The first names no course and gets one that
    // rises to 1 halfway and falls back to 0; the course [0, 1] of the second ends at its full
    // value, so that its movement stays.
    Object& sailor = Make(R"({"Name": "Sailor", "Position": [5, 0, 0], "FeedbackPlayer": {"Steps": [
        {"Label": "Position-X", "What": "Move", "Range": [10, 0, 0], "OtherRange": [-4, 0, 0], "Duration": 1},
        {"What": "Move", "Range": [0, 2, 0], "Duration": 1, "Course": [0, 1]},
        {"What": "Grow", "Range": 1, "Duration": 1}]}})");
    FeedbackPlayer& player = *sailor.Get<FeedbackPlayer>();
    const auto place = [&] { return Vector2(sailor.Placement().Position); };
    const auto isAt = [&](Vector2 wanted) { return glm::distance(place(), wanted) < 0.01f; };
    // The argument is the strength. Halfway through, x is 5 + 10 * 1 * 0.5 = 10, y is 2 * 0.5 *
    // 0.5 = 0.5, and the scale is 1 + 1 * 0.5 = 1.5.
    player.Play(0.5f);
    world.Steps(5);
    EXPECT_TRUE(isAt({10, 0.5f})) << place().x << ", " << place().y;
    EXPECT_NEAR(sailor.Placement().Scale.x, 1.5f, 0.01f);
    // The player may only add its own share and take it away again. If it wrote back the position
    // it started from, this step to the side would be lost.
    sailor.SetPosition(sailor.Placement().Position + Vector3(1, 0, 0));  // it walks on meanwhile
    // The course of x is back at 0, which leaves 5 + 1 = 6. That of y ends at 1 and leaves 2 * 0.5
    // = 1.
    world.Steps(6);
    EXPECT_TRUE(isAt({6, 1})) << place().x << ", " << place().y;
    EXPECT_FALSE(player.IsPlaying());

    // Every second time OtherRange holds: halfway, x is 6 - 4 = 2. At full strength, y is 1 + 2 *
    // 0.5 = 2.
    CallAction(player, "Play");  // the second time
    world.Steps(5);
    EXPECT_TRUE(isAt({2, 2})) << place().x << ", " << place().y;
    // Stopped halfway, the steps take back what they had added, y included, and the sailor stands
    // where this round began.
    player.Stop();
    EXPECT_TRUE(isAt({6, 1})) << place().x << ", " << place().y;

    // The third time it is the turn of Range again, which is now -10.
    player.Find("Position-X")->Range.x *= -1;
    // Backwards, 0.1 s in means 0.9 of the course. For x that is 0.2, so 6 - 10 * 0.2 = 4; for y
    // it is 1 + 2 * 0.9 = 2.8.
    player.PlayReversed();
    world.Steps(1);
    EXPECT_TRUE(isAt({4, 2.8f})) << place().x << ", " << place().y;
    EXPECT_EQ(player.Find("Position-Y"), nullptr);
}

// The course [1] shakes at full strength to the very end, so the way back to the start does not
// come from fading out. It is looked at after 0.22 s, while it shakes, and after 0.66 s, past its
// 0.5 s.
TEST_F(EffectsTest, WhatShookStandsWhereItStood) {
    Object& ship = Make(R"({"Name": "Ship", "Position": [5, 0, 0], "FeedbackPlayer": {"Steps": [
        {"What": "Shake", "Range": [3, 3, 0], "Duration": 0.5, "Course": [1]}]}})");
    ship.Get<FeedbackPlayer>()->Play();
    world.Steps(2, 0.11);
    EXPECT_GT(glm::distance(ship.Placement().Position, Vector3(5, 0, 0)), 0.1f);
    world.Steps(4, 0.11);
    EXPECT_LT(glm::distance(ship.Placement().Position, Vector3(5, 0, 0)), 1e-4f);
}

// Covers the steps that write a text, blink and play a sound, and then that switching off the
// object clears all of it away.
TEST_F(EffectsTest, FeedbackSaysWhatHappened) {
    Object& room = Make(R"({"Name": "Room", "SpriteRenderer": {"Color": "#808080"}, "FeedbackPlayer": {"Steps": [
        {"What": "Text", "Text": "-27", "Range": [0, 8, 0], "Duration": 1, "Made": "Effects/FloatingText"},
        {"What": "Blink", "Color": "#FFFFFF", "Speed": 1, "Duration": 2, "Course": [1]},
        {"What": "Sound", "Text": "interface/RewardReveal"}]}})");
    FeedbackPlayer& player = *room.Get<FeedbackPlayer>();
    // Changed before Play, since the label gets its text when the step begins.
    player.Find(FeedbackKind::Text)->Text = "MISS";
    player.Play();
    // At 0.4 s the blink is in its white part and the text is on its way up to 8. The room's
    // AudioSource is not in the template; the sound step brought it.
    world.Steps(4);
    const Label* label = room.GetInChildren<Label>();
    ASSERT_TRUE(label);
    EXPECT_EQ(label->Text(), "MISS");
    EXPECT_GT(label->Object().WorldPosition().y, 2);
    EXPECT_TRUE(room.Get<AudioSource>()->IsPlaying());
    EXPECT_EQ(room.Get<SpriteRenderer>()->Color(), (Color{1, 1, 1}));
    world.Steps(3);
    EXPECT_NE(room.Get<SpriteRenderer>()->Color(), (Color{1, 1, 1}));
    // At 0.7 s both text and blink are still under way. Ending them early must remove the label,
    // even from a search that includes inactive objects, and give back the grey: 128 / 255 is
    // about 0.5.
    room.SetActive(false);
    EXPECT_EQ(room.GetInChildren<Label>(true), nullptr);
    EXPECT_NEAR(room.Get<SpriteRenderer>()->Color().R, 0.5f, 0.01f);
}

// ---- Sound ----

TEST_F(EffectsTest, AnObjectPlaysOneLoopAndManySounds) {
    // An object has room for one loop, whatever its kind, beside any number of single sounds. The
    // kinds given here, idle, work and move, serve to stop sounds by group.
    AudioSource& source = Object::Create("Drone").Add<AudioSource>();
    const int hum = source.Play({.Path = "interface/RewardReveal", .IsLooped = true}, "idle");
    const int knock = source.Play({.Path = "cached/error", .Volume = 0.5f}, "work");
    const int bell = source.PlayOneOf({"interface/League"}, true, "move");
    EXPECT_FALSE(Audio::IsPlaying(hum)) << "the new loop takes its place";
    EXPECT_TRUE(Audio::IsPlaying(knock) && Audio::IsPlaying(bell));
    // The source's volume multiplies that of each sound: 0.5 * 0.5 = 0.25.
    source.SetVolume(0.5f);
    EXPECT_FLOAT_EQ(Audio::Volume(knock), 0.25f);
    source.StopKind("move");
    EXPECT_TRUE(Audio::IsPlaying(knock) && !Audio::IsPlaying(bell));
    // The knock is still playing, and nobody would be left to stop it once its source is gone.
    source.Object().Destroy();
    EXPECT_FALSE(Audio::IsPlaying(knock));
}

// ---- Widgets in the world ----

constexpr const char* Sign =
    R"({"Name": "Sign", "Position": [0, 0, 0], "Size": [40, 20], "CanvasGroup": {}, "WorldCanvas": {},
    "StackLayout": {"IsVertical": true, "ExpandsHeight": true, "ExpandsWidth": true}, "Children": [
      {"Name": "Title", "Size": [0, 0], "Label": {"Text": "Galley", "Style": {"Size": 6}}},
      {"Name": "Rush", "Size": [0, 0], "LayoutElement": {"MinHeight": 10}, "Image": {"Color": "#F4B740"}, "Button": {}}]})";

// Taps on a sign that is turned by 50 degrees, so a hit is found only if the touch is carried
// through the camera onto the slanted plane. The sign reaches from -20 to 20 and from -10 to 10 in
// its own space, with the title above the button.
TEST_F(EffectsTest, WidgetsWorkInTheWorld) {
    Canvas::SetScreen({1000, 1000});
    Object& sign = Make(Sign);
    sign.SetRotation(Quaternion(glm::radians(Vector3(0, 50, 0))));
    int clicks = 0;
    sign.Find("Rush")->Get<Button>()->Clicked.Add([&] { ++clicks; });
    // The layout is done in a step. Before it, the button still has its size of 0 and could not be
    // hit.
    world.Steps(1);
    EXPECT_FLOAT_EQ(sign.Find("Rush")->Rectangle().Width, 40) << "laid out";
    // Takes a point in the sign's own space by way of the world to the screen, taps there and
    // returns the clicks of this tap alone, since exchange sets the count back to 0.
    const auto tap = [&](Vector3 point) {
        Tap(Vector2(eye.WorldToScreenPoint(sign.ToWorld(point))));
        return std::exchange(clicks, 0);
    };
    EXPECT_EQ(tap({-18, -8, 0}), 1);
    EXPECT_EQ(tap({18, -2, 0}), 1);
    EXPECT_EQ(tap({0, 8, 0}), 0) << "the title";
    EXPECT_EQ(tap({24, -5, 0}), 0) << "beside it";
    // A group that takes no input holds for the button below it as well. The point tapped is one
    // that the button covers.
    sign.Get<CanvasGroup>()->IsInteractable = false;
    EXPECT_EQ(tap({0, -5, 0}), 0);
}

// The bar is 50 wide and full at 100, so its width is half of the value shown. That value moves
// towards the real one by 100 a second: 20 after 0.2 s, which is a width of 10.
TEST_F(EffectsTest, ABarMovesToItsValue) {
    Object& object = Make(
        R"({"Name": "Bar", "Size": [50, 4], "WorldCanvas": {}, "ProgressBar": {"Speed": 100, "Value": 50, "Fill": "Fill"},
        "Children": [{"Name": "Fill", "At": "Fill", "Image": {"Color": "#56C7B2"}}]})");
    ProgressBar& bar = *object.Get<ProgressBar>();
    const auto width = [&] { return object.Find("Fill")->Rectangle().Width; };
    world.Steps(2);
    EXPECT_NEAR(width(), 10, 0.01f);
    // After 1.1 s it could have come to 110, but it stops at the value 50, which is a width of 25.
    world.Steps(9);
    EXPECT_NEAR(width(), 25, 0.01f);
    // A value beyond the full 100 is accepted, but the fill must not grow beyond the bar.
    bar.SetValue(200);
    bar.SetShownValue(90);
    world.Steps(5);
    EXPECT_NEAR(width(), 50, 0.01f) << "never more than full";
}

// Draws into a small window and reads the pixels back. The red light covers the whole view, while
// the blue sign, 200 away from the camera, covers only about 5 pixels in the middle. The calls
// build on one another: effects stay switched on until they are changed.
TEST_F(EffectsTest, GroupsFadeWhatStandsInTheWorld) {
    Window window({"test", 100, 100, false});
    Make(R"({"Name": "Room", "Position": [0, 0, 100], "CanvasGroup": {"Alpha": 0.5}, "Children": [
        {"Name": "Glow", "LightSpot": {"Radius": 10000, "Color": "#FF0000"}},
        {"Name": "Sign", "Size": [10, 10], "WorldCanvas": {"Order": 1}, "Image": {"Color": "#0000FF"}}]})");
    // Each call steps the world and draws one frame, which matters for the motion blur below. The
    // pixels come in rows of 100 with 4 bytes each, so (10, 10) starts at byte (10 * 100 + 10) * 4
    // = 4040.
    const auto seen = [&](int x, int y) {
        world.Step(0.1);
        DrawScreen(window, {0, 0, 0, 1});
        const std::vector<uint8_t> pixels = window.ReadPixels();
        const uint8_t* pixel = &pixels[(static_cast<size_t>(y) * 100 + x) * 4];
        return std::array<int, 3>{pixel[0], pixel[1], pixel[2]};
    };
    // Rounding and blending may cost a few steps of the 255.
    const auto isNear = [](std::array<int, 3> a, std::array<int, 3> b) {
        return std::ranges::equal(a, b, [](int x, int y) { return std::abs(x - y) < 4; });
    };
    // Half of the red is 128. In the middle the blue sign, itself at half strength, lies over it:
    // 128 of blue, and 64 left of the red.
    EXPECT_TRUE(isNear(seen(10, 10), {128, 0, 0}));
    EXPECT_TRUE(isNear(seen(50, 50), {64, 0, 128}));
    world.FindFirst<CanvasGroup>()->SetAlpha(1);
    EXPECT_TRUE(isNear(seen(50, 50), {0, 0, 255}));

    PostEffects& lens = Object::Create("Lens").Add<PostEffects>();
    // Each effect has a switch, a strength and a colour. At -1 the colours go and brightness
    // stays: red counts for about 0.3 of it, so 255 turns into 77 in each channel.
    lens.Effects.Set("ColorAdjustments", {true, -1, {}});
    lens.Effects.Set("Vignette", {false, 50, {0, 1, 0}});
    EXPECT_TRUE(isNear(seen(10, 10), {77, 77, 77})) << "without colours";
    lens.Effects["Vignette"].IsActive = true;
    EXPECT_TRUE(isNear(seen(3, 3), {0, 255, 0})) << "the corner";

    // A second object with the same effect, but weaker. The two are not added up: strength 50
    // beats strength 1, and the corner stays green.
    PostEffects& jump = Object::Create("Jump").Add<PostEffects>();
    jump.Effects.Set("Vignette", {true, 1, {0, 0, 1}});
    jump.Effects.Set("Bloom", {true, 0.1f, {}});
    EXPECT_TRUE(isNear(seen(3, 3), {0, 255, 0})) << "the strongest of each holds";
    jump.Object().Destroy();

    // Everything else is switched off, so that the blur alone decides the next pixels.
    for (auto& [name, effect] : lens.Effects) effect.IsActive = false;
    lens.Effects.Set("MotionBlur", {true, 0.5f, {}});
    EXPECT_TRUE(isNear(seen(10, 10), {249, 0, 0}));
    // With nothing left to draw, each frame keeps half of the one before: 249 becomes 125, and
    // then 62.
    world.FindFirst<CanvasGroup>()->SetAlpha(0);
    EXPECT_TRUE(isNear(seen(10, 10), {125, 0, 0})) << "a trace of what was there";
    EXPECT_TRUE(isNear(seen(10, 10), {62, 0, 0}));
}

// ---- Pictures for people ----

// Three of them at different moments, each in a room or in front of the sky.
struct Moments {
    const char* Effect;
    // Null leaves out the rooms, and the effect stands in front of the sky.
    const char* Room;
    float Height;  // of the effect, above the floor of the room
    // How long each of the three has been alive, in seconds, when the picture is taken. They must
    // lie between 1/60 and 1, since the scene runs for one second in steps of 1/60.
    std::array<float, 3> Ages{0.15f, 0.4f, 0.9f};
};
constexpr Moments effects[] = {{"Fire", "RoomBunkRoom1", 2},
                               {"Smoke", nullptr, 5},
                               {"Dust", "RoomBoiler1", 2, {0.1f, 0.3f, 0.6f}},
                               {"Explosion", nullptr, 25, {0.1f, 0.4f, 0.9f}},
                               {"Teleport", "RoomBunkRoom1", 12, {0.3f, 0.6f, 0.9f}},
                               {"RoomBuild", "prefab_construction2x2", 25},
                               {"Rush", "RoomSignalLamp1", 10, {0.2f, 0.45f, 0.7f}},
                               {"Emp", "RoomSignalLamp1", 25}};

// Makes one picture for each effect, showing it at three ages side by side, 65 apart.
TEST_F(EffectsTest, EveryEffectHasItsPicture) {
    eye.Object().SetPosition({90, -25, -72});
    for (const Moments& shown : effects) {
        Object& stage = Object::Create("Stage");
        for (int i = 0; i < 3 && shown.Room; ++i) {
            Object& room = Template::Load("Stage/Room")->Instantiate(&stage);
            room.SetPosition({i * 65, 0, 0});
            room.Get<LayeredPicture>()->SetPicture(shown.Room);
        }
        // Counts down the steps that are left before the picture. An effect of age 0.4 is made
        // when 0.4 * 60 = 24 steps remain, so the oldest is made first and all three reach their
        // ages together.
        for (int left = 60; left > 0; --left) {
            // The floor of a room is 48 below its origin, so a height of 2 becomes y = -46. The -1
            // in z brings the effect in front of the room.
            for (int i = 0; i < 3; ++i)
                if (left == static_cast<int>(shown.Ages[i] * 60))
                    Template::Load(std::string("Effects/") + shown.Effect)
                        ->Instantiate(&stage)
                        .SetPosition({25 + i * 65, shown.Height - 48, -1});
            world.Step(1.0 / 60);
        }
        std::string name = shown.Effect;
        // RoomBuild is saved as effect-roombuild.
        std::ranges::transform(name, name.begin(), [](char letter) { return static_cast<char>(std::tolower(letter)); });
        SavePicture("effect-" + name, 1300, 460);
        // The rooms and effects are children of the stage, so the next picture starts without
        // them.
        stage.Destroy();
    }
}

// One room with a sailor for each shader property, set to a value at which its effect shows. The
// names must match those of the shader.
TEST_F(EffectsTest, WhatBefallsThingsHasItsPicture) {
    eye.Object().SetPosition({133, -50, -135});
    constexpr std::pair<const char*, float> states[] = {{"_BurnFade", 1},
                                                        {"_FrozenFade", 1},
                                                        {"_PoisonFade", 1},
                                                        {"_GlitchFade", 1},
                                                        {"_HologramFade", 1},
                                                        {"_Saturation", 0},
                                                        {"_SineGlowFade", 1},
                                                        {"_FullGlowDissolveFade", 0.5f},
                                                        {"_FullAlphaDissolveFade", 0.5f},
                                                        {"_Alphadither", 0.5f},
                                                        {"_InnerOutlineFade", 0.188f},
                                                        {"_OutlineWidth", 0.5f}};
    int place = 0;
    for (const auto& [name, value] : states) {
        // Six to a row: number 7 stands at x = 1 * 45 and y = 1 * -52, the second place in the
        // second row.
        const Vector3 corner(place % 6 * 45, place / 6 * -52, 0);
        ++place;
        Object& room = Template::Load("Stage/Room")->Instantiate();
        room.SetPosition(corner);
        room.SetScale(Vector3(0.8f));
        room.Get<LayeredPicture>()->SetPicture("RoomBoiler1");
        // Made after its room, so that the very last sailor is also the last root of the world;
        // the end of this test finds it that way.
        Object& sailor = Object::Create("Sailor");
        // At a scale of 0.8 the floor lies about 48 * 0.8 = 38 below the corner.
        sailor.SetPosition(corner + Vector3(24, -38, -1));
        sailor.Add<SkeletonRenderer>().SetOrder(30);
        for (StageGraphic* graphic : {room.Get<StageGraphic>(), sailor.Get<StageGraphic>()}) {
            // The edge colour is set for every state, though only the dissolving one is named
            // after it. Its parts may go above 1.
            graphic->SetValues({{ShaderProperty(name), Vector4(value)},
                                {ShaderProperty("_FullGlowDissolveEdgeColor"), {0.7f, 7, 12, 0}}});
        }
    }
    // Around the whole figure: the outlines of all its parts lie below it.
    StageGraphic& last = *world.Roots().back()->Get<StageGraphic>();
    last.SetMaterials({std::make_shared<Material>(Material{"Effects"}), std::make_shared<Material>()});
    SavePicture("effects-materials", 1500, 700);
}

// Puts signs, a bar, lines, a trail and a shield into one picture. The second sign is turned by 45
// degrees, to show text and layout at a slant.
TEST_F(EffectsTest, LinesAndTextsInTheWorldHaveTheirPicture) {
    eye.Object().SetPosition({0, 0, -90});
    Make(Sign).SetPosition({-45, 22, 0});
    Object& turned = Make(Sign);
    turned.SetPosition({-45, -10, 0});
    turned.SetRotation(Quaternion(glm::radians(Vector3(0, 45, 0))));
    // The inner bar is laid out at 240 wide and scaled by 0.2, which makes 48 and fits the canvas
    // of 50.
    Make(R"({"Name": "Bar", "Position": [0, 25, 0], "Size": [50, 5], "WorldCanvas": {}, "Children": [
        {"Use": "Common/Bar", "Name": "Bar", "Size": [240, 36], "Scale": 0.2, "Text": "Boiler", "Value": "12 min", "Filled": 0.6}]})");
    Make(R"({"Name": "Beam", "LineRenderer": {"IsLight": true, "Order": 3, "Points": [[-20, -30, 0], [60, 0, 0]],
        "Style": {"Widths": [2], "Colors": ["#FFF8E0", "#F4B740"]}}})");
    Make(R"({"Name": "Way", "Size": [10, 10], "Position": [30, -15, 0], "WorldCanvas": {}, "LineGraphic": {
        "Points": [[-30, -10], [0, -10], [0, 20], [30, 20]], "Width": 1.5, "Resolution": 6, "Color": "#56C7B2", "IsTouchable": false}})");
    Object& missile = Make(R"({"Name": "Missile", "Trail": {"Time": 0.8, "IsLight": true,
        "Style": {"Widths": [4, 0], "Colors": ["#FFE9B0", "#F58C3B", "#EC6A5000"]}}})");
    Make(
        R"({"Name": "Shield", "Position": [48, 8, 0], "SpriteRenderer": {"IsLight": true, "Picture": "effects/shield", "Color": "#56C7B2",
        "Shader": "Shield", "Values": {"_enableRipple": 1, "_impactPoint": [72, 18, 0, 0], "_impactRippleDirection": [0.9, 0.5, 0, 0]}}})");
    // One second of flight in an arc from (-60, -40), highest at y = -10 about halfway. The trail
    // keeps 0.8 s, so its first fifth has faded when the picture is taken.
    for (int i = 0; i < 60; ++i) {
        const float part = static_cast<float>(i) / 60;
        missile.SetPosition({-60 + 100 * part, -40 + 30 * std::sin(part * 3), 0});
        world.Step(1.0 / 60);
    }
    SavePicture("effects-lines", 1280, 720);
}

}  // namespace
}  // namespace Engine
