#pragma once
#include "SharedModel/Models/Designs/CharacterStatDesign.h"

namespace SharedModel {

// Each point counts as 1, of some stats as one percent.
inline void InstallPlainStats() {
    auto stats = std::make_shared<OrderedMap<int, std::shared_ptr<CharacterStatDesign>>>();
    for (int id = 1; id <= 14; ++id) {
        auto design = std::make_shared<CharacterStatDesign>();
        const bool isShare = id == 2 || id == 3 || (id >= 6 && id <= 10);
        design->Id = id, design->ValuePerPoint = 1, design->MaximumRange = 1e6;
        design->RangeType = isShare ? RangeType::PERCENTAGE : RangeType::NUMBER;
        stats->Set(id, design);
    }
    CharacterStatDesign::PopulateDesigns(stats);
}

}  // namespace SharedModel
