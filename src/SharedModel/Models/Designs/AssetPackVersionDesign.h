#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// The version of the art that a version of the client loads.
struct AssetPackVersionDesign : DesignBaseModel<AssetPackVersionDesign> {
    Text AppVersion = "";  // version, point, build number
    Text AssetVersion = "";

    // Only where the version is a plain number.
    std::optional<int> BuildNumber() const;
    RECORD
};

}  // namespace SharedModel
