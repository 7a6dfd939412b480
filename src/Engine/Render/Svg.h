#pragma once
#include <string>
#include <vector>

#include "Engine/Math.h"

struct _RsvgHandle;

namespace Engine {

struct Pixels {
    int Width = 0, Height = 0;
    std::vector<uint8_t> Rgba;  // rows from the top, colours not multiplied by alpha
};

// A drawing as text. Any thread may draw, each with its own.
class Svg {
public:
    explicit Svg(const std::string& text);
    ~Svg();
    Svg(const Svg&) = delete;

    // 0 stands for the drawing's own size, or for what keeps its proportions.
    Pixels Draw(Vector2 size) const;
    // What one group draws, wherever it lies; `place` becomes its rectangle in units of the drawing, whose Y grows
    // downwards. An empty name is the whole drawing up to its edge.
    Pixels DrawGroup(const std::string& id, float pixelsPerUnit, Rectangle& place) const;

private:
    _RsvgHandle* _handle = nullptr;
    Rectangle _viewBox;
};

}  // namespace Engine
