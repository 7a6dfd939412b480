#include "Engine/Text/TextLayout.h"

#include <linebreak.h>
#include <raqm.h>

#include <algorithm>
#include <cmath>
#include <numeric>
#include <optional>
#include <ranges>
#include <span>
#include <unordered_map>

#include "Core/Strings.h"
#include "Engine/Text/AsTyped.h"
#include "Engine/Text/Direction.h"
#include "Engine/Text/Fonts.h"
#include "Engine/Text/Letters.h"

// A text goes through four steps: its tags are taken out, it is split into paragraphs, each paragraph is measured once
// and broken into lines, and each line is shaped by itself, since the order of right-to-left parts depends on where a
// line ends.
namespace Engine {

namespace {

struct Glyph {
    FT_Face Face;
    unsigned Index;
    Vector2 Place;  // of the pen, from the upper left corner of the text
    float Advance;
    int Character;             // its offset in the text without tags
    int Color = 0;             // its place in the colours; 0 is the style's own
    int Letter = 0;            // how many are read before it
    bool RightToLeft = false;  // what follows it stands at its left

    float Start() const { return RightToLeft ? Place.x + Advance : Place.x; }
    float End() const { return RightToLeft ? Place.x : Place.x + Advance; }
};

// Of Hebrew, Arabic and their kin; of signs between words nobody knows.
std::optional<bool> RunsToTheLeft(char32_t c) {
    if ((c >= 0x590 && c < 0x900) || (c >= 0xFB1D && c < 0xFE00) || (c >= 0xFE70 && c < 0xFEFF)) return true;
    if ((c | 32) - 'a' < 26u || c >= 0xC0) return false;
    return std::nullopt;
}

struct Line {
    int Start, End;
    bool RightToLeft;
    size_t FirstGlyph = 0;
    float Width = 0, Top = 0;
};

// The text without its colour tags, and the colour of each byte.
struct Plain {
    std::string Text;
    std::vector<uint8_t> ColorOf;
    std::vector<Color> Colors{Color{}};

    explicit Plain(std::string_view text) {
        std::vector<uint8_t> open{0};
        for (size_t at = 0; at < text.size(); ++at) {
            if (text[at] == '<') {
                const std::string_view rest = text.substr(at);
                const size_t end = rest.find('>');
                if (rest.starts_with("</color>")) {
                    if (open.size() > 1) open.pop_back();
                    at += end;
                    continue;
                }
                if (rest.starts_with("<color=") && end != std::string_view::npos) {
                    std::string_view name = rest.substr(7, end - 7);
                    if (name.starts_with('"') && name.ends_with('"') && name.size() > 1)
                        name = name.substr(1, name.size() - 2);
                    const std::optional<Color> color = Color::Parse(name);
                    if (color && Colors.size() < 255) {
                        Colors.push_back(*color);
                        open.push_back(static_cast<uint8_t>(Colors.size() - 1));
                    } else {
                        open.push_back(open.back());
                    }
                    at += end;
                    continue;
                }
            }
            if (text[at] == NoTag) continue;
            Text += text[at];
            ColorOf.push_back(open.back());
        }
        // Our emoji have but one skin: the colour after them becomes a sign of equal length that is not drawn.
        constexpr std::string_view Skin = "\xF0\x9F\x8F", Unseen = "\U000E0020";
        for (size_t at = 0; (at = Text.find(Skin, at)) != Text.npos; ++at)
            if (at + 3 < Text.size() && static_cast<unsigned char>(Text[at + 3]) >= 0xBB) Text.replace(at, 4, Unseen);
    }
};

class Shaper {
public:
    Shaper(const Plain& plain, const TextStyle& style) : _plain(plain), _style(style) {}

