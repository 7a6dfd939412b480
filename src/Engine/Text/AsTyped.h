#pragma once
#include <string>
#include <string_view>

namespace Engine {

// Stands after a "<" that begins no colour tag; it is not drawn.
inline constexpr char NoTag = 1;

// A text from outside, to be shown as it was typed, also where it looks like a tag.
inline std::string AsTyped(std::string_view text) {
    std::string typed;
    for (const char character : text) {
        typed += character;
        if (character == '<') typed += NoTag;
    }
    return typed;
}

}  // namespace Engine
