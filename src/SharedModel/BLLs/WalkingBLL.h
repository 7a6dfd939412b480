#pragma once

namespace SharedModel {

struct Room;
struct Ship;

struct WalkingBLL {
    // Whether the crew could come into the room if its upper left cell stood there.
    static bool CanEnter(const Ship& ship, const Room& room, int column, int row);
};

}  // namespace SharedModel
