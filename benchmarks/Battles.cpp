/*
 * Measures the battle rules alone, without a scene. Five random fights, from seeds 1 to 5, are run
 * as a whole, and the time of a fight begun anew for a single frame is taken off.
 */
#include "Promise.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GameLogic/RandomBattle.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Ship/Ship.h"

using namespace SharedModel;

// The mean over whole fights, without the set-up on their first frame.
PROMISE("frame of a battle of 60 rooms and 40 crew a side", "µs", 30) {
    InstallBattleDesigns();
    constexpr int Frames = 800;
    double microseconds = 0;
    int frames = 0;
    for (uint32_t seed = 1; seed <= 5; ++seed) {
        const StoredBattle stored = MakeRandomBattle(seed, {3, 40, Frames, 20});
        const double setUp = Benchmarks::Microseconds([&] { stored.Begin()->RunFrame(); });
        const double whole = Benchmarks::Microseconds([&] {
            const auto battle = stored.Begin();
            battle->Run();
            frames = battle->State().FrameNumber;
        });
        // Divided by the frame number the fight reached, which need not be Frames.
        microseconds += (whole - setUp) / frames;
    }
    return microseconds / 5;
}
