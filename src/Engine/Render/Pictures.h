#pragma once
#include "Engine/Render/Painter.h"
#include "Engine/Render/Svg.h"

namespace Engine {

// Pictures of the content folder by path, without the ending: SVG first, else PNG. SVG is drawn sharp at the size that
// the screen needs and kept in an atlas; asking again with another size gives another drawing.
class Pictures {
public:
    static void SetFolder(std::string folder);
    static const std::string& Folder();
    // The size in pixels of the screen; 0 stands for the picture's own. Null, and a line in the log once, when it is
    // missing. Also null while the file is on its way from another machine.
    static std::shared_ptr<Sprite> Find(std::string_view path, Vector2 pixelSize = {0, 0});
    static std::shared_ptr<Sprite> FromPixels(std::string name, int width, int height, std::span<const uint8_t> rgba);
    // PNG or JPEG; null when it is neither, or too large to be drawn.
    static std::shared_ptr<Sprite> Decode(std::string name, std::string_view file);
    static std::optional<Pixels> DecodePixels(std::string_view file, int longestSide = 4096);  // on any thread
    static std::string EncodePng(int width, int height, std::span<const uint8_t> rgba);
};

}  // namespace Engine
