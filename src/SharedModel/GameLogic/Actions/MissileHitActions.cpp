#include "SharedModel/GameLogic/Actions/MissileHitActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CraftActions.h"
#include "SharedModel/GameLogic/Actions/CrewDamageActions.h"
#include "SharedModel/GameLogic/Actions/HullActions.h"
#include "SharedModel/GameLogic/Actions/ModuleActions.h"
#include "SharedModel/GameLogic/Actions/PowerActions.h"
#include "SharedModel/GameLogic/Actions/RoomEffectActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// ---- Missiles at ships and rooms ----

void MissileCalculateRoomDamageAction::Execute() {
    const MissileTraits traits = TraitsOf(_missile.MissileType);
    // Only what flies slowly can be evaded. A protected room draws as well.
    const bool isEvaded = traits.IsRocket && gameState.GetRandomInt(100) > OrBlank(_missile.MissileDesign).Accuracy -
                                                                               _ship.TotalEvadePercentage();
    if (isEvaded || (_room && _room->ProtectRoomFrame > 0)) {
        Run(RoomEvadeMissileAction(gameState, _ship, _room, _missile));
    } else if (traits.IsBeam && _missile.ExplosionType == ExplosionType::All) {
        const auto& rooms = *_ship.Rooms;
        for (size_t i = rooms.size(); i-- > 0;)
            Run(MissileCalculateDamageForSingleRoomAction(gameState, _missile, *rooms[i]));
    } else if (traits.IsOfStation) {
        if (_ship.Hp > 0) Run(UpdateShipHpAction(gameState, _ship, _ship.Hp - _missile.CalculateHullDamage()));
    } else if (_room) {
        Run(MissileCalculateDamageForSingleRoomAction(gameState, _missile, *_room));
    }
}

void RoomEvadeMissileAction::Execute() { ++_ship.InBattleEventRecord->RoomEvadeMissileCount; }
void RoomEvadeMissileAction::ActionStart(BattleView& view) {
    if (_room) view.RoomEvadeMissile(*_room, _missile);
}

void MissileCalculateDamageForSingleRoomAction::Execute() {
    // Fixes the damage at the defence that the target has before this hit.
    const int physicalDamage = _missile.CalculatePhysicalDamage();
    Run(RoomTakeMissileSpecialDamageAction(gameState, _room, _missile));
    const int hullDamage = _missile.CalculateHullDamage();
    const MissileTraits traits = TraitsOf(_missile.MissileType);
    if (traits.BreaksRooms && _missile.BreachChance > 0 && _missile.BreachChance >= gameState.GetRandomInt(100)) {
        _room.DisableCount = 9999999;
        _room.GamePlayer->BoardingChanged();
        _room.RoomFunctional = false;
    }
    // What strikes all rooms takes the hull once for each that can break.
    const bool isSpared = traits.IsBeam && _missile.ExplosionType == ExplosionType::All && _room.OriginalRoomHp == 0;
    const int physical = isSpared ? 0 : physicalDamage, hull = isSpared ? 0 : hullDamage;

    gameState.SetRoomDamageLeft(physical);
    Run(RoomModuleItemsTakeDamageAction(gameState, _room));
    // What goes through to the hull does not count what the modules took.
    const int overflow = std::max(0, physical - std::max(0, _room.BattleSystemPower));
    int power = Core::ConvertDoubleToInt(_room.BattleSystemPower - gameState.RoomDamageLeft());
    if (_room.DisableCount >= 1) {
        power = 0;
        if (gameState.Log.IsEnable)
            LogDebug("Room {0} assignedPower is set to 0 (_beingAttackedRoom.DisableCount > 0)", _room.ToLogName());
        Run(SetRoomAssignedPowerAction(gameState, _room, 0));
    }
    if (_room.BattleSystemPower > 0) {
        if (gameState.Log.IsEnable)
            LogDebug("Room {0} roomBattleSystemPower deducted by {1}({2})", _room.ToLogName(),
                     gameState.RoomDamageLeft(), power);
        Run(SetRoomBattleSystemPowerAction(gameState, _room, power));
    }
    if (physical > 0) {
        gameState.ArmTraps(&_room);
        HitCrew(_room.YourCurrentCharacters);
        HitCrew(_room.EnemyCurrentCharacters);
    }
    Run(RecalculateShipPowerAssignmentAction(gameState, _room));
    if (overflow + hull < 1) return;
    Ship& ship = *_room.GamePlayer->Ship();
    Run(UpdateShipHpAction(gameState, ship, ship.Hp - (overflow + hull)));
}

