#include "SharedModel/Models/Designs/CharacterStatDesign.h"

#include "Core/Format.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"

namespace SharedModel {

DESCRIBE(CharacterStatDesign, DesignRecord)
    MEMBERS(Name, ShortName, Description, MinimumRange, MaximumRange, RangeType, ValuePerPoint, StatusType,
            ShortDescription, LongDescription)
END

const CharacterStatDesign* CharacterStatDesign::Get(CharacterStatType type) { return FindById(static_cast<int>(type)); }

const CharacterStatDesign* CharacterStatDesign::GetFromStatEnhancementType(StatsEnhancementType type) {
    switch (type) {
        case StatsEnhancementType::Health: return Get(CharacterStatType::HEALTH);
        case StatsEnhancementType::Damage: return Get(CharacterStatType::DAMAGE);
        case StatsEnhancementType::Pilot: return Get(CharacterStatType::PILOT);
        case StatsEnhancementType::Engineering: return Get(CharacterStatType::ENGINEERING);
        case StatsEnhancementType::Weapon: return Get(CharacterStatType::WEAPON);
        case StatsEnhancementType::Science: return Get(CharacterStatType::SCIENCE);
        case StatsEnhancementType::Stamina: return Get(CharacterStatType::STAMINA);
        case StatsEnhancementType::Ability: return Get(CharacterStatType::ABILITY);
        case StatsEnhancementType::FireResistance: return Get(CharacterStatType::FIRE_RESISTANCE);
        case StatsEnhancementType::BiologicalDamageResistance:
            return Get(CharacterStatType::BIOLOGICAL_DAMAGE_RESISTANCE);
        case StatsEnhancementType::EMPResistance: return Get(CharacterStatType::EMP_RESISTANCE);
        case StatsEnhancementType::ColdResistance: return Get(CharacterStatType::COLD_RESISTANCE);
        default: return nullptr;
    }
}

std::string CharacterStatDesign::GetShortDescription(double value) const {
    return Core::FormatText(ShortDescription, value);
}

std::string CharacterStatDesign::GetLongDescription(double value, const Character& character) const {
    if (LongDescription.IsNullOrEmpty()) return "";
    switch (ToCharacterStatType()) {
        case CharacterStatType::SCIENCE:
            return Core::FormatText(LongDescription, value,
                                    character.CurrentStatus().DefuseReload() / Battle::FramesPerSecond);
        case CharacterStatType::ENGINEERING:
            return Core::FormatText(LongDescription, value,
                                    character.CurrentStatus().RepairReload() / Battle::FramesPerSecond);
        case CharacterStatType::DAMAGE: {
            const int reload = character.CurrentStatus().AttackReload;
            const double seconds = static_cast<float>(reload) / Battle::FramesPerSecond;
            return Core::FormatText(LongDescription, seconds * value, reload / Battle::FramesPerSecond);
        }
        default: return Core::FormatText(LongDescription, value);
    }
}

}  // namespace SharedModel
