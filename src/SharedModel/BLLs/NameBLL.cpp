#include "SharedModel/BLLs/NameBLL.h"

#include <algorithm>

#include "Core/Strings.h"

namespace SharedModel {

// Chinese, Japanese and Korean.
static bool IsSyllable(char16_t letter) { return letter >= 0x2E80 && letter < 0xD7B0; }

bool NameBLL::IsLongEnough(std::string_view name) {
    constexpr size_t Least = 3;
    const std::u16string letters = Core::ToUtf16(name);
    return letters.size() + std::ranges::count_if(letters, IsSyllable) >= Least;
}

}  // namespace SharedModel
