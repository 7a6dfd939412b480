#pragma once
#include <utility>

#include "Core/Event.h"

namespace Engine {

// The keyboard that a phone shows over the lower part of its screen. The window tells of it, and so do tests.
class ScreenKeyboard {
public:
    inline static Core::Event<float> HeightChanged;
    static float Height() { return _height; }  // in pixels, 0 while it is hidden
    static bool IsVisible() { return _height > 0; }
    static void SetHeight(float pixels) {
        if (pixels != std::exchange(_height, pixels)) HeightChanged(pixels);
    }

private:
    inline static float _height = 0;
};

}  // namespace Engine
