#include "SharedModel/Models/Designs/CollectionDesign.h"

#include <algorithm>

#include "SharedModel/DesignIndex.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace SharedModel {

DESCRIBE(CollectionDesign, DesignRecord)
    MEMBERS(CollectionName, MinCombo, MaxCombo, EnhancementType, HaloAnimationId, Flags, CollectionType,
            CollectionDescription, ColorString, BaseEnhancementValue, StepEnhancementValue, ThemeAssetId, IconAssetId,
            EffectAssetId, EffectName)
END

std::vector<const CharacterDesign*> CollectionDesign::CollectionCharacterDesigns() const {
    static DesignIndex byCollection(&CharacterDesign::CollectionDesignId);
    std::vector<const CharacterDesign*> designs = byCollection.All(Id);
    std::ranges::stable_sort(designs, std::greater(), &CharacterDesign::Rarity);
    return designs;
}

AssetIdSet CollectionDesign::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    assets.Add(ThemeAssetId);
    assets.Add(IconAssetId);
    assets.Add(EffectAssetId);
    return assets;
}

}  // namespace SharedModel
