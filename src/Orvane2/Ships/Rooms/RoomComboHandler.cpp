#include "Orvane2/Ships/Rooms/RoomComboHandler.h"

#include "Orvane2/Effects/RoomComboEffectController.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/LayoutCombos.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {

// From the cell to a room in the same row or column. To all others, and to the carried one itself, it comes from above.
static RoomComboEffectDirection GetDirectionToTargetGrid(const RoomEntity& room, const ShipGridCell& cell) {
    const SharedModel::RoomLayout* const place = room.RoomLayout();
    using enum RoomComboEffectDirection;
    if (!place) return Down;
    if (place->Row == cell.Row && place->Column != cell.Column) return place->Column < cell.Column ? Left : Right;
    return place->Column == cell.Column && place->Row < cell.Row ? Up : Down;
}

void RoomComboHandler::CheckingRoomComboAtCoordinates(ShipBaseEntity& ship, RoomEntity& room, const ShipGridCell* cell,
                                                      bool comboShiningEffect) {
    DisableHighlight();
    if (!cell) return;
    bool isCause = false;
    const auto gains = ship.ShipModel()->GetTotalRoomComboAffected(cell->Row, cell->Column, *room.Room);
    for (const auto& [roomId, bonuses] : gains) {
        const bool isCarried = roomId == room.RoomId;
        RoomEntity* const gaining = isCarried ? &room : ship.GetRoomEntity(roomId);
        if (!gaining) continue;
        const RoomComboEffectDirection direction =
            isCarried ? RoomComboEffectDirection::Down : GetDirectionToTargetGrid(*gaining, *cell);
        isCause |= !isCarried;
        if (comboShiningEffect) {
            gaining->StartComboShineEffect(direction, bonuses);
        } else {
            gaining->EnableComboEffect(direction, bonuses);
            _roomEntities.push_back(gaining);
        }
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
