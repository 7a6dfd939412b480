#include "SharedModel/Helpers/ModelHash.h"

#include "Core/Strings.h"

namespace SharedModel {

int ModelHash(std::string_view text) {
    uint32_t lanes[] = {5381, 5381};
    size_t lane = 0;
    for (const char16_t unit : Core::ToUtf16(text)) {
        if (!unit) break;
        lanes[lane] = (lanes[lane] * 33) ^ unit;
        lane = 1 - lane;
    }
    return static_cast<int>(lanes[0] + lanes[1] * 1566083941);
}

}  // namespace SharedModel
