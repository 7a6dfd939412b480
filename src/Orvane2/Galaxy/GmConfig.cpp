#include "Orvane2/Galaxy/GmConfig.h"

#include <algorithm>

namespace Orvane2 {

DESCRIBE(WarpEffectConfig)
    MEMBERS(WarpTime, Smoothness)
END

DESCRIBE(GmWarpEffectConfig)
    MEMBERS(ExtremeSlow, Slow, Normal, Medium, Fast, VeryFast, Flash, Immediately)
END

DESCRIBE(GmInputSensitiveConfig)
    MEMBERS(GalaxySensitive, StarSystemSensitive, PlanetSensitive, ShipSensitive)
    MEMBERS(GalaxyZoomSensitive, StarZoomSystemSensitive, PlanetZoomSensitive)
    MEMBERS(GalaxyMouseWheelSensitive, StarMouseWheelSensitive, PlanetMouseWheelSensitive)
END

DESCRIBE(GmTransparentConfig)
    MEMBERS(maxDistance, inRange, revert)
END

DESCRIBE(GmCameraTransparentConfig)
    MEMBERS(starLinkConnectorConfig, starSystemNameConfig)
END

DESCRIBE(GmStateTransitionValue)
    MEMBERS(ShipStateValue, PlanetStateValue, StarStateValue, GalaxyStateValue)
END

DESCRIBE(SplineConfig)
    MEMBERS(leftPercent, bottomPercent, rightPercent, topPercent)
END

DESCRIBE(GmGeneralConfig)
    MEMBERS(galaxyResearchID, gmUiFadeTimeDuration)
    MEMBERS(cameraTilt, cameraDistance, pictureMiddle, leastHeight, leastShape, leastWidth, galaxyMiddle,
            planetWarpAnchorOffset, maxZoomOutPlanetCameraDistance, galaxyBoundaryMin, galaxyBoundaryMax,
            starSystemBoundaryMin, starSystemBoundaryMax)
    MEMBERS(radiusScaleFactor, zoomInPlanetScale, zoomOutPlanetTimeScale)
    MEMBERS(offsetInShipView, offsetInPlanetView, offsetInSystemView, offsetVecInPlanetView, offsetVecInSystemView,
            minNearbyShipDistance, maxNearbyShipDistance)
    MEMBERS(offScreenIndicatorFadeDuration, gmMissionSplineConfig)
END

const WarpEffectConfig& GmWarpEffectConfig::GetWarpEffectConfig(GmWarpEffectType type) const {
    switch (type) {
        case GmWarpEffectType::ExtremeSlow: return ExtremeSlow;
        case GmWarpEffectType::Slow: return Slow;
        case GmWarpEffectType::Medium: return Medium;
        case GmWarpEffectType::Fast: return Fast;
        case GmWarpEffectType::VeryFast: return VeryFast;
        case GmWarpEffectType::Flash: return Flash;
        case GmWarpEffectType::Immediately: return Immediately;
        default: return Normal;
    }
}

WarpEffectTransitionConfig GmWarpEffectConfig::GetWarpTransitionEffect(GmWarpEffectType start,
                                                                       GmWarpEffectType end) const {
    return {GetWarpEffectConfig(start), GetWarpEffectConfig(end)};
}

// The value of a view; 0 for any other.
static auto Of(GalaxyViewState view, auto galaxy, auto starSystem, auto planet, auto ship) {
    switch (view) {
        case GalaxyViewState::Galaxy: return galaxy;
        case GalaxyViewState::StarSystem: return starSystem;
        case GalaxyViewState::Planet: return planet;
        case GalaxyViewState::Ship: return ship;
    }
    return decltype(galaxy)();
}

double GmInputSensitiveConfig::GetSensitiveValue(GalaxyViewState view) const {
    return Of(view, GalaxySensitive, StarSystemSensitive, PlanetSensitive, ShipSensitive);
}
double GmInputSensitiveConfig::GetZoomSensitiveValue(GalaxyViewState view) const {
    return Of(view, GalaxyZoomSensitive, StarZoomSystemSensitive, PlanetZoomSensitive, 0.0);
}
double GmInputSensitiveConfig::GetMouseWheelZoomSensitiveValue(GalaxyViewState view) const {
    return Of(view, GalaxyMouseWheelSensitive, StarMouseWheelSensitive, PlanetMouseWheelSensitive, 0.0);
}
float GmStateTransitionValue::GetTransitionValueByState(GalaxyViewState view) const {
    return Of(view, GalaxyStateValue, StarStateValue, PlanetStateValue, ShipStateValue);
}

float GmTransparentConfig::AlphaAt(float distance) const {
    const float alpha =
        inRange > 0 ? std::clamp((distance - maxDistance) / inRange, 0.0f, 1.0f) : distance > maxDistance;
    return revert ? 1 - alpha : alpha;
}

}  // namespace Orvane2
