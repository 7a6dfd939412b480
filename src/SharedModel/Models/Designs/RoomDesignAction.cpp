#include "SharedModel/Models/Designs/RoomDesignAction.h"

#include <algorithm>

#include "SharedModel/DesignIndex.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace SharedModel {

DESCRIBE(RoomDesignAction, DesignRecord)
    MEMBERS(RoomDesignId, RoomDesignActionIndex, ConditionTypeId, ActionTypeId)
END

std::vector<const RoomDesignAction*> RoomDesignAction::ListAllRoomDesignActionsByRoomDesignId(int roomDesignId) {
    static DesignIndex byRoom(&RoomDesignAction::RoomDesignId);
    std::vector<const RoomDesignAction*> actions = byRoom.All(roomDesignId);
    std::ranges::stable_sort(actions, {}, &RoomDesignAction::RoomDesignActionIndex);
    return actions;
}

std::vector<const RoomDesignAction*> RoomDesignAction::ListDefaultRoomDesignActions(int roomDesignId) {
    std::vector<const RoomDesignAction*> actions = ListAllRoomDesignActionsByRoomDesignId(roomDesignId);
    const RoomDesign* room = RoomDesign::FindById(roomDesignId);
    if (!room || room->RootRoomDesignId == roomDesignId) return actions;
    const std::vector<const RoomDesignAction*> ofRoot = ListAllRoomDesignActionsByRoomDesignId(room->RootRoomDesignId);
    actions.insert(actions.end(), ofRoot.begin(), ofRoot.end());
    return actions;
}

std::vector<AILayout> RoomDesignAction::DefaultCommands(int roomDesignId) {
    std::vector<AILayout> commands;
    for (const RoomDesignAction* action : ListDefaultRoomDesignActions(roomDesignId))
        commands.push_back({static_cast<int>(commands.size()), action->ConditionTypeId, action->ActionTypeId});
    return commands;
}

}  // namespace SharedModel
