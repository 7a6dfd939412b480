#pragma once
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

struct Asset;
struct Room;

ENUM(PopupItemCellStatus, InProgress = 0, Standby = 1, Vacant = 2, VacantBuy = 3)

// A row of the panel of construction drones.
struct DroneResourceData {
    PopupItemCellStatus CellStatus = PopupItemCellStatus::InProgress;
    std::string TitleText;
    std::optional<DateTime> OperationStartTime, OperationEndTime;
    const Asset* IconSpriteAsset = nullptr;
    ParseObject SpeedupCost;
    Room* SourceRoom = nullptr;  // that the drone works on; null while it digs
};

}  // namespace SharedModel
