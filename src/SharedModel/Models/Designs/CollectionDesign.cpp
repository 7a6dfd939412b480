#include "SharedModel/Models/Designs/CollectionDesign.h"

#include <algorithm>
#include <set>

#include "SharedModel/DesignIndex.h"
#include "SharedModel/Models/Character/Character.h"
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

void CollectionDesign::Strengthen(const std::vector<Character*>& crew) const {
    std::vector<Character*> members;
    std::set<int> kinds;
    for (Character* member : crew) {
        if (member->Design().CollectionDesignId != Id) continue;
        members.push_back(member);
        kinds.insert(member->CharacterDesignId);
    }
    const int count = std::min(static_cast<int>(kinds.size()), MaxCombo);
    if (static_cast<int>(kinds.size()) < MinCombo) return;
    for (Character* member : members) {
        member->CollectionEnhancementValue = BaseEnhancementValue + StepEnhancementValue * (count - MinCombo);
        member->CollectionEnhancementType = EnhancementType;
    }
}

AssetIdSet CollectionDesign::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    assets.Add(ThemeAssetId);
    assets.Add(IconAssetId);
    assets.Add(EffectAssetId);
    return assets;
}

}  // namespace SharedModel
