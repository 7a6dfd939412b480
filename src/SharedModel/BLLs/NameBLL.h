#pragma once
#include <string_view>

namespace SharedModel {

// What a captain may be called.
struct NameBLL {
    // Three letters are enough, or two where each stands for a syllable or a word, as in 花子.
    static bool IsLongEnough(std::string_view name);
};

}  // namespace SharedModel
