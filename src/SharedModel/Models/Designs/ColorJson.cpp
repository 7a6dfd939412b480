#include "SharedModel/Models/Designs/ColorJson.h"

namespace SharedModel {

DESCRIBE(ColorJson)
    MEMBERS(Hue, Saturation, Brightness)
END

}  // namespace SharedModel
