#pragma once
#include "Engine/Math.h"
#include "Orvane2/Assets/ConfigAsset.h"

namespace Orvane2 {

// How the studio takes pictures of one kind of models.
struct OVStudioCaptureConfig {
    Core::Text ConfigTitle = "";
    // The design tables that name the models; a part of one is "ItemDesigns/" with an ItemType, or "Destroyed".
    std::vector<Core::Text> LoadPath;
    Core::Text AssetPackGroupLoadPath = "", CollectionSpriteLoadPath = "";
    Core::Text PNGLocation = "";  // the folder that gets the pictures
    Core::Text AssetPackGroup = "Sprite";
    std::vector<Core::Text> AssetPackLabel;
    float CameraFOV = 33;
    float SlopeAngle = 33;  // how far the camera looks down
    float TurnAngle = 160;  // of the model
    Core::Text NameSuffix = "_profile";
    Engine::Vector2 Resolution{800};
    RECORD
};

// Art that is made from other art. The game finds the picture of a room or craft by the name of its model with the
// suffix of its set-up.
struct OVStudioConfig {
    Core::Text versionFileName = "StudioAssetVersion.txt", versionLoadPath = "";
    std::shared_ptr<OVStudioCaptureConfig> roomCaptureConfig, itemCaptureConfig, craftModelCaptureConfig,
        characterModelCaptureConfig, moduleModelCaptureConfig, destroyedModuleModelCaptureConfig;
    std::vector<Core::Text> ShipLoadPath;
    Core::Text shipPNGLocation = "";
    float ShipSlopeAngle = 0, ShipTurnAngle = 180;
    Engine::Vector2 ShipResolution{1600};
    std::vector<Core::Text> excludeFileName, excludePostFix;  // models without a picture

    // Every kind, ships last.
    std::vector<OVStudioCaptureConfig> CaptureConfigs() const;
    RECORD
};

}  // namespace Orvane2
