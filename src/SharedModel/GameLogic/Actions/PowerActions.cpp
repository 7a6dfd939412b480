/*
 * Changes the hit points of rooms, the power they generate and the power they are assigned, within
 * what their hit points hold and what the ship has left. Players' commands, the room AI and damage
 * each work out a new figure, which SetRoomAssignedPowerAction writes before it tells the player
 * of the change. When a reactor's loss leaves the ship overdrawn, units are taken back one by one
 * from the rooms that have most. A room that is brought to zero by a command also loses its
 * progress, so the charge does not outlast the power.
 */
#include "SharedModel/GameLogic/Actions/PowerActions.h"

#include <algorithm>
#include <cmath>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewSetupActions.h"
#include "SharedModel/GameLogic/Actions/DoorActions.h"
#include "SharedModel/GameLogic/Actions/HullActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/Actions/WeaponActions.h"
#include "SharedModel/GameLogic/BattleShipRoomComboHelper.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

// Power goes in whole units. A room holds as many as it has whole hit points left.
namespace SharedModel {

static Ship& ShipOf(const Room& room) { return *room.GamePlayer->Ship(); }
// A hundred hit points hold one unit, and the fraction is kept: 250 gives 2.5. Callers round it as
// they need.
static double Holds(const Room& room) { return room.BattleSystemPower / 100.0; }

// ---- The plain writers ----

void SetRoomAssignedPowerAction::Execute() {
    // A change too small to matter returns before the versions are raised and the player is told.
    if (std::fabs(_room.AssignedPower - _power) <= 0.00001) return;
    if (gameState.Log.IsEnable)
        LogDebug(" Room {0} assignedPower set from {1} to {2}.", _room.ToLogName(), _room.AssignedPower, _power);
    _room.AssignedPower = _power;
    _room.GamePlayer->PowerChanged();
    _room.RaiseVersion();
    ShipOf(_room).RaiseVersion();
}

void UpdateRoomPowerGeneratedAction::Execute() {
    if (std::fabs(_room.PowerGenerated - _updatedPower) < 0.001) return;
    _room.PowerGenerated = _updatedPower;
    _room.GamePlayer->PowerChanged();
    Run(ShipPowerLeftChangedAction(gameState, ShipOf(_room)));
}

// Nothing is changed here: the action exists for its ActionEnd, which raises the ship's version.
void ShipPowerLeftChangedAction::Execute() {}
void ShipPowerLeftChangedAction::ActionEnd(BattleView&) { _ship.RaiseVersion(); }

void SetPlayerRoomPowerAIEnabledAction::Execute() { _player.IsRoomPowerAIActive = _isEnable; }

// ---- Hit points, written here alone while a battle runs ----

void SetRoomBattleSystemPowerAction::Execute() {
    // Combos ask whether a room has at least 1 hit point, so 300 to 0 and 0 to 50 count as changes
    // while 300 to 50 does not. This has to be read before the new value is written.
    const bool changesCombos = (_room.BattleSystemPower < 1) != (_power < 1);
    if (!_room.DoesHaveHp()) return;
    Ship& ship = ShipOf(_room);
    if (_power > 0) {
        _room.BattleSystemPower = _power;
        LogDebug("Room {0}({1}) battle system power set to {2}", _room.RoomName(), _room.Id, _power);
        // The set is kept in step with the hit points: above zero the room is in it, at zero it is
        // taken out.
        ship.ActivePoweredRoomIds.insert(_room.Id);
    } else {
        if (gameState.Log.IsEnable) LogDebug("room {0} is fully damaged.", _room.ToLogName());
        // Negative values end here too and are stored as 0.
        _room.BattleSystemPower = 0;
        ship.ActivePoweredRoomIds.erase(_room.Id);
        Run(RoomUpdateOriginalDoorStateAction(gameState, _room, DoorState::Open));
        Run(RoomUpdateProgressAction(gameState, _room, 0));
        if (_room.VolleyLeft >= 1) Run(RemoveVolleyLeftAction(gameState, _room));
        // The room's hit points are already 0 here, so TotalCurrentShield is asked about the ship
        // after the loss. A shield above that total is cut down to it, and a lower one stays.
        if (_room.RoomType() == RoomType::Shield && _room.BattleSystemPower < 1)
            Run(SetShipShieldAction(gameState, ship, std::min<double>(ship.Shield, ship.TotalCurrentShield())));
        // Whoever only passes through goes on.
        for (const auto& [characterId, boarder] : _room.EnemyCurrentCharacters)
            if (boarder->HasNoPath())
                Run(UpdateCharacterMovementStatusAction(gameState, *boarder, CharacterMovementStatus::Stand));
    }
    if (!changesCombos) return;
    // Comes after the write, so that whoever works out the bonuses again finds the new hit points.
    _room.GamePlayer->BoardingChanged();
    for (Room* affected : _room.GamePlayer->RoomComboHelper->GetAffectedRooms(_room))
        Run(RoomComboBonusChangedAction(gameState, *affected));
}

void SetRoomBattleSystemPowerAction::ActionEnd(BattleView& view) {
    _room.RaiseVersion();
    view.UpdateRoomStatus(_room, RoomState::Idle, false, 0, 0);
}

// ---- After a hit ----

void RecalculateShipPowerAssignmentAction::Execute() {
    const double damage = gameState.RoomDamageLeft();
    if (damage <= 0) return;
    if (_room.RoomType() == RoomType::Reactor) {
        // Output of 5 against 250 damage compares 5 with 2, and the reactor keeps the whole units
        // that its remaining hit points hold. Against 600 damage it compares 5 with 6 and drops
        // straight to 0.
        if (_room.PowerGenerated >= std::trunc(damage / 100))
            Run(UpdateRoomPowerGeneratedAction(gameState, _room, _room.BattleSystemPower / 100));
        else _room.PowerGenerated = 0, _room.GamePlayer->PowerChanged();
        Ship& ship = ShipOf(_room);
        // Rooms may now be assigned more than the ship generates, which shows as a negative rest:
        // at -2, two units are taken back from the rooms of the whole ship.
        if (const int left = _room.GamePlayer->PowerLeft(); left < 0) {
            std::vector<Room*> rooms;
            for (const std::shared_ptr<Room>& room : *ship.Rooms) rooms.push_back(room.get());
            Run(DeductAssignedPowerAction(gameState, std::move(rooms), -left, 0));
        }
    } else if (_room.AssignedPower > 0 && _room.AssignedPower > Holds(_room)) {
        // Rounded up, so that what stays fits the hit points: 3 assigned with 150 hit points is
        // 1.5 too many, 2 are taken and 1 stays. With 1 assigned and 50 hit points the excess is
        // 1, which leaves nothing, and the branch for an emptied room runs.
        const int excess = Core::CeilToInt(_room.AssignedPower - Holds(_room));
        if (_room.AssignedPower > excess) {
            Run(SetRoomAssignedPowerAction(gameState, _room, std::trunc(_room.AssignedPower) - excess));
        } else {
            Run(SetRoomAssignedPowerAction(gameState, _room, 0));
            Run(RoomUpdateProgressAction(gameState, _room, 0));
            Run(RemoveVolleyLeftAction(gameState, _room));
        }
    }
}

// One unit at a time from the room that has most; of equals, from the one with the lowest id.
void DeductAssignedPowerAction::Execute() {
    if (_rooms.empty()) return;
    // Units the ship has free cover the loss first: of 3 asked with 1 free, the rooms give 2. A
    // negative rest adds nothing to the loss.
    int remaining = Core::CeilToInt(_deductedPowerValue) - std::max(_unAssignedPowerOfShip, 0);
    for (; remaining > 0; --remaining) {
        // Chosen anew for each unit, because the last one may have changed who leads: rooms with 4
        // and 3 that lose three units end with 2 each. The id makes the choice independent of the
        // order in the list.
        Room& room = **std::ranges::min_element(
            _rooms, {}, [](const Room* each) { return std::pair(-each->AssignedPower, each->Id); });
        if (room.AssignedPower >= 1) {
            Run(SetRoomAssignedPowerAction(gameState, room, std::trunc(room.AssignedPower) - 1));
            if (room.AssignedPower == 0) Run(RoomUpdateProgressAction(gameState, room, 0));
        } else if (room.AssignedPower > 0) {
            // A remainder below one unit counts as a whole one, and the room is emptied.
            Run(SetRoomAssignedPowerAction(gameState, room, 0));
            Run(RoomUpdateProgressAction(gameState, room, 0));
            Run(RemoveVolleyLeftAction(gameState, room));
        } else {
            return;  // nobody has any left to give
        }
    }
}

// ---- What players and their rooms ask for ----

void ReassignPowerForRoomAction::Execute() {
    // One unit is added in a call, however many are free: with 350 hit points and 1 assigned, 2
    // are free and the room goes to 2. The next call may add another.
    const double free = std::trunc(Holds(_room) - _room.AssignedPower);
    if (free >= 1 && _room.GamePlayer->PowerLeft() > 0 && _room.AssignedPower + free <= Holds(_room))
        Run(SetRoomAssignedPowerAction(gameState, _room, std::trunc(_room.AssignedPower) + 1));
}

bool SetPowerManualCommandForRoomAction::Apply() {
    const int left = _player.PowerLeft(), most = _room.Design().MaxSystemPower;
    // While the ship is overdrawn no command is taken, not even one that would lower the power.
    // Rooms whose design takes no power are refused as well.
    if (left < 0 || most < 1) return false;
    const int wanted = std::max(_command.Parameter, 0);
    // Comes before the test for equality, so asking for zero drops the charge and the volley even
    // in a room that has no power.
    if (wanted == 0) {
        Run(RoomUpdateProgressAction(gameState, _room, 0));
        Run(RemoveVolleyLeftAction(gameState, _room));
    }
    const double assigned = _room.AssignedPower;
    const int holds = _room.BattleSystemPower / 100;
    if (assigned == wanted) return false;
    if (assigned > wanted) {
        Run(SetRoomAssignedPowerAction(gameState, _room, wanted));
    } else if (assigned + left >= wanted) {
        // The ship has enough, but the hit points still limit it: 4 wanted with 250 hit points
        // gives 2. A room without hit points gets nothing, though the command counts as applied.
        if (_room.BattleSystemPower >= 1) Run(SetRoomAssignedPowerAction(gameState, _room, std::min(holds, wanted)));
    } else {
        // The ship has too little, so the room gets what there is: with 1 assigned, 2 left, 5
        // wanted and room for 4, it goes to 3.
        Run(SetRoomAssignedPowerAction(gameState, _room, std::min({holds, static_cast<int>(assigned + left), most})));
    }
    return true;
}

// Whoever sets power by hand wants no help with it, even where nothing changed.
void SetPowerManualCommandForRoomAction::Execute() {
    // Remembers what the room really got, not what was asked. RunManualCommands lets a damaged
    // room grow back to this figure, and a refused command leaves the old one in force.
    if (Apply()) _room.TargetPowerSetByUser = static_cast<int>(_room.AssignedPower);
    Run(SetPlayerRoomPowerAIEnabledAction(gameState, false, *_room.GamePlayer));
}

void RoomPowerAction::Execute() {
    const ActionType* action = _roomAI.ActionType();
    if (!action || !_room.RoomLayout || _room.RoomLayout->HasBuilders() || _room.Design().MaxSystemPower < 1) return;
    const double assigned = _room.AssignedPower, holds = Holds(_room);
    const double free = std::trunc(holds - assigned);
    const int shipPower = free >= 1 ? _room.GamePlayer->PowerLeft() : 0;  // a full room takes no more
    // What the room could have at most now: with 1 assigned, 450 hit points and 2 left on the
    // ship, 3 units are free in the room and 3 is reachable.
    const double reachable = assigned + std::min<double>(shipPower, free);
    const int value = action->ActionTypeParameterValue;
    const bool canGrow = shipPower >= 1;
    const auto set = [&](double power) { Run(SetRoomAssignedPowerAction(gameState, _room, power)); };
    if (action->ActionTypeParameterRelativity == ActionTypeParameterRelativity::Relative) {
        // Relative commands move by one unit, and values other than 1 and -1 do nothing. Progress
        // is reset even when the power was already 0.
        if (value == -1) {
            if (assigned > 0) set(std::floor(assigned - 1));
            if (_room.AssignedPower == 0) Run(RoomUpdateProgressAction(gameState, _room, 0));
        } else if (value == 1 && canGrow && reachable <= holds) {
            set(std::floor(assigned + 1));
        }
    } else if (action->ActionTypeParameterRelativity == ActionTypeParameterRelativity::Absolute) {
        // Here the value is no amount: the room takes all that is reachable, in whole units.
        if (value == 999) {
            if (canGrow && reachable <= holds) set(std::floor(reachable));
        } else if (value == 0) {
            set(0);
            // Lowering to another value keeps the charge and the volley, while zero gives up both.
            Run(RoomUpdateProgressAction(gameState, _room, 0));
            Run(RemoveVolleyLeftAction(gameState, _room));
        } else if (assigned > value) {
            set(value);
        } else if (assigned < value && canGrow) {
            // Limited by the room, the command and the ship in turn. From 1 towards 3 with 4 free
            // in the room, a ship with 1 left gives 2 in all, while one with 5 left would give 4
            // and is cut to 3 below.
            const double added =
                std::max(0.0, std::min(std::max(0.0, std::min<double>(free, value)), static_cast<double>(shipPower)));
            set(value == 1 ? 1 : std::min<double>(assigned + added, value));
        }
    }
}

void RoomPowerAction::ActionStart(BattleView&) { _room.RaiseVersion(); }

}  // namespace SharedModel
