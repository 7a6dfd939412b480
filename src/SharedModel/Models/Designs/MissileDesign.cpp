#include "SharedModel/Models/Designs/MissileDesign.h"

#include "SharedModel/DesignManagers/AssetManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ItemDesign.h"

namespace SharedModel {

DESCRIBE(MissileDesign, DesignRecord)
    MEMBERS(MissileDesignName, HullDamage, BreachChance, MissileType, FlightType, ExplosionType, ExplosionRadius, Speed,
            Volley, VolleyDelay, LaunchAnimationId, HitAnimationId, AnimationId, HullPercentageDamage, FlightArgumentX,
            FlightArgumentY, ShieldDamage, MaskLaunchAnimationId, MaskHitAnimationId, MaskAnimationId, Metadata, Tags,
            PhysicalDamage, BiologicalDamage, FireDamage, EMPDamage, FreezeDamage, LaunchSoundAssetId, HitSoundAssetId,
            ImpactEffectAssetId, AssetId, Accuracy, SoundAssetId)
END

const Asset* MissileDesign::MissileModelAsset() const {
    if (const Asset* model = Asset::FindById(AssetId)) return model;
    return Asset::FindById(Services().Assets->AssetId("DefaultMissileModelAssetId"));
}

const SharedModel::ItemDesign* MissileDesign::ItemDesign() const {
    const auto& items = SharedModel::ItemDesign::ListByMissileDesignId(Id);
    return items.empty() ? nullptr : items.front();
}

AssetIdSet MissileDesign::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    for (const std::optional<int>& assetId :
         {ImpactEffectAssetId, LaunchSoundAssetId, HitSoundAssetId, AssetId, SoundAssetId})
        assets.Add(assetId);
    AssetManager::ValidatePreloadAssetsForDesign(*this, assets);
    return assets;
}

}  // namespace SharedModel
