#include "SharedModel/GameLogic/Actions/CraftActions.h"

#include <numbers>

#include "Core/Numbers.h"
#include "Core/Trigonometry.h"
#include "SharedModel/GameLogic/Actions/MissileFlightActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

void CreateCraftAction::Execute() {
    if (!_targetRoom || !_room.CanShoot(gameState, true) || _room.RoomType() != RoomType::Carrier) return;
    if (!_room.CraftDesignId || _room.InBattleAmmoCount() < 1) return;
    const CraftDesign* design = CraftDesign::FindById(*_room.CraftDesignId);
    Run(RoomConsumeItemAction(gameState, _room));
    GamePlayer& targetPlayer = *_targetRoom->GamePlayer;
    const Point meeting = GameState::TargetPointPhase1OfPlayer(targetPlayer).value_or(Point());
    const MissileDesign* missile = design ? design->MissileDesign() : nullptr;
    const ItemDesign* item = design ? ItemDesign::GetByCraftDesignId(design->Id) : nullptr;
    for (int i = 0; design && i < design->Volley; ++i) {
        Craft& craft = gameState.NewCraft();
        craft.GamePlayer = _room.GamePlayer;
        craft.MissileDesign = missile;
        craft.Id = ++gameState.Battle->CurrentCraftId;
        craft.CraftDesignId = design->Id;
        craft.CraftName = design->CraftName;
        craft.FlightSpeed = design->FlightSpeed;
        craft.Reload = design->Reload;
        craft.MissileDesignId = design->MissileDesignId;
        craft.Volley = design->Volley;
        craft.VolleyDelay = design->VolleyDelay;
        craft.Hp = design->Hp;
        craft.BattleHp = Core::ConvertDoubleToInt(design->Hp * 100.0);
        craft.TargetRoom = _room.TargetRoom;
        craft.CurrentPosition = Point(_room.CenterX(), _room.CenterY());
        craft.FireFrame = gameState.FrameNumber + i * OrBlank(missile).VolleyDelay;
        craft.AttackingRoom = &_room;
        craft.ShipId = _room.ShipId;
        craft.TargetPositionPhase1 = meeting;
        craft.TargetShip = targetPlayer.Ship();
        craft.ItemDesignId = OrBlank(item).Id;
        gameState.Crafts.push_back(&craft);
        _room.AddBattleCraft(&craft);
        _craftIds.push_back(craft.Id);
    }
    Run(RoomUpdateProgressAction(gameState, _room, 0));
    Run(RoomUpdateCooldownTimeAction(gameState, _room, _room.Design().CooldownTime));
    LogDebug("Room {0} Create craft.", _room.Id);
}
void CreateCraftAction::ActionEnd(BattleView& view) {
    for (const int id : _craftIds) view.CreateCraft(id, _room, _targetRoom);
}

void RunCraftsAction::Execute() {
    for (size_t i = 0; i < gameState.Crafts.size(); ++i) {
        Craft& craft = *gameState.Crafts[i];
        const GamePlayer* opponent = gameState.GetOpponentPlayerToAttack(*craft.GamePlayer);
        const std::optional<Point> meeting =
            opponent ? GameState::TargetPointPhase1OfPlayer(*opponent) : std::optional<Point>();
        if (meeting) craft.TargetPositionPhase1 = *meeting;
        if (craft.ReachTargetRoom) {
            Orbit(craft);
        } else if (meeting && gameState.FrameNumber >= craft.FireFrame) {
            const Point& from = craft.CurrentPosition;
            Point next = *meeting;
            if (Core::Length(from.X - next.X, from.Y - next.Y) <= craft.FlightSpeed) {
                craft.ReachTargetRoom = true;
                craft.ArrivedFrame = gameState.FrameNumber;
            } else {
                next = craft.CalculatePosition();
            }
            Run(UpdateCraftsPositionAction(gameState, craft, next.X, next.Y));
        }
    }
}

// Around the enemy ship on an ellipse, with a volley whenever the reload is full.
void RunCraftsAction::Orbit(Craft& craft) {
    Run(UpdateCraftsProgressAction(gameState, craft, craft.Progress + 1));
    const Ship& ship = *craft.TargetShip;
    const double width = ship.Width(), height = ship.Height();
    const double length = width * 1.5 * 2, speed = craft.FlightSpeed * (width / (height + width)) * 0.5;
    const int period = std::max(1, Core::ToInt32(length / speed));
    const int time = gameState.FrameNumber - craft.ArrivedFrame;
    const double begin =
        craft.GamePlayer->GroupType == ShipGroupType::Defending ? -std::numbers::pi / 2 : std::numbers::pi / 2;
    const double angle = begin + static_cast<double>(time % period) / period * std::numbers::pi * 2;
    Run(UpdateCraftsPositionAction(gameState, craft, Core::Cos(angle) * width + ship.CenterX(),
                                   Core::Sin(angle) * height + ship.CenterY()));
    if (Core::RoundAway(craft.Progress, 5) < craft.Reload || OrBlank(craft.MissileDesign).Volley < 1) return;
    // A breached hangar aims no more.
    if (craft.AttackingRoom->DisableCount > 0 && (!craft.TargetRoom || craft.TargetRoom->DisableCount > 0))
        if (const RoomList rooms = ship.ListRoomHaveHp(); !rooms.empty())
            craft.TargetRoom = rooms[gameState.GetRandomInt(static_cast<int>(rooms.size()))];
    if (craft.TargetRoom) Run(CreateMissileFromCraftWithTargetRoomAction(gameState, craft, craft.TargetRoom));
}

void UpdateCraftsPositionAction::Execute() { _craft.CurrentPosition = Point(_x, _y); }
void UpdateCraftsPositionAction::ActionEnd(BattleView& view) { view.UpdateCraftPosition(_craft); }

void UpdateCraftsProgressAction::Execute() { _craft.Progress = _progress; }

// A second hit in the same frame finds the craft gone already.
void DestroyCraftAction::Execute() {
    if (Room* carrier = std::exchange(_craft.AttackingRoom, nullptr)) carrier->RemoveBattleCraft(&_craft);
    std::erase(gameState.Crafts, &_craft);
}
void DestroyCraftAction::ActionStart(BattleView& view) {
    if (_craft.AttackingRoom) view.CraftDestroyed(_craft);
}

void UpdateTargetRoomOfCraftsWhenCarrierRoomChangesTargetAction::Execute() {
    for (Craft* craft : _room.BattleCrafts) craft->TargetRoom = _targetRoom;
}

}  // namespace SharedModel
