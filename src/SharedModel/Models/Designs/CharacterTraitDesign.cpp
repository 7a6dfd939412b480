#include "SharedModel/Models/Designs/CharacterTraitDesign.h"

#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Tags.h"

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

std::set<std::string> CharacterTraitDesign::TagList() const { return Tags::InLowerCase(Tags); }

const Asset* CharacterTraitDesign::AtlasAssetDesign() const { return Asset::FindById(AtlasAssetId); }

int CharacterTraitDesign::GetWeaponHandedness() const {
    WeaponHandedness handedness = WeaponHandedness::None;
    if (Core::Contains(Tags, "weapon")) {
        if (Tags::Contains(Tags, "rifle")) handedness = WeaponHandedness::Rifle;
        else if (Tags::Contains(Tags, "pistol")) handedness = WeaponHandedness::OneHandedRanged;
    }
    return static_cast<int>(handedness);
}

AssetIdSet CharacterTraitDesign::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    assets.Add(AtlasAssetId);
    return assets;
}

// ---- Named, but read by nobody ----

bool CharacterTraitDesign::HasTag(std::string_view tag) const {
    return !Tags.IsNull() && Tags::ContainsIgnoreCase(Tags, tag);
}

bool CharacterTraitDesign::HasAnyOfTag(const std::set<std::string>& tags) const {
    return std::ranges::any_of(TagList(), [&](const std::string& tag) { return tags.contains(tag); });
}

}  // namespace SharedModel
