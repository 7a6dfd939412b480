#include "SharedModel/Models/Character/CharacterStatus.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {
namespace {

template <class Source>
CharacterStatPoint PointsOf(const Source& source) {
    return {.DamagePoint = source.DamagePoint,
            .AccuracyPoint = source.AccuracyPoint,
            .DodgePoint = source.DodgePoint,
            .HealthPoint = source.HealthPoint,
            .StaminaPoint = source.StaminaPoint,
            .LuckPoint = source.LuckPoint,
            .FireResistancePoint = source.FireResistancePoint,
            .BiologicalDamageResistancePoint = source.BiologicalDamageResistancePoint,
            .EMPResistancePoint = source.EMPResistancePoint,
            .ColdResistancePoint = source.ColdResistancePoint,
            .EngineeringPoint = source.EngineeringPoint,
            .WeaponPoint = source.WeaponPoint,
            .PilotPoint = source.PilotPoint,
            .SciencePoint = source.SciencePoint,
            .PhysicalMultiplier = 1};
}

// Items raise neither the ability nor the resistances against bio, EMP and cold.
void AddPoints(CharacterStatPoint& source, StatsEnhancementType type, int amount) {
    switch (type) {
        case StatsEnhancementType::Health: source.HealthPoint += amount; break;
        case StatsEnhancementType::Damage: source.DamagePoint += amount; break;
        case StatsEnhancementType::Pilot: source.PilotPoint += amount; break;
        case StatsEnhancementType::Engineering: source.EngineeringPoint += amount; break;
        case StatsEnhancementType::Weapon: source.WeaponPoint += amount; break;
        case StatsEnhancementType::Science: source.SciencePoint += amount; break;
        case StatsEnhancementType::Stamina: source.StaminaPoint += amount; break;
        case StatsEnhancementType::FireResistance: source.FireResistancePoint += amount; break;
        default: break;
    }
}

// Only factors above 0 play a part.
void Multiply(double& multiplier, double factor) {
    if (multiplier <= 0) multiplier = factor;
    else if (factor > 0) multiplier *= factor;
}

void AddDesign(CharacterStatPoint& source, const ItemDesign& design) {
    AddPoints(source, design.EnhancementType, design.EnhancementPoint);
    Multiply(source.PhysicalMultiplier, design.PhysicalDamageMultiplier);
    Multiply(source.FireMultiplier, design.FireDamageMultiplier);
    Multiply(source.FreezeMultiplier, design.FreezeDamageMultiplier);
    Multiply(source.BioMultiplier, design.BioDamageMultiplier);
    Multiply(source.EmpMultiplier, design.EmpDamageMultiplier);
}

const Item* WornItem(const Character& character, const Ship* ship, int itemId) {
    if (const Item* item = ship ? ship->GetItem(itemId) : nullptr) return item;
    const auto found = std::ranges::find(character.Items, itemId, [](const Item* item) { return item->Id; });
    return found == character.Items.end() ? nullptr : *found;
}

}  // namespace

CharacterStatPoint CharacterStatPoint::GetCharacterStatusPoint(const Character& character) {
    return PointsOf(character);
}
CharacterStatPoint CharacterStatPoint::GetCharacterStatusPoint(const CharacterDesign& design) {
    return PointsOf(design);
}

CharacterStatus::CharacterStatus(const Character& character, const SharedModel::Ship* ship)
    : _sources{CharacterStatPoint{}, CharacterStatPoint::GetCharacterStatusPoint(character),
               CharacterStatPoint::GetCharacterStatusPoint(
                   OrBlank(CharacterDesign::FindById(character.CharacterDesignId)))},
      _improvements(character.TrainingStatDic()) {
    Wear(character, ship);
    // An elemental weapon does no physical damage of its own.
    const CharacterStatPoint& equipment = _sources[0];
    if (equipment.FireMultiplier + equipment.BioMultiplier + equipment.FreezeMultiplier + equipment.EmpMultiplier >
        0.001)
        _sources[1].PhysicalMultiplier = _sources[2].PhysicalMultiplier = 0;
}

