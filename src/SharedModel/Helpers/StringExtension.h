#pragma once
#include <string>
#include <string_view>

namespace SharedModel {

struct StringExtension {
    // "RoomDesign" gives "Room Design".
    static std::string SeparateWordsByCapitals(std::string_view text);
};

}  // namespace SharedModel
