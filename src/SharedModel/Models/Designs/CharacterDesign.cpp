#include "SharedModel/Models/Designs/CharacterDesign.h"

#include <unordered_set>

#include "SharedModel/DesignIndex.h"
#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Tags.h"

namespace SharedModel {

DESCRIBE(CharacterDesign, DesignRecord)
    MEMBERS(CharacterDesignName, GenderType, RaceType, Level, MinShipLevel, Rarity)
    MEMBER(Chance, NoJson)
    MEMBERS(ProgressionType, CharacterDesignDescription, XpRequirementScale, MaxCharacterLevel, TrainingCapacity,
            EquipmentMask, SpeechVoice, SpeechPhrases, SpeechRate, SpeechPitch, Flags, CollectionDesignId)
    MEMBER(DesignNotes, NoJson)
    MEMBERS(MaxCount, SkeletonType, SkeletonAssetId, Tags, DamagePoint, AccuracyPoint, DodgePoint, StaminaPoint,
            HealthPoint, LuckPoint, FireResistancePoint, BiologicalDamageResistancePoint, EMPResistancePoint,
            ColdResistancePoint, EngineeringPoint, WeaponPoint, PilotPoint, SciencePoint, AbilityDesignId, AbilityPoint,
            RandomPoint, InitialSkin, EquipmentTags, Dialog, BonjourText, HDSkeletonAssetId, DrawRequirementString)
END

DESCRIBE(CharacterDesignAction, DesignRecord)
    MEMBERS(CharacterDesignId, CharacterDesignActionIndex, ConditionTypeId, ActionTypeId)
END

DESCRIBE(CharacterPart, DesignRecord)
END

const SharedModel::AbilityDesign* CharacterDesign::AbilityDesign() const {
    static const SharedModel::AbilityDesign blank;
    const SharedModel::AbilityDesign* design = SharedModel::AbilityDesign::FindById(AbilityDesignId);
    return design ? design : &blank;
}

bool CharacterDesign::IsDrawable() const { return !Tags::Contains(Tags, "nodraw"); }
std::set<std::string> CharacterDesign::TagList() const { return Tags::InLowerCase(Tags); }

int CharacterDesign::GetMaximumStar() const {
    return Rarity >= SharedModel::Rarity::Common && Rarity <= MaxRarity ? static_cast<int>(Rarity) + 1 : 0;
}

std::vector<EquipmentTag> CharacterDesign::ListOrderedEquipmentTags() const {
    std::vector<EquipmentTag> tags;
    for (EquipmentTag tag : {EquipmentTag::headress, EquipmentTag::armor, EquipmentTag::pants, EquipmentTag::weapon,
                             EquipmentTag::drone, EquipmentTag::accessory, EquipmentTag::pet})
        if (Core::Contains(EquipmentTags, Core::EnumName(tag))) tags.push_back(tag);
    return tags;
}

int CharacterDesign::GetCharacterStatPoint(const CharacterDesign& design, CharacterStatType type) {
    switch (type) {
        case CharacterStatType::DAMAGE: return design.DamagePoint;
        case CharacterStatType::ACCURACY: return design.AccuracyPoint;
        case CharacterStatType::DODGE: return design.DodgePoint;
        case CharacterStatType::HEALTH: return design.HealthPoint;
        case CharacterStatType::STAMINA: return design.StaminaPoint;
        case CharacterStatType::LUCK: return design.LuckPoint;
        case CharacterStatType::FIRE_RESISTANCE: return design.FireResistancePoint;
        case CharacterStatType::BIOLOGICAL_DAMAGE_RESISTANCE: return design.BiologicalDamageResistancePoint;
        case CharacterStatType::EMP_RESISTANCE: return design.EMPResistancePoint;
        case CharacterStatType::COLD_RESISTANCE: return design.ColdResistancePoint;
        case CharacterStatType::ENGINEERING: return design.EngineeringPoint;
        case CharacterStatType::WEAPON: return design.WeaponPoint;
        case CharacterStatType::PILOT: return design.PilotPoint;
        case CharacterStatType::SCIENCE: return design.SciencePoint;
        case CharacterStatType::ABILITY: return design.AbilityPoint;
        default: return 0;
    }
}

static std::unordered_set<int>& OwnedDesignIds() {
    static std::unordered_set<int> ids;
    return ids;
}
bool CharacterDesign::IsOwnedByUser() const { return OwnedDesignIds().contains(Id); }
void CharacterDesign::SetIsOwnedByUser() const { OwnedDesignIds().insert(Id); }

CharacterLookJson CharacterDesign::BuildCharacterLookJsonForDesign() const {
    return CharacterDesignTraitHelper::BuildCharacterLookJsonForDesign(Id);
}

std::vector<const CharacterTraitDesign*> CharacterDesign::ListMatchCharacterTraitDesigns() const {
    std::vector<const CharacterTraitDesign*> matches;
    const CharacterDesign* installed = FindById(Id);
    if (!installed || installed->Tags.IsNullOrEmpty()) return matches;
    const auto tags = Core::SplitKeepEmpty(installed->Tags, ',');
    for (const CharacterTraitDesign* trait : CharacterTraitDesign::AllDesignsList()) {
        if (trait->Tags.IsNull()) continue;
        const auto traitTags = Core::SplitKeepEmpty(trait->Tags, ',');
        if (std::ranges::find_first_of(traitTags, tags) != traitTags.end()) matches.push_back(trait);
    }
    return matches;
}

static const CharacterTraitDesign* FirstMatch(const CharacterDesign& design, CharacterTraitType type) {
    for (const CharacterTraitDesign* trait : design.ListMatchCharacterTraitDesigns())
        if (trait->CharacterTraitType == type) return trait;
    return nullptr;
}
const CharacterTraitDesign* CharacterDesign::GetDefaultCharacterDesignTrait(CharacterTraitType type) const {
    switch (type) {
        case CharacterTraitType::Headdress:
        case CharacterTraitType::Clothes:
        case CharacterTraitType::Pants: return FirstMatch(*this, type);
        default: return nullptr;
    }
}

AssetIdSet CharacterDesign::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    assets.Add(SkeletonAssetId);
    assets.Add(HDSkeletonAssetId);
    return assets;
}

std::vector<const CharacterDesignAction*> CharacterDesignAction::ListAllCharacterDesignActionsByCharacterDesignId(
    int characterDesignId) {
    static DesignIndex byCharacterDesign(&CharacterDesignAction::CharacterDesignId);
    return byCharacterDesign.All(characterDesignId);
}

// ---- Named, but read by nobody ----

const Asset* CharacterDesign::SkeletonAsset() const { return Asset::FindById(SkeletonAssetId); }

const Asset* CharacterDesign::HdAsset() const { return Asset::FindById(HDSkeletonAssetId); }

const CharacterTraitDesign* CharacterDesign::GetDefaultHeaddressCharacterDesignTrait() const {
    return FirstMatch(*this, CharacterTraitType::Headdress);
}

const CharacterTraitDesign* CharacterDesign::GetDefaultClothesCharacterDesignTrait() const {
    return FirstMatch(*this, CharacterTraitType::Clothes);
}

const CharacterTraitDesign* CharacterDesign::GetDefaultPantsCharacterDesignTrait() const {
    return FirstMatch(*this, CharacterTraitType::Pants);
}

}  // namespace SharedModel
