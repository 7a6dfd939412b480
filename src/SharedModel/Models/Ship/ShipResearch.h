#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct ItemDesign;
struct ORVUser;
struct ParseObject;
struct Research;
struct Room;
struct Ship;
struct UpdateBuildingMissileOfARoomResult;
struct UpdateBuildingMissilesResult;
struct UpdateWhenResearchIsCompleteResult;

// What finished research changes on the ship, and the building of missiles by rooms with a queue.
struct ShipResearch {
    // Starts the boost gauge, or turns all ammunition of the older design into the new one.
    UpdateWhenResearchIsCompleteResult UpdateWhenResearchIsComplete(const Research& research, ORVUser* user);
    static ParseObject ConvertParentIntoChildItemDesign(const ItemDesign& newItemDesign,
                                                        const ParseObject& ammoContainer);

    // ---- Named, but read by nobody ----
    // Rewrites a list such as "12x5|40x1"; true where an entry of the design's family changed.
    static bool UpdateItemDesignIdStringWhenResearchIsComplete(const ItemDesign& itemDesign,
                                                               std::string_view itemStrings, std::string& result);
    // Credits the units whose time has passed, now or when the building was cancelled.
    UpdateBuildingMissileOfARoomResult UpdateBuildingMissileOfARoom(
        const std::shared_ptr<Room>& room, std::optional<DateTime> cancelMissileStartDate = {});
    UpdateBuildingMissilesResult UpdateBuildingMissiles(std::optional<DateTime> cancelMissileStartDate = {});
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
