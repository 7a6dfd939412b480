/*
 * Works out a ship's power, shield and evasion, and picks the rooms that can be targeted or that
 * meet a condition. The figures of a running battle come from RoomsWithHp; those that go over
 * Self().Rooms do not need that list. MaxShield and OriginalTotalPower keep their first result
 * once RoomsWithHp is set, so later changes to the rooms do not show in them while the kept value
 * stands. The other figures are worked out anew at each call.
 */
#include "SharedModel/Models/Ship/ShipBattleStats.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ConditionType.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/BattleLists.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

// Every order of summation, truncation and rounding here is part of the rules: the server fights the same battles.
namespace SharedModel {

int ShipBattleStats::AvailablePower() const {
    int power = 0;
    // Each room's output is made whole before it is added, so fractions of several rooms never
    // join into a unit.
    for (const std::shared_ptr<Room>& room : Each(RoomsWithHp)) power += Core::ToInt32(room->PowerGenerated);
    return power;
}

int ShipBattleStats::UsedPower() const {
    int power = 0;  // fractions are lost at every room
    for (const std::shared_ptr<Room>& room : Each(RoomsWithHp)) power = Core::ToInt32(room->AssignedPower + power);
    return power;
}

int ShipBattleStats::PowerLeft() const { return AvailablePower() - UsedPower(); }

int ShipBattleStats::MaxPower() const {
    int power = 0;
    // Each built reactor gives one unit for every full 100 of its design's MaxHp: 450 gives 4. The
    // rounding is done for each reactor, not on the sum.
    for (const std::shared_ptr<Room>& room : Each(Self().Rooms))
        if (room->RoomType() == RoomType::Reactor && Self().IsBuilt(*room))
            power += Core::FloorToInt(room->Design().MaxHp() / 100);
    return power;
}

int ShipBattleStats::OriginalTotalPower() const {
    if (_originalTotalPower) return *_originalTotalPower;
    int power = 0;
    // A design with a RefillUnitCost below 1 counts with its full MaxPowerGenerated. Others are
    // limited by what they hold: with a CapacityUsed of 3 and a maximum of 5, the room counts 3.
    for (const std::shared_ptr<Room>& room : Each(RoomsWithHp)) {
        const RoomDesign& design = room->Design();
        power += design.RefillUnitCost < 1 ? design.MaxPowerGenerated
                                           : std::min(room->CapacityUsed, design.MaxPowerGenerated);
    }
    // Kept only when the list exists; otherwise a result from before the battle would stay in
    // force during it.
    if (RoomsWithHp) _originalTotalPower = power;
    return power;
}

// Shared by the three shield figures, which differ in the list they pass and in whether unpowered
// rooms count.
static double ShieldCapacity(const Ship& ship, const List<Room>& rooms, bool onlyPowered) {
    double capacity = 0;
    for (const std::shared_ptr<Room>& room : Each(rooms))
        if (room->RoomType() == RoomType::Shield && (!onlyPowered || room->IsPoweredRoom()) && ship.IsAtWork(*room))
            capacity += room->Design().Capacity;
    // Rooms with capacities 3 and 2 give a shield of 500.
    return capacity * 100;
}

int ShipBattleStats::MaxShield() const {
    if (_maxShield) return *_maxShield;
    const int shield = Core::FloorToInt(ShieldCapacity(Self(), RoomsWithHp, false));
    if (RoomsWithHp) _maxShield = shield;
    return shield;
}

// Not kept like MaxShield, since it depends on which rooms are powered at the moment.
int ShipBattleStats::TotalCurrentShield() const { return Core::FloorToInt(ShieldCapacity(Self(), RoomsWithHp, true)); }

double ShipBattleStats::MaxShieldPure() const { return ShieldCapacity(Self(), Self().Rooms, false); }

int ShipBattleStats::TotalEvadePercentage() const {
    double total = 0;
    for (const std::shared_ptr<Room>& room : Each(RoomsWithHp)) {
        const RoomDesign& design = room->Design();
        // An engine under EMP, or one not yet built, adds nothing, and its combos do not touch the
        // total either.
        if (design.RoomType != RoomType::Engine || room->EMP != 0 || !Self().IsBuilt(*room)) continue;
        int engineering = 0;
        for (const auto& [id, character] : room->YourBothCurrentTargetCharacters)
            engineering += character->BattleEngineering();
        // The test avoids a division by zero. Assigned power 2, capacity 10 and MaxSystemPower 4
        // give 5; with 20 engineering that becomes 1.2 * 5 = 6. If a second engine like it has a
        // combo modifier of 1.1, the total is 1.1 * (6 + 6) = 13.2, which ends as 13. The result
        // thus depends on the order of the rooms.
        const int power =
            design.MaxSystemPower ? Core::ToInt32(room->AssignedPower * design.Capacity / design.MaxSystemPower) : 0;
        // The room's combos strengthen the rooms before it as well.
        total = room->GetRoomComboBonusModifier(BonusType::EFFICIENCY) * (total + (engineering / 100.0 + 1) * power);
    }
    return Core::FloorToInt(total);
}

// Keeps the order of the given list. The pointers in the result do not own the rooms, so it must
// not outlive them.
template <class Predicate>
static RoomList Select(const List<Room>& rooms, Predicate predicate) {
    RoomList selected;
    for (const std::shared_ptr<Room>& room : Each(rooms))
        if (predicate(*room)) selected.push_back(room.get());
    return selected;
}

RoomList ShipBattleStats::RoomsWithSystemPower() const {
    return Select(Self().Rooms,
                  [&](const Room& room) { return room.Design().MaxSystemPower >= 1 && Self().IsBuilt(room); });
}

// Both counters must have run down to zero or below.
static bool CanBeHit(const Room& room) { return room.ProtectRoomFrame <= 0 && room.DisableCount <= 0; }
static bool IsTarget(const Room& room) { return room.CanBeTargeted() && room.OriginalRoomHp >= 1 && CanBeHit(room); }

RoomList ShipBattleStats::ListRoomHaveMaxHp() const { return Select(RoomsWithHp, IsTarget); }

// Stricter than ListRoomHaveMaxHp: the room must also be powered.
RoomList ShipBattleStats::ListRoomHaveHp() const {
    return Select(RoomsWithHp, [](const Room& room) { return IsTarget(room) && room.IsPoweredRoom(); });
}

Room* ShipBattleStats::HyperspaceRoom() const {
    // Takes the first match and passes over rooms with an id below 1.
    for (const std::shared_ptr<Room>& room : Each(Self().Rooms))
        if (room->Id >= 1 && room->RoomType() == RoomType::Hyperspace) return room.get();
    return nullptr;
}

// A condition on a room's remaining hit points, as a percentage of its full ones.
namespace {
struct RoomHpCondition {
    // A reference, so the condition must not outlive the ConditionType it was made from; the
    // methods below use it only within their own call.
    const ConditionType& Type;
    int Percentage;
    SharedModel::RoomType RoomType;

