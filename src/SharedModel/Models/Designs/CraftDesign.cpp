#include "SharedModel/Models/Designs/CraftDesign.h"

namespace SharedModel {

DESCRIBE(CraftDesign, DesignRecord)
    MEMBERS(CraftName, FlightSpeed, Reload, MissileDesignId, Volley, VolleyDelay, Hp, AssetId)
END

}  // namespace SharedModel
