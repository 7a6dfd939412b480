#include "SharedModel/Models/ItemActivation.h"

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

DESCRIBE(CollectedCurrency)
    MEMBERS(Character, Item, Room, Research, User)
END

DESCRIBE(ItemActivation)
    MEMBERS(CharacterAILayouts, RoomAILayouts, RearmBrokenModuleRooms, RearmAffectedItems, Situation, CollectedCurrency)
END

DESCRIBE(ConsumeItem)
    MEMBER(AffectedCharacter)
END

// ---- Named, but read by nobody ----

DESCRIBE(ItemSituation)
    MEMBERS(OriginalItemDictionary, CappedItemDictionary, Multiplier)
END

}  // namespace SharedModel
