#pragma once
#include "SharedModel/Models/ShipLayout/LayoutBonuses.h"
#include "SharedModel/Models/ShipLayout/LayoutCombos.h"
#include "SharedModel/Models/ShipLayout/LayoutRearm.h"
#include "SharedModel/Models/ShipLayout/LayoutRecord.h"

namespace SharedModel {

// A saved arrangement of a ship's rooms, crew, modules and AI commands.
struct ShipLayout : LayoutRecord, LayoutCombos, LayoutBonuses, LayoutRearm {
    RECORD
};

}  // namespace SharedModel
