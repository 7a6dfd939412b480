/*
 * Splits, trims, compares, hashes and converts text. Splitting, trimming and cutting return views
 * into the caller's text, which must outlive them; case changes, replacing and conversion build
 * new strings. Measuring, cutting and converting UTF-8 all step by CharacterLength, which judges a
 * character by its first byte alone.
 */
#include "Core/Strings.h"

#include <algorithm>

namespace Core {

std::vector<std::string_view> SplitKeepEmpty(std::string_view text, char separator) {
    return SplitKeepEmpty(text, std::string_view(&separator, 1));
}

std::vector<std::string_view> SplitKeepEmpty(std::string_view text, std::string_view separator) {
    std::vector<std::string_view> pieces;
    // With ",", the text "a,,b" gives "a", "" and, after the loop, "b".
    for (size_t at; (at = text.find(separator)) != std::string_view::npos; text.remove_prefix(at + separator.size()))
        pieces.push_back(text.substr(0, at));
    pieces.push_back(text);
    return pieces;
}

std::string Lower(std::string_view text) {
    std::string result(text);
    std::transform(result.begin(), result.end(), result.begin(), LowerChar);
    return result;
}

std::string Upper(std::string_view text) {
    std::string result(text);
    std::transform(result.begin(), result.end(), result.begin(), UpperChar);
    return result;
}

std::string_view TrimStart(std::string_view text) {
    while (!text.empty() && IsSpace(text.front())) text.remove_prefix(1);
    return text;
}

std::string_view TrimEnd(std::string_view text) {
    while (!text.empty() && IsSpace(text.back())) text.remove_suffix(1);
    return text;
}

std::string_view Trim(std::string_view text) { return TrimStart(TrimEnd(text)); }

static bool SameLetter(char a, char b) { return LowerChar(a) == LowerChar(b); }

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
    // The sizes must match first, as std::equal reads as many characters of b as a has.
    return a.size() == b.size() && std::equal(a.begin(), a.end(), b.begin(), SameLetter);
}

bool ContainsIgnoreCase(std::string_view text, std::string_view part) {
    // Without the first test an empty part would not be found in an empty text, where the search's
    // result equals the end.
    return part.empty() || std::search(text.begin(), text.end(), part.begin(), part.end(), SameLetter) != text.end();
}

int StableHash(std::string_view text) {
    uint32_t hash = 2166136261;  // FNV-1a
    // The cast keeps bytes from 0x80 up from turning negative where char is signed; the product
    // wraps at 32 bits.
    for (char c : text) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619;
    return static_cast<int>(hash);
}

std::string ReplaceAll(std::string_view text, std::string_view search, std::string_view replacement) {
    // An empty separator is found at 0 and removes nothing, so the split would never end.
    if (search.empty()) return std::string(text);
    return Join(SplitKeepEmpty(text, search), replacement);
}

// The length in bytes of the character that starts with this byte; 1 for a byte that starts none.
static size_t CharacterLength(char first) {
    const auto byte = static_cast<unsigned char>(first);
    return byte >= 0xF0 ? 4 : byte >= 0xE0 ? 3 : byte >= 0xC0 ? 2 : 1;
}

std::string_view CutToUtf16Length(std::string_view text, size_t units) {
    size_t end = 0;
    while (end < text.size()) {
        const size_t length = CharacterLength(text[end]);
        const size_t width = length == 4 ? 2 : 1;
        // With one unit left, a four-byte character, which needs two, is left out whole.
        if (width > units) break;
        units -= width;
        // A last character that lacks some of its bytes would otherwise carry the end past the
        // text.
        end = std::min(end + length, text.size());
    }
    return text.substr(0, end);
}

size_t Utf16Length(std::string_view text) {
    size_t units = 0;
    for (size_t at = 0; at < text.size(); at += CharacterLength(text[at]))
        units += CharacterLength(text[at]) == 4 ? 2 : 1;
    return units;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string result;
    for (size_t at = 0; at < text.size();) {
        const size_t length = CharacterLength(text[at]);
        char32_t code = static_cast<unsigned char>(text[at]);
        // Drops the length marks of the first byte: E2 82 AC starts as 2, then grows to 0x82 and
        // 0x20AC.
        if (length > 1) code &= 0x7F >> length;
        for (size_t i = 1; i < length && at + i < text.size(); ++i) code = code << 6 | (text[at + i] & 0x3F);
        at += length;
        if (code < 0x10000) {
            result += static_cast<char16_t>(code);
        } else {
            // U+1F600 becomes D83D DE00.
            result += static_cast<char16_t>(0xD800 + ((code - 0x10000) >> 10 & 0x3FF));
            result += static_cast<char16_t>(0xDC00 + (code & 0x3FF));
        }
    }
    return result;
}

std::string FromUtf16(std::u16string_view text) {
    std::string result;
    for (size_t at = 0; at < text.size(); ++at) {
        char32_t code = text[at];
        const bool high = code >= 0xD800 && code < 0xDC00;
        const bool paired = high && at + 1 < text.size() && text[at + 1] >= 0xDC00 && text[at + 1] < 0xE000;
        // Moving on here consumes the second half, so the loop doesn't read it again.
        if (paired) code = 0x10000 + ((code - 0xD800) << 10) + (text[++at] - 0xDC00);
        else if (code >= 0xD800 && code < 0xE000) code = 0xFFFD;  // half a character
        if (code < 0x80) {
            result += static_cast<char>(code);
            continue;
        }
        const int more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
        // The shifted mask gives C0, E0 or F0 for one, two or three further bytes.
        result += static_cast<char>((0xFF00 >> (more + 1) & 0xFF) | code >> 6 * more);
        for (int i = more - 1; i >= 0; --i) result += static_cast<char>(0x80 | (code >> 6 * i & 0x3F));
    }
    return result;
}

}  // namespace Core
