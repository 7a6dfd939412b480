#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Construction drones, lent crew and other questions.
struct ShipQueries {
    // Rooms of that root design whose level is at least the given one.
    int CountRoomsByRootRoomDesignAndLevel(int rootRoomDesignId, int level, bool includeInventory) const;
    int CountCharactersByCharacterDesign(int characterDesignId) const;
};

}  // namespace SharedModel
