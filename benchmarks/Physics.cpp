/*
 * Measures rays, rigid bodies and path finding in small worlds built for the purpose. The first
 * two promises share a deck of 300 box colliders and disturb it within the timed work, so that no
 * repetition meets quite the same state; the third builds a floor with walls and asks for the same
 * path again and again.
 */
#include "Engine/Physics/Physics.h"

#include "Engine/Navigation/Navigation.h"
#include "Engine/World.h"
#include "Promise.h"

using namespace Engine;

namespace {

// As many rooms as a large ship has, with something in each of them that can be touched.
struct Deck {
    Deck() {
        Root.SetPosition({0, -100, 0});
        for (int i = 0; i < 300; ++i) {
            Object& room = Object::Create("room", &Root);
            // Twenty rooms to a row, each touching the next: i = 47 gives column 7 and row 2, so x
            // = 350 and y = -100.
            room.SetPosition({i % 20 * 50, i / 20 * -50, 0});
            room.Add<BoxCollider>().Size = {50, 50, 2};
        }
    }
    // Must stand before Root: members are built in this order, and Root is created in this world.
    Engine::World World;
    Object& Root = Object::Create("deck");
};

}  // namespace

PROMISE("a ray past 300 colliders, one of which just moved", "µs", 50) {
    Deck deck;
    float x = 0;
    return Benchmarks::Microseconds([&] {
        deck.Root.Children()[7]->SetPosition({x += 0.01f, 0, 0});
        Benchmarks::Keep(Physics::Cast({{500, -300, -1000}, {0, 0, 1}}).has_value());
    });
}

PROMISE("a step of 40 bodies that tumble over 300 colliders", "ms", 2) {
    Deck deck;
    for (int i = 0; i < 40; ++i) {
        Object& body = Object::Create("body");
        body.SetPosition({i * 25, static_cast<float>(i % 7) * 30, 0});
        body.Add<BoxCollider>().Size = {20, 10, 10};
        body.Add<RigidBody>().AngularVelocity = {0, 0, 3};
    }
    return Benchmarks::Microseconds([&] {
               for (const auto& body : deck.World.Roots())  // they never come to rest
                   if (RigidBody* found = body->Get<RigidBody>()) found->AddImpulse({0, 1, 0});
               deck.World.Step(World::FixedStep);
           }) /
           1000;
}

PROMISE("a path round the walls of a deck", "µs", 500) {
    Engine::World world;
    Object& deck = Object::Create("deck");
    const auto add = [&](Vector3 position, Vector3 size) {
        Object& part = Object::Create("part", &deck);
        part.SetPosition(position);
        part.Add<BoxCollider>().Size = size;
    };
    add({0, -1, 0}, {100, 2, 40});
    // Odd walls stand at z = 8 and reach from -4 to 20, even ones at -8 from -20 to 4. The floor
    // ends at 20 on both sides, so the gaps alternate and the path must wind.
    for (int i = -4; i <= 4; ++i) add({i * 10, 2, i % 2 ? 8 : -8}, {1, 4, 24});
    NavigationMesh& ground = deck.Add<NavigationMesh>();
    world.Step(0);
    return Benchmarks::Microseconds([&] { Benchmarks::Keep(ground.FindPath({-48, 0, 0}, {48, 0, 0}).size()); });
}
