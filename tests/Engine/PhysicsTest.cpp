/*
 * Checks rays and capsules against colliders, bodies under gravity, impulses and moving parents,
 * triggers, even steps, and touches on colliders and on widgets in the world. One fixture builds
 * boxes and casts rays along Z; a second adds a camera and writes pointer events down as text, so
 * that a test can tap and compare the whole sequence. Rays answer at once, while bodies and
 * triggers need the world to be stepped first.
 */
#include "Engine/Physics/Physics.h"

#include <glm/ext/quaternion_trigonometric.hpp>
#include <glm/geometric.hpp>

#include "Engine/Canvas/Widgets.h"
#include "Engine/ScreenTest.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Sprites.h"

namespace Engine {
namespace {

class PhysicsTest : public ScreenTest {
protected:
    // On a screen of 100 by 100 the middle is {50, 50}, which the touches below count on.
    PhysicsTest() { Canvas::SetScreen({100, 100}); }
    ~PhysicsTest() override {
        // Gravity is static and would carry over into the next test, so it is put back here. The
        // log is checked in the same place for both fixtures, so a test that expects a line in it
        // cannot use them.
        Physics::Gravity = {0, -9.81f, 0};
        EXPECT_EQ(world.Log(), std::vector<std::string>());
    }
    BoxCollider& Box(std::string name, Vector3 position, Vector3 size, Object* parent = nullptr) {
        Object& object = Object::Create(std::move(name), parent);
        object.SetPosition(position);
        BoxCollider& box = object.Add<BoxCollider>();
        box.Size = size;
        return box;
    }
    // Along Z through a point, from ten units before the origin.
    static std::string Met(float x = 0, float y = 0, LayerMask layers = {}) {
        // The ray covers z from -10 to 90, and an empty string means that it met nothing.
        const auto hit = Physics::Cast({{x, y, -10}, {0, 0, 1}}, 100, layers);
        return hit ? hit->Collider->Object().Name : "";
    }
};

// No step is taken between a change and the next cast: moving, scaling, changing layers and
// switching off must all count immediately.
TEST_F(PhysicsTest, RaysMeetWhatStandsThereAtThisMoment) {
    BoxCollider& far = Box("far", {0, 0, 5}, Vector3(2));
    EXPECT_EQ(Met(), "far");
    BoxCollider& near = Box("near", {0, 0, 2}, Vector3(2));
    EXPECT_EQ(Met(), "near") << "added";
    near.Object().SetPosition({3, 0, 0});
    EXPECT_EQ(Met(), "far") << "moved";
    // Two wide around x 3, the box spans 2 to 4 and is met at 3.9. At half the width it spans 2.5
    // to 3.5 and is missed.
    EXPECT_EQ(Met(3.9f), "near");
    near.Object().SetScale({0.5f, 1, 1});
    EXPECT_EQ(Met(3.9f), "") << "made smaller";
    near.Object().SetPosition({0, 0, 0});
    near.Object().SetLayer(LayerNumber("Ghosts"));
    EXPECT_EQ(Met(0, 0, LayerMask::Of({"Default"})), "far");
    EXPECT_EQ(Met(0, 0, LayerMask::Of({"Ghosts"})), "near");
    near.IsTrigger = true;
    EXPECT_EQ(Met(), "far") << "a trigger lets it through";
    far.SetEnabled(false);
    EXPECT_EQ(Met(), "") << "switched off";
    const Ray ray{{0, 0, -10}, {0, 0, 1}};
    // The front face is at z 4, which is 14 from the start at z -10, so a reach of 13.9 falls just
    // short.
    EXPECT_FLOAT_EQ(far.Cast(ray).value().Distance, 14) << "asked alone, it answers all the same";
    EXPECT_FALSE(far.Cast(ray, 13.9f));
    far.SetEnabled(true);
    far.Object().Destroy();
    EXPECT_EQ(Met(), "") << "destroyed";
}

TEST_F(PhysicsTest, AHitTellsPlaceAndSide) {
    Object& ship = Object::Create("ship");
    ship.SetScale({-2, 2, 2});  // mirrored
    ship.SetRotation(glm::angleAxis(glm::radians(90.0f), Vector3(0, 1, 0)));
    Box("room", {5, 0, 0}, {2, 4, 6}, &ship);
    // Within the ship the room spans x 4 to 6. The scale of -2 makes that -8 to -12, and the
    // quarter turn about Y takes negative x to positive z, so it stands at z 8 to 12 and its side
    // at 12 is met first. The tolerance is 0.1 because floats near a million are 0.0625 apart.
    const RayHit hit = Physics::Cast({{1, 1, 1e6f}, {0, 0, -1}}).value();
    EXPECT_LT(glm::distance(hit.Point, {1, 1, 12}), 0.1f) << hit.Point.z;
    EXPECT_LT(glm::distance(hit.Normal, {0, 0, 1}), 1e-4f);
}

TEST_F(PhysicsTest, MeshesAreMetWhereTheirTrianglesAre) {
    // A roof: its ridge is two units nearer than its eaves.
    const auto roof =
        std::make_shared<Mesh>(Mesh{{{-2, -2, 0}, {-2, 2, 0}, {0, 2, -2}, {0, -2, -2}, {2, -2, 0}, {2, 2, 0}},
                                    {},
                                    {0, 1, 2, 0, 2, 3, 3, 2, 5, 3, 5, 4}});
    Object& object = Object::Create("roof");
    object.Add<MeshRenderer>().SetMesh(roof);
    // No mesh is given to the collider, so it goes by the renderer's until SetMesh below.
    MeshCollider& collider = object.Add<MeshCollider>();
    for (const float mirror : {1.0f, -1.0f}) {
        object.SetScale({mirror, 1, 1});
        // The roof drops 2 units over a width of 2, so at x 1 it is at z -1. It is symmetric, so
        // the same numbers hold when mirrored, but mirroring reverses the winding of its triangles
        // and the normal must still face the ray.
        const RayHit hit = Physics::Cast({{1, 0, -1000}, {0, 0, 1}}).value();
        EXPECT_NEAR(hit.Point.z, -1, 1e-3f);
        EXPECT_LT(glm::distance(hit.Normal, glm::normalize(Vector3(1, 0, -1))), 1e-4f);
        // At z -0.5 the slope is at x -1.5, which is 1.5 from the start and beyond the reach of 1.
        EXPECT_FALSE(Physics::Cast({{-3, 0, -0.5f}, {1, 0, 0}}, 1)) << "too short";
        EXPECT_FALSE(Physics::Cast({{1.9f, 0, -1}, {0, 1, 0}})) << "through the box, past the roof";
    }
    // The loop leaves the scale at -1, so this triangle lies between x -5 and -6.
    collider.SetMesh(std::make_shared<Mesh>(Mesh{{{5, 0, 0}, {5, 1, 0}, {6, 0, 0}}, {}, {0, 1, 2}}));
    EXPECT_EQ(Met(-5.2f, 0.2f), "roof") << "its new mesh, mirrored";
    EXPECT_EQ(Met(), "");
}

TEST_F(PhysicsTest, ACapsuleFindsWhatItTouches) {
    Box("wall", {0, 0, 5}, {4, 4, 0.5f});
    Box("beside", {6, 0, 5}, {1, 1, 1});
    const auto found = Physics::FindAround({0, 0, 0}, {0, 0, 10}, 1);
    ASSERT_EQ(found.size(), 1u);
    EXPECT_EQ(found[0]->Object().Name, "wall");
    // The capsule's round end reaches z 3.5 + 1 = 4.5, short of the wall's front at 4.75.
    EXPECT_TRUE(Physics::FindAround({0, 0, 0}, {0, 0, 3.5f}, 1).empty());
}

TEST_F(PhysicsTest, BodiesFallLieStillAndFallOn) {
    BoxCollider& floor = Box("floor", {0, -1, 0}, {20, 2, 20});
    RigidBody& crate = Box("crate", {0, 4, 0}, Vector3(2)).Object().Add<RigidBody>();
    const auto height = [&] { return crate.Object().WorldPosition().y; };
    world.Steps(30, 1.0 / 60);
    // Half a second of falling takes about 1.23 off the height of 4; the tolerance leaves room for
    // moving in steps.
    EXPECT_NEAR(height(), 4 - 9.81 / 2 * 0.5 * 0.5, 0.2);
    world.Steps(360, 1.0 / 60);
    EXPECT_NEAR(height(), 1, 0.05);
    const int64_t changes = Object::WorldChanges();
    world.Steps(10, 1.0 / 60);
    EXPECT_EQ(Object::WorldChanges(), changes) << "at rest nothing changes";
    // The crate is at rest by now, so losing its floor has to wake it.
    floor.SetEnabled(false);
    world.Steps(30, 1.0 / 60);
    EXPECT_LT(height(), 0.5f) << "the floor is gone";

    crate.IsFrozen = true;
    const float held = height();
    world.Steps(30, 1.0 / 60);
    EXPECT_NEAR(height(), held, 0.2);
    crate.IsFrozen = false;
    crate.HasGravity = false;
    crate.Object().SetPosition({0, 10, 0});
    crate.Mass = 2;
    // An impulse of 6 on a mass of 2 gives 3 units a second, hence x 3 after one second. That the
    // height stays at 10 also shows that no falling speed is left from before the freeze.
    crate.AddImpulse({6, 0, 0});
    world.Steps(60, 1.0 / 60);
    EXPECT_NEAR(crate.Object().WorldPosition().x, 3, 0.1);
    EXPECT_NEAR(height(), 10, 0.01);
}

TEST_F(PhysicsTest, BodiesTumbleBelowMirroredThings) {
    Object& ship = Object::Create("ship");
    ship.SetScale({-1, 1, 1});
    RigidBody& weapon = Box("weapon", {5, 0, 0}, {4, 1, 1}, &ship).Object().Add<RigidBody>();
    weapon.HasGravity = false;
    weapon.AngularVelocity = {0, 0, glm::radians(90.0f)};
    world.Steps(60, 1.0 / 60);
    EXPECT_LT(glm::distance(weapon.Object().WorldPosition(), {-5, 0, 0}), 0.01f);
    // The mirrored ship makes the weapon's X axis start as {-1, 0, 0} in the world. A quarter turn
    // about the world's Z takes it to {0, -1, 0}; turning in the ship's own space would end at {0,
    // 1, 0}.
    const Vector3 along(weapon.Object().WorldMatrix()[0]);
    EXPECT_LT(glm::distance(along, {0, -1, 0}), 0.1f) << along.x << " " << along.y;
}

TEST_F(PhysicsTest, BodiesGoAlongWithWhatTheyBelongTo) {
    Object& ship = Object::Create("ship");
    RigidBody& weapon = Box("weapon", {0, 0, 0}, {1, 1, 1}, &ship).Object().Add<RigidBody>();
    weapon.HasGravity = false;
    weapon.Velocity = {0, 6, 0};
    for (int i = 1; i <= 60; ++i) {
        // The ship jumps one unit before each step and must carry the weapon along, while the
        // weapon's own speed adds 6 upwards over the second.
        ship.SetPosition({i, 0, 0});
        world.Steps(1, 1.0 / 60);
    }
    EXPECT_LT(glm::distance(weapon.Object().WorldPosition(), {60, 6, 0}), 0.3f) << weapon.Object().WorldPosition().y;
}

TEST_F(PhysicsTest, TriggersTellWhoComesAndGoes) {
    BoxCollider& door = Box("door", {0, 0, 0}, Vector3(2));
    door.IsTrigger = true;
    std::vector<std::string> told;
    door.Entered.Add([&](Collider& other) { told.push_back("+" + other.Object().Name); });
    door.Left.Add([&](Collider& other) { told.push_back("-" + other.Object().Name); });
    // Overlaps the door from the start but has no body, so it is not told.
    Box("wall", {0.5f, 0, 0}, Vector3(1));
    BoxCollider& visitor = Box("visitor", {9, 0, 0}, Vector3(1));
    visitor.Object().Add<RigidBody>().IsKinematic = true;
    // Outside, in, still in, out, in again: staying inside from 1 to 0 tells nothing new.
    // Switching the visitor off afterwards counts as leaving.
    for (const float x : {9.0f, 1.0f, 0.0f, 5.0f, 0.0f}) {
        visitor.Object().SetPosition({x, 0, 0});
        world.Steps(1);
    }
    visitor.SetEnabled(false);
    world.Steps(1);
    EXPECT_EQ(told, (std::vector<std::string>{"+visitor", "-visitor", "+visitor", "-visitor"}));
}

// Never ends by itself and keeps a reference, so the counter must outlive the last step.
Routine CountSteps(int& steps) {
    while (true) {
        co_await NextStep();
        ++steps;
    }
}

TEST_F(PhysicsTest, StepsAreEvenWhateverTheFrames) {
    int steps = 0;
    CountSteps(steps);
    // 40 steps to the second make each 0.025 long. The 0.03 given here holds one and leaves 0.005
    // over, which with the next 0.97 makes 39 more.
    world.Steps(3, 0.01);
    EXPECT_EQ(steps, 1);
    world.Steps(1, 0.97);
    EXPECT_EQ(steps, 40);
    world.TimeScale = 0;
    world.Steps(10);
    EXPECT_EQ(steps, 40);
}

// ---- What pointers touch ----

class TouchTest : public PhysicsTest {
protected:
    TouchTest() { camera.Object().SetPosition({0, 0, -10}); }
    // Tells on which object what happened.
    EventTrigger& Watch(Object& object) {
        EventTrigger& trigger = object.GetOrAdd<EventTrigger>();
        for (const PointerAction action : {PointerAction::Down, PointerAction::Up, PointerAction::Click,
                                           PointerAction::BeginDrag, PointerAction::EndDrag})
            trigger.Add(action, [this, &object, action](PointerEvent&) {
                told += object.Name + " " + Core::EnumName(action) + ", ";
            });
        trigger.Add(PointerAction::Drag, [](PointerEvent&) {});
        return trigger;
    }
    std::string Told() {
        // Stepping comes before the exchange, so that events arriving during the wait are still in
        // the text returned.
        world.Steps(2, 0.5);  // the next tap is no second one
        return std::exchange(told, "");
    }

