/*
 * Holds the rules that both kinds of battle share: who belongs together, what an attack does and
 * whom it strikes, and whether a condition holds. The side checks reduce each party to its group
 * and compare the groups. An attack first picks its victims from the ordered targets, then works
 * out the damage for each pair from their battle values. Randomness comes from the one seeded
 * GameRand, so the number and order of draws are part of the result.
 */
#include "SharedModel/GameLogic/GameStateBase.h"

#include <algorithm>
#include <cmath>

#include "Core/Numbers.h"
#include "SharedModel/Constant.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ConditionType.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// Now() turns frames into time with this constant while Battle carries its own, so the build stops
// if the two ever differ.
static_assert(FramesPerSecond == Battle::FramesPerSecond);

// Members are set in the order of their declaration: Battle comes before StartedAt, which reads
// the date through it. The battle must not be null. A negative seed wraps around, so -1 becomes
// 4294967295.
GameStateBase::GameStateBase(std::shared_ptr<SharedModel::Battle> battle, int gameSeed)
    : Battle(std::move(battle)), GameRand(static_cast<uint32_t>(gameSeed)), StartedAt(Battle->BattleDate) {}

// Needs a battle; a default-constructed state has none.
int GameStateBase::MaxFrameLimit() const { return Battle->EffectiveFrameLimit(); }

// ---- Sides ----

static ShipGroupType GroupOf(const GamePlayerBase* side) { return side ? side->GroupType : ShipGroupType::Unknown; }
// A missing side counts as Unknown. Without the second test, two rooms that belong to nobody would
// pass as allies.
static bool IsSameGroup(ShipGroupType a, ShipGroupType b) { return a == b && a != ShipGroupType::Unknown; }

bool GameStateBase::AreInTheSameSide(const Character& a, const Character& b) {
    // Groups are compared, not players, so two different players in one group are on the same
    // side.
    return IsSameGroup(GroupOf(a.Side()), GroupOf(b.Side()));
}
bool GameStateBase::AreInTheSameSide(const Character& character, const Room& room) {
    return IsSameGroup(GroupOf(character.Side()), GroupOf(room.GamePlayer));
}
bool GameStateBase::AreInTheSameSide(const Room& a, const Room& b) {
    return IsSameGroup(GroupOf(a.GamePlayer), GroupOf(b.GamePlayer));
}
bool GameStateBase::AreOnTheSameShip(const Room* a, const Room* b) { return a && b && a->ShipId == b->ShipId; }
bool GameStateBase::AreOnTheSameShip(const Character* character, const Room* room) {
    // A character that is on no ship at all matches no room.
    return character && room && character->CurrentOnShip && character->CurrentOnShip->Id == room->ShipId;
}

// ---- Attacks of crew members ----

int GameStateBase::CalculateCharacterDamageTo(double accuracy, double luck, double dodge, int rawDamage,
                                              bool canBeDodged, bool& isDodge) {
    // Drawn before the dodge is decided, even if the hit then misses. Moving it would shift every
    // later draw, and the same seed would give another battle.
    const double chance = GameRand.NextDouble();
    isDodge = false;
    if (canBeDodged) {
        const double advantage = accuracy - dodge;
        // With accuracy 0.5 and dodge 0.2 the advantage is 0.3: a draw of 0.4 is dodged, one of
        // 0.2 hits. A negative advantage is a dodge at once and takes no second draw.
        isDodge = advantage < 0 || GameRand.NextDouble() - advantage > 0.001;
        if (isDodge) return 0;
    }
    // Luck only adds to the raw damage: with 10 raw, luck 0.5 and a draw of 0.4 the result is 2 +
    // 10 = 12.
    return Core::ConvertDoubleToInt(chance * rawDamage * luck + rawDamage);
}

int GameStateBase::CalculateCharacterDamageTo(const Character& attacker, const Character& victim, bool canBeDodged,
                                              bool& isDodge) {
    return CalculateCharacterDamageTo(attacker.BattleAccuracy(), attacker.BattleLuck(), victim.BattleDodge(),
                                      attacker.BattlePhysicalDamage(), canBeDodged, isDodge);
}

std::vector<Character*> GameStateBase::TargetCharactersForCharacterAttack(const Character& attacker,
                                                                          const std::vector<Character*>& targets) {
    // Must come first, since size() - 1 below would wrap around for an empty list.
    if (targets.empty()) return {};
    size_t index = 0;
    switch (attacker.TargetPreference()) {
        case WeaponTargetPreferenceType::Forward: break;
        case WeaponTargetPreferenceType::Midfield: index = 1; break;
        case WeaponTargetPreferenceType::Rear: index = 4; break;
        default: throw Core::ArgumentError("Unknown target preference");
    }
    // Short lines fall back to their last target: Rear wants index 4, but with three targets gets
    // index 2.
    index = std::min(index, targets.size() - 1);
    switch (attacker.WeaponDamageRangeType()) {
        case WeaponDamageRangeType::Single: return {targets[index]};
        case WeaponDamageRangeType::AOE: {
            // Takes the chosen target and its direct neighbours, cut off at both ends. Of five
            // targets, index 0 strikes 0 and 1, index 1 strikes 0 to 2, and index 4 strikes 3 and
            // 4.
            const auto first = targets.begin() + static_cast<ptrdiff_t>(index - (index > 0));
            return {first, targets.begin() + static_cast<ptrdiff_t>(std::min(index + 2, targets.size()))};
        }
    }
    throw Core::ArgumentError("Unknown range of a weapon");
}

// ---- Conditions ----

bool GameStateBase::CompareConditionParameter(const ConditionType& conditionType, double current, int value) {
    using enum ConditionTypeComparison;
    // Rounding can leave a double just beside the whole number, so equality is judged by this
    // distance and not by ==.
    const double gap = std::abs(current - value);
    // The percentage kinds are compared like the plain ones, without any scaling, so the caller
    // has to pass both numbers in the same unit.
    switch (conditionType.ConditionTypeComparison) {
        case Higher:
        case HigherPercentage: return value < current;
        case Lower:
        case LowerPercentage: return current < value;
        case Equal:
        case EqualPercentage: return gap < Constant::DoubleEqualMinGap;
        case NotEqual: return gap > Constant::DoubleEqualMinGap;
        case HigherOrEqualPercentage: return current >= value;
        case LowerOrEqualPercentage: return current <= value;
    }
    // A comparison without a case above counts as not met instead of throwing.
    return false;
}

}  // namespace SharedModel
