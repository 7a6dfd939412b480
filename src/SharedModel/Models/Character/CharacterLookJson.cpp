#include "SharedModel/Models/Character/CharacterLookJson.h"

namespace SharedModel {

DESCRIBE(CharacterLookJson)
    MEMBERS(HeaddressCharacterTraitDesignId, HairCharacterTraitDesignId, HairColorCharacterTraitDesignId,
            EyesCharacterTraitDesignId, EyesColorCharacterTraitDesignId, MouthCharacterTraitDesignId,
            MouthColorCharacterTraitDesignId, SkinColorCharacterTraitDesignId, ClothesCharacterTraitDesignId,
            PantsCharacterTraitDesignId, ShoesCharacterTraitDesignId, GlovesCharacterTraitDesignId,
            WeaponCharacterTraitDesignId, DroneCharacterTraitDesignId, PetCharacterTraitDesignId,
            HeadCharacterTraitDesignId, BodyCharacterTraitDesignId, LegsCharacterTraitDesignId, HairColorHue,
            EyesColorHue, SkinColorHue, BackDecoCharacterTraitDesignId)
END

DESCRIBE(CharacterProfile)
    MEMBERS(Name, ProfileImage, HasCharacter)
    MEMBER(CharacterDesignId, NoJson)
END

}  // namespace SharedModel
