#pragma once
#include <string>
#include <string_view>

namespace SharedModel {

struct StringExtension {
    // "RoomDesign" gives "Room Design".
    static std::string SeparateWordsByCapitals(std::string_view text);
    // From 1 to 3999; "Invalid" for anything else.
    static std::string ConvertToRoman(int number);
};

}  // namespace SharedModel
