#include "Orvane2/Lobby/FirstSight.h"

#include "Engine/Render/Drawing.h"

namespace Orvane2 {

Engine::Routine SceneDrawn() {
    constexpr int Calm = 3, Longest = 200;  // frames; what arrives may show more to draw
    for (int frames = 0, calm = 0; calm < Calm && frames < Longest; ++frames, co_await Engine::NextFrame())
        calm = Engine::Drawing::IsAwaited() ? 0 : calm + 1;
}

}  // namespace Orvane2
