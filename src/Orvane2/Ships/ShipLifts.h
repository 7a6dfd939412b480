#pragma once
#include "Engine/Object.h"

namespace Orvane2 {

class RoomEntity;
class ShipBaseEntity;

// Lift rooms that stand on top of each other are one shaft. The drawing of each has a lift, while that of a building
// site has none. Only the lowest lift of a shaft is shown, in its lowest room, and none of a room that stands alone: it
// leads nowhere.
class ShipLifts {
public:
    struct Shaft {
        std::vector<Engine::Handle<RoomEntity>> Rooms;  // from the top
        Engine::Handle<RoomEntity> Home;                // whose lift is shown
    };

    // Finds the shafts anew, after rooms were placed, moved or taken, or got another picture. The lifts go home.
    void Arrange(const ShipBaseEntity& ship);
    const Shaft* GetLiftShaftByLiftRoom(const RoomEntity& room) const;  // null when it has none
    // Moves the lift of the room's shaft, by its middle, to a place below the ship. False when there is none.
    bool MoveLift(const RoomEntity& room, Engine::Vector2 place) const;

    // ---- Named, but read by nobody ----
    const std::vector<Shaft>& Shafts() const { return _shafts; }

private:
    std::vector<Shaft> _shafts;
};

}  // namespace Orvane2
