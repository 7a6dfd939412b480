/*
 * Measures the cost of drawing a ship of 60 rooms and 100 lamps: time, draw calls and allocations,
 * with and without particles. LitShip builds the scene and leaves it with its pictures loaded; its
 * Frame steps the world and returns the stage's draw list, and Milliseconds repeats that, with a
 * change before each frame if one is given. The last two promises also need a window, as they send
 * the whole screen to it with DrawScreen.
 */
#include "Engine/Canvas/Canvas.h"
#include "Engine/Effects/Particles.h"
#include "Engine/Platform/Game.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Template.h"
#include "Engine/World.h"
#include "Memory.h"
#include "Promise.h"

using namespace Engine;

namespace {

// A ship of 60 rooms with 100 lamps more, as large as the screen.
struct LitShip {
    explicit LitShip(float breath = 0, Vector2 screen = {1920, 1080}) {
        Canvas::SetScreen(screen);
        Template::Load("Stage/Hull")->Instantiate().Get<LayeredPicture>()->SetPicture("ShipWick");
        static constexpr const char* pictures[] = {"RoomBoiler2",    "RoomBunkRoom3",   "RoomGreenhouse2",
                                                   "RoomGasStill1",  "RoomStormGlass4", "RoomQuarryDrum2",
                                                   "RoomSignalLamp3"};
        for (int i = 0; i < 60; ++i) {
            Object& room = Template::Load("Stage/Room")->Instantiate();
            // Ten rooms to a row: i = 23 stands at x 150, y -100.
            room.SetPosition({i % 10 * 50, i / 10 * -50, 0});
            room.Get<LayeredPicture>()->SetPicture(pictures[i % std::size(pictures)]);
            room.Get<Lamp>()->Breath = breath;
        }
        for (int i = 0; i < 100; ++i) {
            Object& spot = Object::Create("Spot");
            // Twenty to a row and 25 apart: i = 47 stands at x 175, y -100.
            spot.SetPosition({i % 20 * 25, i / 20 * -50, 0});
            spot.Add<LightSpot>().SetOrder(20);
            spot.Add<Lamp>().Breath = breath;
            if (i == 0) Spot = &spot;
        }
        Object& eye = Object::Create("Camera");
        eye.SetPosition({250, -150, -300});
        Eye = &eye.Add<Camera>();
        // The first frame asks for the pictures, the wait brings them in, and the second frame
        // draws with them, so no promise pays for loading the ship.
        Frame();
        Drawing::WaitForAll();
        Frame();
    }
    const DrawList& Frame() {
        World.Step(1.0 / 60);
        return StagePainter::Draw(*Eye);
    }
    double Milliseconds(const std::function<void()>& change = [] {}) {
        return Benchmarks::Microseconds([&] { change(), Benchmarks::Keep(Frame().Batches.size()); }) / 1000;
    }

    Engine::World World;
    Object* Spot = nullptr;
    Camera* Eye = nullptr;
};

}  // namespace

PROMISE("a frame of 60 rooms and 100 lamps that all flicker", "ms", 0.7) { return LitShip(0.1f).Milliseconds(); }

PROMISE("a frame of 60 rooms and 100 lamps in which one thing moves", "ms", 0.5) {
    LitShip ship;
    float x = 0;
    // Moves the first lamp by 0.01 in each frame along x; y and z are 0 as they were.
    return ship.Milliseconds([&] { ship.Spot->SetPosition({x += 0.01f, 0, 0}); });
}

// As many as 20 fires have, on their way for ever.
static void SendThousandParticles() {
    for (int i = 0; i < 20; ++i) {
        Object& fire = Object::Create("Fire");
        fire.SetPosition({i % 10 * 50, i / 10 * -50, 0});
        ParticleSystem& flames = fire.Add<ParticleSystem>();
        flames.SetPicture("effects/flame");
        // 20 fires with a burst of 50 make 1,000, and the lifetime of a million outlasts the
        // measurement, so their number stays the same.
        flames.Bursts = {{0, 50}};
        flames.Lifetime = Vector2(1e6f), flames.Speed = {0, 1e-3f}, flames.Size = {8, 16};
        flames.Sizes = {0.5f, 1, 0}, flames.Colors = {{}, {1, 1, 1, 0}};
        flames.Play();
    }
}

PROMISE("the same ship with 1,000 particles in the air", "ms", 1.0) {
    LitShip ship(0.1f);
    SendThousandParticles();
    // The flames' picture is asked for by this frame and has to be there before the clock starts.
    ship.Frame();
    Drawing::WaitForAll();
    return ship.Milliseconds();
}

PROMISE("allocations in a frame of 1,000 particles", "", 0) {
    LitShip ship;
    SendThousandParticles();
    // What the first frames allocate once doesn't count; 5 allocations in the ten frames after
    // them would give 0.5.
    for (int i = 0; i < 3; ++i) ship.Frame(), Drawing::WaitForAll();
    const int64_t before = Benchmarks::Allocations();
    for (int i = 0; i < 10; ++i) ship.Frame();
    return static_cast<double>(Benchmarks::Allocations() - before) / 10;
}

PROMISE("draw calls for 60 rooms and 100 lamps, seen from the side", "", 100) {
    LitShip ship;
    ship.Eye->Object().SetRotation({0.98f, 0, 0.17f, 0});
    return static_cast<double>(ship.Frame().Batches.size());
}

PROMISE("allocations in a frame of a ship at rest", "", 0) {
    Window window({"bench", 64, 36, false});
    LitShip ship(0, {64, 36});
    Template::Parse(R"({"Name": "Sign", "Canvas": {}, "Image": {}})", "bench")->Instantiate();
    // Goes on to the window, where Frame of LitShip ends with the draw list.
    const auto frame = [&] { ship.World.Step(1.0 / 60), DrawScreen(window, {}); };
    for (int i = 0; i < 30; ++i) frame();  // by then the renderer has a copy of what does not change
    const int64_t before = Benchmarks::Allocations();
    for (int i = 0; i < 10; ++i) frame();
    return static_cast<double>(Benchmarks::Allocations() - before) / 10;
}

PROMISE("the whole picture of 60 rooms at 1280 x 720, drawn by the processor alone", "ms", 33) {
    Window window({"bench", 1280, 720, false});
    LitShip ship(0.1f, {1280, 720});
    return Benchmarks::Microseconds([&] {
               ship.World.Step(1.0 / 60);
               DrawScreen(window, {0, 0, 0, 1});
               Benchmarks::Keep(window.ReadPixels().size());  // waits until all is drawn
           }) /
           1000;
}
