#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// ---- Named, but read by nobody ----

ENUM(MarkerType, None = 0, MissionObjective = 1, CombatObjective = 2, Mining = 3, NPCShip = 4, Casino = 5)
ENUM(MapEventType, None = 0)

// An objective of a player that stands in a star system or moves between two.
struct StarSystemMarker : BaseModel {
    int StarSystemId = 0, FromStarSystemId = 0, NextStarSystemId = 0;
    int OriginStarSystemId = 0, OriginNextStarSystemId = 0;  // where its trip began
    int MarkerFlags = 0;
    SharedModel::MarkerType MarkerType = SharedModel::MarkerType::None;
    std::optional<int> UserId;
    Text CostString = "";
    Text RewardString = "";
    std::optional<int> MissionDesignId;
    DateTime StarSystemArrivalDate = Core::Clock::RecordTime();
    DateTime ExpiryDate = Core::Clock::RecordTime();
    bool IsCollected = false;
    DateTime CompletionDate = Core::Clock::RecordTime();
    std::optional<int> MissionEventId;
    bool IsRepeatable = false;
    Text Title = "";
    RECORD
};

// An event at a star system of the galaxy map.
struct MapEvent : BaseModel {
    Text MapEventName = "";
    SharedModel::MapEventType MapEventType = SharedModel::MapEventType::None;
    int StarSystemId = 0;
    DateTime StarSystemArrivalDate = Core::Clock::RecordTime();
    std::optional<int> FromStarSystemId;
    RECORD
};

}  // namespace SharedModel