// From the last to the first, since the dead leave the list.
void MissileCalculateDamageForSingleRoomAction::HitCrew(const CrewById& crew) {
    for (size_t i = crew.size(); i-- > 0;)
        if (i < crew.size())
            Run(CharacterTakeMissilePhysicalDamageAction(gameState, *(crew.begin() + i)->second, _missile));
}

void MissileCalculateDamageForSingleRoomAction::ActionStart(BattleView& view) {
    view.RoomDamageBattleLabel(_room, _missile.TotalDamage());
    view.PlayHitSound(_missile.AttackingRoom, _room);
}

void MissileCalculateShipShieldDamageAction::Execute() {
    if (_missile.ShieldDamage > 0) Run(SetShipShieldAction(gameState, _ship, _ship.Shield - _missile.ShieldDamage));
}
void MissileCalculateShipShieldDamageAction::ActionEnd(BattleView& view) {
    view.ShipShieldHit(_missile, _ship, !_ship.GetShipShieldActiveAfterMissileHit(_missile.ShieldDamage));
}

void MissileCalculateCraftDamageAction::Execute() {
    if (_craft.BattleHp > 0) _craft.BattleHp -= _missile.RawPhysicalDamage;
    if (_craft.BattleHp > 0) return;
    if (_craft.TargetShip)
        for (const std::shared_ptr<Room>& room : Each(_craft.TargetShip->AntiCraftRooms))
            if (room->TargetCraftId() == _craft.Id) room->TargetCraft = nullptr;
    Run(DestroyCraftAction(gameState, _craft));
}

void MissileCalculateRoomShieldDamageAction::Execute() {
    if (_rooms.empty()) return;
    for (int left = Core::FloorToInt(_shield); left > 0; --left) {
        Room& strongest = **std::ranges::max_element(_rooms, {}, &Room::CurrentCapacity);
        Run(UpdateRoomCurrentCapacityAction(gameState, strongest, strongest.CurrentCapacity - 1));
    }
}

// ---- Damage to rooms ----

void RoomTakeDamageAction::Execute() {
    Run(RoomModuleItemsTakeDamageAction(gameState, _room));
    Run(SetRoomBattleSystemPowerAction(gameState, _room,
                                       Core::FloorToInt(_room.BattleSystemPower - gameState.RoomDamageLeft())));
    Run(RecalculateShipPowerAssignmentAction(gameState, _room));
    if (gameState.Log.IsEnable)
        LogDebug("{0}: Take damage, BattleSystemPower = {1}", _room.ToLogName(), _room.BattleSystemPower);
}

void RoomTakeSpecialDamageBaseAction::Execute() {
    if (_emp > 0) Run(RoomAddEMPAction(gameState, _room, _emp, _attacker));
    if (_freeze > 0) Run(RoomAddFreezeAction(gameState, _room, _freeze, _attacker));
    if (_fire > 0) Run(RoomAddFireAction(gameState, _room, _fire));
    if (_bio > 0) Run(RoomBioToCharactersAction(gameState, _room, _bio, _attacker));
}

RoomTakeMissileSpecialDamageAction::RoomTakeMissileSpecialDamageAction(GameState& state, Room& room, Missile& missile)
    : RoomTakeSpecialDamageBaseAction(state, room, missile.EMPDamage, missile.FreezeDamage, missile.FireDamage,
                                      missile.BiologicalDamage, nullptr) {}

RoomTakeCharacterSpecialDamageAction::RoomTakeCharacterSpecialDamageAction(GameState& state, Room& room,
                                                                           Character& attacker)
    : RoomTakeSpecialDamageBaseAction(state, room, attacker.BattleEmpDamage(), attacker.BattleFreezeDamage(),
                                      attacker.BattleFireDamage(), attacker.BattleBioDamage(), &attacker) {}

}  // namespace SharedModel
