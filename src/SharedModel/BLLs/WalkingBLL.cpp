/*
 * Tries out a place for a room by a search over floor cells. The floors of all placed rooms are
 * laid into a map from cell to room, the tried room at its new place, and the search spreads from
 * that room's lower left cell until it meets a room with crew. The ship itself is not changed.
 */
#include "SharedModel/BLLs/WalkingBLL.h"

#include <map>
#include <set>
#include <vector>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

// People walk as in battle: along the lowest row of every room but walls, and up and down within lifts. Nobody has to
// enter a wall.
bool WalkingBLL::CanEnter(const Ship& ship, const Room& room, int column, int row) {
    if (room.RoomType() == RoomType::Wall || room.RoomType() == RoomType::Hull) return true;
    using Cell = std::pair<int, int>;
    std::map<Cell, const Room*> floors;
    // A room 3 wide and 2 high at column 4, row 5 gets the floor cells (4,6), (5,6) and (6,6).
    const auto lay = [&](const Room& placed, int left, int top) {
        const RoomDesign& design = placed.Design();
        for (int x = left; x < left + design.Columns && design.RoomType != RoomType::Wall; ++x)
            floors[{x, top + design.Rows - 1}] = &placed;
    };
    // The room's present place is left out, or its old floor could serve as a way to the new one.
    for (const std::shared_ptr<Room>& placed : ship.PlacedRooms())
        if (placed->Id != room.Id) lay(*placed, placed->RoomLayout->Column, placed->RoomLayout->Row);
    lay(room, column, row);

    std::set<int> inhabited;
    for (const std::shared_ptr<Character>& member : Each(ship.Characters))
        if (const RoomLayout* const place = ship.GetCharacterRoomLayout(member->Id); place && place->Id != room.Id)
            inhabited.insert(place->Id);
    // With no crew in other rooms there is nobody to cut off, so every place will do.
    if (inhabited.empty()) return true;

    const auto isLift = [](const Room* at) { return at->RoomType() == RoomType::Lift; };
    std::vector<Cell> reached{{column, row + room.Design().Rows - 1}};
    std::set<Cell> seen(reached.begin(), reached.end());
    while (!reached.empty()) {
        const auto [x, y] = reached.back();
        reached.pop_back();
        const auto here = floors.find({x, y});
        if (here == floors.end()) continue;
        if (inhabited.contains(here->second->Id)) return true;
        for (const Cell next : {Cell(x - 1, y), Cell(x + 1, y), Cell(x, y - 1), Cell(x, y + 1)}) {
            const auto there = floors.find(next);
            // A step sideways needs only a floor in the next cell. A step up or down needs a lift
            // at both ends.
            const bool isWay =
                there != floors.end() && (next.second == y || (isLift(here->second) && isLift(there->second)));
            // Cells are marked when they are put on the stack, so none is put there twice and the
            // search ends.
            if (isWay && seen.insert(next).second) reached.push_back(next);
        }
    }
    return false;
}

}  // namespace SharedModel
