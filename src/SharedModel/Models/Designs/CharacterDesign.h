#pragma once
#include <set>

#include "SharedModel/AssetIdSet.h"
#include "SharedModel/Constant.h"
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/User/UserTypes.h"

namespace SharedModel {

struct AbilityDesign;
struct Asset;
struct CharacterLookJson;
struct CharacterTraitDesign;
enum class CharacterStatType : int;
enum class CharacterTraitType : int;

// The curve on which stats grow with the level.
ENUM(ProgressionType, Linear = 0, EaseIn = 1, EaseOut = 2)
ENUM(SkeletonType, Human = 0, Worm = 1, Special = 2, BigHeadSmallArms = 3, Robot = 4, Critter = 5)

// One kind of crew member.
struct CharacterDesign : DesignBaseModel<CharacterDesign> {
    static constexpr SharedModel::Rarity MaxRarity = SharedModel::Rarity::Legendary;

    Text CharacterDesignName = "";
    SharedModel::GenderType GenderType = SharedModel::GenderType::Unknown;
    SharedModel::RaceType RaceType = SharedModel::RaceType::Unknown;  // its looks; the races of ships are Race designs
    int Level = 0;
    int MinShipLevel = 0;
    SharedModel::Rarity Rarity = SharedModel::Rarity::Common;
    int Chance = 0;
    SharedModel::ProgressionType ProgressionType = SharedModel::ProgressionType::Linear;
    Text CharacterDesignDescription = "";
    int XpRequirementScale = 0;
    int MaxCharacterLevel = 0;
    int TrainingCapacity = 0;
    int EquipmentMask = 0;  // bits of ItemSubType that it can wear
    Text SpeechVoice = "";
    Text SpeechPhrases = "";
    double SpeechRate = 0;
    double SpeechPitch = 0;
    int Flags = 0;
    std::optional<int> CollectionDesignId;
    Text DesignNotes = "";
    int MaxCount = 0;
    SharedModel::SkeletonType SkeletonType = SharedModel::SkeletonType::Human;
    std::optional<int> SkeletonAssetId;
    Text Tags = "";
    int DamagePoint = 0;
    int AccuracyPoint = 0;
    int DodgePoint = 0;
    int StaminaPoint = 0;
    int HealthPoint = 0;
    int LuckPoint = 0;
    int FireResistancePoint = 0;
    int BiologicalDamageResistancePoint = 0;
    int EMPResistancePoint = 0;
    int ColdResistancePoint = 0;
    int EngineeringPoint = 0;
    int WeaponPoint = 0;
    int PilotPoint = 0;
    int SciencePoint = 0;
    std::optional<int> AbilityDesignId;
    int AbilityPoint = 0;
    std::optional<int> RandomPoint;
    Text InitialSkin;
    Text EquipmentTags = "";  // names of EquipmentTag
    Text Dialog;
    Text BonjourText;
    std::optional<int> HDSkeletonAssetId;
    Text DrawRequirementString;

    // Never null: a crew type without an ability has a blank one, which matches none.
    const SharedModel::AbilityDesign* AbilityDesign() const;
    bool IsCaptain() const { return Flags & 1; }
    bool IsDrawable() const;
    std::set<std::string> TagList() const;  // in lower case
    int GetMaximumStar() const;
    // The slots in the order in which stars unlock them.
    std::vector<EquipmentTag> ListOrderedEquipmentTags() const;
    static int GetCharacterStatPoint(const CharacterDesign& design, CharacterStatType type);

    // Whether the signed-in player has ever had one in this run.
    bool IsOwnedByUser() const;
    void SetIsOwnedByUser() const;

    // A random look.
    CharacterLookJson BuildCharacterLookJsonForDesign() const;
    // The traits that share a tag with this crew type, letter for letter.
    std::vector<const CharacterTraitDesign*> ListMatchCharacterTraitDesigns() const;
    // What is put back on when equipment comes off; null for slots without a default.
    const CharacterTraitDesign* GetDefaultCharacterDesignTrait(CharacterTraitType type) const;

    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD

    // ---- Named, but read by nobody ----
    const Asset* SkeletonAsset() const;
    const Asset* HdAsset() const;
    const CharacterTraitDesign* GetDefaultHeaddressCharacterDesignTrait() const;
    const CharacterTraitDesign* GetDefaultClothesCharacterDesignTrait() const;
    const CharacterTraitDesign* GetDefaultPantsCharacterDesignTrait() const;
};

// One of the AI rules with which a crew type starts.
struct CharacterDesignAction : DesignBaseModel<CharacterDesignAction> {
    int CharacterDesignId = 0;
    int CharacterDesignActionIndex = 0;
    int ConditionTypeId = 0;
    int ActionTypeId = 0;

    static std::vector<const CharacterDesignAction*> ListAllCharacterDesignActionsByCharacterDesignId(
        int characterDesignId);
    RECORD
};

struct CharacterPart : DesignBaseModel<CharacterPart> {
    RECORD
};

}  // namespace SharedModel
