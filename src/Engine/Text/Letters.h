#pragma once
#include <string>
#include <string_view>

namespace Engine {

// The character at an offset, and its length in bytes.
char32_t CharacterAt(std::string_view text, size_t at, size_t& length);

// What a reader takes for one letter may be several characters: marks follow theirs, and emoji are joined. A text is
// cut only between letters.
bool IsInsideLetter(std::string_view text, size_t at);
// As many letters as fit into a number of UTF-16 units.
std::string_view FirstLetters(std::string_view text, size_t units);

// The word around an offset, or what stands between two.
std::string_view WordAt(std::string_view text, size_t at);

// Without blanks of any script at its ends, and with one where there are several. Line breaks and tabs are blanks, too.
std::string InOneLine(std::string_view text);
// Whether there is a letter, a digit or a sign to see.
bool IsVisible(std::string_view text);
// Whether it has characters that only steer how others are drawn, so that two texts may look alike.
bool HasHiddenCharacters(std::string_view text);
// Whether Latin, Greek and Cyrillic letters stand side by side in a word. Many of them look alike.
bool MixesAlphabets(std::string_view text);
// The same for texts that readers take for one: they differ in case, or in how their letters are put together.
std::string Folded(std::string_view text);
// The same for texts that look alike at a glance, as "Old Tern" and "OId Tern" with a capital i.
std::string AtAGlance(std::string_view text);

}  // namespace Engine
