#include "SharedModel/Models/Item.h"

namespace SharedModel {

DESCRIBE(Item, BaseModel)
    MEMBERS(ShipId, Quantity, ItemDesignId, BonusEnhancementType, BonusEnhancementValue)
    MEMBER(ImpactActionType, NoCopy, Key("ipat"))
END

}  // namespace SharedModel
