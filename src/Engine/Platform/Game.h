#pragma once
#include <functional>

#include "Engine/Platform/Window.h"

namespace Engine {

struct GameSettings {
    Window::Settings Window;
    Color Background;
    std::function<void()> Start;  // makes the first objects
    std::string Screenshot;       // a file to which the screen goes after so many seconds; then the game ends
    double ScreenshotAfter = 0;
};

// The most frames in a second; 0 is as many as the screen shows.
inline int FrameRate = 0;

// The whole run of a program with a window: its frames until the player closes it.
void Play(const GameSettings& settings);
// Draws what the cameras of the world see, and the canvases over it.
void DrawScreen(Window& window, Color background);

}  // namespace Engine
