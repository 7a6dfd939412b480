/*
 * Drives three cameras by fed input and measures where they end up: one that orbits a target, one
 * that flies by keys and one that looks around. The helpers feed wheel and mouse and then step the
 * world by no time at all, so input is handled without any easing or flight. Time passes only
 * where a test asks for it. Angles and distances are read from the camera's object, not from
 * fields of the cameras.
 */
#include "Orvane2/Tools/DeveloperCameras.h"

#include <glm/geometric.hpp>

#include "Engine/Physics/Physics.h"
#include "Engine/Rotation.h"
#include "Engine/ScreenTest.h"

namespace Orvane2 {
namespace {

using Engine::InputEvent, Engine::Key, Engine::Vector2, Engine::Vector3;

struct DeveloperCamerasTest : Engine::ScreenTest {
    // 1,000 away from its target, which stands in the middle of the world.
    template <class T>
    T& Place() {
        eye = &Engine::Object::Create("Eye");
        eye->SetPosition({0, 0, -1000});
        return eye->Add<T>();
    }
    // The target is set after Add, and one step then lets the camera take up its place before any
    // input comes.
    TCamera& Orbit() {
        TCamera& camera = Place<TCamera>();
        camera._target = &Engine::Object::Create("Target");
        world.Steps(1);
        return camera;
    }
    void Feed(InputEvent::Kind what, auto fill) {
        InputEvent event;
        event.What = what;
        fill(event);
        Engine::Input::Feed(event);
    }
    void Wheel(float notches) {
        Feed(InputEvent::Kind::Wheel, [&](InputEvent& event) { event.Amount = {0, notches}; });
        world.Steps(1, 0);
    }
    // Takes no step, so a press and a release can fall into the same frame.
    void RightButton(bool down) {
        Feed(down ? InputEvent::Kind::PointerDown : InputEvent::Kind::PointerUp,
             [](InputEvent& event) { event.Button = 2; });
    }
    void MoveMouse(Vector2 pixels) {
        Feed(InputEvent::Kind::PointerMove, [&](InputEvent& event) { event.Amount = pixels; });
        world.Steps(1, 0);
    }
    // Measured from the origin, where the target stands.
    float Distance() const { return glm::length(eye->WorldPosition()); }
    // To the right and down.
    Vector2 Angles() const {
        const Vector3 angles = Engine::AnglesOf(eye->WorldRotation());
        // Brings the tilt into the range from -180 to 180: 330 becomes -30, which is upwards.
        return {angles.y, std::remainder(angles.x, 360.0f)};
    }

