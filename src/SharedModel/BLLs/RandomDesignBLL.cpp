#include "SharedModel/BLLs/RandomDesignBLL.h"

#include "Core/Random.h"
#include "Core/Strings.h"
#include "SharedModel/Models/Designs/RandomDesign.h"

namespace SharedModel {

Core::Text RandomDesignBLL::GetRandom(const RandomDesign* randomDesign) {
    if (!randomDesign) return {};
    return Core::Random::Any().OneOf(Core::SplitKeepEmpty(randomDesign->Contents, ','));
}

}  // namespace SharedModel
