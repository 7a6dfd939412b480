#include "Engine/Text/Letters.h"

#include <glib.h>

#include <algorithm>
#include <memory>
#include <utility>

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

std::string_view WordAt(std::string_view text, size_t at) {
    size_t start = 0, length;
    bool wasOfWord = false;
    for (size_t place = 0; place < text.size(); place += length) {
        const char32_t character = CharacterAt(text, place, length);
        const bool isOfWord = g_unichar_isalnum(character) || (wasOfWord && IsInsideLetter(text, place));
        if (std::exchange(wasOfWord, isOfWord) == isOfWord) continue;
        if (place > at) return text.substr(start, place - start);
        start = place;
    }
    return text.substr(start);
}

// ---- What can be seen ----

static std::u32string CharactersOf(std::string_view text) {
    std::u32string characters;
    for (size_t at = 0, length; at < text.size(); at += length) characters += CharacterAt(text, at, length);
    return characters;
}

// Some count as letters or signs, and yet show nothing.
static bool IsBlank(char32_t character) {
    constexpr std::u32string_view hollow = U"\u115F\u1160\u2800\u3164\uFFA0";
    return g_unichar_isspace(character) || hollow.find(character) != hollow.npos;
}

std::string InOneLine(std::string_view text) {
    std::string line;
    std::string_view blank;  // between what is there and what follows
    for (size_t at = 0, length; at < text.size(); at += length) {
        const char32_t character = CharacterAt(text, at, length);
        const GUnicodeType type = g_unichar_type(character);
        const bool isBreak =
            type == G_UNICODE_CONTROL || type == G_UNICODE_LINE_SEPARATOR || type == G_UNICODE_PARAGRAPH_SEPARATOR;
        if (!isBreak && !IsBlank(character)) {
            line.append(std::exchange(blank, {})).append(text.substr(at, length));
        } else if (!line.empty() && blank.empty()) {
            blank = isBreak ? " " : text.substr(at, length);
        }
    }
    return line;
}

bool IsVisible(std::string_view text) {
    return std::ranges::any_of(CharactersOf(text), [](char32_t character) {
        return (g_unichar_isalnum(character) || g_unichar_ispunct(character)) && !IsBlank(character);
    });
}

bool HasHiddenCharacters(std::string_view text) {
    // These choose between pictures of a sign. Letters look the same with them.
    const auto isSelector = [](char32_t character) {
        return character == 0x034F || (character >= 0xFE00 && character <= 0xFE0F) ||
               (character >= 0xE0100 && character <= 0xE01EF);
    };
    char32_t before = 0;
    return std::ranges::any_of(CharactersOf(text), [&](char32_t character) {
        const GUnicodeType type = g_unichar_type(character);
        const bool followsLetter = g_unichar_isalnum(std::exchange(before, character));
        return type == G_UNICODE_CONTROL || type == G_UNICODE_FORMAT || (followsLetter && isSelector(character));
    });
}

bool MixesAlphabets(std::string_view text) {
    GUnicodeScript alphabet = G_UNICODE_SCRIPT_COMMON;  // of the word
    for (const char32_t character : CharactersOf(text)) {
        const GUnicodeScript own = g_unichar_get_script(character);
        if (IsBlank(character) || g_unichar_ispunct(character)) alphabet = G_UNICODE_SCRIPT_COMMON;
        if (own != G_UNICODE_SCRIPT_LATIN && own != G_UNICODE_SCRIPT_GREEK && own != G_UNICODE_SCRIPT_CYRILLIC)
            continue;
        if (alphabet != G_UNICODE_SCRIPT_COMMON && alphabet != own) return true;
        alphabet = own;
    }
    return false;
}

std::string Folded(std::string_view text) {
    const auto owned = [](gchar* result) { return std::unique_ptr<gchar, decltype(&g_free)>(result, g_free); };
    const auto plain = owned(g_utf8_normalize(text.data(), std::ssize(text), G_NORMALIZE_ALL));
    return plain ? owned(g_utf8_casefold(plain.get(), -1)).get() : std::string(text);
}

std::string AtAGlance(std::string_view text) {
    // With some Cyrillic and Greek ones.
    constexpr std::u32string_view letters =
        U"Il|0"
        U"АВЕЅІЈКМНОРСТУХаеѕіјорсух"
        U"ΑΒΕΖΗΙΚΜΝΟΡΤΥΧον";
    constexpr std::string_view twins =
        "111O"
        "ABES1JKMHOPCTYXaesijopcyx"
        "ABEZH1KMNOPTYXov";
    static_assert(letters.size() == twins.size());
    std::string seen;
    for (size_t at = 0, length; at < text.size(); at += length) {
        const size_t letter = letters.find(CharacterAt(text, at, length));
        seen += letter == letters.npos ? text.substr(at, length) : twins.substr(letter, 1);
    }
    return Folded(seen);
}

}  // namespace Engine
