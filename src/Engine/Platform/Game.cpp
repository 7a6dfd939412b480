#include "Engine/Platform/Game.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Render/Atlas.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Stage/PostEffects.h"
#include "Engine/Stage/Stage.h"
#include "Engine/World.h"

namespace Engine {

void DrawScreen(Window& window, Color background) {
    if (Canvas::Screen() != window.PixelSize()) {
        Canvas::SetScreen(window.PixelSize());
        Canvas::LayOutAll();
        Atlas::Clear();  // its pictures were drawn for the old size
    }
    static std::vector<const DrawList*> lists;  // kept, so that a frame at rest asks for no memory
    lists.clear();
    Drawing::Receive();
    // Pictures come first, since the screen may show them.
    for (const bool isOnScreen : {false, true})
        for (const Camera* camera : Camera::All())
            if (camera->IsDrawn() && camera->IsOnScreen() == isOnScreen) lists.push_back(&StagePainter::Draw(*camera));
    const size_t ofWorld = lists.size();
    Canvas::DrawAll(lists);
    window.Begin(background);
    for (size_t i = 0; i < ofWorld; ++i) window.Draw(*lists[i]);
    if (const Material* lens = PostEffects::Lens()) window.Redraw(*lens);
    for (size_t i = ofWorld; i < lists.size(); ++i) window.Draw(*lists[i]);
    Camera::TellDrawn();
}

void Play(const GameSettings& settings) {
    Window window(settings.Window);
    World world;
    Canvas::SetScreen(window.PixelSize());
    World::Guard("the start", settings.Start);
    const bool isPicture = !settings.Screenshot.empty();
    using Clock = std::chrono::steady_clock;
    auto last = Clock::now(), drawn = last;
    while (window.PollEvents()) {
        // A picture shall not depend on how fast this machine is. After a pause the game goes on where it stood.
        if (isPicture) Drawing::WaitForAll();
        const auto now = Clock::now();
        const double seconds =
            isPicture ? 1.0 / 60 : std::clamp(std::chrono::duration<double>(now - last).count(), 0.0, 0.25);
        last = now;
        world.Step(seconds);
        // Nobody sees a minimised window, but what waits for a picture shall go on.
        const bool isSeen = isPicture || !window.IsMinimised();
        if (isSeen || now - drawn > std::chrono::milliseconds(250)) {
            drawn = now;
            DrawScreen(window, settings.Background);
            if (isPicture && world.RealTime() >= settings.ScreenshotAfter)
                return window.SaveScreenshot(settings.Screenshot);
            window.Show();
        }
        const int rate = isPicture || !isSeen ? 60 : FrameRate;  // servers need their time
        if (rate > 0) std::this_thread::sleep_until(now + std::chrono::microseconds(1'000'000 / rate));
    }
}

}  // namespace Engine
