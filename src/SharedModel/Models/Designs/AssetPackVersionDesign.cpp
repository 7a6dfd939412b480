#include "SharedModel/Models/Designs/AssetPackVersionDesign.h"

namespace SharedModel {

DESCRIBE(AssetPackVersionDesign, DesignRecord)
    MEMBERS(AppVersion, AssetVersion)
END

}  // namespace SharedModel
