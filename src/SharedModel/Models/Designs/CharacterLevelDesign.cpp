#include "SharedModel/Models/Designs/CharacterLevelDesign.h"

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(CharacterLevelDesign, DesignRecord)
    MEMBERS(Level, MaxRarity, RequirementString, CostString)
END

static const CharacterLevelDesign* FindLevel(int level, Rarity rarity) {
    for (const CharacterLevelDesign* design : CharacterLevelDesign::AllDesignsList())
        if (design->Level == level && design->MaxRarity >= rarity) return design;
    return nullptr;
}
const CharacterLevelDesign* CharacterLevelDesign::GetNextLevelDesignRequirement(int currentLevel, Rarity rarity) {
    return FindLevel(currentLevel + 1, rarity);
}
const CharacterLevelDesign* CharacterLevelDesign::GetCurrentLevelDesignRequirement(int currentLevel, Rarity rarity) {
    return FindLevel(currentLevel, rarity);
}

int CharacterLevelDesign::GetCharacterMaxLevelByShip(Ship& ship, Rarity rarity) {
    // Where the ship meets none of them, its crew may still reach the highest level of the rarity.
    std::optional<int> reached, highest;
    for (const CharacterLevelDesign* design : AllDesignsList()) {
        if (design->MaxRarity < rarity) continue;
        highest = std::max(highest.value_or(design->Level), design->Level);
        if (reached && design->Level <= *reached) continue;
        if (ship.CheckRequirementString(design->RequirementString)) reached = design->Level;
    }
    return reached.value_or(highest.value_or(0));
}

static bool IsWordCharacter(char c) {
    return Core::IsDigit(c) || (Core::LowerChar(c) >= 'a' && Core::LowerChar(c) <= 'z') || c == '_';
}

// The number of "xp", a comparison and digits at the beginning of the text.
static std::optional<int> XpClause(std::string_view text) {
    if (!text.starts_with("xp")) return {};
    text = Core::TrimStart(text.substr(2));
    if (text.empty() || !Core::Contains("<>=!", text.substr(0, 1))) return {};
    text.remove_prefix(text.substr(1).starts_with('=') ? 2 : 1);
    text = Core::TrimStart(text);
    const size_t length = std::min(text.find_first_not_of("0123456789"), text.size());
    if (length < text.size() && IsWordCharacter(text[length])) return {};
    return Core::TryParseInt(text.substr(0, length));
}

std::optional<int> CharacterLevelDesign::GetXpFromRequirement(std::string_view requirement) {
    for (size_t i = 0; i < requirement.size(); ++i) {
        if (i && IsWordCharacter(requirement[i - 1])) continue;
        if (const std::optional<int> xp = XpClause(requirement.substr(i))) return xp;
    }
    return {};
}
bool CharacterLevelDesign::GetXpFromRequirement(std::string_view requirement, int& xp) {
    const std::optional<int> found = GetXpFromRequirement(requirement);
    xp = found.value_or(-1);
    return found.has_value();
}

}  // namespace SharedModel
