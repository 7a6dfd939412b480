#include "Orvane2/Ships/Rooms/RoomComboHandler.h"

#include "Orvane2/Effects/RoomComboEffectController.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/LayoutCombos.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {

// The arrows in a room of the same row point away from the cell, and those in one of the same column towards it. In all
// others, and in the carried room itself, they point down.
static RoomComboEffectDirection GetDirectionToTargetGrid(const RoomEntity& room, const ShipGridCell& cell) {
    const SharedModel::RoomLayout* const place = room.RoomLayout();
    using enum RoomComboEffectDirection;
    if (!place) return Down;
    if (place->Row == cell.Row && place->Column != cell.Column) return place->Column < cell.Column ? Left : Right;
    return place->Column == cell.Column && place->Row > cell.Row ? Up : Down;
}

void RoomComboHandler::CheckingRoomComboAtCoordinates(ShipBaseEntity& ship, RoomEntity& room, const ShipGridCell* cell,
                                                      bool comboShiningEffect) {
    DisableHighlight();
    if (!cell) return;
    const auto tell = [&](RoomEntity& gaining, RoomComboEffectDirection direction, const RoomEntity::Bonuses& bonuses) {
        if (comboShiningEffect) return gaining.StartComboShineEffect(direction, bonuses);
        gaining.EnableComboEffect(direction, bonuses);
        _roomEntities.push_back(&gaining);
    };
    const auto gains = ship.ShipModel()->GetTotalRoomComboAffected(cell->Row, cell->Column, *room.Room);
    if (const auto* const own = gains.Find(room.RoomId)) return tell(room, RoomComboEffectDirection::Down, *own);
    bool isCause = false;
    for (const auto& [roomId, bonuses] : gains) {
        RoomEntity* const gaining = ship.GetRoomEntity(roomId);
        if (!gaining || cell->RoomEntity == gaining) continue;  // that one would make room
        tell(*gaining, GetDirectionToTargetGrid(*gaining, *cell), bonuses);
        isCause = true;
    }
    if (comboShiningEffect && isCause) room.StartComboAffectEffect();
}

void RoomComboHandler::DisableHighlight() {
    for (const auto& room : std::exchange(_roomEntities, {}))
        if (room) room->DisableCombo();
}

// ---- Named, but read by nobody ----

void RoomComboHandler::ShowGridHighlighttForGettingRoomCombo(ShipBaseEntity& ship, const RoomEntity& room) {
    for (const auto& highlight : ship.ShipModel()->GetRoomComboLayoutHighlight(*room.Room))
        for (const auto& [row, column] : highlight.Coordinates)
            ship.gridEntity->EnableHighlightCellEffect(column, row, true);
}

}  // namespace Orvane2
