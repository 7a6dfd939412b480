/*
 * Fills a missile from its design and works out the damage it does. The general PropertyFromDesign
 * copies the values, scales the damage and numbers the missile; the overloads for a room and a
 * craft call it and add the speed. The damage methods then apply the defence of TargetRoom, which
 * has to be set before they are first called, because physical and hull damage are kept from then
 * on.
 */
#include "SharedModel/Models/Room/Missile.h"

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/BattleShipRoomComboHelper.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(Missile)
    MEMBER(MissileFired)
    // Unlisted: all others, which only battles know
END

namespace {

// The rooms of a station belong to no side.
double BonusOf(const Room& room, BonusType type) {
    // 1 is neutral, as the bonus is used as a factor for damage and as the base of the defence.
    return room.GamePlayer ? room.GamePlayer->RoomComboHelper->GetBonusModifier(room, type) : 1;
}

// Speed of a station's missile is spread over the frames of a second; other designs are used as
// they stand.
double SpeedOf(const MissileDesign& design) {
    return TraitsOf(design.MissileType).IsOfStation ? design.Speed / FramesPerSecond : design.Speed;
}

}  // namespace

// Leaves Speed untouched, so a direct caller has to set it.
void Missile::PropertyFromDesign(const SharedModel::MissileDesign& design, GameStateBase& state,
                                 double roomAttackModifier) {
    const auto hundredths = [&](double damage) { return damage * 100 * roomAttackModifier; };
    // Rounded after scaling: 3 damage at a modifier of 1.25 become 375.
    const auto rounded = [&](double damage) { return Core::ConvertDoubleToInt(hundredths(damage)); };
    MissileDesign = &design;
    MissileDesignName = design.MissileDesignName;
    MissileType = design.MissileType;
    FlightType = design.FlightType;
    ExplosionType = design.ExplosionType;
    ExplosionRadius = design.ExplosionRadius;
    Volley = design.Volley;
    VolleyDelay = design.VolleyDelay;
    BreachChance = design.BreachChance;
    EMPDamage = hundredths(design.EMPDamage);
    FireDamage = hundredths(design.FireDamage);
    FreezeDamage = hundredths(design.FreezeDamage);
    BiologicalDamage = hundredths(design.BiologicalDamage);
    ShieldDamage = rounded(design.ShieldDamage);
    RawPhysicalDamage = rounded(design.PhysicalDamage);
    RawHullDamage = rounded(design.HullDamage);
    // A percentage, so it is not turned into hundredths: 2 at a modifier of 1.5 become 3.
    HullPercentageDamage = Core::ConvertDoubleToInt(design.HullPercentageDamage * roomAttackModifier);
    Battle& battle = *state.Battle;
    // Stations count apart, so their missiles use up no numbers of the others.
    Id = ++(TraitsOf(MissileType).IsOfStation ? battle.CurrentStationMissileId : battle.CurrentMissileId);
}

void Missile::PropertyFromDesign(const SharedModel::MissileDesign& design, Room& attackingRoom, GameStateBase& state) {
    PropertyFromDesign(design, state, BonusOf(attackingRoom, BonusType::DAMAGE));
    Speed = SpeedOf(design);
}

void Missile::PropertyFromDesign(const SharedModel::MissileDesign& design, Craft& targetCraft, GameStateBase& state) {
    // A missile aimed at a craft gets no room bonus.
    PropertyFromDesign(design, state, 1);
    Speed = SpeedOf(design);
    TargetCraft = &targetCraft;
}

// A divisor for damage: a bonus of 1 and a default defence bonus of 20 give 1.2, which turns 600
// into 500.
double Missile::TargetDefence() const {
    return BonusOf(*TargetRoom, BonusType::DEFENSE) + TargetRoom->Design().DefaultDefenceBonus / 100.0;
}

int Missile::CalculateDamage(int rawDamage) const {
    // Without a target room, or against a vulnerable ship, the defence is left out.
    if (!TargetRoom || TargetRoom->GamePlayer->Ship()->IsVulnerable) return rawDamage;
    return Core::ConvertDoubleToInt(rawDamage / TargetDefence());
}

// The percentage of whole hit points is in hundredths as it stands. Its part is divided by the defence once more with
// the rest of the damage.
int Missile::CalculateHullDamageWithoutDefence() const {
    if (!TargetRoom || HullPercentageDamage < 1) return RawHullDamage;
    // 50 hit points at 10 percent give 500 hundredths, or 5 hit points. A defence of 1.25 makes
    // that 400 here.
    const int share = OrBlank(TargetRoom->GamePlayer->Ship()->ShipDesign()).Hp * HullPercentageDamage;
    return RawHullDamage + Core::ConvertDoubleToInt(share / TargetDefence());
}

int Missile::CalculatePhysicalDamage() {
    // The optional tells damage of 0 from damage not worked out yet. Later changes of target or
    // raw damage have no effect.
    if (!_physicalDamage) _physicalDamage = CalculateDamage(RawPhysicalDamage);
    return *_physicalDamage;
}

int Missile::CalculateHullDamage() {
    if (!_hullDamage) _hullDamage = CalculateDamage(CalculateHullDamageWithoutDefence());
    return *_hullDamage;
}

// Hull and shield damage are not included, and the defence lessens only the physical part.
double Missile::TotalDamage() {
    return CalculatePhysicalDamage() + BiologicalDamage + FireDamage + EMPDamage + FreezeDamage;
}

// Needs TargetCraft to be set. A cloak on the side that launched the craft protects it.
bool Missile::CanHitCraft() const { return TargetCraft->GamePlayer->Ship()->AvailableCloak < 1; }
int Missile::TargetRoomId() const { return TargetRoom ? TargetRoom->Id : 0; }

std::string Missile::ToLogName() const {
    return std::to_string(Id) + "|" + OrBlank(MissileDesign).MissileDesignName.Value();
}

}  // namespace SharedModel