    Engine::Handle<Engine::Object> eye;
};

TEST_F(DeveloperCamerasTest, TheWheelStaysWithinTheRangeOfAnOrbit) {
    Orbit();
    Wheel(1);
    EXPECT_NEAR(Distance(), 1100, 0.1);
    // Twenty notches would go far beyond 1,500 and nine back far below 750, so both stop at the
    // ends of the range.
    Wheel(20);
    EXPECT_NEAR(Distance(), 1500, 0.1);
    Wheel(-9);
    EXPECT_NEAR(Distance(), 750, 0.1);
}

TEST_F(DeveloperCamerasTest, ADragTurnsAroundTheTargetAndComesToRest) {
    Orbit();
    // A pixel turns by a tenth of a degree: 300 make 30. The 900 upwards would make 90 but stop at
    // 40. Two seconds let the movement run out.
    Drag({900, 500}, {300, -900});
    world.Steps(120, 1.0 / 60);
    EXPECT_NEAR(Angles().x, 30, 0.1);
    EXPECT_NEAR(Angles().y, 40, 0.1);  // no farther up
    EXPECT_NEAR(Distance(), 1000, 0.1);
    EXPECT_NEAR(glm::dot(eye->WorldRotation() * Vector3(0, 0, 1), -glm::normalize(eye->WorldPosition())), 1, 1e-4);
}

TEST_F(DeveloperCamerasTest, AnOrbitBeginsWhereTheCameraHasFlown) {
    Orbit();
    eye->SetPosition({500, -100, 700});
    // One pixel is a tenth of a degree, about 1.5 at this distance of 866. An orbit that began
    // from its remembered angles would jump back to the other side of the target.
    Drag({900, 500}, {1, 0});
    EXPECT_LT(glm::distance(eye->WorldPosition(), Vector3(500, -100, 700)), 5);
}

TEST_F(DeveloperCamerasTest, AnAnimatedMoveIsTheSameAtEveryFrameRate) {
    for (const int frames : {7, 60, 400}) {
        TCamera& camera = Orbit();
        int done = 0;
        camera.RotateByAddingDeltaX(90, 1, [&] { ++done; });
        camera.RotateByAddingDeltaY(-25, 1, [&] { ++done; });
        camera.ScrollByAddingValue(0.5f, 1, [&] { ++done; });
        // Adding nothing starts no animation: it neither calls back, so three are done and not
        // four, nor ends the scroll before it.
        camera.ScrollByAddingValue(0, 1, [&] { ++done; });
        // One second in all, with two frames more in case rounding leaves the sum just short of
        // it.
        world.Steps(frames + 2, 1.0 / frames);
        EXPECT_EQ(done, 3);
        EXPECT_NEAR(Angles().x, 90, 0.1) << frames;
        EXPECT_NEAR(Angles().y, 25, 0.1) << frames;
        // A value of 0.5 adds half a percent for each sixtieth of a second, whatever the frame
        // rate, which comes to about 1,349.
        EXPECT_NEAR(Distance(), 1000 * std::pow(1.005f, 60.0f), 1) << frames;
    }
}

TEST_F(DeveloperCamerasTest, KeysFly) {
    FlyCam& camera = Place<FlyCam>();
    // Turned to the right by 90 degrees, forward is +x and right is -z. Each case flies for one
    // second: 10 for one key, ten times that with Shift, and two keys for the same way add up.
    eye->SetRotation(Engine::FromAngles({0, 90, 0}));
    const struct {
        std::vector<Key> Held;
        Vector3 Way;
    } cases[] = {{{Key::W}, {10, 0, 0}},
                 {{Key::W, Key::S}, {0, 0, 0}},
                 {{Key::Shift, Key::Right}, {0, 0, -100}},
                 {{Key::Q, Key::PageUp}, {0, 20, 0}},
                 {{Key::F, Key::E, Key::A}, {0, -20, 10}}};
    for (const auto& [held, way] : cases) {
        const Vector3 before = eye->WorldPosition();
        for (const Key key : held) Hold(key);
        world.Steps(10, 0.1);
        for (const Key key : held) Hold(key, false);
        // Lets the camera see the released keys before the next case, without moving on.
        world.Steps(1, 0);
        EXPECT_LT(glm::distance(eye->WorldPosition(), before + way), 0.01f) << Core::EnumName(held.front());
    }
    // A click within one frame is enough, and looking goes on with the button up. After it a pixel
    // turns by 0.3 degrees.
    RightButton(true);
    RightButton(false);
    MoveMouse({0, 0});
    EXPECT_TRUE(camera.IsLooking());
    MoveMouse({100, 100});
    EXPECT_NEAR(Angles().x, 120, 0.1);
    EXPECT_NEAR(Angles().y, -30, 0.1);
    camera.SetEnabled(false);
    EXPECT_FALSE(camera.IsLooking());
}

TEST_F(DeveloperCamerasTest, ALookStopsBelowTheZenith) {
    Place<LookCamera>();
    MoveMouse({50, 0});
    EXPECT_NEAR(Angles().x, 0, 0.1);
    RightButton(true);
    // Half a degree for each pixel: 20 make 10 to the right, and 2,000 upwards stop half a degree
    // short of straight up.
    MoveMouse({20, 2000});
    EXPECT_NEAR(Angles().x, 10, 0.2);
    EXPECT_NEAR(Angles().y, -89.5, 0.1);
    // U moves to a fixed place at once, wherever the camera was.
    Hold(Key::U);
    world.Steps(1);
    EXPECT_EQ(eye->WorldPosition(), Vector3(0, 3500, 0));
}

}  // namespace
}  // namespace Orvane2
