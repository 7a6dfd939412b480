#include "SharedModel/Models/ShipLayout/RoomLayout.h"

#include "SharedModel/Models/Designs/ItemDesign.h"

namespace SharedModel {

DESCRIBE(BorrowedCharacterItem)
    MEMBER(BonusEnhancementType, Key("et"))
    MEMBER(BonusEnhancementValue, Key("ev"))
END

DESCRIBE(ItemLayout)
    MEMBERS(Id, DesignId, BonusEnhancementType, BonusEnhancementValue)
    MEMBER(BorrowedCharacterItem, Key("p"))
END

DESCRIBE(AILayout)
    MEMBERS(ActionIndex, ConditionTypeId, ActionTypeId)
END

DESCRIBE(CharacterLayout)
    MEMBERS(Id, ItemLayouts, AILayouts)
END

DESCRIBE(RoomLayout, BaseModel)
    MEMBERS(Row, Column, RoomLayoutStatus, ConstructionEndDate, CharacterLayouts, ItemLayouts, AILayouts)
    MEMBER(BattleAILayouts, NoCopy)
    MEMBER(AmmoLayout)
    MEMBER(ImpactActionType, NoCopy)
END

}  // namespace SharedModel
