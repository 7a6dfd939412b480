#pragma once
#include <string>
#include <string_view>
#include <vector>

// Texts are UTF-8. Letter case is that of ASCII, as everywhere in ids, keys and rules.
namespace Core {

// The pieces between the separators, empty ones included; an empty text gives one empty piece.
std::vector<std::string_view> SplitKeepEmpty(std::string_view text, char separator);
std::vector<std::string_view> SplitKeepEmpty(std::string_view text, std::string_view separator);
template <class Range>
std::string Join(const Range& pieces, std::string_view separator) {
    std::string joined;
    bool first = true;
    for (const auto& piece : pieces) {
        if (!first) joined += separator;
        joined += std::string_view(piece);
        first = false;
    }
    return joined;
}

std::string Lower(std::string_view text);
std::string Upper(std::string_view text);
std::string_view TrimStart(std::string_view text);
std::string_view TrimEnd(std::string_view text);
std::string_view Trim(std::string_view text);

bool EqualsIgnoreCase(std::string_view a, std::string_view b);
inline bool Contains(std::string_view text, std::string_view part) { return text.find(part) != std::string_view::npos; }
bool ContainsIgnoreCase(std::string_view text, std::string_view part);

// The same number for the same text in every run of the program, so it may be stored.
int StableHash(std::string_view text);

std::string ReplaceAll(std::string_view text, std::string_view search, std::string_view replacement);

inline bool IsSpace(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
inline bool IsDigit(char c) { return c >= '0' && c <= '9'; }
inline char LowerChar(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }
inline char UpperChar(char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c; }

// Lengths and cuts of player-made texts count UTF-16 units; a cut never splits a character.
size_t Utf16Length(std::string_view text);
std::string_view CutToUtf16Length(std::string_view text, size_t units);
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);

}  // namespace Core
