#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(DirectionType, NONE = 0, LEFT = 1, RIGHT = 2, LEFT_AND_RIGHT = 3, TOP = 4, BOTTOM = 5, TOP_AND_BOTTOM = 6,
     EDGE_OR_CROSS = 7, PLUS = 8, ALL_DIRECTION = 9)
ENUM(BonusType, NONE = 0, DEFENSE = 1, EFFICIENCY = 2, DAMAGE = 3, MANUFACTURE = 4)
// Whether all of the neighbours must be there or one is enough.
ENUM(ActivationType, All = 0, Any = 1)

// A bonus that a room earns from its neighbours.
struct RoomComboDesign : DesignBaseModel<RoomComboDesign> {
    Text RoomTag1 = "";  // tags of the room that earns it, joined by ","
    Text RoomTag2;       // tags of the neighbours that it needs
    SharedModel::DirectionType DirectionType = SharedModel::DirectionType::NONE;
    int Distance = 0;
    SharedModel::BonusType BonusType = SharedModel::BonusType::NONE;
    double BonusValue = 0;  // percent
    Text Name;
    std::optional<SharedModel::ActivationType> ActivationType;

    // Whether a room with these tags shares one with RoomTag1, or with RoomTag2; letter case counts.
    bool IsRoomTag1Contained(const Text& roomTags) const;
    bool IsRoomTag2Contained(const Text& roomTags) const;
    // "on the left side only"
    std::string GetDirectionDescription() const;
    RECORD
};

}  // namespace SharedModel
