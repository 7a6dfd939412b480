/*
 * Answers which rooms, crew and items a layout holds, and moves crew and items between its rooms.
 * Lookups go through the map of placed rooms in Json, keyed by room id, and each room keeps its
 * own crew and item entries. Copies of a layout share that Json, so a move made through one copy
 * shows in the others. A layout stores only the top left cell of a room, so the grid functions
 * take the size from the room's design.
 */
#include "SharedModel/Models/ShipLayout/LayoutRecord.h"

#include <algorithm>

#include "Core/Format.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

DESCRIBE(ShipLayoutJson)
    MEMBER(RoomLayouts)
END

const SharedModel::ShipDesign* LayoutRecord::ShipDesign() const { return ShipDesign::FindById(ShipDesignId); }

// A layout without an arrangement is an empty one.
void LayoutRecord::AfterRead() {
    // RoomLayouts() dereferences Json without a check, so it has to point to something before the
    // first lookup.
    if (!Json) Json = std::make_shared<ShipLayoutJson>();
}

// The list is a snapshot, but its pointers are shared with the map: changing a room through it
// changes the layout.
std::vector<std::shared_ptr<RoomLayout>> LayoutRecord::DeployedRooms() const {
    std::vector<std::shared_ptr<RoomLayout>> rooms;
    for (const auto& [roomId, layout] : RoomLayouts()) rooms.push_back(layout);
    return rooms;
}

int LayoutRecord::TotalCrewsOnBoard() const {
    size_t count = 0;
    for (const auto& [roomId, layout] : RoomLayouts()) count += layout->CharacterLayouts.size();
    return static_cast<int>(count);
}

// The pointer is borrowed and lasts only as long as the layout holds the room. Although the method
// is const, a refresh changes the stored room itself. The time counts only together with
// refreshAmmo.
RoomLayout* LayoutRecord::GetRoomLayout(int roomId, std::optional<DateTime> dateTime, bool refreshAmmo) const {
    const std::shared_ptr<RoomLayout>* layout = RoomLayouts().Find(roomId);
    if (!layout) return nullptr;
    if (refreshAmmo) (*layout)->UpdateBuiltAmmo(dateTime.value_or(DateTimeHelper::UtcNow()));
    return layout->get();
}

// Crew are not indexed by room, so this scans the rooms; the first in map order that lists the
// crew member wins.
RoomLayout* LayoutRecord::GetCharacterRoomLayout(int characterId) const {
    for (const auto& [roomId, layout] : RoomLayouts())
        if (layout->IsCharacterOnRoomLayout(characterId)) return layout.get();
    return nullptr;
}

// Sets roomLayout in either case, to null when no room holds the crew member. At() finds its entry
// because the search has just confirmed that it is there.
CharacterLayout* LayoutRecord::GetCharacterLayout(int characterId, RoomLayout*& roomLayout) const {
    roomLayout = GetCharacterRoomLayout(characterId);
    return roomLayout ? roomLayout->CharacterLayouts.At(characterId).get() : nullptr;
}

// Looks in the named room only; a crew member who is in another room is not searched for.
CharacterLayout* LayoutRecord::GetCharacterLayout(int roomId, int characterId) const {
    const RoomLayout* layout = GetRoomLayout(roomId);
    return layout ? layout->CharacterLayouts.Get(characterId).get() : nullptr;
}

// A room of 2 by 3 cells placed at row 4, column 5 is found by (4, 5) but not by (4, 6).
RoomLayout* LayoutRecord::GetRoomLayoutFromCoordinate(int row, int column) const {
    for (const auto& [roomId, layout] : RoomLayouts())
        if (layout->Row == row && layout->Column == column) return layout.get();
    return nullptr;
}

// The new entry is appended before the old one is erased. Moving item 7 within a room that holds 7
// and 9 gives 7, 9, 7 and then 9, 7. The new entry carries the ids only, without bonus values.
// Where one of the rooms is not placed, its half of the move is skipped.
bool LayoutRecord::MoveItemLayout(int fromRoomId, int toRoomId, int itemId, int itemDesignId) {
    RoomLayout* const from = GetRoomLayout(fromRoomId);
    RoomLayout* const to = GetRoomLayout(toRoomId);
    if (to) to->AddToItemLayout(itemId, itemDesignId);
    if (from) {
        // In one and the same room this is the older entry.
        std::vector<ItemLayout>& items = from->ItemLayouts;
        const auto old = std::ranges::find(items, itemId, &ItemLayout::Id);
        if (old != items.end()) items.erase(old);
    }
    return true;
}

