// Texts as players write them, in any script and with any tags, in fields and labels of any size.
#include <cmath>

#include "Core/Strings.h"
#include "Engine/Text/AsTyped.h"
#include "Engine/Text/Letters.h"
#include "Engine/Text/TextLayout.h"
#include "Fuzz.h"

using namespace Engine;
using Fuzz::Input, Fuzz::Promise;

static TextStyle AnyStyle(Input& input) {
    TextStyle style;
    style.Size = input.PickValueInArray({16.0f, 0.5f, 3.0f, 24.0f, 64.0f});
    style.LeastSize = input.ConsumeBool() ? style.Size - 3 : 0;  // each size is a layout of its own
    style.Bold = input.ConsumeBool();
    style.Wrap = input.ConsumeBool();
    style.MaxLines = input.ConsumeIntegralInRange(0, 4);
    style.Alignment = static_cast<TextAlignment>(input.ConsumeIntegralInRange(0, 2));
    return style;
}

// Letters of one script mostly stand together.
static std::string AnyText(Input& input) {
    static constexpr char32_t scripts[] = {' ',    'A',    'a',    0xA0,    0x300,   0x590,   0x600,   0x640,  0x900,
                                           0xE00,  0x1100, 0x2000, 0x2028,  0x2060,  0x3040,  0x4E00,  0xAC00, 0xD800,
                                           0xFB50, 0xFE00, 0xFFF0, 0x1F1E6, 0x1F3FB, 0x1F468, 0x1F600, 0xE0020};
    static constexpr const char16_t* parts[] = {u"<color=#ff0000>",
                                                u"<color=red>",
                                                u"</color>",
                                                u"<color=",
                                                u"<",
                                                u">",
                                                u"\n",
                                                u"\t",
                                                u"\u200d",
                                                u"\ufe0f",
                                                u"\u202b",
                                                u"\u202c",
                                                u"\u2067",
                                                u"\x01",
                                                u"word ",
                                                u"Weltraumhafenmeister"};
    std::u16string text;
    while (input.remaining_bytes() > 1) {
        if (input.ConsumeIntegralInRange(0, 7) == 0) {
            text += input.PickValueInArray(parts);
            continue;
        }
        const char32_t letter = input.PickValueInArray(scripts) + input.ConsumeIntegralInRange(0, 127);
        if (letter > 0xFFFF) text += static_cast<char16_t>(0xD7C0 + (letter >> 10));
        text += static_cast<char16_t>(letter > 0xFFFF ? 0xDC00 | (letter & 0x3FF) : letter);
    }
    std::string bytes = Core::FromUtf16(text);
    if (const char broken = input.ConsumeIntegral<char>()) bytes.insert(bytes.size() / 2, 1, broken);
    return bytes;
}

static void LayOut(const std::string& text, const TextStyle& style, float width, Input& places) {
    const TextLayout layout(text, style, width);
    Promise(std::isfinite(layout.Size().x) && std::isfinite(layout.Size().y), "The size is no number", text);
    Promise(!style.MaxLines || layout.LineCount() <= style.MaxLines, "There are too many lines", text);
    for (int i = 0; i < 3; ++i) {
        const int at =
            layout.CharacterAt({places.ConsumeIntegralInRange(-20, 400), places.ConsumeIntegralInRange(-200, 20)});
        Promise(at >= 0 && at <= static_cast<int>(text.size()), "A tap leads out of the text", text);
        const Vector2 place = layout.PlaceOf(at);
        Promise(std::isfinite(place.x) && std::isfinite(place.y), "A character is nowhere", text);
    }
    DrawList list;
    Painter painter(list, {0, 0, 1000, 1000});
    layout.Paint(painter, {0, 0}, {}, {.Letters = static_cast<float>(places.ConsumeIntegralInRange(0, 50))});
}

static void LookAtLetters(const std::string& text, size_t at) {
    Promise(Core::Utf16Length(FirstLetters(text, at)) <= at, "A cut is too long", text);
    const std::string line = InOneLine(text);
    Promise(InOneLine(line) == line, "A line is not done at once", text);
    WordAt(text, std::min(at, text.size()));
    IsInsideLetter(text, std::min(at, text.size()));
    IsVisible(text), HasHiddenCharacters(text), MixesAlphabets(text), Folded(text), AtAGlance(text);
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Input input(data, size);
    const TextStyle style = AnyStyle(input);
    const float width = input.PickValueInArray({300.0f, 0.0f, 0.5f, 20.0f, 80.0f, 1000.0f});
    const std::vector<uint8_t> places = input.ConsumeBytes<uint8_t>(16);
    const std::string text = AnyText(input);
    Input rest(places.data(), places.size());
    LookAtLetters(text, rest.ConsumeIntegralInRange(0, 30));
    LayOut(text, style, width, rest);
    LayOut(AsTyped(text), style, width, rest);
    return 0;
}