    Camera& camera = Object::Create("camera").Add<Camera>();
    std::string told;
};

TEST_F(TouchTest, ReachTheNearestColliderBehindTheCanvases) {
    Object& ship = Object::Create("ship");
    Watch(ship);
    EventTrigger& room = Watch(Box("room", {0, 0, 0}, Vector3(2), &ship).Object());
    Tap({50, 50});
    EXPECT_EQ(Told(), "room Down, room Up, room Click, ");
    // Only the trigger is switched off. The collider is still hit, and the event climbs to the
    // ship, which has no collider of its own.
    room.SetEnabled(false);
    Tap({50, 50});
    EXPECT_EQ(Told(), "ship Down, ship Up, ship Click, ") << "the next one above";
    Tap({95, 5});
    EXPECT_EQ(Told(), "") << "beside it";
    camera.TouchMask = LayerMask::Of({"Buttons"});
    Tap({50, 50});
    EXPECT_EQ(Told(), "");
    camera.TouchMask = {};
    camera.Viewport = {0.5f, 0, 0.5f, 1};
    Tap({50, 50});
    EXPECT_EQ(Told(), "") << "the middle of its half is elsewhere";
    Tap({75, 50});
    EXPECT_EQ(Told(), "ship Down, ship Up, ship Click, ");
    Watch(Show(R"({"Name": "menu", "At": "Fill", "Image": {}})"));
    Tap({75, 50});
    EXPECT_EQ(Told(), "menu Down, menu Up, menu Click, ");
    // Told is not called between this tap and the next, so no pause separates them; the second
    // brings Down and Up to the new image but no Click.
    Tap({75, 50});
    Watch(Show(R"({"Name": "price", "At": "Fill", "Image": {}})"));
    Tap({75, 50});
    EXPECT_EQ(Told(), "menu Down, menu Up, menu Click, price Down, price Up, ") << "that tap was not meant for it";
}

TEST_F(TouchTest, ReachWidgetsInTheWorldBeforeTheColliderBehindThem) {
    Object& room = Box("room", {0, 0, 0}, Vector3(4)).Object();
    Watch(room);
    const auto sign = Template::Parse(
        R"({"Name": "sign", "Position": [0, 0, 0], "Size": [2, 2], "WorldCanvas": {}, "Image": {}, "CanvasGroup": {}})",
        "test");
    // The sign stands at z 0, inside the room's box whose front is at z -2, and is reached first
    // nevertheless.
    Object& made = sign->Instantiate(&room);
    Tap({50, 50});
    EXPECT_EQ(Told(), "room Down, room Up, room Click, ") << "a sign that nobody listens to belongs to its room";
    Watch(made);
    Tap({50, 50});
    EXPECT_EQ(Told(), "sign Down, sign Up, sign Click, ");
    Tap({50, 63});
    EXPECT_EQ(Told(), "room Down, room Up, room Click, ") << "beside the sign";
    room.Add<CanvasGroup>().IsInteractable = false;
    Tap({50, 63});
    EXPECT_EQ(Told(), "") << "locked, like everything on it";
}

TEST_F(TouchTest, WhoeverMovesOnFromAButtonInTheWorldMovesTheCamera) {
    const auto pill = Template::Parse(
        R"({"Name": "pill", "Position": [0, 0, 0], "Size": [8, 4], "WorldCanvas": {}, "Image": {}, "Button": {}})",
        "test");
    int clicks = 0;
    pill->Instantiate<Button>().Clicked.Add([&] { ++clicks; });
    const auto finger = [&](int number, InputEvent::Kind what, Vector2 place) {
        InputEvent event;
        event.What = what, event.Pointer = number, event.Place = place;
        Input::Feed(event);
        world.Steps(1);
    };
    using enum InputEvent::Kind;
    // Moving 15 units spoils the click, while the 2 units of the last try do not. In between, a
    // second finger spoils it although the first never moves.
    finger(1, PointerDown, {40, 50});
    finger(1, PointerMove, {55, 50});
    finger(1, PointerUp, {55, 50});
    EXPECT_EQ(clicks, 0) << "a drag";
    finger(1, PointerDown, {50, 50});
    finger(2, PointerDown, {50, 90});
    finger(2, PointerUp, {50, 95});
    finger(1, PointerUp, {50, 50});
    EXPECT_EQ(clicks, 0) << "a pinch";
    finger(1, PointerDown, {50, 50});
    finger(1, PointerMove, {52, 50});
    finger(1, PointerUp, {52, 50});
    EXPECT_EQ(clicks, 1);
}

TEST_F(TouchTest, ADragEndsAfterItsClick) {
    Watch(Box("crew", {0, 0, 0}, Vector3(2)).Object());
    // This drag ends on the crew, so unlike the button above it still gets its Click, and EndDrag
    // comes last.
    Drag({43, 50}, {14, 0});
    EXPECT_EQ(Told(), "crew Down, crew BeginDrag, crew Up, crew Click, crew EndDrag, ");
    Drag({50, 50}, {30, 0});
    EXPECT_EQ(Told(), "crew Down, crew BeginDrag, crew Up, crew EndDrag, ") << "released beside it";
}

}  // namespace
}  // namespace Engine