void CharacterStatus::Wear(const Character& character, const SharedModel::Ship* ship) {
    const CharacterLayout* layout = ship ? ship->GetCharacterLayout(character.Id) : nullptr;
    if (!layout) layout = character.CharacterLayout.get();
    if (!layout) return;

    CharacterStatPoint& equipment = _sources[0];
    for (const ItemLayout& worn : layout->ItemLayouts) {
        const ItemDesign& design = OrBlank(worn.ItemDesign());
        AddDesign(equipment, design);
        if (const Item* item = WornItem(character, ship, worn.Id))
            AddPoints(equipment, item->BonusEnhancementType, Core::ToInt32(item->BonusEnhancementValue));
        else if (const auto& borrowed = worn.BorrowedCharacterItem)
            AddPoints(equipment, borrowed->BonusEnhancementType.value_or(StatsEnhancementType::None),
                      Core::ToInt32(borrowed->BonusEnhancementValue.value_or(0)));

        // The slowest weapon sets the pace.
        if (design.ItemType != ItemType::Equipment || design.ItemSubType != ItemSubType::EquipmentWeapon ||
            design.Reload <= AttackReload)
            continue;
        AttackReload = design.Reload;
        FullVolley = std::max(design.Volley, 1);
        VolleyDelay = design.VolleyDelay;
    }
}

int CharacterStatus::Sum(int CharacterStatPoint::* points) const {
    return _sources[0].*points + _sources[1].*points + _sources[2].*points;
}

double CharacterStatus::DamageBy(double CharacterStatPoint::* multiplier) const {
    bool any = false;
    double damage = DamagePoint();
    for (const CharacterStatPoint& source : _sources)
        if (source.*multiplier > 0) damage *= source.*multiplier, any = true;
    return any ? damage : 0;
}

double CharacterStatus::CalculateStatPoint(CharacterStatType type) const {
    switch (type) {
        case CharacterStatType::DAMAGE: return DamagePoint();
        case CharacterStatType::ACCURACY: return AccuracyPoint();
        case CharacterStatType::DODGE: return DodgePoint();
        case CharacterStatType::HEALTH: return HealthPoint();
        case CharacterStatType::STAMINA: return StaminaPoint();
        case CharacterStatType::LUCK: return LuckPoint();
        case CharacterStatType::FIRE_RESISTANCE: return FireResistancePoint();
        case CharacterStatType::BIOLOGICAL_DAMAGE_RESISTANCE: return BiologicalDamageResistancePoint();
        case CharacterStatType::EMP_RESISTANCE: return EMPResistancePoint();
        case CharacterStatType::COLD_RESISTANCE: return ColdResistancePoint();
        case CharacterStatType::ENGINEERING: return EngineeringPoint();
        case CharacterStatType::WEAPON: return WeaponPoint();
        case CharacterStatType::PILOT: return PilotPoint();
        case CharacterStatType::SCIENCE: return SciencePoint();
        case CharacterStatType::FireDamage: return DamageBy(&CharacterStatPoint::FireMultiplier);
        case CharacterStatType::FreezeDamage: return DamageBy(&CharacterStatPoint::FreezeMultiplier);
        case CharacterStatType::EmpDamage: return DamageBy(&CharacterStatPoint::EmpMultiplier);
        case CharacterStatType::BioDamage: return DamageBy(&CharacterStatPoint::BioMultiplier);
        case CharacterStatType::PhysicalDamage: return DamageBy(&CharacterStatPoint::PhysicalMultiplier);
        case CharacterStatType::ABILITY: break;
    }
    throw Core::ArgumentError("Status design not found");
}

double CharacterStatus::CalculateStatValue(CharacterStatType type) const {
    // Every kind of damage goes by the design of damage.
    const bool isDamage = type >= CharacterStatType::FireDamage && type <= CharacterStatType::PhysicalDamage;
    const CharacterStatDesign* design =
        CharacterStatDesign::FindById(static_cast<int>(isDamage ? CharacterStatType::DAMAGE : type));
    if (!design) return 0;
    double value = CalculateStatPoint(type) * design->ValuePerPoint * (1 + _improvements.Get(design->Id) / 100.0);
    if (value >= design->MaximumRange) value = design->MaximumRange;
    else if (value < design->MinimumRange) value = design->MinimumRange;
    return design->RangeType == RangeType::NUMBER ? value : value / 100;
}

int CharacterStatus::RepairReload() const { return std::max(240 - EngineeringPoint() * 10, 40); }
int CharacterStatus::DefuseReload() const { return std::max(320 - SciencePoint() * 20, 40); }

}  // namespace SharedModel
