#pragma once
#include <set>

#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/Designs/ColorJson.h"
#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

struct Asset;

// The slots of a look.
ENUM(CharacterTraitType, None = -1, Headdress = 0, Hair = 1, Eyes = 2, Mouth = 3, Clothes = 4, Pants = 5, Shoes = 6,
     SkinColor = 7, EyesColor = 8, MouthColor = 9, HairColor = 10, Gloves = 11, Weapon = 12, Head = 13, Body = 14,
     Legs = 15, Drone = 16, Pet = 17, BackDeco = 18, Name = 19)

// The picture that a trait puts into one slot of a skeleton.
struct SlotJson {
    Text SlotName;
    Text RiggedAssetPath;
    RECORD
};

// One piece of a crew member's look.
struct CharacterTraitDesign : DesignBaseModel<CharacterTraitDesign> {
    Text Name = "";
    SharedModel::CharacterTraitType CharacterTraitType = SharedModel::CharacterTraitType::Headdress;
    std::optional<int> AtlasAssetId;
    Text IconAssetPath;
    std::vector<SlotJson> Slots;
    std::optional<ColorJson> Color;
    Text Tags;
    SharedModel::Rarity Rarity = SharedModel::Rarity::Common;
    Text TraitName;  // as players read it

    std::set<std::string> TagList() const;  // in lower case
    const Asset* AtlasAssetDesign() const;
    int GetWeaponHandedness() const;  // a number of WeaponHandedness
    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD

    // ---- Named, but read by nobody ----
    bool HasTag(std::string_view tag) const;
    // Takes the tags as they are: only those in lower case can match.
    bool HasAnyOfTag(const std::set<std::string>& tags) const;
};

}  // namespace SharedModel
