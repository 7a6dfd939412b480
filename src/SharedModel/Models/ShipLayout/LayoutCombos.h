#pragma once
#include "SharedModel/Models/Point.h"

namespace SharedModel {

enum class BonusType : int;
struct Room;
struct RoomComboDesign;
struct RoomDesign;
struct ShipLayout;

// A combo that a room would take part in at some place.
struct ComboEffectHighlight {
    const SharedModel::RoomComboDesign* RoomComboDesign = nullptr;
    double BonusValue = 0;                      // in percent; beside armor it is the armor's capacity
    std::vector<GridCell> Coordinates;          // the free cells of that place
    std::vector<GridCell> AffectedCoordinates;  // the cells of the room that gains
    const RoomDesign* TriggerRoomDesign = nullptr;
    std::optional<int> TriggerRoomId;  // none for the hull's edge and for free cells
    int AffectedRoomId = 0;
    bool IsRevert = false;                // the room itself triggers the combo, for another one
    mutable Room* TriggerRoom = nullptr;  // as a battle found it
};

// Rooms that gain by where they stand: beside certain rooms, at the hull's edge, or beside free cells.
struct LayoutCombos {
    using Highlights = std::vector<ComboEffectHighlight>;
    using BonusTotals = OrderedMap<BonusType, double>;

    // For the ship editor: every place at which the room would have a combo, and what it would have at one.
    Highlights GetRoomComboLayoutHighlight(const Room& currentRoom, const List<Room>& roomsOnLayout) const;
    Highlights GetRoomComboAffectedHighlight(int row, int column, const Room& room,
                                             const List<Room>& roomsOnLayout) const;
    // The bonuses that a placement would give, by the room that gains.
    OrderedMap<int, BonusTotals> GetTotalRoomComboAffected(int row, int column, const Room& room,
                                                           const List<Room>& roomsOnLayout) const;

    // What a placed room gains where it stands.
    Highlights GetActivatedRoomComboHighlightsByRoomId(const Room* room, const List<Room>& layoutRooms) const;
    static BonusTotals GetActiveRoomComboTotal(const Highlights& activated);
    BonusTotals GetActiveRoomComboTotal(int roomId, const List<Room>& layoutRooms) const;
    TOPIC_OF(ShipLayout)
};

}  // namespace SharedModel
