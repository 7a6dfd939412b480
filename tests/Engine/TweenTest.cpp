/*
 * Steps a world by a tenth of a second at a time and compares what the tweens wrote with what the
 * elapsed time should give. Nothing moves between the steps, so each expectation belongs to an
 * exact number of frames.
 */
#include "Engine/Tween.h"

#include <gtest/gtest.h>

#include "Engine/TestWorld.h"

namespace Engine {

TEST(Tween, MovesFromThePresentValueAndEndsWithItsTarget) {
    TestWorld world;
    Object& lamp = Object::Create("lamp");
    bool done = false;
    Tween move = Tween::Position(lamp, {10, 0, 0}, 1).Ease(Easing::Linear).Delay(0.5).OnComplete([&] { done = true; });
    lamp.SetPosition({2, 0, 0});  // read after the delay
    world.Steps(5);
    // The five steps only use up the delay. The next five are half of the tween's second, so x is
    // 2 + 0.5 * (10 - 2) = 6.
    EXPECT_NEAR(lamp.Placement().Position.x, 2, 1e-4);
    world.Steps(5);
    EXPECT_NEAR(lamp.Placement().Position.x, 6, 1e-3);
    world.Steps(6);
    EXPECT_TRUE(done);
    EXPECT_FALSE(move.IsRunning());

    float value = 0;
    Tween::Value(0, 1, 1, [&](float step) { value = step; }, &lamp).Ease(Easing::Linear);
    world.Steps(3);
    // The lamp was given as the tween's owner, so its end freezes the value at 0.3.
    lamp.Destroy();
    world.Steps(5);
    EXPECT_NEAR(value, 0.3, 1e-3);
}

static Routine Follow(bool& ended) {
    co_await Tween::Value(0, 1, 0.3, [](float) {});
    ended = true;
}

TEST(Tween, RoutinesWaitForIt) {
    TestWorld world;
    bool ended = false;
    Follow(ended);
    world.Steps(2);
    EXPECT_FALSE(ended);
    world.Steps(2);
    EXPECT_TRUE(ended);
}

TEST(Tween, GoesOnUntilItIsStopped) {
    TestWorld world;
    float there = 0, back = 0;
    int steps = 0;
    Tween loop = Tween::Value(0, 1, 1, [&](float value) { there = value; }).Ease(Easing::Linear).Loop();
    Tween swing = Tween::Value(0, 1, 1, [&](float value) { back = value; }).Ease(Easing::Linear).Loop(true).OnStep([&] {
        ++steps;
    });
    // After 1.3 seconds the plain loop has begun again and stands at 0.3, while the other is on
    // its way back at 1 - 0.3 = 0.7.
    world.Steps(13);
    EXPECT_NEAR(there, 0.3, 1e-3);
    EXPECT_NEAR(back, 0.7, 1e-3);
    EXPECT_EQ(steps, 13);
    loop.Stop();
    world.Steps(1);
    EXPECT_NEAR(there, 0.3, 1e-3);
}

TEST(Tween, PulsesNeverAddUpAndTurnsGoAround) {
    TestWorld world;
    Object &lamp = Object::Create("lamp"), &wheel = Object::Create("wheel", &lamp);
    lamp.SetScale(Vector3(2));
    Tween::Pulse(lamp, 1.1f, 0.2).Ease(Easing::Linear);
    // Half of the pulse is its peak, 2 * 1.1 = 2.2. The second pulse starts from there and must
    // still return to 2.
    world.Steps(1);
    EXPECT_NEAR(lamp.Placement().Scale.x, 2.2, 1e-3);
    Tween::Pulse(lamp, 1.1f, 0.2);
    world.Steps(3);
    EXPECT_NEAR(lamp.Placement().Scale.x, 2, 1e-3);

    // The second column is the wheel's upward axis; halving it takes out the lamp's scale of 2.
    const auto up = [&] { return Vector3(wheel.WorldMatrix()[1]) / 2.0f; };
    Tween::Turn(wheel, 90, 1).Loop();
    world.Steps(15);
    EXPECT_NEAR(up().x, -std::sqrt(0.5), 1e-2);
    Tween::StopAll(wheel);
    lamp.SetRotation(Quaternion(Vector3(0, 0, 1)));
    // The target is no rotation at all in the world, so the wheel has to undo the lamp's turn of
    // one radian.
    Tween::WorldRotation(wheel, {1, 0, 0, 0}, 0.5);
    world.Steps(6);
    EXPECT_NEAR(up().y, 1, 1e-3) << "whatever its parent does";
}

}  // namespace Engine
