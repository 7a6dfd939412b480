#include "SharedModel/GameLogic/Actions/WeaponActions.h"

#include <algorithm>

#include "Core/Trigonometry.h"
#include "SharedModel/GameLogic/Actions/CraftActions.h"
#include "SharedModel/GameLogic/Actions/MissileFlightActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// ---- Shooting ----

void RoomShootEnemyRoomAction::Execute() {
    if (!IsReady(_room)) return;
    const MissileDesign* missile = _room.MissileDesignId ? _room.MissileDesign() : nullptr;
    if (!_room.RoomDesign() || !missile || missile->Volley < 1) return;
    if (!_room.TargetRoom && _room.Design().Flags & static_cast<int>(RoomFlags::RequireTarget)) return;
    if (_room.VolleyLeft == 0) Run(UpdateRoomVolleyLeftAction(gameState, _room, missile->Volley));
    Run(CreateMissileFromRoomAction(gameState, _room, _room.TargetRoom));
}

void RoomShootEnemyRoomWithCarrierAction::Execute() {
    if (!IsReady(_room) || _room.RoomType() != RoomType::Carrier) return;
    if (!_room.CraftDesignId || !_room.TargetRoom) return;
    const auto launched = std::ranges::count_if(gameState.Crafts, [&](const Craft* craft) {
        return craft->ShipId == _room.ShipId && craft->AttackingRoom == &_room;
    });
    if (launched >= _room.Design().Columns || !_room.CanShoot(gameState, true)) return;
    Run(CreateCraftAction(gameState, _room, _room.TargetRoom));
}

// The nearest craft in reach. The present target stays while it is in reach, and also at the moment of its end.
void RoomAntiCraftAutoSetTargetAction::Execute() {
    const auto comes = [&](const Craft* craft) {
        return craft->TargetShip && craft->TargetShip->Id == _room.ShipId && craft->BattleHp > 0;
    };
    if (std::ranges::none_of(gameState.Crafts, comes)) return;
    const double range = _room.Design().Range;
    const Point center = _room.CenterPoint().value_or(Point());
    const auto distance = [&](const Craft& craft) {
        return Core::Length(craft.CurrentPosition.X - center.X, craft.CurrentPosition.Y - center.Y);
    };
    const Craft* present = _room.TargetCraft;
    if (present && present->BattleHp >= 0 && (present->BattleHp == 0 || distance(*present) <= range)) return;
    double best = 0;
    Craft* chosen = nullptr;
    for (Craft* craft : gameState.Crafts) {  // by their ids
        if (!comes(craft)) continue;
        const double away = distance(*craft);
        if (away <= range) {
            if (best == 0 || away < best) chosen = craft, best = away;
        } else if (best == 0) {
            best = away;
        }
    }
    _room.TargetCraft = chosen;
}

void RoomShootEnemyCraftsWithAntiCraftAction::Execute() {
    if (!IsReady(_room) || _room.RoomType() != RoomType::AntiCraft) return;
    const MissileDesign* missile = _room.MissileDesign();
    if (missile && missile->Volley > 0 && _room.TargetCraft)
        Run(CreateMissileFromAntiCraftRoomAction(gameState, _room));
}

// ---- Aiming ----

void SetTargetRoomAction::Execute() {
    _room.TargetRoom = _targetRoom;
    if (_room.RoomType() == RoomType::Carrier)
        Run(UpdateTargetRoomOfCraftsWhenCarrierRoomChangesTargetAction(gameState, _room, _targetRoom));
}
void SetTargetRoomAction::ActionEnd(BattleView& view) { view.SetTargetRoomAction(_room, _targetRoom, _previousTarget); }

void SetTargetRoomWithCandidatesAction::Execute() {
    _room.RunRoomAction = false;
    if (_candidates.empty()) return;
    const auto id = [](const Room* room) { return room->Id; };
    if (!std::ranges::is_sorted(_candidates, {}, id)) std::ranges::stable_sort(_candidates, {}, id);
    // A target that is among them stays, and nothing is drawn.
    if (_room.TargetRoom &&
        std::ranges::any_of(_candidates, [&](const Room* room) { return room->Id == _room.TargetRoom->Id; })) {
        _room.RunRoomAction = true;
        return;
    }
    Room* const chosen = _candidates[gameState.GetRandomInt(static_cast<int>(_candidates.size()))];
    if (chosen->ShipId == _room.ShipId) return;
    Run(SetTargetRoomAction(gameState, _room, chosen));
    _room.RunRoomAction = true;
}

void SetRoomTargetFromDesignatedTargetAction::Execute() {
    Run(SetTargetRoomAction(gameState, _room, _room.DesignatedTargetRoom));
    _room.DesignatedTargetRoom = nullptr;
}

void SetTargetManualCommandForRoomAction::Execute() {
    if (_command.RoomId < 1 || _command.CharacterId != 0 || _command.TargetRoomId < 1) return;
    Room* const target = gameState.GetRoom(_command.TargetRoomId);
    // In the middle of a volley the rest of it goes to the new target at once.
    if (_room.CanChangeTarget()) _room.DesignatedTargetRoom = target;
    else if (target && _room.EMP == 0) Run(SetTargetRoomAction(gameState, _room, target));
    else if (target) _room.DesignatedTargetRoom = target;
    Run(SetRoomAIEnabledAction(gameState, Argument::Target, false, _room));
}
void SetTargetManualCommandForRoomAction::ActionEnd(BattleView&) { _room.RaiseVersion(); }

// ---- Volleys ----

void UpdateRoomVolleyLeftAction::Execute() { _room.VolleyLeft = _volleyLeft; }

void RemoveVolleyLeftAction::Execute() {
    if (_room.VolleyLeft > 0) Run(RoomUpdateCooldownTimeAction(gameState, _room, _room.Design().CooldownTime));
    Run(UpdateRoomVolleyLeftAction(gameState, _room, 0));
}

void UpdateVolleyLeftAndProgressOfRoomWhenChangeMissileAction::Execute() {
    if (_room.VolleyLeft <= 0) return;
    const std::optional<int> missileId = _room.MissileDesignId ? _room.MissileDesignId : _room.Design().MissileDesignId;
    const MissileDesign* missile = missileId ? MissileDesign::FindById(*missileId) : nullptr;
    // A volley that has begun costs the charge.
    if (!missile || _room.VolleyLeft < missile->Volley) Run(RoomUpdateProgressAction(gameState, _room, 0));
    Run(RemoveVolleyLeftAction(gameState, _room));
}

}  // namespace SharedModel
