#include "SharedModel/Models/Designs/MissileDesign.h"

namespace SharedModel {

DESCRIBE(MissileDesign, DesignRecord)
    MEMBERS(MissileDesignName, HullDamage, BreachChance, MissileType, FlightType, ExplosionType, ExplosionRadius, Speed,
            Volley, VolleyDelay, LaunchAnimationId, HitAnimationId, AnimationId, HullPercentageDamage, FlightArgumentX,
            FlightArgumentY, ShieldDamage, MaskLaunchAnimationId, MaskHitAnimationId, MaskAnimationId, Metadata, Tags,
            PhysicalDamage, BiologicalDamage, FireDamage, EMPDamage, FreezeDamage, LaunchSoundAssetId, HitSoundAssetId,
            ImpactEffectAssetId, AssetId, Accuracy, SoundAssetId)
END

}  // namespace SharedModel