    // The glyphs of one stretch in the order in which they stand, from place 0 on.
    std::vector<Glyph> Shape(int start, int end, bool rightToLeft) const {
        if (start == end) return {};
        const std::string_view written = std::string_view(_plain.Text).substr(start, end - start);
        std::vector<int> signs;
        const std::string text = rightToLeft ? WithSignsKept(written, signs) : std::string(written);
        std::vector<Part> parts;
        for (size_t at = 0; at < text.size(); at += parts.back().Length) {
            size_t length;
            Part part{FaceOf(text, at, length), at, length};
            for (size_t next; at + part.Length < text.size() && FaceOf(text, at + part.Length, next) == part.Face;)
                part.Length += next;
            parts.push_back(part);
        }
        std::vector<Glyph> glyphs = Remembered(text, parts, rightToLeft);
        for (Glyph& glyph : glyphs) {
            const auto before = std::ranges::lower_bound(signs, glyph.Character) - signs.begin();
            glyph.Character += start - static_cast<int>(before) * static_cast<int>(LeftToRight.size());
            glyph.Color = _plain.ColorOf[glyph.Character];
        }
        return glyphs;
    }

private:
    static constexpr std::string_view LeftToRight = "\u200E";

    // Between words that run to the left, the minus of "-5%" would stand behind the figure. An unseen letter before it,
    // whose places are told, keeps it there.
    static std::string WithSignsKept(std::string_view text, std::vector<int>& places) {
        std::string kept;
        for (size_t at = 0; at < text.size(); ++at) {
            const bool isFree = at == 0 || text[at - 1] == ' ' || text[at - 1] == '(';
            const bool isSign = text[at] == '-' || text[at] == '+';
            if (isFree && isSign && at + 1 < text.size() && text[at + 1] >= '0' && text[at + 1] <= '9') {
                places.push_back(static_cast<int>(kept.size()));
                kept += LeftToRight;
            }
            kept += text[at];
        }
        return kept;
    }

    // What one font draws.
    struct Part {
        FT_Face Face;
        size_t Start, Length;
    };

    // A text is measured, broken and shown, often again and again, and the library begins each time with the rules of
    // the whole font.
    const std::vector<Glyph>& Remembered(std::string_view text, const std::vector<Part>& parts,
                                         bool rightToLeft) const {
        constexpr size_t Most = 4000;
        static std::unordered_map<std::string, std::vector<Glyph>> known;
        std::string key(text);
        const auto add = [&](const auto& value) { key.append(reinterpret_cast<const char*>(&value), sizeof value); };
        for (const Part& part : parts) add(part.Face), add(part.Start);
        add(_style.Size), add(rightToLeft);
        if (known.size() > Most) known.clear();
        const auto [place, isNew] = known.try_emplace(std::move(key));
        if (isNew) place->second = ShapeAnew(text, parts, rightToLeft);
        return place->second;
    }

    std::vector<Glyph> ShapeAnew(std::string_view text, const std::vector<Part>& parts, bool rightToLeft) const {
        raqm_t* raqm = raqm_create();
        raqm_set_text_utf8(raqm, text.data(), text.size());
        raqm_set_par_direction(raqm, rightToLeft ? RAQM_DIRECTION_RTL : RAQM_DIRECTION_LTR);
        raqm_set_freetype_load_flags(raqm, 2 /* without hinting, so that widths grow evenly */);
        // The library never frees a feature, so only texts with figures ask for those of equal width.
        if (text.find_first_of("0123456789") != std::string_view::npos) raqm_add_font_feature(raqm, "tnum", -1);
        for (const Part& part : parts) {
            Fonts::SetSize(part.Face, _style.Size);
            raqm_set_freetype_face_range(raqm, part.Face, part.Start, part.Length);
        }
        std::vector<Glyph> glyphs;
        if (raqm_layout(raqm)) {
            size_t count = 0;
            const raqm_glyph_t* shaped = raqm_get_glyphs(raqm, &count);
            float pen = 0;
            for (size_t i = 0; i < count; ++i) {
                const raqm_glyph_t& from = shaped[i];
                glyphs.push_back({from.ftface,
                                  from.index,
                                  {pen + from.x_offset / 64.0f, from.y_offset / 64.0f},
                                  from.x_advance / 64.0f,
                                  static_cast<int>(from.cluster)});
                pen += from.x_advance / 64.0f;
            }
        }
        raqm_destroy(raqm);
        // How signs run, what stands at their right tells.
        int right = -1, own = -1;
        for (Glyph& glyph : glyphs | std::views::reverse) {
            if (glyph.Character != own) right = std::exchange(own, glyph.Character);
            size_t length;
            const char32_t character = CharacterAt(text, static_cast<size_t>(own), length);
            const bool isFigure = character >= '0' && character <= '9';
            glyph.RightToLeft = !isFigure && RunsToTheLeft(character).value_or(right >= 0 ? right < own : rightToLeft);
        }
        return glyphs;
    }

