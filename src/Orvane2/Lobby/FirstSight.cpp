#include "Orvane2/Lobby/FirstSight.h"

#include "Engine/Render/Drawing.h"
#include "Engine/World.h"

namespace Orvane2 {

Engine::Routine SceneDrawn() {
    constexpr int Calm = 3;  // frames; what arrives may show more to draw
    constexpr double Longest = 1.5;
    const double end = Engine::World::Current().Time() + Longest;
    for (int calm = 0; calm < Calm && Engine::World::Current().Time() < end; co_await Engine::NextFrame())
        calm = Engine::Drawing::IsAwaited() ? 0 : calm + 1;
}

}  // namespace Orvane2
