#pragma once
#include "SharedModel/Models/Character/CharacterStatus.h"

namespace SharedModel {

struct CharacterStatDesign;

// One source of a stat, as the stat's details show it.
struct StatDetailsCellData {
    int IconAssetId = 0;
    std::string SourceName;
    double BonusValue = 0;
    bool AdditionalBonus = false;
    bool PointBonus = false;
    std::string StatShortName;
};

struct CharacterStatusHelper {
    static double GetCharacterStatPoint(const CharacterStatus& status, CharacterStatType type);
    static double GetCharacterStatPoint(const CharacterStatus& status, const CharacterStatDesign& stat);
    static StatsEnhancementType ToStatEnhancementType(const CharacterStatDesign& stat);

    // ---- Named, but read by nobody ----
    static double GetCharacterStatCalculated(const CharacterStatus& status, const CharacterStatDesign& stat);
};

// Whether a crew member meets the requirement texts of designs, and where its stats come from.
struct CharacterRequirements {
    // Only comparisons of xp count; several of them are alternatives. The ship answers for the rest.
    bool CheckRequirementString(std::string_view requirement) const;
    bool IsMeetRequirement(std::string_view requirement) const { return CheckRequirementString(requirement); }

    double GetCharacterStatusPoint(StatsEnhancementType type) const;
    std::vector<StatDetailsCellData> GetCharacterStatBonus(const CharacterStatDesign& stat) const;
    TOPIC_OF(Character)
};

}  // namespace SharedModel
