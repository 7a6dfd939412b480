#pragma once
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

struct Ship;

// What it takes to reach a level, for every rarity up to MaxRarity. The first fitting record of the table counts.
struct CharacterLevelDesign : DesignBaseModel<CharacterLevelDesign> {
    int Level = 0;
    Rarity MaxRarity = Rarity::Common;
    Text RequirementString = "";  // experience, and what the ship must have
    Text CostString = "";

    // Null past the last level.
    static const CharacterLevelDesign* GetNextLevelDesignRequirement(int currentLevel, Rarity rarity);
    static const CharacterLevelDesign* GetCurrentLevelDesignRequirement(int currentLevel, Rarity rarity);
    // The highest level that a crew member of the rarity can reach on the ship.
    static int GetCharacterMaxLevelByShip(Ship& ship, Rarity rarity);

    // The number in the first "xp >= 1200" of a requirement text.
    static std::optional<int> GetXpFromRequirement(std::string_view requirement);
    static bool GetXpFromRequirement(std::string_view requirement, int& xp);  // -1 without one
    RECORD
};

}  // namespace SharedModel
