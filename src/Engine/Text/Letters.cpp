#include "Engine/Text/Letters.h"

#include <glib.h>

#include <algorithm>

#include "Core/Strings.h"

namespace Engine {

char32_t CharacterAt(std::string_view text, size_t at, size_t& length) {
    const auto first = static_cast<unsigned char>(text[at]);
    length = std::min<size_t>(first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 1, text.size() - at);
    char32_t code = length == 1 ? first : first & (0x7F >> length);
    for (size_t i = 1; i < length; ++i) code = code << 6 | (text[at + i] & 0x3F);
    return code;
}

bool IsInsideLetter(std::string_view text, size_t at) {
    constexpr char32_t Joiner = 0x200D;
    const auto isWithin = [](char32_t character, char32_t first, char32_t last) {
        return character >= first && character <= last;
    };
    const auto isBetweenCharacters = [&](size_t place) { return (text[place] & 0xC0) != 0x80; };
    if (at == 0 || at >= text.size()) return false;
    if (!isBetweenCharacters(at)) return true;
    size_t before = at - 1, length;
    while (before > 0 && !isBetweenCharacters(before)) --before;
    const char32_t next = CharacterAt(text, at, length);
    const bool isSkin = isWithin(next, 0x1F3FB, 0x1F3FF), isTag = isWithin(next, 0xE0020, 0xE007F);
    if (next == Joiner || isSkin || isTag || g_unichar_ismark(next)) return true;
    if (CharacterAt(text, before, length) == Joiner) return g_unichar_type(next) == G_UNICODE_OTHER_SYMBOL;
    // Flags are written with two letters of their own, each four bytes long.
    const auto isOfFlag = [&](size_t place) { return isWithin(CharacterAt(text, place, length), 0x1F1E6, 0x1F1FF); };
    size_t start = at;
    while (start >= 4 && isOfFlag(start - 4)) start -= 4;
    return isOfFlag(at) && (at - start) % 8 != 0;
}

std::string_view FirstLetters(std::string_view text, size_t units) {
    size_t end = Core::CutToUtf16Length(text, units).size();
    while (IsInsideLetter(text, end)) --end;
    return text.substr(0, end);
}

}  // namespace Engine
