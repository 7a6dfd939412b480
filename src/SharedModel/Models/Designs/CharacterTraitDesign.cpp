#include "SharedModel/Models/Designs/CharacterTraitDesign.h"

namespace SharedModel {

DESCRIBE(SlotJson)
    MEMBER(SlotName)
    MEMBER(RiggedAssetPath, Key("SpineAssetPath"))
END

DESCRIBE(CharacterTraitDesign, DesignRecord)
    MEMBERS(Name, CharacterTraitType, AtlasAssetId, IconAssetPath)
    MEMBER(Slots, OmitDefault)
    MEMBERS(Color, Tags, Rarity, TraitName)
END

}  // namespace SharedModel
