#pragma once
#include "Engine/Render/Painter.h"

namespace Engine {

ENUM(TextAlignment, Left = 0, Center = 1, Right = 2)

struct TextStyle {
    Core::Text Font = "Inter";  // the family; scripts that it lacks come from the Noto fonts
    float Size = 16;
    float LeastSize = 0;  // a text that has no room, or a word that would be broken, is drawn smaller, down to this
    bool Bold = false;
    TextAlignment Alignment = TextAlignment::Left;
    float LineSpacing = 1.3f;
    bool Wrap = true;
    int MaxLines = 0;  // 0 is any number; the last one ends in "…" when text was cut
    bool operator==(const TextStyle&) const = default;
    RECORD
};

// How far somebody has written a text: so many letters show, in the order in which they are read, and the newest ones
// still have some of the colour of the ink.
struct Writing {
    static constexpr float Wet = 7;  // letters
    float Letters = INFINITY;
    Color Ink{0, 0, 0, 0};  // that of the text, unless it can be seen
};

// A text that is shaped and broken into lines, in any script and direction. The tags <color=#rrggbb>, <color=name> and
// </color> colour parts of it. Coordinates run from the upper left corner, Y downwards as negative numbers.
class TextLayout {
public:
    TextLayout() = default;
    // A width of 0 or less does not wrap.
    TextLayout(std::string_view text, const TextStyle& style, float width);

    Vector2 Size() const { return _size; }
    int LineCount() const { return _lineCount; }
    bool IsCramped() const { return _isCramped; }  // a part was cut off, or a word broken
    // What is drawn as one, with all its marks. Blanks count.
    int LetterCount() const;
    // The offset in bytes of the character at a place, and the place of a character: for cursors and taps.
    int CharacterAt(Vector2 place) const;
    Vector2 PlaceOf(int character) const;
    // Draws crisp glyphs at the painter's scale. Parts with a colour of their own keep it.
    void Paint(Painter& painter, Vector2 upperLeft, Color color = {}, const Writing& writing = {}) const;

    static float PreferredWidth(std::string_view text, const TextStyle& style);

private:
    void Build(std::string_view text, const TextStyle& style, float width);
    struct Content;
    std::shared_ptr<const Content> _content;
    Vector2 _size{0};
    int _lineCount = 0;
    bool _isCramped = false;
};

}  // namespace Engine
