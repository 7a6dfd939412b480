#pragma once
#include "Engine/Math.h"
#include "Orvane2/Services/Galaxy.h"
#include "SharedModel/FixedIds.h"

// How the map of the galaxy is set up: content/templates/Galaxy/Map.json has the values.
namespace Orvane2 {

// ---- Flights ----

ENUM(GmWarpEffectType, ExtremeSlow = 0, Slow = 1, Normal = 2, Medium = 3, Fast = 4, VeryFast = 5, Flash = 6,
     Immediately = 7)

struct WarpEffectConfig {
    float WarpTime = 1;  // seconds
    int Smoothness = 3;  // how softly it begins and ends
    RECORD
};
// For the next flight, and for all that follow it.
struct WarpEffectTransitionConfig {
    WarpEffectConfig StartTransitionConfig, EndTransitionConfig;
};
struct GmWarpEffectConfig {
    WarpEffectConfig ExtremeSlow, Slow, Normal, Medium, Fast, VeryFast, Flash, Immediately;

    const WarpEffectConfig& GetWarpEffectConfig(GmWarpEffectType type) const;
    WarpEffectTransitionConfig GetWarpTransitionEffect(GmWarpEffectType start, GmWarpEffectType end) const;
    RECORD
};

// ---- Hands ----

// How far the camera follows them, in each view.
struct GmInputSensitiveConfig {
    double GalaxySensitive = 0, StarSystemSensitive = 0, PlanetSensitive = 0, ShipSensitive = 0;
    double GalaxyZoomSensitive = 0, StarZoomSystemSensitive = 0, PlanetZoomSensitive = 0;
    double GalaxyMouseWheelSensitive = 0, StarMouseWheelSensitive = 0, PlanetMouseWheelSensitive = 0;

    double GetSensitiveValue(GalaxyViewState view) const;
    double GetZoomSensitiveValue(GalaxyViewState view) const;
    double GetMouseWheelZoomSensitiveValue(GalaxyViewState view) const;
    RECORD
};

// ---- Looks ----

// Fades with the distance of the camera: from `maxDistance` on, over `inRange`.
struct GmTransparentConfig {
    float maxDistance = 0, inRange = 1;
    bool revert = false;  // it is seen from near

    float AlphaAt(float distance) const;
    RECORD
};
struct GmCameraTransparentConfig {
    GmTransparentConfig starLinkConnectorConfig, starSystemNameConfig;
    RECORD
};

// A value for each view.
struct GmStateTransitionValue {
    float ShipStateValue = 0, PlanetStateValue = 0, StarStateValue = 0, GalaxyStateValue = 0;

    float GetTransitionValueByState(GalaxyViewState view) const;
    RECORD
};

// Which part of a path around the screen belongs to each of its edges, from 0 to 1.
struct SplineConfig {
    Engine::Vector2 leftPercent{0, 0.25f}, bottomPercent{0.25f, 0.5f}, rightPercent{0.5f, 0.75f}, topPercent{0.75f, 1};
    RECORD
};

struct GmGeneralConfig {
    int galaxyResearchID = SharedModel::FixedIds::GalaxyResearch;  // opens the view of the whole galaxy
    float gmUiFadeTimeDuration = 0.25f;

    // ---- Where the camera stands ----
    GmStateTransitionValue cameraTilt;          // degrees down
    GmStateTransitionValue cameraDistance;      // from the point that it looks at
    Engine::Vector2 pictureMiddle{0};           // where that point is seen, in units of the canvas from the middle
    GmStateTransitionValue leastHeight;         // of the canvas; where it has less, the camera comes nearer
    GmStateTransitionValue leastShape;          // width by height; a narrower one is seen from farther away
    float leastWidth = 0;                       // of the canvas, for lists beside the world
    Engine::Vector3 galaxyMiddle{0};            // the point of the widest view
    Engine::Vector3 planetWarpAnchorOffset{0};  // from a planet to the point of its view
    float maxZoomOutPlanetCameraDistance = 1;   // beyond it the view of the star system returns
    Engine::Vector3 galaxyBoundaryMin{-2000}, galaxyBoundaryMax{2000};          // of the camera
    Engine::Vector3 starSystemBoundaryMin{-1000}, starSystemBoundaryMax{1000};  // from its star

    // ---- Planets ----
    float radiusScaleFactor = 1;       // units for each of an orbit's distance
    double zoomInPlanetScale = 1;      // of the planet that the camera came to
    float zoomOutPlanetTimeScale = 4;  // how much faster it shrinks again

    // ---- Ships ----
    float offsetInShipView = 50, offsetInPlanetView = 50, offsetInSystemView = 25;  // from the planet to its star
    Engine::Vector3 offsetVecInPlanetView{0}, offsetVecInSystemView{0};
    float minNearbyShipDistance = 1, maxNearbyShipDistance = 5;

    // ---- Flags of missions ----
    float offScreenIndicatorFadeDuration = 0.5f;
    SplineConfig gmMissionSplineConfig;
    RECORD
};

}  // namespace Orvane2
