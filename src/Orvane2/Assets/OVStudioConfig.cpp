#include "Orvane2/Assets/OVStudioConfig.h"

namespace Orvane2 {

DESCRIBE(OVStudioCaptureConfig)
    MEMBERS(ConfigTitle, LoadPath, AssetPackGroupLoadPath, CollectionSpriteLoadPath, PNGLocation, AssetPackGroup,
            AssetPackLabel, CameraFOV, SlopeAngle, TurnAngle, NameSuffix, Resolution)
END

DESCRIBE(OVStudioConfig)
    MEMBERS(versionFileName, versionLoadPath, roomCaptureConfig, itemCaptureConfig, craftModelCaptureConfig,
            characterModelCaptureConfig, moduleModelCaptureConfig, destroyedModuleModelCaptureConfig, ShipLoadPath,
            shipPNGLocation, ShipSlopeAngle, ShipTurnAngle, ShipResolution, excludeFileName, excludePostFix)
END

std::vector<OVStudioCaptureConfig> OVStudioConfig::CaptureConfigs() const {
    std::vector<OVStudioCaptureConfig> all;
    for (const auto& one : {roomCaptureConfig, itemCaptureConfig, craftModelCaptureConfig, characterModelCaptureConfig,
                            moduleModelCaptureConfig, destroyedModuleModelCaptureConfig})
        if (one) all.push_back(*one);
    OVStudioCaptureConfig ships;
    ships.ConfigTitle = "Ships";
    ships.LoadPath = ShipLoadPath;
    ships.PNGLocation = shipPNGLocation;
    ships.SlopeAngle = ShipSlopeAngle, ships.TurnAngle = ShipTurnAngle;
    ships.Resolution = ShipResolution;
    ships.NameSuffix = "";
    all.push_back(std::move(ships));
    return all;
}

}  // namespace Orvane2
