#include "SharedModel/Models/Designs/Planet.h"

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

}  // namespace SharedModel
