/*
 * Moves air in and out of rooms: oxygen rooms hand out what they produce, rooms joined by open
 * doors level out once a second, and crew members breathe. The amounts worked out here go through
 * RoomUpdateOxygenAction, which clamps them, puts the fire out where the air is gone and raises
 * the room's version. Breathing can set NeedRebalanceOxygen on a player, and without that flag the
 * rebalance returns at once.
 */
#include "SharedModel/GameLogic/Actions/OxygenActions.h"

#include <algorithm>
#include <cmath>

#include "SharedModel/GameLogic/Actions/RoomEffectActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// RoomUpdateOxygenAction sets no upper limit for a room of type Oxygen, so the result can pass 1
// there.
double AirIn(const Room& room) { return room.Oxygen / room.FullOxygen(); }

static int CellsOf(const Room& room) { return room.Design().Columns * room.Design().Rows; }

// Through the whole group of rooms that touch each other, whatever their doors.
void RoomProduceOxygenAction::Execute() {
    if (_room.BattleSystemPower <= 0 || _room.Progress < 1) return;
    const auto& groups = _room.GamePlayer->Ship()->PhysicalLinkedRooms;
    const auto group = std::ranges::find_if(groups, [&](const ShipTopology::RoomGroup& rooms) {
        return std::ranges::any_of(rooms, [&](const auto& room) { return room.get() == &_room; });
    });
    if (group == groups.end()) return;
    const auto missing = [](const Room& room) { return room.FullOxygen() - room.Oxygen; };
    int cells = 0;
    for (const std::shared_ptr<Room>& room : *group)
        if (missing(*room) > 0.001) cells += CellsOf(*room);
    // Capacity is spread by cells: 60 over lacking rooms of 2 and 4 cells is 10 a cell, so they
    // are offered 20 and 40. What a room has no gap for is not passed on to the others.
    const double share = static_cast<double>(_room.Design().ManufactureCapacity) / cells;
    for (const std::shared_ptr<Room>& room : *group)
        if (const double gap = missing(*room); gap > 0.001)
            Run(RoomUpdateOxygenAction(gameState, *room, room->Oxygen + std::min(gap, share * CellsOf(*room))));
    // The charge is spent even when no room lacked air.
    Run(RoomUpdateProgressAction(gameState, _room, 0));
}

// An oxygen room may hold more than its fill until the next sharing.
void RoomUpdateOxygenAction::Execute() {
    double oxygen = _updatedOxygen < 0.001 ? 0 : _updatedOxygen;
    if (_room.RoomType() != RoomType::Oxygen) oxygen = std::min<double>(oxygen, _room.FullOxygen());
    // A room already at zero returns here, so a fire lit in it later is left to
    // RoomCheckBuffDebuffAction.
    if (std::abs(_room.Oxygen - oxygen) < 0.001) return;
    _room.Oxygen = oxygen;
    // Nothing burns without air.
    if (oxygen < 0.001) Run(RoomAddFireAction(gameState, _room, -_room.Fire));
    _room.RaiseVersion();
}

// The change counts once for the whole group: 2 and 4 cells holding 20 and 70 with a change of -30
// give 60 / 6 = 10. At least one room must not be a wall, as the total is divided by the cells.
double RoomOxygenRebalanceAction::AvgOxygenPerGridOfLinkedRooms(std::span<Room* const> rooms, double change) {
    int cells = 0;
    double total = 0;
    for (const Room* room : rooms) {
        if (room->RoomType() == RoomType::Wall) continue;
        cells += CellsOf(*room);
        total += room->Oxygen;
    }
    const double average = (total + change) / cells;
    return average < 0.001 ? 0 : average;
}

// Once a second, rooms with open doors between them share their air.
void RoomOxygenRebalanceAction::Execute() {
    if (!gameState.IsSecondFrame() || !_ship.GamePlayer->NeedRebalanceOxygen) return;
    for (const ShipTopology::RoomGroup& group : _ship.PhysicalLinkedRooms) {
        RoomList visited;
        for (const std::shared_ptr<Room>& start : group) {
            const std::span<Room* const> linked = start->GetRuntimeAdjacentRoom(visited);
            if (linked.size() < 2) continue;
            const double average = AvgOxygenPerGridOfLinkedRooms(linked, 0);
            for (Room* room : linked)
                if (room->RoomType() != RoomType::Wall)
                    Run(RoomUpdateOxygenAction(gameState, *room,
                                               average * room->Design().Columns * room->Design().Rows));
        }
    }
    // The surplus is cut after the sharing, so that neighbours can take it first. It is written
    // directly because RoomUpdateOxygenAction does not cap these rooms.
    for (Room* room : _ship.OxygenRooms()) room->Oxygen = std::min<double>(room->Oxygen, room->FullOxygen());
}

void CharacterConsumeOxygenAction::Execute() {
    Room* const room = _character.CurrentGridRoom;
    // One unit is breathed in each second frame, and the dead breathe nothing.
    if (!room || !gameState.IsSecondFrame() || _character.BattleCharacterHp <= 0) return;
    Run(RoomUpdateOxygenAction(gameState, *room, room->Oxygen - 1));
    // The side of the crew member is told, wherever the room is.
    if (room->GetOxygenRebalanceFlag()) _character.GamePlayer->NeedRebalanceOxygen = true;
}

}  // namespace SharedModel
