#include "SharedModel/Models/CrewOffers.h"

#include "SharedModel/Models/Character/Character.h"

namespace SharedModel {

DESCRIBE(Training)
    MEMBERS(CharacterStatDesignId, Seconds)
END

DESCRIBE(Prestige)
    MEMBERS(CharacterDesignId1, CharacterDesignId2, ToCharacterDesignId)
END

DESCRIBE(DrawCharacterRate)
    MEMBERS(CharacterDesignId, CharacterDesignName, DrawName, Rate)
END

DESCRIBE(Sticker)
    MEMBERS(Name, Image, IsAvailable, StickerType, StickerDesignId)
END

// ---- Named, but read by nobody ----

DESCRIBE(BuyDailyCharacter)
    MEMBERS(ErrorMessage, Character)
END

}  // namespace SharedModel
