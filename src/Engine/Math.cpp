/*
 * Reads and writes colours and lists of numbers, and computes boxes. Color::Parse and ToHex are
 * the two directions of the text form, with a table of names that only Parse consults. ReadNumbers
 * and WriteNumbers serve all vector-like values, which they see as consecutive floats.
 */
#include "Engine/Math.h"

#include <algorithm>
#include <cmath>

#include "Core/Strings.h"

namespace Engine {

// Made at first use, so Define also works while other static objects are still being set up. Keys
// are in lower case, as both Define and Parse lower the name.
static Core::OrderedMap<std::string, Color>& NamedColors() {
    static Core::OrderedMap<std::string, Color> colors = {
        {"white", {1, 1, 1, 1}},         {"black", {0, 0, 0, 1}},      {"red", {1, 0, 0, 1}},
        {"green", {0, 0.5f, 0, 1}},      {"blue", {0, 0, 1, 1}},       {"yellow", {1, 0.92f, 0.016f, 1}},
        {"grey", {0.5f, 0.5f, 0.5f, 1}}, {"orange", {1, 0.65f, 0, 1}}, {"clear", {0, 0, 0, 0}}};
    return colors;
}

void Color::Define(std::string_view name, Color color) { NamedColors().Set(Core::Lower(name), color); }

std::optional<Color> Color::Parse(std::string_view text) {
    if (!text.starts_with('#')) {
        const Color* named = NamedColors().Find(Core::Lower(text));
        return named ? std::optional(*named) : std::nullopt;
    }
    // "#f80" is read as "#ff8800", and a fourth digit becomes the alpha.
    if (text.size() == 4 || text.size() == 5) {  // each digit stands for two
        std::string whole = "#";
        for (const char digit : text.substr(1)) whole.append(2, digit);
        return Parse(whole);
    }
    // Alpha stays 1 when the text has only six digits.
    float parts[4] = {1, 1, 1, 1};
    if (text.size() != 7 && text.size() != 9) return std::nullopt;
    // Halving drops the '#': 7 characters give 3 parts, 9 give 4. A part such as "80" is 8 * 16 +
    // 0 = 128, about 0.502.
    for (size_t i = 0; i < text.size() / 2; ++i) {
        int value = 0;
        for (char c : text.substr(1 + i * 2, 2)) {
            const size_t digit = std::string_view("0123456789abcdef").find(Core::LowerChar(c));
            if (digit == std::string_view::npos) return std::nullopt;
            value = value * 16 + static_cast<int>(digit);
        }
        parts[i] = static_cast<float>(value) / 255;
    }
    return Color{parts[0], parts[1], parts[2], parts[3]};
}

std::string Color::ToHex() const {
    std::string text = "#";
    for (float part : {R, G, B, A}) {
        // Parts above 1 are cut to 1 here, so a bright tint does not survive being written as
        // text.
        const int value = static_cast<int>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
        text += "0123456789abcdef"[value >> 4];
        text += "0123456789abcdef"[value & 15];
    }
    // The text has nine characters here, so the ending is the alpha; full alpha is left out, and
    // Parse puts it back.
    if (text.ends_with("ff")) text.resize(7);
    return text;
}

Color Lerp(Color a, Color b, float t) {
    return {a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t};
}

Box Box::Flat(const Rectangle& place) {
    // A rectangle at X 5 with Width -2 becomes a box from 3 to 5.
    return {Vector3(glm::min(place.Min(), place.Max()), 0), Vector3(glm::max(place.Min(), place.Max()), 0)};
}

void Box::Include(Vector3 point) { Min = glm::min(Min, point), Max = glm::max(Max, point); }

Box Box::Moved(const Matrix4& transform) const {
    Box moved;
    // The corners of an empty box are infinite and would not give numbers that can be used.
    if (IsEmpty()) return moved;
    const int corners = Min.z == Max.z ? 4 : 8;
    for (int i = 0; i < corners; ++i) moved.Include(Vector3(transform * Vector4(Corner(i), 1)));
    return moved;
}

void ReadNumbers(float* numbers, int count, Core::JsonReader& reader) {
    // A single number fills all places, so 2 for a Vector3 means (2, 2, 2).
    if (reader.Peek() != '[')
        return static_cast<void>(std::fill_n(numbers, count, static_cast<float>(reader.ReadDouble())));
    int read = 0;
    reader.ReadList([&] {
        // Checked before the write, so that a long list never runs past the array.
        if (read == count) reader.Fail("too many numbers");
        numbers[read++] = static_cast<float>(reader.ReadDouble());
    });
    if (read < count) reader.Fail("too few numbers");
}

void WriteNumbers(const float* numbers, int count, Core::JsonWriter& writer) {
    writer.BeginList();
    for (int i = 0; i < count; ++i) writer.Element(), writer.Write(numbers[i]);
    writer.EndList();
}

}  // namespace Engine

void Core::ValueOps<Engine::Color>::Read(Engine::Color& value, JsonReader& reader) {
    // Relies on R, G, B and A lying one after another.
    if (reader.Peek() == '[') return Engine::ReadNumbers(&value.R, 4, reader);  // for tints, whose parts may exceed 1
    const std::string text = reader.ReadText();
    const std::optional<Engine::Color> color = Engine::Color::Parse(text);
    if (!color) reader.Fail("unknown colour " + text);
    value = *color;
}