bool LayoutRecord::MoveCharacterLayout(int fromRoomId, int toRoomId, int characterId) {
    // Without this return the erasing at the end would remove the entry just set in the same room.
    if (fromRoomId == toRoomId) return true;
    RoomLayout* const from = GetRoomLayout(fromRoomId);
    RoomLayout* const to = GetRoomLayout(toRoomId);
    if (to) {
        // An entry already in the target must go first, or the search below could take it for the
        // place the crew member comes from.
        to->CharacterLayouts.Erase(characterId);
        std::shared_ptr<CharacterLayout> moved;
        // With everything that the crew member wears and has been told.
        if (RoomLayout* const room = from ? GetCharacterRoomLayout(characterId) : nullptr) {
            // The room found may differ from fromRoomId. The pointer is copied before the erasing,
            // so the entry outlives its removal from the map.
            moved = room->CharacterLayouts.At(characterId);
            room->CharacterLayouts.Erase(characterId);
        }
        // Someone who comes from the inventory, or is found in no room, starts with an entry that
        // has only the id.
        if (!moved) moved = std::make_shared<CharacterLayout>(CharacterLayout{.Id = characterId});
        to->CharacterLayouts.Set(characterId, std::move(moved));
    }
    // When the target is not placed, this is the step that takes the crew member out of the
    // layout.
    if (from) from->CharacterLayouts.Erase(characterId);
    return true;
}

// Lists the cells row by row: row 2, column 3 with 1 row and 2 columns gives (2, 3) and (2, 4). A
// size of 0 gives no cells.
std::vector<GridCell> LayoutRecord::BuildLayoutCoordinates(int row, int column, int rows, int columns) {
    std::vector<GridCell> cells;
    for (int i = 0; i < rows; ++i)
        for (int j = 0; j < columns; ++j) cells.push_back({row + i, column + j});
    return cells;
}

// The ignored room is usually the one being placed again: its own present cells would otherwise
// count as taken.
std::vector<GridCell> LayoutRecord::BuildUsedLayout(int ignoreRoomId, const List<Room>& roomsOnLayout) const {
    std::vector<GridCell> used;
    for (const auto& [roomId, layout] : RoomLayouts()) {
        const Room* const room = FindById(roomsOnLayout, layout->Id);
        // The size is known only through the room's design, so a placed room that is not in the
        // list adds no cells.
        if (!room || layout->Id == ignoreRoomId) continue;
        const RoomDesign& design = room->Design();
        for (GridCell cell : BuildLayoutCoordinates(layout->Row, layout->Column, design.Rows, design.Columns))
            used.push_back(cell);
    }
    return used;
}

std::string LayoutRecord::ToString() const {
    return Core::FormatText("\nId: {0}\nName: {1}\nShipId: {2}\nType: {3}\n", Id, Name, ShipId,
                            Core::EnumName(ShipLayoutType));
}

// ---- Named, but read by nobody ----

std::vector<GridCell> LayoutRecord::CleanConflictingLayout(const std::vector<GridCell>& roomLayout,
                                                           const std::vector<GridCell>& usedLayout) {
    // Works on a copy and keeps the order of the cells. With (0, 0) and (0, 1) wanted and (0, 1)
    // used, (0, 0) remains.
    std::vector<GridCell> free = roomLayout;
    std::erase_if(free, [&](GridCell cell) { return std::ranges::find(usedLayout, cell) != usedLayout.end(); });
    return free;
}

bool LayoutRecord::IsLayoutAvailable(const std::vector<GridCell>& roomLayout, const std::vector<GridCell>& usedLayout,
                                     ActivationType activationType) {
    switch (activationType) {
        // Equal sizes mean that no wanted cell was taken away, so a single shared cell is enough
        // to refuse the place.
        case ActivationType::All: return CleanConflictingLayout(roomLayout, usedLayout).size() == roomLayout.size();
        case ActivationType::Any: return true;
    }
    return false;
}

}  // namespace SharedModel
