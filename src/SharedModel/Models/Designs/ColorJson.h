#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// A colour adjustment; a new one changes nothing.
struct ColorJson {
    float Hue = 1;
    float Saturation = 1;
    float Brightness = 1;
    RECORD
};

}  // namespace SharedModel
