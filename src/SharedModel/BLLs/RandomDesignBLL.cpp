#include "SharedModel/BLLs/RandomDesignBLL.h"

#include "Core/Strings.h"
#include "SharedModel/Helpers/RandomHelper.h"
#include "SharedModel/Models/Designs/RandomDesign.h"

namespace SharedModel {

Core::Text RandomDesignBLL::GetRandom(const RandomDesign* randomDesign) {
    if (!randomDesign) return {};
    const auto texts = Core::SplitKeepEmpty(randomDesign->Contents, ',');
    return texts[static_cast<size_t>(RandomHelper::GetRandom(static_cast<int>(texts.size())))];
}

}  // namespace SharedModel