    FT_Face FaceOf(std::string_view text, size_t at, size_t& length) const {
        const char32_t character = CharacterAt(text, at, length);
        // Blanks and marks stay with the font before them.
        return Fonts::Find(_style.Font, _style.Bold, character);
    }
    const Plain& _plain;
    const TextStyle& _style;
};

// Japanese lines may end after nearly every letter. Small kana and long vowels stay with the letter before them,
// numbers with what they count, foreign words whole, and the last line has a few letters.
void KeepTogether(std::string_view text, std::vector<char>& breaks) {
    constexpr std::u32string_view dependent = U"ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶー";
    constexpr int leastAtEnd = 3;
    const auto isJapanese = [](char32_t c) { return c >= 0x3041 && c < 0xA000; };
    const auto isForeign = [](char32_t c) { return (c >= U'ァ' && c <= U'ヺ') || c == U'ー'; };
    int letters = 0;  // from here to the end
    for (size_t at = text.size(); at > 0;) {
        const size_t end = at--;
        while (at > 0 && (text[at] & 0xC0) == 0x80) --at;
        size_t length;
        const char32_t character = CharacterAt(text, at, length);
        const char32_t next = end < text.size() ? CharacterAt(text, end, length) : 0;
        if ((character >= '0' && character <= '9' && isJapanese(next)) || (isForeign(character) && isForeign(next)))
            breaks[end - 1] = LINEBREAK_NOBREAK;
        if (at == 0 || !isJapanese(character)) continue;
        if (++letters < leastAtEnd || dependent.find(character) != dependent.npos) breaks[at - 1] = LINEBREAK_NOBREAK;
    }
}

// After which bytes a line may end. The library aborts at the letters of a flag, and at its own sign for the end: also
// where it would read them out of damaged bytes, so it gets characters.
std::vector<char> FindBreaks(std::string_view text) {
    std::vector<utf32_t> characters;
    std::vector<size_t> ends;
    for (size_t at = 0, length; at < text.size(); at += length) {
        const char32_t character = CharacterAt(text, at, length);
        const bool isUnknown = (character >= 0x1F1E6 && character <= 0x1F1FF) || character == 0xFFFF;
        characters.push_back(isUnknown ? 'x' : character);
        ends.push_back(at + length);
    }
    std::vector<char> found(characters.size()), breaks(text.size(), LINEBREAK_INSIDEACHAR);
    set_linebreaks_utf32(characters.data(), characters.size(), "", found.data());
    for (size_t i = 0; i < ends.size(); ++i) breaks[ends[i] - 1] = found[i];
    KeepTogether(text, breaks);
    return breaks;
}

// Whether the first letter with a direction is one of Hebrew, Arabic and their kin. For who reads from the right, any
// of them decides: their sentences often begin with a foreign name.
bool IsRightToLeft(std::string_view text) {
    for (size_t at = 0, length; at < text.size(); at += length) {
        const std::optional<bool> isLeft = RunsToTheLeft(CharacterAt(text, at, length));
        if (isLeft && (*isLeft || !ReadsFromRight)) return *isLeft;
    }
    return false;
}

}  // namespace

// The lines of a text, ready to be drawn.
struct TextLayout::Content {
    TextStyle Style;
    std::vector<Color> Colors;
    std::vector<Glyph> Glyphs;
    std::vector<Line> Lines;
    Vector2 Size{0};
    float LineHeight;
    int LetterCount = 0;
    bool IsCramped = false;

