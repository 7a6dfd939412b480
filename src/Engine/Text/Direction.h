#pragma once
#include <string_view>

namespace Engine {

// Whether a text begins at the right, as in Hebrew, Arabic and their kin.
bool BeginsAtRight(std::string_view text);

}  // namespace Engine
