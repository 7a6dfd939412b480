#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct AILayout;

// A rule that a room's AI follows by default.
struct RoomDesignAction : DesignBaseModel<RoomDesignAction> {
    int RoomDesignId = 0;
    int RoomDesignActionIndex = 0;  // its place among the rules of the room
    int ConditionTypeId = 0;
    int ActionTypeId = 0;

    static std::vector<const RoomDesignAction*> ListAllRoomDesignActionsByRoomDesignId(int roomDesignId);
    // The design's own rules, then those of the first design of its chain.
    static std::vector<const RoomDesignAction*> ListDefaultRoomDesignActions(int roomDesignId);
    static std::vector<AILayout> DefaultCommands(int roomDesignId);
    RECORD
};

}  // namespace SharedModel
