/*
 * Checks which delayed calls survive when their owner or tag ends them, and how a pool reuses,
 * refuses and discards items. Each scheduled call adds its own letter, so one string shows both
 * who ran and in what order.
 */
#include "Engine/Schedule.h"

#include <gtest/gtest.h>

#include "Engine/Pool.h"
#include "Engine/TestWorld.h"

namespace Engine {
namespace {

TEST(Schedule, RoutinesEndWithTheirOwnersAndGiveWayToTheNextOfTheirKind) {
    TestWorld world;
    std::string heard;
    const auto say = [&](char what) { return [&heard, what] { heard += what; }; };
    Object &ship = Object::Create("Ship"), &drone = Object::Create("Drone");
    Schedule::CallLater(1, say('a'), {.Tag = "layer"});
    Schedule::CallLater(1, say('b'), {.Tag = "layer", .IsSinglePerTag = true});
    Schedule::CallLater(1, say('c'), {.Owner = &drone});
    Schedule::CallLater(1, say('d'), {.Owner = &ship});
    Schedule::CallLater(1, say('e'), {.Owner = &ship, .IsSinglePerOwner = true});
    Schedule::CallLater(1, say('f'), {.Owner = &ship, .EndsWhenInactive = true});
    Schedule::CallLater(1, say('g'), {.Tag = "market"});
    // By now b has replaced a, and e has replaced d. Ending the tag stops g, the drone takes c
    // with it, and f ends with the ship's inactivity, which e outlasts.
    Schedule::End("market");
    drone.Destroy();
    ship.SetActive(false);
    world.Steps(1);
    ship.SetActive(true);
    world.Steps(20, 0.1);
    EXPECT_EQ(heard, "be");
}

TEST(Pool, LendsOutWhatCameBack) {
    int made = 0, destroyed = 0;
    Pool<int> pool({.Create = [&] { return ++made; }, .Destroy = [&](int) { ++destroyed; }}, true, 1);
    const int first = pool.Take(), second = pool.Take();
    pool.Release(first);
    EXPECT_THROW(pool.Release(first), Core::InvalidOperationError);
    EXPECT_EQ(pool.Take(), first);
    pool.Release(first);
    // The pool keeps one item at most, so this one is destroyed.
    pool.Release(second);  // one too many
    EXPECT_EQ(made, 2);
    EXPECT_EQ(destroyed, 1);
    EXPECT_EQ(pool.Count(), 1u);
}

}  // namespace
}  // namespace Engine
