#pragma once
#include <string_view>

namespace Engine {

// The character at an offset, and its length in bytes.
char32_t CharacterAt(std::string_view text, size_t at, size_t& length);

// What a reader takes for one letter may be several characters: marks follow theirs, and emoji are joined. A text is cut
// only between letters.
bool IsInsideLetter(std::string_view text, size_t at);
// As many letters as fit into a number of UTF-16 units.
std::string_view FirstLetters(std::string_view text, size_t units);

}  // namespace Engine