    Content(std::string_view text, const TextStyle& style, float width)
        : Style(style), LineHeight(style.Size * style.LineSpacing) {
        const Plain plain(text);
        const Shaper shaper(plain, style);
        Colors = plain.Colors;
        const float limit = style.Wrap && width > 0 ? width : INFINITY;
        int start = 0;
        bool isCut = false;
        for (const std::string_view paragraph : Core::SplitKeepEmpty(plain.Text, '\n')) {
            isCut |= !AddParagraph(paragraph, start, shaper, limit);
            start += static_cast<int>(paragraph.size()) + 1;
        }
        if (isCut) EndInDots(limit);
        CountLetters(plain.Text.size());
        PlaceLines(width, RoomForHighLetters(plain.Text));
    }

    size_t EndOfLine(size_t line) const {  // among the glyphs
        return line + 1 < Lines.size() ? Lines[line + 1].FirstGlyph : Glyphs.size();
    }

private:
    // A line takes words until the next would stand out; a word wider than a line is broken where it must be. False
    // where the last lines had no room.
    bool AddParagraph(std::string_view paragraph, int start, const Shaper& shaper, float limit) {
        const bool rightToLeft = IsRightToLeft(paragraph);
        const int length = static_cast<int>(paragraph.size());
        std::vector<float> advances(paragraph.size());
        for (const Glyph& glyph : shaper.Shape(start, start + length, rightToLeft))
            advances[glyph.Character - start] += glyph.Advance;
        const std::vector<char> breaks = FindBreaks(paragraph);
        const auto finish = [&](int from, int to) {
            // Blanks where a line was broken take no room; those that somebody types at the end do.
            int last = to;
            while (to < length && last > from && paragraph[last - 1] == ' ') --last;
            return AddLine({start + from, start + to, rightToLeft}, start + last, shaper);
        };
        int lineStart = 0, lastBreak = 0;
        float lineWidth = 0, sinceBreak = 0;
        for (int at = 0; at < length; ++at) {
            if (lineWidth + advances[at] > limit && paragraph[at] != ' ' && at > lineStart) {
                const int cut = lastBreak > lineStart ? lastBreak : at;
                finish(lineStart, cut);
                IsCramped |= cut == at && lastBreak != at;
                lineWidth = cut == at ? 0 : sinceBreak;
                lineStart = cut;
            }
            lineWidth += advances[at], sinceBreak += advances[at];
            if (breaks[at] == LINEBREAK_ALLOWBREAK) lastBreak = at + 1, sinceBreak = 0;
        }
        return finish(lineStart, length);
    }

    bool AddLine(Line line, int lastShown, const Shaper& shaper) {
        if (Style.MaxLines > 0 && std::ssize(Lines) == Style.MaxLines) return false;
        line.FirstGlyph = Glyphs.size();
        for (const Glyph& glyph : shaper.Shape(line.Start, lastShown, line.RightToLeft)) {
            line.Width += glyph.Advance;
            Glyphs.push_back(glyph);
        }
        Lines.push_back(line);
        return true;
    }

    // The last line makes room for them, at the side where it ends.
    void EndInDots(float limit) {
        IsCramped = true;
        const Plain dots("…");
        Glyph ending = Shaper(dots, Style).Shape(0, 3, false)[0];
        Line& line = Lines.back();
        const float whole = line.Width;
        while (Glyphs.size() > line.FirstGlyph && line.Width + ending.Advance > limit) {
            const auto last = line.RightToLeft ? Glyphs.begin() + line.FirstGlyph : Glyphs.end() - 1;
            line.Width -= last->Advance;
            Glyphs.erase(last);
        }
        if (line.RightToLeft)
            for (size_t i = line.FirstGlyph; i < Glyphs.size(); ++i)
                Glyphs[i].Place.x += line.Width + ending.Advance - whole;
        else ending.Place.x += line.Width;
        ending.Character = line.End;
        line.Width += ending.Advance;
        Glyphs.push_back(ending);
    }

    // Glyphs of one character stand for a letter with its marks; those of a line may run from right to left.
    void CountLetters(size_t length) {
        std::vector<int> lettersBefore(length + 2);
        for (const Glyph& glyph : Glyphs) lettersBefore[glyph.Character + 1] = 1;
        std::partial_sum(lettersBefore.begin(), lettersBefore.end(), lettersBefore.begin());
        for (Glyph& glyph : Glyphs) glyph.Letter = lettersBefore[glyph.Character];
        LetterCount = lettersBefore.back();
    }

