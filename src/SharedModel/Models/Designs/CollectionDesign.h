#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct Character;
struct CharacterDesign;
enum class EnhancementType : int;

ENUM(CollectionType, None = 0, Character = 1, Item = 2)

// Crew types that strengthen each other when several of them fight on one ship.
struct CollectionDesign : DesignBaseModel<CollectionDesign> {
    Text CollectionName = "";
    int MinCombo = 0;  // different crew types for the bonus
    int MaxCombo = 0;  // and those beyond which it grows no more
    SharedModel::EnhancementType EnhancementType{};
    std::optional<int> HaloAnimationId;
    int Flags = 0;
    SharedModel::CollectionType CollectionType = SharedModel::CollectionType::None;
    Text CollectionDescription = "";
    Text ColorString = "";
    double BaseEnhancementValue = 0;
    double StepEnhancementValue = 0;  // for each crew type above MinCombo
    std::optional<int> ThemeAssetId;
    std::optional<int> IconAssetId;
    std::optional<int> EffectAssetId;
    Text EffectName;

    // The rarest first.
    std::vector<const CharacterDesign*> CollectionCharacterDesigns() const;
    // Gives the bonus to its members among a crew in a battle, where enough types of them are together.
    void Strengthen(const std::vector<Character*>& crew) const;
    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD
};

}  // namespace SharedModel
