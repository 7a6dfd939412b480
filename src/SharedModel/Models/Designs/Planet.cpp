#include "SharedModel/Models/Designs/Planet.h"

#include "Core/Random.h"
#include "SharedModel/DesignIndex.h"
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

DESCRIBE(PlanetMetadataJson)
    MEMBERS(BaseTextureAssetId, EmissionTextureAssetId, Color, Hue, Saturation, Brightness, ShadowMaskAssetId,
            CloudTextureAssetId, HasCloud, HasRing, EmissionColor)
END

DESCRIBE(PlanetResourceJson)
    MEMBER(ItemDesignId, Key("id"))
    MEMBER(Chance, Key("c"))
    MEMBER(Quantity, Key("q"))
END

DESCRIBE(Planet, DesignRecord)
    MEMBERS(PlanetName, PlanetDescription, StarSystemId, Radius, OrbitDistance, ParentPlanetId, OwnerUserId,
            ModelAssetId, MaterialAssetId, X, Z, DiscoveredByUserId, Tags, OrbitDegree, Color, WaterRatio,
            PlanetTextureAssetId, Brightness, PlanetType, InhabitantRaceId)
    MEMBER(PlanetResources, OmitDefault)
    MEMBERS(Y, InhabitantFactionDesignId, Metadata)
END

DESCRIBE(PlanetTrait, DesignRecord)
    MEMBERS(PlanetId, PlanetTraitType)
END

std::vector<const Planet*> Planet::GetPlanetByStarSystemId(int starSystemId) {
    static DesignIndex byStarSystem(&Planet::StarSystemId);
    return byStarSystem.All(starSystemId);
}

AssetIdSet Planet::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    if (!Metadata) return assets;
    assets.Add(Metadata->BaseTextureAssetId);
    assets.Add(Metadata->CloudTextureAssetId);
    assets.Add(Metadata->ShadowMaskAssetId);
    return assets;
}

// ---- Named, but read by nobody ----

std::vector<const Planet*> Planet::SubPlanets() const {
    static DesignIndex byParent(&Planet::ParentPlanetId);
    return byParent.All(Id);
}

ParseObject Planet::CalculateMiningReward(const std::vector<PlanetResourceJson>& resources) {
    ParseObject reward;
    for (const PlanetResourceJson& resource : resources)
        if (resource.Chance > Core::Random::Any().Next(0x7FFFFFFF)) reward.AddItemReward(resource.ItemDesignId, 1);
    return reward;
}

}  // namespace SharedModel
