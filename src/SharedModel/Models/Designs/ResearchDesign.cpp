#include "SharedModel/Models/Designs/ResearchDesign.h"

#include <algorithm>
#include <unordered_set>

#include "Core/Bits.h"
#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Constant.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Helpers/StringExtension.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

DESCRIBE(ResearchDesign, DesignRecord)
    MEMBERS(ResearchName, ResearchDescription, RequiredResearchDesignId, RequiredLabLevel, RequiredItemDesignId,
            ResearchTime, ResearchDesignType, Argument, KorrinCost, RootResearchDesignId)
    BITS(AvailabilityMask, AvailabilityUserType)
    MEMBERS(VisibilityFlags, IconAssetId, CostString)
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

std::string ResearchDesign::LevelString() const {
    return StringExtension::ConvertToRoman(Level.value_or(RequiredLabLevel));
}

std::string ResearchDesign::ResearchDesignNameShort() const {
    const std::string& name = ResearchName.Value();
    const size_t lastBlank = name.rfind(' ');
    const bool endsWithLevel = lastBlank != name.npos && Core::ContainsIgnoreCase(name.substr(lastBlank + 1), "lv");
    return name.substr(0, endsWithLevel ? lastBlank : name.npos);
}

ParseObject ResearchDesign::CostParseObject() const {
    try {
        return ParseObject::Parse(CostString);
    } catch (const Core::FormatError& error) {
        Core::LogError("Research parsing costString exception -" + std::string(error.what()) +
                       ". UI is locked by default.");
        return {};
    }
}

const ResearchDesign* ResearchDesign::NextTierDesign() const {
    return ResearchManager::GetNextResearchDesignNotSameLevelRequrement(Id);
}
const ResearchDesign* ResearchDesign::NextSameTierDesign() const {
    return ResearchManager::GetNextResearchDesignHasSameLevelRequrement(Id);
}

std::vector<const ResearchDesign*> ResearchDesign::GetAllResearchDesignSameTier(bool includeSelf) const {
    std::vector<const ResearchDesign*> designs;
    std::unordered_set<int> seen{Id};
    if (includeSelf) designs.push_back(this);
    for (const ResearchDesign* next = NextSameTierDesign(); next && seen.insert(next->Id).second;
         next = next->NextSameTierDesign())
        designs.push_back(next);
    return designs;
}

std::vector<const ResearchDesign*> ResearchDesign::GetDroneResearchDesigns() {
    std::vector<const ResearchDesign*> designs;
    for (const ResearchDesign* design : AllDesignsList())
        if (design->ResearchDesignType == SharedModel::ResearchDesignType::ConcurrentConstruction)
            designs.push_back(design);
    std::ranges::stable_sort(designs, {}, &ResearchDesign::Argument);
    return designs;
}

int ResearchDesign::GetHighestDroneResearchCount() {
    const auto designs = GetDroneResearchDesigns();
    return designs.empty() ? Constant::DefaultWorkingDroneCount : designs.back()->Argument;
}

const ResearchDesign* ResearchDesign::GetNextDroneResearchDesign() {
    for (const ResearchDesign* design : GetDroneResearchDesigns())
        if (!ResearchManager::HasCompletedResearch(design->Id)) return design;
    return nullptr;
}

int ResearchDesign::GetCurrentDroneCount() {
    int count = Constant::DefaultWorkingDroneCount;
    for (const ResearchDesign* design : GetDroneResearchDesigns())
        if (ResearchManager::IsFinished(design->Id)) count = design->Argument;
    return count;
}

// ---- Named, but read by nobody ----

std::shared_ptr<Research> ResearchDesign::CurrentResearch() const { return ResearchManager::GetResearch(Id); }

const ResearchDesign* ResearchDesign::PreTierDesign() const {
    const ResearchDesign* before = FindById(RequiredResearchDesignId);
    return before && before->NextTierDesign() == this ? before : nullptr;
}

const ResearchDesign* ResearchDesign::PreSameTierDesign() const {
    const ResearchDesign* before = FindById(RequiredResearchDesignId);
    return before && before->NextSameTierDesign() == this ? before : nullptr;
}

}  // namespace SharedModel