    // Arabic has marks above and below its letters, and Chinese ones fill their squares: at the edge of a list, both
    // would stand out of a narrow line.
    float RoomForHighLetters(std::string_view text) const {
        float needed = 0;  // for each unit of size
        for (const unsigned char byte : text) {
            if (byte >= 0xD8 && byte < 0xDC) needed = 1.6f;
            if (byte >= 0xE3 && byte < 0xEA) needed = std::max(needed, 1.2f);
        }
        return std::max(needed - Style.LineSpacing, 0.0f) * Style.Size;
    }

    void PlaceLines(float width, float highLetters) {
        for (const Line& line : Lines) Size.x = std::max(Size.x, line.Width);
        Size.y = static_cast<float>(Lines.size()) * LineHeight + highLetters;
        const float room = width > 0 ? width : Size.x;
        // Lines that run to the left begin below each other, too: a single one stays beside its sign, a block of text
        // stands at the right.
        const float right = Lines.size() > 1 ? room : Size.x;
        // Capital letters stand in the middle of the line, whatever the font calls its height.
        const FT_Face face = Fonts::Find(Style.Font, Style.Bold, 'x');
        const float baseline = (LineHeight + Fonts::CapHeight(face) * Style.Size) / 2;
        for (size_t i = 0; i < Lines.size(); ++i) {
            Line& line = Lines[i];
            line.Top = -static_cast<float>(i) * LineHeight - highLetters / 2;
            const float free = room - line.Width;
            const float left = Style.Alignment == TextAlignment::Left     ? line.RightToLeft ? right - line.Width : 0
                               : Style.Alignment == TextAlignment::Center ? free / 2
                                                                          : free;
            for (size_t glyph = line.FirstGlyph; glyph < EndOfLine(i); ++glyph)
                Glyphs[glyph].Place += Vector2(left, line.Top - baseline);
        }
    }
};

TextLayout::TextLayout(std::string_view text, const TextStyle& style, float width) {
    Build(text, style, width);
    const auto fits = [&] { return !_isCramped && (style.Wrap || width <= 0 || _size.x <= width); };
    TextStyle smaller = style;
    while (!fits() && (smaller.Size -= 1) >= style.LeastSize && style.LeastSize > 0) Build(text, smaller, width);
}

void TextLayout::Build(std::string_view text, const TextStyle& style, float width) {
    _content = std::make_shared<const Content>(text, style, width);
    _size = _content->Size;
    _lineCount = static_cast<int>(_content->Lines.size());
    _isCramped = _content->IsCramped;
}

float TextLayout::PreferredWidth(std::string_view text, const TextStyle& style) {
    return TextLayout(text, style, 0).Size().x;
}

int TextLayout::LetterCount() const { return _content ? _content->LetterCount : 0; }

int TextLayout::CharacterAt(Vector2 place) const {
    if (!_content) return 0;
    const size_t row = std::clamp<int>(static_cast<int>((_content->Lines.front().Top - place.y) / _content->LineHeight),
                                       0, _lineCount - 1);
    const Line& line = _content->Lines[row];
    const std::span glyphs(_content->Glyphs.begin() + line.FirstGlyph,
                           _content->Glyphs.begin() + _content->EndOfLine(row));
    const auto after = [&](int character) {
        int next = line.End;
        for (const Glyph& glyph : glyphs)
            if (glyph.Character > character) next = std::min(next, glyph.Character);
        return next;
    };
    const Glyph* last = nullptr;
    for (const Glyph& glyph : glyphs) {
        if (place.x < glyph.Place.x + glyph.Advance / 2)
            return glyph.RightToLeft ? after(glyph.Character) : glyph.Character;
        if (!last || glyph.Place.x >= last->Place.x) last = &glyph;
    }
    return last && last->RightToLeft ? last->Character : line.End;
}

Vector2 TextLayout::PlaceOf(int character) const {
    if (!_content) return {0, 0};
    for (const Line& line : _content->Lines) {
        if (character > line.End ||
            (character == line.End && &line != &_content->Lines.back() && line.End > line.Start))
            continue;
        const Glyph* before = nullptr;
        for (size_t i = line.FirstGlyph; i < _content->Glyphs.size(); ++i) {
            const Glyph& glyph = _content->Glyphs[i];
            if (glyph.Character >= line.End) break;
            if (glyph.Advance == 0) continue;  // a mark on its letter
            if (glyph.Character == character) return {glyph.Start(), line.Top};
            if (glyph.Character < character && (!before || before->Character <= glyph.Character)) before = &glyph;
        }
        return {before ? before->End() : 0, line.Top};
    }
    return {0, 0};
}

void TextLayout::Paint(Painter& painter, Vector2 upperLeft, Color color, const Writing& writing) const {
    if (!_content) return;
    const auto isWritten = [&](const Glyph& glyph) { return static_cast<float>(glyph.Letter) < writing.Letters; };
    const auto colorOf = [&](const Glyph& glyph) {
        const Color dry =
            glyph.Color ? _content->Colors[glyph.Color].WithAlpha(_content->Colors[glyph.Color].A * color.A) : color;
        const float age = writing.Letters - static_cast<float>(glyph.Letter);
        if (writing.Ink.A <= 0 || age >= Writing::Wet) return dry;
        return Lerp(writing.Ink.WithAlpha(dry.A), dry, age / Writing::Wet);
    };
    if (painter.View) {
        const float sharpness = painter.Sharpness().x;
        for (const Glyph& glyph : _content->Glyphs) {
            const Fonts::Glyph& drawn = Fonts::Draw(glyph.Face, glyph.Index, _content->Style.Size * sharpness);
            if (!drawn.Picture || !isWritten(glyph)) continue;
            const Vector2 size = drawn.Picture->PixelSize / sharpness, offset = drawn.Offset / sharpness;
            const Vector2 corner = upperLeft + glyph.Place + Vector2(offset.x, offset.y - size.y);
            painter.Draw(*drawn.Picture, {corner.x, corner.y, size.x, size.y}, colorOf(glyph));
        }
        return;
    }
    const Matrix4 transform = painter.Transform;
    const Vector2 right(transform[0]), up(transform[1]);
    const float scale = glm::length(up);
    if (scale <= 0) return;
    // Glyphs are drawn pixel for pixel; on a level line they stand on whole pixels and start at quarters of one.
    const Vector2 alongX = right / glm::length(right), alongY = up / scale;
    const bool isLevel = std::fabs(alongX.y) < 1e-4f;
    // Where a list or a window ends within a line, the line fades: half a line reads like a fault.
    const float height = _content->Style.Size * scale;
    const Rectangle& window = painter.Clip();
    const auto clarityOn = [&](float baseline) {
        const float capital = 0.73f * height;
        const float low = std::max(baseline, window.Y), high = std::min(baseline + capital, window.Max().y);
        return isLevel ? std::clamp(2 * (high - low) / capital - 1, 0.0f, 1.0f) : 1;
    };
    painter.Transform = Matrix4(Vector4(alongX, 0, 0), Vector4(alongY, 0, 0), Vector4(0, 0, 1, 0), Vector4(0, 0, 0, 1));
    for (const Glyph& glyph : _content->Glyphs) {
        Vector2 pen(transform * Vector4(upperLeft + glyph.Place, 0, 1));
        int quarters = 0;
        if (isLevel) {
            const float start = std::floor(pen.x * 4 + 0.5f);
            quarters = static_cast<int>(start - 4 * std::floor(start / 4));
            pen = {std::floor(start / 4), std::floor(pen.y + 0.5f)};
        }
        const Fonts::Glyph& drawn = Fonts::Draw(glyph.Face, glyph.Index, height, quarters);
        if (!drawn.Picture || !isWritten(glyph)) continue;
        const Vector2 size = drawn.Picture->PixelSize;
        const Vector2 corner = pen + alongX * drawn.Offset.x + alongY * (drawn.Offset.y - size.y);
        painter.Transform[3] = Vector4(corner, 0, 1);
        const Color ink = colorOf(glyph);
        painter.Draw(*drawn.Picture, {0, 0, size.x, size.y}, ink.WithAlpha(ink.A * clarityOn(pen.y)));
    }
    painter.Transform = transform;
}

}  // namespace Engine
