/*
 * Changes the values that belong to a ship as a whole. Some steps run for the frame: they let the
 * ship bob, use up its cloak, check whether it is vulnerable and reset its rooms and crew. The
 * others set hull, shield or cloak, and the room steps that charge shield and cloak go through
 * those setters before they reset their own progress and cooldown.
 */
#include "SharedModel/GameLogic/Actions/HullActions.h"

#include <cmath>

#include "Core/Trigonometry.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/OxygenActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// ---- Every frame ----

void ShipPositionChangeAction::Execute() {
    Ship& ship = *_player.Ship();
    if (!ship.OriginalCenterPoint) return;
    const Point center = *ship.OriginalCenterPoint;
    // Counted from the original centre, not the current one, so the movement cannot add up over
    // time. The offset swings between -7.5 and 22.5 and is 7.5 at frame 0.
    ship.SetCenterPoint(Point(center.X, center.Y + (Core::Sin(gameState.FrameNumber / 100.0) + 0.5) * 15));
}

void DeductCloakValueAction::Execute() { _player.Ship()->DeductCloakEveryFrame(); }

void CheckUpdateVulnerableStateAction::Execute() {
    Ship& ship = *_player.Ship();
    // The ship should be vulnerable exactly when no powered room is active. If the two disagree,
    // flipping the flag brings them in line, and _changed tells ActionEnd to inform the view.
    if (ship.IsVulnerable != ship.ActivePoweredRoomIds.empty()) {
        _changed = true;
        ship.IsVulnerable = !ship.IsVulnerable;
        LogDebug("{0} is in {1} state", _player.UserName(), ship.IsVulnerable ? "Vulnerable" : "Non-Vulnerable");
    }
}
void CheckUpdateVulnerableStateAction::ActionEnd(BattleView& view) {
    if (_changed) view.EnableVulnerableEffect(_player.Ship()->Id, _player.Ship()->IsVulnerable);
}

void ShipResetEveryFrameAction::Execute() {
    Run(RoomOxygenRebalanceAction(gameState, _ship));
    for (const std::shared_ptr<Room>& room : *_ship.Rooms) Run(RoomResetEveryFrameAction(gameState, *room));
    for (Character* character : _ship.GamePlayer->CrewNow()) Run(CharacterResetEveryFrameAction(gameState, *character));
    // Oxygen is balanced a second time because the room and crew resets lie in between. The
    // request flag is cleared last, so requests raised during this step count as served.
    Run(RoomOxygenRebalanceAction(gameState, _ship));
    _ship.GamePlayer->NeedRebalanceOxygen = false;
}

// ---- Hull ----

void UpdateShipHpAction::Execute() { _ship.Hp = std::max(_hp, 0.0); }
// Passes the value before clamping: with Hp at 30 and a new value of -20 the label gets 50,
// although the hull stops at 0.
void UpdateShipHpAction::ActionStart(BattleView& view) { view.ShipDamageBattleLabel(_ship.Id, _ship.Hp - _hp); }
void UpdateShipHpAction::ActionEnd(BattleView&) { _ship.RaiseVersion(); }

void ReviveShipHpAction::Execute() { _ship.Hp = _ship.MaxHp(); }

// ---- Shield and cloak ----

void SetShipShieldAction::Execute() {
    // Only the lower bound is kept here; the upper one is up to the caller.
    const double shield = std::max(_shield, 0.0);
    if (std::abs(_ship.Shield - shield) > 0.000001) _ship.Shield = shield;
}
void SetShipShieldAction::ActionEnd(BattleView&) { _ship.RaiseVersion(); }

// A charged room waits until the shield has room for more.
void GenerateShieldProgressAction::Execute() {
    if (_room.BattleSystemPower < 1) return;
    if (_room.Progress > 1) _room.Progress = 1;
    Ship& ship = *_room.GamePlayer->Ship();
    if (!IsReady(_room) || ship.Shield >= std::min(ship.MaxShield(), ship.TotalCurrentShield())) return;
    const double restored = ship.Shield + _room.Design().ManufactureCapacity;
    // Charge above the maximum is lost: a shield of 8 with a maximum of 10 and a capacity of 3
    // ends at 10, not 11.
    Run(SetShipShieldAction(gameState, ship, std::min<double>(restored, ship.MaxShield())));
    Run(RoomUpdateProgressAction(gameState, _room, 0));
    Run(RoomUpdateCooldownTimeAction(gameState, _room, _room.Design().CooldownTime));
}

void RunCloakRoomAction::Execute() {
    if (!IsReady(_room)) return;
    Run(SetShipAvailableCloakAction(gameState, *_room.GamePlayer->Ship(), _room.Design().Capacity));
    Run(RoomUpdateCooldownTimeAction(gameState, _room, _room.Design().CooldownTime));
    Run(RoomUpdateProgressAction(gameState, _room, 0));
}

// Cloaks do not add up, the longer one wins: 40 frames left and a new cloak of 30 stay 40.
void SetShipAvailableCloakAction::Execute() { _ship.AvailableCloak = std::max(_ship.AvailableCloak, _frames); }

}  // namespace SharedModel
