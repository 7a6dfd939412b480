#include "SharedModel/Helpers/Expression.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

double CharacterStatusHelper::GetCharacterStatPoint(const CharacterStatus& status, CharacterStatType type) {
    const bool isStat = type >= CharacterStatType::DAMAGE && type <= CharacterStatType::SCIENCE;
    return isStat ? status.CalculateStatPoint(type) : 0;
}
double CharacterStatusHelper::GetCharacterStatPoint(const CharacterStatus& status, const CharacterStatDesign& stat) {
    return GetCharacterStatPoint(status, stat.ToCharacterStatType());
}

StatsEnhancementType CharacterStatusHelper::ToStatEnhancementType(const CharacterStatDesign& stat) {
    switch (stat.ToCharacterStatType()) {
        case CharacterStatType::DAMAGE: return StatsEnhancementType::Damage;
        case CharacterStatType::HEALTH: return StatsEnhancementType::Health;
        case CharacterStatType::STAMINA: return StatsEnhancementType::Stamina;
        case CharacterStatType::FIRE_RESISTANCE: return StatsEnhancementType::FireResistance;
        case CharacterStatType::BIOLOGICAL_DAMAGE_RESISTANCE: return StatsEnhancementType::BiologicalDamageResistance;
        case CharacterStatType::EMP_RESISTANCE: return StatsEnhancementType::EMPResistance;
        case CharacterStatType::COLD_RESISTANCE: return StatsEnhancementType::ColdResistance;
        case CharacterStatType::ENGINEERING: return StatsEnhancementType::Engineering;
        case CharacterStatType::WEAPON: return StatsEnhancementType::Weapon;
        case CharacterStatType::PILOT: return StatsEnhancementType::Pilot;
        case CharacterStatType::SCIENCE: return StatsEnhancementType::Science;
        case CharacterStatType::ABILITY: return StatsEnhancementType::Ability;
        default: return StatsEnhancementType::None;
    }
}

bool CharacterRequirements::CheckRequirementString(std::string_view requirement) const {
    if (requirement.empty()) return true;
    bool isAsked = false;
    for (const Expression::Node* comparison : Expression::Parse(requirement)->Comparisons("xp")) {
        if (comparison->Kind == Expression::Kind::Equal || comparison->Kind == Expression::Kind::NotEqual) continue;
        if (Expression::Compare(comparison->Kind, Self().Xp, comparison->Inputs[1].Value)) return true;
        isAsked = true;
    }
    return !isAsked;
}

double CharacterRequirements::GetCharacterStatusPoint(StatsEnhancementType type) const {
    const CharacterStatus& status = Self().CurrentStatus();
    switch (type) {
        case StatsEnhancementType::Health: return status.HealthPoint();
        case StatsEnhancementType::Damage: return status.DamagePoint();
        case StatsEnhancementType::Pilot: return status.PilotPoint();
        case StatsEnhancementType::Engineering: return status.EngineeringPoint();
        case StatsEnhancementType::Weapon: return status.WeaponPoint();
        case StatsEnhancementType::Science: return status.SciencePoint();
        case StatsEnhancementType::Stamina: return status.StaminaPoint();
        case StatsEnhancementType::FireResistance: return status.FireResistancePoint();
        case StatsEnhancementType::BiologicalDamageResistance: return status.BiologicalDamageResistancePoint();
        case StatsEnhancementType::EMPResistance: return status.EMPResistancePoint();
        case StatsEnhancementType::ColdResistance: return status.ColdResistancePoint();
        default: return 0;
    }
}

std::vector<StatDetailsCellData> CharacterRequirements::GetCharacterStatBonus(const CharacterStatDesign& stat) const {
    const Character& character = Self();
    std::vector<StatDetailsCellData> rows;
    const auto add = [&](const char* icon, const char* source, double value, bool isAdditional, bool isPoint) {
        rows.push_back({Services().Assets->AssetId(icon), Translate(source), value, isAdditional, isPoint,
                        stat.ShortName.Value()});
    };
    const int base = CharacterDesign::GetCharacterStatPoint(character.Design(), stat.ToCharacterStatType());
    add("BaseStatBonusIconAsset", "Base", base, false, true);

    const double all = CharacterStatusHelper::GetCharacterStatPoint(character.CalculateDefaultCharacterStatus(), stat);
    if (all > base) add("LevelUpStatBonusIconAsset", "Level Up", all - base, true, true);

    double equipment = 0;
    if (const std::shared_ptr<Ship> ship = character.Ship())
        for (const auto& [item, points] : character.ListEquipmentPoints(*ship))
            equipment += std::max(points.Get(CharacterStatusHelper::ToStatEnhancementType(stat)), 0.0);
    if (equipment > 0) add("EquipmentStatBonusIconAsset", "Equipment", equipment, true, true);

    if (const int training = character.GetCharacterImprovement(stat.Id); training > 0)
        add("TrainingSpriteAsset", "Training", training, true, false);
    return rows;
}

// ---- Named, but read by nobody ----

double CharacterStatusHelper::GetCharacterStatCalculated(const CharacterStatus& status,
                                                         const CharacterStatDesign& stat) {
    return GetCharacterStatPoint(status, stat) * stat.ValuePerPoint;
}

}  // namespace SharedModel
