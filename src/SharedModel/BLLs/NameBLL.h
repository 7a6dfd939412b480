#pragma once
#include <string_view>

namespace SharedModel {

// What a captain may be called.
struct NameBLL {
    static bool IsLongEnough(std::string_view name);
};

}  // namespace SharedModel
