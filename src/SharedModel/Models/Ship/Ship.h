/*
 * Joins the ship's record and its topics into one type by inheritance, so that callers see a
 * single object. A topic reaches the others through Self(), as ShipBattleStats does to get at the
 * rooms. Two bases offer a GetRoom, and without the using line a call to it would be ambiguous.
 */
#pragma once
#include "SharedModel/Models/Ship/ShipBattleStats.h"
#include "SharedModel/Models/Ship/ShipBonuses.h"
#include "SharedModel/Models/Ship/ShipCapacity.h"
#include "SharedModel/Models/Ship/ShipCrewEditing.h"
#include "SharedModel/Models/Ship/ShipLayoutSlots.h"
#include "SharedModel/Models/Ship/ShipMerge.h"
#include "SharedModel/Models/Ship/ShipPaths.h"
#include "SharedModel/Models/Ship/ShipQueries.h"
#include "SharedModel/Models/Ship/ShipRecord.h"
#include "SharedModel/Models/Ship/ShipRequirements.h"
#include "SharedModel/Models/Ship/ShipResearch.h"
#include "SharedModel/Models/Ship/ShipResources.h"
#include "SharedModel/Models/Ship/ShipRoomEditing.h"
#include "SharedModel/Models/Ship/ShipTopology.h"
#include "SharedModel/Models/Ship/ShipTravel.h"

namespace SharedModel {

// A player's ship, put together from its topics.
struct Ship : ShipRecord,
              ShipTopology,
              ShipPaths,
              ShipBattleStats,
              ShipCapacity,
              ShipMerge,
              ShipResources,
              ShipRequirements,
              ShipRoomEditing,
              ShipCrewEditing,
              ShipLayoutSlots,
              ShipResearch,
              ShipQueries,
              ShipTravel,
              ShipBonuses {
    using ShipPaths::GetRoom, ShipRecord::GetRoom;  // by cell and by id
    // Goes with the DESCRIBE block in Ship.cpp, which names ShipRecord as the base.
    RECORD
};

}  // namespace SharedModel
