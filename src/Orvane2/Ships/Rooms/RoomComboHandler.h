#pragma once
#include "Orvane2/Ships/ShipBaseEntity.h"

namespace Orvane2 {

enum class RoomComboEffectDirection;

// While a room is carried, it tells what it would gain at its place, or else its neighbours tell what they would gain
// by it. Where it is put down they shine once more, and so does the one that they owe it to.
class RoomComboHandler {
public:
    RoomComboHandler() = default;
    RoomComboHandler(const RoomComboHandler&) = delete;
    ~RoomComboHandler() { DisableHighlight(); }
    // No cell where it cannot stand.
    void CheckingRoomComboAtCoordinates(ShipBaseEntity& ship, RoomEntity& room, const ShipGridCell* cell,
                                        bool comboShiningEffect = false);
    void StartRoomComboShiningEffect(ShipBaseEntity& ship, RoomEntity& room, const ShipGridCell& cell) {
        CheckingRoomComboAtCoordinates(ship, room, &cell, true);
    }
    void DisableHighlight();

    // ---- Named, but read by nobody ----
    // Lights the free cells where a room would gain something, or another one by it.
    static void ShowGridHighlighttForGettingRoomCombo(ShipBaseEntity& ship, const RoomEntity& room);

private:
    std::vector<Engine::Handle<RoomEntity>> _roomEntities;  // that tell it now
};

}  // namespace Orvane2
