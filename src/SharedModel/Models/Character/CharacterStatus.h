#pragma once
#include <array>

#include "SharedModel/Models/Designs/CharacterStatDesign.h"

namespace SharedModel {

struct CharacterDesign;
struct ItemDesign;
struct Ship;

// The points of one source: equipment, the crew member itself, or its design.
struct CharacterStatPoint {
    int DamagePoint = 0, AccuracyPoint = 0, DodgePoint = 0, HealthPoint = 0, StaminaPoint = 0, LuckPoint = 0,
        FireResistancePoint = 0, BiologicalDamageResistancePoint = 0, EMPResistancePoint = 0, ColdResistancePoint = 0,
        EngineeringPoint = 0, WeaponPoint = 0, PilotPoint = 0, SciencePoint = 0;
    // The shares of the damage by its kind; one that is not above 0 plays no part.
    double PhysicalMultiplier = 0, FireMultiplier = 0, FreezeMultiplier = 0, BioMultiplier = 0, EmpMultiplier = 0;

    static CharacterStatPoint GetCharacterStatusPoint(const Character& character);
    static CharacterStatPoint GetCharacterStatusPoint(const CharacterDesign& design);
};

// What a crew member can do, computed from its equipment, its own points and its design as they are when the status is
// made. Reloads count frames.
class CharacterStatus {
public:
    static constexpr double WalkSpeed = 1, RunSpeed = 2;

    explicit CharacterStatus(const Character& character, const SharedModel::Ship* ship = nullptr);

    int FullVolley = 1;  // shots of one volley
    int VolleyDelay = 0;
    int Volley = 0;  // shots left, counted by the battle
    int AttackReload = 120;

    int DamagePoint() const { return Sum(&CharacterStatPoint::DamagePoint); }
    int AccuracyPoint() const { return Sum(&CharacterStatPoint::AccuracyPoint); }
    int DodgePoint() const { return Sum(&CharacterStatPoint::DodgePoint); }
    int HealthPoint() const { return Sum(&CharacterStatPoint::HealthPoint); }
    int StaminaPoint() const { return Sum(&CharacterStatPoint::StaminaPoint); }
    int LuckPoint() const { return Sum(&CharacterStatPoint::LuckPoint); }
    int FireResistancePoint() const { return Sum(&CharacterStatPoint::FireResistancePoint); }
    int BiologicalDamageResistancePoint() const { return Sum(&CharacterStatPoint::BiologicalDamageResistancePoint); }
    int EMPResistancePoint() const { return Sum(&CharacterStatPoint::EMPResistancePoint); }
    int ColdResistancePoint() const { return Sum(&CharacterStatPoint::ColdResistancePoint); }
    int EngineeringPoint() const { return Sum(&CharacterStatPoint::EngineeringPoint); }
    int WeaponPoint() const { return Sum(&CharacterStatPoint::WeaponPoint); }
    int PilotPoint() const { return Sum(&CharacterStatPoint::PilotPoint); }
    int SciencePoint() const { return Sum(&CharacterStatPoint::SciencePoint); }

    double CalculateStatPoint(CharacterStatType type) const;
    // The points in the measure and within the range of the stat's design, with what training adds.
    double CalculateStatValue(CharacterStatType type) const;
    double CalculatedAccuracyRaw() const { return CalculateStatValue(CharacterStatType::ACCURACY); }
    double CalculatedDodgeRaw() const { return CalculateStatValue(CharacterStatType::DODGE); }
    double CalculatedHealthRaw() const { return CalculateStatValue(CharacterStatType::HEALTH); }
    double CalculatedStaminaRaw() const { return CalculateStatValue(CharacterStatType::STAMINA); }
    double CalculatedLuckRaw() const { return CalculateStatValue(CharacterStatType::LUCK); }
    double CalculatedFireResistanceRaw() const { return CalculateStatValue(CharacterStatType::FIRE_RESISTANCE); }
    double CalculatedBiologicalDamageResistanceRaw() const {
        return CalculateStatValue(CharacterStatType::BIOLOGICAL_DAMAGE_RESISTANCE);
    }
    double CalculatedEMPResistanceRaw() const { return CalculateStatValue(CharacterStatType::EMP_RESISTANCE); }
    double CalculatedColdResistanceRaw() const { return CalculateStatValue(CharacterStatType::COLD_RESISTANCE); }
    double CalculatedEngineeringRaw() const { return CalculateStatValue(CharacterStatType::ENGINEERING); }
    double CalculatedWeaponRaw() const { return CalculateStatValue(CharacterStatType::WEAPON); }
    double CalculatedPilotRaw() const { return CalculateStatValue(CharacterStatType::PILOT); }
    double CalculatedScienceRaw() const { return CalculateStatValue(CharacterStatType::SCIENCE); }
    double CalculatedPhysicalDamageRaw() const { return CalculateStatValue(CharacterStatType::PhysicalDamage); }
    double CalculatedFireDamageRaw() const { return CalculateStatValue(CharacterStatType::FireDamage); }
    double CalculatedFreezeDamageRaw() const { return CalculateStatValue(CharacterStatType::FreezeDamage); }
    double CalculatedEmpDamageRaw() const { return CalculateStatValue(CharacterStatType::EmpDamage); }
    double CalculatedBioDamageRaw() const { return CalculateStatValue(CharacterStatType::BioDamage); }

    int AttackHalfReload() const { return AttackReload / 2; }
    int RepairReload() const;
    int RepairHalfReload() const { return RepairReload() / 2; }
    int FightFireReload() const { return RepairReload(); }
    int DefuseReload() const;
    int DefuseHalfReload() const { return DefuseReload() / 2; }

    // ---- Named, but read by nobody ----
    const std::array<CharacterStatPoint, 3>& CharacterStatPoints() const { return _sources; }
    double CalculatedDamageRaw() const { return CalculateStatValue(CharacterStatType::DAMAGE); }

private:
    void Wear(const Character& character, const SharedModel::Ship* ship);
    int Sum(int CharacterStatPoint::* points) const;
    double DamageBy(double CharacterStatPoint::* multiplier) const;

    std::array<CharacterStatPoint, 3> _sources;  // equipment, the crew member's own, its design's
    OrderedMap<int, int> _improvements;          // by training, in percent, by the id of the stat's design
};

}  // namespace SharedModel