    bool operator()(const Room& room) const {
        // RoomType::None stands for rooms of every type. A room without original hit points never
        // meets a condition.
        if (room.OriginalRoomHp < 1 || (RoomType != RoomType::None && room.RoomType() != RoomType)) return false;
        // Both sides are scaled up instead of dividing. With an OriginalRoomHp of 5 and 50 percent
        // the limit is 5 * 100 * 50 = 25000, which a BattleSystemPower of 250 matches exactly. The
        // type decides how the two are compared.
        return GameStateBase::CompareConditionParameter(Type, room.BattleSystemPower * 100.0,
                                                        Core::ToInt32(room.OriginalRoomHp * 100.0 * Percentage));
    }
};
}  // namespace

bool ShipBattleStats::CheckRoomHpAgainstAPercentage(const ConditionType& conditionType, int percentage,
                                                    RoomType roomType) const {
    const RoomHpCondition holds{conditionType, percentage, roomType};
    // Protected and disabled rooms count here, while the two lists below leave out rooms by those
    // counters.
    return std::ranges::any_of(Each(RoomsWithHp), [&](const auto& room) { return holds(*room); });
}

RoomList ShipBattleStats::ListSatisfiedRoomHpForConditionRoomForRoom(const ConditionType& conditionType, int percentage,
                                                                     RoomType roomType) const {
    const RoomHpCondition holds{conditionType, percentage, roomType};
    return Select(RoomsWithHp, [&](const Room& room) { return CanBeHit(room) && holds(room); });
}

RoomList ShipBattleStats::ListSatisfiedRoomHpForConditionRoomForCharacter(const ConditionType& conditionType,
                                                                          const Character& character, int percentage,
                                                                          RoomType roomType) const {
    const RoomHpCondition holds{conditionType, percentage, roomType};
    const bool isEnemy = conditionType.ConditionTypeCategory == ConditionTypeCategory::EnemyRoom;
    // Conditions of other categories choose no rooms at all.
    if (!isEnemy && conditionType.ConditionTypeCategory != ConditionTypeCategory::YourRoom) return {};
    return Select(RoomsWithHp, [&](const Room& room) {
        // Protection rules out only enemy rooms; a disabled room is ruled out on either side.
        if (isEnemy ? !CanBeHit(room) : room.DisableCount > 0) return false;
        if (!holds(room)) return false;
        // A room has a place for each column; a full one stays a choice for those who already chose it.
        const int crew = isEnemy ? room.TotalEnemyCharactersInRoomIncludingWhoSetTarget()
                                 : room.TotalYourCharactersInRoomIncludingWhoSetTarget();
        // With 2 columns, a crew of 1 leaves the room open to anyone, a crew of 2 only to a
        // character whose target it already is, and a crew of 3 to nobody.
        const int places = room.Design().Columns;
        return crew < places || (crew == places && character.TargetRoomId() == room.Id);
    });
}

// ---- Named, but read by nobody ----

int ShipBattleStats::TotalPilotPercentage() const {
    double total = 0;
    for (const std::shared_ptr<Room>& room : Each(Self().Rooms)) {
        if (room->RoomType() != RoomType::Bridge || !Self().IsAtWork(*room)) continue;
        // Summed for each bridge alone: a pilot sum of 50 and a capacity of 10 give 1.5 * 10 = 15.
        // A bridge without crew still counts with its bare capacity.
        double pilot = 0;
        for (const auto& [id, character] : room->YourBothCurrentTargetCharacters) pilot += character->BattlePilot();
        total += (pilot / 100 + 1) * room->Design().Capacity;
    }
    return Core::FloorToInt(total);
}

}  // namespace SharedModel
