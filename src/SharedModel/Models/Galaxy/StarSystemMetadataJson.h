#pragma once
#include "Core/Record.h"

namespace SharedModel {

// What a star system is drawn with. A 0 keeps the value that the view is set up with.
struct StarSystemMetadataJson {
    Core::Text EllipticalColor;
    int EllipticalMainTexAssetId = 0;
    int EllipticalSeed = 0;
    int EllipticalBias = 0;
    Core::Text EllipticalStarStartColor, EllipticalStarEndColor;
    int SpiralArmCount = 0;
    double SpiralTwist = 0;
    double ThicknessPower = 0;
    Core::Text SpiralColor;
    int MajorLayerTexAssetId = 0;
    double CenterSubLayerAccent = 0;
    Core::Text TintColor, SubLayerTintColor;
    double Opacity = 0;
    RECORD
};

}  // namespace SharedModel
