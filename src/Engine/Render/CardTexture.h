#pragma once
#include "Engine/Render/Painter.h"

namespace Engine {

// A texture whose pixels live on the graphics card alone. What is written waits until the card takes it. Afterwards it
// cannot be read any more, and it is gone with the window.
struct CardTexture : Texture {
    CardTexture(int width, int height) : Texture(width, height), _solid(static_cast<size_t>(width) * height) {
        Pixels = {};  // by which the renderer knows it
        Pixels.shrink_to_fit();
    }
    void Write(int x, int y, int width, int height, std::span<const uint8_t> rgba);
    bool IsSolidAt(int x, int y) const { return _solid[static_cast<size_t>(y) * Width + x]; }

    struct Part {
        int X, Y, Width, Height;
        std::vector<uint8_t> Pixels;
    };
    std::vector<Part> Waiting;

private:
    std::vector<bool> _solid;  // a bit for each pixel that hides what lies behind
};

}  // namespace Engine
