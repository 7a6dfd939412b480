#include "SharedModel/Models/Designs/AssetPackVersionDesign.h"

#include "Core/Numbers.h"

namespace SharedModel {

DESCRIBE(AssetPackVersionDesign, DesignRecord)
    MEMBERS(AppVersion, AssetVersion)
END

std::optional<int> AssetPackVersionDesign::BuildNumber() const { return Core::TryParseInt(AppVersion); }

}  // namespace SharedModel
