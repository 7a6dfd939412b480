#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct Character;
enum class StatsEnhancementType : int;

// The first fifteen are the ids of the stat designs.
ENUM(CharacterStatType, DAMAGE = 1, ACCURACY = 2, DODGE = 3, HEALTH = 4, STAMINA = 5, LUCK = 6, FIRE_RESISTANCE = 7,
     BIOLOGICAL_DAMAGE_RESISTANCE = 8, EMP_RESISTANCE = 9, COLD_RESISTANCE = 10, ENGINEERING = 11, WEAPON = 12,
     PILOT = 13, SCIENCE = 14, ABILITY = 15, FireDamage = 16, FreezeDamage = 17, EmpDamage = 18, BioDamage = 19,
     PhysicalDamage = 20)
ENUM(StatusType, CORE = 0, RESISTANCE = 1, SKILL = 2, ABILITY = 3, POINT = 4)
ENUM(RangeType, NUMBER = 0, PERCENTAGE = 1)

// A stat of crew members: its value is its points times ValuePerPoint.
struct CharacterStatDesign : DesignBaseModel<CharacterStatDesign> {
    Text Name = "";
    Text ShortName = "";
    Text Description = "";
    double MinimumRange = 0;
    double MaximumRange = 0;
    SharedModel::RangeType RangeType = SharedModel::RangeType::NUMBER;
    double ValuePerPoint = 0;
    SharedModel::StatusType StatusType = SharedModel::StatusType::CORE;
    Text ShortDescription = "";  // {0} is the value
    Text LongDescription = "";   // {1} is the seconds between two attacks, repairs or defusings

    CharacterStatType ToCharacterStatType() const { return static_cast<CharacterStatType>(Id); }
    static const CharacterStatDesign* Get(CharacterStatType type);
    // The stat that worn equipment improves; null for none.
    static const CharacterStatDesign* GetFromStatEnhancementType(StatsEnhancementType type);
    std::string GetShortDescription(double value) const;
    std::string GetLongDescription(double value, const Character& character) const;
    RECORD
};

}  // namespace SharedModel
