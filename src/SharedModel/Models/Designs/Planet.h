#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/Designs/ColorJson.h"

namespace SharedModel {

struct ParseObject;

ENUM(PlanetType, None = 0, PlanetGateway = 1, Planet = 2, Satellite = 3)

// What a planet is drawn with.
struct PlanetMetadataJson {
    int BaseTextureAssetId = 0;
    int EmissionTextureAssetId = 0;
    Text Color;
    double Hue = 0;
    double Saturation = 0;
    double Brightness = 0;
    int ShadowMaskAssetId = 0;
    int CloudTextureAssetId = 0;
    bool HasCloud = false;
    bool HasRing = false;
    Text EmissionColor;
    RECORD
};

// Something to mine on a planet.
struct PlanetResourceJson {
    int ItemDesignId = 0;
    double Chance = 0;
    int Quantity = 0;
    RECORD
};

// A planet, a gateway or a moon of a star system.
struct Planet : DesignBaseModel<Planet> {
    static constexpr double _SECOND_PLANET_PER_ORBIT_DISTANCE = 0.1, _SECOND_PLANET_PER_ANGULAR_DISTANCE = 0.1;

    Text PlanetName = "";
    Text PlanetDescription = "";
    int StarSystemId = 0;
    int Radius = 0;
    int OrbitDistance = 0;
    std::optional<int> ParentPlanetId;  // the planet that a moon circles
    std::optional<int> OwnerUserId;
    int ModelAssetId = 0;
    std::optional<int> MaterialAssetId;
    int X = 0;
    int Z = 0;
    std::optional<int> DiscoveredByUserId;
    Text Tags;
    std::optional<int> OrbitDegree;
    std::optional<ColorJson> Color;
    std::optional<double> WaterRatio;
    std::optional<int> PlanetTextureAssetId;
    std::optional<double> Brightness;
    std::optional<SharedModel::PlanetType> PlanetType;
    std::optional<int> InhabitantRaceId;
    std::vector<PlanetResourceJson> PlanetResources;
    int Y = 0;
    std::optional<int> InhabitantFactionDesignId;
    std::optional<PlanetMetadataJson> Metadata;

    // What the orbit adds to a trip to the planet.
    int OrbitDistanceSecond() const { return static_cast<int>(OrbitDistance * _SECOND_PLANET_PER_ORBIT_DISTANCE); }
    static std::vector<const Planet*> GetPlanetByStarSystemId(int starSystemId);
    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD

    // ---- Named, but read by nobody ----
    std::vector<const Planet*> SubPlanets() const;
    // The items of one roll.
    static ParseObject CalculateMiningReward(const std::vector<PlanetResourceJson>& resources);
};

ENUM(PlanetTraitType, NONE = 0)

struct PlanetTrait : DesignBaseModel<PlanetTrait> {
    int PlanetId = 0;
    SharedModel::PlanetTraitType PlanetTraitType = SharedModel::PlanetTraitType::NONE;
    RECORD
};

}  // namespace SharedModel
