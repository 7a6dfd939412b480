#pragma once
#include "Engine/Render/Painter.h"

typedef struct FT_FaceRec_* FT_Face;

namespace Engine {

// The font files of this machine, and their glyphs as pictures.
class Fonts {
public:
    // The face of a family, for a character that it has; else the Noto font that has it, or the family's own.
    static FT_Face Find(std::string_view family, bool bold, char32_t character);
    // One more file for characters that none of the others has.
    static void AddFallback(const std::string& file);
    static void SetSize(FT_Face face, float size);

    struct Glyph {
        std::shared_ptr<Sprite> Picture;  // null for a blank
        Vector2 Offset;                   // of its upper left corner from the pen, in pixels
    };
    // Moved to the right by a number of quarters of a pixel, so that letters keep their distances.
    static const Glyph& Draw(FT_Face face, unsigned index, float pixelSize, int quarters = 0);
    // The height of a capital letter, as a part of the size.
    static float CapHeight(FT_Face face);
};

}  // namespace Engine
