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
    EXPECT_NEAR(lamp.Placement().Position.x, 2, 1e-4);
    world.Steps(5);
    EXPECT_NEAR(lamp.Placement().Position.x, 6, 1e-3);
    world.Steps(6);
    EXPECT_TRUE(done);
    EXPECT_FALSE(move.IsRunning());

    float value = 0;
    Tween::Value(0, 1, 1, [&](float step) { value = step; }, &lamp).Ease(Easing::Linear);
    world.Steps(3);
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

}  // namespace Engine
