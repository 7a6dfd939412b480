#include "SharedModel/Models/Designs/ResearchDesign.h"

#include "Core/Numbers.h"
#include "Core/Strings.h"

namespace SharedModel {

DESCRIBE(ResearchDesign, DesignRecord)
    MEMBERS(ResearchName, ResearchDescription, RequiredResearchDesignId, RequiredLabLevel, RequiredItemDesignId,
            ResearchTime, ResearchDesignType, Argument, KorrinCost, RootResearchDesignId, AvailabilityMask,
            VisibilityFlags, IconAssetId, CostString)
    MEMBER(Level, NoCopy)
END

// "Laser Lv3" has level 3, "Laser" level 1. Other names that speak of a level leave it open.
static std::optional<int> LevelOfName(std::string_view name) {
    if (!Core::ContainsIgnoreCase(name, " lv")) return 1;
    if (!Core::ContainsIgnoreCase(name.substr(name.rfind(' ') + 1), "lv")) return {};
    for (size_t at = name.find("Lv"); at != name.npos; at = name.find("Lv", at + 1)) {
        const size_t start = at + 2, end = std::min(name.find_first_not_of("0123456789", start), name.size());
        if (end > start) return Core::TryParseInt(name.substr(start, end - start)).value_or(0);
    }
    return 0;
}

void ResearchDesign::AfterRead() { Level = LevelOfName(ResearchName); }

}  // namespace SharedModel
