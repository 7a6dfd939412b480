/*
 * Walks an agent over a navigation mesh whose ground is box colliders, and checks its paths, its
 * stops and the destinations it refuses. The fixture puts the colliders below one object, sets the
 * agent down beside the wall and steps once. Each test then gives a destination, steps the world
 * where walking is needed and reads the agent's place.
 */
#include "Engine/Navigation/Navigation.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "Engine/Physics/Physics.h"
#include "Engine/TestWorld.h"

namespace Engine {
namespace {

// A deck of 40 to 20 units whose top is at 0, with a wall across it that leaves a way round its far end, and a step in
// reach of nobody beside it.
class NavigationTest : public testing::Test {
protected:
    NavigationTest() {
        Add({0, -1, 0}, {40, 2, 20});
        // Centre -4 and length 12 cover z from -10 to 2, and the deck reaches z 10, so the way
        // round lies beyond z 2.
        Add({0, 2, -4}, {1, 4, 12});
        Add({40, -1, 0}, {10, 2, 10});
        ground = &deck.Add<NavigationMesh>();
        agent.Object().SetPosition({-10, 0, -5});
        world.Steps(1);
    }
    void Add(Vector3 position, Vector3 size) {
        Object& object = Object::Create("part", &deck);
        object.SetPosition(position);
        object.Add<BoxCollider>().Size = size;
    }
    Vector3 Place() const { return agent.Object().WorldPosition(); }

    TestWorld world;
    Object& deck = Object::Create("deck");
    Handle<NavigationMesh> ground;
    NavigationAgent& agent = Object::Create("agent").Add<NavigationAgent>();
};

TEST_F(NavigationTest, AgentsWalkRoundWallsAndComeToRest) {
    ASSERT_TRUE(agent.SetDestination({10, 0, -5}));
    EXPECT_TRUE(agent.HasPath());
    // The straight line measures 20, so more than 25 shows that the detour is already counted.
    EXPECT_GT(agent.RemainingDistance(), 25);
    float farthest = 0, fastest = 0;
    for (int i = 0; i < 1200 && agent.HasPath(); ++i) {
        world.Steps(1, 1.0 / 60);
        fastest = std::max(fastest, glm::length(agent.Velocity()));
        if (std::abs(Place().x) < 0.5f) farthest = std::max(farthest, Place().z);
        EXPECT_NEAR(Place().y, 0, 0.01);
    }
    EXPECT_GT(farthest, 2.3f) << "past the end of the wall";
    EXPECT_NEAR(fastest, agent.Speed, 0.01);
    EXPECT_LT(glm::distance(Place(), {10, 0, -5}), 0.3f);
    EXPECT_EQ(agent.Velocity(), Vector3(0));
    EXPECT_EQ(agent.RemainingDistance(), 0);
    EXPECT_TRUE(agent.IsOnMesh());
}

TEST_F(NavigationTest, AgentsStopBeforeWhatTheyCannotReach) {
    agent.StoppingDistance = 2;
    ASSERT_TRUE(agent.SetDestination({-10, 0, 5}));
    world.Steps(600, 1.0 / 60);
    // Ten units to go from z -5, halted 2 short of z 5.
    EXPECT_NEAR(Place().z, 3, 0.1);
    agent.StoppingDistance = 0;
    // The first deck ends at x 20 and the other begins at 35. Such a destination is accepted all
    // the same; one at y 90, with no ground near, is refused.
    ASSERT_TRUE(agent.SetDestination({38, 0, 0})) << "another deck";
    world.Steps(1200, 1.0 / 60);
    EXPECT_FALSE(agent.HasPath());
    EXPECT_NEAR(Place().x, 19.5f, 0.5) << "the edge next to it";
    EXPECT_FALSE(agent.SetDestination({0, 90, 0}));
    EXPECT_FALSE(agent.Warp({0, 90, 0}));
    EXPECT_TRUE(agent.Warp({40, 1, 0}));
    EXPECT_LT(glm::distance(Place(), {40, 0, 0}), 0.05f);
    agent.Object().SetPosition({0, 30, 0});
    EXPECT_FALSE(agent.IsOnMesh());
    EXPECT_EQ(world.Log(), std::vector<std::string>());
}

TEST_F(NavigationTest, WithoutGroundNobodyWalks) {
    deck.DestroyChildren();
    ground->Build();
    EXPECT_FALSE(agent.SetDestination({10, 0, 0}));
    EXPECT_EQ(world.Log(), std::vector<std::string>{"deck: there is no ground to walk on"});
}

}  // namespace
}  // namespace Engine
