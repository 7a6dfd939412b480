#pragma once
#include "Engine/Render/Painter.h"

namespace Engine {

// Small pictures and glyphs share a few large textures, so that a whole screen is drawn in few batches. Nothing leaves
// the atlas; when it has grown too large, everything is forgotten at once and drawn anew.
class Atlas {
public:
    static std::shared_ptr<Sprite> Add(std::string name, int width, int height, std::span<const uint8_t> rgba);
    // Raised when everything was forgotten: sprites kept from before still draw, but should be asked for again.
    static int Generation();
};

}  // namespace Engine
